/*
 * Collects quads as one array of corners, cut into batches that share their settings, and works
 * out which pixels a quad reaches. Adding extends the last batch if the settings are equal,
 * otherwise it opens a new one, so the batches follow each other without gaps. `copyVisible`
 * relies on this: when it meets a quad that hides the whole area, it cuts the list back to where
 * it started and goes on from there.
 */
#include "platform/gpu/draw_list.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "platform/gpu/gpu_texture.h"

namespace platform {

// Rounds outward, so a pixel that is only partly covered counts. A quad from x 2.3 to 5.1 in an
// area from 0 to 10 gives x 2 and width 4. A quad outside the area is pressed onto its edge and
// gets no width or height.
PixelRect touched(const Vertex* quad, const PixelRect& area) {
  auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
  auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
  // Limits the value before it becomes an int, because converting a float that is too large for an
  // int is undefined.
  auto within = [](float value, int from, int size) {
    return std::min(std::max(static_cast<float>(from), value), static_cast<float>(from + size));
  };
  int x = static_cast<int>(std::floor(within(left, area.x, area.width)));
  int y = static_cast<int>(std::floor(within(top, area.y, area.height)));
  return {x, y, static_cast<int>(std::ceil(within(right, area.x, area.width))) - x,
          static_cast<int>(std::ceil(within(bottom, area.y, area.height))) - y};
}

bool isUpright(const Vertex* quad) {
  return quad[0].y == quad[1].y && quad[0].x == quad[2].x && quad[0].v == quad[1].v && quad[0].u == quad[2].u;
}

namespace {

/// The pixels of its texture that an upright quad shows in an area, with those that smoothing mixes in.
PixelRect texels(const Vertex* quad, const GpuTexture& texture, const PixelRect& area) {
  // Maps both ends of the area to texture pixels and adds half a pixel on each side, the distance
  // over which bilinear smoothing mixes. If a quad from 0 to 20 shows all 40 pixels and the area
  // is 0 to 10, the ends are 0 and 20, so the result begins at -1 and has 22 pixels.
  auto shown = [](int from, int size, float first, float last, float u0, float u1, int pixels) {
    auto at = [&](int place) {
      return (u0 + (static_cast<float>(place) - first) / (last - first) * (u1 - u0)) *
             static_cast<float>(pixels);
    };
    // A mirrored quad gives the ends in reverse order.
    auto [low, high] = std::minmax({at(from), at(from + size)});
    int begin = static_cast<int>(std::floor(low - 0.5f));
    return std::pair{begin, static_cast<int>(std::ceil(high + 0.5f)) - begin};
  };
  auto [x, width] = shown(area.x, area.width, quad[0].x, quad[3].x, quad[0].u, quad[3].u, texture.width());
  auto [y, height] = shown(area.y, area.height, quad[0].y, quad[3].y, quad[0].v, quad[3].v, texture.height());
  return {x, y, width, height};
}

/// Whether a quad hides everything below it, everywhere in `mode.clip`.
bool hides(const Vertex* quad, const DrawMode& mode) {
  const PixelRect& area = mode.clip;
  auto [left, right] = std::minmax({quad[0].x, quad[3].x});
  auto [top, bottom] = std::minmax({quad[0].y, quad[3].y});
  bool covers = isUpright(quad) && left <= static_cast<float>(area.x) && top <= static_cast<float>(area.y) &&
                right >= static_cast<float>(area.x + area.width) &&
                bottom >= static_cast<float>(area.y + area.height);
  // Leaving here without cover also protects `texels`, which divides by the quad's width and
  // height. Masks cut holes, so a masked quad cannot hide everything.
  if (!covers || mode.stencil != Stencil::SEEN || mode.masks > 0) return false;
  if (mode.blendMode == BlendMode::NONE) return true;
  if (mode.blendMode != BlendMode::NORMAL) return false;
  // The highest byte of a colour is its opacity. One corner that is not opaque makes part of the
  // quad translucent.
  if (std::any_of(quad, quad + 4, [](const Vertex& corner) { return corner.color >> 24 != 0xFF; }))
    return false;
  if (!mode.texture) return true;
  // smaller copies of the texture mix pixels that are far from each other
  if (mode.smoothing == Smoothing::TRILINEAR) return false;
  return mode.texture->opacity().opaque(texels(quad, *mode.texture, area));
}

}  // namespace

void DrawList::clear() {
  size_ = 0;
  batches_.clear();
}

// The batch starts empty at the current end. `add` raises its count afterwards.
void DrawList::open(const DrawMode& mode) {
  batches_.push_back({mode, mode.texture ? mode.texture->shared_from_this() : nullptr, size_, 0});
}

// At least doubles the room, so that adding many quads moves the corners only rarely.
void DrawList::grow(std::uint32_t atLeast) {
  room_ = std::max(atLeast, room_ * 2);
  auto* moved = static_cast<Vertex*>(std::realloc(corners_.get(), room_ * sizeof(Vertex)));
  if (!moved) throw std::bad_alloc();
  // `realloc` has already freed or reused the old block, so the pointer must be let go without
  // freeing it again. After a failure the old block is still owned and intact.
  static_cast<void>(corners_.release());
  corners_.reset(moved);
}

void DrawList::fill(const DrawMode& mode, const PixelRect& area, std::uint32_t color) {
  Vertex* corners = add(mode, 4);
  for (int i = 0; i < 4; ++i) {
    // Bit 0 of the index is the column and bit 1 the row, which gives the order top left, top
    // right, bottom left, bottom right.
    int right = i & 1, below = i >> 1;
    corners[i] = {static_cast<float>(area.x + right * area.width),
                  static_cast<float>(area.y + below * area.height),
                  mode.texture ? static_cast<float>(right) : NO_PICTURE, static_cast<float>(below), color};
  }
}

void DrawList::copy(const DrawList& from, std::uint32_t first, std::uint32_t count) {
  std::uint32_t end = first + count;
  // Finds the batch that contains `first`: the one before the first batch that begins later. With
  // batches at 0, 8 and 20, a `first` of 10 leads to 20 and then back to 8.
  auto batch = std::ranges::upper_bound(from.batches_, first, {}, &Batch::first);
  if (batch != from.batches_.begin()) --batch;
  for (; first < end; ++batch) {
    std::uint32_t part = std::min(end, batch->first + batch->count) - first;
    std::memcpy(add(batch->mode, part), from.corners() + first, part * sizeof(Vertex));
    first += part;
  }
}

void DrawList::copyVisible(std::span<const DrawList* const> layers, std::uint32_t background,
                           const PixelRect& area) {
  std::uint32_t first = size_;
  fill({.blendMode = BlendMode::NONE, .clip = area}, area, background);
  for (const DrawList* layer : layers) {
    for (const Batch& batch : layer->batches_) {
      DrawMode mode = batch.mode;
      mode.clip = mode.clip.intersected(area);
      if (mode.clip.empty()) continue;
      const Vertex* end = layer->corners() + batch.first + batch.count;
      for (const Vertex* quad = end - batch.count; quad != end; quad += 4) {
        if (touched(quad, mode.clip).empty()) continue;
        // Drops all that was added since the call began, even the background. This needs a clip as
        // large as the area, because `hides` only looks within the clip.
        if (mode.clip == area && hides(quad, mode)) shorten(first);
        std::memcpy(add(mode, 4), quad, 4 * sizeof(Vertex));
      }
    }
  }
}

void DrawList::shorten(std::uint32_t size) {
  size_ = size;
  while (!batches_.empty() && batches_.back().first >= size) batches_.pop_back();
  // The last batch that remains may reach past the new end, so its count is cut to fit.
  if (!batches_.empty()) batches_.back().count = size - batches_.back().first;
}

}  // namespace platform
