#include "varlo/navigation/screens.h"

#include "qorbin/log/errors.h"

namespace varlo {

Screens::Screens() {
  for (auto* notice : {&FATAL_ERROR, &DUPLICATE_LOGIN, &MAINTENANCE, &BLOCKED}) notice->blocking = true;
  for (auto* page : {&SHOP, &SETTINGS}) page->openToOutside = true;
  VARLO_AD.openToOutside = true;
}

PrimaryScreen& Screens::resolvePrimaryScreen(const Gamee& game) const {
  for (auto* screen : PRIMARY_GAMES) {
    if (screen->gamee == &game) return *screen;
  }
  throw MorveskError("unexpected game: " + std::string(game.row().className) + "[]");
}

}  // namespace varlo
