#pragma once

#include <string>

namespace qorbin {

/// Logs traces, warnings and errors of the 3D scene. `active` is for developers: it switches the traces on,
/// and makes each warning an error.
class Debug {
 public:
  Debug() = delete;

  static inline bool active = false;
  static bool warningsAsErrors() { return active; }

  /// Logs the message if `active` is on.
  static void trace(const std::string& message);
  static void warning(const std::string& message);
  /// Logs, then throws.
  [[noreturn]] static void error(const std::string& message);
};

}  // namespace qorbin
