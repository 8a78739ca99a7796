#pragma once

#include <functional>

#include "platform/zip/archive_reader.h"

namespace platform {

/// Returns the next piece of the archive, or an empty one at the end. The piece must be valid until the next
/// call.
using ArchiveSource = std::function<ByteView()>;
/// Receives an unpacked entry. Returns false to stop the unpacking.
using ArchiveSink = std::function<bool(ArchiveEntry&)>;

/// Reads a zip archive from beginning to end. Throws an `Error` if the archive is damaged, has too many bytes
/// or files, or contains something unsafe, such as a path outside its folder.
void unpack(const ArchiveSource& source, const ArchiveLimits& limits, const ArchiveSink& sink);

}  // namespace platform
