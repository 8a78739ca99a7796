#pragma once

#include <functional>

#include "platform/zip/archive_reader.h"

namespace platform {

/// Returns the next piece of the archive, or an empty one at the end. The piece must be valid until the next
/// call.
using ArchiveSource = std::function<ByteView()>;
/// Receives an unpacked entry. Returns false to stop the unpacking.
using ArchiveSink = std::function<bool(ArchiveEntry&)>;

/// Reads a zip archive from beginning to end. Throws an `Error` when the archive is damaged, exceeds the
/// limits, or contains anything but files and folders below its root.
void unpack(const ArchiveSource& source, const ArchiveLimits& limits, const ArchiveSink& sink);

}  // namespace platform
