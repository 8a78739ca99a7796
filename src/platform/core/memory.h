#pragma once

namespace platform {

/// Memory that the program lets go of stays with it: to get it anew from the system, page by page, takes longer
/// than reading a whole reply. To be called once, at the start.
void keepMemory();

}  // namespace platform
