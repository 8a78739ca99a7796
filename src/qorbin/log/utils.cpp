/*
 * Routes log lines and errors to the installed logger, or to the debug output while there is none,
 * and passes them to the listeners of the remote log once that is on. One `State` singleton holds
 * the logger, the settings, the keys of errors already reported and the times of inactivity, so
 * calls from anywhere in the program share them. Stack traces are gathered as raw addresses, which
 * `nameOfFrame` turns into names. A props controller must be set before `propsController` is
 * called; the logger may come later, because each use checks for it.
 */
#include "qorbin/log/utils.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstdlib>
#include <span>

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include "platform/core/clock.h"
#include "platform/core/random.h"
#include "platform/device/device_info.h"
#include "qorbin/collections/hash_set.h"
#include "qorbin/properties.h"
#include "qorbin/props_controller.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"

namespace qorbin {

namespace {

struct State : Object {
  static inline Singleton<State> ME;

  // Both are held weakly, so code that uses them must be ready for `get` to return null.
  Weak<Logger> logger;
  Weak<PropsController> propsController;
  Properties props;
  Event<const std::string&> remoteLog{"REMOTE_LOG"};
  bool remote = false;
  bool remoteSpeaks = false;
  HashSet<std::string> reported;  ///< by `logErrorUnique`
  std::int64_t start = DeviceClock::ME->steady();
  /// the sum of all times in which the program was inactive, in milliseconds; each is added when the program
  /// becomes active again
  std::int64_t inactive = 0;
  std::int64_t deactivatedAt = -1;  ///< -1 while active
};

/// Prints an error to the debug output while no logger is installed.
void showError(std::string_view from, const std::string& error) {
  for (const auto& line : {"Utils:" + std::string(from), std::string("**********"), "ERROR " + error,
                           std::string("**********")}) {
    debugOutput(line);
  }
}

// Errors of other types than `Error` carry no id and count as 0, so only their text tells them
// apart.
int idOf(const std::exception& error) {
  auto* known = dynamic_cast<const Error*>(&error);
  return known ? known->id : 0;
}

/// The name of a function in the program. If the function is not exported, this is the file and the place in
/// it, such as "varlo+0x1a2b3c". Then `addr2line -fCe varlo 0x1a2b3c` tells the name.
std::string nameOfFrame(void* address) {
  Dl_info info{};
  // `dladdr` returns 0 when the address lies in no loaded file.
  if (!dladdr(address, &info)) return "?";
  if (!info.dli_sname) {
    std::string_view file = info.dli_fname;
    char place[24];
    // The offset from the load address stays the same from run to run, even if the system loads
    // the file elsewhere each time.
    std::snprintf(place, sizeof place, "+0x%tx",
                  static_cast<char*>(address) - static_cast<char*>(info.dli_fbase));
    // Without a slash `rfind` gives `npos`, and adding 1 wraps to 0, so the whole name is kept.
    return std::string(file.substr(file.rfind('/') + 1)) + place;
  }
  // `__cxa_demangle` allocates its result with `malloc`, so `free` must release it. It returns
  // null for names that are not mangled, such as those of C functions; these are returned as they
  // stand.
  std::unique_ptr<char, void (*)(void*)> plain(abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr),
                                               std::free);
  return plain ? plain.get() : info.dli_sname;
}

/// One line for each stack frame.
std::string textOf(std::span<void* const> frames) {
  std::string text;
  for (void* frame : frames) text += (text.empty() ? "" : "\n") + nameOfFrame(frame);
  return text;
}

/// Frame 0 is this function, frame 1 its caller.
[[gnu::noinline]] std::string stackText(int first, int length) {
  std::array<void*, 64> frames{};
  int count = backtrace(frames.data(), static_cast<int>(frames.size()));
  // Skipping more frames than there are gives an empty text instead of a start beyond the last
  // frame.
  first = std::min(first, count);
  return textOf({frames.data() + first, static_cast<std::size_t>(std::min(length, count - first))});
}

}  // namespace

void Utils::tracee(const std::string& line) { debugOutput(line); }

void Utils::write(const std::string& line) {
  if (auto* logger = State::ME->logger.get()) {
    logger->log(line, "");
  } else {
    debugOutput(line);
  }
  toRemoteLog(line);
}

