#pragma once

#include <string>
#include <vector>

#include "qorbin/log/print.h"

namespace qorbin {

/// Functions that turn an element of a list into text, for `LinkedList::print`.
struct ListPrinters {
  static constexpr auto LINES = [](const auto& element) { return "\n" + logText(element); };
  static constexpr auto COMMAS = [](const auto& element) { return "," + logText(element); };
};

/// Helpers for containers of any kind.
struct DSUtils {
  /// The keys and values of a map as a text for the log.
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
