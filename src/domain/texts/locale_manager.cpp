/*
 * Decides in which language the player reads and hears the game, and how numbers and dates look.
 * The player's choice is kept in PlayerInfo. From choose() until textsLoaded(), shown_ takes
 * precedence over it, so the formats change together with the loaded texts. The announcer's voice
 * is worked out separately, from the player's group, his language and the room. Locales are
 * compared by address, and resolve() turns a code into such an address.
 */
#include "domain/texts/locale_manager.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "engine/data/fields.h"
#include "platform/device/device_info.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace domain {

namespace {

bool isOneOf(const auto& value, std::initializer_list<std::decay_t<decltype(value)>> values) {
  return std::ranges::find(values, value) != values.end();
}

const Locale& translationOf(const PlayerInfo& player) {
  return player.translationLocale ? *player.translationLocale : Locale::en_US;
}

const NumericFormat& numericFormat() {
  const auto& player = *PlayerInfo::ME;
  const auto& translation = LocaleManager::ME->shown();
  std::string_view country = player.country;
  // This case must come before the next list, which also contains CA. A player in Canada who sees
  // fr_FR gets 1 234,5 and any other player there gets 1 234.5.
  if (country == "CA" && &translation == &Locale::fr_FR) return NumericFormat::SPACE_COMMA;
  if (isOneOf(country, {"CH", "LI", "CN", "LK", "AU", "CA"})) return NumericFormat::SPACE_POINT;
  if (isOneOf(country, {"DO", "SV", "GT", "HN", "MX", "NI", "PA", "PR", "PE"})) {
    return NumericFormat::COMMA_POINT;
  }
  if (isOneOf(country, {"SI", "GR", "ID", "TR", "MA", "VN"})) return NumericFormat::POINT_COMMA;
  if (isOneOf(country,
              {"AL", "BE", "BA", "HR", "CZ", "EE", "HU", "KO", "RS", "SK", "ZA", "UK", "RU", "KZ", "CR"})) {
    return NumericFormat::SPACE_COMMA;
  }
  // A country in none of the lists, or an empty one, leaves the choice to the language of the
  // loaded texts.
  return translation.defaultNumericFormat;
}

}  // namespace

Locales LocaleManager::retrieveLocales() {
  // Locale also declares cs_CZ, hu_HU and sk_SK. They are not offered here, so resolve() does not
  // find them.
  return {&Locale::en_US, &Locale::pt_BR, &Locale::pt_PT, &Locale::es_LA, &Locale::es_ES, &Locale::es_CO,
          &Locale::es_AR, &Locale::it_IT, &Locale::fr_FR, &Locale::nb_NO, &Locale::de_DE, &Locale::da_DK,
          &Locale::pl_PL, &Locale::sv_SE, &Locale::bg_BG, &Locale::ro_RO, &Locale::nl_NL, &Locale::fi_FI,
          &Locale::tl_PH, &Locale::tr_TR, &Locale::ru_RU};
}

const Locales& LocaleManager::ALL() {
  static const Locales offered = retrieveLocales();
  return offered;
}

Locales LocaleManager::ALL_BASE() {
  Locales roots = ALL();
  std::erase_if(roots, [](const Locale* locale) { return !locale->base(); });
  return roots;
}

const Locale* LocaleManager::resolve(std::string_view code) const {
  // Both calls of ALL() return the same static list. The iterators could not be compared if each
  // call built a new one.
  auto found = std::ranges::find(ALL(), code, &Locale::code);
  return found == ALL().end() ? nullptr : *found;
}

void LocaleManager::list(Fields& f, const char* name, Locales& locales) const {
  std::vector<std::string> codes;
  for (const auto* locale : locales) {
    if (locale) codes.emplace_back(locale->code);
  }
  f.texts(name, codes);
  if (!f.reading()) return;
  locales.clear();
  for (const auto& code : codes) {
    if (const auto* locale = resolve(code)) {
      locales.push_back(locale);
    } else {
      Utils::log("loc null for " + code);
    }
  }
}

std::string LocaleManager::country() const {
  if (!overridenCountry_.empty()) return overridenCountry_;
  std::string id = DeviceInfo::ME->locale();
  // "pt-BR" gives "BR", and an id without a dash gives an empty country.
  auto dash = id.find('-');
  return dash == std::string::npos ? "" : id.substr(dash + 1);
}

