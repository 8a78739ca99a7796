#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/files/file.h"

namespace platform {

/// The keys and texts of one language, as the content build writes them: each ended by a zero byte. Throws an `Error`
/// when the file cannot be read; of one that is cut short, the whole pairs count.
std::vector<std::pair<std::string, std::string>> readTextTable(const File& file);

}  // namespace platform
