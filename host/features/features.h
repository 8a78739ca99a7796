#pragma once

#include "host/desk.h"

namespace host {

/// The features of the host, one file each. `speak…` names its messages, `serve…` answers them. The answer to a
/// hello is put together in this order.
#define HOST_FEATURES(FEATURE) \
  FEATURE(Session)             \
  FEATURE(Money) FEATURE(Zavi) FEATURE(Texts) FEATURE(Rewards) FEATURE(Store) FEATURE(Reports)

#define FEATURE(name)                  \
  void speak##name(Vocabulary& words); \
  void serve##name(Desk& desk);
HOST_FEATURES(FEATURE)
#undef FEATURE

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
