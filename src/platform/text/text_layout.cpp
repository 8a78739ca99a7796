#include "platform/text/text_layout.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <utf8proc.h>

#include "platform/text/font_face.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

/// Whether a line may begin with this character though no blank stands before it. Chinese and Japanese have
/// no blanks, but a sign such as "。" stays with the character before it, and "「" with the one after it.
bool beginsLine(char32_t previous, char32_t character) {
  bool ideograph =
      (character >= 0x3041 && character <= 0x30FF) || (character >= 0x3400 && character <= 0x9FFF) ||
      (character >= 0xF900 && character <= 0xFAFF) || (character >= 0x20000 && character <= 0x3FFFF);
  return ideograph && utf8proc_category(static_cast<utf8proc_int32_t>(character)) == UTF8PROC_CATEGORY_LO &&
         utf8proc_category(static_cast<utf8proc_int32_t>(previous)) != UTF8PROC_CATEGORY_PS;
}

}  // namespace

void TextLayout::setText(const StyledText& text, const Font& font, bool ligatures) {
  letters_.clear();
  lines_.clear();
  looks_.assign(1, {});
  looks_.insert(looks_.end(), text.looks.begin(), text.looks.end());
  look_ = 0;
  faces_.clear();
  bitmap_ = font.bitmap;
  if (bitmap_) {
    ascent_ = bitmap_->base() / bitmap_->size();
    lineHeight_ = bitmap_->lineHeight() / bitmap_->size();
  } else if (font.normal.face) {
    ascent_ = font.normal.face->ascent();
    lineHeight_ = ascent_ + font.normal.face->descent();
  }

  std::u32string_view all = text.characters;
  length_ = all.size();
  for (std::size_t from = 0; from <= all.size();) {
    std::size_t end = std::min(all.find('\n', from), all.size());
    addLine(all.substr(from, end - from), from, font, ligatures);
    if (end < all.size()) {
      Letter feed;
      feed.lineFeed = true;
      feed.look = look_;
      feed.source = static_cast<std::uint32_t>(end);
      letters_.push_back(feed);
    }
    from = end + 1;
  }
}

void TextLayout::addLine(std::u32string_view text, std::size_t offset, const Font& font, bool ligatures) {
  while (look_ + 1 < looks_.size() && looks_[look_ + 1].from <= offset) ++look_;
  while (!text.empty()) {
    std::size_t next = look_ + 1 < looks_.size() ? looks_[look_ + 1].from : std::u32string_view::npos;
    std::size_t length = next - offset < text.size() ? next - offset : text.size();
    source_ = static_cast<std::uint32_t>(offset);
    addPart(text.substr(0, length), font, ligatures);
    text.remove_prefix(length);
    offset += length;
    if (!text.empty()) ++look_;
  }
}

/// Adds a part of the text with one style. Characters that the font lacks are taken from another font.
void TextLayout::addPart(std::u32string_view text, const Font& font, bool ligatures) {
  const Typeface& wanted = looks_[look_].bold ? font.bold : font.normal;
  std::size_t start = 0;
  Typeface current;
  auto flush = [&](std::size_t end) {
    if (current.face && end > start) addGlyphs(text, start, end, current, ligatures);
  };
  for (std::size_t i = 0; i < text.size(); ++i) {
    char32_t character = text[i];
    if (bitmap_) {
      if (const auto* found = bitmap_->character(character)) {
        flush(i);
        current = {};
        addCharacter(i ? text[i - 1] : 0, character, *found);
        letters_.back().source = source_ + static_cast<std::uint32_t>(i);
        continue;
      }
    }
    bool joins = character >= 0x300 &&
                 utf8proc_category(static_cast<utf8proc_int32_t>(character)) == UTF8PROC_CATEGORY_MN;
    if (current.face && (joins || current.face->has(character))) {
      if (current.face == wanted.face || joins || !wanted.face || !wanted.face->has(character)) continue;
    }
    flush(i);
    start = i;
    current =
        wanted.face && wanted.face->has(character) ? wanted : FontRegistry::ME->fallback(character, wanted);
  }
  flush(text.size());
}

void TextLayout::addCharacter(char32_t previous, char32_t character, const BitmapFont::Character& found) {
  double scale = 1 / (bitmap_->size() * bitmap_->texture()->scale());
  double kerning = previous ? bitmap_->kerning(previous, character) / bitmap_->size() : 0;
  if (kerning != 0 && !letters_.empty()) letters_.back().advance += static_cast<float>(kerning);
  Letter letter;
  letter.character = &found;
  letter.advance = static_cast<float>(found.advance * scale);
  letter.blank = character == ' ';
  letter.look = look_;
  letters_.push_back(letter);
}

