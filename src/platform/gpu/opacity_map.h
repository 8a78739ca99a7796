#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/scene/painter.h"

namespace platform {

/// Where a texture is opaque and where it is empty, in squares of a few pixels. So the window can leave out
/// what nobody sees. What is not known counts as neither.
class OpacityMap {
 public:
  /// Forgets everything. The texture has this size from now on.
  void reset(int width, int height);
  /// Looks at new pixels. They come as in `GpuTexture::upload`.
  void look(std::span<const std::uint8_t> pixels, const PixelRect& area, int pixelsWidth);

  /// Whether all of an area is opaque.
  bool opaque(const PixelRect& area) const;
  /// Returns rectangles that contain all pixels of an area that are not empty.
  std::vector<PixelRect> filled(const PixelRect& area) const;

 private:
  static constexpr int SIDE = 8;
  enum class Square : std::uint8_t { MIXED, EMPTY, OPAQUE };
  Square at(int x, int y) const { return squares_[static_cast<std::size_t>(y / SIDE * columns_ + x / SIDE)]; }

  PixelRect whole_;
  int columns_ = 0;
  std::vector<Square> squares_;
};

}  // namespace platform
