#include "platform/text/text_field.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/core/loop.h"
#include "platform/scene/filter.h"
#include "platform/text/glyph_pages.h"
#include "platform/text/text_layout.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

/// What a device font keeps free at every edge of the box.
constexpr double GUTTER = 2;
/// Letters are not drawn larger than this; texts beyond it are enlarged.
constexpr double MOST_PIXELS = 360;
/// Up to this size letters stand on quarters of a pixel, above it on whole ones.
constexpr double FINE_PIXELS = 48;

using Names = std::array<std::string, 3>;
const Names H_ALIGNS = {"left", "center", "right"};
const Names V_ALIGNS = {"top", "center", "bottom"};
const std::array<std::string, 4> AUTO_SIZES = {"none", "horizontal", "vertical", "bothDirections"};
constexpr std::size_t HORIZONTAL = 1, VERTICAL = 2, BOTH = 3;

template <std::size_t N>
std::size_t indexOf(const std::array<std::string, N>& names, const std::string& name) {
  const auto found = std::ranges::find(names, name);
  if (found == names.end()) throw Error(name);
  return static_cast<std::size_t>(found - names.begin());
}

/// How the pixels of the target lie under the letters.
struct Grid {
  Grid(const Matrix& matrix, const Matrix& before, bool drawn) : matrix(matrix) {
    scale = {std::hypot(matrix.a, matrix.b), std::hypot(matrix.c, matrix.d)};
    const bool sameScale =
        matrix.a == before.a && matrix.b == before.b && matrix.c == before.c && matrix.d == before.d;
    const bool upright = std::abs(matrix.b) + std::abs(matrix.c) < 1e-6 && matrix.a > 0 && matrix.d > 0;
    moving = drawn && !(matrix == before);
    snapX = upright && (!drawn || sameScale || !moving);
    snapY = upright && !moving;
    if (moving && !sameScale) {
      // While a text grows, its letters come in few sizes; they are drawn exactly once it rests.
      scale = {step(scale.x), step(scale.y)};
    }
  }
  static double step(double scale) {
    return scale > 0 ? std::exp2(std::ceil(std::log2(scale) * 2 - 0.01) / 2) : 0;
  }

  const Matrix& matrix;
  Point scale;  ///< pixels for one unit
  bool moving;
  bool snapX;
  bool snapY;
};

struct Batch {
  Ref<Texture> page;
  std::vector<Vertex> corners;
};

}  // namespace

struct TextField::State {
  std::string text;
  std::string fontName;
  double fontSize;
  std::uint32_t color;
  double width;
  double height;
  double leading = 0;
  double letterSpacing = 0;
  std::size_t hAlign = 1;
  std::size_t vAlign = 1;
  std::size_t autoSize = 0;
  bool bold;
  bool italic = false;
  bool underline = false;
  bool border = false;
  bool autoScale = false;
  bool wordWrap = true;
  bool isHtmlText = false;
  std::vector<Ref<Filter>> filters;

  // What follows from these, each renewed when it is asked for.
  bool lettersStale = true;
  bool linesStale = true;
  bool cornersStale = true;
  Ref<BitmapFont> bitmap;
  Typeface typeface;
  TextLayout layout;
  double shownSize = 12;
  Rectangle box;
  Rectangle lines;
  Matrix drawnWith;
  bool drawn = false;
  std::vector<Batch> batches;
  std::vector<Vertex> strokes;  ///< underlines and border

  TextLayout::Format format() const {
    TextLayout::Format format;
    format.size = fontSize > 0 ? fontSize : bitmap ? bitmap->size() : 12;
    format.leading = leading;
    format.letterSpacing = bitmap ? 0 : letterSpacing;
    format.align = static_cast<Align>(hAlign);
    return format;
  }

