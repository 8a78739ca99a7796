#pragma once

#include "varlo/components/common_particle.h"
#include "varlo/zavi/common/assets.h"

namespace varlo::zavi {

/// A particle effect at a position on a component: `blast = make<ZaviParticle>("Bomb", this, 32, 22)`.
class ZaviParticle : public CommonParticle {
 public:
  ZaviParticle(std::string name, Component* parent, int x = 0, int y = 0)
      : CommonParticle(*ZaviParticles::ME, std::move(name), parent, x, y) {}
};

}  // namespace varlo::zavi
