/*
 * Brings mail addresses and phone numbers into one standard text, and judges phone numbers. Both
 * ways for phones go through `judgePhone`: `Address::read` accepts only a number with the status
 * "IS_POSSIBLE" and builds its text from the parsed number, while `PhoneVerdict::of` hands on
 * whatever status comes out.
 */
#include "host/address.h"

#include <algorithm>
#include <cctype>

#include <phonenumbers/phonenumber.pb.h>
#include <phonenumbers/phonenumberutil.h>

namespace host {

namespace {

using Phones = i18n::phonenumbers::PhoneNumberUtil;
using i18n::phonenumbers::PhoneNumber;

constexpr std::string_view POSSIBLE = "IS_POSSIBLE";

/// Checks a phone number and returns a status, such as "TOO_SHORT". If the status is "IS_POSSIBLE", `number`
/// is the parsed phone number.
const char* judgePhone(const std::string& country, const std::string& digits, PhoneNumber& number) {
  // Lets only digits through to `std::stoi` below, which would throw on letters. The limit of
  // three digits for the country keeps it from overflowing.
  if ((country + digits).find_first_not_of("0123456789") != std::string::npos) return "INVALID_CHARACTER";
  const auto& phones = *Phones::GetInstance();
  // "ZZ" is the library's code for an unknown region. It stays when the country is empty or too
  // long, and the library also returns it for a code that no country has.
  std::string region = "ZZ";
  if (!country.empty() && country.size() <= 3)
    phones.GetRegionCodeForCountryCode(std::stoi(country), &region);
  if (region == "ZZ") return "INVALID_COUNTRY_CODE";
  // No number is that long, even with all its prefixes. The library would take minutes for a very long one.
  constexpr std::size_t LONGEST = 40;
  if (digits.size() > LONGEST) return "TOO_LONG";

  // The conversion to a number and back drops leading zeros, so "055" becomes "+55".
  auto error = phones.Parse("+" + std::to_string(std::stoi(country)) + digits, region, &number);
  if (error != Phones::NO_PARSING_ERROR) return error == Phones::TOO_LONG_NSN ? "TOO_LONG" : "TOO_SHORT";
  switch (phones.GetNumberType(number)) {
    case Phones::MOBILE:
    case Phones::FIXED_LINE_OR_MOBILE:
      return POSSIBLE.data();
    case Phones::UNKNOWN:
      break;
    default:
      return "NOT_MOBILE";
  }
  // The number does not exist. If one more digit could make it a mobile number, call it too short, because
  // the player may still be typing.
  PhoneNumber longer;
  // Tries the number with one more digit. Which digit does not matter much, because only the
  // length is judged.
  bool room = phones.Parse("+" + std::to_string(number.country_code()) + digits + "0", region, &longer) ==
                  Phones::NO_PARSING_ERROR &&
              phones.IsPossibleNumberForTypeWithReason(longer, Phones::MOBILE) != Phones::TOO_LONG;
  if (room) return "TOO_SHORT";
  return phones.IsPossibleNumberForType(number, Phones::MOBILE) ? "NOT_MOBILE" : "TOO_LONG";
}

// Expects the country code, a point and the digits. "055.11987654321" becomes "55.11987654321". A
// second point would end up among the digits and make the number invalid.
std::optional<std::string> normalPhone(const std::string& payload) {
  auto point = payload.find('.');
  PhoneNumber number;
  if (point == payload.npos) return {};
  if (judgePhone(payload.substr(0, point), payload.substr(point + 1), number) != POSSIBLE) return {};
  std::string digits;
  Phones::GetInstance()->GetNationalSignificantNumber(number, &digits);
  return std::to_string(number.country_code()) + "." + digits;
}

std::optional<std::string> normalEmail(std::string text) {
  constexpr std::size_t LONGEST = 254;
  // A text of nothing but spaces becomes empty here, and then fails for want of an "@".
  text.erase(0, text.find_first_not_of(' '));
  text.erase(text.find_last_not_of(' ') + 1);
  auto at = text.find('@');
  if (at == 0 || at == text.npos || text.size() > LONGEST) return {};
  std::string_view user(text.data(), at), domain(text.data() + at + 1);
  auto madeOf = [](std::string_view part, std::string_view signs) {
    return std::ranges::all_of(part, [&](unsigned char c) {
      return (c < 128 && std::isalnum(c)) || signs.find(static_cast<char>(c)) != signs.npos;
    });
  };
  // `domain` is made from a C string and so ends at the first null character. Comparing the
  // lengths refuses a text with a null character after the "@". A second "@" is refused as well,
  // because `domain` may not contain one.
  bool sound = at + 1 + domain.size() == text.size() && madeOf(user, "._+-=/?{}") && madeOf(domain, ".-") &&
               domain.find('.') != domain.npos && !domain.starts_with('.') && !domain.ends_with('.') &&
               domain.find("..") == domain.npos;
  if (!sound) return {};
  std::ranges::transform(text, text.begin(), [](unsigned char c) { return std::tolower(c); });
  return text;
}

}  // namespace

std::optional<Address> Address::read(const std::string& type, const std::string& payload) {
  auto text = type == EMAIL ? normalEmail(payload) : type == PHONE ? normalPhone(payload) : std::nullopt;
  if (!text) return {};
  return Address{type, *text};
}

// Relies on the form that `read` produces: without an "@", the mail branch would throw.
// "55.11987654321" becomes "55.*****21". The number of stars is fixed, so it does not tell the
// length.
std::string Address::masked() const {
  if (type == EMAIL) return text.substr(0, 1) + "***" + text.substr(text.find('@'));
  return text.substr(0, text.find('.') + 1) + "*****" + text.substr(text.size() - 2);
}

PhoneVerdict PhoneVerdict::of(const std::string& countryCode, const std::string& digits) {
  PhoneNumber number;
  PhoneVerdict verdict{judgePhone(countryCode, digits, number), ""};
  if (verdict.status == POSSIBLE) Phones::GetInstance()->Format(number, Phones::NATIONAL, &verdict.text);
  return verdict;
}

}  // namespace host
