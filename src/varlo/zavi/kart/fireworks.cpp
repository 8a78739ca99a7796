/*
 * Launches a firework at a random place every 0.3 seconds, from `start` until `cease` or `clear`.
 */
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
  // Forgets the fireworks without a particle system, so that the list does not grow with each
  // launch.
  std::erase_if(burning_, [](const auto& firework) { return !firework->particle(); });
  int x = int(area_.x) + Random::ME->below(int(area_.width));
  int y = int(area_.y) + Random::ME->below(int(area_.height));
  auto& firework = *burning_.emplace_back(make<ZaviParticle>("fogos", this, x, y));
  firework.start(0.3);
  static constexpr std::uint32_t COLORS[] = {0xFFFFC52E, 0xFFFF4A3A, 0xFF5BE36A, 0xFFFF7AD9, 0xFFFF9A2E};
  // The counter goes round the five colours, so the sixth firework has the first colour again.
  if (firework.particle()) firework.particle()->values.startColor = COLORS[launched_++ % std::size(COLORS)];
}

}  // namespace varlo::zavi
