#pragma once

#include <fstream>
#include <iterator>
#include <string>
#include <vector>

#include <gtest/gtest.h>

/// A whole file, as bytes; fails the test when it is not there.
inline std::vector<std::uint8_t> readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  EXPECT_TRUE(file) << path;
  return {std::istreambuf_iterator<char>(file), {}};
}

/// A file of tests/data.
inline std::vector<std::uint8_t> readTestFile(const std::string& name) {
  return readFile(SOURCE_DIR "/tests/data/" + name);
}