  void add(const Ref<Texture>& page, const Rectangle& r, const float (&uv)[4], std::uint32_t tinted) {
    if (batches.empty() || batches.back().page != page) batches.push_back({page, {}});
    const auto x0 = static_cast<float>(r.x), y0 = static_cast<float>(r.y);
    const auto x1 = static_cast<float>(r.right()), y1 = static_cast<float>(r.bottom());
    auto& corners = batches.back().corners;
    corners.push_back({x0, y0, uv[0], uv[1], tinted});
    corners.push_back({x1, y0, uv[2], uv[1], tinted});
    corners.push_back({x0, y1, uv[0], uv[3], tinted});
    corners.push_back({x1, y1, uv[2], uv[3], tinted});
  }

  void addStroke(const Rectangle& r, std::uint32_t tinted) {
    for (const Point p :
         {Point{r.x, r.y}, Point{r.right(), r.y}, Point{r.x, r.bottom()}, Point{r.right(), r.bottom()}}) {
      strokes.push_back({static_cast<float>(p.x), static_cast<float>(p.y), 0, 0, tinted});
    }
  }

  std::uint32_t colorOf(const TextLayout::Letter& letter) const {
    return layout.look(letter).color.value_or(color);
  }

  /// All letters in one pass; a filter gives the soft copy that lies under them.
  void addLetters(const Grid& grid, const Filter* filter);
  void addGlyph(const Grid& grid, const TextLayout::Letter& letter, Point at, const GlyphCut& cut,
                double rasterScale, std::uint32_t tinted);
  void addCharacter(const Grid& grid, const TextLayout::Letter& letter, Point at, std::uint32_t tinted);
  void addStrokes(const Grid& grid);
};

void TextField::State::addLetters(const Grid& grid, const Filter* filter) {
  GlyphCut cut;
  const double raster = std::min(1.0, MOST_PIXELS / std::max(1.0, shownSize * grid.scale.y));
  auto sixteenths = [](double pixels) { return static_cast<float>(std::round(pixels * 16) / 16); };
  cut.width = sixteenths(shownSize * grid.scale.x * raster);
  cut.height = sixteenths(shownSize * grid.scale.y * raster);
  Point offset;
  if (filter) {
    cut.blurX = sixteenths(filter->blurX * grid.scale.x * raster);
    cut.blurY = sixteenths(filter->blurY * grid.scale.y * raster);
    cut.strength = static_cast<float>(filter->strength);
    if (filter->kind == Filter::Kind::SHADOW) {
      offset = Point{std::cos(filter->angle), std::sin(filter->angle)} * filter->distance;
    }
  }
  const double shownLine = layout.lineHeight() * shownSize;
  for (const auto& line : layout.lines()) {
    // Of a text too long for its box, whole lines outside are left out.
    const double top = lines.y + line.baseline - layout.ascent() * shownSize;
    if (layout.lines().size() > 1 && (top > box.height || top + shownLine < 0)) continue;
    for (std::size_t i = line.from; i < line.to; ++i) {
      const auto& letter = layout.letters()[i];
      if (letter.blank || letter.lineFeed) continue;
      const std::uint32_t tinted = filter ? tint(filter->color, filter->alpha) : tint(colorOf(letter));
      const Point at = Point{lines.x + letter.x, lines.y + letter.y} + offset;
      if (letter.character) {
        if (!filter) addCharacter(grid, letter, at, tinted);
      } else {
        cut.bold = letter.thicken;
        cut.slanted = letter.slant;
        addGlyph(grid, letter, at, cut, raster, tinted);
      }
    }
  }
}

