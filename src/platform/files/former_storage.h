#pragma once

#include <initializer_list>
#include <string_view>

namespace platform {

/// Takes over the storage that the program had under another name, unless it has one already. `signs` are the files
/// by which that folder is told from one of another program. While it cannot be moved it is used where it is.
void inheritStorage(std::string_view formerName, std::initializer_list<std::string_view> signs);

}  // namespace platform
