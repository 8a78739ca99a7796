#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/memory.h"
#include "platform/core/object.h"

namespace platform {

/// A picture in memory. Each pixel has 32 bits, red first, without premultiplied alpha.
class Bitmap : public Object {
 public:
  Bitmap(int width, int height, bool transparent = true, std::uint32_t argb = 0xFFFFFFFF);
  /// Decodes a PNG or JPEG file. Throws when it is damaged, in another format, longer than 8 MB, or has more
  /// than 16 million pixels.
  static Ref<Bitmap> decode(std::span<const std::uint8_t> file);
  struct Size {
    int width = 0, height = 0;
  };
  /// The size of the picture, from the beginning of the file. 0 by 0 when it is no picture.
  static Size sizeOf(std::span<const std::uint8_t> file);
  std::vector<std::uint8_t> encodePng() const;

  int width() const { return width_; }
  int height() const { return height_; }
  std::span<std::uint8_t> pixels() { return {pixels_.get(), size_}; }
  std::span<const std::uint8_t> pixels() const { return {pixels_.get(), size_}; }
  std::uint32_t getPixel32(int x, int y) const;  ///< the pixel as ARGB; 0 outside of the bitmap
  void setPixel32(int x, int y, std::uint32_t argb);

  /// Draws another bitmap into this one, with smoothing. If `clip` is not empty, only that area is changed.
  void draw(const Bitmap& source, const Matrix& matrix = {}, const Rectangle& clip = {});

  /// Frees the pixels. May be called twice.
  void dispose();
  bool disposed() const { return !pixels_; }

 private:
  int width_;
  int height_;
  bool transparent_;
  std::size_t size_;
  /// the pixels; from `calloc`, which is fast for large pictures, because it need not clear memory that the
  /// system has just cleared
  std::unique_ptr<std::uint8_t[], Free> pixels_;
};

}  // namespace platform
