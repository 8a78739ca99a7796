/*
 * Converts between URL-encoded text and a list of name and value pairs. Reading splits at `&` and
 * at the first `=` before it decodes, so an encoded `%26` or `%3D` stays part of a name or value.
 * Writing encodes both sides, so a written text reads back to the same entries.
 */
#include "platform/data/form.h"

#include <algorithm>
#include <charconv>

namespace platform {

std::string urlEncode(std::string_view text) {
  constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
  constexpr std::string_view digits = "0123456789ABCDEF";
  std::string encoded;
  for (char c : text) {
    if (plain.find(c) != plain.npos) {
      encoded += c;
    } else {
      // A plain char may be negative from 0x80 on and would give a wrong index. Here 0xC3 becomes
      // `%C3`.
      auto byte = static_cast<unsigned char>(c);
      encoded += {'%', digits[byte >> 4], digits[byte & 15]};
    }
  }
  return encoded;
}

std::optional<std::string> urlDecode(std::string_view text) {
  std::string decoded;
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '%') {
      decoded += text[i] == '+' ? ' ' : text[i];
      continue;
    }
    unsigned char byte = 0;
    auto digits = text.substr(i + 1, 2);
    auto end = std::from_chars(digits.data(), digits.data() + digits.size(), byte, 16);
    // `from_chars` stops at the first character that is no hex digit: `%4G` ends one digit early,
    // and a final `%4` is too short.
    if (digits.size() < 2 || end.ptr != digits.data() + 2) return std::nullopt;
    decoded += static_cast<char>(byte);
    i += 2;
  }
  return decoded;
}

std::optional<Form> Form::read(std::string_view text) {
  Form form;
  while (!text.empty()) {
    auto entry = text.substr(0, text.find('&'));
    // The last entry has no `&` behind it, so the count must not exceed what is left.
    text.remove_prefix(std::min(text.size(), entry.size() + 1));
    if (entry.empty()) continue;
    // Without `=` the entire entry is the name and the value is empty. `a=b=c` gives `a` and
    // `b=c`.
    auto equals = std::min(entry.find('='), entry.size());
    auto name = urlDecode(entry.substr(0, equals));
    auto value = urlDecode(entry.substr(std::min(equals + 1, entry.size())));
    if (!name || !value) return std::nullopt;
    form.entries.emplace_back(std::move(*name), std::move(*value));
  }
  return form;
}

std::string Form::write() const {
  std::string text;
  for (const auto& [name, value] : entries) {
    if (!text.empty()) text += '&';
    text += urlEncode(name) + "=" + urlEncode(value);
  }
  return text;
}

const std::string* Form::get(std::string_view name) const {
  auto found =
      std::ranges::find(entries, name, [](const auto& entry) -> std::string_view { return entry.first; });
  return found == entries.end() ? nullptr : &found->second;
}

void Form::set(std::string_view name, std::string value) {
  // Only the first entry of that name changes, and it keeps its place.
  if (auto* old = get(name)) {
    *const_cast<std::string*>(old) = std::move(value);
  } else {
    entries.emplace_back(name, std::move(value));
  }
}

}  // namespace platform