/// Gives the line to the listeners of the remote log. Lines that these listeners write meanwhile are ignored:
/// otherwise each line would cause another one without end.
void Utils::toRemoteLog(const std::string& text) {
  auto& state = *State::ME;
  // `exchange` sets the flag and returns its old value. While the remote log is off, `||` stops
  // before it, so the flag stays false.
  if (!state.remote || std::exchange(state.remoteSpeaks, true)) return;
  state.remoteLog.dispatch(text);
  state.remoteSpeaks = false;
}

std::string Utils::framed(std::string_view text) { return StringUtils::wrap(text); }

std::string Utils::indented(std::string text, std::string_view separator) {
  if (separator.empty()) return text;
  // The search goes on behind the inserted separator, so a line break inside the separator is not
  // found again, which would never end. With two spaces, "a\nb" becomes "a\n  b" and the search
  // resumes at index 4, the "b".
  for (auto at = text.find('\n'); at != std::string::npos; at = text.find('\n', at + separator.size() + 1)) {
    text.insert(at + 1, separator);
  }
  return text;
}

// `where` defaults to the place of the call, so a wrapper that wants its own caller named must
// pass it on, as `tried` does.
void Utils::logError(const std::exception& error, bool fatal, Dumps* dumps, std::source_location where) {
  std::string fatalText = logText(fatal);
  if (auto* logger = State::ME->logger.get()) {
    logger->logError(error, Tracer::header(where), fatal, dumps);
  } else {
    showError("logError", std::string(error.what()) + " " + fatalText);
  }
  toRemoteLog("[Error] " + std::to_string(idOf(error)) + ":" + error.what() + " fatal=" + fatalText);
}

bool Utils::logErrorUnique(const std::exception& error, bool fatal) {
  // The key includes `fatal`, so the same error can be reported twice: once as fatal and once as
  // not fatal. A repeat only logs the key.
  std::string key = std::to_string(idOf(error)) + ":" + error.what() + (fatal ? ":true" : ":false");
  bool fresh = State::ME->reported.push(key);
  if (fresh) {
    logError(error, fatal);
  } else {
    log(key);
  }
  return fresh;
}

// Wraps the text in a `MorveskError` and reports it as not fatal, with an empty header instead of
// the place of the call.
void Utils::logErrorToCache(std::string_view message, Dumps* dumps) {
  if (auto* logger = State::ME->logger.get()) {
    logger->logError(MorveskError(message), "", false, dumps);
  } else {
    showError("logErrorToCache", std::string(message));
  }
  toRemoteLog("[Error] " + std::string(message));
}

void Utils::todo(std::string_view message) {
  logError(MorveskError("TODO IMPLEMENT ME " + std::string(message)), false);
}

void Utils::logRemote(std::string_view text) {
  log(text);
  if (auto* logger = State::ME->logger.get()) logger->logRemote(std::string(text));
}

void Utils::console(std::string_view title, std::string_view body) {
  if (auto* logger = State::ME->logger.get()) logger->console(std::string(title), std::string(body));
  log(title);
  if (!body.empty()) log(body);
  toRemoteLog("[console] " + std::string(title) + " " + std::string(body));
}

void Utils::logStackTrace(std::string_view title) {
  if (!title.empty()) log(title);
  log(getStackTrace());
}

// Skips two frames, `stackText` and this method, so the trace starts with the calling function.
// This count must change if another function is put in between.
std::string Utils::getStackTrace() { return stackText(2, 64); }
std::string Utils::getStackTrace(const std::exception& error) {
  auto* known = dynamic_cast<const Error*>(&error);
  return known ? textOf(known->stack) : stackText(2, 64);
}
std::string Utils::getCallerStack(int depth, int length) {
  // A depth of 1 gives 2 as the first frame, which is the calling function; a depth of 3 gives 4.
  return "\n" + stackText(1 + std::clamp(depth, 1, 64), length);
}
// The stack is collected even while the remote log is off, since `print` checks that only
// afterwards.
void Utils::printImmediateCaller(int length) { print("\n" + stackText(2, length)); }

