#pragma once

#include <cstdint>

#include "varlo/shell/screen_class.h"

namespace varlo {

/// Chooses the pictures for a device in the app with many rooms. The first choice is stored, so that the
/// device never downloads a second set.
class ScreenProfile {
 public:
  ScreenProfile() = delete;
  static constexpr const char* KEY = "assetsprops";

  /// Returns the set of pictures that the app uses on this device. The set is chosen at the first start and
  /// then stored.
  static const ScreenClass& getAssetsProps(const platform::Screen& device, double totalMemory);
  /// Returns the set of pictures whose resolution fits the device best. `totalMemory` is in bytes, or 0 when
  /// it is unknown.
  static const ScreenClass& choose(const platform::Screen& device, double totalMemory);

 private:
  /// Returns which set of pictures was chosen at an earlier start of the app. Null when no choice is stored
  /// for a screen of this size.
  static const ScreenClass* stored(const platform::Screen& device);
  static void store(const ScreenClass& pictures, const platform::Screen& device);
};

}  // namespace varlo
