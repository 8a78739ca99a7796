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

/// The one way to write a log line and to report an error, and the home of the program's settings.
class Utils {
 public:
  Utils() = delete;

  /// Logs each value on a line of its own. An error among them is reported as not fatal.
  template <class... Values>
  static void log(Values&&... values) {
    (logOne(values), ...);
  }
  /// The value in a frame of asterisks.
  template <class T>
  static void wraplog(T&& value) {
    write(framed(logText(value)));
  }
  /// Past the log, straight to the debug output.
  static void tracee(const std::string& line);
  /// Leaves a line in the log when something that a constructor needs is missing.
  static void assertSet(bool set);
  /// One line of all values for the remote log alone; nothing while that is off.
  template <class... Values>
  static void print(Values&&... values) {
    if (!remoteLogActive()) return;
    std::string line;
    ((line += (line.empty() ? "" : " ") + logTextOrNull(values)), ...);
    toRemoteLog(line);
  }
  /// The text of a value, "null" for null, false, 0, NaN and "". The separator goes behind each line break.
  template <class T>
  static std::string toString(T&& value, std::string_view separator = {}) {
    return indented(logTextOrNull(value), separator);
  }

  static void logError(const std::exception& error, bool fatal = true, Dumps* dumps = nullptr,
                       std::source_location where = std::source_location::current());
  /// Reports only the first time; answers whether it did.
  static bool logErrorUnique(const std::exception& error, bool fatal = true);
  static void logErrorToCache(std::string_view message, Dumps* dumps = nullptr);
  static void todo(std::string_view message);

  /// Logs the text and sends it to the server's log.
  static void logRemote(std::string_view text);
  /// Shows a message to the player, with one button, and logs it.
  static void console(std::string_view title, std::string_view body = {});
  static void logStackTrace(std::string_view title = {});
  static std::string getStackTrace();
  /// So many frames of the stack behind a line break. Depth 1 is the function that asks, 2 its caller.
  static std::string getCallerStack(int depth, int length);
  /// The function that asks and those that led to it, for the remote log.
  static void printImmediateCaller(int length);
  static std::string getMemoryDump();

  /// Sends the log so far, then every line from now on, to whoever listens to `REMOTE_LOG`.
  static void activateRemoteLog();
  static bool remoteLogActive();
  static Event<const std::string&>& REMOTE_LOG();

  static void setLogger(Logger* logger);
  static Logger* loggerImpl();
  static void setPropsController(PropsController* controller);
  /// Throws while none is installed.
  static PropsController& propsController();
  /// The settings of the program.
  static Properties& props();

  /// "?v=" and the version, for addresses of static files.
  static std::string gameVersionParameter();
  static std::string uuid();
  /// A whole number from low to high, both included.
  static int randomNumber(int low = 0, int high = 1);
  /// A real number from low up to high.
  static double randomReal(double low = 0, double high = 1);
  /// Milliseconds since 1970.
  static std::int64_t timestamp();

  static void notifyAppActivate();
  static void notifyAppDeactivate();
  /// Milliseconds that the program has been active.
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
