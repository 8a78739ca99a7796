#pragma once

#include "host/desk.h"

namespace host {

/// The features of the host, one file each. `speak…` names its messages, `serve…` answers them. The answer to a
/// hello is put together in this order. The folder is compiled as one unit, so a feature keeps its helpers and
/// constants inside its class; `Desk` shows how one is written.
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

/// The part of the day's bonus, in percent, up to which a player could collect now; 0 while nothing new is ready.
int dailyBonusDue(Desk& desk, int player);

/// What the free coins are worth.
inline constexpr int BONUS_COINS = 500;

/// What the host knows of a player's language.
struct Language {
  const char* code;       ///< of the texts that he gets
  const char* phoneCode;  ///< of the telephones where it is spoken most
};
/// By its code, else by the first letters of what the device speaks, else English.
const Language& languageOf(const std::string& code, const std::string& device);

}  // namespace host
