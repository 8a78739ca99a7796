/*
 * Creates filters and renders the filtered picture of an object into a texture. In draw(), frame()
 * works out the size, the matrix and the shadow's offset. If these and the GPU context are as
 * before, the last picture stays. Otherwise the object is painted into drawn_, and shade() turns
 * that into result_, with spare_ for the step between.
 */
#include "platform/scene/filter_picture.h"

#include <algorithm>
#include <cmath>

#include "platform/gpu/gpu.h"
#include "platform/gpu/gpu_texture.h"
#include "platform/scene/display_object.h"
#include "platform/scene/filter.h"

namespace platform {

namespace {

constexpr double LARGEST = 2048;

void fit(std::shared_ptr<GpuTexture>& texture, int width, int height) {
  if (!texture) {
    texture = std::make_shared<GpuTexture>(width, height, GpuTexture::Use::TARGET);
  } else {
    texture->resize(width, height);
  }
}

Target target(const GpuTexture& texture) { return {&texture, texture.width(), texture.height()}; }

}  // namespace

Ref<Filter> Filter::brightness(double amount) {
  auto made = tint(0, amount);
  // Strength 0 turns off the colouring, so only the brightness is left.
  made->alpha = 0;
  return made;
}

Ref<Filter> Filter::tint(std::uint32_t color, double brightness) {
  auto made = std::make_shared<Filter>();
  made->color = color;
  made->amount = std::clamp(brightness, -1.0, 1.0);
  return made;
}

Ref<Filter> Filter::blur(double x, double y) {
  auto made = std::make_shared<Filter>();
  made->kind = Kind::BLUR;
  made->blurX = x;
  made->blurY = y;
  return made;
}

Ref<Filter> Filter::glow(std::uint32_t color, double alpha, double blurX, double blurY, double strength) {
  auto made = dropShadow(0, 0, color, alpha, blurX, blurY, strength);
  made->kind = Kind::GLOW;
  return made;
}

Ref<Filter> Filter::dropShadow(double distance, double angle, std::uint32_t color, double alpha, double blurX,
                               double blurY, double strength) {
  auto made = blur(blurX, blurY);
  made->kind = Kind::SHADOW;
  made->distance = distance;
  made->angle = angle;
  made->color = color;
  made->alpha = alpha;
  made->strength = strength;
  return made;
}

FilterPicture::Frame FilterPicture::frame(const Filter& filter, const Rectangle& bounds,
                                          const Matrix& matrix) {
  // The lengths of the transformed axes are the scales, whatever the rotation: a = 0 and b = 2, a
  // quarter turn, still gives 2.
  double scaleX = std::hypot(matrix.a, matrix.b), scaleY = std::hypot(matrix.c, matrix.d);
  if (bounds.empty() || scaleX == 0 || scaleY == 0) return {};

  // On the screen a shadow falls in the same direction, even if the object is rotated or mirrored. So convert
  // its offset to the object's coordinates.
  Point fall = Point{std::cos(filter.angle), std::sin(filter.angle)} * filter.distance;
  // Projects the offset on each axis. After a quarter turn (b = 1, c = -1) a fall of (10, 0)
  // becomes (0, -10).
  Point shadow{(fall.x * matrix.a + fall.y * matrix.b) / scaleX,
               (fall.x * matrix.c + fall.y * matrix.d) / scaleY};
  // The object must fit as well as its shadow, hence the limits at 0. With x 0, width 100, blur 4
  // and shadow 10 the area goes from -4 to 114.
  double left = bounds.x - filter.blurX + std::min(shadow.x, 0.0);
  double top = bounds.y - filter.blurY + std::min(shadow.y, 0.0);
  double right = bounds.right() + filter.blurX + std::max(shadow.x, 0.0);
  double bottom = bounds.bottom() + filter.blurY + std::max(shadow.y, 0.0);

  // A large object gets a coarser picture: 4095 units at scale 1 are drawn at 2048 / 4096 = 0.5.
  // The 1 leaves room for rounding outwards.
  scaleX = std::min(scaleX, LARGEST / (right - left + 1));
  scaleY = std::min(scaleY, LARGEST / (bottom - top + 1));
  // Round the picture's left and top edges, so that they are whole pixels away from the object's origin. With
  // a fraction of a pixel the object would look blurred.
  double x = std::floor(left * scaleX), y = std::floor(top * scaleY);
  auto width = static_cast<int>(std::ceil(right * scaleX) - x),
       height = static_cast<int>(std::ceil(bottom * scaleY) - y);
  area_ = {x / scaleX, y / scaleY, width / scaleX, height / scaleY};
  return {width, height, {scaleX, 0, 0, scaleY, -x, -y}, {shadow.x * scaleX, shadow.y * scaleY}};
}

void FilterPicture::draw(DisplayObject& object, const Filter& filter, const Matrix& matrix, bool once) {
  Frame now = frame(filter, object.localBounds(), matrix);
  bool lost = std::exchange(context_, Gpu::ME->contexts()) != Gpu::ME->contexts();
  if (now == frame_ && !lost) {
    renewals_ = 0;
    drawn_ = spare_ = nullptr;
    return;
  }
  // shade() reads frame_, so it must be stored before.
  frame_ = now;
  if (now.width <= 0 || now.height <= 0) {
    result_ = nullptr;
    return;
  }
  for (auto* texture : {&drawn_, &spare_, &result_}) fit(*texture, now.width, now.height);
  // A reused texture may still hold the last picture.
  Gpu::ME->clear(target(*drawn_), 0);
  painter_.paintPicture(object, target(*drawn_), now.matrix, once);
  shade(filter);
  // The first redraw frees the work textures, as it may be a single change. From the second in a
  // row they are kept for the next one, until a draw() finds nothing changed.
  if (++renewals_ == 1) drawn_ = spare_ = nullptr;
}

void FilterPicture::shade(const Filter& filter) {
  using Kind = Gpu::Pass::Kind;
  if (filter.kind == Filter::Kind::TINT) {
    return Gpu::ME->shade({.kind = Kind::TINT,
                           .picture = drawn_.get(),
                           .amount = filter.amount,
                           .color = tint(filter.color, filter.alpha)},
                          *result_);
  }
  // No pass reads the texture it writes, so the two blurs go from drawn_ to result_ and on to
  // spare_. The matrix converts the radius to pixels.
  Gpu::ME->shade({.kind = Kind::BLUR, .picture = drawn_.get(), .x = filter.blurX * frame_.matrix.a},
                 *result_);
  Gpu::ME->shade({.kind = Kind::BLUR, .picture = result_.get(), .y = filter.blurY * frame_.matrix.d},
                 *spare_);
  if (filter.kind == Filter::Kind::BLUR) return std::swap(spare_, result_);
  // result_ can be overwritten, because its content has already gone into spare_.
  Gpu::ME->shade({.kind = Kind::UNDERLAY,
                  .picture = drawn_.get(),
                  .shape = spare_.get(),
                  .x = frame_.shadow.x,
                  .y = frame_.shadow.y,
                  .amount = filter.strength,
                  .color = tint(filter.color, filter.alpha)},
                 *result_);
}

}  // namespace platform
