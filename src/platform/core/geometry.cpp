/*
 * Combines rectangles, and inverts transforms and applies them to rectangles, returning new
 * values. Without an overlap or an inverse, a size or the factors are 0 instead of an error.
 */
#include "platform/core/geometry.h"

#include <algorithm>

namespace platform {

Rectangle Rectangle::united(const Rectangle& other) const {
  if (empty()) return other;
  if (other.empty()) return *this;
  double left = std::min(x, other.x);
  double top = std::min(y, other.y);
  return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
}

Rectangle Rectangle::intersected(const Rectangle& other) const {
  double left = std::max(x, other.x);
  double top = std::max(y, other.y);
  // Spans of 0 to 10 and 20 to 25 would give a width of 10 - 20, so the limit of 0 makes the
  // result empty.
  return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
          std::max(0.0, std::min(bottom(), other.bottom()) - top)};
}

Matrix Matrix::inverse() const {
  double determinant = a * d - b * c;
  if (determinant == 0) return {0, 0, 0, 0, 0, 0};
  Matrix m{d / determinant, -b / determinant, -c / determinant, a / determinant, 0, 0};
  // This needs the inverted factors from above: a scale of 2 with tx 6 becomes 0.5 and -3.
  m.tx = -(m.a * tx + m.c * ty);
  m.ty = -(m.b * tx + m.d * ty);
  return m;
}

Rectangle Matrix::bounds(const Rectangle& r) const {
  if (b == 0 && c == 0) {
    double x1 = a * r.x + tx, x2 = a * r.right() + tx;
    double y1 = d * r.y + ty, y2 = d * r.bottom() + ty;
    // A negative factor swaps the edges: with a = -1, 0 to 10 becomes 0 to -10.
    return {std::min(x1, x2), std::min(y1, y2), std::abs(x2 - x1), std::abs(y2 - y1)};
  }
  Point corners[] = {*this * Point{r.x, r.y}, *this * Point{r.right(), r.y}, *this * Point{r.x, r.bottom()},
                     *this * Point{r.right(), r.bottom()}};
  auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, top, right - left, bottom - top};
}

}  // namespace platform
