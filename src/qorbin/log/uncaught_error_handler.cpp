#include "qorbin/log/uncaught_error_handler.h"

#include <set>

#include "platform/core/one.h"
#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

/// Error ids that the server knows already, and one that it never wants to hear of.
struct ReportedIds : Object {
  static inline One<ReportedIds> ME;
  std::set<int> ids{2122};
};

}  // namespace

void UncaughtErrorHandler::handler(const Error& error) {
  std::string id = std::to_string(error.id);
  Utils::log("UNCAUGHT ERROR " + error.name + " " + id + " " + error.message);
  if (ReportedIds::ME->ids.insert(error.id).second) {
    Utils::logError(error, false);
  } else {
    Utils::log("$$Error: " + error.name + "/" + error.message + " " + id);
  }
}

}  // namespace qorbin
