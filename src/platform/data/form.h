#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// The entries of a URL-encoded text, `name=value` joined by `&`, in their order.
class Form {
 public:
  /// A text with a broken `%` sequence has no answer; the empty text is a form without entries.
  static std::optional<Form> read(std::string_view text);
  std::string write() const;

  /// The value, or null when there is no such entry.
  const std::string* get(std::string_view name) const;
  /// Replaces the entry in its place or appends it.
  void set(std::string_view name, std::string value);

  std::vector<std::pair<std::string, std::string>> entries;
};

/// All but letters, digits and `-_.~` as `%XX`.
std::string urlEncode(std::string_view text);
/// `+` reads as a blank. A broken sequence has no answer.
std::optional<std::string> urlDecode(std::string_view text);

}  // namespace platform