void TextLayout::addGlyphs(std::u32string_view text, std::size_t start, std::size_t end,
                           const Typeface& typeface, bool ligatures) {
  if (std::ranges::find(faces_, typeface.face) == faces_.end()) faces_.push_back(typeface.face);
  for (const auto& glyph : typeface.face->shape(text.substr(start, end - start), ligatures)) {
    Letter letter;
    letter.face = typeface.face.get();
    letter.glyph = glyph.id;
    letter.advance = glyph.advance;
    if (typeface.thicken && glyph.advance > 0) letter.advance += FontFace::BOLDER;
    letter.dx = glyph.x;
    letter.dy = glyph.y;
    letter.thicken = typeface.thicken;
    letter.slant = typeface.slant;
    std::size_t at = start + glyph.character;
    letter.blank = text[at] == ' ';
    letter.beginsLine = at > 0 && beginsLine(text[at - 1], text[at]);
    letter.look = look_;
    letter.source = source_ + static_cast<std::uint32_t>(at);
    letters_.push_back(letter);
  }
}

Point TextLayout::measure(const Format& format) {
  lines_.clear();
  double widest = 0;
  auto close = [&](std::size_t from, std::size_t to, double width) {
    lines_.push_back({from, to, width});
    widest = std::max(widest, width);
  };
  std::size_t start = 0;  // start of the line
  // Index of the letter after the line's last blank. If the line gets too long, the next one begins with this
  // letter.
  std::size_t breakAt = 0;
  double breakWidth = 0;    // width of the line if it is broken at `breakAt`
  double x = 0, inked = 0;  // the line's width so far: `x` includes blanks at its end, `inked` does not
  for (std::size_t i = 0; i < letters_.size(); ++i) {
    const Letter& letter = letters_[i];
    if (letter.lineFeed) {
      close(start, i, inked);
      start = breakAt = i + 1;
      x = inked = 0;
      continue;
    }
    x += advance(letter, format);
    if (letter.blank) {
      if (inked > 0) {
        breakAt = i + 1;
        breakWidth = inked;
      }
      continue;
    }
    double before = std::exchange(inked, x - format.letterSpacing);
    // Marks above or below a letter, and the parts of a syllable, come from one character and stay together.
    bool divides = format.breaksWords && before > 0 && letter.source != letters_[i - 1].source;
    if (divides && (letter.beginsLine || (inked > format.room && breakAt == start))) {
      breakAt = i;
      breakWidth = before;
    }
    if (inked > format.room && breakAt > start) {
      close(start, breakAt, breakWidth);
      start = breakAt;
      i = breakAt - 1;  // go on with the first letter of the new line
      x = inked = 0;
    }
  }
  if (!letters_.empty()) close(start, letters_.size(), inked);
  auto count = static_cast<double>(lines_.size());
  return {widest, count == 0 ? 0 : count * lineHeight_ * format.size + (count - 1) * format.leading};
}

double TextLayout::fittingSize(Format format, double width, double height) {
  format.size = std::max(1.0, std::floor(format.size));
  while (format.size > 1) {
    Point needed = measure(format);
    if (needed.x <= width && needed.y <= height) break;
    // Try one font size after the other, because each one may break the lines at other places. A single line
    // is not broken, so a size close to the fitting one can be computed.
    double next = format.size - 1;
    if (lines_.size() == 1 && format.letterSpacing == 0) {
      next = std::min(next, std::floor(format.size * std::min(width / needed.x, height / needed.y)) + 1);
    }
    format.size = std::max(1.0, next);
  }
  return format.size;
}

void TextLayout::place(const Format& format, double width) {
  double baseline = ascent_ * format.size;
  for (Line& line : lines_) {
    Align align =
        line.from < letters_.size() ? look(letters_[line.from]).align.value_or(format.align) : format.align;
    line.baseline = baseline;
    line.x = align == Align::START ? 0 : (width - line.width) * (align == Align::CENTER ? 0.5 : 1);
    double x = line.x;
    for (std::size_t i = line.from; i < line.to; ++i) {
      Letter& letter = letters_[i];
      letter.x = static_cast<float>(x + letter.dx * format.size);
      letter.y = static_cast<float>(baseline + letter.dy * format.size);
      x += advance(letter, format);
    }
    baseline += lineHeight_ * format.size + format.leading;
  }
}

}  // namespace platform
