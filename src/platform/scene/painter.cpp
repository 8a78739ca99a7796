#include "platform/scene/painter.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/gpu/damage.h"
#include "platform/gpu/draw_list.h"
#include "platform/gpu/draw_order.h"
#include "platform/gpu/gpu.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/scene/container.h"
#include "platform/scene/effects.h"
#include "platform/scene/filter_picture.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

std::uint64_t nextId() {
  static std::uint64_t last = 0;
  return ++last;
}

/// Multiplies a colour and its alpha with a factor. 256 means 1.
std::uint32_t faded(std::uint32_t color, std::uint32_t factor) {
  std::uint32_t even = ((color & 0x00FF00FF) * factor >> 8) & 0x00FF00FF;
  std::uint32_t odd = ((color >> 8 & 0x00FF00FF) * factor) & 0xFF00FF00;
  return even | odd;
}

/// Converts a quad's corners from the object's coordinates to pixels of the window, or of the texture that is
/// drawn into.
class Mover {
 public:
  Mover(const DrawState& state, bool pictured)
      : a_(static_cast<float>(state.matrix.a)),
        b_(static_cast<float>(state.matrix.b)),
        c_(static_cast<float>(state.matrix.c)),
        d_(static_cast<float>(state.matrix.d)),
        tx_(static_cast<float>(state.matrix.tx)),
        ty_(static_cast<float>(state.matrix.ty)),
        fade_(static_cast<std::uint32_t>(state.alpha * 256 + 0.5)),
        pictured_(pictured) {}

  Vertex operator()(const Vertex& from) const {
    return {a_ * from.x + c_ * from.y + tx_, b_ * from.x + d_ * from.y + ty_, pictured_ ? from.u : NO_PICTURE,
            from.v, fade_ == 256 ? from.color : faded(from.color, fade_)};
  }

 private:
  float a_, b_, c_, d_, tx_, ty_;
  std::uint32_t fade_;
  bool pictured_;
};

/// The blend mode to draw with. "none" hides everything behind the object, so an object with an alpha below 1
/// is drawn with "normal" instead.
BlendMode effective(const DrawState& state) {
  if (state.blendMode == BlendMode::AUTO || (state.blendMode == BlendMode::NONE && state.alpha < 1)) {
    return BlendMode::NORMAL;
  }
  return state.blendMode;
}

bool isUpright(const Matrix& m) { return (m.b == 0 && m.c == 0) || (m.a == 0 && m.d == 0); }

/// Whether each pixel of a texture fills exactly one pixel of the target. Needs two opposite corners of an upright
/// quad.
bool pixelForPixel(const Vertex& from, const Vertex& to, const GpuTexture& picture) {
  auto fits = [](float first, float last, float u, float v, int pixels) {
    constexpr float EXACT = 1.0f / 64;
    auto size = static_cast<float>(pixels);
    return std::abs(first - std::round(first)) < EXACT && std::abs(u * size - std::round(u * size)) < EXACT &&
           std::abs(std::abs(last - first) - std::abs(v - u) * size) < EXACT;
  };
  return fits(from.x, to.x, from.u, to.u, picture.width()) &&
         fits(from.y, to.y, from.v, to.v, picture.height());
}

/// Gives a turned quad smooth edges. They fade out over the width of one pixel, in four narrow quads around the
/// middle. Without them each edge would be a staircase.
std::array<Vertex, 20> withSmoothEdges(const std::array<Vertex, 4>& quad) {
  float acrossX = quad[1].x - quad[0].x, acrossY = quad[1].y - quad[0].y;
  float downX = quad[2].x - quad[0].x, downY = quad[2].y - quad[0].y;
  // half a pixel, as a part of the width and of the height; a very thin quad has no more than its half
  float partX = std::min(0.5f, 0.5f / std::hypot(acrossX, acrossY));
  float partY = std::min(0.5f, 0.5f / std::hypot(downX, downY));
  std::array<Vertex, 4> in = quad, out = quad;
  for (std::size_t i = 0; i < 4; ++i) {
    float x = i % 2 == 0 ? partX : -partX, y = i < 2 ? partY : -partY;
    in[i].x += x * acrossX + y * downX;
    in[i].y += x * acrossY + y * downY;
    in[i].u += x * (quad[1].u - quad[0].u) + y * (quad[2].u - quad[0].u);
    in[i].v += x * (quad[1].v - quad[0].v) + y * (quad[2].v - quad[0].v);
    out[i].x -= x * acrossX + y * downX;
    out[i].y -= x * acrossY + y * downY;
    out[i].color = 0;
  }
  return {in[0],  in[1],  in[2],  in[3],    // the middle
          out[0], out[1], in[0],  in[1],    // above it
          in[2],  in[3],  out[2], out[3],   // below it
          out[0], in[0],  out[2], in[2],    // to its left
          in[1],  out[1], in[3],  out[3]};  // to its right
}

