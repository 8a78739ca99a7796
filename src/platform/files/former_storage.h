#pragma once

#include <initializer_list>
#include <string_view>

namespace platform {

/// Moves the storage folder that the program had under its former name, unless there is a new one already.
/// The old folder is only taken if it has all files in `signs`, because another program may use that name. If
/// it cannot be moved, it is used where it is.
void inheritStorage(std::string_view formerName, std::initializer_list<std::string_view> signs);

}  // namespace platform
