#include "platform/texture/alpha.h"

#include <array>
#include <cstring>

namespace platform {

namespace {

template <std::size_t count>
void premultiply(const std::uint8_t* from, std::uint8_t* to) {
  std::array<std::uint32_t, count> pixels;
  std::memcpy(pixels.data(), from, sizeof pixels);
  for (auto& pixel : pixels) pixel = premultiplied(pixel);
  std::memcpy(to, pixels.data(), sizeof pixels);
}

}  // namespace

void premultiply(const std::uint8_t* from, std::uint8_t* to, std::size_t pixels) {
  // convert a fixed number of pixels at once, so that the compiler can use vector instructions
  constexpr std::size_t block = 16;
  for (; pixels >= block; pixels -= block, from += block * 4, to += block * 4) premultiply<block>(from, to);
  for (; pixels > 0; --pixels, from += 4, to += 4) premultiply<1>(from, to);
}

}  // namespace platform
