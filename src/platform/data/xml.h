#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

/// An element of an XML text, with its attributes and children in order.
struct Xml {
  std::string name;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<Xml> children;  ///< elements only
  std::string text;           ///< all texts directly within the element, joined

  /// An attribute, or null.
  const std::string* attribute(std::string_view name) const;
  std::string get(std::string_view name, std::string fallback = "") const;
  /// An attribute as a number, or the fallback when it is missing or no number.
  double number(std::string_view name, double fallback = 0) const;
  /// The first child of that name, or null.
  const Xml* child(std::string_view name) const;
};

/// Reads the root element. No value when the text is invalid or nested deeper than 64 levels.
std::optional<Xml> readXml(std::string_view text);

}  // namespace platform
