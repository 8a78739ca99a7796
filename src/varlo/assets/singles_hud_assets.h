#pragma once

#include "varlo/base.h"
#include "view/assets/assets.h"
#include "view/particles/particles.h"

namespace varlo {

/// The pictures of the one room's bar, footer, settings and store.
class SinglesHudAssets : public Assets {
 public:
  static inline One<SinglesHudAssets> ME;
  SinglesHudAssets() : Assets("singlesHudAssets") {}
};

/// The effects of its footer.
class SinglesHudParticles : public Particles {
 public:
  static inline One<SinglesHudParticles> ME;
};

}  // namespace varlo
