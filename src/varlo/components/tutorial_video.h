#pragma once

#include <map>
#include <string>

#include "varlo/base.h"

namespace varlo {

/// A video that explains the current screen. When there is no video, the buttons that open it are hidden.
class YoutubeTutorial {
 public:
  YoutubeTutorial() = delete;

  /// Whether the room's help page has a button for the video.
  static inline bool displayTutorial = true;
  /// The ids of the videos on YouTube, by screen id. Screens without a video of their own use the lobby's.
  static inline std::map<std::string, std::string, std::less<>> videos;

  static bool available() { return !video().empty(); }
  /// Opens the video in the browser, with subtitles in the player's language.
  static void openVideoTutorial();

 private:
  static std::string video();
};

}  // namespace varlo
