#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "platform/core/geometry.h"
#include "platform/core/object.h"

namespace platform {

class Bitmap;

/// Draws shapes into a bitmap. Colours have 24 bits; alpha is separate.
class Drawing {
 public:
  /// A colour of a gradient. Its position is from 0 to 1.
  struct Stop {
    double at;
    std::uint32_t color;
    double alpha = 1;
  };

  explicit Drawing(Bitmap& target);
  ~Drawing();  ///< writes the drawing to the bitmap, which is unchanged until then

  Drawing& fill(std::uint32_t color, double alpha = 1);
  /// A gradient between two colours, along the line between two points.
  Drawing& fillGradient(std::uint32_t from, double fromAlpha, std::uint32_t to, double toAlpha, Point start,
                        Point end);
  Drawing& fillGradient(std::span<const Stop> stops, Point start, Point end);
  /// A gradient across the whole bitmap. The angle is in radians: 0 is from left to right, pi / 2 from top to
  /// bottom.
  Drawing& fillGradient(std::uint32_t from, std::uint32_t to, double angle);
  Drawing& outline(double thickness, std::uint32_t color, double alpha = 1);

  Drawing& rect(const Rectangle& r);
  /// A rectangle with round corners. Each corner is a quarter of an ellipse with these two radii.
  Drawing& roundRect(const Rectangle& r, double radiusX, double radiusY);
  Drawing& circle(Point center, double radius);
  Drawing& ellipse(const Rectangle& around);

  // To draw a shape of your own, describe its outline with `moveTo`, `lineTo` and `curveTo`. Then call `end`,
  // which closes the outline and paints the shape.
  Drawing& moveTo(Point p);
  Drawing& lineTo(Point p);
  Drawing& curveTo(Point control, Point p);  ///< a quadratic curve
  Drawing& end();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace platform
