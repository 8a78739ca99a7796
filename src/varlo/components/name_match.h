#pragma once

#include <string_view>

namespace varlo {

/// Whether a name holds what was typed, in any case of letters. A dot stands for any one character and a blank
/// also for a line break; all else stands for itself.
bool nameMatches(std::string_view name, std::string_view typed);

}  // namespace varlo
