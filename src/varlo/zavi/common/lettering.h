#pragma once

#include <cstdint>

#include "platform/scene/filter.h"
#include "varlo/base.h"

namespace varlo::zavi {

/// The look of a word that stands with its middle at that point, and shrinks to fit its box.
inline Props lettering(Point middle, double size, std::uint32_t color) {
  return {{FONT_SIZE, size},     {COLOR, color}, {RESIZE_OFFSET, true},
          {CENTER_PIVOTS, true}, {X, middle.x},  {Y, middle.y}};
}

/// Lifts a word off its button.
inline Props contour(std::uint32_t color) {
  return {{NATIVE_FILTERS, Filter::dropShadow(1.5, 1.57, color, 1, 4, 4, 6)}};
}

}  // namespace varlo::zavi
