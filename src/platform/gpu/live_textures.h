#pragma once

#include <vector>

namespace platform {

class GpuTexture;

/// Every picture that should be on the card: after a loss of the context they all come back.
std::vector<GpuTexture*>& liveTextures();

}  // namespace platform
