#pragma once

#include <charconv>
#include <cmath>
#include <string>
#include <string_view>

#include "platform/core/error.h"

namespace platform {

/// Reads a line word by word.
class Words {
 public:
  explicit Words(std::string_view line) : left_(line) {}

  /// The next word, or "" at the end.
  std::string_view next() {
    constexpr std::string_view blanks = " \t\r";
    left_.remove_prefix(std::min(left_.find_first_not_of(blanks), left_.size()));
    std::string_view word = left_.substr(0, left_.find_first_of(blanks));
    left_.remove_prefix(word.size());
    return word;
  }
  /// Returns the next word as a number. Throws when it is not a number from -1,000,000 to 1,000,000.
  float number() {
    std::string_view word = next();
    float value = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc() || end != word.data() + word.size() || !(std::abs(value) <= 1e6F)) {
      throw Error("a number was expected in a file of the 3D scene, not \"" + std::string(word) + "\"");
    }
    return value;
  }
  template <class Numbers>
  void read(Numbers& numbers) {
    for (auto& value : numbers) value = number();
  }

 private:
  std::string_view left_;
};

/// Calls the function for each line of a text.
template <class F>
void eachLine(std::string_view text, F&& f) {
  while (!text.empty()) {
    std::size_t end = std::min(text.find('\n'), text.size());
    f(Words(text.substr(0, end)));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

}  // namespace platform
