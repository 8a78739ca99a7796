#pragma once

#include <cstdint>

#include "varlo/shell/screen_class.h"

namespace varlo {

/// Which pictures the app with many rooms takes on a device. The first choice is kept on the device, so that
/// nothing ever makes it fetch a second set.
class ScreenProfile {
 public:
  ScreenProfile() = delete;
  static constexpr const char* KEY = "assetsprops";

  /// The one that is kept, or else a new choice, which is kept from now on.
  static const ScreenClass& getAssetsProps(const platform::Screen& device, double totalMemory);
  /// What suits the device. The memory is in bytes; 0 when it is not known.
  static const ScreenClass& choose(const platform::Screen& device, double totalMemory);

 private:
  /// Null for a record that is missing or damaged, and for that of another screen: a computer may pretend any.
  static const ScreenClass* stored(const platform::Screen& device);
  static void store(const ScreenClass& pictures, const platform::Screen& device);
};

}  // namespace varlo
