#pragma once

#include <string>
#include <string_view>

#include "qorbin/collections/linked_list.h"

namespace qorbin {

/// Shows the whole log text: the developer's log panel.
class LogReceiver : public Object {
 public:
  virtual void setText(const std::string& log) = 0;
};

/// Where error reports are put that cannot be sent yet.
using Dumps = LinkedList<Ref<Object>>;

/// What stands behind the log. The start-up installs the game's own; until then lines go to the error output.
class Logger : public Object {
 public:
  virtual void logRemote(const std::string& text) = 0;
  virtual void log(const std::string& line, const std::string& header) = 0;
  /// With a list of dumps the report is put there instead of being sent.
  virtual void logError(const std::exception& error, const std::string& header, bool fatal, Dumps* dumps) = 0;
  virtual void connectLogReceiver(LogReceiver& receiver) = 0;
  virtual void disconnectLogReceiver() = 0;
  virtual void console(const std::string& title, const std::string& body = "",
                       const std::string& button = "OK", Callback<> listener = {}) = 0;
  virtual const std::string& getBuffer() const = 0;
};

}  // namespace qorbin
