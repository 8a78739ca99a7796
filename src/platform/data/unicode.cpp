#include "platform/data/unicode.h"

#include <utf8proc.h>

namespace platform {

namespace {

template <class Change>
std::string eachLetter(std::string_view text, Change change) {
  std::string changed;
  changed.reserve(text.size());
  while (!text.empty()) {
    utf8proc_int32_t letter = 0;
    auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                   static_cast<utf8proc_ssize_t>(text.size()), &letter);
    if (length <= 0) {  // not valid UTF-8, so the byte is kept as it is
      changed += text[0];
      length = 1;
    } else {
      change(letter, changed);
    }
    text.remove_prefix(static_cast<std::size_t>(length));
  }
  return changed;
}

void append(utf8proc_int32_t letter, std::string& text) {
  utf8proc_uint8_t bytes[4];
  text.append(reinterpret_cast<char*>(bytes), static_cast<std::size_t>(utf8proc_encode_char(letter, bytes)));
}

}  // namespace

std::string upperCase(std::string_view text) {
  return eachLetter(text, [](utf8proc_int32_t letter, std::string& upper) {
    if (letter == 0xDF) {
      upper += "SS";  // ß becomes two letters, because most readers do not know its capital form
    } else {
      append(utf8proc_toupper(letter), upper);
    }
  });
}

std::string lowerCase(std::string_view text) {
  return eachLetter(
      text, [](utf8proc_int32_t letter, std::string& lower) { append(utf8proc_tolower(letter), lower); });
}

std::size_t utf16Length(std::string_view text) {
  std::size_t units = 0;
  for (unsigned char byte : text) units += byte >= 0xF0 ? 2 : (byte & 0xC0) != 0x80;
  return units;
}

std::string_view cutToUtf16(std::string_view text, std::size_t units) {
  std::size_t end = 0;
  for (std::size_t taken = 0; end < text.size(); ++end) {
    taken += utf16Length(text.substr(end, 1));
    if (taken > units) break;
  }
  return text.substr(0, end);
}

}  // namespace platform
