#pragma once

#include "varlo/base.h"
#include "view/assets/embed_class.h"

namespace varlo {

// What ships with the program, by the names under which the packs ask for it.

extern const EmbedClass CommonAssetEmbeds;
extern const EmbedClass CommonParticlesEmbeds;
extern const EmbedClass HudParticlesEmbeds;
extern const EmbedClass SinglesHudParticlesEmbeds;
extern const EmbedClass Particle3DAssetEmbeds;

}  // namespace varlo
