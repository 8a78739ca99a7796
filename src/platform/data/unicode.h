#pragma once

#include <string>
#include <string_view>

namespace platform {

// Change all letters to upper or lower case, in every script that has both.
std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);

/// Whether the text can be the name of a player, a group or a team: it shows at least one letter, digit, sign
/// or emoji. It has no line breaks, and no marks that turn the rest of a line around.
bool isReadable(std::string_view text);
/// The text without the marks that turn the direction of a line.
std::string withoutTurns(std::string_view text);

/// The length in UTF-16 units, which the servers use.
std::size_t utf16Length(std::string_view text);
/// The beginning of the text, with at most that many UTF-16 units. Never cuts within a character.
std::string_view cutToUtf16(std::string_view text, std::size_t units);

}  // namespace platform
