#pragma once

#include <string_view>

namespace varlo {

/// Whether a name contains the typed text, ignoring upper and lower case. A typed dot matches any character,
/// and a typed blank also matches a line break.
bool nameMatches(std::string_view name, std::string_view typed);

}  // namespace varlo
