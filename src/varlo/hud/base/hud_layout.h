#pragma once

#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/base.h"

namespace varlo {

/// Sizes in the units in which the HUD is laid out. Multiply them by `VarloStatics::SCALE_MIRSOLEN()` to get
/// sizes on the stage.
struct HudLayout {
  static constexpr int BAR_HEIGHT = 76;

  static int width() { return static_cast<int>(Statics::TOTAL_W / VarloStatics::SCALE_MIRSOLEN()); }
  static int height() { return static_cast<int>(Statics::TOTAL_H / VarloStatics::SCALE_MIRSOLEN()); }
  /// Converts a length from a tablet's stage units (768 across the screen) to HUD units (1022 across the
  /// screen).
  static constexpr int units(double length) {
    return static_cast<int>(length * VarloStatics::ADJUST_MIRSOLEN);
  }
};

}  // namespace varlo
