#include "platform/gpu/draw_list.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "platform/gpu/gpu_texture.h"

namespace platform {

PixelRect touched(const Vertex* quad, const PixelRect& area) {
  auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
  auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
  auto within = [](float value, int from, int size) {
    return std::min(std::max(static_cast<float>(from), value), static_cast<float>(from + size));
  };
  int x = static_cast<int>(std::floor(within(left, area.x, area.width)));
  int y = static_cast<int>(std::floor(within(top, area.y, area.height)));
  return {x, y, static_cast<int>(std::ceil(within(right, area.x, area.width))) - x,
          static_cast<int>(std::ceil(within(bottom, area.y, area.height))) - y};
}

void DrawList::clear() {
  size_ = 0;
  batches_.clear();
}

void DrawList::open(const DrawMode& mode) {
  batches_.push_back({mode, mode.texture ? mode.texture->shared_from_this() : nullptr, size_, 0});
}

void DrawList::grow(std::uint32_t atLeast) {
  room_ = std::max(atLeast, room_ * 2);
  auto* moved = static_cast<Vertex*>(std::realloc(corners_.get(), room_ * sizeof(Vertex)));
  if (!moved) throw std::bad_alloc();
  static_cast<void>(corners_.release());
  corners_.reset(moved);
}

void DrawList::copy(const DrawList& from, std::uint32_t first, std::uint32_t count) {
  std::uint32_t end = first + count;
  auto batch = std::ranges::upper_bound(from.batches_, first, {}, &Batch::first);
  if (batch != from.batches_.begin()) --batch;
  for (; first < end; ++batch) {
    std::uint32_t part = std::min(end, batch->first + batch->count) - first;
    std::memcpy(add(batch->mode, part), from.corners() + first, part * sizeof(Vertex));
    first += part;
  }
}

void DrawList::copy(const DrawList& from, const PixelRect& area) {
  for (const Batch& batch : from.batches_) {
    DrawMode mode = batch.mode;
    mode.clip = mode.clip.intersected(area);
    if (mode.clip.empty()) continue;
    const Vertex* end = from.corners() + batch.first + batch.count;
    for (const Vertex* quad = end - batch.count; quad != end; quad += 4) {
      if (!touched(quad, mode.clip).empty()) std::memcpy(add(mode, 4), quad, 4 * sizeof(Vertex));
    }
  }
}

}  // namespace platform
