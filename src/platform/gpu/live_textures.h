#pragma once

#include <vector>

namespace platform {

class GpuTexture;

/// All textures that must be restored after the graphics context was lost.
std::vector<GpuTexture*>& liveTextures();

}  // namespace platform
