#pragma once

#include <string>
#include <vector>

#include "qorbin/log/print.h"

namespace qorbin {

/// Functions for `LinkedList::print`, which turns each element into text with them. They put a line break or
/// a comma in front of the element.
struct ListPrinters {
  static constexpr auto LINES = [](const auto& element) { return "\n" + logText(element); };
  static constexpr auto COMMAS = [](const auto& element) { return "," + logText(element); };
};

/// Helpers for containers of any kind.
struct DSUtils {
  /// The entries as a text without separators, such as "a=1b=2", in the order of the map.
  template <class Map>
  static std::string printDictionary(const Map& map) {
    std::string text;
    for (const auto& [key, value] : map) text += logText(key) + "=" + logText(value);
    return text;
  }
  /// A copy of the items without the one at that index. An index beyond the end leaves out nothing.
  template <class T>
  static std::vector<T> removeAt(std::vector<T> items, int index) {
    if (index >= 0 && index < static_cast<int>(items.size())) items.erase(items.begin() + index);
    return items;
  }
};

}  // namespace qorbin
