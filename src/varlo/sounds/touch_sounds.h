#pragma once

namespace varlo {

/// The sounds for touches, which are the same on all screens.
class TouchSounds {
 public:
  TouchSounds() = delete;

  /// The sound for pressing large buttons.
  static void click();
  /// The sound for pressing menu entries, cards and other small controls.
  static void softClick();
  /// The sound of panels that slide in or out.
  static void swish();
};

}  // namespace varlo
