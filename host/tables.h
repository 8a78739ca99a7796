#pragma once

#include <string>

#include "host/wire/message.h"

namespace host {

// What the servers know by heart.

/// A language of the game.
struct Language {
  const char* code;
  const char* phoneCode;  ///< of the telephones where it is spoken most
};
/// By its code, else by the first letters of what the device speaks, else English.
const Language& languageOf(const std::string& code, const std::string& device);
/// The texts that are not the program's own English ones, as pairs.
Value::List textsOf(const Language& language);

/// What a level takes and gives, and what the free coins are worth, as pairs.
Value::List tuning();
inline constexpr int BONUS_COINS = 100;

/// How the room steers its rounds. The other rooms keep still.
void steer(Message& rooms);

/// Our games with one room, with what a program must know of its own store.
Value::List gamesOf(const Vocabulary& words);
inline constexpr double LATEST_CLIENT = 21.029;

/// What the store of the room sells.
Value::List productsOf(const Vocabulary& words);

}  // namespace host
