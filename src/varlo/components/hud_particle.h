#pragma once

#include "varlo/assets/singles_hud_assets.h"
#include "varlo/components/common_particle.h"

namespace varlo {

/// A particle effect of the HUD in the app with many rooms.
class HudParticle : public CommonParticle {
 public:
  HudParticle(std::string name, Component* parent, int x = 0, int y = 0)
      : CommonParticle(*HudParticles::ME, std::move(name), parent, x, y) {}
};

/// A particle effect of the footer in the program with one room.
class SinglesHudParticle : public CommonParticle {
 public:
  SinglesHudParticle(std::string name, Component* parent, int x = 0, int y = 0)
      : CommonParticle(*SinglesHudParticles::ME, std::move(name), parent, x, y) {}
};

}  // namespace varlo
