#pragma once

#include <optional>
#include <string>
#include <vector>

namespace platform {

/// Reaches the game that is already open. When the player starts the program again, perhaps with a link, the
/// second start hands the link over and ends, and the open game follows it.
///
/// They speak through a socket in the storage folder. Only the program that has claimed that folder may
/// listen.
class SingleInstance {
 public:
  /// Begins to listen. On a disk that has no sockets it hears nobody, and the game works without that.
  SingleInstance();
  ~SingleInstance();
  SingleInstance(const SingleInstance&) = delete;

  /// Returns the links of a start that has come since the last call, and lets that start end. They may be
  /// none. Returns nothing when none has come.
  std::optional<std::vector<std::string>> receive();

  /// Hands links to the open game. Waits up to two seconds, and returns whether the game has taken them.
  static bool send(const std::vector<std::string>& links);

 private:
  int socket_;
};

}  // namespace platform
