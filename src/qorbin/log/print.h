#pragma once

#include <cmath>
#include <concepts>
#include <exception>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "qorbin/base.h"

namespace qorbin {

/// A field of an object, as the log shows it.
struct FieldText {
  std::string name;
  std::string text;  ///< "*" for a secret
  bool secret = false;
};

/// An object with a text of its own for the log, such as a message or a service.
class MorveskObject {
 public:
  virtual std::string toString() = 0;
  /// The object's fields one by one, for `ToString` and `ReflectionUtils`.
  virtual std::vector<FieldText> fieldTexts();

 protected:
  ~MorveskObject() = default;
};

/// The object's own text, or the name of its class.
std::string objectText(const Object& object);

/// The text of any value for the log. An object gives its `toString`, a list "[a,b,]", a missing value
/// "null".
template <class T>
std::string logText(T&& value) {
  using Plain = std::remove_cvref_t<T>;
  if constexpr (std::is_same_v<Plain, bool>) {
    return value ? "true" : "false";
  } else if constexpr (std::is_integral_v<Plain>) {
    return std::to_string(value);
  } else if constexpr (std::is_floating_point_v<Plain>) {
    return numberToText(value);
  } else if constexpr (std::is_enum_v<Plain>) {
    return std::to_string(static_cast<long long>(value));
  } else if constexpr (std::is_pointer_v<Plain> && std::is_convertible_v<T, std::string_view>) {
    return value ? std::string(value) : "null";
  } else if constexpr (std::is_convertible_v<T, std::string_view>) {
    return std::string(std::string_view(value));
  } else if constexpr (std::is_same_v<Plain, Value>) {
    auto object = value.object();
    return object ? objectText(*object) : value.toText();
  } else if constexpr (requires {
                         { value.toString() } -> std::convertible_to<std::string>;
                       }) {
    return value.toString();
  } else if constexpr (requires(Plain & changeable) {
                         { changeable.toString() } -> std::convertible_to<std::string>;
                       }) {
    // `value` is const, but the `toString` of messages is not, so it can only be called with this cast
    return const_cast<Plain&>(value).toString();
  } else if constexpr (std::is_base_of_v<std::exception, Plain>) {
    return value.what();
  } else if constexpr (std::is_base_of_v<Object, Plain>) {
    return objectText(value);
  } else if constexpr (requires {
                         static_cast<bool>(value);
                         *value;
                       }) {
    return value ? logText(*value) : "null";
  } else if constexpr (requires {
                         value.begin();
                         value.end();
                       }) {
    std::string text = "[";
    for (auto&& item : value) text += logText(item) + ",";
    return text + "]";
  } else {
    return "?";
  }
}

/// True for null, false, 0, NaN and the empty text. `logTextOrNull` prints all of these as "null".
template <class T>
bool isFalsy(const T& value) {
  if constexpr (std::is_floating_point_v<T>) {
    return value == 0 || std::isnan(value);
  } else if constexpr (std::is_arithmetic_v<T>) {
    return value == 0;
  } else if constexpr (std::is_same_v<T, Value>) {
    return !value.toBoolean();
  } else if constexpr (std::is_pointer_v<T> && std::is_convertible_v<T, std::string_view>) {
    return !value || !*value;
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    return std::string_view(value).empty();
  } else if constexpr (requires { static_cast<bool>(value); }) {
    return !static_cast<bool>(value);
  } else {
    return false;
  }
}

template <class T>
std::string logTextOrNull(T&& value) {
  return isFalsy(value) ? "null" : logText(value);
}

}  // namespace qorbin