void TextField::State::addGlyph(const Grid& grid, const TextLayout::Letter& letter, Point at,
                                const GlyphCut& wanted, double rasterScale, std::uint32_t tinted) {
  GlyphCut cut = wanted;
  const Matrix& m = grid.matrix;
  const Point pixelsPerUnit = grid.scale * rasterScale;
  if (grid.snapX && rasterScale == 1) {
    const double x = m.a * at.x + m.tx;
    double snapped = std::round(x);
    if (cut.height <= FINE_PIXELS) {
      const double quarters = std::round(x * 4);
      snapped = std::floor(quarters / 4);
      cut.phase = static_cast<std::uint8_t>(quarters - snapped * 4);
    } else if (!grid.snapY) {
      snapped = x;
    }
    at.x = (snapped - m.tx) / m.a;
  }
  if (grid.snapY && rasterScale == 1) at.y = (std::round(m.d * at.y + m.ty) - m.ty) / m.d;
  const auto& glyph = GlyphPages::ME->get(*letter.face, letter.glyph, cut);
  if (!glyph.page) return;
  add(glyph.page,
      {at.x + glyph.left / pixelsPerUnit.x, at.y + glyph.top / pixelsPerUnit.y, glyph.width / pixelsPerUnit.x,
       glyph.height / pixelsPerUnit.y},
      {glyph.u0, glyph.v0, glyph.u1, glyph.v1}, tinted);
}

void TextField::State::addCharacter(const Grid& grid, const TextLayout::Letter& letter, Point at,
                                    std::uint32_t tinted) {
  const auto& texture = bitmap->texture();
  const auto& character = *letter.character;
  const double scale = shownSize / (bitmap->size() * texture->scale());  // units for one pixel of the page
  at = at + Point{character.x, character.y - bitmap->base() * texture->scale()} * scale;
  const Matrix& m = grid.matrix;
  if (grid.snapY && std::abs(scale * m.a - 1) < 1e-3) {  // pixel on pixel
    at = {(std::round(m.a * at.x + m.tx) - m.tx) / m.a, (std::round(m.d * at.y + m.ty) - m.ty) / m.d};
  }
  const Rectangle& r = character.region;
  const double width = texture->width() * texture->scale(), height = texture->height() * texture->scale();
  const Point from = texture->coords({r.x / width, r.y / height});
  const Point to = texture->coords({r.right() / width, r.bottom() / height});
  add(texture, {at.x, at.y, r.width * scale, r.height * scale},
      {float(from.x), float(from.y), float(to.x), float(to.y)}, tinted);
}

void TextField::State::addStrokes(const Grid& grid) {
  const Point pixel = {1 / grid.scale.x, 1 / grid.scale.y};
  if (underline && typeface.face) {
    const auto& face = *typeface.face;
    const double thickness =
        std::max(1.0, std::round(face.underlineThickness() * shownSize / pixel.y)) * pixel.y;
    for (const auto& line : layout.lines()) {
      if (line.width == 0) continue;
      double y = lines.y + line.baseline + face.underlinePosition() * shownSize - thickness / 2;
      if (grid.snapY) y = (std::round(grid.matrix.d * y + grid.matrix.ty) - grid.matrix.ty) / grid.matrix.d;
      addStroke({lines.x + line.x, y, line.width, thickness}, tint(colorOf(layout.letters()[line.from])));
    }
  }
  if (border) {
    const std::uint32_t tinted = tint(color);
    addStroke({0, 0, box.width, pixel.y}, tinted);
    addStroke({0, box.height - pixel.y, box.width, pixel.y}, tinted);
    addStroke({0, pixel.y, pixel.x, box.height - 2 * pixel.y}, tinted);
    addStroke({box.width - pixel.x, pixel.y, pixel.x, box.height - 2 * pixel.y}, tinted);
  }
}

TextField::TextField(double width, double height, std::string text, std::string fontName, double fontSize,
                     std::uint32_t color, bool bold)
    : state_(new State{std::move(text), std::move(fontName), fontSize, color, width, height}) {
  state_->bold = bold;
}

TextField::~TextField() = default;

/// The letters themselves are others: all that follows from them is too.
void TextField::renewText() {
  state_->lettersStale = true;
  renewLines();
}

void TextField::renewLines() {
  state_->linesStale = state_->cornersStale = true;
  changed();
}

