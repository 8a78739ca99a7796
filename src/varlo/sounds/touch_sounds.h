#pragma once

namespace varlo {

/// The sounds for touches, which are the same on all screens.
class TouchSounds {
 public:
  TouchSounds() = delete;

  /// For large buttons.
  static void click();
  /// For rows, tiles and signs.
  static void softClick();
  /// For panels that slide in or out.
  static void swish();
};

}  // namespace varlo
