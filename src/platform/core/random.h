#pragma once

#include <cstdint>
#include <random>
#include <span>
#include <string>

#include "platform/core/singleton.h"

namespace platform {

/// The program's random numbers. Tests set the seed.
class Random : public Object {
 public:
  static inline Singleton<Random> ME;

  Random();
  void seed(std::uint64_t seed) { engine_.seed(seed); }
  /// A random number from 0 up to but not including 1.
  virtual double next();
  /// A random number from 0 to count - 1. 0 when count is 0.
  int below(int count);

 private:
  std::mt19937_64 engine_;
};

/// Fills the buffer with bytes that cannot be guessed, for ids and keys.
void secureRandom(std::span<std::uint8_t> bytes);
std::string secureHex(int digits);

}  // namespace platform
