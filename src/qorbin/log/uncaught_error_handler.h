#pragma once

#include "platform/core/error.h"
#include "qorbin/base.h"

namespace qorbin {

/// Handles errors that no code has caught. Each is logged, and the first one with an error id is reported to
/// the server. Errors without an id are told apart by name and message.
///
///   listenUncaught({&handler, &UncaughtErrorHandler::handler});
class UncaughtErrorHandler : public Object {
 public:
  void handler(const Error& error);
};

}  // namespace qorbin
