#pragma once

namespace platform {

/// Whether the window fills the display.
class DisplayState {
 public:
  DisplayState() = delete;

  static bool fullScreen();
  /// Switches between the full display and a window. Throws when the system refuses.
  static void fullScreen(bool on);
};

}  // namespace platform
