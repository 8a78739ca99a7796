#pragma once

#include <cstddef>
#include <cstdint>

namespace platform {

/// Premultiplies a pixel. The highest byte is its alpha. Each of the other three bytes is multiplied by
/// alpha, divided by 255 and rounded. Two of them are computed together in `outer`.
inline std::uint32_t premultiplied(std::uint32_t pixel) {
  std::uint32_t alpha = pixel >> 24;
  std::uint32_t outer = (pixel & 0x00FF00FF) * alpha + 0x00800080;
  std::uint32_t middle = (pixel >> 8 & 0xFF) * alpha + 0x80;
  outer = (outer + (outer >> 8 & 0x00FF00FF)) >> 8 & 0x00FF00FF;
  middle = (middle + (middle >> 8)) & 0xFF00;
  return outer | middle | alpha << 24;
}

/// Premultiplies many pixels. They may stay where they are.
void premultiply(const std::uint8_t* from, std::uint8_t* to, std::size_t pixels);

}  // namespace platform
