#pragma once

#include <numeric>

#include "qorbin/collections/linked_list.h"

namespace qorbin {

/// Whole numbers, such as those of a card or the balls of a round.
class NumberLinkedList : public LinkedList<std::int32_t> {
 public:
  using LinkedList::LinkedList;
  NumberLinkedList() = default;
  NumberLinkedList(LinkedList numbers) : LinkedList(std::move(numbers)) {}

  /// Both ends included.
  NumberLinkedList& addRange(std::int32_t from, std::int32_t to) {
    for (std::int64_t i = from; i <= to; ++i) push(static_cast<std::int32_t>(i));
    return *this;
  }
  /// The smallest first: cards are filled column by column from it.
  NumberLinkedList& sort() {
    sortDescendent();
    return *this;
  }
  /// Going down the list the numbers grow: the smallest first.
  void sortDescendent() { std::sort(begin(), end()); }
  /// The largest first.
  void sortAscendent() { std::sort(begin(), end(), std::greater<>()); }
  double average() const {
    return empty() ? 0 : std::accumulate(begin(), end(), 0.0) / static_cast<double>(size());
  }
};

}  // namespace qorbin
