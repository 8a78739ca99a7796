#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "qorbin/collections/cursor.h"
#include "qorbin/collections/list_random.h"
#include "qorbin/collections/matching.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/print.h"

namespace qorbin {

template <class T>
class HashSet;

/// The program's list: a vector with more operations, which the whole game uses. `Same` decides which
/// elements match in `contains`, `indexOf`, `removeObject` and the like.
///
/// Operations that call a function for each element also take member functions: `list.apply(&Game::close)`,
/// `list.select(&Game::id)`. The called function may change the list. The body of a range-based loop may not.
template <class T, class Same = std::equal_to<>>
class LinkedList : public std::vector<T> {
  using Base = std::vector<T>;

 public:
  using Base::Base;
  LinkedList() = default;
  LinkedList(Base elements) : Base(std::move(elements)) {}

  bool push(T o) {
    this->push_back(std::move(o));
    return true;
  }
  void offer(T o) { push(std::move(o)); }
  void addLast(T o) { push(std::move(o)); }
  void addFirst(T o) { add(0, std::move(o)); }
  void add(int index, T o) {
    if (index < 0 || index > count()) throw MorveskError("index: " + std::to_string(index));
    this->insert(this->begin() + index, std::move(o));
  }
  LinkedList& addConditionally(bool condition, T o) {
    if (condition) push(std::move(o));
    return *this;
  }
  LinkedList& addMultiple(int times, T o) {
    for (; times > 0; --times) push(o);
    return *this;
  }
  /// Adds all elements of another container. The other container may be this list itself.
  template <class Range>
  LinkedList& addAll(const Range& others) {
    if constexpr (std::is_same_v<Range, LinkedList>) {
      if (&others == this) return addAll(Base(others));
    }
    this->insert(this->end(), others.begin(), others.end());
    return *this;
  }
  LinkedList& addAllFrom(const LinkedList& list, int from = 0, int to = -1) {
    if (to == -1) to = list.count();
    if (to > list.count()) throw MorveskError("to>list.size");
    Base part;
    for (int i = from; i < to; ++i) part.push_back(list.get(i));
    return addAll(part);
  }

  T removeIndex(int index) {
    if (this->empty()) throw MorveskError("empty list");
    if (index < 0 || index >= count()) throw MorveskError("index: " + std::to_string(index));
    T removed = std::move((*this)[static_cast<std::size_t>(index)]);
    this->erase(this->begin() + index);
    return removed;
  }
  T removeFirst() { return removeIndex(0); }
  T removeLast() { return removeIndex(count() - 1); }
  /// Removes the first element and returns it. Throws when the list is empty.
  T poll() { return removeIndex(0); }
  T replace(int index, T o) {
    T old = removeIndex(index);
    add(index, std::move(o));
    return old;
  }
  /// Removes the first match and returns it, or null or zero when there is none.
  T removeObject(const T& o) {
    int index = indexOf(o);
    return index < 0 ? T() : removeIndex(index);
  }
  template <class Range>
  void removeAll(const Range& others) {
    for (const auto& o : Base(others.begin(), others.end())) removeObject(o);
  }
  int removeAllObjects(const T& o) {
    return static_cast<int>(
        std::erase_if(*this, [this, wanted = o](const T& e) { return same_(e, wanted); }));
  }
  LinkedList& removeMultiple(int times, const T& o) {
    T wanted = o;
    for (; times > 0; --times) removeObject(wanted);
    return *this;
  }
  /// Removes the first match of each value.
  template <class... Values>
  void removeMultipleObjects(Values... values) {
    (removeObject(T(values)), ...);
  }
  void halveObjects(const T& o) { removeShare(o, 1, 2); }
  /// Makes the value `o` rarer in the list: removes two thirds of its occurrences.
  void tralveObjects(const T& o) { removeShare(o, 2, 3); }
  void truncate(int newSize) {
    if (newSize < count()) this->erase(this->begin() + std::max(newSize, 0), this->end());
  }
  template <class Predicate>
  LinkedList& retain(Predicate predicate) {
    Base kept;
    for (auto& e : Base(*this)) {
      if (std::invoke(predicate, e)) kept.push_back(std::move(e));
    }
    Base::operator=(std::move(kept));
    return *this;
  }
  /// Moves the element to the front, or adds it there when it was not in the list.
  void top(T o) {
    removeObject(o);
    addFirst(std::move(o));
  }
  void bottom(T o) {
    removeObject(o);
    push(std::move(o));
  }

