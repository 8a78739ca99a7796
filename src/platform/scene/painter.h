#pragma once

#include <cstdint>
#include <span>

#include "platform/core/geometry.h"

namespace platform {

class DisplayObject;
class Texture;
enum class BlendMode : std::uint8_t;

enum class Smoothing : std::uint8_t { NONE, BILINEAR, TRILINEAR };

/// One corner of what is drawn.
struct Vertex {
  float x = 0;  ///< in the coordinates of the object that is drawn
  float y = 0;
  float u = 0;  ///< in parts of the whole picture on the card: `Texture::coords` gives them
  float v = 0;
  std::uint32_t color = 0xFFFFFFFF;  ///< made by `tint`
};

/// A colour of 24 bits and an alpha as the card takes them: red in the lowest byte, alpha multiplied in.
constexpr std::uint32_t tint(std::uint32_t rgb, double alpha = 1) {
  auto channel = [&](int shift) {
    return static_cast<std::uint32_t>(static_cast<double>(rgb >> shift & 0xFF) * alpha + 0.5);
  };
  return channel(16) | channel(8) << 8 | channel(0) << 16 |
         static_cast<std::uint32_t>(255 * alpha + 0.5) << 24;
}

/// What a display object draws itself with. It knows where the object stands and how it looks by what is
/// around it, so a leaf speaks in its own coordinates only, and gathers everything into few draw calls.
///
/// What a leaf draws is kept while nothing changes: a leaf that will look different says so with `changed()`.
class Painter {
 public:
  /// Draws a child: its place, alpha, blend mode, mask and filter apply. Nothing is drawn of what has no
  /// visible area.
  void draw(DisplayObject& object);

  /// Quads of four corners each: the top ones, left to right, then the bottom ones. Without a texture they
  /// are plainly coloured. One call for many is much faster than many calls.
  void quads(const Texture* texture, std::span<const Vertex> corners,
             Smoothing smoothing = Smoothing::BILINEAR);
  /// Triangles of three corners each.
  void triangles(const Texture* texture, std::span<const Vertex> corners,
                 Smoothing smoothing = Smoothing::BILINEAR);

  /// From the coordinates of the object that is drawn to the pixels of the target.
  const Matrix& matrix() const;
  double alpha() const;
  BlendMode blendMode() const;
  /// Pixels of the target for one unit of the object: how sharp glyphs have to be.
  double resolution() const;
};

}  // namespace platform
