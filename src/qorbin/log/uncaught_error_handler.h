#pragma once

#include "platform/core/error.h"
#include "qorbin/base.h"

namespace qorbin {

/// Handles errors that no code has caught. Each is logged. It is also reported to the server, unless an error
/// with the same id has been reported before. Errors without an id are told apart by name and message.
///
///   listenUncaught({&handler, &UncaughtErrorHandler::handler});
class UncaughtErrorHandler : public Object {
 public:
  void handler(const Error& error);
};

}  // namespace qorbin
