#pragma once

#include <optional>

#include "platform/data/bytes.h"

namespace platform {

/// Unpacks a raw DEFLATE stream. Nothing when the bytes are none, or when they would unfold to more than the
/// limit.
std::optional<Bytes> inflate(ByteView packed, std::size_t limit = 64u << 20);

}  // namespace platform
