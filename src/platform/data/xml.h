#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// An element of an XML text, with its attributes and its children in the order of the text.
struct Xml {
  std::string name;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<Xml> children;  ///< elements only
  std::string text;           ///< the texts directly inside it, joined

  /// An attribute, or null.
  const std::string* attribute(std::string_view name) const;
  std::string get(std::string_view name, std::string fallback = "") const;
  /// An attribute that is a number; the fallback when it is missing or none.
  double number(std::string_view name, double fallback = 0) const;
  /// The first child of that name, or null.
  const Xml* child(std::string_view name) const;
};

/// The root element. A malformed text, or one nested deeper than 64, has no answer.
std::optional<Xml> readXml(std::string_view text);

}  // namespace platform
