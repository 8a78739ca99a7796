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

  /// The pictures that were chosen at an earlier start. At the first start, chooses them and stores the
  /// choice.
  static const ScreenClass& getAssetsProps(const platform::Screen& device, double totalMemory);
  /// The best pictures for a device. The memory is in bytes, or 0 when it is unknown.
  static const ScreenClass& choose(const platform::Screen& device, double totalMemory);

 private:
  /// The pictures that were chosen at an earlier start. Null when the stored choice is missing, damaged or
  /// was made for another screen: a computer can simulate different phones.
  static const ScreenClass* stored(const platform::Screen& device);
  static void store(const ScreenClass& pictures, const platform::Screen& device);
};

}  // namespace varlo
