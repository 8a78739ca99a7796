#include <cstdlib>

#include <gtest/gtest.h>

int main(int argc, char** argv) {
  // Whoever runs the tests, the device speaks English and stands at Greenwich.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG", "LANGUAGE"}) unsetenv(name);
  setenv("TZ", "UTC", 1);

  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