/// Whether a turned quad is so small that nobody sees the staircase at its edges. There may be thousands of these.
bool isTiny(const std::array<Vertex, 4>& quad) {
  constexpr float SIZE = 12;
  auto shorter = [&](const Vertex& end) {
    float x = end.x - quad[0].x, y = end.y - quad[0].y;
    return x * x + y * y < SIZE * SIZE;
  };
  return shorter(quad[1]) && shorter(quad[2]);
}

/// Whether a quad shows its picture at less than half the size.
bool isSmall(const std::array<Vertex, 4>& quad, const GpuTexture& picture) {
  auto width = static_cast<float>(picture.width()), height = static_cast<float>(picture.height());
  auto shrinks = [&](const Vertex& end) {
    // at exactly half its size, a picture is as smooth without its smaller copy
    constexpr float ROUNDING = 0.99f;
    float x = end.x - quad[0].x, y = end.y - quad[0].y;
    float u = (end.u - quad[0].u) * width, v = (end.v - quad[0].v) * height;
    return 4 * (x * x + y * y) < ROUNDING * (u * u + v * v);
  };
  return shrinks(quad[1]) && shrinks(quad[2]);
}

std::array<Vertex, 4> corners(const Rectangle& r) {
  auto left = static_cast<float>(r.x), right = static_cast<float>(r.right());
  auto top = static_cast<float>(r.y), bottom = static_cast<float>(r.bottom());
  return {Vertex{left, top, 0, 0}, {right, top, 1, 0}, {left, bottom, 0, 1}, {right, bottom, 1, 1}};
}

}  // namespace

PixelRect PixelRect::intersected(const PixelRect& other) const {
  int left = std::max(x, other.x), top = std::max(y, other.y);
  return {left, top, std::max(0, std::min(x + width, other.x + other.width) - left),
          std::max(0, std::min(y + height, other.y + other.height) - top)};
}

PixelRect PixelRect::united(const PixelRect& other) const {
  int left = std::min(x, other.x), top = std::min(y, other.y);
  return {left, top, std::max(x + width, other.x + other.width) - left,
          std::max(y + height, other.y + other.height) - top};
}

Painter::Painter()
    : now_(std::make_unique<DrawList>()),
      before_(std::make_unique<DrawList>()),
      order_(std::make_unique<DrawOrder>()) {}
Painter::~Painter() = default;

int Painter::drawCalls() const { return static_cast<int>(order_->shorten(*now_).batches().size()); }

void Painter::paint(DisplayObject& root, const Matrix& matrix, const PixelRect& clip) {
  std::swap(now_, before_);
  now_->clear();
  around_.oldId = std::exchange(around_.id, nextId());
  if (std::exchange(context_, Gpu::ME->contexts()) != Gpu::ME->contexts()) around_.oldId = 0;
  state_ = {matrix, 1, BlendMode::NORMAL, 0, clip};
  draw(root);
}

void Painter::show(const Target& target) const { Gpu::ME->draw(order_->shorten(*now_), target); }

void Painter::show(std::span<const Painter* const> layers, std::uint32_t background, const Target& target,
                   const Damage& damage) {
  if (damage.whole()) {
    Gpu::ME->clear(target, background);
    for (const Painter* layer : layers) layer->show(target);
    return;
  }
  if (layers.empty()) return;
  std::vector<const DrawList*> lists;
  for (const Painter* layer : layers) lists.push_back(layer->now_.get());
  DrawList parts;
  for (const PixelRect& area : damage.areas()) parts.copyVisible(lists, background, area);
  // This layer does not need its own order for this frame, and has the memory for it.
  Gpu::ME->draw(layers.front()->order_->shorten(parts), target);
}

void Painter::compare(Damage& damage) const {
  if (around_.oldId == 0) return damage.addAll();
  damage.compare(*before_, *now_);
}

