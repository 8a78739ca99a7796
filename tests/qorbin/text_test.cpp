/*
 * Checks how numbers, dates, countdowns, character sets and emoji become text. Many expected texts
 * stand in tables beside their input, and loops run through them. Amounts and short dates take
 * their separators and order from a Locale that the fixture installs and whose fields a test can
 * change midway. Day comparisons depend on the wall clock, which a test sets to a chosen moment.
 */
#include "qorbin/props_controller.h"
#include "qorbin/text/emoticons_utils.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/time_utils.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace qorbin;

namespace {

struct Locale : PropsController {
  std::string getShortDateFormat() const override { return dates; }
  std::string getThousandSeparator() const override { return thousands; }
  std::string getDecimalSeparator() const override { return decimal; }
  std::string resolveUrl(std::string_view url) const override { return std::string(url); }
  std::string dates = "DMY", thousands = ",", decimal = ".";
};

class TextTest : public IsolatedTest {
 protected:
  TextTest() { Utils::setPropsController(&locale); }
  Locale locale;
};

// Builds a date from a month counted from 1. The milliseconds are fixed at 7, which formatDate
// shows below as the last part of "9:5:3::7".
Date local(int year, int month, int day, int hour = 12, int minute = 0, int second = 0) {
  return {static_cast<double>(timeOf({year, month, day, 0, hour, minute, second, 7}))};
}

TEST_F(TextTest, Amounts) {
  struct {
    double value;
    // 1, 10 and 100 ask for no, one and two decimals. Without decimals the rest is cut, so 12.7
    // gives 12; with them it is rounded, halves away from zero, so -1.25 gives -1.3. Rounding may
    // carry: 999.999 gives 1,000.00.
    int offset;
    // When false, decimals that are all zero are left off, so 1234 stays "1,234" but 0.5 still
    // gives "0.50".
    bool zeros;
    const char* text;
  } const cases[] = {
      {0, 1, true, "0"},
      {999, 1, true, "999"},
      {1000, 1, true, "1,000"},
      {1005, 1, true, "1,005"},
      {12.7, 1, true, "12"},
      {1234567, 1, true, "1,234,567"},
      {-1234567, 1, true, "-1,234,567"},
      {1234.5, 100, true, "1,234.50"},
      {1234, 100, true, "1,234.00"},
      {1234, 100, false, "1,234"},
      {0.5, 100, false, "0.50"},
      {0.05, 100, true, "0.05"},
      {3.14159, 10, true, "3.1"},
      {1.25, 10, true, "1.3"},
      {-1.25, 10, true, "-1.3"},
      {999.999, 100, true, "1,000.00"},
      {999.999, 100, false, "1,000"},
      {-0.999, 10, true, "-1.0"},
      {9007199254740991, 1, true, "9,007,199,254,740,991"},
  };
  for (const auto& c : cases) EXPECT_EQ(TextUtils::formatNumber(c.value, c.offset, c.zeros), c.text);

  locale.thousands = ".";
  locale.decimal = ",";
  EXPECT_EQ(TextUtils::formatNumber(1234567.5, 100), "1.234.567,50");
  EXPECT_EQ(TextUtils::formatNumberCustom(1234567), "1234567");
  EXPECT_EQ(TextUtils::formatNumberFix(1234, 100, " ", "."), "1 234");
}

TEST_F(TextTest, ShortAmounts) {
  struct {
    double value;
    bool asInt;
    // Amounts below this are written in full, negative ones included. Shortened values are cut,
    // not rounded: 999999 gives 999.9k, which rounding would turn into 1000.0k.
    double kStart;
    const char* text;
  } const cases[] = {
      {9999, false, 10000, "9,999"},      {10000, false, 10000, "10k"},     {12345, false, 10000, "12.3k"},
      {12345, true, 10000, "12k"},        {999999, false, 10000, "999.9k"}, {1250000, false, 10000, "1.2M"},
      {2500000000, false, 10000, "2.5B"}, {1500, false, 1000, "1.5k"},      {-20000, false, 10000, "-20,000"},
  };
  for (const auto& c : cases) EXPECT_EQ(TextUtils::formatShortNumber(c.value, c.asInt, c.kStart), c.text);
  EXPECT_EQ(TextUtils::converterPointsToPixel(12), 16);
  EXPECT_EQ(TextUtils::formatCents(1234), "12.34");
  EXPECT_EQ(TextUtils::formatCents(5), "0.05");
  EXPECT_EQ(TextUtils::formatWithHeadingZeros(7, 3), "007");
  EXPECT_EQ(TextUtils::formatWithHeadingZeros(1234, 3), "1234");
}

TEST_F(TextTest, ShortDatesFollowTheLocale) {
  struct {
    const char* order;
    const char* texts[5];
  } const cases[] = {
      {"DMY", {"5/3/24", "5/3/2024", "05/03/24", "05/03/2024", "05/03"}},
      {"MDY", {"3/5/24", "3/5/2024", "03/05/24", "03/05/2024", "03/05"}},
      {"YMD", {"24/3/5", "2024/3/5", "24/03/05", "2024/03/05", "03/05"}},
  };
  const std::string_view modes[] = {TextUtils::MODE_SHORT_DATE_0, TextUtils::MODE_SHORT_DATE_1,
                                    TextUtils::MODE_SHORT_DATE_2, TextUtils::MODE_SHORT_DATE_3,
                                    TextUtils::MODE_SHORT_DATE_4};
  for (const auto& c : cases) {
    locale.dates = c.order;
    for (int i = 0; i < 5; ++i) {
      EXPECT_EQ(TextUtils::formatShortDate(local(2024, 3, 5), modes[i], "/"), c.texts[i]);
    }
  }
  for (const char* mode : {"yyyy", "", "d", "dm", "dmyyy", "ddmmyyyyy"}) {
    EXPECT_THROW(TextUtils::formatShortDate(local(2024, 3, 5), mode, "/"), MorveskError) << mode;
  }
}

TEST_F(TextTest, BytesSetsAndBoxes) {
  EXPECT_EQ(TextUtils::encodeBa("é\n"), "c3a90a");
  EXPECT_EQ(TextUtils::decodeBa("c3a90a"), "é\n");
  EXPECT_EQ(TextUtils::replaceChar("{é", "(", "a{bé{"), "a(b((");
  // The set holds the ranges a-c and è-ê and an escaped hyphen. é lies within è-ê and goes, ë lies
  // just after it and stays, so ranges follow characters, not bytes.
  EXPECT_EQ(TextUtils::replaceChar("a-cè-ê\\-", "", "abcdéë-"), "dë");
  // A leading ^ turns the set round: d and é are each replaced by one dot.
  EXPECT_EQ(TextUtils::replaceChar("^a-c", ".", "abcdé"), "abc..");
  EXPECT_EQ(TextUtils::removeSeparator(" 1.234,5 "), "12345");
  // The frame is four wider than the longest line: the 3 characters of abc make 7 stars, and é
  // counts as one.
  EXPECT_EQ(StringUtils::wrap("é\nabc"), "\n*******\n* é   *\n* abc *\n*******");
  EXPECT_EQ(StringUtils::crop(2, "éèà"), "éè");
  EXPECT_EQ(StringUtils::blanks(200).size(), 174u);
}

TEST_F(TextTest, DaysAcrossAYearsEnd) {
  auto at = [&](Date now) { clock().wall = static_cast<std::int64_t>(now.time); };
  at(local(2025, 1, 1, 0, 30));
  EXPECT_TRUE(TimeUtils::isYesterday(local(2024, 12, 31, 23, 59)));
  EXPECT_FALSE(TimeUtils::isYesterday(local(2024, 11, 30)));
  EXPECT_TRUE(TimeUtils::isToday(local(2025, 1, 1, 23)));
  // 47 hours lie between the two, which makes one full day, although two midnights have passed.
  EXPECT_EQ(TimeUtils::getDaysAgo(local(2024, 12, 30, 1, 30)), 1);
  at(local(2024, 12, 31, 12));
  EXPECT_TRUE(TimeUtils::isTomorrow(local(2025, 1, 1, 12)));
  EXPECT_FALSE(TimeUtils::isTomorrow(local(2025, 1, 2, 12)));
  at(local(2024, 3, 1));
  EXPECT_TRUE(TimeUtils::isYesterday(local(2024, 2, 29)));

  EXPECT_EQ(TimeUtils::formaterHours(local(2024, 3, 5, 9, 5)), "09:05");
  EXPECT_EQ(TimeUtils::formaterBrDate(local(2024, 3, 5)), "05/03/2024");
  EXPECT_EQ(TimeUtils::formaterEnDate(local(2024, 3, 5)), "03/05/2024");
  EXPECT_EQ(StringUtils::formatDate(local(2024, 3, 5, 9, 5, 3)), "9:5:3::7");
  // Times that no calendar date can hold give zeros.
  for (double nonsense : {1e300, double(NAN)}) EXPECT_EQ(StringUtils::formatDate({nonsense}), "0:0:0::0");
}

TEST(TimeUtilsTest, Countdowns) {
  // Whole days are dropped: 2600000000 milliseconds are 30 days and 8000 seconds, and those are
  // 02:13'20. Negative times count as zero.
  const std::pair<std::int64_t, const char*> milliseconds[] = {
      {0, "00'00"},          {59999, "00'59"},       {65000, "01'05"},         {3600000, "01:00'00"},
      {3725000, "01:02'05"}, {90000000, "01:00'00"}, {2600000000, "02:13'20"}, {-5000, "00'00"},
  };
  for (auto [time, text] : milliseconds) EXPECT_EQ(TimeUtils::formatDateFromMilliseconds(time), text);
  // Days drop out here too: 40000 minutes are 27 days and 1120 minutes, so 18h:40min.
  const std::pair<std::int64_t, const char*> minutes[] = {
      {45, "45min"}, {90, "01h:30min"}, {1440, "00h:00min"}, {1500, "01h:00min"}, {40000, "18h:40min"}};
  for (auto [time, text] : minutes) EXPECT_EQ(TimeUtils::formatDateFromMinutes(time), text);
}

TEST_F(TextTest, EmojiBecomeCodes) {
  RecordedLog log;
  // Skin tones vanish, even after emoji that have no code. The third case gains a space, since
  // "won:(y)" would contain the face ":(".
  const std::pair<const char*, const char*> cases[] = {
      {"hi \U0001F642", "hi :)"},
      {"\U0001F44D\U0001F44D\U0001F3FD\U0001F44D", "(y)(y)(y)"},
      {"all won:\U0001F44D", "all won: (y)"},
      {"\U0001F389\U0001F44B\U0001F3FD", "\U0001F389\U0001F44B"},
      {"a\tb\né", "a\tb\né"},
      {"", ""},
  };
  for (auto [text, codes] : cases) EXPECT_EQ(EmoticonsUtils::convertByteToShort(text), codes);
  EXPECT_FALSE(log.contains("hi")) << "what people write to each other stays out of the log";
}

}  // namespace
