#pragma once

#include <cstdint>
#include <vector>

#include "platform/scene/painter.h"

namespace platform {

/// The parts of the window where a frame differs from the one that is shown: a few areas that do not overlap.
/// Only there the frame must be drawn.
class Damage {
 public:
  /// `shown` is the value of `GpuTexture::changes` when the window's frame was drawn. When more pixels than
  /// `most` differ, the whole frame counts as different.
  Damage(const PixelRect& window, std::uint64_t shown, int most)
      : window_(window), shown_(shown), most_(most) {}

  /// Adds the places where two draw lists give different pictures.
  void compare(const DrawList& before, const DrawList& now);
  void addAll() { areas_ = {window_}; }

  bool whole() const { return areas_.size() == 1 && areas_.front() == window_; }
  const std::vector<PixelRect>& areas() const { return areas_; }

 private:
  struct Quad;
  void add(const Quad& quad);
  void addRest(const PixelRect& area);

  PixelRect window_;
  std::uint64_t shown_;
  int most_;
  std::vector<PixelRect> areas_;
};

}  // namespace platform