  const T& get(int index) const { return (*this)[checked(index)]; }
  T& get(int index) { return (*this)[checked(index)]; }
  T getFirst() const { return this->empty() ? T() : this->front(); }
  T peek() const { return getFirst(); }
  T getLast() const { return this->empty() ? T() : this->back(); }
  bool contains(const T& o) const { return indexOf(o) >= 0; }
  /// Whether any of these values is in the list.
  template <class... Values>
  bool containsMultiple(const Values&... values) const {
    return (contains(T(values)) || ...);
  }
  int indexOf(const T& o) const {
    auto found = std::find_if(this->begin(), this->end(), [&](const T& e) { return same_(e, o); });
    return found == this->end() ? -1 : static_cast<int>(found - this->begin());
  }
  int getCount(const T& o) const {
    return static_cast<int>(
        std::count_if(this->begin(), this->end(), [&](const T& e) { return same_(e, o); }));
  }
  /// Whether the list contains an object of the class `C`. Objects of derived classes do not count.
  template <class C>
  bool containsObjectOfClass() const {
    return any([](const T& e) { return e && typeid(*e) == typeid(C); });
  }
  void swapIndexes(int i1, int i2) {
    if (i1 != i2) std::swap((*this)[checked(i1)], (*this)[checked(i2)]);
  }
  void swapObjects(const T& o1, const T& o2) { swapIndexes(indexOf(o1), indexOf(o2)); }

  Cursor<T> cursor() const { return Cursor<T>(*this); }
  Cursor<T> cursorReverse() const { return Cursor<T>(Base(this->rbegin(), this->rend())); }

  template <class F>
  void apply(F f) const {
    for (auto& e : Base(*this)) std::invoke(f, e);
  }
  /// Calls the function for each element. When a call throws, the error is reported and the next element
  /// follows.
  template <class F>
  void applySafe(F f) const {
    for (auto& e : Base(*this)) {
      try {
        std::invoke(f, e);
      } catch (const std::exception& error) {
        reportQuietly(error);
      }
    }
  }
  template <class F>
  void applyWithIndex(F f) const {
    int index = 0;
    for (auto& e : Base(*this)) f(index++, e);
  }
  /// Returns the first element for which the predicate is true. If there is none, returns null or zero.
  template <class Predicate>
  T findAny(Predicate predicate) const {
    auto found = std::find_if(this->begin(), this->end(), std::ref(predicate));
    return found == this->end() ? T() : *found;
  }
  template <class Predicate>
  T findLast(Predicate predicate) const {
    auto found = std::find_if(this->rbegin(), this->rend(), std::ref(predicate));
    return found == this->rend() ? T() : *found;
  }
  template <class Predicate>
  bool any(Predicate predicate) const {
    return std::any_of(this->begin(), this->end(), std::ref(predicate));
  }
  template <class Predicate>
  bool all(Predicate predicate) const {
    return std::all_of(this->begin(), this->end(), std::ref(predicate));
  }
  int count() const { return static_cast<int>(this->size()); }
  template <class Predicate>
  int count(Predicate predicate) const {
    return static_cast<int>(std::count_if(this->begin(), this->end(), std::ref(predicate)));
  }
  /// The sum of the function's results, which should be whole numbers: the total loses its fraction after
  /// each addition.
  template <class F>
  std::int64_t sum(F f) const {
    std::int64_t total = 0;
    for (const auto& e : *this) total = static_cast<std::int64_t>(total + std::invoke(f, e));
    return total;
  }
  /// The largest result that the function gives for an element, but at least 0.
  template <class F>
  int max(F f) const {
    int largest = 0;
    for (const auto& e : *this) largest = std::max(largest, static_cast<int>(std::invoke(f, e)));
    return largest;
  }
  template <class F>
  auto select(F f) const {
    LinkedList<std::remove_cvref_t<std::invoke_result_t<F&, const T&>>> selected;
    for (const auto& e : *this) selected.push_back(std::invoke(f, e));
    return selected;
  }
  /// The function returns a container for each element; this joins them all into one list.
  template <class F>
  auto selectCollection(F f) const {
    LinkedList<typename std::remove_cvref_t<std::invoke_result_t<F&, const T&>>::value_type> selected;
    for (const auto& e : *this) selected.addAll(std::invoke(f, e));
    return selected;
  }
  template <class F>
  auto selectSet(F f) const {
    auto selected = select(f);
    return HashSet<typename decltype(selected)::value_type>(selected.begin(), selected.end());
  }
  LinkedList toUniqueList() const {
    LinkedList unique;
    for (const auto& e : *this) {
      if (!unique.contains(e)) unique.push(e);
    }
    return unique;
  }

