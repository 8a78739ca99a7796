#pragma once

#include <string>
#include <string_view>

#include "qorbin/collections/linked_list.h"

namespace qorbin {

/// A panel that shows the log to developers.
class LogReceiver : public Object {
 public:
  virtual void setText(const std::string& log) = 0;
};

/// Error reports that cannot be sent yet.
using Dumps = LinkedList<Ref<Object>>;

/// Where log lines and error reports go. The start-up installs the game's logger; until then lines go to the
/// standard error output.
class Logger : public Object {
 public:
  virtual void logRemote(const std::string& text) = 0;
  virtual void log(const std::string& line, const std::string& header) = 0;
  /// Sends a report of the error to the server. With `dumps`, adds the report to that list instead, to be
  /// sent later.
  virtual void logError(const std::exception& error, const std::string& header, bool fatal, Dumps* dumps) = 0;
  virtual void connectLogReceiver(LogReceiver& receiver) = 0;
  virtual void disconnectLogReceiver() = 0;
  virtual void console(const std::string& title, const std::string& body = "",
                       const std::string& button = "OK", Callback<> listener = {}) = 0;
  virtual const std::string& getBuffer() const = 0;
};

}  // namespace qorbin
