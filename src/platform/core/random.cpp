/*
 * Provides two separate sources: a seeded engine for repeatable play, and libsodium for ids and
 * keys. They meet only in the constructor, which draws its first seed from libsodium.
 */
#include "platform/core/random.h"

#include <algorithm>

#include <sodium.h>

namespace platform {

Random::Random() {
  std::uint64_t seed = 0;
  secureRandom({reinterpret_cast<std::uint8_t*>(&seed), sizeof seed});
  engine_.seed(seed);
}

// Keeps the upper 53 bits, as many as a double holds exactly.
double Random::next() { return static_cast<double>(engine_() >> 11) * 0x1p-53; }

int Random::below(int count) {
  // `next` is virtual, so `min` keeps the range even if an override returns 1.
  return count <= 0 ? 0 : std::min(count - 1, static_cast<int>(next() * count));
}

void secureRandom(std::span<std::uint8_t> bytes) {
  if (sodium_init() < 0) throw Error("no secure source of chance");
  randombytes_buf(bytes.data(), bytes.size());
}

std::string secureHex(int digits) {
  std::string bytes(static_cast<std::size_t>(digits + 1) / 2, 0);
  secureRandom({reinterpret_cast<std::uint8_t*>(bytes.data()), bytes.size()});
  // One character more for the null that `sodium_bin2hex` writes.
  std::string text(bytes.size() * 2 + 1, 0);
  sodium_bin2hex(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()),
                 bytes.size());
  text.resize(static_cast<std::size_t>(digits));
  return text;
}

}  // namespace platform
