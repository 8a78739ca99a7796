/*
 * Splits text into lines, measures it, looks for the size that fits and picks glyphs, and checks
 * each result against small traced cases. A layout first gets its text and typefaces, then is
 * measured with a format, and only then are its lines or letters read. Marked strings go through
 * markedText first, which turns tags into characters and a list of looks. The fonts come from one
 * shared registry, which one test drops and fills again to change where missing letters are found.
 */
#include "platform/text/text_layout.h"

#include <gmock/gmock.h>

#include "platform/text/font_face.h"
#include "support/fonts.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

class TextLayoutTest : public IsolatedTest {
 protected:
  TextLayoutTest() { registerTestFonts(); }

  // Measures before it returns, so callers can read lines() and letters() at once. The font name
  // is looked up twice, the second time with true, so both typefaces come from the same family
  // name.
  TextLayout laidOut(const StyledText& text, const TextLayout::Format& format,
                     const std::string& font = "PTSans") {
    TextLayout layout;
    auto& fonts = *FontRegistry::ME;
    layout.setText(text, {nullptr, fonts.typeface(font), fonts.typeface(font, true)});
    layout.measure(format);
    return layout;
  }
  std::size_t lines(std::string_view text, double room, double size = 20) {
    TextLayout::Format format;
    format.size = size;
    format.room = room;
    return laidOut(plainText(text), format).lines().size();
  }
};

TEST_F(TextLayoutTest, BreaksAtBlanksAndLineFeedsOnly) {
  EXPECT_EQ(lines("Congratulations", 30), 1U) << "a word is never broken";
  EXPECT_EQ(lines("Congrat ulations", 30), 2U);
  // CR LF counts as one break and a lone CR as another, so three breaks make four lines.
  EXPECT_EQ(lines("one\ntwo\r\nthree\rfour", 1000), 4U);
  // A line feed at the end opens one more, empty line, whereas an empty text has no line at all.
  EXPECT_EQ(lines("one\n", 1000), 2U);
  EXPECT_EQ(lines("extra-balls,now\u00A0here", 30), 1U);
  EXPECT_EQ(lines("a b", 1000), 1U);
  EXPECT_EQ(lines("", 1000), 0U);
}

TEST_F(TextLayoutTest, BreaksAWordOnlyWhereNothingElseHelps) {
  TextLayout::Format format{.size = 20, .room = 60, .breaksWords = true};
  auto layout = laidOut(plainText("go Congratulations"), format);
  // "go " fills the indexes 0 to 2, so the long word starts its own line at 3 before it is cut.
  EXPECT_EQ(layout.lines()[1].from, 3U);
  for (const auto& line : layout.lines()) EXPECT_LE(line.width, 60);
  // No letter fits into 1, yet each line still takes one, or the breaking could not move on.
  format.room = 1;
  EXPECT_EQ(laidOut(plainText("abc"), format).lines().size(), 3U);
}

TEST_F(TextLayoutTest, BlanksAtTheEndOfALineTakeNoRoom) {
  TextLayout layout;
  layout.setText(plainText("won   now"), {nullptr, FontRegistry::ME->typeface("PTSans"), {}});
  TextLayout::Format format;
  format.size = 20;
  double word = layout.measure(format).x;
  // One less than the whole text needs, which forces the break at the blanks.
  format.room = word - 1;
  layout.measure(format);
  ASSERT_EQ(layout.lines().size(), 2U);
  layout.setText(plainText("won"), {nullptr, FontRegistry::ME->typeface("PTSans"), {}});
  double won = layout.measure(format).x;
  layout.setText(plainText("won   now"), {nullptr, FontRegistry::ME->typeface("PTSans"), {}});
  layout.measure(format);
  // The first line ends with three blanks, but its width must be that of "won" alone.
  EXPECT_NEAR(layout.lines()[0].width, won, 0.01);
}

TEST_F(TextLayoutTest, FindsTheLargestSizeThatFits) {
  for (const char* text : {"Congratulations", "You won 1,250 coins in this round", "A\nB\nC"}) {
    TextLayout layout;
    layout.setText(plainText(text), {nullptr, FontRegistry::ME->typeface("PTSans"), {}});
    TextLayout::Format format;
    format.size = 60;
    format.room = 150;
    format.size = layout.fittingSize(format, 150, 70);
    Point size = layout.measure(format);
    EXPECT_LE(size.x, 150) << text;
    EXPECT_LE(size.y, 70) << text;
    EXPECT_EQ(format.size, std::floor(format.size));
    // One size larger must break a limit, which shows that the size found is the largest whole
    // one.
    format.size += 1;
    size = layout.measure(format);
    EXPECT_TRUE(size.x > 150 || size.y > 70) << text << " would fit at " << format.size;
  }
}

