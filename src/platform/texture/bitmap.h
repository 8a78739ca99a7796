#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/memory.h"
#include "platform/core/object.h"

namespace platform {

/// A picture in memory: 32 bits a pixel, red first, alpha not multiplied in.
class Bitmap : public Object {
 public:
  Bitmap(int width, int height, bool transparent = true, std::uint32_t argb = 0xFFFFFFFF);
  /// Decodes a PNG or a JPEG. Throws on anything else, on a damaged one, and beyond 16 million pixels.
  static Ref<Bitmap> decode(std::span<const std::uint8_t> file);
  struct Size {
    int width = 0, height = 0;
  };
  /// What `decode` would make, read off the head of the file; 0 by 0 for what is no picture.
  static Size sizeOf(std::span<const std::uint8_t> file);
  std::vector<std::uint8_t> encodePng() const;

  int width() const { return width_; }
  int height() const { return height_; }
  bool transparent() const { return transparent_; }
  std::span<std::uint8_t> pixels() { return {pixels_.get(), size_}; }
  std::span<const std::uint8_t> pixels() const { return {pixels_.get(), size_}; }
  std::uint32_t getPixel32(int x, int y) const;  ///< ARGB; 0 outside
  void setPixel32(int x, int y, std::uint32_t argb);

  /// Draws another bitmap into this one, smoothed, inside the clip when there is one.
  void draw(const Bitmap& source, const Matrix& matrix = {}, const Rectangle& clip = {});

  /// Frees the pixels; may come twice.
  void dispose();
  bool disposed() const { return !pixels_; }

 private:
  int width_;
  int height_;
  bool transparent_;
  std::size_t size_;
  std::unique_ptr<std::uint8_t[], Free> pixels_;  ///< of `calloc`, as the system's pages are clear already
};

}  // namespace platform
