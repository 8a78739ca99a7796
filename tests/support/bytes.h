/*
 * Turns bytes into spaced hexadecimal text and back, so that tests can write and compare binary
 * data as strings.
 */
#pragma once

#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <span>
#include <string>
#include <vector>

/// Bytes as hexadecimal text: "0a 07 ff".
inline std::string hex(std::span<const std::uint8_t> bytes) {
  std::string text;
  char digits[4];
  for (std::uint8_t byte : bytes) {
    std::snprintf(digits, sizeof digits, "%02x", byte);
    text += (text.empty() ? "" : " ") + std::string(digits);
  }
  return text;
}

inline std::vector<std::uint8_t> unhex(const std::string& text) {
  std::vector<std::uint8_t> bytes;
  for (const char* at = text.c_str(); *at;) {
    char* end = nullptr;
    unsigned long byte = std::strtoul(at, &end, 16);
    // Where no further number follows, as after trailing spaces, strtoul does not advance, and the
    // loop would never end.
    if (end == at) break;
    bytes.push_back(static_cast<std::uint8_t>(byte));
    at = end;
  }
  return bytes;
}
