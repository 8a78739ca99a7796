#pragma once

#include <list>
#include <string>
#include <unordered_map>

#include "qorbin/collections/linked_list.h"

namespace qorbin {

/// A map that keeps its keys in the order in which they were first put. A loop gives pairs:
/// `for (auto& [key, value] : table)`. A key whose value is null counts as absent in `containsKey`.
template <class K, class V>
class Hashtable {
 public:
  using Entry = std::pair<const K, V>;
  using key_type = K;
  using mapped_type = V;

  Hashtable() = default;
  Hashtable(std::initializer_list<Entry> entries) {
    for (const auto& [key, value] : entries) put(key, value);
  }
  Hashtable(const Hashtable& other) {
    for (const auto& [key, value] : other) put(key, value);
  }
  Hashtable(Hashtable&& other) noexcept { swap(other); }
  Hashtable& operator=(Hashtable other) noexcept {
    swap(other);
    return *this;
  }

  /// Returns the value that the key had before, or null or zero for a new key.
  V put(K key, V value) {
    if (auto found = places_.find(key); found != places_.end()) {
      return std::exchange(found->second->second, std::move(value));
    }
    entries_.emplace_back(key, std::move(value));
    places_.emplace(std::move(key), std::prev(entries_.end()));
    return V();
  }
  void insert_or_assign(K key, V value) { put(std::move(key), std::move(value)); }
  /// The value of the key, or null or zero when the key is absent.
  const V& get(const K& key) const {
    static const V none{};
    auto* found = find(key);
    return found ? *found : none;
  }
  /// A pointer to the stored value, or null when the key is absent.
  V* find(const K& key) {
    auto found = places_.find(key);
    return found == places_.end() ? nullptr : &found->second->second;
  }
  const V* find(const K& key) const { return const_cast<Hashtable*>(this)->find(key); }
  /// The value of the first key that matches by its own `equals`. Slow: it compares one key after the other.
  V getEquals(const K& key) const {
    for (const auto& [k, value] : entries_) {
      if (SameOrEqual()(k, key)) return value;
    }
    return V();
  }
  V remove(const K& key) {
    auto found = places_.find(key);
    if (found == places_.end()) return V();
    V old = std::move(found->second->second);
    auto entry = found->second;
    places_.erase(found);
    entries_.erase(entry);
    return old;
  }
  template <class Keys>
  void removeKeys(const Keys& keys) {
    for (const auto& key : LinkedList<K>(keys.begin(), keys.end())) remove(key);
  }
  bool containsKey(const K& key) const {
    auto* found = find(key);
    return found && !isNull(*found);
  }
  void clear() {
    places_.clear();
    entries_.clear();
  }
  bool empty() const { return entries_.empty(); }
  int size() const { return static_cast<int>(entries_.size()); }

  ComparableLinkedList<K> keys() const {
    ComparableLinkedList<K> list;
    for (const auto& entry : entries_) list.push(entry.first);
    return list;
  }
  ComparableLinkedList<V> values() const {
    ComparableLinkedList<V> list;
    for (const auto& entry : entries_) list.push(entry.second);
    return list;
  }
  const K& randomKey() { return randomEntry().first; }
  V& randomValue() { return randomEntry().second; }

  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

  template <class F>
  std::string print(F f) const {
    std::string text;
    for (const auto& [key, value] : entries_) text += f(key, value);
    return text;
  }
  /// The map as a text, such as "{a=1,b=x}". Entries with objects stand on lines of their own.
  std::string toString() const {
    std::string text = "{";
    for (const auto& [key, value] : entries_) {
      bool simple = isSimple(key) && isSimple(value);
      if (!simple) text += "\n   ";
      if (simple && text.size() > 1) text += ",";
      text += logTextOrNull(key) + "=" + logTextOrNull(value);
    }
    return text + "}";
  }

 private:
  /// Returns whether a key or value is a number or a text. `toString` prints other entries on lines of their
  /// own.
  template <class T>
  static bool isSimple(const T& item) {
    if constexpr (std::is_same_v<T, Value>) return item.text() || item.isNumber();
    return (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) ||
           std::is_convertible_v<T, std::string_view>;
  }

  static bool isNull(const V& value) {
    if constexpr (requires { value.isNull(); }) {
      return value.isNull();
    } else if constexpr (requires { value == nullptr; }) {
      return value == nullptr;
    } else {
      return false;
    }
  }
  Entry& randomEntry() {
    return *std::next(entries_.begin(), static_cast<std::ptrdiff_t>(random_.index(entries_.size())));
  }
  void swap(Hashtable& other) noexcept {
    entries_.swap(other.entries_);
    places_.swap(other.places_);
  }

  std::list<Entry> entries_;
  std::unordered_map<K, typename std::list<Entry>::iterator> places_;
  ListRandom random_;
};

/// Another name for `Hashtable`, for maps whose order of keys does not matter.
template <class K, class V>
using UnsortedHashtable = Hashtable<K, V>;

/// Prints an entry as ",key=value".
inline constexpr auto COMMAS = [](const auto& key, const auto& value) {
  return "," + logText(key) + "=" + logText(value);
};

}  // namespace qorbin
