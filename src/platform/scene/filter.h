#pragma once

#include <cstdint>

#include "platform/core/object.h"

namespace platform {

/// A visual effect on an object, such as a blur or a shadow. After changing a filter, set it on the object
/// again, or the old effect may stay visible.
class Filter : public Object {
 public:
  enum class Kind : std::uint8_t { TINT, BLUR, GLOW, SHADOW };

  /// Changes the brightness: -1 is black, 0 changes nothing, 1 is white.
  static Ref<Filter> brightness(double amount);
  /// Changes the brightness first, and then colours the light parts. Dark parts stay dark.
  static Ref<Filter> tint(std::uint32_t color, double brightness = 0);
  static Ref<Filter> blur(double x, double y);
  static Ref<Filter> glow(std::uint32_t color, double alpha, double blurX, double blurY, double strength);
  /// A shadow. The angle of its offset is in radians, clockwise, and 0 is right.
  static Ref<Filter> dropShadow(double distance, double angle, std::uint32_t color, double alpha,
                                double blurX, double blurY, double strength);

  Kind kind = Kind::TINT;
  bool above = false;  ///< true when the object itself is drawn, too, with its filtered picture above it
  double amount = 0;
  std::uint32_t color = 0;
  double alpha = 1;  ///< alpha of a glow or a shadow, or the strength of a tint
  double blurX = 0;
  double blurY = 0;
  double strength = 1;
  double distance = 0;
  double angle = 0;
};

}  // namespace platform
