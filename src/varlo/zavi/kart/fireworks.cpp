#include "varlo/zavi/kart/fireworks.h"

#include "platform/core/random.h"
#include "varlo/zavi/common/particle.h"

namespace varlo::zavi {

void Fireworks::start() { delayCall("launch", juggler->repeatCall({this, &Fireworks::launch}, 0.3)); }

void Fireworks::clear() {
  cease();
  burning_.clear();
}

void Fireworks::launch() {
  std::erase_if(burning_, [](const auto& firework) { return !firework->particle(); });
  int x = int(area_.x) + Random::ME->below(int(area_.width));
  int y = int(area_.y) + Random::ME->below(int(area_.height));
  burning_.emplace_back(make<ZaviParticle>("fogos", this, x, y))->start(0.3);
}

}  // namespace varlo::zavi
