#pragma once

#include "platform/core/value.h"
#include "varlo/base.h"

namespace varlo {

/// Looks of texts on painted ground: `addText(170, 56, "STORE", FONT, Lettering::line(36, Lettering::ON_GREEN))`.
/// The letters shrink until they fit their box.
class Lettering {
 public:
  Lettering() = delete;

  struct Ink {
    std::uint32_t color;
    std::uint32_t edge;  ///< 0: none
  };
  static constexpr Ink WHITE{0xFFFFFF, 0};
  static constexpr Ink CREAM{0xFFEEAC, 0};
  static constexpr Ink ON_GREEN{0xFFFFFF, 0x1D5E2A};
  static constexpr Ink ON_BLUE{0xFFFFFF, 0x142250};

  /// Never breaks: for numbers and single words.
  static Props line(double size, Ink ink = WHITE);
  /// Breaks into lines that stand close.
  static Props lines(double size, Ink ink = WHITE);
  /// Puts the middle of the box there.
  static Props around(double x, double y);
};

}  // namespace varlo
