/*
 * Parses XML with pugixml and copies the tree into plain `Xml` elements, so the result does not
 * depend on the parser's document. The lookups return pointers into the element's own vectors,
 * which changes to those vectors can invalidate. If a name is repeated, the first one is found.
 */
#include "platform/data/xml.h"

#include <algorithm>
#include <cmath>

#include <pugixml.hpp>

#include "platform/core/value.h"

namespace platform {

namespace {

constexpr int DEEPEST_ELEMENT = 64;

bool convert(const pugi::xml_node& from, Xml& to, int depth) {
  // The root has depth 1, so level 64 still passes. One element at level 65 makes the entire read
  // fail.
  if (depth > DEEPEST_ELEMENT) return false;
  to.name = from.name();
  for (const auto& attribute : from.attributes())
    to.attributes.emplace_back(attribute.name(), attribute.value());
  for (const auto& child : from.children()) {
    if (child.type() == pugi::node_element) {
      // The new child is filled in place. Its reference stays valid, as the call adds only to the
      // child's own vectors.
      if (!convert(child, to.children.emplace_back(), depth + 1)) return false;
    } else {
      // Text on both sides of a child is joined: `a<b/>c` gives `ac`.
      to.text += child.value();
    }
  }
  return true;
}

template <class Items, class Name>
auto* named(Items& items, std::string_view name, Name nameOf) {
  auto found = std::ranges::find(items, name, nameOf);
  return found == items.end() ? nullptr : &*found;
}

}  // namespace

const std::string* Xml::attribute(std::string_view wanted) const {
  auto* found = named(attributes, wanted, [](const auto& entry) -> std::string_view { return entry.first; });
  return found ? &found->second : nullptr;
}

std::string Xml::get(std::string_view wanted, std::string fallback) const {
  auto* found = attribute(wanted);
  return found ? *found : fallback;
}

double Xml::number(std::string_view wanted, double fallback) const {
  auto* found = attribute(wanted);
  // NaN stands for a missing or empty attribute too, so one test below covers every case for the
  // fallback.
  double number = found && !found->empty() ? textToNumber(*found) : NAN;
  return std::isnan(number) ? fallback : number;
}

const Xml* Xml::child(std::string_view wanted) const {
  return named(children, wanted, [](const Xml& element) -> std::string_view { return element.name; });
}

std::optional<Xml> readXml(std::string_view text) {
  pugi::xml_document document;
  if (!document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8)) {
    return std::nullopt;
  }
  Xml root;
  if (!document.document_element() || !convert(document.document_element(), root, 1)) return std::nullopt;
  return root;
}

}  // namespace platform
