#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "platform/files/file.h"

/// A whole file, as bytes; fails the test when it is not there.
inline std::vector<std::uint8_t> readFile(const std::string& path) {
  platform::File file(path);
  EXPECT_TRUE(file.exists()) << path;
  return file.exists() ? file.read() : platform::Bytes();
}

/// A file of tests/data.
inline std::vector<std::uint8_t> readTestFile(const std::string& name) {
  return readFile(SOURCE_DIR "/tests/data/" + name);
}
