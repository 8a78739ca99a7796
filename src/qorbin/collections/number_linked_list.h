#pragma once

#include <numeric>

#include "qorbin/collections/linked_list.h"

namespace qorbin {

/// A list of whole numbers, such as those of a card or the balls of a round.
class NumberLinkedList : public LinkedList<std::int32_t> {
 public:
  using LinkedList::LinkedList;
  NumberLinkedList() = default;
  NumberLinkedList(LinkedList numbers) : LinkedList(std::move(numbers)) {}

  /// Adds all numbers from `from` to `to`, both included.
  NumberLinkedList& addRange(std::int32_t from, std::int32_t to) {
    for (std::int64_t i = from; i <= to; ++i) push(static_cast<std::int32_t>(i));
    return *this;
  }
  /// Sorts from the smallest number to the largest.
  NumberLinkedList& sort() {
    sortDescendent();
    return *this;
  }
  /// Despite its name, sorts from the smallest number to the largest.
  void sortDescendent() { std::sort(begin(), end()); }
  /// Despite its name, sorts from the largest number to the smallest.
  void sortAscendent() { std::sort(begin(), end(), std::greater<>()); }
  double average() const {
    return empty() ? 0 : std::accumulate(begin(), end(), 0.0) / static_cast<double>(size());
  }
};

}  // namespace qorbin
