#pragma once

#include <unordered_set>

#include "qorbin/collections/linked_list.h"

namespace qorbin {

/// An unordered set of plain values or objects. Objects match only themselves; for classes with an `equals`
/// of their own use `ComparableLinkedList`.
template <class T>
class HashSet : public std::unordered_set<T> {
  static_assert(!Comparable<detail::Target<T>>, "objects with an equality of their own go into a list");

 public:
  using std::unordered_set<T>::unordered_set;

  /// Adds the value. False when it was in the set already.
  bool push(T o) { return this->insert(std::move(o)).second; }
  void offer(T o) { push(std::move(o)); }
  template <class Range>
  HashSet& addAll(const Range& others) {
    for (const auto& o : LinkedList<T>(others.begin(), others.end())) push(o);
    return *this;
  }
  template <class... Values>
  bool containsMultiple(const Values&... values) const {
    return (this->contains(values) || ...);
  }
  /// Returns the removed value, or null or zero when it was not in the set.
  T removeObject(const T& o) {
    auto node = this->extract(o);
    return node ? std::move(node.value()) : T();
  }
  template <class Range>
  void removeAll(const Range& others) {
    for (const auto& o : LinkedList<T>(others.begin(), others.end())) removeObject(o);
  }
  template <class Predicate>
  HashSet& retain(Predicate predicate) {
    for (const auto& o : toList()) {
      if (!std::invoke(predicate, o)) this->erase(o);
    }
    return *this;
  }
  /// The members as a list, which has more operations.
  LinkedList<T> toList() const { return LinkedList<T>(this->begin(), this->end()); }

  std::string toString() const {
    std::string text = "{";
    for (const auto& o : *this) text += (text.size() > 1 ? "," : "") + logText(o);
    return text + "}";
  }
};

}  // namespace qorbin
