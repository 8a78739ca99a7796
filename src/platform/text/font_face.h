#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// The settings for drawing a letter. Each combination makes a separate picture.
struct GlyphCut {
  float width = 0;         ///< horizontal font size in pixels; in stretched text, the vertical one differs
  float height = 0;        ///< vertical font size in pixels; in stretched text, the horizontal one differs
  std::uint8_t phase = 0;  ///< moves the letter right by so many quarters of a pixel, for even spacing
  bool bold = false;       ///< makes the letter bold, if there is no bold face
  bool slanted = false;
  // The next three members are for a blurred copy of the letter, which is its glow or shadow. With a strength
  // of 0, the letter itself is drawn.
  float blurX = 0;  ///< in pixels
  float blurY = 0;
  float strength = 0;

  bool operator==(const GlyphCut&) const = default;
};

/// The picture of a letter. Each value tells how much of a pixel it covers.
struct GlyphPicture {
  int left = 0;  ///< pixels from the point where the letter is placed to the picture's left edge
  int top = 0;   ///< pixels from the base line down to the picture's top; negative when the top is above it
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> coverage;
};

/// A face of a font file. It draws letters and places them beside each other. Measures are multiples of the
/// font size.
class FontFace {
 public:
  /// Reads the bytes of a font file. Throws when they are no font. The face keeps `owner`, which keeps the
  /// bytes. In a file with several faces, `number` chooses one, in the way in which FreeType counts them.
  FontFace(std::span<const std::uint8_t> file, std::shared_ptr<const void> owner, int number = 0);
  ~FontFace();

  double ascent() const { return ascent_; }
  double descent() const { return descent_; }
  /// distance from the base line down to the middle of the underline
  double underlinePosition() const { return underlinePosition_; }
  double underlineThickness() const { return underlineThickness_; }
  bool bold() const { return bold_; }
  bool italic() const { return italic_; }
  const std::string& style() const { return style_; }
  const std::string& type() const { return type_; }
  /// Additional width of a letter that was made bold.
  static constexpr float BOLDER = 0.035F;
  /// The number of this face. It is never used again, even after the face was deleted. Drawn letters are
  /// stored under this number, so a new face cannot get the letters of a deleted one.
  std::uint32_t id() const { return id_; }

  std::span<const std::uint8_t> file() const { return file_; }

  bool has(char32_t character) const;

  struct Glyph {
    std::uint32_t id;
    std::uint32_t character;  ///< index of the glyph's first character in the text
    float advance;
    float x;
    float y;  ///< downwards
  };
  /// Finds the glyphs for a text without line feeds. The result is valid until the next call.
  const std::vector<Glyph>& shape(std::u32string_view text, bool ligatures = true) const;

  GlyphPicture draw(std::uint32_t glyph, const GlyphCut& cut) const;

 private:
  struct Libraries;
  std::shared_ptr<const void> owner_;
  std::span<const std::uint8_t> file_;
  std::unique_ptr<Libraries> libraries_;
  double ascent_ = 1;
  double descent_ = 0.25;
  double underlinePosition_ = 0.1;
  double underlineThickness_ = 0.05;
  bool bold_ = false;
  bool italic_ = false;
  std::string style_;
  std::string type_;
  std::uint32_t id_;
  mutable std::vector<Glyph> shaped_;
};

}  // namespace platform
