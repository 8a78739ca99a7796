#include "platform/gpu/damage.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

#include "platform/gpu/draw_list.h"
#include "platform/gpu/gpu_texture.h"

namespace platform {

namespace {

/// Each area repeats the draw calls. So two areas become one, unless that would add more pixels than this.
constexpr int CHEAP_PIXELS = 32 * 32;
constexpr std::size_t MOST_AREAS = 16;
/// A turned picture with fewer pixels than this is not looked at more closely.
constexpr int LARGE = 64 * 64;
/// How far to look for the place from which two lists are the same again.
constexpr std::size_t REACH = 24;

int size(const PixelRect& area) { return area.empty() ? 0 : area.width * area.height; }

/// The pixels that a turned picture can change. Its corners reach far, but often they are empty.
PixelRect filled(const Vertex* corners, const DrawMode& mode, const PixelRect& clip) {
  const GpuTexture& texture = *mode.texture;
  auto width = static_cast<float>(texture.width()), height = static_cast<float>(texture.height());
  auto [left, right] = std::minmax({corners[0].u * width, corners[3].u * width});
  auto [top, bottom] = std::minmax({corners[0].v * height, corners[3].v * height});
  bool showsUprightPart = corners[0].v == corners[1].v && corners[0].u == corners[2].u;
  bool emptyChangesNothing = mode.blendMode != BlendMode::NONE && mode.blendMode != BlendMode::MASK;
  if (!showsUprightPart || !emptyChangesNothing || left == right || top == bottom)
    return touched(corners, clip);

  /// Returns where a point of the texture lies in the window.
  auto place = [&](int x, int y) -> Vertex {
    auto part = [](float from, float to, float at) {
      return std::clamp((at - from) / (to - from), 0.0f, 1.0f);
    };
    float across = part(corners[0].u, corners[3].u, static_cast<float>(x) / width);
    float down = part(corners[0].v, corners[3].v, static_cast<float>(y) / height);
    return {corners[0].x + across * (corners[1].x - corners[0].x) + down * (corners[2].x - corners[0].x),
            corners[0].y + across * (corners[1].y - corners[0].y) + down * (corners[2].y - corners[0].y)};
  };
  int x = static_cast<int>(std::floor(left)), y = static_cast<int>(std::floor(top));
  PixelRect shown{x, y, static_cast<int>(std::ceil(right)) - x, static_cast<int>(std::ceil(bottom)) - y};
  int blur = mode.smoothing == Smoothing::TRILINEAR ? 8 : 1;  // how far smoothing carries a pixel's colour
  PixelRect area;
  for (const PixelRect& part : texture.opacity().filled(shown)) {
    int from = part.x - blur, to = part.x + part.width + blur;
    int above = part.y - blur, below = part.y + part.height + blur;
    Vertex ends[] = {place(from, above), place(to, above), place(from, below), place(to, below)};
    PixelRect pixels = touched(ends, clip);
    area = area.empty() ? pixels : area.united(pixels);
  }
  return area;
}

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
  const auto& [corners, mode] = quad;
  PixelRect clip = mode->clip.intersected(window_), area = touched(corners, clip);
  // a texture with new pixels may have been fuller before
  bool known = mode->texture && mode->texture->changed() <= shown_;
  if (known && corners[0].y != corners[1].y && size(area) > LARGE) area = filled(corners, *mode, clip);
  if (area.empty()) return;
  /// How many pixels would be added if both areas became one.
  auto extra = [&](const PixelRect& other) {
    return size(area.united(other)) - size(area) - size(other) + size(area.intersected(other));
  };
  while (!areas_.empty()) {
    auto nearest = std::ranges::min_element(areas_, {}, extra);
    if (extra(*nearest) > CHEAP_PIXELS && areas_.size() < MOST_AREAS) break;
    area = area.united(*nearest);
    areas_.erase(nearest);
  }
  addRest(area);
  int all = 0;
  for (const PixelRect& one : areas_) all += size(one);
  if (all > most_) addAll();
}

/// Adds the parts of an area that lie in no other one.
void Damage::addRest(const PixelRect& area) {
  if (area.empty()) return;
  for (const PixelRect& other : areas_) {
    PixelRect common = area.intersected(other);
    if (common.empty()) continue;
    int right = common.x + common.width, bottom = common.y + common.height;
    addRest({area.x, area.y, area.width, common.y - area.y});
    addRest({area.x, bottom, area.width, area.y + area.height - bottom});
    addRest({area.x, common.y, common.x - area.x, common.height});
    addRest({right, common.y, area.x + area.width - right, common.height});
    return;
  }
  areas_.push_back(area);
}

}  // namespace platform
