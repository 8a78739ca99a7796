#pragma once

#include <string>

#include "domain/texts/locale.h"
#include "platform/core/singleton.h"
#include "qorbin/props_controller.h"

namespace engine {
class Fields;
}

namespace domain {

class PrimaryScreen;

/// The languages of the game and of the player.
class LocaleManager : public Object {
 public:
  static inline Singleton<LocaleManager> ME;

  /// All languages, in the order in which they are shown.
  static const Locales& ALL();
  static Locales ALL_BASE();
  /// A copy of that list.
  static Locales retrieveLocales();
  /// The groups of languages. Every player belongs to one group, and can choose only its languages.
  static constexpr const Locale* GROUP_LOCALES[] = {&Locale::pt_BR, &Locale::en_US};
  /// The locale with that code, or null when the game does not have it.
  const Locale* resolve(std::string_view code) const;
  /// Reads or writes the languages in a message, such as "en_US". Languages that the game does not know are
  /// left out.
  void list(Fields& f, const char* name, Locales& locales) const;

  /// The player's country, from the server or else from the device.
  std::string country() const;
  void country(std::string country) { overridenCountry_ = std::move(country); }

  /// The language of the player's texts. Null when it is unknown.
  const Locale* locale() const;
  std::string localeCode() const;
  /// Chooses the player's language from the next start on. Until its texts are loaded, numbers and dates keep
  /// the format that belongs to the present ones.
  void choose(const Locale& locale);
  void textsLoaded() { shown_ = nullptr; }
  /// The language of the texts that are loaded now.
  const Locale& shown() const;
  /// The languages that this player may choose.
  Locales retrieveAvailableLocales() const;

  /// The announcer's language in the given room, or in the open one.
  const Locale& resolveVoiceLocale(const PrimaryScreen* screen = nullptr) const;
  const Locale& resolveGangLocale() const;

 private:
  std::string overridenCountry_;
  const Locale* shown_ = nullptr;  ///< null while the player sees the language that he has chosen
};
using VarloLocaleManager = LocaleManager;

/// The formats of numbers and dates in the player's country.
class MorveskPropsController : public PropsController {
 public:
  std::string getShortDateFormat() const override;
  std::string getThousandSeparator() const override;
  std::string getDecimalSeparator() const override;
  std::string resolveUrl(std::string_view url) const override;
};

}  // namespace domain
