#include "platform/text/text_mesh.h"

#include <algorithm>
#include <cmath>

#include "platform/scene/filter.h"
#include "platform/text/font_face.h"
#include "platform/text/glyph_pages.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

/// The largest size at which letters are drawn. Larger texts are enlarged.
constexpr double MOST_PIXELS = 360;
/// Up to this size, letters are placed at quarters of a pixel, which takes up to four pictures of each
/// letter. Larger letters are placed at whole pixels, and one picture is enough.
constexpr float FINE_PIXELS = 48;

/// Rounds a scale up to one of a few steps, so that a growing text does not draw new letters for each frame.
double step(double scale) { return scale > 0 ? std::exp2(std::ceil(std::log2(scale) * 2 - 0.01) / 2) : 0; }

float sixteenths(double pixels) { return static_cast<float>(std::round(pixels * 16) / 16); }

}  // namespace

void TextMesh::fitTo(const Matrix& matrix) {
  moving_ = built_ && !(matrix == matrix_);
  sliding_ = moving_ && matrix.a == matrix_.a && matrix.b == matrix_.b && matrix.c == matrix_.c &&
             matrix.d == matrix_.d;
  upright_ = std::abs(matrix.b) + std::abs(matrix.c) < 1e-6 && matrix.a > 0 && matrix.d > 0;
  scale_ = {std::hypot(matrix.a, matrix.b), std::hypot(matrix.c, matrix.d)};
  // While the text's size changes, use only a few letter sizes. Otherwise each frame would draw new letters.
  // The exact size is drawn when the text rests.
  if (moving_ && !sliding_) scale_ = {step(scale_.x), step(scale_.y)};
  matrix_ = matrix;
  built_ = true;
}

bool TextMesh::build(const TextLayout& layout, const Look& look, const Matrix& matrix) {
  fitTo(matrix);
  batches_.clear();
  if (scale_.x > 0 && scale_.y > 0) {
    for (const auto& filter : look.filters) addLetters(layout, look, filter.get());
    addLetters(layout, look, nullptr);
    addStrokes(layout, look);
    GlyphPages::ME->upload();
  }
  return !moving_;
}

void TextMesh::draw(Painter& painter, Smoothing smoothing) const {
  for (const auto& batch : batches_) painter.quads(batch.page.get(), batch.corners, smoothing);
}

double TextMesh::onPixelX(double x) const {
  return (std::round(matrix_.a * x + matrix_.tx) - matrix_.tx) / matrix_.a;
}
double TextMesh::onPixelY(double y) const {
  return (std::round(matrix_.d * y + matrix_.ty) - matrix_.ty) / matrix_.d;
}

/// Adds all letters. With a filter, adds their glow or shadow instead.
void TextMesh::addLetters(const TextLayout& layout, const Look& look, const Filter* filter) {
  double part = std::min(1.0, MOST_PIXELS / std::max(1.0, look.size * scale_.y));
  GlyphCut cut;
  cut.width = sixteenths(look.size * scale_.x * part);
  cut.height = sixteenths(look.size * scale_.y * part);
  Point origin = look.origin;
  if (filter) {
    cut.blurX = sixteenths(filter->blurX * scale_.x * part);
    cut.blurY = sixteenths(filter->blurY * scale_.y * part);
    cut.strength = static_cast<float>(filter->strength);
    if (filter->kind == Filter::Kind::SHADOW) {
      origin = origin + Point{std::cos(filter->angle), std::sin(filter->angle)} * filter->distance;
    }
  }
  double height = layout.lineHeight() * look.size;
  for (const auto& line : layout.lines()) {
    // Skip lines that are completely outside the box.
    double top = look.origin.y + line.baseline - layout.ascent() * look.size;
    if (layout.lines().size() > 1 && (top > look.box.height || top + height < 0)) continue;
    for (std::size_t i = line.from; i < line.to; ++i) {
      const auto& letter = layout.letters()[i];
      if (letter.blank || letter.lineFeed) continue;
      std::uint32_t color =
          filter ? tint(filter->color, filter->alpha) : tint(layout.look(letter).color.value_or(look.color));
      Point at = origin + Point{letter.x, letter.y};
      if (letter.character) {
        if (!filter) addCharacter(letter, at, look, letter.character->painted ? tint(0xFFFFFF) : color);
      } else {
        cut.bold = letter.thicken;
        cut.slanted = letter.slant;
        addGlyph(letter, at, cut, part, color);
      }
    }
  }
}

