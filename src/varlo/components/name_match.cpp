/*
 * Searches a name for typed text after both are lowered and reduced to plain characters.
 */
#include "varlo/components/name_match.h"

#include <algorithm>

#include "platform/data/unicode.h"
#include "platform/text/styled_text.h"
#include "varlo/base.h"

namespace varlo {

bool nameMatches(std::string_view name, std::string_view typed) {
  auto same = [](char32_t own, char32_t wanted) {
    // A typed space also matches a line break in the name.
    return own == wanted || wanted == '.' || (wanted == ' ' && own == '\n');
  };
  auto letters = plainText(lowerCase(name)).characters;
  // Searching for nothing yields an empty range, which would count as not found, so empty text is
  // accepted beforehand.
  return typed.empty() || !std::ranges::search(letters, plainText(lowerCase(typed)).characters, same).empty();
}

}  // namespace varlo
