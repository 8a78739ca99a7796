#pragma once

#include <string>
#include <string_view>

namespace platform {

// The same letters in the other case, in every script that has cases.
std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);

}  // namespace platform
