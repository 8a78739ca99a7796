#include "platform/texture/picture_file.h"

#include <cstring>

#include "platform/core/memory.h"
#include "platform/gpu/gpu.h"
#include "platform/texture/alpha.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

/// The two neighbours between which a pixel of the half-sized copy lies, and how near the second one is.
struct Between {
  std::size_t first;
  std::uint32_t second;  ///< its weight, of 256

  /// `size` is that of the large picture, in pixels.
  static std::vector<Between> all(int size) {
    std::vector<Between> places;
    int half = size / 2;
    for (int i = 0; i < half; ++i) {
      // in 256ths of a pixel, because an odd size has no exact half
      int place = (2 * i + 1) * size * 128 / half - 128;
      places.push_back({static_cast<std::size_t>(place / 256), static_cast<std::uint32_t>(place % 256)});
    }
    return places;
  }
};

/// Mixes two pixels. Two of their four bytes are computed together.
std::uint32_t mixed(std::uint32_t first, std::uint32_t second, std::uint32_t weight) {
  auto two = [&](int shift) {
    return ((first >> shift & 0x00FF00FF) * (256 - weight) + (second >> shift & 0x00FF00FF) * weight +
            0x00800080) >>
               8 &
           0x00FF00FF;
  };
  return two(0) | two(8) << 8;
}

}  // namespace

Ref<Bitmap> halfOf(const Bitmap& large) {
  auto half = std::make_shared<Bitmap>(large.width() / 2, large.height() / 2, true, 0);
  auto columns = Between::all(large.width()), rows = Between::all(large.height());
  std::vector<std::uint32_t> row(static_cast<std::size_t>(large.width())), above(columns.size()),
      below(above);
  auto shrinkRow = [&](std::size_t y, std::vector<std::uint32_t>& to) {
    std::memcpy(row.data(), large.pixels().data() + y * row.size() * 4, row.size() * 4);
    for (std::size_t x = 0; x < to.size(); ++x) {
      to[x] = mixed(row[columns[x].first], row[columns[x].first + 1], columns[x].second);
    }
  };
  auto* out = half->pixels().data();
  for (auto [first, second] : rows) {
    shrinkRow(first, above);
    shrinkRow(first + 1, below);
    for (std::size_t x = 0; x < above.size(); ++x) above[x] = mixed(above[x], below[x], second);
    std::memcpy(out, above.data(), above.size() * 4);
    out += above.size() * 4;
  }
  return half;
}

PictureFile::PictureFile(std::vector<std::uint8_t> bytes)
    : bytes_(std::move(bytes)), drawnInSoftware_(Gpu::ME->isSoftware()) {}

Bitmap::Size PictureFile::size() const {
  return levels_.empty() ? Bitmap::sizeOf(bytes_) : Bitmap::Size{levels_[0]->width(), levels_[0]->height()};
}

std::size_t PictureFile::unpack() {
  if (levels_.empty()) {
    auto whole = Bitmap::decode(bytes_);
    bytes_ = {};
    auto pixels = whole->pixels();
    premultiply(pixels.data(), pixels.data(), pixels.size() / 4);
    coverage_.reset(whole->width(), whole->height());
    coverage_.look(pixels, {0, 0, whole->width(), whole->height()}, whole->width());
    levels_.push_back(std::move(whole));
    while (levels_.size() < LEVELS && std::min(levels_.back()->width(), levels_.back()->height()) > 1) {
      levels_.push_back(halfOf(*levels_.back()));
    }
  }
  std::size_t size = 0;
  for (const auto& level : levels_) size += level->pixels().size();
  return size;
}

std::size_t PictureFile::unpackAhead() {
  if (Texture::late) return 0;
  auto size = unpack();
  if (drawnInSoftware_) prepareTexture(size);
  return size;
}

}  // namespace platform
