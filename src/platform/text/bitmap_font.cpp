/*
 * Turns the XML description of a picture font into tables of characters and kernings, and answers
 * layout questions from them. The constructor parses the text once through `read`, which throws on
 * values it cannot use, so a finished font has a size above zero. Measures stay in texture pixels:
 * the getters for size, line height, base and kerning divide by the texture's scale, and the
 * setters multiply by it. A setter that changes something then signals `altered`.
 */
#include <cmath>

#include "platform/core/error.h"
#include "platform/data/xml.h"
#include "platform/text/fonts.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

/// Reads a position, size or distance from the font's description. Throws when it is impossibly large.
double measure(const Xml& element, std::string_view name) {
  double value = element.number(name);
  // The comparison is negated so that NaN, which fails every comparison, is refused as well.
  if (!(std::abs(value) <= 16384)) throw Error("a bitmap font with an impossible " + std::string(name));
  return value;
}

// Throws for anything outside 0 to 0x10FFFF, NaN included. The check must precede the cast,
// because converting a double that the target type cannot hold is undefined.
char32_t code(const Xml& element, std::string_view name) {
  double value = element.number(name, -1);
  if (!(value >= 0 && value <= 0x10FFFF)) throw Error("a bitmap font with an impossible character");
  return static_cast<char32_t>(value);
}

}  // namespace

BitmapFont::Description BitmapFont::read(std::string_view file) {
  auto font = readXml(file);
  const Xml* info = font ? font->child("info") : nullptr;
  const Xml* common = font ? font->child("common") : nullptr;
  const Xml* chars = font ? font->child("chars") : nullptr;
  if (!info || !common || !chars) throw Error("this text describes no bitmap font");

  Description result;
  // Read the font size without its sign, because some tools write a negative one.
  result.size = std::abs(measure(*info, "size"));
  result.lineHeight = measure(*common, "lineHeight");
  result.base = measure(*common, "base");
  if (result.size == 0) throw Error("a bitmap font without a size");
  result.characters.reserve(chars->children.size());
  for (const auto& entry : chars->children) {
    Character character;
    character.region = {measure(entry, "x"), measure(entry, "y"), measure(entry, "width"),
                        measure(entry, "height")};
    character.x = measure(entry, "xoffset");
    character.y = measure(entry, "yoffset");
    character.advance = measure(entry, "xadvance");
    character.painted = entry.number("painted") == 1;
    // When an id occurs twice, the later entry replaces the earlier one.
    result.characters[code(entry, "id")] = character;
  }
  if (const Xml* kernings = font->child("kernings")) {
    for (const auto& entry : kernings->children) {
      result.kernings[pair(code(entry, "first"), code(entry, "second"))] = measure(entry, "amount");
    }
  }
  return result;
}

BitmapFont::BitmapFont(Ref<Texture> texture, std::string_view file)
    : texture_(std::move(texture)), description_(read(file)) {}

double BitmapFont::size() const { return description_.size / texture_->scale(); }
double BitmapFont::lineHeight() const { return description_.lineHeight / texture_->scale(); }
double BitmapFont::base() const { return description_.base / texture_->scale(); }

void BitmapFont::lineHeight(double value) {
  // Compares in the caller's units. With a scale of 2, setting 20 stores 40 and reads back as 20,
  // so setting 20 again signals nothing.
  if (value == lineHeight()) return;
  description_.lineHeight = value * texture_->scale();
  altered();
}

// Unlike the measures above, the result is in raw texture pixels, so the caller must apply the
// texture's scale.
const BitmapFont::Character* BitmapFont::character(char32_t character) const {
  auto found = description_.characters.find(character);
  return found == description_.characters.end() ? nullptr : &found->second;
}

double BitmapFont::kerning(char32_t previous, char32_t character) const {
  if (description_.kernings.empty()) return 0;
  auto found = description_.kernings.find(pair(previous, character));
  return found == description_.kernings.end() ? 0 : found->second / texture_->scale();
}

void BitmapFont::setKerning(char32_t previous, char32_t character, double amount) {
  // An absent pair reads as 0, so setting 0 for it adds no entry.
  if (amount == kerning(previous, character)) return;
  description_.kernings[pair(previous, character)] = amount * texture_->scale();
  altered();
}

void BitmapFont::smoothing(Smoothing value) {
  if (value == smoothing_) return;
  smoothing_ = value;
  altered();
}

}  // namespace platform
