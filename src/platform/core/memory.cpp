#include "platform/core/memory.h"

#include <cstdint>

#include <malloc.h>
#include <sys/mman.h>

namespace platform {

void keepMemory() {
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
  // When blocks of 4 MB or more are freed, such as textures and archives, they go back to the system. The
  // program keeps only smaller ones.
  mallopt(M_MMAP_THRESHOLD, 4 << 20);
}

void expectToFill(const void* block, std::size_t size) {
  constexpr std::uintptr_t SMALL_PAGE = 4096, WORTH_A_CALL = 32 * SMALL_PAGE, LARGE_PAGE = 2 << 20;
  if (size < WORTH_A_CALL) return;
  auto start = reinterpret_cast<std::uintptr_t>(block) & ~(SMALL_PAGE - 1);
  auto* pages = reinterpret_cast<void*>(start);
  size += reinterpret_cast<std::uintptr_t>(block) - start;
  if (size >= LARGE_PAGE) madvise(pages, size, MADV_HUGEPAGE);
  madvise(pages, size, MADV_POPULATE_WRITE);
}

}  // namespace platform
