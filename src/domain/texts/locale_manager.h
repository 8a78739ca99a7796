#pragma once

#include <string>

#include "domain/texts/locale.h"
#include "platform/core/one.h"
#include "qorbin/props_controller.h"

namespace engine {
class Fields;
}

namespace domain {

class PrimaryScreen;

/// The languages that this game offers, and the ones of its player.
class LocaleManager : public Object {
 public:
  static inline One<LocaleManager> ME;

  /// All that are offered, in their order.
  static const Locales& ALL();
  static Locales ALL_BASE();
  /// The same in a list of the caller's own.
  static Locales retrieveLocales();
  /// Each player belongs to one of these; it decides which languages are on offer.
  static constexpr const Locale* GROUP_LOCALES[] = {&Locale::pt_BR, &Locale::en_US};
  /// The locale of a code, or null when it is not offered.
  const Locale* resolve(std::string_view code) const;
  /// A list of codes. An unknown one is logged and left out.
  void list(Fields& f, const char* name, Locales& locales) const;

  /// The country where the player is: as the server sees it, else as the device says.
  std::string country() const;
  void country(std::string country) { overridenCountry_ = std::move(country); }

  /// The language of the player's texts; null when nothing tells it.
  const Locale* locale() const;
  std::string localeCode() const;
  /// Those that this player may choose.
  Locales retrieveAvailableLocales() const;

  /// The language of a room's announcer: of the given screen, else of the one on show.
  const Locale& resolveVoiceLocale(const PrimaryScreen* screen = nullptr) const;
  const Locale& resolveGangLocale() const;

 private:
  std::string overridenCountry_;
};
using VarloLocaleManager = LocaleManager;

/// Numbers, dates and addresses as the player's country has them.
class MorveskPropsController : public PropsController {
 public:
  std::string getShortDateFormat() const override;
  std::string getThousandSeparator() const override;
  std::string getDecimalSeparator() const override;
  std::string resolveUrl(std::string_view url) const override;
};

}  // namespace domain
