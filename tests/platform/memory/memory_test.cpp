// A program of its own, without sanitizers. They have their own memory, so the function that replaces the
// system's is left out when they are on.
#include "platform/core/memory.h"

#include <cerrno>
#include <cstdint>
#include <set>

#include <gtest/gtest.h>
#include <malloc.h>

namespace platform {
namespace {

constexpr std::size_t LARGE_PAGE = 2 << 20;

TEST(MemoryTest, BlocksAreAlignedLargeEnoughAndNobodyElses) {
  for (std::size_t size : {std::size_t{1}, LARGE_PAGE - 1, LARGE_PAGE, 5 * LARGE_PAGE + 1}) {
    for (std::size_t alignment : {sizeof(void*), std::size_t{4096}, 2 * LARGE_PAGE}) {
      bool large = size >= LARGE_PAGE && alignment <= LARGE_PAGE;
      std::set<void*> blocks;
      prepareTexture(size);
      for (std::size_t count = 1; count <= 3; ++count) {  // at most the first of them was prepared
        void* block = nullptr;
        ASSERT_EQ(posix_memalign(&block, alignment, size), 0);
        EXPECT_EQ(reinterpret_cast<std::uintptr_t>(block) % (large ? LARGE_PAGE : alignment), 0)
            << size << " " << alignment;
        EXPECT_GE(malloc_usable_size(block), size);
        blocks.insert(block);
        EXPECT_EQ(blocks.size(), count);
      }
      for (void* block : blocks) std::free(block);
    }
  }
}

TEST(MemoryTest, RefusesWhatTheSystemRefuses) {
  void* block = nullptr;
  for (std::size_t alignment : {0, 4, 24})
    EXPECT_EQ(posix_memalign(&block, alignment, 100), EINVAL) << alignment;
  for (std::size_t size : {SIZE_MAX / 2, SIZE_MAX - 100})
    EXPECT_EQ(posix_memalign(&block, 64, size), ENOMEM) << size;
  EXPECT_EQ(block, nullptr);
}

}  // namespace
}  // namespace platform
