/*
 * Turns the bytes of a picture file into premultiplied pixels, a half-sized copy and a map of
 * opacity. Until `unpack` succeeds, the object holds the encoded bytes; afterwards it holds the
 * levels, and `size` answers from whichever is there. `unpackAhead` first reads the bytes from the
 * file, then unpacks them unless that can wait.
 */
#include "platform/texture/picture_file.h"

#include <cstring>

#include "platform/core/memory.h"
#include "platform/gpu/gpu.h"
#include "platform/texture/alpha.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

/// For each pixel of the half-sized copy, the first of the two neighbours that it replaces. Where the size is odd,
/// one pixel in the middle is left out.
std::vector<std::size_t> pairs(int size) {
  std::vector<std::size_t> first;
  int half = size / 2;
  for (int i = 0; i < half; ++i) {
    // The rounded centre of the pair. For size 5 it is 1 and 4, so the pairs are 0, 1 and 3, 4. It
    // is at most `size - 1`, which keeps the second neighbour inside.
    int middle = ((2 * i + 1) * size + half) / (2 * half);
    first.push_back(static_cast<std::size_t>(middle - 1));
  }
  return first;
}

/// The mean of two pixels. All four bytes are computed together, and rounded up, as graphics cards do it.
std::uint32_t mean(std::uint32_t a, std::uint32_t b) { return (a | b) - ((a ^ b) >> 1 & 0x7F7F7F7F); }

}  // namespace

Ref<Bitmap> halfOf(const Bitmap& large) {
  auto half = std::make_shared<Bitmap>(large.width() / 2, large.height() / 2, true, 0);
  auto columns = pairs(large.width());
  std::vector<std::uint32_t> above(static_cast<std::size_t>(large.width())), below(above),
      row(columns.size());
  auto* out = half->pixels().data();
  for (std::size_t y : pairs(large.height())) {
    const auto* pixels = large.pixels().data() + y * above.size() * 4;
    std::memcpy(above.data(), pixels, above.size() * 4);
    std::memcpy(below.data(), pixels + above.size() * 4, above.size() * 4);
    for (std::size_t i = 0; i < row.size(); ++i) {
      std::size_t x = columns[i];
      // Rounding up happens twice, so one value of 1 among three zeros still gives 1.
      row[i] = mean(mean(above[x], above[x + 1]), mean(below[x], below[x + 1]));
    }
    std::memcpy(out, row.data(), row.size() * 4);
    out += row.size() * 4;
  }
  return half;
}

PictureFile::PictureFile(std::vector<std::uint8_t> bytes)
    : bytes_(std::move(bytes)), drawnInSoftware_(Gpu::ME->isSoftware()) {}

PictureFile::PictureFile(File file) : PictureFile(Bytes()) { file_ = std::move(file); }

Bitmap::Size PictureFile::size() const {
  return levels_.empty() ? Bitmap::sizeOf(bytes_) : Bitmap::Size{levels_[0]->width(), levels_[0]->height()};
}

std::size_t PictureFile::unpack() {
  if (levels_.empty()) {
    auto whole = Bitmap::decode(bytes_);
    // From here on `levels_` shows that the work is done. If decoding throws, the bytes are still
    // there.
    bytes_ = {};
    auto pixels = whole->pixels();
    // Must come before `halfOf`: otherwise the colour of transparent pixels would bleed into their
    // neighbours.
    premultiply(pixels.data(), pixels.data(), pixels.size() / 4);
    opacity_.reset(whole->width(), whole->height());
    opacity_.look(pixels, {0, 0, whole->width(), whole->height()}, whole->width());
    levels_ = {whole};
    // A side of 1 would be halved to 0, so such pictures have one level.
    if (std::min(whole->width(), whole->height()) > 1) levels_.push_back(halfOf(*whole));
  }
  std::size_t size = 0;
  for (const auto& level : levels_) size += level->pixels().size();
  return size;
}

std::size_t PictureFile::unpackAhead() {
  bytes_ = file_.read();
  // Nothing is unpacked yet, hence 0 bytes. `unpack` does the rest when it is called.
  if (Texture::late) return 0;
  auto size = unpack();
  if (drawnInSoftware_) prepareTexture(size);
  return size;
}

}  // namespace platform
