#pragma once

#include <limits>
#include <vector>

#include "platform/text/fonts.h"
#include "platform/text/styled_text.h"

namespace platform {

/// Arranges a text in lines. The glyphs are found once for a text and a font. Arranging them for a font size
/// is fast, so many sizes can be tried.
class TextLayout {
 public:
  /// The font of the text. `normal` and `bold` are used only when `bitmap` is null.
  struct Font {
    Ref<BitmapFont> bitmap;
    Typeface normal;
    Typeface bold;
  };
  struct Format {
    double size = 12;
    double leading = 0;        ///< additional distance between lines
    double letterSpacing = 0;  ///< additional distance between letters
    /// width of the box; longer lines are broken at a blank
    double room = std::numeric_limits<double>::infinity();
    /// whether a word that is too long for a line is broken, and Chinese wherever the line ends
    bool breaksWords = false;
    Align align = Align::CENTER;
  };

  void setText(const StyledText& text, const Font& font, bool ligatures = true);

  /// Breaks the text into lines and returns their total size.
  Point measure(const Format& format);
  /// The largest whole font size at which the text fits, up to the format's size. 1 when it never fits.
  double fittingSize(Format format, double width, double height);
  /// Places the letters of the measured lines in a box that begins at 0, 0.
  void place(const Format& format, double width);

  struct Letter {
    FontFace* face = nullptr;  ///< the letter's outline font; null if it comes from a bitmap font
    /// the letter's picture in a bitmap font; null if it comes from an outline font
    const BitmapFont::Character* character = nullptr;
    std::uint32_t glyph = 0;
    float advance = 0;  ///< multiply `advance`, `dx` and `dy` by the font size to get real lengths
    float dx = 0;
    float dy = 0;
    bool thicken = false;
    bool slant = false;
    bool blank = false;
    bool beginsLine = false;  ///< a line may begin here, though no blank stands before the letter
    bool lineFeed = false;
    std::uint32_t look = 0;    ///< index of the text's style
    std::uint32_t source = 0;  ///< index of the character in the text
    float x = 0;               ///< horizontal position in the text's box
    float y = 0;               ///< position of the base line
  };
  const std::vector<Letter>& letters() const { return letters_; }
  const StyledText::Look& look(const Letter& letter) const { return looks_[letter.look]; }

  struct Line {
    std::size_t from = 0;
    std::size_t to = 0;  ///< index of the letter after the line's last one
    double width = 0;    ///< without blanks at the end
    double x = 0;
    double baseline = 0;
  };
  const std::vector<Line>& lines() const { return lines_; }
  /// The index of the line's first character in the text.
  std::size_t sourceOf(const Line& line) const {
    return line.from < letters_.size() ? letters_[line.from].source : length_;
  }
  double ascent() const { return ascent_; }
  double lineHeight() const { return lineHeight_; }

 private:
  void addLine(std::u32string_view text, std::size_t offset, const Font& font, bool ligatures);
  void addPart(std::u32string_view text, const Font& font, bool ligatures);
  void addCharacter(char32_t previous, char32_t character, const BitmapFont::Character& found);
  void addGlyphs(std::u32string_view text, std::size_t start, std::size_t end, const Typeface& face,
                 bool ligatures);
  double advance(const Letter& letter, const Format& format) const {
    return letter.advance * format.size + format.letterSpacing;
  }

  std::vector<Letter> letters_;
  std::vector<StyledText::Look> looks_;
  std::vector<Line> lines_;
  std::vector<Ref<FontFace>> faces_;  ///< keeps the faces alive that the letters point to
  std::uint32_t look_ = 0;            ///< style of the letters that are being added
  std::uint32_t source_ = 0;          ///< the part that is being added begins at this index of the whole text
  std::size_t length_ = 0;            ///< length of the text
  Ref<BitmapFont> bitmap_;
  double ascent_ = 1;
  double lineHeight_ = 1.2;
};

}  // namespace platform
