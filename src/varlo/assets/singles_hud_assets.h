#pragma once

#include "varlo/base.h"
#include "view/assets/assets.h"
#include "view/particles/particles.h"

namespace varlo {

/// Pictures of bar, footer, settings and store in the program with one room.
class SinglesHudAssets : public Assets {
 public:
  static inline Singleton<SinglesHudAssets> ME;
  SinglesHudAssets() : Assets("singlesHudAssets") {}
};

/// Particle effects of the footer in the program with one room.
class SinglesHudParticles : public Particles {
 public:
  static inline Singleton<SinglesHudParticles> ME;
};

}  // namespace varlo
