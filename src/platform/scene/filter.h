#pragma once

#include <cstdint>

#include "platform/core/object.h"

namespace platform {

/// How an object is shaded after it has been drawn into a picture of its own. Whoever changes a filter that
/// is in use sets it on the object again.
class Filter : public Object {
 public:
  enum class Kind : std::uint8_t { TINT, BLUR, GLOW, SHADOW };

  /// From -1, black, over 0, unchanged, to 1, white.
  static Ref<Filter> brightness(double amount);
  /// Brightens first, then colours what is light with the colour and leaves dark what is dark.
  static Ref<Filter> tint(std::uint32_t color, double brightness = 0);
  static Ref<Filter> blur(double x, double y);
  static Ref<Filter> glow(std::uint32_t color, double alpha, double blurX, double blurY, double strength);
  /// The angle in radians, clockwise from the right.
  static Ref<Filter> dropShadow(double distance, double angle, std::uint32_t color, double alpha,
                                double blurX, double blurY, double strength);

  Kind kind = Kind::TINT;
  bool above = false;  ///< the object itself is drawn too, below its filtered picture
  double amount = 0;
  std::uint32_t color = 0;
  double alpha = 1;  ///< of a glow or a shadow; how much of the colour a tint takes
  double blurX = 0;
  double blurY = 0;
  double strength = 1;
  double distance = 0;
  double angle = 0;
};

}  // namespace platform
