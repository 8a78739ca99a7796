#pragma once

#include <map>
#include <string>

#include "varlo/base.h"

namespace varlo {

/// The video that explains the screen on show. Buttons for it are hidden while there is none.
class YoutubeTutorial {
 public:
  YoutubeTutorial() = delete;

  /// Whether the room's help offers it.
  static inline bool displayTutorial = true;
  /// The videos of this deployment, by the id of their screen. A screen without one shows that of the lobby.
  static inline std::map<std::string, std::string, std::less<>> videos;

  static bool available() { return !video().empty(); }
  /// Opens it outside of the program, with captions in the player's language.
  static void openVideoTutorial();

 private:
  static std::string video();
};

}  // namespace varlo
