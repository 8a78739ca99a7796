#pragma once

#include "host/desk.h"

namespace host {

/// The features of the host. Each has its own file, with `speak…` for defining its messages and `serve…` for
/// handling them. The features add their messages to the answer to a greeting in the order of this list. The
/// folder is compiled as one unit, so helpers and constants must be inside the feature's class. See `Desk`
/// for an example.
// clang-format off
#define HOST_FEATURES(FEATURE) \
  FEATURE(Session) \
  FEATURE(Money) \
  FEATURE(Zavi) \
  FEATURE(Texts) \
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
  FEATURE(TeamMissions) \
  FEATURE(Tourneys) \
  FEATURE(Live) \
  FEATURE(Chat) \
  FEATURE(Support)
// clang-format on

#define FEATURE(name)                  \
  void speak##name(Vocabulary& words); \
  void serve##name(Desk& desk);
HOST_FEATURES(FEATURE)
#undef FEATURE

/// How many percent of today's daily bonus are available by now, including what the player has collected
/// already. 0 when there is nothing new to collect.
int dailyBonusDue(Desk& desk, int player);

/// How many free coins the player gets at a time.
inline constexpr int BONUS_COINS = 500;

/// A language of the host.
struct Language {
  const char* code;       ///< locale of the texts
  const char* phoneCode;  ///< telephone code of the language's main country

  /// The locale of the language's group: "pt_BR" for Portuguese, and "en_US" for all other languages. The app
  /// knows only these two groups.
  const char* group() const;
};
/// Finds a language by its code, or by the device's language, or returns English.
const Language& languageOf(const std::string& code, const std::string& device);
/// The locales that have texts, separated by commas.
std::string spokenLocales();

}  // namespace host
