#pragma once

#include <functional>

#include "platform/zip/archive_reader.h"

namespace platform {

/// The next piece of the archive, empty at its end. It stays valid until the next call.
using ArchiveSource = std::function<ByteView()>;
/// Takes what was unpacked. Answers whether to go on.
using ArchiveSink = std::function<bool(ArchiveEntry&)>;

/// Reads a zip archive from front to back, entry by entry. It throws an `Error` when the archive is damaged,
/// asks for more than the limits, or holds anything but files and folders below its own root.
void unpack(const ArchiveSource& source, const ArchiveLimits& limits, const ArchiveSink& sink);

}  // namespace platform
