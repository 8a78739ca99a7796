#pragma once

#include <limits>
#include <vector>

#include "platform/text/fonts.h"
#include "platform/text/styled_text.h"

namespace platform {

/// A text as lines of letters. The letters are found once for a text and a font; placing them at a size is
/// only arithmetic, so many sizes can be tried.
class TextLayout {
 public:
  /// What the letters are taken from: a bitmap font, or a face when there is none.
  struct Font {
    Ref<BitmapFont> bitmap;
    Typeface normal;
    Typeface bold;
  };
  /// Measures are in units.
  struct Format {
    double size = 12;
    double leading = 0;                                     ///< between lines
    double letterSpacing = 0;                               ///< between letters
    double room = std::numeric_limits<double>::infinity();  ///< lines longer than this break at a blank
    bool breaksWords = false;  ///< a line without a blank breaks where the room ends
    Align align = Align::CENTER;
  };

  void setText(const StyledText& text, const Font& font, bool ligatures = true);

  /// Breaks the text into lines, and gives the size of all of them.
  Point measure(const Format& format);
  /// The largest whole size, not above the format's, at which the text fits; 1 when none does.
  double fittingSize(Format format, double width, double height);
  /// Places the letters of the lines that were measured last in a box that begins at 0, 0.
  void place(const Format& format, double width);

  struct Letter {
    FontFace* face = nullptr;                          ///< null: a character of the bitmap font
    const BitmapFont::Character* character = nullptr;  ///< null: a glyph of the face
    std::uint32_t glyph = 0;
    float advance = 0;  ///< this and the following in parts of the font size
    float dx = 0;
    float dy = 0;
    bool thicken = false;
    bool slant = false;
    bool blank = false;
    bool lineFeed = false;
    std::uint32_t look = 0;    ///< an index into the looks of the text
    std::uint32_t source = 0;  ///< the index of its character
    float x = 0;               ///< of the pen, in the box
    float y = 0;               ///< of the base line
  };
  const std::vector<Letter>& letters() const { return letters_; }
  const StyledText::Look& look(const Letter& letter) const { return looks_[letter.look]; }

  struct Line {
    std::size_t from = 0;
    std::size_t to = 0;  ///< behind the last letter
    double width = 0;    ///< without blanks at its end
    double x = 0;
    double baseline = 0;
  };
  const std::vector<Line>& lines() const { return lines_; }
  /// Where a line begins in the text.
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
  std::vector<Ref<FontFace>> faces_;  ///< keeps those that the letters name
  std::uint32_t look_ = 0;            ///< of the letters that are being added
  std::uint32_t source_ = 0;          ///< of the first character of the part that is being added
  std::size_t length_ = 0;            ///< of the text
  Ref<BitmapFont> bitmap_;
  double ascent_ = 1;
  double lineHeight_ = 1.2;
};

}  // namespace platform
