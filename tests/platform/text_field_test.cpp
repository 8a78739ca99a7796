/*
 * Puts text fields on the stage and examines the pixels of their letters. Exact colours of letters
 * are hard to foresee, so many tests compare two areas that must look alike, or measure the
 * rectangle that the letters fill. Fields with outline fonts come from addText(). BitmapFontTest
 * adds a tiny font of two coloured blocks, for which single pixels can be worked out. The last
 * test lays out a whole sheet of samples and checks each of them by the same rules.
 */
#include "platform/text/text_field.h"

#include "platform/scene/filter.h"
#include "platform/scene/leaves.h"
#include "platform/text/fonts.h"
#include "platform/text/glyph_pages.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "support/display.h"
#include "support/fonts.h"

using namespace platform;

namespace {

class TextFieldTest : public Display {
 protected:
  TextFieldTest() { registerTestFonts(); }

  // The field starts with white letters of size 20, and `props` can change this.
  Ref<TextField> addText(double x, double y, double width, double height, const std::string& text,
                         const Props& props = {}) {
    auto field = std::make_shared<TextField>(width, height, text, "PTSans", 20, 0xFFFFFF);
    field->x(x);
    field->y(y);
    return add(field, props);
  }

  /// The smallest rectangle around everything that is not black.
  Rectangle ink(const Rectangle& within) {
    // Stays empty when nothing is found. Pixels are read at their centres, and very dark ones do
    // not count, so the faintest edges of letters are left out.
    Rectangle found;
    for (double y = within.y; y < within.bottom(); ++y) {
      for (double x = within.x; x < within.right(); ++x) {
        if (pixel(x + 0.5, y + 0.5) > 0x101010) found = found.united({x, y, 1, 1});
      }
    }
    return found;
  }
  /// Compares the area `a` with one of the same size at `b`. Returns how many pixels differ.
  int differences(const Rectangle& a, Point b) {
    // Two empty areas are equal as well, so a test has to make sure separately that there is
    // something to see.
    int count = 0;
    for (double y = 0; y < a.height; ++y) {
      for (double x = 0; x < a.width; ++x) {
        if (!near(pixel(a.x + x + 0.5, a.y + y + 0.5), pixel(b.x + x + 0.5, b.y + y + 0.5))) ++count;
      }
    }
    return count;
  }
};

TEST_F(TextFieldTest, LettersAreDrawnAtTheSizeAtWhichTheyShow) {
  addText(0, 0, 240, 90, "Rio 90", {{Key::FONT_SIZE, 60}});
  // Size 20 at a scale of 3 must give the same letters as size 60, not small ones enlarged. The
  // box has the same size on the screen too: 80 * 3 by 30 * 3.
  addText(0, 100, 80, 30, "Rio 90", {{Key::SCALE, 3}});
  step();
  EXPECT_FALSE(ink({0, 0, 240, 90}).empty());
  EXPECT_EQ(differences({0, 0, 240, 90}, {0, 100}), 0);
}

TEST_F(TextFieldTest, WhatMovedIsSharpAgainWhenItRests) {
  addText(0, 0.4, 240, 40, "Você ganhou 25");
  // Five steps bring the field to 3.3 - 5 * 0.66 = 0, 97.1 + 5 * 0.66 = 100.4 and a scale of 0.7 +
  // 5 * 0.06 = 1. It then lies exactly 100 below the first one, with the same fraction of a pixel.
  auto moved = addText(3.3, 97.1, 240, 40, "Você ganhou 25", {{Key::SCALE, 0.7}});
  step();
  for (int i = 0; i < 5; ++i) {
    moved->x(moved->x() - 0.66);
    moved->y(moved->y() + 0.66);
    moved->scale(moved->scale() + 0.06);
    step();
  }
  // In this frame nothing moves any more, and the letters must be sharp again.
  step();
  EXPECT_EQ(differences({0, 0, 240, 40}, {0, 100}), 0);
}

TEST_F(TextFieldTest, CountersNeedNoNewLetters) {
  auto counter = addText(0, 0, 200, 40, "0123456789,");
  for (int i = 0; i < 100; ++i) {
    // The multiples give ever new mixtures of digits, up to 783,981.
    counter->text(std::to_string(i * 7919) + ",");
    step();
  }
  // The counter uses 11 characters. Each has up to four pictures, because it can begin at any quarter of a
  // pixel.
  EXPECT_LE(GlyphPages::ME->numGlyphs(), 4 * 11);
}

TEST_F(TextFieldTest, TextsOutliveThePagesOfTheirLetters) {
  addText(0, 0, 200, 40, "Você ganhou");
  addText(0, 100, 200, 40, "Você ganhou");
  auto large = addText(0, 200, 768, 500, "BINGO");
  step();
  int before = GlyphPages::ME->numGlyphs();
  // Eighty sizes of five different letters would add 400 pictures if all were kept. The check
  // below allows fewer than 320, so some must have been given up.
  for (int size = 250; size < 330; ++size) {
    large->fontSize(size);
    step();
  }
  EXPECT_LT(GlyphPages::ME->numGlyphs(), before + 80 * 4) << "some pages were given up";
  // Changing the text and changing it back makes this field arrange its letters anew, while the
  // first field stays untouched. Both must still show the same.
  static_cast<TextField&>(*root().getChildAt(1)).text("Você  ganhou");
  static_cast<TextField&>(*root().getChildAt(1)).text("Você ganhou");
  step();
  EXPECT_FALSE(ink({0, 0, 200, 40}).empty());
  EXPECT_EQ(differences({0, 0, 200, 40}, {0, 100}), 0);
}

TEST_F(TextFieldTest, AlignsInItsBox) {
  struct Case {
    const char* h;
    const char* v;
  };
  for (Case c : {Case{"left", "top"}, {"center", "center"}, {"right", "bottom"}}) {
    auto field = addText(100, 100, 200, 100, "HHH", {{Key::H_ALIGN, c.h}, {Key::V_ALIGN, c.v}});
    step();
    // Searches 10 pixels beyond the box on each side, so letters that leave it are noticed. The
    // bounds of the text are counted from the corner of the field, which is at 100, 100.
    Rectangle letters = ink({90, 90, 220, 120}), lines = field->textBounds();
    EXPECT_NEAR(letters.x, 100 + lines.x, 3) << c.h;
    EXPECT_NEAR(letters.right(), 100 + lines.right(), 3) << c.h;
    EXPECT_GT(letters.y, 100 + lines.y);
    EXPECT_LT(letters.bottom(), 100 + lines.bottom());
    // The text keeps 2 units from the sides of its box: it begins at 2 on the left, or ends at 200
    // - 2 = 198 on the right.
    double x = std::string_view(c.h) == "left"     ? 2
               : std::string_view(c.h) == "center" ? 100 - lines.width / 2
                                                   : 198 - lines.width;
    EXPECT_NEAR(lines.x, x, 0.01) << c.h;
    // The next case is drawn at the same place.
    root().removeChild(field);
  }
}

TEST_F(TextFieldTest, ItsBoxFollowsTheTextWhenAsked) {
  auto field = addText(0, 0, 120, 200, "You won 1,250 coins in this round", {{Key::AUTO_SIZE, "vertical"}});
  EXPECT_EQ(field->width(), 120);
  // The box adds 2 units above the text and 2 below it.
  EXPECT_NEAR(field->height(), field->textBounds().height + 4, 0.01);
  EXPECT_GT(field->textBounds().height, 50) << "several lines";
  field->autoSize("horizontal");
  EXPECT_GT(field->width(), 250) << "one line";
  // A direction that does not follow the text returns to the size that was set, here the height of
  // 200. With "none", the width is 120 again.
  EXPECT_EQ(field->height(), 200);
  field->autoSize("bothDirections");
  EXPECT_LT(field->height(), 40);
  field->text("You");
  EXPECT_LT(field->width(), 50);
  field->autoSize("none");
  EXPECT_EQ(field->width(), 120);
  EXPECT_THROW(field->autoSize("left"), Error);
  // A mode that is refused leaves the former one in place.
  EXPECT_EQ(field->autoSize(), "none");
}

TEST_F(TextFieldTest, ShrinksToItsBoxAndKeepsTheSizeThatWasSet) {
  auto field = addText(10, 10, 100, 40, "Congratulations", {{Key::AUTO_SCALE, true}, {Key::FONT_SIZE, 40}});
  step();
  // The area reaches well beyond the box, so letters that stick out would be found.
  Rectangle letters = ink({0, 0, 300, 60});
  EXPECT_GE(letters.x, 10);
  EXPECT_LE(letters.right(), 110);
  EXPECT_GT(letters.width, 85) << "as large as it can be";
  // Shrinking changes what is drawn, but not the size that the field reports.
  EXPECT_EQ(field->fontSize(), 40);
}

TEST_F(TextFieldTest, GlowsLieUnderAllLetters) {
  addText(20, 20, 300, 90, "llll",
          {{Key::FONT_NAME, "OpenSansBold"},
           {Key::FONT_SIZE, 60},
           {Key::COLOR, 0x00FF00},
           {Key::NATIVE_FILTERS, Filter::glow(0xFF0000, 1, 10, 10, 10)}});
  step();
  int green = 0, red = 0, mixed = 0;
  for (int x = 20; x < 320; ++x) {
    // This row crosses the upright strokes of the four letters, and so meets glow and letter in
    // turn.
    std::uint32_t color = pixel(x + 0.5, 65.5);
    green += near(color, 0x00FF00) ? 1 : 0;
    red += near(color, 0xFF0000) ? 1 : 0;
    // A pixel with both red and green is a mixture. Each of the four strokes may have one at
    // either edge, which makes eight. If the glow of one letter lay over its neighbour, there
    // would be more.
    mixed += (color >> 16 & 0xFF) > 40 && (color >> 8 & 0xFF) > 40;
  }
  EXPECT_GT(green, 4 * 7);
  EXPECT_GT(red, 4 * 5);
  EXPECT_LE(mixed, 8) << "only at the edges of the letters";
}

class BitmapFontTest : public TextFieldTest {
 protected:
  /// Makes a font with only two characters: a red "1" and a green "2", of 10 by 20 pixels each. It has no
  /// space character.
  BitmapFontTest() {
    // The blocks must lie where the description of the font below looks for them: at 2, 2 and at
    // 16, 2.
    auto page = std::make_shared<Bitmap>(32, 32, true, 0);
    for (int y = 2; y < 22; ++y) {
      for (int x = 0; x < 10; ++x) {
        page->setPixel32(2 + x, y, 0xFFFF0000);
        page->setPixel32(16 + x, y, 0xFF00FF00);
      }
    }
    font = std::make_shared<BitmapFont>(Texture::fromBitmap("page", page), R"(<font><info size="20"/>
      <common lineHeight="24" base="20"/><chars>
      <char id="49" x="2" y="2" width="10" height="20" xoffset="1" yoffset="0" xadvance="12"/>
      <char id="50" x="16" y="2" width="10" height="20" xoffset="1" yoffset="0" xadvance="12"/></chars></font>)");
    FontRegistry::ME->registerBitmapFont("Numbers20", font);
  }
  Ref<TextField> addNumber(const std::string& text, const Props& props = {}) {
    // With the size -1, the pictures of the font appear in their own size. Aligned to the left and
    // the top, their pixels can be counted from the corner of the stage.
    auto field = std::make_shared<TextField>(100, 60, text, "Numbers20", -1, 0xFFFFFF);
    field->hAlign("left");
    field->vAlign("top");
    return add(field, props);
  }
  Ref<BitmapFont> font;
};

TEST_F(BitmapFontTest, DrawsItsOwnPictures) {
  addNumber("12");
  step();
  // The "1" is moved by its offset and covers 1 to 11. The "2" begins at 12 + 1 = 13, so there is
  // a black gap between them, and both end 20 pixels down.
  EXPECT_COLOR(0xFF0000, pixel(1.5, 0.5));
  EXPECT_COLOR(0x000000, pixel(11.5, 5.5));
  EXPECT_COLOR(0x00FF00, pixel(13.5, 19.5));
  EXPECT_COLOR(0x000000, pixel(13.5, 20.5));
  // Size 40 doubles everything, so the "2" reaches 40 pixels down, below the first field. Its
  // colour is multiplied with that of the picture, which halves the green.
  auto large = addNumber("2", {{Key::FONT_SIZE, 40}, {Key::COLOR, 0x008000}});
  step();
  EXPECT_COLOR(0x008000, pixel(12.5, 36.5));
}

TEST_F(BitmapFontTest, ChangesOfTheFontReachEveryField) {
  auto field = addNumber("12\n12");
  step();
  EXPECT_COLOR(0x000000, pixel(2.5, 22.5));
  // The field itself is not touched. Its second line must rise from 24 to 20, so that it now
  // covers the row at 22.5, and the "2" must move from 13 to 18.
  font->lineHeight(20);
  font->setKerning('1', '2', 5);
  step();
  EXPECT_COLOR(0xFF0000, pixel(2.5, 22.5));
  EXPECT_COLOR(0x000000, pixel(14.5, 5.5));
  EXPECT_COLOR(0x00FF00, pixel(18.5, 5.5));
  EXPECT_NEAR(field->textBounds().height, 40, 0.01);
}

TEST_F(BitmapFontTest, TakesWhatItLacksFromAFace) {
  addNumber("1 R$");
  step();
  // The "1" ends at 11, so everything found from 14 on comes from the characters that the font
  // lacks.
  Rectangle others = ink({14, 0, 86, 24});
  EXPECT_GT(others.width, 15);
  EXPECT_NEAR(others.bottom(), 20, 4) << "on the same base line";
}

/// A sheet for people to look at. The test itself checks that each text is there, has strokes in its full
/// colour, and stays in its box.
TEST_F(TextFieldTest, EveryTextOfASheetIsSharpAndInItsPlace) {
  using enum Key;
  struct Sample {
    Rectangle box;
    std::string text;
    Props props;
  };
  std::vector<Sample> samples;
  double y = 8;
  for (const char* v : {"top", "center", "bottom"}) {
    double x = 8;
    for (const char* h : {"left", "center", "right"}) {
      samples.push_back({{x, y, 160, 60}, "Ação já!\nyes", {{H_ALIGN, h}, {V_ALIGN, v}, {FONT_SIZE, 18}}});
      // Boxes of 160 by 60 stand 8 units apart, and three columns end just before the samples at
      // 512.
      x += 168;
    }
    y += 68;
  }
  samples.push_back(
      {{512, 8, 248, 60}, "resized to fit", {{AUTO_SCALE, true}, {FONT_SIZE, 60}, {WORD_WRAP, false}}});
  samples.push_back(
      {{512, 76, 248, 60}, "wrapped and then resized to fit its box", {{AUTO_SCALE, true}, {FONT_SIZE, 60}}});
  samples.push_back({{512, 144, 60, 60}, "bold", {{BOLD, true}}});
  samples.push_back({{580, 144, 60, 60}, "italic", {{ITALIC, true}}});
  samples.push_back({{648, 144, 110, 60}, "underline", {{UNDERLINE, true}}});
  for (int size : {11, 12, 14, 16, 18, 22, 28, 36, 42}) {
    samples.push_back({{8, y, 752, size * 1.35},
                       "BINGO! Você ganhou 1.250 – AVATAR",
                       {{FONT_SIZE, size}, {H_ALIGN, "left"}}});
    y += size * 1.35;
  }
  samples.push_back(
      {{8, y, 752, 30},
       "Вы выиграли € £ ¥ ₡ ₪ ₱ ₫ ₹ ₩ ₦ ₲ ₸ ₺ ₽ ăşţ ž ñ ß",
       {{FONT_NAME, "OpenSansBold"}}});
  auto glow = Filter::glow(0x7A1E00, 1, 6, 6, 8);
  auto shadow = Filter::dropShadow(4, 1.2, 0x000000, 0.7, 4, 4, 1);
  Props large = {{FONT_NAME, "OpenSansBold"}, {FONT_SIZE, 52}};
  samples.push_back({{8, y + 34, 370, 80}, "EXTRA 1,250", large});
  // `large` was copied into the sample, so the filter is added to this sample and not to the next.
  samples.back().props.push_back({NATIVE_FILTERS, glow});
  samples.push_back({{384, y + 34, 370, 80}, "EXTRA 1,250", large});
  samples.back().props.push_back({NATIVE_FILTERS, Value::List{shadow, glow}});
  y += 118;
  samples.push_back({{8, y, 240, 60},
                     "a <b>bold</b> and a <font color='#FFE14D'>yellow</font> word<br>in two lines",
                     {{IS_HTML_TEXT, true}}});
  samples.push_back({{256, y, 240, 60}, "spaced", {{LETTER_SPACING, 6}}});
  samples.push_back({{504, y, 240, 60}, "tight lines\nof a text\nin a box", {{LEADING, -7}}});
  // The box is given before scaling: 96 * 2.5 = 240 and 30 * 2.5 = 75, the size that is checked
  // below.
  samples.push_back({{8, y + 68, 240, 75}, "scaled", {{SCALE, 2.5}, {WIDTH, 96}, {HEIGHT, 30}}});
  samples.push_back({{256, y + 68, 240, 75}, "with a border", {{BORDER, true}}});

  // Added first, so that it lies under the texts. Its colour is neither black nor white, and is
  // easily told from both letters and shadows.
  add(std::make_shared<Quad>(768, 1024, 0x203050));
  for (const Sample& sample : samples) {
    addText(sample.box.x, sample.box.y, sample.box.width, sample.box.height, sample.text, sample.props);
  }
  step();
  picture("texts");
  for (const Sample& sample : samples) {
    const Rectangle& box = sample.box;
    // Counts pixels that are nearly white. Blurred or faint strokes would not reach this colour.
    int full = 0;
    for (double py = box.y; py < box.bottom(); ++py) {
      for (double px = box.x; px < box.right(); ++px)
        full += near(pixel(px + 0.5, py + 0.5), 0xFFFFFF, 50) ? 1 : 0;
    }
    EXPECT_GT(full, 12) << sample.text;
    for (double py = box.y; py < box.bottom(); ++py) {
      // Looks at one column on each side, 1.5 units outside the box. There the plain ground must
      // show, exactly and in each row. Neighbouring boxes must therefore keep some distance.
      ASSERT_EQ(pixel(box.x - 1.5, py), 0x203050U) << sample.text << " begins before its box";
      ASSERT_EQ(pixel(box.right() + 1.5, py), 0x203050U) << sample.text << " ends behind its box";
    }
  }
}

}  // namespace
