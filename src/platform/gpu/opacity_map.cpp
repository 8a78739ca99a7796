/*
 * Sorts a texture's pixels by their alpha into squares of eight by eight, so that later questions
 * about an area need no pixels. `reset` must come first, because it sets the size and the grid
 * that the other methods index. `look` then updates the squares that an area touches, and `opaque`
 * and `filled` only read them.
 */
#include "platform/gpu/opacity_map.h"

#include <algorithm>
#include <cstring>

namespace platform {

void OpacityMap::reset(int width, int height) {
  whole_ = {0, 0, width, height};
  // Rounds up, so that a narrower square at the edge counts too: a width of 20 gives (20 + 7) / 8
  // = 3 columns.
  columns_ = (width + SIDE - 1) / SIDE;
  squares_.assign(static_cast<std::size_t>(columns_ * ((height + SIDE - 1) / SIDE)), Square::MIXED);
}

void OpacityMap::look(std::span<const std::uint8_t> pixels, const PixelRect& area, int pixelsWidth) {
  auto size = [](int count) { return static_cast<std::size_t>(count); };
  int right = area.x + area.width, bottom = area.y + area.height;
  // For each column of pixels: which bits all pixels of a row of squares have, and which bits any of them has.
  // The highest eight bits are those of alpha.
  std::vector<std::uint32_t> row(size(area.width)), all(row), any(row);
  for (int top = area.y / SIDE * SIDE; top < bottom; top += SIDE) {
    std::ranges::fill(all, ~0u);
    std::ranges::fill(any, 0u);
    for (int y = std::max(top, area.y); y < std::min(top + SIDE, bottom); ++y) {
      std::memcpy(row.data(), pixels.data() + (size(y) * size(pixelsWidth) + size(area.x)) * 4,
                  row.size() * 4);
      for (std::size_t x = 0; x < row.size(); ++x) all[x] &= row[x], any[x] |= row[x];
    }
    for (int left = area.x / SIDE * SIDE; left < right; left += SIDE) {
      std::uint32_t opaque = ~0u, filled = 0;
      for (int x = std::max(left, area.x); x < std::min(left + SIDE, right); ++x) {
        opaque &= all[size(x - area.x)];
        filled |= any[size(x - area.x)];
      }
      // A square at the right or bottom edge is cut to the texture, so its state can be known
      // without pixels beyond the edge.
      PixelRect place = PixelRect{left, top, SIDE, SIDE}.intersected(whole_);
      Square& square = squares_[size(top / SIDE * columns_ + left / SIDE)];
      // An older result must not survive when only a part of the square is replaced.
      square = Square::MIXED;
      if (place.intersected(area) != place) continue;  // nothing is known of its other pixels
      if (opaque >> 24 == 0xFF) square = Square::OPAQUE;
      if (filled >> 24 == 0) square = Square::EMPTY;
    }
  }
}

bool OpacityMap::opaque(const PixelRect& area) const {
  if (area.empty() || area.intersected(whole_) != area) return false;
  for (int y = area.y / SIDE * SIDE; y < area.y + area.height; y += SIDE) {
    for (int x = area.x / SIDE * SIDE; x < area.x + area.width; x += SIDE) {
      if (at(x, y) != Square::OPAQUE) return false;
    }
  }
  return true;
}

std::vector<PixelRect> OpacityMap::filled(const PixelRect& area) const {
  if (area.intersected(whole_) != area) return {area};
  std::vector<PixelRect> rows;
  for (int y = area.y / SIDE * SIDE; y < area.y + area.height; y += SIDE) {
    PixelRect row;
    for (int x = area.x / SIDE * SIDE; x < area.x + area.width; x += SIDE) {
      if (at(x, y) == Square::EMPTY) continue;
      PixelRect square{x, y, SIDE, SIDE};
      // Empty squares between two others are included: squares at x = 8 and x = 24 give one
      // rectangle from 8 to 32.
      row = row.empty() ? square : row.united(square);
    }
    if (!row.empty()) rows.push_back(row.intersected(area));
  }
  return rows;
}

}  // namespace platform
