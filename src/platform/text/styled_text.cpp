/*
 * Turns UTF-8 text into UTF-32 characters and a list of the positions where the style changes.
 * Plain text goes straight to append(), which decodes it and tidies control characters. Marked
 * text goes through a MarkReader, which cuts it into runs of text, entities and tags. Style tags
 * change the reader's state, and add() attaches that state to the next run as a Look before it
 * calls append(), so both ways treat line ends and broken bytes alike.
 */
#include "platform/text/styled_text.h"

#include <algorithm>
#include <charconv>

#include <utf8proc.h>

namespace platform {

namespace {

/// Adds a text. Every kind of line end becomes a line feed.
void append(std::u32string& characters, std::string_view text) {
  const auto* at = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
  auto left = static_cast<utf8proc_ssize_t>(text.size());
  while (left > 0) {
    utf8proc_int32_t character = *at;
    utf8proc_ssize_t length = 1;
    if (character >= 0x80) {
      // For bytes that are not valid UTF-8, utf8proc_iterate() returns a negative length. One byte
      // is skipped then, so the loop moves on and decoding resumes at the next byte.
      length = utf8proc_iterate(at, left, &character);
      if (length <= 0) {
        length = 1;
        character = 0xFFFD;
      }
    }
    at += length;
    left -= length;
    if (character == '\r') {
      // In a CR LF pair the CR is dropped here and the LF is added in the next round. A lone CR
      // becomes a line feed itself.
      if (left > 0 && *at == '\n') continue;
      character = '\n';
    }
    if (character == '\t') character = ' ';
    if (character < ' ' && character != '\n') continue;
    characters.push_back(static_cast<char32_t>(character));
  }
}

bool same(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, [](char x, char y) { return (x | 0x20) == (y | 0x20); });
}

/// The value of a tag's attribute, without quotes. Empty when there is none.
std::string_view attribute(std::string_view mark, std::string_view name) {
  for (std::size_t at = mark.find('='); at != mark.npos; at = mark.find('=', at + 1)) {
    // Blanks may stand around the equals sign. In "font color = x" the sign is at 11, so end
    // becomes 10 and the five characters before it, "color", are compared.
    std::size_t end = mark.find_last_not_of(' ', at ? at - 1 : 0) + 1;
    if (end < name.size() || !same(mark.substr(end - name.size(), name.size()), name)) continue;
    std::size_t from = mark.find_first_not_of(' ', at + 1);
    if (from == mark.npos) return {};
    char quote = mark[from];
    if (quote != '"' && quote != '\'') return mark.substr(from, mark.find(' ', from) - from);
    ++from;
    return mark.substr(from, mark.find(quote, from) - from);
  }
  return {};
}

std::optional<std::uint32_t> colorOf(std::string_view text) {
  if (!text.starts_with('#')) return {};
  std::uint32_t color = 0;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), color, 16);
  // The digits must reach the end of the text, so "#12G" gives no colour. The mask keeps the low
  // 24 bits: "#80FFEEAC" becomes 0xFFEEAC.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(color & 0xFFFFFF)
                                                                  : std::nullopt;
}

std::optional<Align> alignOf(std::string_view text) {
  if (same(text, "left")) return Align::START;
  if (same(text, "center")) return Align::CENTER;
  if (same(text, "right")) return Align::END;
  return {};
}

// Reads a marked text once, from start to end: rest_ shrinks from the front while result_ grows.
// The reader keeps just a view, so the caller's text must outlive it.
class MarkReader {
 public:
  explicit MarkReader(std::string_view text) : rest_(text) {}

  StyledText read() {
    while (!rest_.empty()) {
      // Each branch below takes at least one character off rest_, which is what ends the loop.
      // Without a special character, special is npos, and min() limits the step.
      std::size_t special = rest_.find_first_of("<&");
      if (special > 0) {
        add(rest_.substr(0, special));
        rest_.remove_prefix(std::min(special, rest_.size()));
      } else if (rest_[0] == '&') {
        entity();
      } else {
        mark();
      }
    }
    return std::move(result_);
  }

 private:
  void add(std::string_view text) {
    if (text.empty()) return;
    // The waiting line feed goes in before the Look takes its position, so it still belongs to the
    // style before it. At the end of the text it is not written, so a closing p tag leaves no
    // empty last line.
    if (paragraphEnds_) result_.characters.push_back('\n');
    paragraphEnds_ = false;
    StyledText::Look look = {result_.characters.size(), bold_ > 0};
    if (!colors_.empty()) look.color = colors_.back();
    if (!aligns_.empty()) look.align = aligns_.back();
    auto& looks = result_.looks;
    StyledText::Look last;
    if (!looks.empty()) last = looks.back();
    // With equal positions the comparison covers the style alone. A run in an unchanged style gets
    // no new entry, and looks stays empty until the first style appears.
    last.from = look.from;
    if (look != last) looks.push_back(look);
    append(result_.characters, text);
  }

