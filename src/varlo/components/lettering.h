#pragma once

#include "platform/core/value.h"
#include "varlo/base.h"

namespace varlo {

/// Styles for texts: `addText(170, 56, "STORE", FONT, Lettering::line(36, Lettering::ON_GREEN))`. The letters
/// shrink until they fit into the box.
class Lettering {
 public:
  Lettering() = delete;

  struct Ink {
    std::uint32_t color;
    std::uint32_t edge;  ///< colour of the outline; 0 for none
  };
  static constexpr Ink WHITE{0xFFFFFF, 0};
  static constexpr Ink CREAM{0xFFEEAC, 0};
  static constexpr Ink ON_GREEN{0xFFFFFF, 0x1D5E2A};
  static constexpr Ink ON_BLUE{0xFFFFFF, 0x142250};
  static constexpr Ink ON_RED{0xFFFFFF, 0x6B1410};
  static constexpr Ink OUTLINED{0xFFFFFF, 0x19232A};  ///< for any background
  static constexpr Ink GOLD{0xFFC52E, 0x5A2A10};      ///< for prizes
  // For light backgrounds.
  static constexpr Ink DARK{0x19232A, 0};
  static constexpr Ink NIGHT{0x203672, 0};
  static constexpr Ink RED{0xB51415, 0};

  /// The style of a text in one line, which shrinks instead of being broken.
  static Props line(double size, Ink ink = WHITE);
  /// The style of a text that may have several lines, with little space between them.
  static Props lines(double size, Ink ink = WHITE);
  /// Puts the middle of a text or picture at this point.
  static Props around(double x, double y);
};

}  // namespace varlo
