#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class Align : std::uint8_t { START, CENTER, END };

/// A text and the positions where its style changes.
struct StyledText {
  struct Look {
    std::size_t from = 0;  ///< the first character with this style
    bool bold = false;
    /// colour of these characters; without a value, the field's colour
    std::optional<std::uint32_t> color = {};
    std::optional<Align> align = {};

    bool operator==(const Look&) const = default;
  };
  std::u32string characters;  ///< the text, in which line feeds separate the lines
  std::vector<Look> looks;    ///< the styles, in the order of the text; empty for a plain text
};

/// A text without styles. Invalid UTF-8 becomes replacement characters.
StyledText plainText(std::string_view text);

/// Converts characters to UTF-8.
std::string utf8(std::u32string_view characters);

/// Reads a text with tags: `<br>`, `<b>`, `<font color="#FFEEAC">`, `<p align="center">` and the usual
/// entities. Other tags are removed, but not their content.
StyledText markedText(std::string_view text);

}  // namespace platform