// Tries the player's own choice, then the first cached language of the platform. Later cached ones
// are not tried. Unlike shown(), this does not fall back to en_US, so callers must expect null.
const Locale* LocaleManager::locale() const {
  if (const auto* own = PlayerInfo::ME->translationLocale) return own;
  if (auto* services = MorveskContext::ME->platformServices()) {
    auto cached = services->getCachedLocales();
    if (const auto* locale = cached.empty() ? nullptr : resolve(cached[0])) return locale;
  }
  Utils::log("NULL LOCALE CANNOT RESOLVE");
  return nullptr;
}

std::string LocaleManager::localeCode() const {
  const auto* own = locale();
  return own ? std::string(own->code) : "";
}

void LocaleManager::choose(const Locale& locale) {
  // This must come before the assignment below, or shown() would already return the new language.
  // A second choice before textsLoaded() changes nothing here: with en_US loaded, choosing fr_FR
  // and then it_IT leaves shown_ at en_US.
  shown_ = &shown();
  PlayerInfo::ME->translationLocale = &locale;
}

const Locale& LocaleManager::shown() const { return shown_ ? *shown_ : translationOf(*PlayerInfo::ME); }

Locales LocaleManager::retrieveAvailableLocales() const {
  const auto* group = PlayerInfo::ME->groupLocale;
  if (group != &Locale::pt_BR && group != &Locale::en_US) throw MorveskError("no locales for this group");
  Locales available = retrieveLocales();
  std::erase_if(available, [&](const Locale* locale) {
    // Drops a locale when just one of the two tests holds. The group pt_BR keeps the locales whose
    // base is pt_BR, and the group en_US keeps the others.
    return (&locale->baseLocale() == &Locale::pt_BR) != (group == &Locale::pt_BR);
  });
  return available;
}

const Locale& LocaleManager::resolveVoiceLocale(const PrimaryScreen* screen) const {
  auto* navigator = MorveskContext::ME->navigator();
  const auto* open = navigator ? navigator->primary() : nullptr;
  // The announcer keeps the language whose sounds the open room has loaded. A new language applies from the
  // next visit on.
  if (!screen && open && open->loadedVoice) return *open->loadedVoice;
  const auto& player = *PlayerInfo::ME;
  const Locale* voice = &Locale::en_US;
  if (player.groupLocale == &Locale::pt_BR) {
    voice = &Locale::pt_BR;
  } else if (player.groupLocale == &Locale::en_US) {
    // A regional variant counts as its base: es_AR becomes es_LA, which is in the list. A base
    // outside the list leaves the voice at en_US.
    const Locale* spoken = &translationOf(player).baseLocale();
    if (isOneOf(spoken, {&Locale::es_LA, &Locale::fr_FR, &Locale::it_IT, &Locale::de_DE})) voice = spoken;
  }
  if (!screen) screen = open;
  // Without a given or an open room, the voice is returned unchecked. A room that rejects it gets
  // en_US, even for the group pt_BR.
  return screen && !screen->checkVoiceLocale(*voice) ? Locale::en_US : *voice;
}

const Locale& LocaleManager::resolveGangLocale() const {
  const auto& player = *PlayerInfo::ME;
  bool german = player.groupLocale == &Locale::en_US && player.translationLocale == &Locale::de_DE;
  return german ? Locale::en_US : resolveVoiceLocale();
}

// Look the formats up for each number and date. If they were stored at the start, they would be wrong,
// because the player's country and language become known only after the first numbers are shown.
std::string MorveskPropsController::getShortDateFormat() const {
  // The date order depends on the language alone, while the separators can also depend on the
  // country.
  return std::string(LocaleManager::ME->shown().shortDateFormat);
}
std::string MorveskPropsController::getThousandSeparator() const {
  return std::string(numericFormat().thousandSeparator);
}
std::string MorveskPropsController::getDecimalSeparator() const {
  return std::string(numericFormat().decimalSeparator);
}
std::string MorveskPropsController::resolveUrl(std::string_view url) const {
  return (Utils::props().asBooleanOrFalse("secure") ? "https://" : "http://") + std::string(url);
}

}  // namespace domain
