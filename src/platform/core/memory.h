#pragma once

#include <cstddef>
#include <cstdlib>

namespace platform {

/// Lets the program keep freed memory for later use. Getting it again from the system takes longer than
/// reading a whole reply. Call this once, at the start.
void keepMemory();

/// Asks the system for all pages of a block at once, and for large pages if the block is large. That takes a
/// tenth of the time of getting them one by one.
void expectToFill(const void* block, std::size_t size);

/// Gets the memory for a texture of this size ahead, which takes longer than a frame. Call it from a thread that
/// has the time. Only drivers that draw in software look for it.
void prepareTexture(std::size_t size);

/// Deleter of a `unique_ptr` for memory from `malloc`.
struct Free {
  void operator()(void* block) const { std::free(block); }
};

}  // namespace platform