  void entity() {
    static constexpr std::pair<std::string_view, std::string_view> NAMES[] = {
        {"lt", "<"}, {"gt", ">"}, {"amp", "&"}, {"quot", "\""}, {"apos", "'"}, {"nbsp", "\u00A0"}};
    // The semicolon must be among the first 12 characters, or the ampersand is ordinary text. A
    // decoded character goes to add() and is not read again, so an escaped "<" cannot open a tag.
    std::size_t end = rest_.substr(0, 12).find(';');
    std::string_view name = end == rest_.npos ? "" : rest_.substr(1, end - 1);
    const auto* found = std::ranges::find(NAMES, name, &std::pair<std::string_view, std::string_view>::first);
    if (found != std::end(NAMES)) {
      add(found->second);
    } else if (auto character = numbered(name)) {
      add(utf8(std::u32string(1, static_cast<char32_t>(character))));
    } else {
      add("&");
      rest_.remove_prefix(1);
      return;
    }
    rest_.remove_prefix(end + 1);
  }

  /// Reads the character's number in an entity such as "#8364" or "#x20AC". 0 for any other text.
  static utf8proc_int32_t numbered(std::string_view name) {
    if (!name.starts_with('#')) return 0;
    name.remove_prefix(1);
    bool hex = name.starts_with('x') || name.starts_with('X');
    if (hex) name.remove_prefix(1);
    utf8proc_int32_t code = 0;
    auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), code, hex ? 16 : 10);
    // Negative numbers, surrogates and numbers above 0x10FFFF are not valid code points. "#x20AC"
    // gives 8364, the euro sign.
    return error == std::errc() && end == name.data() + name.size() && utf8proc_codepoint_valid(code) ? code
                                                                                                      : 0;
  }

  void mark() {
    std::size_t end = rest_.find('>');
    if (end == rest_.npos || rest_.size() < 2 ||
        !(rest_[1] == '/' || rest_[1] == '!' || isLetter(rest_[1]))) {
      add("<");  // no tag, but a text such as "1 < 2"
      rest_.remove_prefix(1);
      return;
    }
    std::string_view inside = rest_.substr(1, end - 1);
    rest_.remove_prefix(end + 1);
    bool closes = inside.starts_with('/');
    if (closes) inside.remove_prefix(1);
    std::string_view name = inside.substr(0, inside.find_first_of(" /"));
    if (same(name, "br")) {
      add("\n");
    } else if (same(name, "b")) {
      // Counts the open tags, so that bold ends with the outermost one. A surplus closing tag must
      // not make the count negative, or it would cancel the next opening tag.
      bold_ = std::max(0, bold_ + (closes ? -1 : 1));
    } else if (same(name, "font")) {
      change(colors_, closes, colorOf(attribute(inside, "color")));
    } else if (same(name, "p")) {
      // Start and end tags both come here. Setting a flag twice still gives one line break between
      // two paragraphs, where writing the line feed at once could give two.
      if (!result_.characters.empty() && result_.characters.back() != '\n') paragraphEnds_ = true;
      change(aligns_, closes, alignOf(attribute(inside, "align")));
    }
  }

  static bool isLetter(char c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }

  /// Handles the start or end of a tag that changes one property of the text, such as its colour. `stack` has
  /// the property's value for each open tag of this kind, with the innermost tag last. A tag that does not
  /// set the property takes the value of the tag around it.
  template <class T>
  static void change(std::vector<std::optional<T>>& stack, bool closes, std::optional<T> value) {
    if (!closes) {
      // A tag without a value takes a place on the stack too, so that its closing tag does not
      // remove the value of the tag around it.
      stack.push_back(value || stack.empty() ? value : stack.back());
    } else if (!stack.empty()) {
      stack.pop_back();
    }
  }

  std::string_view rest_;
  StyledText result_;
  int bold_ = 0;
  std::vector<std::optional<std::uint32_t>> colors_;
  std::vector<std::optional<Align>> aligns_;
  bool paragraphEnds_ = false;  ///< true when the next text begins a new line
};

}  // namespace

StyledText plainText(std::string_view text) {
  StyledText result;
  result.characters.reserve(text.size());
  append(result.characters, text);
  return result;
}

std::string utf8(std::u32string_view characters) {
  std::string text;
  for (char32_t character : characters) {
    // Four bytes are the longest UTF-8 form of a character. For a value above 0x10FFFF the length
    // is 0, and nothing is added.
    utf8proc_uint8_t bytes[4];
    auto length = utf8proc_encode_char(static_cast<utf8proc_int32_t>(character), bytes);
    text.append(reinterpret_cast<char*>(bytes), static_cast<std::size_t>(length));
  }
  return text;
}

StyledText markedText(std::string_view text) { return MarkReader(text).read(); }

}  // namespace platform
