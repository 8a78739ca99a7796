#pragma once

#include <string>
#include <string_view>

namespace platform {

// The same letters in the other case, in every script that has cases.
std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);

/// In the units of 16 bits in which servers count.
std::size_t utf16Length(std::string_view text);
/// Its beginning, in whole letters, of at most so many of them.
std::string_view cutToUtf16(std::string_view text, std::size_t units);

}  // namespace platform
