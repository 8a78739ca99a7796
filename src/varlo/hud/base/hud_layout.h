#pragma once

#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/base.h"

namespace varlo {

/// The room that the bar of the app with many rooms and its screens are laid out in, before they are scaled by
/// `SCALE_MIRSOLEN`: about 1363 high, and from 768 to 1022 wide.
struct HudLayout {
  static constexpr int BAR_HEIGHT = 76;

  static int width() { return static_cast<int>(Statics::TOTAL_W / VarloStatics::SCALE_MIRSOLEN()); }
  static int height() { return static_cast<int>(Statics::TOTAL_H / VarloStatics::SCALE_MIRSOLEN()); }
  /// What is that long on the usual screen.
  static constexpr int units(double length) {
    return static_cast<int>(length * VarloStatics::ADJUST_MIRSOLEN);
  }
};

}  // namespace varlo
