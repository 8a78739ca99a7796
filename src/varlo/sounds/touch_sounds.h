#pragma once

namespace varlo {

/// What a finger is answered with, alike on all screens.
class TouchSounds {
 public:
  TouchSounds() = delete;

  /// A thick button.
  static void click();
  /// A row, a tile, a sign.
  static void softClick();
  /// A panel slides in or out.
  static void swish();
};

}  // namespace varlo