TEST_F(TextLayoutTest, TakesWhatTheFontLacksFromOthers) {
  auto layout = laidOut(plainText("R$ 10 ₹₺"), {}, "OpenSansBold");
  const auto& letters = layout.letters();
  ASSERT_EQ(letters.size(), 8U);
  EXPECT_EQ(letters[0].face, FontRegistry::ME->typeface("OpenSansBold").face.get());
  // Six characters come before the rupee sign, so index 6 is the first one taken from another
  // face.
  EXPECT_NE(letters[6].face, letters[0].face);
  for (const auto& letter : letters) EXPECT_TRUE(letter.glyph != 0) << "no empty boxes";
}

TEST_F(TextLayoutTest, TakesOtherScriptsFromTheFontsOfTheComputer) {
  // Returns the glyph numbers in the order of the letters; 0 is the glyph a font shows for what it
  // lacks.
  auto glyphs = [&](std::string_view text) {
    std::vector<std::uint32_t> ids;
    auto layout = laidOut(plainText(text), {});
    for (const auto& letter : layout.letters()) ids.push_back(letter.glyph);
    return ids;
  };
  EXPECT_THAT(glyphs("a\u0995\u4F60b"), testing::ElementsAre(testing::Gt(0), 0, 0, testing::Gt(0)))
      << "a box for each letter that nobody has";
  EXPECT_THAT(glyphs("a\uFE0F\u200Db"), testing::Not(testing::Contains(0))) << "invisible signs have no box";

  std::string computer = (Folders::ME->storage / "fonts.conf").string();
  File(computer).write("<fontconfig><dir>/usr/share/fonts/truetype/lohit-bengali</dir><cachedir>" +
                       Folders::ME->storage.string() + "</cachedir></fontconfig>");
  // Kept to be put back at the end, since the environment belongs to the whole process.
  std::string none = std::getenv("FONTCONFIG_FILE");
  setenv("FONTCONFIG_FILE", computer.c_str(), 1);
  // The registry is built anew after the variable has changed, so the next lookup goes by the new
  // configuration, which lists only a folder of Bengali fonts. The Chinese letter therefore still
  // gets 0.
  FontRegistry::ME.reset();
  registerTestFonts();
  EXPECT_THAT(glyphs("a\u0995\u4F60b"),
              testing::ElementsAre(testing::Gt(0), testing::Gt(0), 0, testing::Gt(0)));
  setenv("FONTCONFIG_FILE", none.c_str(), 1);
}

TEST_F(TextLayoutTest, BreaksChineseWhereTheLineEndsButNotBeforeASign) {
  TextLayout::Format format{.size = 20, .breaksWords = true};
  // Exactly the room for "OK" and two Chinese letters, so the comma added next no longer fits.
  format.room = laidOut(plainText("OK \u4F60\u597D"), format).lines()[0].width;
  auto layout = laidOut(plainText("OK \u4F60\u597D\uFF0C\u4F60"), format);
  ASSERT_EQ(layout.lines().size(), 2U);
  // The comma may not begin a line, so the letter before it, at index 4, moves down with it.
  EXPECT_EQ(layout.lines()[1].from, 4U) << "the comma follows its word";
}

TEST_F(TextLayoutTest, SimpleMarks) {
  auto text = markedText(
      "You <b>won</b><br/>1 &lt; 2 &amp; <i>more</i> &#8364;<p align='right'><font "
      "color=\"#FFEEAC\">x</font></p>y");
  EXPECT_EQ(text.characters, U"You won\n1 < 2 & more €\nx\ny");
  // A look holds from its start until the next one, so the last look that starts at or before the
  // index wins. This needs the looks sorted by their start.
  auto lookAt = [&](std::size_t index) {
    StyledText::Look found;
    for (const auto& look : text.looks) {
      if (look.from <= index) found = look;
    }
    return found;
  };
  EXPECT_FALSE(lookAt(0).bold);
  EXPECT_TRUE(lookAt(4).bold);
  EXPECT_FALSE(lookAt(8).bold);
  // The x stands at 23, after 8 characters of the first line and 15 of the second, line feeds
  // included. The y at 25 lies behind the closed paragraph and has neither colour nor alignment.
  EXPECT_EQ(lookAt(23).color, 0xFFEEACU);
  EXPECT_EQ(lookAt(23).align, Align::END);
  EXPECT_EQ(lookAt(25).color, std::nullopt);
  EXPECT_EQ(lookAt(25).align, std::nullopt);
  EXPECT_EQ(markedText("1 < 2 & 3 > 2").characters, U"1 < 2 & 3 > 2");
}

TEST_F(TextLayoutTest, TakesDamagedTexts) {
  TextLayout layout;
  auto normal = FontRegistry::ME->typeface("PTSans");
  TextLayout::Format format;
  format.room = 60;
  // No result is compared; each input just has to get through marking, measuring and placing. One
  // layout serves them all, so every text also has to replace what the one before it left.
  Fuzz({"You <b>won</b><br/>1 &lt; 2 <p align='right'><font color=\"#FFEEAC\">ção €₹</font></p>"})
      .inputs(20'000)
      .run([&](Fuzz::Input input) {
        layout.setText(markedText(Fuzz::text(input)), {nullptr, normal, normal});
        layout.measure(format);
        layout.place(format, 60);
      });
}

}  // namespace
