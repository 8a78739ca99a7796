#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "domain/base.h"

namespace platform {
class AmfInput;
class AmfOutput;
}  // namespace platform

namespace domain {

/// The characters that separate thousands and decimals in a number.
struct NumericFormat {
  std::string_view thousandSeparator;
  std::string_view decimalSeparator;
  bool operator==(const NumericFormat&) const = default;

  static const NumericFormat COMMA_POINT;
  static const NumericFormat POINT_COMMA;
  static const NumericFormat SPACE_POINT;
  static const NumericFormat SPACE_COMMA;
};
inline constexpr NumericFormat NumericFormat::COMMA_POINT{",", "."};
inline constexpr NumericFormat NumericFormat::POINT_COMMA{".", ","};
inline constexpr NumericFormat NumericFormat::SPACE_POINT{" ", "."};
inline constexpr NumericFormat NumericFormat::SPACE_COMMA{" ", ","};

/// A language with the formats of its region, such as Brazilian Portuguese. Each locale exists only once, so
/// compare pointers: `player.groupLocale == &Locale::pt_BR`.
struct Locale {
  std::string_view code;  ///< "pt_BR"
  std::string_view name;  ///< the language's name in the language itself
  NumericFormat defaultNumericFormat;
  std::string_view shortDateFormat;  ///< order of day, month and year, such as "DMY"
  std::string_view simplifiedName;
  std::string_view englishName;
  const Locale* parent = nullptr;
  bool cyrillic = false;

  static const Locale en_US, pt_BR, pt_PT, es_LA, es_ES, es_CO, es_AR, fr_FR, it_IT, de_DE, da_DK, fi_FI,
      sv_SE, nb_NO, tl_PH, tr_TR, pl_PL, ro_RO, bg_BG, cs_CZ, hu_HU, sk_SK, nl_NL, ru_RU;

  /// The locale with that code, or null.
  static const Locale* get(std::string_view code);
  static const Locale* read(AmfInput& input);
  void write(AmfOutput& output) const;

  /// The locale that this one is derived from: es_LA for es_AR.
  const Locale& baseLocale() const { return parent ? parent->baseLocale() : *this; }
  bool base() const { return !parent; }
  std::string_view languageRoot() const { return code.substr(0, 2); }
  std::string toString() const { return "Locale[" + std::string(code) + "]"; }
};

using Locales = std::vector<const Locale*>;

}  // namespace domain
