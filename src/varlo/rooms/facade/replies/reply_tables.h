#pragma once

#include "platform/core/one.h"
#include "varlo/base.h"

namespace engine {
class DataHandler;
}

namespace varlo {

/// Tables of the commands that handle the servers' replies in the app with many rooms, for each channel. A
/// reply arrives on the channel of its request. Accounts, payments, chat, missions and rooms register their
/// own replies when they start.
class ReplyTables : public Object {
 public:
  static inline One<ReplyTables> ME;

  /// Registers the commands for all channels. Call this before the first request, because its reply needs a
  /// command. Only the first call has an effect.
  void registerAll();

 private:
  static void registerCommon(DataHandler& channel);
  void registerLogin(DataHandler& login);
  void registerEngine(DataHandler& engine);

  bool registered_ = false;
};

}  // namespace varlo
