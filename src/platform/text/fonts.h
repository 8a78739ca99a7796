#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/signal.h"
#include "platform/core/singleton.h"
#include "platform/scene/painter.h"

namespace platform {

class DesktopFonts;
class File;
class FontFace;
class Texture;

/// A font made of pictures: a texture and its description.
class BitmapFont : public Object {
 public:
  /// Where a character lies in the texture, and where it is drawn in a line. In pixels of the texture.
  struct Character {
    Rectangle region;
    double x = 0;  ///< horizontal distance from the end of the previous character to this picture
    double y = 0;  ///< vertical offset from the top of the line
    double advance = 0;
    /// true for a picture with its own colours, which the text's colour does not change
    bool painted = false;
  };
  struct Description {
    double size = 0;
    double lineHeight = 0;
    double base = 0;  ///< distance from the top of the line to the base line
    std::unordered_map<char32_t, Character> characters;
    /// changes of the distance between two characters, by `pair(previous, character)`
    std::unordered_map<std::uint64_t, double> kernings;
  };
  static std::uint64_t pair(char32_t previous, char32_t character) {
    return std::uint64_t(previous) << 32 | character;
  }
  /// Reads the XML text of a font's description. Throws when it is damaged.
  static Description read(std::string_view file);

  BitmapFont(Ref<Texture> texture, std::string_view file);

  // The font's size, the height of a line, and the distance from its top to the base line. All are in pixels
  // of the texture, divided by the texture's scale.
  double size() const;
  double lineHeight() const;
  double base() const;
  /// Sets the distance between two lines, for all fields with this font.
  void lineHeight(double value);

  /// place and size of a character; null when the font does not have it
  const Character* character(char32_t character) const;
  bool has(char32_t character) const { return this->character(character) != nullptr; }
  /// The additional distance between two characters. Setting it applies to all fields with this font.
  double kerning(char32_t previous, char32_t character) const;
  void setKerning(char32_t previous, char32_t character, double amount);

  const Ref<Texture>& texture() const { return texture_; }
  Smoothing smoothing() const { return smoothing_; }
  void smoothing(Smoothing value);

  /// Called when texts in this font must be laid out again.
  Signal<> altered;

 private:
  Ref<Texture> texture_;
  Description description_;
  Smoothing smoothing_ = Smoothing::BILINEAR;
};

/// A face of a device font, and the styles that must be simulated.
struct Typeface {
  Ref<FontFace> face;  ///< the font that draws the letters; null if there is none
  bool thicken = false;
  bool slant = false;
};

/// All fonts: device fonts by family, and bitmap fonts by name.
class FontRegistry : public Object {
 public:
  static inline Singleton<FontRegistry> ME;
  /// The family name for the device's own font.
  static constexpr const char* SYSTEM = "";
  FontRegistry();
  ~FontRegistry() override;

  struct Face {
    std::string name;
    std::string style;
    std::string type;
  };
  /// Registers a face from a file that ships with the program, or from the file's bytes. Throws when they are
  /// no font.
  void registerDeviceFont(const std::string& family, const File& file);
  void registerDeviceFont(const std::string& family, std::vector<std::uint8_t> file);
  std::vector<Face> deviceFonts() const;
  /// Registers a face of the device. It is used for texts whose font is unknown, and for characters that a
  /// text's font lacks. If this function is never called, the fonts in `embeds/fonts/system` of the install
  /// folder are used for that, in the order of their names.
  void registerSystemFont(std::vector<std::uint8_t> file);

  /// Registers a font. If the name exists already, new fields use the new font.
  void registerBitmapFont(const std::string& name, Ref<BitmapFont> font);
  /// The font with that name, or null.
  Ref<BitmapFont> getBitmapFont(std::string_view name) const;

  /// The face of a family. Uses its bold or italic face if there is one. An unknown family is logged once and
  /// gets a face of the device.
  Typeface typeface(const std::string& family, bool bold = false, bool italic = false);
  /// A face that has the character and is similar to the wanted one. When neither the program nor the
  /// computer has any, a face that draws the box of a missing character.
  Typeface fallback(char32_t character, const Typeface& wanted);

 private:
  struct FontFile;
  const std::vector<Ref<FontFace>>& systemFonts();
  void add(const std::string& family, const FontFile& file);

  std::map<std::string, Ref<FontFace>, std::less<>> deviceFonts_;
  /// The names of the registered font families, in the order of their registration. They are searched in this
  /// order for letters that a text's own font lacks.
  std::vector<std::string> order_;
  std::vector<Ref<FontFace>> systemFonts_;
  bool systemFontsRead_ = false;
  std::unique_ptr<DesktopFonts> desktopFonts_;  ///< null until a character needs them
  std::map<std::string, Ref<BitmapFont>, std::less<>> bitmapFonts_;
  /// the faces that `fallback` has found for each character, with separate ones for bold texts
  std::unordered_map<std::uint64_t, Ref<FontFace>> fallbacks_;
};

}  // namespace platform
