#include "platform/core/memory.h"

#include <malloc.h>

namespace platform {

void keepMemory() {
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
  mallopt(M_MMAP_THRESHOLD, 4 << 20);  // textures and archives still go back
}

}  // namespace platform
