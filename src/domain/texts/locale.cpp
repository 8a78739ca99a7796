#include "domain/texts/locale.h"

#include <algorithm>
#include <array>

#include "platform/amf/amf.h"

namespace domain {

constinit const NumericFormat NumericFormat::COMMA_POINT{",", "."};
constinit const NumericFormat NumericFormat::POINT_COMMA{".", ","};
constinit const NumericFormat NumericFormat::SPACE_POINT{" ", "."};
constinit const NumericFormat NumericFormat::SPACE_COMMA{" ", ","};

namespace {

constexpr NumericFormat commaPoint{",", "."}, pointComma{".", ","}, spaceComma{" ", ","};

}  // namespace

#define LOCALE(code, ...) \
  constinit const Locale Locale::code { #code, __VA_ARGS__ }
LOCALE(en_US, "English", commaPoint, "MDY", "English", "English");
LOCALE(pt_BR, "Português Brasil", pointComma, "DMY", "Português", "Portuguese");
LOCALE(pt_PT, "Português Portugal", pointComma, "DMY", "Português Portugal", "Portugal", &Locale::pt_BR);
LOCALE(es_LA, "Español Américas", pointComma, "DMY", "Español", "Spanish");
LOCALE(es_ES, "Español España", pointComma, "DMY", "Español España", "Spanish", &Locale::es_LA);
LOCALE(es_CO, "Español Colombia", pointComma, "DMY", "Español Colombia", "Spanish", &Locale::es_LA);
LOCALE(es_AR, "Español Argentina", pointComma, "DMY", "Español Argentina", "Spanish", &Locale::es_LA);
LOCALE(fr_FR, "Français", spaceComma, "DMY", "Français", "French");
LOCALE(it_IT, "Italiano", pointComma, "DMY", "Italiano", "Italian");
LOCALE(de_DE, "Deutsch", spaceComma, "DMY", "Deutsch", "German");
LOCALE(da_DK, "Dansk", spaceComma, "DMY", "Dansk", "Danish");
LOCALE(fi_FI, "Suomi", spaceComma, "DMY", "Suomi", "Finnish");
LOCALE(sv_SE, "Svenska", spaceComma, "YMD", "Svenska", "Swedish");
LOCALE(nb_NO, "Norsk", pointComma, "DMY", "Norsk", "Norwegian");
LOCALE(tl_PH, "Filipino", commaPoint, "MDY", "Filipino", "Filipino");
LOCALE(tr_TR, "Türkçe", pointComma, "DMY", "Türkçe", "Turkish");
LOCALE(pl_PL, "Polski", spaceComma, "DMY", "Polski", "Polish");
LOCALE(ro_RO, "Română", pointComma, "DMY", "Română", "Romanian");
LOCALE(bg_BG, "Български", spaceComma, "DMY", "Български", "Bulgarian", nullptr, true);
LOCALE(cs_CZ, "Čeština", spaceComma, "DMY", "Čeština", "Czech");
LOCALE(hu_HU, "Magyar", spaceComma, "YMD", "Magyar", "Hungarian");
LOCALE(sk_SK, "Slovenčina", spaceComma, "DMY", "Slovenčina", "Slovak");
LOCALE(nl_NL, "Nederlands", spaceComma, "DMY", "Nederlands", "Dutch");
LOCALE(ru_RU, "Русский", spaceComma, "DMY", "Русский", "Russian", nullptr, true);
#undef LOCALE

namespace {

constexpr std::array all{&Locale::en_US, &Locale::pt_BR, &Locale::pt_PT, &Locale::es_LA, &Locale::es_ES,
                         &Locale::es_CO, &Locale::es_AR, &Locale::fr_FR, &Locale::it_IT, &Locale::de_DE,
                         &Locale::da_DK, &Locale::fi_FI, &Locale::sv_SE, &Locale::nb_NO, &Locale::tl_PH,
                         &Locale::tr_TR, &Locale::pl_PL, &Locale::ro_RO, &Locale::bg_BG, &Locale::cs_CZ,
                         &Locale::hu_HU, &Locale::sk_SK, &Locale::nl_NL, &Locale::ru_RU};

}  // namespace

const Locale* Locale::get(std::string_view code) {
  auto found = std::ranges::find(all, code, &Locale::code);
  return found == all.end() ? nullptr : *found;
}
const Locale* Locale::read(AmfInput& input) { return get(input.readText()); }
void Locale::write(AmfOutput& output) const { output.writeText(code); }

}  // namespace domain
