#pragma once

#include <optional>

#include "platform/data/bytes.h"

namespace platform {

/// Unpacks a raw DEFLATE stream. No value when the bytes are invalid, contain anything after the stream, or
/// give more than `most` bytes.
std::optional<Bytes> inflated(ByteView deflated, std::size_t most = 32 << 20);

}  // namespace platform