void TextField::layOut() const {
  State& s = *state_;
  if (s.lettersStale) {
    s.lettersStale = false;
    s.linesStale = true;
    auto& fonts = *FontRegistry::ME;
    Ref<BitmapFont> bitmap = fonts.getBitmapFont(s.fontName);
    if (bitmap != s.bitmap) {
      auto* self = const_cast<TextField*>(this);
      if (s.bitmap) s.bitmap->altered.unlisten({self, &TextField::renewText});
      if (bitmap) bitmap->altered.listen({self, &TextField::renewText});
      s.bitmap = std::move(bitmap);
    }
    const StyledText text = s.isHtmlText ? markedText(s.text) : plainText(s.text);
    // What a bitmap font lacks comes from a bold face, for its own letters are heavy.
    s.typeface = s.bitmap ? Typeface{nullptr, true, false} : fonts.typeface(s.fontName, s.bold, s.italic);
    const bool hasBold = std::ranges::any_of(text.looks, &StyledText::Look::bold);
    const Typeface bold = hasBold && !s.bitmap ? fonts.typeface(s.fontName, true, s.italic) : s.typeface;
    s.layout.setText(text, {s.bitmap, s.typeface, bold}, s.letterSpacing == 0);
  }
  if (!s.linesStale) return;
  s.linesStale = false;
  s.cornersStale = true;

  const double gutter = s.bitmap ? 0 : GUTTER;
  const bool growsWide = s.autoSize == HORIZONTAL || s.autoSize == BOTH;
  const bool growsHigh = s.autoSize == VERTICAL || s.autoSize == BOTH;
  TextLayout::Format format = s.format();
  const double free = s.autoScale ? std::max<double>(resizeTextBorderBuffer(), 2 * gutter) : 2 * gutter;
  if (s.wordWrap && !growsWide) format.room = s.width - free;
  if (s.autoScale) format.size = s.layout.fittingSize(format, s.width - free, s.height - free);
  s.shownSize = format.size;
  const Point size = s.layout.measure(format);
  s.box = {0, 0, growsWide ? size.x + 2 * gutter : s.width, growsHigh ? size.y + 2 * gutter : s.height};
  s.layout.place(format, s.box.width - 2 * gutter);

  double left = s.box.width;
  for (const auto& line : s.layout.lines()) left = std::min(left, line.x);
  const double spare = s.box.height - size.y;
  s.lines = {gutter, s.vAlign == 0 ? gutter : s.vAlign == 1 ? spare / 2 : spare - gutter, size.x, size.y};
}

void TextField::build(const Matrix& matrix) {
  State& s = *state_;
  const Grid grid(matrix, s.drawnWith, s.drawn);
  s.drawnWith = matrix;
  s.drawn = true;
  s.batches.clear();
  s.strokes.clear();
  if (grid.scale.x <= 0 || grid.scale.y <= 0) return;
  for (const auto& filter : s.filters) s.addLetters(grid, filter.get());
  s.addLetters(grid, nullptr);
  s.addStrokes(grid);
  // What moved is drawn once more when it rests, on whole pixels and at its own size.
  s.cornersStale = grid.moving;
  if (grid.moving) Loop::ME->post({this, &TextField::settle});
}

void TextField::settle() { changed(); }

void TextField::render(Painter& painter) {
  layOut();
  State& s = *state_;
  if (s.cornersStale || !(painter.matrix() == s.drawnWith)) {
    build(painter.matrix());
    GlyphPages::ME->upload();
  }
  const Smoothing smoothing = s.bitmap ? s.bitmap->smoothing() : Smoothing::BILINEAR;
  for (const auto& batch : s.batches) painter.quads(batch.page.get(), batch.corners, smoothing);
  if (!s.strokes.empty()) painter.quads(nullptr, s.strokes);
}

Rectangle TextField::textBounds() const {
  layOut();
  const State& s = *state_;
  double left = 0;
  if (!s.layout.lines().empty()) {
    left = std::ranges::min_element(s.layout.lines(), {}, &TextLayout::Line::x)->x;
  }
  return {s.lines.x + left, s.lines.y, s.lines.width, s.lines.height};
}

