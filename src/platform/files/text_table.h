#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/files/file.h"

namespace platform {

/// Reads the keys and texts of a language from a file made by the content build, where each ends with a zero
/// byte. Throws an `Error` when the file cannot be read. If the file is incomplete, the complete pairs are
/// returned.
std::vector<std::pair<std::string, std::string>> readTextTable(const File& file);

}  // namespace platform
