#pragma once

#include "platform/core/one.h"
#include "varlo/base.h"

namespace engine {
class DataHandler;
}

namespace varlo {

/// In the app with many rooms, each channel to a server has a table of the commands that handle its replies.
/// This class fills these tables. A reply arrives on the channel of its request. Accounts, payments, chat,
/// missions and rooms register their own replies when they start.
class ReplyTables : public Object {
 public:
  static inline One<ReplyTables> ME;

  /// Registers the commands that handle replies, on all channels. Call this before the first request, or no
  /// command handles its reply. Only the first call has an effect.
  void registerAll();

 private:
  static void registerCommon(DataHandler& channel);
  void registerLogin(DataHandler& login);
  void registerEngine(DataHandler& engine);

  bool registered_ = false;
};

}  // namespace varlo
