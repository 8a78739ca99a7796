/*
 * Finds a game's room by comparing addresses, so an equal copy of the `Gamee` would throw.
 */
#include "varlo/navigation/screens.h"

#include "qorbin/log/errors.h"

namespace varlo {

PrimaryScreen& Screens::resolvePrimaryScreen(const Gamee& game) const {
  for (auto* screen : PRIMARY_GAMES) {
    if (screen->gamee == &game) return *screen;
  }
  throw MorveskError("unexpected game: " + std::string(game.row().className) + "[]");
}

}  // namespace varlo
