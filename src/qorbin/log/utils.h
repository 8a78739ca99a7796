#pragma once

#include <cstdint>
#include <source_location>
#include <string>
#include <string_view>

#include "qorbin/events/event.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/logger.h"
#include "qorbin/log/print.h"

namespace qorbin {

class Properties;
class PropsController;

/// Writes log lines and reports errors. Also holds the program's settings.
class Utils {
 public:
  Utils() = delete;

  /// Logs each value on a line of its own. An error among them is reported as not fatal.
  template <class... Values>
  static void log(Values&&... values) {
    (logOne(values), ...);
  }
  /// Logs a value in a box of asterisks, so that it is easy to find.
  template <class T>
  static void wraplog(T&& value) {
    write(framed(logText(value)));
  }
  /// Writes straight to the debug output, not to the log.
  static void tracee(const std::string& line);
  /// Writes all values on one line to the remote log only. Does nothing while the remote log is off.
  template <class... Values>
  static void print(Values&&... values) {
    if (!remoteLogActive()) return;
    std::string line;
    ((line += (line.empty() ? "" : " ") + logTextOrNull(values)), ...);
    toRemoteLog(line);
  }
  /// Returns a value as a text for the log, with `separator` after each line break. Not for texts on the
  /// screen: 0 and "" become "null".
  template <class T>
  static std::string toString(T&& value, std::string_view separator = {}) {
    return indented(logTextOrNull(value), separator);
  }

  static void logError(const std::exception& error, bool fatal = true, Dumps* dumps = nullptr,
                       std::source_location where = std::source_location::current());
  /// Reports each error once a run. False when it was reported before.
  static bool logErrorUnique(const std::exception& error, bool fatal = true);
  static void logErrorToCache(std::string_view message, Dumps* dumps = nullptr);
  static void todo(std::string_view message);

  /// Logs the text and sends it to the server's log.
  static void logRemote(std::string_view text);
  /// Shows a message to the player, with one button, and logs it.
  static void console(std::string_view title, std::string_view body = {});
  static void logStackTrace(std::string_view title = {});
  static std::string getStackTrace();
  /// Tells where the error has arisen. Of other errors than `Error`, only the present stack is known.
  static std::string getStackTrace(const std::exception& error);
  /// Returns `length` lines of the call stack. A `depth` of 1 starts with the calling function, 2 with its
  /// caller.
  static std::string getCallerStack(int depth, int length);
  /// Writes the calling function and its callers to the remote log.
  static void printImmediateCaller(int length);
  static std::string getMemoryDump();

  /// Dispatches `REMOTE_LOG` with the log so far, and from now on with each new line.
  static void activateRemoteLog();
  static bool remoteLogActive();
  static Event<const std::string&>& REMOTE_LOG();

  static void setLogger(Logger* logger);
  static Logger* loggerImpl();
  static void setPropsController(PropsController* controller);
  /// The object that knows the player's locale and the servers' addresses. Throws when the game has not set
  /// it with `setPropsController` yet.
  static PropsController& propsController();
  /// The settings of the program.
  static Properties& props();

  /// "?v=" and the version, for addresses of static files.
  static std::string gameVersionParameter();
  static std::string uuid();
  /// A random whole number from `low` to `high`, both included.
  static int randomNumber(int low = 0, int high = 1);
  /// A random real number from `low` up to but not including `high`.
  static double randomReal(double low = 0, double high = 1);
  /// Milliseconds since 1970.
  static std::int64_t timestamp();

  static void notifyAppActivate();
  static void notifyAppDeactivate();
  /// Milliseconds since the program's start, without the time that it spent in the background.
  static std::int64_t lifeSpanInMillis();
  static std::string formattedDate();   ///< hh:mm:ss:mmm
  static std::string formattedDate2();  ///< mm:ss:mmm

 private:
  template <class T>
  static void logOne(T&& value) {
    if constexpr (std::is_base_of_v<std::exception, std::remove_cvref_t<T>>) {
      logError(value, false);
    } else {
      write(logText(value));
    }
  }
  static void write(const std::string& line);
  static void toRemoteLog(const std::string& text);
  static std::string framed(std::string_view text);
  static std::string indented(std::string text, std::string_view separator);
};

}  // namespace qorbin
