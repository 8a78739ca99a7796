#pragma once

#include <cmath>

namespace platform {

struct Point {
  double x = 0;
  double y = 0;

  bool operator==(const Point&) const = default;
  Point operator+(Point other) const { return {x + other.x, y + other.y}; }
  Point operator-(Point other) const { return {x - other.x, y - other.y}; }
  Point operator*(double factor) const { return {x * factor, y * factor}; }
  double length() const { return std::hypot(x, y); }
};

struct Rectangle {
  double x = 0;
  double y = 0;
  double width = 0;
  double height = 0;

  bool operator==(const Rectangle&) const = default;
  double right() const { return x + width; }
  double bottom() const { return y + height; }
  bool empty() const { return width <= 0 || height <= 0; }
  bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
  /// The smallest rectangle that contains both rectangles. An empty one is ignored.
  Rectangle united(const Rectangle& other) const;
  Rectangle intersected(const Rectangle& other) const;
};

/// Moves, scales and rotates points: x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
  double a = 1;
  double b = 0;
  double c = 0;
  double d = 1;
  double tx = 0;
  double ty = 0;

  bool operator==(const Matrix&) const = default;
  Point operator*(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// Applies `inner` first and then this matrix: parent * child.
  Matrix operator*(const Matrix& inner) const {
    return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
            b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
  }
  /// Returns the inverse matrix. If there is none, all values of the result are 0.
  Matrix inverse() const;
  /// Transforms a rectangle, and returns the smallest upright rectangle around the result.
  Rectangle bounds(const Rectangle& r) const;
};

}  // namespace platform