/// Adds a letter. To save texture space, a very large letter is drawn small and then enlarged: a `part` of
/// 0.5 means half its size.
void TextMesh::addGlyph(const TextLayout::Letter& letter, Point at, GlyphCut cut, double part,
                        std::uint32_t color) {
  if (upright_ && part == 1) {
    if (cut.height <= FINE_PIXELS && (!moving_ || sliding_)) {
      double quarters = std::round((matrix_.a * at.x + matrix_.tx) * 4);
      double whole = std::floor(quarters / 4);
      cut.phase = static_cast<std::uint8_t>(quarters - whole * 4);
      at.x = (whole - matrix_.tx) / matrix_.a;
    } else if (!moving_) {
      at.x = onPixelX(at.x);
    }
    if (!moving_) at.y = onPixelY(at.y);
  }
  const auto& glyph = GlyphPages::ME->get(*letter.face, letter.glyph, cut);
  if (!glyph.page) return;
  Point pixel = {1 / (scale_.x * part), 1 / (scale_.y * part)};
  add(glyph.page,
      {at.x + glyph.left * pixel.x, at.y + glyph.top * pixel.y, glyph.width * pixel.x,
       glyph.height * pixel.y},
      glyph.from, glyph.to, color);
}

void TextMesh::addCharacter(const TextLayout::Letter& letter, Point at, const Look& look,
                            std::uint32_t color) {
  const auto& texture = look.bitmap->texture();
  const auto& character = *letter.character;
  // the size that one pixel of the bitmap font has in the text field
  double unit = look.size / (look.bitmap->size() * texture->scale());
  at = at + Point{character.x, character.y - look.bitmap->base() * texture->scale()} * unit;
  bool pixelOnPixel = upright_ && std::abs(unit * matrix_.a - 1) < 1e-3;
  if (pixelOnPixel && !moving_) at = {onPixelX(at.x), onPixelY(at.y)};
  const Rectangle& r = character.region;
  Point page = Point{texture->width(), texture->height()} * texture->scale();
  add(texture, {at.x, at.y, r.width * unit, r.height * unit}, texture->coords({r.x / page.x, r.y / page.y}),
      texture->coords({r.right() / page.x, r.bottom() / page.y}), color);
}

void TextMesh::addStrokes(const TextLayout& layout, const Look& look) {
  Point pixel = {1 / scale_.x, 1 / scale_.y};
  if (look.underline) {
    double thickness =
        std::max(1.0, std::round(look.underline->underlineThickness() * look.size * scale_.y)) * pixel.y;
    for (const auto& line : layout.lines()) {
      if (line.width == 0) continue;
      double y =
          look.origin.y + line.baseline + look.underline->underlinePosition() * look.size - thickness / 2;
      if (upright_ && !moving_) y = onPixelY(y);
      const auto& first = layout.look(layout.letters()[line.from]);
      addStroke({look.origin.x + line.x, y, line.width, thickness}, first.color.value_or(look.color));
    }
  }
  if (look.border) {
    const Rectangle& box = look.box;
    addStroke({0, 0, box.width, pixel.y}, look.color);
    addStroke({0, box.height - pixel.y, box.width, pixel.y}, look.color);
    addStroke({0, pixel.y, pixel.x, box.height - 2 * pixel.y}, look.color);
    addStroke({box.width - pixel.x, pixel.y, pixel.x, box.height - 2 * pixel.y}, look.color);
  }
}

void TextMesh::addStroke(const Rectangle& r, std::uint32_t color) { add(nullptr, r, {}, {}, tint(color)); }

void TextMesh::add(const Ref<Texture>& page, const Rectangle& r, Point from, Point to, std::uint32_t color) {
  if (batches_.empty() || batches_.back().page != page) batches_.push_back({page, {}});
  auto left = static_cast<float>(r.x), top = static_cast<float>(r.y);
  auto right = static_cast<float>(r.right()), bottom = static_cast<float>(r.bottom());
  auto u0 = static_cast<float>(from.x), v0 = static_cast<float>(from.y);
  auto u1 = static_cast<float>(to.x), v1 = static_cast<float>(to.y);
  auto& corners = batches_.back().corners;
  corners.push_back({left, top, u0, v0, color});
  corners.push_back({right, top, u1, v0, color});
  corners.push_back({left, bottom, u0, v1, color});
  corners.push_back({right, bottom, u1, v1, color});
}

}  // namespace platform
