#include "platform/gpu/damage.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "platform/gpu/draw_list.h"
#include "platform/gpu/gpu_texture.h"

namespace platform {

namespace {

/// Each area repeats the draw calls. So two areas become one, unless that would add more pixels than this.
constexpr int CHEAP_PIXELS = 32 * 32;
constexpr std::size_t MOST_AREAS = 16;
/// How far to look for the place from which two lists are the same again.
constexpr std::size_t REACH = 24;

int size(const PixelRect& area) { return area.width * area.height; }

}  // namespace

struct Damage::Quad {
  const Vertex* corners;
  const DrawMode* mode;
  bool operator==(const Quad& other) const {
    return std::memcmp(corners, other.corners, 4 * sizeof(Vertex)) == 0 && *mode == *other.mode;
  }

  static std::vector<Quad> all(const DrawList& list) {
    std::vector<Quad> quads;
    quads.reserve(list.size() / 4);
    for (const auto& batch : list.batches()) {
      for (std::uint32_t i = 0; i < batch.count; i += 4) {
        quads.push_back({list.corners() + batch.first + i, &batch.mode});
      }
    }
    return quads;
  }
};

/// A pixel looks the same when both lists draw the same quads over it in the same order. So walk through both
/// lists, from one common quad to the next, and add the places of all quads between them.
void Damage::compare(const DrawList& before, const DrawList& now) {
  auto olds = Quad::all(before), news = Quad::all(now);
  auto addIfRepainted = [&](const Quad& common) {
    const GpuTexture* texture = common.mode->texture;
    if (texture && texture->changed() > shown_) add(common);
  };
  while (!olds.empty() && !news.empty() && olds.back() == news.back()) {
    addIfRepainted(news.back());
    olds.pop_back();
    news.pop_back();
  }
  std::size_t i = 0, j = 0;
  auto common = [&](std::size_t a, std::size_t b) {
    return i + a < olds.size() && j + b < news.size() && olds[i + a] == news[j + b];
  };
  /// How many quads of each list come before the next common one.
  auto gap = [&]() -> std::pair<std::size_t, std::size_t> {
    for (std::size_t far = 0; far < REACH; ++far) {
      for (std::size_t near = 0; near <= far; ++near) {
        if (common(far, near)) return {far, near};
        if (common(near, far)) return {near, far};
      }
    }
    return {REACH, REACH};
  };
  while (!whole() && (i < olds.size() || j < news.size())) {
    auto [gone, come] = gap();
    for (; gone > 0 && i < olds.size(); --gone) add(olds[i++]);
    for (; come > 0 && j < news.size(); --come) add(news[j++]);
    if (!common(0, 0)) continue;
    addIfRepainted(news[j]);
    ++i;
    ++j;
  }
}

void Damage::add(const Quad& quad) {
  PixelRect area = touched(quad.corners, quad.mode->clip.intersected(window_));
  if (area.empty()) return;
  auto extra = [&](const PixelRect& other) {
    bool apart = area.intersected(other).empty();
    return apart ? size(area.united(other)) - size(area) - size(other) : 0;
  };
  while (!areas_.empty()) {
    auto nearest = std::ranges::min_element(areas_, {}, extra);
    if (extra(*nearest) > CHEAP_PIXELS && areas_.size() < MOST_AREAS) break;
    area = area.united(*nearest);
    areas_.erase(nearest);
  }
  areas_.push_back(area);
  int all = 0;
  for (const PixelRect& one : areas_) all += size(one);
  if (all > most_) addAll();
}

}  // namespace platform
