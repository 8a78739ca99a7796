/*
 * Lets cairo draw on a copy of a bitmap's pixels and brings the result back. The constructor turns
 * straight RGBA bytes into cairo's premultiplied 32-bit words, the caller draws through the
 * context, and `writeTo` converts back the pixels that differ. The bitmap given to `writeTo` must
 * have the size of the one copied, because its width locates the rows.
 */
#include "platform/texture/canvas.h"

#include <algorithm>
#include <cmath>

#include "platform/core/error.h"
#include "platform/texture/alpha.h"

namespace platform {

namespace {

std::uint32_t multiplied(const std::uint8_t* p) {
  return premultiplied(std::uint32_t{p[3]} << 24 | std::uint32_t{p[0]} << 16 | std::uint32_t{p[1]} << 8 |
                       p[2]);
}

// Undoes the premultiplication, rounding to the nearest value: a channel of 64 with alpha 128
// gives (64 * 255 + 64) / 128 = 128. No channel may exceed alpha, or the result would not fit into
// a byte.
void divide(std::uint32_t pixel, std::uint8_t* p) {
  std::uint32_t alpha = pixel >> 24;
  if (alpha == 0xFF) {  // most pixels, and this is faster
    p[0] = static_cast<std::uint8_t>(pixel >> 16);
    p[1] = static_cast<std::uint8_t>(pixel >> 8);
    p[2] = static_cast<std::uint8_t>(pixel);
    p[3] = 0xFF;
    return;
  }
  auto channel = [&](int shift) {
    return static_cast<std::uint8_t>(alpha ? ((pixel >> shift & 0xFF) * 255 + alpha / 2) / alpha : 0);
  };
  p[0] = channel(16);
  p[1] = channel(8);
  p[2] = channel(0);
  p[3] = static_cast<std::uint8_t>(alpha);
}

int edge(double at, int end) { return static_cast<int>(std::clamp<double>(at, 0, end)); }

}  // namespace

// Fractional edges are widened to whole pixels: from 2.3 to 5.1 covers columns 2 to 5, so `width_`
// is 6 - 2 = 4. `x_` and `y_` must be initialised before the sizes that use them.
Canvas::Canvas(const Bitmap& bitmap, const Rectangle& area)
    : x_(edge(std::floor(area.x), bitmap.width())),
      y_(edge(std::floor(area.y), bitmap.height())),
      width_(edge(std::ceil(area.right()), bitmap.width()) - x_),
      height_(edge(std::ceil(area.bottom()), bitmap.height()) - y_),
      surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width_, height_)) {
  if (cairo_surface_status(surface_) != CAIRO_STATUS_SUCCESS) {
    // The destructor does not run when a constructor throws, so free the surface here.
    cairo_surface_destroy(surface_);
    throw Error("no room to draw a picture of " + std::to_string(width_) + " by " + std::to_string(height_));
  }
  auto* to = pixels();
  for (int y = 0; y < height_; ++y) {
    const auto* from = bitmap.pixels().data() + start(bitmap, y);
    for (int x = 0; x < width_; ++x, ++to, from += 4) {
      // skip transparent pixels, because a new surface is transparent already
      if (from[3]) *to = multiplied(from);
    }
  }
  // The pixels were written without cairo, which has to be told before it draws.
  cairo_surface_mark_dirty(surface_);
  context_ = cairo_create(surface_);
  cairo_translate(context_, -x_, -y_);
}

Canvas::~Canvas() {
  cairo_destroy(context_);
  cairo_surface_destroy(surface_);
}

void Canvas::writeTo(Bitmap& bitmap) const {
  cairo_surface_flush(surface_);
  const auto* after = pixels();
  for (int y = 0; y < height_ && !bitmap.disposed(); ++y) {
    auto* to = bitmap.pixels().data() + start(bitmap, y);
    for (int x = 0; x < width_; ++x, to += 4) {
      if (*after != multiplied(to)) divide(*after, to);
      ++after;
    }
  }
}

std::uint32_t* Canvas::pixels() const {
  // There are no gaps between the rows. The drawing library begins each row at a multiple of four bytes, and
  // a pixel has four bytes.
  return reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface_));
}

std::size_t Canvas::start(const Bitmap& bitmap, int row) const {
  return (static_cast<std::size_t>(y_ + row) * static_cast<std::size_t>(bitmap.width()) +
          static_cast<std::size_t>(x_)) *
         4;
}

}  // namespace platform
