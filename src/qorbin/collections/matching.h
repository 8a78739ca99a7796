#pragma once

#include <concepts>

namespace qorbin {

/// Has an equality of its own beside being the same object.
template <class T>
concept Comparable = requires(const T& one, const T& other) {
  { one.equals(other) } -> std::convertible_to<bool>;
};

/// Tells its place among others: a negative answer means that this one comes first.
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

/// The same object, or one that says it is equal.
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
