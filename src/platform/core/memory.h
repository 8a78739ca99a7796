#pragma once

#include <cstddef>
#include <cstdlib>

namespace platform {

/// Memory that the program lets go of stays with it: to get it anew from the system, page by page, takes longer
/// than reading a whole reply. To be called once, at the start.
void keepMemory();

/// A block that is about to be filled comes at once, and a large one in large pages: a tenth of the time that it takes
/// page by page.
void expectToFill(const void* block, std::size_t size);

/// For a `unique_ptr` to memory of `malloc` and its kin.
struct Free {
  void operator()(void* block) const { std::free(block); }
};

}  // namespace platform
