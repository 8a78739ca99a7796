#include "varlo/zavi/kart/kart_race.h"

namespace varlo::zavi {

void KartRace::activate(Callback<> endCallback) {
  active = true;
  delayCall2(std::move(endCallback), 2);
}

void KartRace::deactivate() { active = false; }

}  // namespace varlo::zavi
