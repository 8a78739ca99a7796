/*
 * Draws rectangles and pictures from four corners that are kept ready for the painter. Setters
 * update these corners at once and call `changed()`, so rendering only hands them over. Colours
 * are also kept untinted in `colors_`, because a corner's alpha and colour can be set separately
 * and each must preserve the other.
 */
#include "platform/scene/leaves.h"

#include <algorithm>

#include "platform/texture/texture.h"

namespace platform {

namespace {

// The order must match the values of `Smoothing`, because positions are cast to it and back.
constexpr std::array<std::string_view, 3> smoothings = {"none", "bilinear", "trilinear"};

std::size_t corner(int index) {
  if (index < 0 || index > 3) throw Error("a quad has the corners 0 to 3");
  return static_cast<std::size_t>(index);
}

/// A corner of a rectangle. The corners are numbered as in `Quad`.
Point at(const Rectangle& r, std::size_t corner) {
  return {corner % 2 == 0 ? r.x : r.right(), corner < 2 ? r.y : r.bottom()};
}

}  // namespace

Smoothing smoothingNamed(std::string_view name) {
  auto found = std::ranges::find(smoothings, name);
  if (found == smoothings.end()) throw Error("there is no smoothing " + std::string(name));
  return static_cast<Smoothing>(found - smoothings.begin());
}

std::string_view nameOf(Smoothing smoothing) { return smoothings[static_cast<std::size_t>(smoothing)]; }

Quad::Quad(double width, double height, std::uint32_t color) {
  // The corners must be opaque before `color` runs, since that keeps the alpha it finds.
  colors_.fill(0xFF000000);
  this->color(color);
  resize(width, height);
}

void Quad::resize(double width, double height) {
  size_ = {width, height};
  for (std::size_t i = 0; i < 4; ++i) {
    Point place = at({0, 0, width, height}, i);
    corners_[i].x = static_cast<float>(place.x);
    corners_[i].y = static_cast<float>(place.y);
  }
  changed();
}

void Quad::color(std::uint32_t value) {
  for (int i = 0; i < 4; ++i) setVertexColor(i, value);
}

void Quad::setVertexColor(int index, std::uint32_t color) {
  std::size_t i = corner(index);
  colors_[i] = (colors_[i] & 0xFF000000) | (color & 0xFFFFFF);
  corners_[i].color = tint(color, (colors_[i] >> 24) / 255.0);
  changed();
}

// Rounds to the nearest of 256 levels, so 0.5 becomes 128. Values outside 0 to 1 are clamped.
// `setVertexColor` then keeps the new alpha and works out the tinted corner again.
void Quad::setVertexAlpha(int index, double alpha) {
  std::size_t i = corner(index);
  auto level = static_cast<std::uint32_t>(std::clamp(alpha, 0.0, 1.0) * 255 + 0.5);
  colors_[i] = (colors_[i] & 0xFFFFFF) | level << 24;
  setVertexColor(index, colors_[i]);
}

void Quad::render(Painter& painter) { painter.quads(nullptr, corners_); }

void Quad::set(Key key, const Value& value) {
  if (key == Key::COLOR) return color(static_cast<std::uint32_t>(value.toInt()));
  DisplayObject::set(key, value);
}

// With different colours at the corners, this gives only that of corner 0.
Value Quad::get(Key key) const { return key == Key::COLOR ? Value(color()) : DisplayObject::get(key); }

Image::Image(Ref<Texture> texture) : Quad(0, 0) { Image::texture(std::move(texture)); }

// Setting the same texture again changes nothing, so texture coordinates set by hand survive.
// Another texture resets them to the full range.
void Image::texture(Ref<Texture> value) {
  if (!value) throw Error("an image needs a texture");
  if (value == texture_) return;
  texture_ = std::move(value);
  // The size comes from the whole texture, but the corners below come from `picture()`, so the
  // bounds can differ from the area that is drawn.
  size_ = {texture_->width(), texture_->height()};
  for (int i = 0; i < 4; ++i) {
    Point place = at(texture_->picture(), corner(i));
    corners_[corner(i)].x = static_cast<float>(place.x);
    corners_[corner(i)].y = static_cast<float>(place.y);
    setTexCoords(i, at({0, 0, 1, 1}, corner(i)));
  }
}

void Image::smoothing(Smoothing value) {
  smoothing_ = value;
  changed();
}

void Image::setTexCoords(int index, Point coords) {
  // Converts through the current texture, so `texture_` must be set before this is called.
  Point found = texture_->coords(coords);
  corners_[corner(index)].u = static_cast<float>(found.x);
  corners_[corner(index)].v = static_cast<float>(found.y);
  changed();
}

void Image::render(Painter& painter) { painter.quads(texture_.get(), corners_, smoothing_); }

void Image::set(Key key, const Value& value) {
  if (key == Key::SMOOTHING) return smoothing(smoothingNamed(value.toText()));
  Quad::set(key, value);
}

Value Image::get(Key key) const { return key == Key::SMOOTHING ? Value(nameOf(smoothing_)) : Quad::get(key); }

}  // namespace platform
