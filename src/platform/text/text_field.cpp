/*
 * Shows a text in a box and tells where its letters are. Setters store a value in State and mark
 * what is out of date; the work waits until render() or a query needs it. It has three steps:
 * choosing the letters, arranging the lines and building the mesh. A stale step makes the later
 * ones stale, too. layOut() does the first two and render() the third, so code that reads the
 * layout, box, origin or shownSize must call layOut() first.
 */
#include "platform/text/text_field.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/core/loop.h"
#include "platform/scene/filter.h"
#include "platform/text/font_face.h"
#include "platform/text/text_mesh.h"

namespace platform {

namespace {

/// The margin between a text in a device font and each edge of its box. Bitmap fonts have none.
constexpr double GUTTER = 2;
using Names = std::array<std::string, 3>;
// The order must match the enum Align, because format() casts the index to it. caretAt() also uses
// half the index as a share of the free space.
const Names H_ALIGNS = {"left", "center", "right"};
const Names V_ALIGNS = {"top", "center", "bottom"};
const std::array<std::string, 4> AUTO_SIZES = {"none", "horizontal", "vertical", "bothDirections"};
constexpr std::size_t HORIZONTAL = 1, VERTICAL = 2, BOTH = 3;

template <std::size_t N>
std::size_t indexOf(const std::array<std::string, N>& names, const std::string& name) {
  auto found = std::ranges::find(names, name);
  // The alignment and autoSize setters call this before they store anything, so an unknown name
  // throws and leaves the field as it was.
  if (found == names.end()) throw Error("a text field knows no \"" + name + "\"");
  return static_cast<std::size_t>(found - names.begin());
}

}  // namespace

// The constructor fills the first six members by position, so they must stay first and keep their
// order. The three stale flags begin as true, so the first layOut() computes everything.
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

  // The arranged text. It is computed from the text and its settings when it is needed.
  bool lettersStale = true;
  bool linesStale = true;
  bool meshStale = true;
  Ref<BitmapFont> bitmap;
  Typeface typeface;
  TextLayout layout;
  // The font size in use, which differs from fontSize when the text was shrunk or fontSize asks
  // for the natural size.
  double shownSize = 12;
  Rectangle box;
  Point origin;    ///< position of the lines
  Point textSize;  ///< size of all lines
  TextMesh mesh;

  TextLayout::Format format() const {
    TextLayout::Format format;
    // A size of 0 or less selects the natural size. This reads the bitmap font, so layOut() must
    // have looked up the font before it calls format().
    format.size = fontSize > 0 ? fontSize : bitmap ? bitmap->size() : 12;
    format.leading = leading;
    format.letterSpacing = bitmap ? 0 : letterSpacing;
    format.align = static_cast<Align>(hAlign);
    return format;
  }
};

TextField::TextField(double width, double height, std::string text, std::string fontName, double fontSize,
                     std::uint32_t color, bool bold)
    : state_(new State{std::move(text), std::move(fontName), fontSize, color, width, height}) {
  state_->bold = bold;
}

// The destructor must be defined here, where State is complete. With the header alone, unique_ptr
// could not delete it.
TextField::~TextField() = default;

/// The text or font has changed, so the letters must be looked up and arranged again.
void TextField::renewText() {
  state_->lettersStale = true;
  renewLines();
}

// For changes that keep the chosen letters but may move them, such as a new box size or alignment.
void TextField::renewLines() {
  state_->linesStale = state_->meshStale = true;
  changed();
}