  LinkedList clone() const { return *this; }
  LinkedList cloneReverse() const { return LinkedList(this->rbegin(), this->rend()); }
  LinkedList subList(int from, int to) const {
    LinkedList part;
    for (int i = from; i < to && i < count(); ++i) part.push(get(i));
    return part;
  }

  const T& getRandom() { return (*this)[random_.index(this->size())]; }
  T removeRandom() { return removeIndex(static_cast<int>(random_.index(this->size()))); }
  /// Shuffles the list, and keeps `seed` for the list's later random picks.
  LinkedList& shuffle2(std::int32_t seed = 0) {
    random_.seed = seed;
    Base drawn;
    while (!this->empty()) drawn.push_back(removeRandom());
    this->assign(std::make_move_iterator(drawn.rbegin()), std::make_move_iterator(drawn.rend()));
    return *this;
  }
  /// Sorts the list with the elements' member function `sort`, which compares two of them. Equal elements may
  /// change their order.
  LinkedList& sort() requires Sortable<detail::Target<T>> {
    for (std::size_t i = 0; i + 1 < this->size(); ++i) {
      std::size_t first = i;
      for (std::size_t j = i + 1; j < this->size(); ++j) {
        if (detail::target((*this)[j]).sort(detail::target((*this)[first])) < 0) first = j;
      }
      if (first != i) std::swap((*this)[i], (*this)[first]);
    }
    return *this;
  }

  /// The list as a text for the log, such as "{1,2,3}".
  std::string toString() const { return toString2(","); }
  std::string toString2(std::string_view separator) const {
    std::string text = "{";
    for (const auto& e : *this) text += (text.size() > 1 ? std::string(separator) : "") + logTextOrNull(e);
    return text + "}";
  }
  template <class F>
  std::string print(F f) const {
    std::string text;
    for (const auto& e : *this) text += (text.empty() ? "" : ",") + std::invoke(f, e);
    return text;
  }

 private:
  std::size_t checked(int index) const {
    if (index < 0) throw MorveskError(std::to_string(index) + " <= 0");
    if (index >= count()) throw MorveskError(std::to_string(index) + " >= " + std::to_string(count()));
    return static_cast<std::size_t>(index);
  }
  void removeShare(const T& o, int part, int of) {
    T wanted = o;
    int matches = getCount(wanted);
    if (matches > 1) removeMultiple(matches * part / of, wanted);
  }

  [[no_unique_address]] Same same_;
  ListRandom random_;
};

/// A list that compares its elements with their own `equals`.
template <class T>
using ComparableLinkedList = LinkedList<T, SameOrEqual>;

/// A list that ignores an element that it has already.
template <class T>
class UniqueList {
 public:
  bool push(T o) { return !list_.contains(o) && list_.push(std::move(o)); }
  T removeFirst() { return list_.removeFirst(); }
  T removeObject(const T& o) { return list_.removeObject(o); }
  bool empty() const { return list_.empty(); }
  int size() const { return list_.count(); }

 private:
  LinkedList<T> list_;
};

}  // namespace qorbin
