#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "qorbin/base.h"

namespace qorbin {

/// Numbers, prices and dates as the player's locale writes them.
class TextUtils {
 public:
  TextUtils() = delete;

  static constexpr std::string_view MODE_SHORT_DATE_0 = "dmyy";
  static constexpr std::string_view MODE_SHORT_DATE_1 = "dmyyyy";
  static constexpr std::string_view MODE_SHORT_DATE_2 = "ddmmyy";
  static constexpr std::string_view MODE_SHORT_DATE_3 = "ddmmyyyy";
  static constexpr std::string_view MODE_SHORT_DATE_4 = "ddmm";
  static constexpr std::string_view MODE_SHORT_DATE_SEPARATOR_0 = "/";
  static constexpr std::string_view MODE_SHORT_DATE_SEPARATOR_1 = "-";

  /// Shows as many decimals as `offset` has zeros: 1234.5 with an offset of 100 is "1,234.50".
  static std::string formatNumber(double value, int offset = 1, bool displayDecimalsIfZero = true);
  /// Writes a number with the given separators. Decimals are shown only when they are not zero.
  static std::string formatNumberFix(double value, int offset, std::string_view thousandsSeparator,
                                     std::string_view decimalSeparator);
  static std::string formatNumberCustom(double value, std::string_view thousandSeparator = "",
                                        std::string_view decimalSeparator = "", int offset = 1,
                                        bool displayDecimalsIfZero = true);
  /// A short form of an amount, such as "12.3k", "1.2M" or "2.5B". Below `kStart` it is the whole amount.
  static std::string formatShortNumber(double value, bool asInt = false, double kStart = 10000);
  static std::string formatCents(std::int64_t cents);  ///< 1234 is "12.34"
  static std::string formatWithHeadingZeros(std::int64_t number, int digits);
  static std::string headWithZeros(int length, std::int64_t number) {
    return formatWithHeadingZeros(number, length);
  }
  static int converterPointsToPixel(double points);

  /// The date as "ddmm", "ddmmyy", "ddmmyyyy", "dmyy" or "dmyyyy", with its parts in the order of the locale.
  static std::string formatShortDate(Date date, std::string_view mode, std::string_view separator);

  /// Turns the text's bytes into hexadecimal digits, and back.
  static std::string encodeBa(std::string_view text);
  static std::string decodeBa(std::string_view hex);
  /// Replaces every character of a set: "ab", "a-z", or "^ab" for all others. "\\-" stands for the minus sign
  /// itself.
  static std::string replaceChar(std::string_view set, std::string_view replacement, std::string_view text);
  /// Removes blanks, points and commas from a whole number: "1.234.567" becomes "1234567".
  static std::string removeSeparator(std::string_view text);
};

/// Splits and shortens texts, and formats lines for the log.
class StringUtils {
 public:
  StringUtils() = delete;

  static std::string blanks(int length);           ///< at most 174
  static std::string wrap(std::string_view text);  ///< in a frame of asterisks
  static std::string formatDate(Date date);        ///< 9:5:3::7
  /// The parts between the separators. A text without a separator is one part.
  static std::vector<std::string> split(std::string_view text, char separator = ',');
  /// The first `length` characters.
  static std::string crop(int length, std::string_view text);
  /// The end of the text, at most that many bytes, and never beginning within a character.
  static std::string_view tail(std::size_t bytes, std::string_view text);
};

}  // namespace qorbin