void Painter::paintOnce(DisplayObject& object, const Target& target, const Matrix& matrix) {
  Painter painter;
  painter.purpose_ = Purpose::ONCE;
  // An object with the blend mode "mask" is drawn normally here, into an empty texture. The caller then uses
  // this texture as a mask for its own picture.
  BlendMode blend = object.blendMode_ == BlendMode::MASK ? BlendMode::NORMAL : object.blendMode_;
  painter.state_ = {matrix, object.alpha_, blend, 0, {0, 0, target.width, target.height}};
  painter.drawSpecial(object, painter.state_);
  Gpu::ME->draw(*painter.now_, target);
}

void Painter::paintPicture(DisplayObject& object, const Target& target, const Matrix& matrix, bool once) {
  purpose_ = once ? Purpose::ONCE : Purpose::PICTURE;
  state_ = {matrix, 1, BlendMode::NORMAL, 0, {0, 0, target.width, target.height}};
  now_->clear();
  drawContent(object);
  Gpu::ME->draw(*now_, target);
}

void Painter::quads(const Texture* texture, std::span<const Vertex> corners, Smoothing smoothing) {
  if (!texture) {
    add(nullptr, corners, smoothing);
  } else if (texture->gpu()) {
    add(texture->gpu(), corners, smoothing);
  }
}

void Painter::add(const GpuTexture* picture, std::span<const Vertex> corners, Smoothing smoothing) {
  Mover move(state_, picture != nullptr);
  smoothing = picture ? std::max(smoothing, Smoothing::BILINEAR) : Smoothing::NONE;
  auto mode = [&]() -> DrawMode {
    return {picture, smoothing, effective(state_), stencil_, state_.masks, state_.clip};
  };
  if (corners.size() != 4) {
    std::ranges::transform(corners, now_->add(mode(), static_cast<std::uint32_t>(corners.size())), move);
    return;
  }
  std::array<Vertex, 4> quad{move(corners[0]), move(corners[1]), move(corners[2]), move(corners[3])};
  bool turned = !isUpright(state_.matrix);
  if (picture && !turned && Gpu::ME->isSoftware() && isUpright(corners.data()) &&
      pixelForPixel(quad[0], quad[3], *picture)) {
    // Software draws in half the time without smoothing. A graphics card would only need more draw calls.
    smoothing = Smoothing::NONE;
  } else if (smoothing == Smoothing::BILINEAR && picture->use() == GpuTexture::Use::SHEET &&
             isSmall(quad, *picture)) {
    // Otherwise most of the picture's pixels would be left out, and it would look ragged.
    smoothing = Smoothing::TRILINEAR;
  }
  if (turned && !isTiny(quad) && effective(state_) != BlendMode::NONE && stencil_ == Stencil::SEEN) {
    auto smooth = withSmoothEdges(quad);
    std::ranges::copy(smooth, now_->add(mode(), smooth.size()));
  } else {
    std::ranges::copy(quad, now_->add(mode(), quad.size()));
  }
}

void Painter::draw(DisplayObject& object) {
  if (!object.hasVisibleArea() || object.isMask_) return;
  DrawState outside = state_;
  state_.matrix = outside.matrix * std::as_const(object).transformationMatrix();
  state_.alpha = outside.alpha * object.alpha_;
  if (object.blendMode_ != BlendMode::AUTO) state_.blendMode = object.blendMode_;
  if (object.isContainer_ || object.effects_) {
    drawSpecial(object, outside);
  } else {
    render(object);
  }
  state_ = outside;
}

void Painter::drawSpecial(DisplayObject& object, const DrawState& outside) {
  auto* container = object.isContainer_ ? static_cast<Container*>(&object) : nullptr;
  if (purpose_ != Purpose::FRAME || !container) {
    bool renewed = object.stale_;
    if (purpose_ != Purpose::ONCE) object.stale_ = false;
    if (container && purpose_ == Purpose::PICTURE) container->kept_.id = 0;
    return drawMasked(object, outside, renewed);
  }
  if (drawKept(*container)) return;

  KeptDrawing& kept = container->kept_;
  Around around = around_;
  bool known = around.oldId != 0 && kept.around == around.oldId;
  around_ = {nextId(), now_->size(), known ? kept.id : 0, around.oldFirst + kept.first};
  DrawState state = state_;
  drawMasked(object, outside, std::exchange(object.stale_, false));
  kept = {state, around_.id, around.id, around_.first - around.first, now_->size() - around_.first};
  around_ = around;
}

/// Uses the container's drawing from the last frame again, if nothing has changed. False when it must be
/// drawn.
bool Painter::drawKept(Container& container) {
  KeptDrawing& kept = container.kept_;
  if (container.stale_ || around_.oldId == 0 || kept.around != around_.oldId || !(kept.state == state_))
    return false;
  std::uint32_t first = now_->size();
  now_->copy(*before_, around_.oldFirst + kept.first, kept.count);
  kept.around = around_.id;
  kept.first = first - around_.first;
  return true;
}

