#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "platform/core/error.h"
#include "qorbin/base.h"

namespace qorbin {

/// Tells for the log which class a line of code belongs to.
struct Tracer {
  /// Returns the name of the calling class, such as "Footer". For code outside of a class, returns the file's
  /// name.
  static std::string caller(const std::source_location& where = std::source_location::current());
  /// The beginning of a log line: minutes, seconds, milliseconds and the name of the class, such as
  /// "07:42:015 Footer>".
  static std::string header(const std::source_location& where = std::source_location::current());
};

/// The error that the program's own code throws. Its message names the class that raised it: "@LinkedList
/// empty list".
class MorveskError : public Error {
 public:
  /// `details` are logged at once and are not part of the message.
  explicit MorveskError(std::string_view message = {}, std::string_view details = {},
                        std::source_location where = std::source_location::current());

  /// Writes a detail of the error to the log, such as an object's id. Returns the error, so that it can be
  /// thrown: `throw MorveskError("released").log(id)`.
  MorveskError& log(std::string_view text);

  /// Writes an error to the log and reports it to the server. Does not throw it.
  static void dump(std::string_view message, bool fatal = false, std::string_view logMessage = {},
                   std::source_location where = std::source_location::current());
  /// For errors that should be reported once a run. The logger drops the repetitions.
  static void dumpUnique(std::string_view message, bool fatal = false, std::string_view logMessage = {},
                         std::source_location where = std::source_location::current());
};

/// Raised by an operation that a subclass should have supplied.
class AbstractError : public Error {
 public:
  explicit AbstractError(std::source_location where = std::source_location::current());
};

/// Reports an error as not fatal. Declared here so that templates need not include the whole log.
void reportQuietly(const std::exception& error);

}  // namespace qorbin
