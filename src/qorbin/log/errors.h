#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "platform/core/error.h"
#include "qorbin/base.h"

namespace qorbin {

/// Names the code at a place.
struct Tracer {
  /// The short name of its class, or of its file outside of one.
  static std::string caller(const std::source_location& where = std::source_location::current());
  /// With the time in front: "07:42:015 Footer>".
  static std::string header(const std::source_location& where = std::source_location::current());
};

/// The program's one error. Its message names the class that raised it: "@LinkedList empty list".
class MorveskError : public Error {
 public:
  /// Details go to the log at once and stay out of the message.
  explicit MorveskError(std::string_view message = {}, std::string_view details = {},
                        std::source_location where = std::source_location::current());

  /// Leaves a line in the log on the way: `throw MorveskError("released").log(id)`.
  MorveskError& log(std::string_view text);

  /// Reports such an error without raising it.
  static void dump(std::string_view message, bool fatal = false, std::string_view logMessage = {},
                   std::source_location where = std::source_location::current());
  /// Marks a report that is expected once a run. Each call reports; the logger limits how many leave.
  static void dumpUnique(std::string_view message, bool fatal = false, std::string_view logMessage = {},
                         std::source_location where = std::source_location::current());
};

/// Raised by an operation that a subclass should have supplied.
class AbstractError : public Error {
 public:
  explicit AbstractError(std::source_location where = std::source_location::current());
};

/// Reports an error as not fatal, for templates that need no more of the log.
void reportQuietly(const std::exception& error);

}  // namespace qorbin
