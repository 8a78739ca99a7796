#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/one.h"
#include "platform/core/signal.h"
#include "platform/scene/painter.h"

namespace platform {

class File;
class FontFace;
class Texture;

/// A page of glyphs with its description.
class BitmapFont : public Object {
 public:
  /// A character's place on the page and beside the pen, in pixels of the page.
  struct Character {
    Rectangle region;
    double x = 0;  ///< of the picture, to the right of the pen
    double y = 0;  ///< below the top of the line
    double advance = 0;
    bool painted = false;  ///< a picture with colours of its own, which the colour of the text leaves alone
  };
  struct Description {
    double size = 0;
    double lineHeight = 0;
    double base = 0;  ///< from the top of the line to the base line
    std::unordered_map<char32_t, Character> characters;
    std::unordered_map<std::uint64_t, double> kernings;  ///< by `pair(previous, character)`
  };
  static std::uint64_t pair(char32_t previous, char32_t character) {
    return std::uint64_t(previous) << 32 | character;
  }
  /// Reads the XML text of a font's file; a damaged one throws.
  static Description read(std::string_view file);

  BitmapFont(Ref<Texture> texture, std::string_view file);

  // Sizes are in units: the pixels of the page by the scale of its texture.
  double size() const;
  double lineHeight() const;
  double base() const;
  /// Changes the font for every field that uses it.
  void lineHeight(double value);

  const Character* character(char32_t character) const;  ///< null when the font lacks it
  bool has(char32_t character) const { return this->character(character) != nullptr; }
  /// The room between a character and the one before it, for every field that uses the font.
  double kerning(char32_t previous, char32_t character) const;
  void setKerning(char32_t previous, char32_t character, double amount);

  const Ref<Texture>& texture() const { return texture_; }
  Smoothing smoothing() const { return smoothing_; }
  void smoothing(Smoothing value);

  /// Texts in this font have to be laid out again.
  Signal<> altered;

 private:
  Ref<Texture> texture_;
  Description description_;
  Smoothing smoothing_ = Smoothing::BILINEAR;
};

/// A device font as a text needs it: its face, and what has to be added to it.
struct Typeface {
  Ref<FontFace> face;  ///< null when there is no font at all
  bool thicken = false;
  bool slant = false;
};

/// Every font by its name: device fonts under their family name, bitmap fonts under their own.
class FontRegistry : public Object {
 public:
  static inline One<FontRegistry> ME;
  /// The device's own font, under which texts can ask for it.
  static constexpr const char* SYSTEM = "";
  FontRegistry();
  ~FontRegistry() override;

  struct Face {
    std::string name;
    std::string style;
    std::string type;
  };
  /// Registers a face from a font file that ships with the program, or from the bytes of one; throws when they are
  /// none.
  void registerDeviceFont(const std::string& family, const File& file);
  void registerDeviceFont(const std::string& family, std::vector<std::uint8_t> file);
  std::vector<Face> deviceFonts() const;
  /// A face of the device itself. It stands in for unknown fonts and for characters that a font lacks. Without
  /// any, those in `embeds/fonts/system` of the install folder are taken, in the order of their names.
  void registerSystemFont(std::vector<std::uint8_t> file);

  /// Registering a known name replaces the font for fields made from then on.
  void registerBitmapFont(const std::string& name, Ref<BitmapFont> font);
  /// Null when there is no bitmap font of that name.
  Ref<BitmapFont> getBitmapFont(std::string_view name) const;

  /// The family's own bold or italic face where it has one. A family that nobody registered gets a system
  /// face and is logged once.
  Typeface typeface(const std::string& family, bool bold = false, bool italic = false);
  /// A face that has the character, as much like the wanted one as there is; null when there is none.
  Typeface fallback(char32_t character, const Typeface& wanted);

 private:
  const std::vector<Ref<FontFace>>& systemFonts();
  void add(const std::string& family, Ref<FontFace> face);

  std::map<std::string, Ref<FontFace>, std::less<>> deviceFonts_;
  std::vector<std::string> order_;  ///< in which they were registered
  std::vector<Ref<FontFace>> systemFonts_;
  bool systemFontsRead_ = false;
  std::map<std::string, Ref<BitmapFont>, std::less<>> bitmapFonts_;
  std::unordered_map<std::uint64_t, Ref<FontFace>> fallbacks_;  ///< found before, by character and weight
};

}  // namespace platform
