#include "platform/core/memory.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cerrno>
#include <cstdint>
#include <mutex>
#include <utility>

#include <malloc.h>
#include <sys/mman.h>

namespace platform {

namespace {

constexpr std::size_t SMALL_PAGE = 4096, LARGE_PAGE = 2 << 20;

/// A block of whole large pages, or null. Its size is rounded up.
void* largeBlock(std::size_t& size) {
  size = (size + LARGE_PAGE - 1) & ~(LARGE_PAGE - 1);
  void* block = memalign(LARGE_PAGE, size);
  if (block) expectToFill(block, size);
  return block;
}

/// The blocks that wait for the driver.
class Prepared {
 public:
  void add(void* block, std::size_t size) {
    std::lock_guard lock(mutex_);
    auto& place = blocks_[next_++ % blocks_.size()];
    std::free(place.start);  // nobody has asked for it
    place = {block, size};
  }
  void* take(std::size_t size) {
    std::lock_guard lock(mutex_);
    for (auto& block : blocks_) {
      bool fits = block.size >= size && block.size < size + 2 * LARGE_PAGE;
      if (fits) return std::exchange(block, {}).start;
    }
    return nullptr;
  }

 private:
  struct Block {
    void* start = nullptr;
    std::size_t size = 0;
  };
  std::mutex mutex_;
  std::array<Block, 4> blocks_;
  std::size_t next_ = 0;
};
constinit Prepared prepared;

}  // namespace

void keepMemory() {
  mallopt(M_TRIM_THRESHOLD, 64 << 20);
  // When blocks of 4 MB or more are freed, such as textures and archives, they go back to the system. The
  // program keeps only smaller ones.
  mallopt(M_MMAP_THRESHOLD, 4 << 20);
}

void expectToFill(const void* block, std::size_t size) {
  constexpr std::size_t WORTH_A_CALL = 32 * SMALL_PAGE;
  if (size < WORTH_A_CALL) return;
  auto start = reinterpret_cast<std::uintptr_t>(block) & ~(SMALL_PAGE - 1);
  auto* pages = reinterpret_cast<char*>(start);
  size += reinterpret_cast<std::uintptr_t>(block) - start;
  if (size >= LARGE_PAGE) madvise(pages, size, MADV_HUGEPAGE);
  // In pieces, because other threads that need memory wait until the system has given each.
  for (std::size_t done = 0; done < size; done += LARGE_PAGE)
    madvise(pages + done, std::min(LARGE_PAGE, size - done), MADV_POPULATE_WRITE);
}

void prepareTexture(std::size_t size) {
  size += size / 64;  // drivers leave gaps between the rows
  if (void* block = largeBlock(size)) prepared.add(block, size);
}

}  // namespace platform

#ifndef __SANITIZE_ADDRESS__

/// Replaces the function of the system's library, because drivers that draw in software take the memory for
/// their textures here. They clear it at once, and the game would stand still while it gets thousands of small
/// pages.
extern "C" int posix_memalign(void** block, std::size_t alignment, std::size_t size) noexcept {
  using namespace platform;
  if (!std::has_single_bit(alignment) || alignment % sizeof(void*) != 0) return EINVAL;
  if (size > PTRDIFF_MAX) return ENOMEM;  // rounding it up could overflow
  void* found = nullptr;
  if (size < LARGE_PAGE || alignment > LARGE_PAGE) {
    found = memalign(alignment, size);
  } else {
    found = prepared.take(size);
    if (!found) found = largeBlock(size);
  }
  if (!found) return ENOMEM;
  *block = found;
  return 0;
}

#endif
