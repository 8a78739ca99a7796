#pragma once

#include "domain/base.h"
#include "platform/core/error.h"
#include "platform/core/value.h"

namespace domain {

/// Thrown when a screen is opened with the wrong values, or has nothing to show. The navigator logs it and
/// does not open the screen.
class WrongCarry : public Error {
 public:
  using Error::Error;
  WrongCarry(std::size_t index, const char* expected)
      : Error("entry " + std::to_string(index) + " of the carry is no " + expected) {}
};

/// Reads the list of values that a screen is opened with. A link can contain anything, so every value is
/// checked. A required value of the wrong type throws `WrongCarry`; an optional one gives its default.
///
///   Carry carry(list);
///   auto game = carry.object<Gamee>(0);
///   auto tab = carry.text(1, "FEATURE");
class Carry {
 public:
  explicit Carry(Value::List entries) : entries_(std::move(entries)) {}

  /// The value at position `index` of the list. Null when the list is shorter.
  Value operator[](std::size_t index) const { return index < entries_.size() ? entries_[index] : Value(); }

  std::string text(std::size_t index) const;
  std::string text(std::size_t index, const std::string& fallback) const;
  double number(std::size_t index) const;
  double number(std::size_t index, double fallback) const;
  bool flag(std::size_t index, bool fallback = false) const;
  Handler handler(std::size_t index) const;
  /// The handler at position `index` of the list. When there is none, a handler that does nothing.
  Handler optionalHandler(std::size_t index) const;

  template <class T>
  Ref<T> object(std::size_t index) const {
    if (auto found = optional<T>(index)) return found;
    throw WrongCarry(index, "object of the right class");
  }
  template <class T>
  Ref<T> optional(std::size_t index) const {
    return (*this)[index].template object<T>();
  }

 private:
  Value::List entries_;
};

}  // namespace domain
