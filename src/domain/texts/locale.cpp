/*
 * Defines the game's locales as constants and turns their codes into pointers to them. A locale
 * travels as its code alone: `write` sends the code, and `read` looks it up through `get`, which
 * searches the array `all`. Both sides therefore need the same codes.
 */
#include "domain/texts/locale.h"

#include <algorithm>
#include <array>

#include "platform/amf/amf.h"

namespace domain {

// `#code` makes the code text from the constant's name, so `Locale::en_US` gets "en_US" and the
// two can't differ. `constinit` requires initialization at compile time, so code that runs during
// static initialization can already use the locales.
#define LOCALE(code, name, format, ...) \
  constinit const Locale Locale::code { #code, name, NumericFormat::format, __VA_ARGS__ }
LOCALE(en_US, "English", COMMA_POINT, "MDY", "English", "English");
LOCALE(pt_BR, "Português Brasil", POINT_COMMA, "DMY", "Português", "Portuguese");
// The last argument points to another locale of the same language. Only its address is taken, so
// the order of these definitions doesn't matter.
LOCALE(pt_PT, "Português Portugal", POINT_COMMA, "DMY", "Português Portugal", "Portugal", &Locale::pt_BR);
LOCALE(es_LA, "Español Américas", POINT_COMMA, "DMY", "Español", "Spanish");
LOCALE(es_ES, "Español España", POINT_COMMA, "DMY", "Español España", "Spanish", &Locale::es_LA);
LOCALE(es_CO, "Español Colombia", POINT_COMMA, "DMY", "Español Colombia", "Spanish", &Locale::es_LA);
LOCALE(es_AR, "Español Argentina", POINT_COMMA, "DMY", "Español Argentina", "Spanish", &Locale::es_LA);
LOCALE(fr_FR, "Français", SPACE_COMMA, "DMY", "Français", "French");
LOCALE(it_IT, "Italiano", POINT_COMMA, "DMY", "Italiano", "Italian");
LOCALE(de_DE, "Deutsch", SPACE_COMMA, "DMY", "Deutsch", "German");
LOCALE(da_DK, "Dansk", SPACE_COMMA, "DMY", "Dansk", "Danish");
LOCALE(fi_FI, "Suomi", SPACE_COMMA, "DMY", "Suomi", "Finnish");
LOCALE(sv_SE, "Svenska", SPACE_COMMA, "YMD", "Svenska", "Swedish");
LOCALE(nb_NO, "Norsk", POINT_COMMA, "DMY", "Norsk", "Norwegian");
LOCALE(tl_PH, "Filipino", COMMA_POINT, "MDY", "Filipino", "Filipino");
LOCALE(tr_TR, "Türkçe", POINT_COMMA, "DMY", "Türkçe", "Turkish");
LOCALE(pl_PL, "Polski", SPACE_COMMA, "DMY", "Polski", "Polish");
LOCALE(ro_RO, "Română", POINT_COMMA, "DMY", "Română", "Romanian");
// The `nullptr` fills the place of the related locale so that `true` reaches the argument after
// it.
LOCALE(bg_BG, "Български", SPACE_COMMA, "DMY", "Български", "Bulgarian", nullptr, true);
LOCALE(cs_CZ, "Čeština", SPACE_COMMA, "DMY", "Čeština", "Czech");
LOCALE(hu_HU, "Magyar", SPACE_COMMA, "YMD", "Magyar", "Hungarian");
LOCALE(sk_SK, "Slovenčina", SPACE_COMMA, "DMY", "Slovenčina", "Slovak");
LOCALE(nl_NL, "Nederlands", SPACE_COMMA, "DMY", "Nederlands", "Dutch");
LOCALE(ru_RU, "Русский", SPACE_COMMA, "DMY", "Русский", "Russian", nullptr, true);
#undef LOCALE

namespace {

// A new locale must be added here too, or `get` won't find it.
constexpr std::array all{&Locale::en_US, &Locale::pt_BR, &Locale::pt_PT, &Locale::es_LA, &Locale::es_ES,
                         &Locale::es_CO, &Locale::es_AR, &Locale::fr_FR, &Locale::it_IT, &Locale::de_DE,
                         &Locale::da_DK, &Locale::fi_FI, &Locale::sv_SE, &Locale::nb_NO, &Locale::tl_PH,
                         &Locale::tr_TR, &Locale::pl_PL, &Locale::ro_RO, &Locale::bg_BG, &Locale::cs_CZ,
                         &Locale::hu_HU, &Locale::sk_SK, &Locale::nl_NL, &Locale::ru_RU};

}  // namespace

// The code must match exactly: "pt_BR" is found, while "pt" and "pt-BR" give null.
const Locale* Locale::get(std::string_view code) {
  auto found = std::ranges::find(all, code, &Locale::code);
  return found == all.end() ? nullptr : *found;
}
// Returns null for an unknown code, so callers must check the result.
const Locale* Locale::read(AmfInput& input) { return get(input.readText()); }
void Locale::write(AmfOutput& output) const { output.writeText(code); }

}  // namespace domain