Rectangle TextField::caretAt(std::size_t character) const {
  layOut();
  const State& s = *state_;
  const double height = s.layout.lineHeight() * s.shownSize;
  const auto& lines = s.layout.lines();
  if (lines.empty()) {  // where the first letter will come
    const double ratio = static_cast<double>(s.hAlign) / 2;
    const double spare = s.box.height - height;
    return {s.lines.x + (s.box.width - 2 * s.lines.x) * ratio, spare * static_cast<double>(s.vAlign) / 2, 0,
            height};
  }
  auto line = lines.begin();
  while (line + 1 != lines.end() && s.layout.sourceOf(*(line + 1)) <= character) ++line;
  double x = line->x;
  for (std::size_t i = line->from; i < line->to; ++i) {
    const auto& letter = s.layout.letters()[i];
    if (letter.source >= character) break;
    x += letter.advance * s.shownSize + s.letterSpacing;
  }
  return {s.lines.x + x, s.lines.y + line->baseline - s.layout.ascent() * s.shownSize, 0, height};
}

std::size_t TextField::characterAt(Point point) const {
  layOut();
  const State& s = *state_;
  const auto& lines = s.layout.lines();
  if (lines.empty()) return 0;
  auto line = lines.begin();
  while (line + 1 != lines.end() &&
         point.y - s.lines.y >= (line + 1)->baseline - s.layout.ascent() * s.shownSize) {
    ++line;
  }
  double x = s.lines.x + line->x;
  for (std::size_t i = line->from; i < line->to; ++i) {
    const auto& letter = s.layout.letters()[i];
    const double advance = letter.advance * s.shownSize + s.letterSpacing;
    if (point.x < x + advance / 2) return letter.source;
    x += advance;
  }
  if (line + 1 == lines.end()) return s.layout.sourceOf({s.layout.letters().size()});
  // Before the blank or line feed at which the line ends.
  return s.layout.sourceOf(*(line + 1)) - 1;
}

void TextField::redrawText() {
  renewText();
  layOut();
}

Rectangle TextField::localBounds() const {
  if (state_->autoSize == 0) return {0, 0, state_->width, state_->height};
  layOut();
  return state_->box;
}

void TextField::width(double value) {
  state_->width = value;
  renewLines();
}

void TextField::height(double value) {
  state_->height = value;
  renewLines();
}

const std::string& TextField::text() const { return state_->text; }
const std::string& TextField::fontName() const { return state_->fontName; }
double TextField::fontSize() const { return state_->fontSize; }
std::uint32_t TextField::color() const { return state_->color; }
bool TextField::bold() const { return state_->bold; }
bool TextField::italic() const { return state_->italic; }
bool TextField::underline() const { return state_->underline; }
bool TextField::border() const { return state_->border; }
const std::string& TextField::hAlign() const { return H_ALIGNS[state_->hAlign]; }
const std::string& TextField::vAlign() const { return V_ALIGNS[state_->vAlign]; }
const std::string& TextField::autoSize() const { return AUTO_SIZES[state_->autoSize]; }
bool TextField::autoScale() const { return state_->autoScale; }
bool TextField::wordWrap() const { return state_->wordWrap; }
double TextField::leading() const { return state_->leading; }
double TextField::letterSpacing() const { return state_->letterSpacing; }
bool TextField::isHtmlText() const { return state_->isHtmlText; }
const std::vector<Ref<Filter>>& TextField::nativeFilters() const { return state_->filters; }

void TextField::text(std::string value) {
  if (value == state_->text) return;
  state_->text = std::move(value);
  renewText();
}

void TextField::fontName(std::string value) {
  if (value == state_->fontName) return;
  state_->fontName = std::move(value);
  renewText();
}

void TextField::fontSize(double value) {
  if (value == state_->fontSize) return;
  state_->fontSize = value;
  renewLines();
}

void TextField::color(std::uint32_t value) {
  if (value == state_->color) return;
  state_->color = value;
  state_->cornersStale = true;
  changed();
}

void TextField::bold(bool value) {
  state_->bold = value;
  renewText();
}

void TextField::italic(bool value) {
  state_->italic = value;
  renewText();
}

void TextField::underline(bool value) {
  state_->underline = value;
  renewLines();
}

