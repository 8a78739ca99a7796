#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/files/file.h"

namespace platform {

/// Reads the game's texts in one language, each with the key under which the game looks it up. The content
/// build makes the file: key, zero byte, text, zero byte, and so on. Throws an `Error` when the file cannot
/// be read. If the file is cut off, the complete pairs are returned.
std::vector<std::pair<std::string, std::string>> readTextTable(const File& file);

}  // namespace platform
