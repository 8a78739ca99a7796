#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace host {

/// How a host is set up. Its functions are called on the host's threads.
struct Options {
  int port = 0;         ///< 0 takes a free one
  std::string players;  ///< the file that keeps them; without one they are forgotten at the end
  std::string content;  ///< the folder of packs and sounds
  /// Milliseconds since 1970; without it, those of this computer.
  std::function<std::int64_t()> clock;
  /// Stands in for mail and SMS: gets each code that proves an address.
  std::function<void(const std::string& address, const std::string& code)> tellCode;
};

}  // namespace host
