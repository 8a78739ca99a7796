/*
 * Logs the 3D scene's messages; with `active` on, `warning` never reaches its own log line,
 * because `error` throws first.
 */
#include "qorbin/log/debug.h"

#include "qorbin/log/utils.h"

namespace qorbin {

void Debug::trace(const std::string& message) {
  if (active) Utils::log(message);
}

void Debug::warning(const std::string& message) {
  if (warningsAsErrors()) error(message);
  Utils::log("SCENE3D WARNING: " + message);
}

void Debug::error(const std::string& message) {
  Utils::log("SCENE3D ERROR: " + message);
  throw Error(message);
}

}  // namespace qorbin
