#pragma once

#include <optional>

#include "platform/data/bytes.h"

namespace platform {

/// Unpacks one raw DEFLATE stream. Nothing when the bytes are none, when there is more behind it, or when it
/// holds more than `most` bytes.
std::optional<Bytes> inflated(ByteView deflated, std::size_t most = 32 << 20);

}  // namespace platform
