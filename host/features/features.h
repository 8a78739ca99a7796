#pragma once

#include "host/backend.h"

namespace host {

/// The features of the host. Each has its own file, with `define…` for defining its messages and `serve…` for
/// handling them. The features add their messages to the answer to a greeting in the order of this list. So
/// `Texts` notes the player's language before `Session` tells his name, which for a guest is a word of that
/// language. The folder is compiled as one unit, so helpers and constants must be inside the feature's class.
/// See `Backend` for an example.
// clang-format off
#define HOST_FEATURES(FEATURE) \
  FEATURE(Money) \
  FEATURE(Zavi) \
  FEATURE(Texts) \
  FEATURE(Session) \
  FEATURE(SinglesRewards) \
  FEATURE(SinglesStore) \
  FEATURE(Reports) \
  FEATURE(Accounts) \
  FEATURE(Codes) \
  FEATURE(Levels) \
  FEATURE(LatePrizes) \
  FEATURE(Vip) \
  FEATURE(Store) \
  FEATURE(Offers) \
  FEATURE(Rewards) \
  FEATURE(Inbox) \
  FEATURE(Missions) \
  FEATURE(Marathons) \
  FEATURE(Jamborees) \
  FEATURE(Tourneys) \
  FEATURE(Live) \
  FEATURE(Chat) \
  FEATURE(Support)
// clang-format on

#define FEATURE(name)                        \
  void define##name(MessageTypes& messages); \
  void serve##name(Backend& backend);
HOST_FEATURES(FEATURE)
#undef FEATURE

/// Returns 0 when there is nothing to collect of the player's daily bonus. Otherwise a number that changes with
/// each further part, and each day.
std::int64_t dailyBonusDue(Backend& backend, int player);
/// Adds the state of the player's daily bonus to the answer.
void tellDailyBonus(Backend& backend, int player, Reply& reply);

/// The number of free coins that the player can collect every few minutes in the program with one room.
inline constexpr int BONUS_COINS = 500;

/// A language of the host.
struct Language {
  const char* code;       ///< locale of the texts
  const char* phoneCode;  ///< telephone code of the language's main country

  /// The app divides players into two groups by their language: "pt_BR" for Portuguese, and "en_US" for all
  /// other languages.
  const char* group() const;
};
/// Returns the language of a locale such as "de_DE". If the game has no texts in that language, returns the
/// device's language, or else English.
const Language& languageOf(const std::string& code, const std::string& device);
/// The locales that have texts, separated by commas.
std::string spokenLocales();

}  // namespace host
