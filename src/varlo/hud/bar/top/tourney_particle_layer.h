#pragma once

#include <vector>

#include "varlo/components/hud_particle.h"

namespace varlo {

/// The effects for the start of a tournament: confetti and three fireworks. It disposes of itself.
class TourneyParticleLayer : public Component {
 public:
  void trigger();
  void dispose() override;

 protected:
  void draww() override;

 private:
  void stopAll();

  Ref<HudParticle> confetti_;
  std::vector<Ref<HudParticle>> fireworks_;
};

}  // namespace varlo
