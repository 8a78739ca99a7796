#pragma once

#include <cairo.h>

#include "platform/texture/bitmap.h"

namespace platform {

/// A copy of a bitmap, or of a part of it, into which the drawing library can draw. `writeTo` copies the
/// pixels back, and overwrites what was drawn into the bitmap meanwhile.
class Canvas {
 public:
  /// Makes a canvas with a copy of the bitmap, or of the part `area`. The coordinates for drawing are always
  /// those of the whole bitmap.
  explicit Canvas(const Bitmap& bitmap)
      : Canvas(bitmap, {0, 0, 1.0 * bitmap.width(), 1.0 * bitmap.height()}) {}
  Canvas(const Bitmap& bitmap, const Rectangle& area);
  Canvas(const Canvas&) = delete;
  ~Canvas();

  cairo_surface_t* surface() const { return surface_; }
  cairo_t* context() const { return context_; }

  /// Copies the changed pixels back into the bitmap. Unchanged ones are skipped, because the canvas has
  /// rounded their colours.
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