/// Limits drawing to an area. Does nothing and returns false when the area is rotated, because the limit must
/// be an upright rectangle.
bool Painter::clipTo(const Rectangle& area, const Matrix& matrix) {
  if (!isUpright(matrix)) return false;
  Rectangle r = matrix.bounds(area);
  int x = static_cast<int>(std::lround(r.x)), y = static_cast<int>(std::lround(r.y));
  PixelRect pixels{x, y, static_cast<int>(std::lround(r.right())) - x,
                   static_cast<int>(std::lround(r.bottom())) - y};
  state_.clip = state_.clip.intersected(pixels);
  return true;
}

void Painter::drawMasked(DisplayObject& object, const DrawState& outside, bool renewed) {
  Ref<DisplayObject> mask = object.mask();
  if (!mask) return drawFiltered(object, renewed);
  // A mask with a parent has its own position on the stage. Without a parent it is positioned relative to the
  // masked object.
  Matrix matrix;
  if (!mask->parent_) {
    matrix = state_.matrix * std::as_const(*mask).transformationMatrix();
  } else if (mask->parent_ == object.parent_ && purpose_ != Purpose::ONCE) {
    matrix = outside.matrix * std::as_const(*mask).transformationMatrix();
  } else {
    matrix = state_.matrix * mask->matrixTo(&object);
    // The mask and the object may be in different containers. The object is not told when the mask's
    // container moves. So mark the object as changed, and the next frame draws it again.
    object.changed();
  }
  within({mask.get(), mask->localBounds(), matrix}, [&] { drawFiltered(object, renewed); });
}

void Painter::within(const Area& area, const std::function<void()>& content) {
  bool plain = !area.mask || area.mask->isPlainRectangle();
  if (area.mask) area.mask->stale_ = false;
  if (plain && clipTo(area.bounds, area.matrix)) return content();
  // The content is part of another mask's shape, which is being drawn into the stencil. Masking the content
  // would need the stencil at the same time, so its own mask is ignored.
  if (stencil_ != Stencil::SEEN) return content();
  drawStencil(area, Stencil::OPENS);
  ++state_.masks;
  content();
  drawStencil(area, Stencil::CLOSES);
  --state_.masks;
}

void Painter::drawStencil(const Area& area, Stencil stencil) {
  DrawState state = std::exchange(state_, {area.matrix, 1, BlendMode::NORMAL, state_.masks, state_.clip});
  Stencil around = std::exchange(stencil_, stencil);
  // A mask's shape is drawn only into the stencil, so it is invisible. Do not keep this drawing: when the
  // object is no longer a mask, the next frame could copy it, and the object would stay invisible.
  Purpose purpose = std::exchange(purpose_, Purpose::PICTURE);
  if (area.mask) {
    drawContent(*area.mask);
  } else {
    add(nullptr, corners(area.bounds), Smoothing::NONE);
  }
  purpose_ = purpose;
  stencil_ = around;
  state_ = state;
}

void Painter::drawFiltered(DisplayObject& object, bool renewed) {
  bool hidden = state_.clip.empty();
  if (!object.filter()) {
    if (!hidden) drawContent(object);
    return;
  }
  auto& picture = object.effects_->picture;
  if (!picture) picture = std::make_shared<FilterPicture>();
  if (renewed) picture->outdate();
  if (hidden) return;
  picture->draw(object, *object.filter(), state_.matrix, purpose_ == Purpose::ONCE);
  if (!picture->texture())
    // The filter has given no picture, so nothing is drawn. Mark the object as changed, so that the next
    // frame tries again instead of reusing this drawing.
    return object.changed();
  if (object.filter()->above) drawContent(object);
  add(picture->texture(), corners(picture->area()), Smoothing::BILINEAR);
}

void Painter::drawContent(DisplayObject& object) {
  if (object.isContainer_) {
    const Rectangle& clip = static_cast<Container&>(object).clipRect();
    if (!clip.empty()) return within({nullptr, clip, state_.matrix}, [&] { render(object); });
  }
  render(object);
}

/// If drawing an object throws, the object is hidden. So the error is reported only once, and everything else
/// is still drawn.
void Painter::render(DisplayObject& object) {
  if (!guarded([&] { object.render(*this); })) object.visible(false);
}

}  // namespace platform
