#pragma once

#include "platform/core/one.h"
#include "varlo/base.h"

namespace engine {
class DataHandler;
}

namespace varlo {

/// Who hears what the servers say to the app with many rooms, channel by channel. A reply comes back on the
/// channel of its request. Accounts, payments, the chat, the missions and the rooms add theirs when they start.
class ReplyTables : public Object {
 public:
  static inline One<ReplyTables> ME;

  /// Before the first request leaves. Asking again does nothing.
  void registerAll();

 private:
  static void registerCommon(DataHandler& channel);
  void registerLogin(DataHandler& login);
  void registerEngine(DataHandler& engine);

  bool registered_ = false;
};

}  // namespace varlo
