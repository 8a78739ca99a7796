#pragma once

#include <cstdint>

namespace platform::amf3 {

/// The first byte of an AMF3 value.
enum Marker : std::uint8_t {
  UNDEFINED = 0,
  NOTHING = 1,
  NO = 2,
  YES = 3,
  INTEGER = 4,
  DOUBLE = 5,
  STRING = 6,
  DATE = 8,
  ARRAY = 9,
  OBJECT = 10,
};

// An object begins with a number, its header, which has these bits. Without INLINE no object follows: the
// header refers to one that came earlier in the stream.
constexpr std::uint32_t INLINE = 1;
constexpr std::uint32_t INLINE_TRAITS = 2;
constexpr std::uint32_t EXTERNALIZABLE = 4;
constexpr std::uint32_t DYNAMIC = 8;

constexpr std::int32_t LARGEST = (1 << 28) - 1;
constexpr std::int32_t SMALLEST = -(1 << 28);

}  // namespace platform::amf3
