#include "platform/gpu/draw_order.h"

#include <algorithm>
#include <cstring>

namespace platform {

const DrawList& DrawOrder::shorten(const DrawList& list) {
  ordered_.clear();
  if (list.batches().size() < FEWEST_BATCHES || list.batches().size() > MOST_BATCHES) return list;

  used_ = 0;
  for (const auto& batch : list.batches()) {
    if (batch.count == 0) continue;
    Box box = around(list.corners() + batch.first, batch.count);
    Call& call = callFor(batch.mode, box);
    if (!call.mode.texture) call.mode = batch.mode;
    call.box.add(box);
    call.pieces.push_back({box, batch.first, batch.count});
  }
  for (std::size_t i = 0; i < used_; ++i) {
    for (const Piece& piece : calls_[i].pieces) {
      std::memcpy(ordered_.add(calls_[i].mode, piece.count), list.corners() + piece.first,
                  piece.count * sizeof(Vertex));
    }
  }
  return ordered_;
}

DrawOrder::Call& DrawOrder::callFor(const DrawMode& mode, const Box& box) {
  Call* earliest = nullptr;
  for (std::size_t i = used_; i-- > 0;) {
    Call& call = calls_[i];
    if (call.takes(mode, box)) earliest = &call;
    // Nothing may move past the beginning or the end of a mask. Otherwise the mask would cut the wrong
    // objects.
    if (mode.stencil != Stencil::SEEN || call.mode.stencil != Stencil::SEEN || call.overlaps(box)) break;
  }
  if (earliest) return *earliest;

  if (used_ == calls_.size()) calls_.emplace_back();
  Call& call = calls_[used_++];
  call.mode = mode;
  call.box = box;
  call.pieces.clear();
  return call;
}

/// Whether quads with these settings can join this draw call. Small quads without a texture can share a draw
/// call with quads of any texture.
bool DrawOrder::Call::takes(const DrawMode& other, const Box& area) const {
  bool samePicture = mode.texture == other.texture && mode.smoothing == other.smoothing;
  bool fewColors = (!mode.texture && !box.large()) || (!other.texture && !area.large());
  return (samePicture || fewColors) && mode.blendMode == other.blendMode && mode.stencil == other.stencil &&
         mode.masks == other.masks && mode.clip == other.clip;
}

bool DrawOrder::Call::overlaps(const Box& other) const {
  if (box.apart(other)) return false;
  // Check the newest quads first, because a new quad is likeliest to overlap with them.
  for (const Piece* piece = pieces.data() + pieces.size(); piece != pieces.data();) {
    if (!(--piece)->box.apart(other)) return true;
  }
  return false;
}

void DrawOrder::Box::add(const Box& other) {
  *this = {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
           std::max(bottom, other.bottom)};
}

DrawOrder::Box DrawOrder::around(const Vertex* corners, std::uint32_t count) {
  Box box{corners->x, corners->y, corners->x, corners->y};
  for (const Vertex* corner = corners; corner != corners + count; ++corner) {
    box.add({corner->x, corner->y, corner->x, corner->y});
  }
  return box;
}

}  // namespace platform
