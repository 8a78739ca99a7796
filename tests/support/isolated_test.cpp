/*
 * Makes a fresh folder in the system's temporary directory, and later deletes it with its
 * contents, ignoring errors.
 */
#include "support/isolated_test.h"

#include <cstdlib>

TestFolders::TestFolders() {
  std::string name = (std::filesystem::temp_directory_path() / "game-test-XXXXXX").string();
  if (!mkdtemp(name.data())) throw platform::Error("no folder for a test");
  storage = name;
  install = SOURCE_DIR "/build/content/install";
}

TestFolders::~TestFolders() {
  std::error_code none;
  std::filesystem::remove_all(storage, none);
}
