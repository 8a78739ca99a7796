/*
 * Turns the table of games into rows for GameCatalog and finds the game behind a handle, loading
 * the table if needed.
 */
#include "varlo/games/games.h"

namespace varlo {

void wakeupGames() {
  using enum GameFamily;
  using enum GameMark;
  static constexpr GameRow rows[] = {
#define GAME(name, family, mark, id, alias, shortName, longName, vtag, minimalCoinsToIterate, gameType, \
             higher)                                                                                    \
  {#name, family, mark, id, alias, shortName, longName, vtag, minimalCoinsToIterate, gameType, #higher},
      VARLO_GAMES(GAME)
#undef GAME
  };
  GameCatalog::ME->add(rows);
}

Ref<Gamee> GameHandle::get() const {
  if (!className_) return nullptr;
  if (auto known = GameCatalog::ME->ofClass(className_)) return known;
  // Reached only after a miss, so a handle used before the start-up still finds its game.
  wakeupGames();
  return GameCatalog::ME->ofClass(className_);
}

}  // namespace varlo
