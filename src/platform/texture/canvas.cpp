#include "platform/texture/canvas.h"

#include <cstring>

#include "platform/core/error.h"

namespace platform {

namespace {

std::uint32_t multiplied(const std::uint8_t* p) {
  std::uint32_t alpha = p[3];
  auto channel = [alpha](std::uint32_t value) { return (value * alpha + 127) / 255; };
  return alpha << 24 | channel(p[0]) << 16 | channel(p[1]) << 8 | channel(p[2]);
}

void divide(std::uint32_t pixel, std::uint8_t* p) {
  std::uint32_t alpha = pixel >> 24;
  auto channel = [&](int shift) {
    return static_cast<std::uint8_t>(alpha ? ((pixel >> shift & 0xFF) * 255 + alpha / 2) / alpha : 0);
  };
  p[0] = channel(16);
  p[1] = channel(8);
  p[2] = channel(0);
  p[3] = static_cast<std::uint8_t>(alpha);
}

}  // namespace

Canvas::Canvas(const Bitmap& bitmap) : width_(bitmap.width()), height_(bitmap.height()) {
  auto pixels = bitmap.pixels();
  before_.resize(pixels.size() / 4);
  for (std::size_t i = 0; i < before_.size(); ++i) before_[i] = multiplied(&pixels[i * 4]);
  surface_ = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width_, height_);
  if (cairo_surface_status(surface_) != CAIRO_STATUS_SUCCESS) {
    cairo_surface_destroy(surface_);
    throw Error("no room to draw a picture of " + std::to_string(width_) + " by " + std::to_string(height_));
  }
  // Rows of 32-bit pixels have no padding.
  std::memcpy(cairo_image_surface_get_data(surface_), before_.data(), before_.size() * 4);
  cairo_surface_mark_dirty(surface_);
  context_ = cairo_create(surface_);
}

Canvas::~Canvas() {
  cairo_destroy(context_);
  cairo_surface_destroy(surface_);
}

void Canvas::writeTo(Bitmap& bitmap) const {
  cairo_surface_flush(surface_);
  const auto* after = reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(surface_));
  auto pixels = bitmap.pixels();
  for (std::size_t i = 0; i < before_.size() && i * 4 < pixels.size(); ++i) {
    if (after[i] != before_[i]) divide(after[i], &pixels[i * 4]);
  }
}

}  // namespace platform
