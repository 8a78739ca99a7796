#include "platform/gpu/draw_list.h"

#include <algorithm>
#include <cstring>

#include "platform/gpu/gpu_texture.h"

namespace platform {

void DrawList::clear() {
  size_ = 0;
  batches_.clear();
}

bool DrawList::operator==(const DrawList& other) const {
  return size_ == other.size_ && batches_ == other.batches_ &&
         (size_ == 0 || std::memcmp(corners(), other.corners(), size_ * sizeof(Vertex)) == 0);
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

}  // namespace platform
