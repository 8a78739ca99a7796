#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// How a letter is drawn into pixels. Letters that differ in any of this are different pictures.
struct GlyphCut {
  float width = 0;         ///< pixels for one em across
  float height = 0;        ///< and down
  std::uint8_t phase = 0;  ///< quarters of a pixel that the letter stands to the right of a whole one
  bool bold = false;       ///< thickened, where the face is not bold itself
  bool slanted = false;
  // A soft copy of the letter, to lie under it as its glow or shadow: none without a strength.
  float blurX = 0;  ///< in pixels
  float blurY = 0;
  float strength = 0;

  bool operator==(const GlyphCut&) const = default;
};

/// The picture of a letter: how much of each pixel it covers.
struct GlyphPicture {
  int left = 0;  ///< of the picture's first column, to the right of the pen
  int top = 0;   ///< of its first row, below the base line; mostly negative
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> coverage;
};

/// One face of a font file: knows the shapes of letters and how they stand beside each other. Sizes are in
/// parts of the font size.
class FontFace {
 public:
  /// Throws when the bytes are no font. They live as long as their owner, which the face keeps.
  FontFace(std::span<const std::uint8_t> file, std::shared_ptr<const void> owner);
  ~FontFace();

  double ascent() const { return ascent_; }
  double descent() const { return descent_; }
  double underlinePosition() const { return underlinePosition_; }  ///< its middle, below the base line
  double underlineThickness() const { return underlineThickness_; }
  bool bold() const { return bold_; }
  bool italic() const { return italic_; }
  const std::string& style() const { return style_; }
  const std::string& type() const { return type_; }
  /// What a thickened letter gains in width.
  static constexpr float BOLDER = 0.035F;
  /// Different for every face that was ever made.
  std::uint32_t id() const { return id_; }

  std::span<const std::uint8_t> file() const { return file_; }

  bool has(char32_t character) const;

  struct Glyph {
    std::uint32_t id;
    std::uint32_t character;  ///< the index of the first character that it stands for
    float advance;
    float x;
    float y;  ///< down
  };
  /// The letters of a text without line feeds. What it answers holds until the next call.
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
