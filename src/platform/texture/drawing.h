#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "platform/core/geometry.h"
#include "platform/core/object.h"

namespace platform {

class Bitmap;

/// Draws shapes into a bitmap. Colours are 24 bits, alpha apart.
class Drawing {
 public:
  /// A colour on the way of a gradient, from 0 to 1.
  struct Stop {
    double at;
    std::uint32_t color;
    double alpha = 1;
  };

  explicit Drawing(Bitmap& target);
  ~Drawing();  ///< what was drawn is in the bitmap from here on

  Drawing& fill(std::uint32_t color, double alpha = 1);
  /// From one colour to another, along a line from one point to the other.
  Drawing& fillGradient(std::uint32_t from, double fromAlpha, std::uint32_t to, double toAlpha, Point start,
                        Point end);
  Drawing& fillGradient(std::span<const Stop> stops, Point start, Point end);
  /// Across the whole bitmap: with an angle of 90 degrees (in radians) from its top to its bottom.
  Drawing& fillGradient(std::uint32_t from, std::uint32_t to, double angle);
  Drawing& outline(double thickness, std::uint32_t color, double alpha = 1);
  Drawing& noOutline();

  Drawing& rect(const Rectangle& r);
  /// The radii are true radii: half of what is called the ellipse of a corner.
  Drawing& roundRect(const Rectangle& r, double radiusX, double radiusY);
  Drawing& circle(Point center, double radius);
  Drawing& ellipse(const Rectangle& around);

  // A path of its own: move, line and curve, then end, which closes and paints it.
  Drawing& moveTo(Point p);
  Drawing& lineTo(Point p);
  Drawing& curveTo(Point control, Point p);  ///< quadratic
  Drawing& end();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace platform
