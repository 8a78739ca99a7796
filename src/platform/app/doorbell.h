#pragma once

#include <optional>
#include <string>
#include <vector>

namespace platform {

/// Reaches the game that is already open. When the player starts the program again, perhaps with a link, the
/// second start rings and ends, and the open game follows the link.
///
/// The doorbell is a socket in the storage folder. Use it only in the program that has claimed that folder.
class Doorbell {
 public:
  /// Begins to listen. On a disk that has no sockets nobody can ring, and the game works without it.
  Doorbell();
  ~Doorbell();
  Doorbell(const Doorbell&) = delete;

  /// Returns the links of a start that has rung since the last call, and lets that start end. They may be
  /// none. Returns nothing when nobody has rung.
  std::optional<std::vector<std::string>> answer();

  /// Hands links to the open game. Waits up to two seconds, and returns whether the game has taken them.
  static bool ring(const std::vector<std::string>& links);

 private:
  int socket_;
};

}  // namespace platform
