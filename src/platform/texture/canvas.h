#pragma once

#include <cairo.h>

#include "platform/texture/bitmap.h"

namespace platform {

/// A part of a bitmap in the drawing library's format, with premultiplied alpha. Until `writeTo`, nothing
/// else may draw into that part.
class Canvas {
 public:
  /// Copies the bitmap, or only an area of it, so that one can draw there. Coordinates still count from the
  /// bitmap's corner, not from the area's.
  explicit Canvas(const Bitmap& bitmap)
      : Canvas(bitmap, {0, 0, 1.0 * bitmap.width(), 1.0 * bitmap.height()}) {}
  Canvas(const Bitmap& bitmap, const Rectangle& area);
  Canvas(const Canvas&) = delete;
  ~Canvas();

  cairo_surface_t* surface() const { return surface_; }
  cairo_t* context() const { return context_; }

  /// Writes the changed pixels back. The others are not touched, because premultiplying has rounded their
  /// colours.
  void writeTo(Bitmap& bitmap) const;

 private:
  std::uint32_t* pixels() const;
  std::size_t start(const Bitmap& bitmap, int row) const;  ///< index of the row's first pixel

  int x_;
  int y_;
  int width_;
  int height_;
  cairo_surface_t* surface_;
  cairo_t* context_;
};

}  // namespace platform
