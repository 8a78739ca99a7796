#pragma once

#include "varlo/base.h"
#include "view/assets/embed_class.h"

namespace varlo {

// Lists of the pictures, particle effects and 3D animations that ship with the program.

extern const EmbedClass CommonAssetEmbeds;
extern const EmbedClass CommonParticlesEmbeds;
extern const EmbedClass HudParticlesEmbeds;
extern const EmbedClass SinglesHudParticlesEmbeds;
extern const EmbedClass Particle3DAssetEmbeds;

}  // namespace varlo
