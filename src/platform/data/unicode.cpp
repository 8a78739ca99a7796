#include "platform/data/unicode.h"

#include <utf8proc.h>

namespace platform {

namespace {

/// Takes the first character off the text. If the text begins with a byte that is not valid UTF-8, takes off
/// only this byte and returns a negative number.
utf8proc_int32_t takeLetter(std::string_view& text) {
  utf8proc_int32_t letter = 0;
  auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                 static_cast<utf8proc_ssize_t>(text.size()), &letter);
  text.remove_prefix(length > 0 ? static_cast<std::size_t>(length) : 1);
  return length > 0 ? letter : -1;
}

template <class Change>
std::string eachLetter(std::string_view text, Change change) {
  std::string changed;
  changed.reserve(text.size());
  while (!text.empty()) {
    char byte = text[0];
    if (auto letter = takeLetter(text); letter >= 0) {
      change(letter, changed);
    } else {
      changed += byte;
    }
  }
  return changed;
}

void append(utf8proc_int32_t letter, std::string& text) {
  utf8proc_uint8_t bytes[4];
  text.append(reinterpret_cast<char*>(bytes), static_cast<std::size_t>(utf8proc_encode_char(letter, bytes)));
}

/// Whether the character turns the direction of the text around it.
bool turnsDirection(utf8proc_int32_t letter) {
  return letter == 0x61C || letter == 0x200E || letter == 0x200F || (letter >= 0x202A && letter <= 0x202E) ||
         (letter >= 0x2066 && letter <= 0x2069);
}

/// Whether the character is a letter, digit or sign that shows.
bool hasInk(utf8proc_int32_t letter) {
  // These count as signs, but are blank: an empty braille cell, a note without a head, a missing object.
  if (letter == 0x2800 || letter == 0x1D159 || letter == 0xFFFC) return false;
  // Some letters are only there to fill a place, such as U+3164. Unicode marks them as "ignorable".
  if (utf8proc_get_property(letter)->ignorable) return false;
  auto category = utf8proc_category(letter);
  return (category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO) ||
         (category >= UTF8PROC_CATEGORY_ND && category <= UTF8PROC_CATEGORY_SO);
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

bool isReadable(std::string_view text) {
  bool shows = false;
  while (!text.empty()) {
    auto letter = takeLetter(text);
    if (letter < 0 || turnsDirection(letter)) return false;
    auto category = utf8proc_category(letter);
    if (category == UTF8PROC_CATEGORY_CC || category == UTF8PROC_CATEGORY_ZL ||
        category == UTF8PROC_CATEGORY_ZP) {
      return false;
    }
    shows |= hasInk(letter);
  }
  return shows;
}

std::string withoutTurns(std::string_view text) {
  return eachLetter(text, [](utf8proc_int32_t letter, std::string& kept) {
    if (!turnsDirection(letter)) append(letter, kept);
  });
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
