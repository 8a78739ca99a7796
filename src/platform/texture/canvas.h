#pragma once

#include <cairo.h>

#include "platform/texture/bitmap.h"

namespace platform {

/// A part of a bitmap in the form that the drawing library knows: native order, alpha multiplied in. Until it is
/// written back, nobody else draws into that part.
class Canvas {
 public:
  /// Takes the pixels of the whole bitmap, or of as much of the area as lies in it. Points remain those of the bitmap.
  explicit Canvas(const Bitmap& bitmap)
      : Canvas(bitmap, {0, 0, 1.0 * bitmap.width(), 1.0 * bitmap.height()}) {}
  Canvas(const Bitmap& bitmap, const Rectangle& area);
  Canvas(const Canvas&) = delete;
  ~Canvas();

  cairo_surface_t* surface() const { return surface_; }
  cairo_t* context() const { return context_; }

  /// Writes back what has changed; the other pixels keep the colours that multiplying has rounded.
  void writeTo(Bitmap& bitmap) const;

 private:
  std::uint32_t* pixels() const;
  std::size_t start(const Bitmap& bitmap, int row) const;  ///< of that row of this part

  int x_;
  int y_;
  int width_;
  int height_;
  cairo_surface_t* surface_;
  cairo_t* context_;
};

}  // namespace platform