void TextField::border(bool value) {
  state_->border = value;
  renewLines();
}

void TextField::hAlign(std::string value) {
  state_->hAlign = indexOf(H_ALIGNS, value);
  renewLines();
}

void TextField::vAlign(std::string value) {
  state_->vAlign = indexOf(V_ALIGNS, value);
  renewLines();
}

void TextField::autoSize(std::string value) {
  state_->autoSize = indexOf(AUTO_SIZES, value);
  renewLines();
}

void TextField::autoScale(bool value) {
  state_->autoScale = value;
  renewLines();
}

void TextField::wordWrap(bool value) {
  state_->wordWrap = value;
  renewLines();
}

void TextField::leading(double value) {
  state_->leading = value;
  renewLines();
}

void TextField::letterSpacing(double value) {
  if (value == state_->letterSpacing) return;
  state_->letterSpacing = value;
  renewText();  // spaced letters form no ligatures
}

void TextField::isHtmlText(bool value) {
  state_->isHtmlText = value;
  renewText();
}

void TextField::nativeFilters(std::vector<Ref<Filter>> value) {
  std::erase_if(value, [](const auto& filter) {
    return !filter || (filter->kind != Filter::Kind::GLOW && filter->kind != Filter::Kind::SHADOW);
  });
  state_->filters = std::move(value);
  renewLines();
}

void TextField::set(Key key, const Value& value) {
  switch (key) {
    case Key::TEXT:
      return text(value.isNull() ? "" : value.toText());
    case Key::FONT_NAME:
      return fontName(value.toText());
    case Key::FONT_SIZE:
      return fontSize(value.toNumber());
    case Key::COLOR:
      return color(static_cast<std::uint32_t>(value.toInt()) & 0xFFFFFF);
    case Key::BOLD:
      return bold(value.toBoolean());
    case Key::ITALIC:
      return italic(value.toBoolean());
    case Key::UNDERLINE:
      return underline(value.toBoolean());
    case Key::BORDER:
      return border(value.toBoolean());
    case Key::H_ALIGN:
      return hAlign(value.toText());
    case Key::V_ALIGN:
      return vAlign(value.toText());
    case Key::AUTO_SIZE:
      return autoSize(value.toText());
    case Key::AUTO_SCALE:
      return autoScale(value.toBoolean());
    case Key::WORD_WRAP:
      return wordWrap(value.toBoolean());
    case Key::LEADING:
      return leading(value.toNumber());
    case Key::LETTER_SPACING:
      return letterSpacing(value.toNumber());
    case Key::IS_HTML_TEXT:
      return isHtmlText(value.toBoolean());
    case Key::NATIVE_FILTERS: {
      std::vector<Ref<Filter>> filters;
      if (const auto* list = value.list()) {
        for (const auto& entry : *list) filters.push_back(entry.object<Filter>());
      } else {
        filters.push_back(value.object<Filter>());
      }
      return nativeFilters(std::move(filters));
    }
    default:
      return DisplayObject::set(key, value);
  }
}

Value TextField::get(Key key) const {
  switch (key) {
    case Key::TEXT:
      return text();
    case Key::FONT_NAME:
      return fontName();
    case Key::FONT_SIZE:
      return fontSize();
    case Key::COLOR:
      return static_cast<int>(color());
    case Key::BOLD:
      return bold();
    case Key::ITALIC:
      return italic();
    case Key::UNDERLINE:
      return underline();
    case Key::BORDER:
      return border();
    case Key::H_ALIGN:
      return hAlign();
    case Key::V_ALIGN:
      return vAlign();
    case Key::AUTO_SIZE:
      return autoSize();
    case Key::AUTO_SCALE:
      return autoScale();
    case Key::WORD_WRAP:
      return wordWrap();
    case Key::LEADING:
      return leading();
    case Key::LETTER_SPACING:
      return letterSpacing();
    case Key::IS_HTML_TEXT:
      return isHtmlText();
    default:
      return DisplayObject::get(key);
  }
}

}  // namespace platform
