#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace host {

/// A message to a mail address or phone number, with the code that proves it.
struct SentCode {
  std::string address;
  std::string digits;
};

/// The options of a host. Its functions are called in the host's threads.
struct Options {
  int port = 0;         ///< 0 for a free port
  std::string players;  ///< file with the players; without one they are kept in memory only
  std::string content;  ///< folder with packs and sounds
  /// Returns milliseconds since 1970. By default the computer's clock is used.
  std::function<std::int64_t()> clock;
  /// Called with each code that the player must get. The host sends no mail or SMS itself.
  std::function<void(const SentCode& code)> tellCode;
  /// Called when the players cannot be stored, for example because the disk is full. The game sends what it
  /// has lost again, until it is stored.
  std::function<void(const std::string& reason)> tellTrouble;
};

}  // namespace host
