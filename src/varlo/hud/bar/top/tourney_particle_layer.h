#pragma once

#include <vector>

#include "varlo/components/hud_particle.h"

namespace varlo {

/// Confetti from under the bar and three fireworks: a tournament starts. It disposes of itself.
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
