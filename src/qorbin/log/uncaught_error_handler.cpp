#include "qorbin/log/uncaught_error_handler.h"

#include <set>

#include "platform/core/singleton.h"
#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

/// Errors that must not be reported to the server. Each reported error is added, so that it is reported only
/// once.
struct ReportedErrors : Object {
  static inline Singleton<ReportedErrors> ME;
  std::set<std::string> keys{"2122"};
};

}  // namespace

void UncaughtErrorHandler::handler(const Error& error) {
  std::string id = std::to_string(error.id);
  Utils::log("UNCAUGHT ERROR " + error.name + " " + id + " " + error.message);
  std::string key = error.id != 0 ? id : error.name + "/" + error.message;
  if (ReportedErrors::ME->keys.insert(key).second) {
    Utils::logError(error, false);
  } else {
    Utils::log("$$Error: " + error.name + "/" + error.message + " " + id);
  }
}

}  // namespace qorbin