// Queries are const and need this, too. It can still write the results, because const does not
// extend to the object behind state_.
void TextField::layOut() const {
  State& s = *state_;
  if (s.lettersStale) {
    s.lettersStale = false;
    s.linesStale = true;
    auto& fonts = *FontRegistry::ME;
    Ref<BitmapFont> bitmap = fonts.getBitmapFont(s.fontName);
    // The field listens to the bitmap font in use, so that an altered font renews the text. The
    // old font must be unlistened before its reference is replaced, or it would go on renewing a
    // field that has left it.
    if (bitmap != s.bitmap) {
      auto* self = const_cast<TextField*>(this);
      if (s.bitmap) s.bitmap->altered.unlisten({self, &TextField::renewText});
      if (bitmap) bitmap->altered.listen({self, &TextField::renewText});
      s.bitmap = std::move(bitmap);
    }
    StyledText text = s.isHtmlText ? markedText(s.text) : plainText(s.text);
    // Characters that a bitmap font lacks are taken from a bold face, because bitmap fonts look bold.
    s.typeface = s.bitmap ? Typeface{nullptr, true, false} : fonts.typeface(s.fontName, s.bold, s.italic);
    bool hasBold = std::ranges::any_of(text.looks, &StyledText::Look::bold);
    // A separate bold face is looked up only if some run is bold and there is no bitmap font.
    // Otherwise bold runs share the normal typeface.
    Typeface bold = hasBold && !s.bitmap ? fonts.typeface(s.fontName, true, s.italic) : s.typeface;
    s.layout.setText(text, {s.bitmap, s.typeface, bold}, s.letterSpacing == 0);
  }
  if (!s.linesStale) return;
  s.linesStale = false;
  s.meshStale = true;

  double gutter = s.bitmap ? 0 : GUTTER;
  bool growsWide = s.autoSize == HORIZONTAL || s.autoSize == BOTH;
  bool growsHigh = s.autoSize == VERTICAL || s.autoSize == BOTH;
  TextLayout::Format format = s.format();
  // The margin of both sides together. For a device font it is at least 4: a width of 100 leaves
  // 96 for the lines, or 90 with autoScale and a border buffer of 10.
  double free = s.autoScale ? std::max<double>(resizeTextBorderBuffer(), 2 * gutter) : 2 * gutter;
  // A field that grows sideways has no fixed edge at which to wrap, so room keeps its default.
  if (s.wordWrap && !growsWide) format.room = s.width - free;
  // A word that is too long for a line is broken only if the field has room for several lines.
  bool paragraph = growsHigh || (s.vAlign == 0 && s.height >= 2 * s.layout.lineHeight() * format.size);
  // With autoScale the font shrinks instead of words being broken. This must be set before
  // fittingSize(), which works from the same format.
  format.breaksWords = paragraph && !s.autoScale;
  if (s.autoScale) format.size = s.layout.fittingSize(format, s.width - free, s.height - free);
  s.shownSize = format.size;
  Point size = s.layout.measure(format);
  s.box = {0, 0, growsWide ? size.x + 2 * gutter : s.width, growsHigh ? size.y + 2 * gutter : s.height};
  s.layout.place(format, s.box.width - 2 * gutter);

  double spare = s.box.height - size.y;
  s.origin = {gutter, s.vAlign == 0 ? gutter : s.vAlign == 1 ? spare / 2 : spare - gutter};
  s.textSize = size;
}

void TextField::render(Painter& painter) {
  layOut();
  State& s = *state_;
  const Matrix& matrix = painter.matrix();
  // The mesh is built for a certain matrix, so a moved or scaled field can need a new one although
  // no setting has changed.
  if (s.meshStale || !s.mesh.isFor(matrix)) {
    Ref<FontFace> underline = s.underline ? s.typeface.face : nullptr;
    TextMesh::Look look = {s.shownSize, s.origin, s.box, s.color, s.filters, s.bitmap, underline, s.border};
    s.meshStale = false;
    // When build() returns false, settle() is posted to the loop, which marks the mesh stale so
    // that a later render() builds it again.
    if (!s.mesh.build(s.layout, look, matrix)) Loop::ME->post({this, &TextField::settle});
  }
  s.mesh.draw(painter, s.bitmap ? s.bitmap->smoothing() : Smoothing::BILINEAR);
}

/// Draws the text again after a movement, because letters are aligned with the pixels only when the text
/// rests.
void TextField::settle() {
  state_->meshStale = true;
  changed();
}

Rectangle TextField::textBounds() const {
  layOut();
  const State& s = *state_;
  double left = 0;
  if (!s.layout.lines().empty()) {
    // Centred or right-aligned lines begin at different places. Of two lines at 10 and 25, the
    // text's left edge is 10.
    left = std::ranges::min_element(s.layout.lines(), {}, &TextLayout::Line::x)->x;
  }
  return {s.origin.x + left, s.origin.y, s.textSize.x, s.textSize.y};
}

Rectangle TextField::caretAt(std::size_t character) const {
  layOut();
  const State& s = *state_;
  double height = s.layout.lineHeight() * s.shownSize;
  const auto& lines = s.layout.lines();
  if (lines.empty()) {  // in an empty text the caret is where the first letter will be
    // hAlign 0, 1 or 2 gives 0, 0.5 or 1. Centred in a box 100 wide with a gutter of 2, the caret
    // is at 2 + 96 * 0.5 = 50.
    double ratio = static_cast<double>(s.hAlign) / 2;
    double spare = s.box.height - height;
    return {s.origin.x + (s.box.width - 2 * s.origin.x) * ratio, spare * static_cast<double>(s.vAlign) / 2, 0,
            height};
  }
  // Finds the last line that begins at or before the character. The first character of a line
  // therefore has its caret there, not at the end of the line above.
  auto line = lines.begin();
  while (line + 1 != lines.end() && s.layout.sourceOf(*(line + 1)) <= character) ++line;
  double x = line->x;
  for (std::size_t i = line->from; i < line->to; ++i) {
    const auto& letter = s.layout.letters()[i];
    // Letters and characters are counted separately, so the index is compared with the letter's
    // source, not with i. An index past the end puts the caret after the last letter.
    if (letter.source >= character) break;
    x += letter.advance * s.shownSize + s.letterSpacing;
  }
  return {s.origin.x + x, s.origin.y + line->baseline - s.layout.ascent() * s.shownSize, 0, height};
}

