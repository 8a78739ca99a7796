#pragma once

#include <cstddef>

#include <malloc.h>

extern "C" std::size_t __sanitizer_get_current_allocated_bytes();

/// The memory that the program uses, in bytes.
inline std::size_t memoryInUse() {
#ifdef __SANITIZE_ADDRESS__
  return __sanitizer_get_current_allocated_bytes();
#else
  return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}