std::string Utils::getMemoryDump() {
  auto use = memoryUse();
  auto text = [](std::uint64_t bytes) { return std::to_string(Statics::toMB(bytes)); };
  return text(use.total) + "(total) = " + text(use.privateBytes) + "(private) + " + text(use.free) + "(free)";
}

void Utils::activateRemoteLog() {
  // The buffer goes out before the flag is set, so on the first activation the lines that
  // listeners write in response are not dispatched as new ones.
  if (auto* logger = State::ME->logger.get()) State::ME->remoteLog.dispatch(logger->getBuffer());
  State::ME->remote = true;
}
bool Utils::remoteLogActive() { return State::ME->remote; }
Event<const std::string&>& Utils::REMOTE_LOG() { return State::ME->remoteLog; }

void Utils::setLogger(Logger* logger) { State::ME->logger = logger; }
Logger* Utils::loggerImpl() { return State::ME->logger.get(); }
void Utils::setPropsController(PropsController* controller) { State::ME->propsController = controller; }
PropsController& Utils::propsController() {
  auto* controller = State::ME->propsController.get();
  if (!controller) throw MorveskError("the locale is not known yet");
  return *controller;
}
Properties& Utils::props() { return State::ME->props; }

// Reads with `get`, so a missing version does not raise the "not found" error of `asString`.
std::string Utils::gameVersionParameter() { return "?v=" + props().get("version").toText(); }

std::string Utils::uuid() {
  constexpr std::string_view symbols = "0123456789abcdefghijklmnopqrstuvwxyz";
  std::string id;
  // One block of 64 bytes is nearly always enough; another is drawn only if more than 28 of them
  // are skipped.
  while (id.size() < 36) {
    std::array<std::uint8_t, 64> bytes{};
    secureRandom(bytes);
    for (auto byte : bytes) {
      // Skip random bytes of 252 and more. 252 is 7 × 36, so each of the 36 letters and digits gets the same
      // chance.
      if (byte >= 252 || id.size() == 36) continue;
      // A dash uses up a random byte too, but ignores its value. Elsewhere byte 37 gives 37 % 36 =
      // 1, the symbol "1".
      bool dash = id.size() == 8 || id.size() == 13 || id.size() == 18 || id.size() == 23;
      id += dash ? '-' : symbols[byte % 36];
    }
  }
  return id;
}

int Utils::randomNumber(int low, int high) {
  // Subtracting as `double` keeps a wide range from overflowing `int`. For 5 to 7, a draw of 0.5
  // gives floor(0.5 × 3) + 5 = 6.
  return static_cast<int>(std::floor(Random::ME->next() * (static_cast<double>(high) - low + 1)) + low);
}
double Utils::randomReal(double low, double high) { return low + Random::ME->next() * (high - low); }
std::int64_t Utils::timestamp() { return DeviceClock::ME->now(); }

void Utils::notifyAppDeactivate() { State::ME->deactivatedAt = DeviceClock::ME->steady(); }
void Utils::notifyAppActivate() {
  auto& state = *State::ME;
  // An activation without a deactivation before it, such as the first one, adds nothing.
  if (state.deactivatedAt >= 0) state.inactive += DeviceClock::ME->steady() - state.deactivatedAt;
  state.deactivatedAt = -1;
}
std::int64_t Utils::lifeSpanInMillis() {
  const auto& state = *State::ME;
  // While the program is inactive, the span stands still at the moment of deactivation. Started at
  // 0, inactive from 1000 to 4000 and asked at 5000, it gives 5000 - 0 - 3000 = 2000.
  auto until = state.deactivatedAt >= 0 ? state.deactivatedAt : DeviceClock::ME->steady();
  return until - state.start - state.inactive;
}

std::string Utils::formattedDate() {
  auto now = localCalendar(timestamp());
  auto two = [](int number) { return TextUtils::headWithZeros(2, number) + ":"; };
  return two(now.hour) + two(now.minute) + two(now.second) + TextUtils::headWithZeros(3, now.millisecond);
}
// Cuts off the hour and its colon: "09:05:07:042" becomes "05:07:042". This relies on the hour
// having two digits.
std::string Utils::formattedDate2() { return formattedDate().substr(3); }

}  // namespace qorbin
