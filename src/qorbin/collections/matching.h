#pragma once

#include <concepts>

namespace qorbin {

/// A class whose function `equals` compares two objects. Lists and hash tables use it to find an element.
template <class T>
concept Comparable = requires(const T& one, const T& other) {
  { one.equals(other) } -> std::convertible_to<bool>;
};

/// A class whose objects can be sorted by its function `sort`. A negative result means that `one` comes
/// before `other`.
template <class T>
concept Sortable = requires(const T& one, const T& other) {
  { one.sort(other) } -> std::convertible_to<int>;
};

namespace detail {

template <class T>
const auto& target(const T& element) {
  if constexpr (requires { *element; }) {
    return *element;
  } else {
    return element;
  }
}
template <class T>
using Target = std::remove_cvref_t<decltype(target(std::declval<const T&>()))>;

}  // namespace detail

/// Matches the same object, or one whose `equals` says so.
struct SameOrEqual {
  template <class T>
  bool operator()(const T& element, const T& wanted) const {
    if constexpr (std::equality_comparable<T>) {
      if (element == wanted) return true;
    }
    if constexpr (Comparable<detail::Target<T>>) {
      if constexpr (requires { element != nullptr; }) {
        if (!element || !wanted) return false;
      }
      return detail::target(element).equals(detail::target(wanted));
    } else {
      return false;
    }
  }
};

}  // namespace qorbin
