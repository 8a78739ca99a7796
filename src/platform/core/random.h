#pragma once

#include <cstdint>
#include <random>
#include <span>
#include <string>

#include "platform/core/one.h"

namespace platform {

/// Where chance comes from. Tests seed it.
class Random : public Object {
 public:
  static inline One<Random> ME;

  Random();
  void seed(std::uint64_t seed) { engine_.seed(seed); }
  /// Uniform in [0, 1).
  virtual double next();
  /// Uniform in 0 to count - 1; 0 when there is nothing to choose from.
  int below(int count);

 private:
  std::mt19937_64 engine_;
};

/// Bytes that nobody can guess, for ids and keys.
void secureRandom(std::span<std::uint8_t> bytes);
std::string secureHex(int digits);

}  // namespace platform
