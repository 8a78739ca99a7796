#include <cstdlib>

#include <gtest/gtest.h>

#include "platform/core/memory.h"

#ifdef __SANITIZE_ADDRESS__
/// The sanitizer gets every large block anew from the system, also those of the graphics driver.
extern "C" void __sanitizer_malloc_hook(const void* block, std::size_t size) {
  platform::expectToFill(block, size);
}
#endif

int main(int argc, char** argv) {
  // Whoever runs the tests, the device speaks English and stands at Greenwich.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG", "LANGUAGE"}) unsetenv(name);
  setenv("TZ", "UTC", 1);
  if (const char* other = std::getenv("SPEAK")) setenv("LANG", other, 1);  // to look at its pictures

  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
