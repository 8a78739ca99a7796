#pragma once

#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/base.h"

namespace varlo {

/// The size of the layout for the bar of the app with many rooms and its screens: about 1363 high, and 768 to
/// 1022 wide. It is then scaled by `SCALE_MIRSOLEN`.
struct HudLayout {
  static constexpr int BAR_HEIGHT = 76;

  static int width() { return static_cast<int>(Statics::TOTAL_W / VarloStatics::SCALE_MIRSOLEN()); }
  static int height() { return static_cast<int>(Statics::TOTAL_H / VarloStatics::SCALE_MIRSOLEN()); }
  /// Converts a length from the stage's units to this layout's units. Phones have another scale than large
  /// screens, but this function always uses that of large screens.
  static constexpr int units(double length) {
    return static_cast<int>(length * VarloStatics::ADJUST_MIRSOLEN);
  }
};

}  // namespace varlo
