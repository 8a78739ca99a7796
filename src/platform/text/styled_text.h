#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class Align : std::uint8_t { START, CENTER, END };

/// A text as characters, with the places where its look changes.
struct StyledText {
  struct Look {
    std::size_t from = 0;  ///< the first character that looks so
    bool bold = false;
    std::optional<std::uint32_t> color = {};  ///< without one, the field's
    std::optional<Align> align = {};

    bool operator==(const Look&) const = default;
  };
  std::u32string characters;  ///< with a line feed between lines
  std::vector<Look> looks;    ///< in their order; empty for a plain text
};

/// A plain text. Bytes that are no UTF-8 become replacement characters.
StyledText plainText(std::string_view text);

/// Characters as a text in UTF-8.
std::string utf8(std::u32string_view characters);

/// A text with simple marks: `<br>`, `<b>`, `<font color="#FFEEAC">`, `<p align="center">` and the usual
/// entities. Other marks are left out, their content stays.
StyledText markedText(std::string_view text);

}  // namespace platform
