#pragma once

#include "varlo/assets/singles_hud_assets.h"
#include "varlo/components/common_particle.h"

namespace varlo {

/// An effect of the bar with many rooms, or of one of its screens.
class HudParticle : public CommonParticle {
 public:
  HudParticle(std::string name, Component* parent, int x = 0, int y = 0)
      : CommonParticle(*HudParticles::ME, std::move(name), parent, x, y) {}
};

/// An effect of the one room's footer.
class SinglesHudParticle : public CommonParticle {
 public:
  SinglesHudParticle(std::string name, Component* parent, int x = 0, int y = 0)
      : CommonParticle(*SinglesHudParticles::ME, std::move(name), parent, x, y) {}
};

}  // namespace varlo
