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

  /// The stored choice, or a new one, which is then stored.
  static const ScreenClass& getAssetsProps(const platform::Screen& device, double totalMemory);
  /// The best pictures for a device. The memory is in bytes, or 0 when it is unknown.
  static const ScreenClass& choose(const platform::Screen& device, double totalMemory);

 private:
  /// The stored choice. Null when it is missing, damaged or was made for another screen, because a computer
  /// can simulate different ones.
  static const ScreenClass* stored(const platform::Screen& device);
  static void store(const ScreenClass& pictures, const platform::Screen& device);
};

}  // namespace varlo
