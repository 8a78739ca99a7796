#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/object.h"

namespace platform {

/// A picture in memory: 32 bits a pixel, red first, alpha not multiplied in.
class Bitmap : public Object {
 public:
  Bitmap(int width, int height, bool transparent = true, std::uint32_t argb = 0xFFFFFFFF);
  /// Decodes a PNG or a JPEG. Throws on anything else, on a damaged one, and beyond 16 million pixels.
  static Ref<Bitmap> decode(std::span<const std::uint8_t> file);
  /// How many pixels `decode` would make, read off the head of the file; 0 for what is no picture.
  static std::int64_t pixelsOf(std::span<const std::uint8_t> file);
  std::vector<std::uint8_t> encodePng() const;

  int width() const { return width_; }
  int height() const { return height_; }
  bool transparent() const { return transparent_; }
  std::span<std::uint8_t> pixels() { return pixels_; }
  std::span<const std::uint8_t> pixels() const { return pixels_; }
  std::uint32_t getPixel32(int x, int y) const;  ///< ARGB; 0 outside
  void setPixel32(int x, int y, std::uint32_t argb);

  /// Draws another bitmap into this one, smoothed, inside the clip when there is one.
  void draw(const Bitmap& source, const Matrix& matrix = {}, const Rectangle& clip = {});

  /// Frees the pixels; may come twice.
  void dispose();
  bool disposed() const { return disposed_; }

 private:
  int width_;
  int height_;
  bool transparent_;
  bool disposed_ = false;
  std::vector<std::uint8_t> pixels_;
};

}  // namespace platform
