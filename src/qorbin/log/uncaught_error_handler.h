#pragma once

#include "platform/core/error.h"
#include "qorbin/base.h"

namespace qorbin {

/// Where errors end that no code caught: the log gets each, the server one of every error id. Those
/// without an id are told apart by name and message.
///
///   listenUncaught({&handler, &UncaughtErrorHandler::handler});
class UncaughtErrorHandler : public Object {
 public:
  void handler(const Error& error);
};

}  // namespace qorbin
