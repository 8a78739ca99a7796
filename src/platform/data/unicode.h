#pragma once

#include <string>
#include <string_view>

namespace platform {

// The same letters in the other case, in every script that has cases.
std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);

/// In the units of 16 bits in which servers count.
std::size_t utf16Length(std::string_view text);

}  // namespace platform
