#pragma once

#include <string_view>

namespace varlo {

/// Whether a name contains the typed text, ignoring upper and lower case. A typed dot stands for any letter:
/// "jo.o" finds "João".
bool nameMatches(std::string_view name, std::string_view typed);

}  // namespace varlo
