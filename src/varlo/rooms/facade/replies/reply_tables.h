#pragma once

#include "platform/core/singleton.h"
#include "varlo/base.h"

namespace engine {
class DataHandler;
}

namespace varlo {

/// Registers the commands that handle the servers' replies in the program with many rooms. Some features,
/// such as chat and missions, register their own commands.
class ReplyTables : public Object {
 public:
  static inline Singleton<ReplyTables> ME;

  /// Registers the commands that handle the servers' replies. Call this before the first request, or its
  /// reply is not handled.
  void registerAll();

 private:
  static void registerCommon(DataHandler& channel);
  void registerLogin(DataHandler& login);
  void registerEngine(DataHandler& engine);

  bool registered_ = false;
};

}  // namespace varlo
