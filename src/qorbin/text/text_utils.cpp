/*
 * Writes numbers and dates as text, and cuts or replaces UTF-8 text by whole characters. The
 * grouped number formats meet in `amount`, which splits a value into whole part and fraction and
 * leaves the thousands to `grouped`. `formatNumber` takes the separators from the locale, the
 * custom variants from their caller. The character functions step through a text with
 * `characterEnd`, so that a character of several bytes is not cut apart. Nothing is kept between
 * calls.
 */
#include "qorbin/text/text_utils.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "qorbin/log/utils.h"
#include "qorbin/props_controller.h"
#include "qorbin/time/time_utils.h"

namespace qorbin {

namespace {

struct Separators {
  std::string thousands;
  std::string decimal;
};

// Works from the right, so that an insertion does not shift the places still to come: 1234567 gets
// a separator at 4, then at 1, and becomes 1,234,567.
std::string grouped(double whole, std::string_view separator) {
  std::string digits = numberToText(whole);
  for (auto at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3) {
    digits.insert(static_cast<std::size_t>(at), separator);
  }
  return digits;
}

// `offset` has to be a power of ten, because its zeros decide how many decimals are written. With
// an offset of 1 or less the fraction is cut off, not rounded: 2.9 gives 2.
std::string amount(double value, const Separators& separators, int offset, bool displayDecimalsIfZero) {
  if (!std::isfinite(value)) return numberToText(value);
  if (value < 0) return "-" + amount(-value, separators, offset, displayDecimalsIfZero);
  double whole = std::trunc(value);
  if (offset <= 1) return grouped(whole, separators.thousands);
  double fraction = std::floor((value - whole) * offset + 0.5);
  // Rounding can fill up the fraction: 1.999 with an offset of 100 gives 100 hundredths, which
  // must carry over to make 2.00.
  if (fraction >= offset) {
    ++whole;
    fraction = 0;
  }
  std::string text = grouped(whole, separators.thousands);
  if (!displayDecimalsIfZero && fraction == 0) return text;
  // Adding the offset keeps the leading zeros: a fraction of 5 becomes 105, and without its first
  // digit 05.
  return text + separators.decimal + numberToText(offset + fraction).substr(1);
}

// Goes forward by at least one byte, then past the UTF-8 continuation bytes, which have the form
// 10xxxxxx. `at` must lie within the text.
std::size_t characterEnd(std::string_view text, std::size_t at) {
  do {
    ++at;
  } while (at < text.size() && (static_cast<unsigned char>(text[at]) & 0xC0) == 0x80);
  return at;
}

int lengthOf(std::string_view text) {
  int count = 0;
  for (std::size_t at = 0; at < text.size(); at = characterEnd(text, at)) ++count;
  return count;
}

/// Whether a character is in a set such as "a-z". Comparing bytes works for ranges, because UTF-8 sorts like
/// the code points.
bool isInSet(std::string_view set, std::string_view character) {
  bool others = set.starts_with('^');
  std::size_t at = others;
  auto next = [&] {
    if (set[at] == '\\' && at + 1 < set.size()) ++at;
    auto from = std::exchange(at, characterEnd(set, at));
    return set.substr(from, at - from);
  };
  while (at < set.size()) {
    auto first = next(), last = first;
    // A minus sign at the very end of the set has nothing after it to form a range, so it stands
    // for itself.
    if (at + 1 < set.size() && set[at] == '-') {
      ++at;
      last = next();
    }
    if (first <= character && character <= last) return !others;
  }
  return others;
}

}  // namespace

std::string TextUtils::formatNumber(double value, int offset, bool displayDecimalsIfZero) {
  // Small whole numbers need no separators, so they can be written before the locale is known.
  if (std::abs(value) < 1000 && offset <= 1) return amount(value, {}, offset, displayDecimalsIfZero);
  const auto& locale = Utils::propsController();
  return amount(value, {locale.getThousandSeparator(), locale.getDecimalSeparator()}, offset,
                displayDecimalsIfZero);
}

std::string TextUtils::formatNumberFix(double value, int offset, std::string_view thousandsSeparator,
                                       std::string_view decimalSeparator) {
  return formatNumberCustom(value, thousandsSeparator, decimalSeparator, offset, false);
}

std::string TextUtils::formatNumberCustom(double value, std::string_view thousandSeparator,
                                          std::string_view decimalSeparator, int offset,
                                          bool displayDecimalsIfZero) {
  return amount(value, {std::string(thousandSeparator), std::string(decimalSeparator)}, offset,
                displayDecimalsIfZero);
}

std::string TextUtils::formatShortNumber(double value, bool asInt, double kStart) {
  auto shortened = [&](double unit, char letter) {
    // Rounds down, so that 999999 becomes 999.9k and not 1000k.
    double tenths = std::floor(value / unit * 10) / 10;
    return numberToText(asInt ? std::floor(tenths) : tenths) + letter;
  };
  if (value >= 1e9) return shortened(1e9, 'B');
  if (value >= 1e6) return shortened(1e6, 'M');
  if (value >= kStart) return shortened(1e3, 'k');
  return formatNumber(value);
}

std::string TextUtils::formatCents(std::int64_t cents) {
  // The sign is written apart, because -50 / 100 is 0 and would lose it: -50 cents give -0.50.
  return (cents < 0 ? "-" : "") + std::to_string(std::abs(cents / 100)) + "." +
         headWithZeros(2, std::abs(cents % 100));
}

std::string TextUtils::formatWithHeadingZeros(std::int64_t number, int digits) {
  std::string text = std::to_string(number);
  return std::string(static_cast<std::size_t>(std::max(digits - static_cast<int>(text.size()), 0)), '0') +
         text;
}

int TextUtils::converterPointsToPixel(double points) {
  return static_cast<int>(std::floor(points * 1.3333 + 0.5));
}

std::string TextUtils::formatShortDate(Date date, std::string_view mode, std::string_view separator) {
  auto c = TimeUtils::calendarOf(date);
  bool padded = mode.starts_with("dd");
  // What follows the letters for day and month is the year. The bound keeps `substr` from throwing
  // on a mode that is too short, so that the check below can reject it.
  std::string_view yearMode = mode.substr(std::min<std::size_t>(mode.size(), padded ? 4 : 2));
  if (mode != std::string(padded ? "ddmm" : "dm").append(yearMode) ||
      !(yearMode == "yy" || yearMode == "yyyy" || (padded && yearMode.empty()))) {
    throw MorveskError(std::string(mode) + " is an invalid mode");
  }
  std::string text;
  for (char part : Utils::propsController().getShortDateFormat().substr(0, 3)) {
    if (part == 'Y' && yearMode.empty()) continue;
    if (!text.empty()) text += separator;
    if (part == 'Y') {
      text += std::to_string(c.year).substr(yearMode == "yy" ? 2 : 0);
    } else {
      text += headWithZeros(padded ? 2 : 1, part == 'D' ? c.day : c.month);
    }
  }
  return text;
}

std::string TextUtils::encodeBa(std::string_view text) {
  std::string hex;
  constexpr std::string_view digits = "0123456789abcdef";
  for (unsigned char byte : text) hex += {digits[byte >> 4], digits[byte & 15]};
  return hex;
}

std::string TextUtils::decodeBa(std::string_view hex) {
  std::string text;
  // A single digit left over at the end is dropped. A pair such as "zz" gives a zero byte, because
  // `strtol` then returns 0.
  for (std::size_t i = 0; i + 1 < hex.size(); i += 2) {
    text += static_cast<char>(std::strtol(std::string(hex.substr(i, 2)).c_str(), nullptr, 16));
  }
  return text;
}

std::string TextUtils::replaceChar(std::string_view set, std::string_view replacement,
                                   std::string_view text) {
  std::string replaced;
  for (std::size_t at = 0; at < text.size();) {
    auto character = text.substr(at, characterEnd(text, at) - at);
    replaced += isInSet(set, character) ? replacement : character;
    at += character.size();
  }
  return replaced;
}

std::string TextUtils::removeSeparator(std::string_view text) {
  // The minus sign is not in the set, so -1.234 becomes -1234. A decimal comma goes too: 1,5
  // becomes 15.
  return replaceChar(" \t\n\r\f\v\u00A0.,", "", text);
}

std::string StringUtils::blanks(int length) {
  return std::string(static_cast<std::size_t>(std::clamp(length, 0, 174)), ' ');
}

std::string StringUtils::wrap(std::string_view text) {
  if (text.empty()) text = "null";
  std::vector<std::string_view> lines;
  int longest = 0;
  // `from` may equal the size, so that a line break at the end still gives a last, empty line.
  for (std::size_t from = 0; from <= text.size();) {
    auto end = std::min(text.find('\n', from), text.size());
    lines.push_back(text.substr(from, end - from));
    longest = std::max(longest, lengthOf(lines.back()));
    from = end + 1;
  }
  // The 4 are a blank and an asterisk on either side. For the lines "ab" and "abcd" the border is
  // 8 wide, and "ab" is filled up with 2 blanks.
  std::string border = "\n" + std::string(static_cast<std::size_t>(std::min(longest + 4, 174)), '*');
  std::string box = border;
  for (auto line : lines) box += "\n* " + std::string(line) + blanks(longest - lengthOf(line)) + " *";
  return box + border;
}

std::string StringUtils::formatDate(Date date) {
  auto c = TimeUtils::calendarOf(date);
  return std::to_string(c.hour) + ":" + std::to_string(c.minute) + ":" + std::to_string(c.second) +
         "::" + std::to_string(c.millisecond);
}

std::vector<std::string> StringUtils::split(std::string_view text, char separator) {
  // Begins with one empty part, so an empty text gives one empty part, and "a,,b" gives three
  // parts.
  std::vector<std::string> parts(1);
  for (char c : text) {
    if (c == separator) {
      parts.emplace_back();
    } else {
      parts.back() += c;
    }
  }
  return parts;
}

std::string StringUtils::crop(int length, std::string_view text) {
  std::size_t end = 0;
  for (; length > 0 && end < text.size(); --length) end = characterEnd(text, end);
  return std::string(text.substr(0, end));
}

std::string_view StringUtils::tail(std::size_t bytes, std::string_view text) {
  if (text.size() <= bytes) return text;
  // Starts from the byte before the cut, so that `characterEnd` stops at the cut itself if a
  // character begins there, and otherwise at the next one. The result can be shorter than `bytes`,
  // and it points into `text`, which must outlive it.
  return text.substr(characterEnd(text, text.size() - bytes - 1));
}

}  // namespace qorbin