std::size_t TextField::characterAt(Point point) const {
  layOut();
  const State& s = *state_;
  const auto& lines = s.layout.lines();
  if (lines.empty()) return 0;
  auto line = lines.begin();
  // Goes down while the point is at or below the top of the next line, which is its baseline minus
  // the ascent. A point above the text ends in the first line, one below it in the last.
  while (line + 1 != lines.end() &&
         point.y - s.origin.y >= (line + 1)->baseline - s.layout.ascent() * s.shownSize) {
    ++line;
  }
  double x = s.origin.x + line->x;
  for (std::size_t i = line->from; i < line->to; ++i) {
    const auto& letter = s.layout.letters()[i];
    double advance = letter.advance * s.shownSize + s.letterSpacing;
    // The left half of a letter puts the caret before it, the right half after it. For a letter
    // from 10 to 18, a touch at 13 returns this letter and one at 15 goes on to the next.
    if (point.x < x + advance / 2) return letter.source;
    x += advance;
  }
  if (line + 1 == lines.end()) return s.layout.sourceOf({s.layout.letters().size()});
  // The player has touched the space to the right of the line. Put the caret before the line's last
  // character, usually a blank. After this character, the caret would appear in the next line.
  return s.layout.sourceOf(*(line + 1)) - 1;
}

Rectangle TextField::localBounds() const {
  // Without autoSize the box is just the size that was set, so no layout is needed.
  if (state_->autoSize == 0) return {0, 0, state_->width, state_->height};
  layOut();
  return state_->box;
}

DisplayObject* TextField::hitTest(Point local) {
  // A border is visible even around a blank text, so such a field still takes touches.
  bool blank = state_->text.find_first_not_of(" \n\t") == std::string::npos;
  return blank && !state_->border ? nullptr : DisplayObject::hitTest(local);
}

void TextField::width(double value) {
  state_->width = value;
  renewLines();
}

void TextField::height(double value) {
  state_->height = value;
  renewLines();
}

// The getters return the settings as stored and do not start a layout. Alignments and autoSize are
// stored as indexes and turned back into names.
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
  // Letter advances are kept for a font size of 1 and multiplied by shownSize, so a new size needs
  // new lines but no new letters.
  state_->fontSize = value;
  renewLines();
}

void TextField::color(std::uint32_t value) {
  if (value == state_->color) return;
  state_->color = value;
  // The colour is used only when the mesh is built, so the lines stay valid.
  state_->meshStale = true;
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
  // choose the glyphs anew, because a text with additional space must not have ligatures, which would join
  // its letters
  renewText();
}

void TextField::isHtmlText(bool value) {
  state_->isHtmlText = value;
  renewText();
}

void TextField::nativeFilters(std::vector<Ref<Filter>> value) {
  // Drops nulls and filters other than glows and shadows, so the getter may return fewer filters
  // than were given.
  std::erase_if(value, [](const auto& filter) {
    return !filter || (filter->kind != Filter::Kind::GLOW && filter->kind != Filter::Kind::SHADOW);
  });
  state_->filters = std::move(value);
  renewLines();
}

// Sends a value to the typed setter for its key, so that it gets the same checks and stale flags
// as a direct call, including a subclass's override of a virtual setter. Other keys go to
// DisplayObject.
void TextField::set(Key key, const Value& value) {
  switch (key) {
    case Key::TEXT:
      return text(value.isNull() ? "" : value.toText());
    case Key::FONT_NAME:
      return fontName(value.toText());
    case Key::FONT_SIZE:
      return fontSize(value.toNumber());
    case Key::COLOR:
      // The mask drops the bits above the 24 of the colour: 0xFFFF8800 becomes 0xFF8800.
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
        // A single filter is treated as a list of one.
        filters.push_back(value.object<Filter>());
      }
      return nativeFilters(std::move(filters));
    }
    default:
      return DisplayObject::set(key, value);
  }
}

// Returns settings, not results of the layout: FONT_SIZE is the size that was set, even if the
// text is shown smaller.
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
