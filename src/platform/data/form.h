#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// The entries of a URL-encoded text: `name=value`, joined by `&`.
class Form {
 public:
  /// Reads a URL-encoded text. No value when it has an invalid `%` sequence. An empty text gives a form
  /// without entries.
  static std::optional<Form> read(std::string_view text);
  std::string write() const;

  /// The value, or null when there is no such entry.
  const std::string* get(std::string_view name) const;
  /// Sets the value of the entry `name`. If there is no such entry, adds it at the end.
  void set(std::string_view name, std::string value);

  std::vector<std::pair<std::string, std::string>> entries;
};

/// Writes all characters except letters, digits and `-_.~` as `%XX`.
std::string urlEncode(std::string_view text);
/// Decodes `%XX`, and turns `+` into a blank. No value when a sequence is invalid.
std::optional<std::string> urlDecode(std::string_view text);

}  // namespace platform
