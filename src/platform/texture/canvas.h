#pragma once

#include <cairo.h>

#include "platform/texture/bitmap.h"

namespace platform {

/// A part of a bitmap in the form that the drawing library knows: native order, alpha multiplied in.
class Canvas {
 public:
  /// Takes the pixels of the whole bitmap.
  explicit Canvas(const Bitmap& bitmap);
  Canvas(const Canvas&) = delete;
  ~Canvas();

  cairo_surface_t* surface() const { return surface_; }
  cairo_t* context() const { return context_; }

  /// Writes back what differs from what the canvas began with.
  void writeTo(Bitmap& bitmap) const;

 private:
  int width_;
  int height_;
  std::vector<std::uint32_t> before_;
  cairo_surface_t* surface_;
  cairo_t* context_;
};

}  // namespace platform
