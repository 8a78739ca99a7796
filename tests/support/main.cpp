#include <cstdlib>

#include <gtest/gtest.h>

#include "platform/core/memory.h"

#ifdef __SANITIZE_ADDRESS__
/// The sanitizer gets every large block of memory directly from the system. Ask for all pages of the block at
/// once, because getting them one by one would slow down the tests.
extern "C" void __sanitizer_malloc_hook(const void* block, std::size_t size) {
  platform::expectToFill(block, size);
}
#endif

int main(int argc, char** argv) {
  // The tests run in English and in UTC, and know no installed fonts, whatever the computer has.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG", "LANGUAGE"}) unsetenv(name);
  setenv("TZ", "UTC", 1);
  setenv("FONTCONFIG_FILE", SOURCE_DIR "/tests/support/no_fonts.conf", 1);
  // to see the tests' screenshots in Portuguese, set the environment variable SPEAK=pt_BR
  if (const char* other = std::getenv("SPEAK")) setenv("LANG", other, 1);

  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
