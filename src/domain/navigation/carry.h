#pragma once

#include "domain/base.h"
#include "platform/core/error.h"
#include "platform/core/value.h"

namespace domain {

/// A screen was asked for with something that it cannot use. The navigator logs it and opens nothing.
class WrongCarry : public Error {
 public:
  WrongCarry(std::size_t index, const char* expected)
      : Error("entry " + std::to_string(index) + " of the carry is no " + expected) {}
};

/// Reads what a screen was opened with. A link may have put any words there, so each entry is asked for by its
/// kind: what is needed throws `WrongCarry`, what has a fallback answers that.
///
///   Carry carry(list);
///   auto game = carry.object<Gamee>(0);
///   auto tab = carry.text(1, "FEATURE");
class Carry {
 public:
  explicit Carry(Value::List entries) : entries_(std::move(entries)) {}

  /// Null beyond the end.
  Value operator[](std::size_t index) const { return index < entries_.size() ? entries_[index] : Value(); }

  std::string text(std::size_t index) const;
  std::string text(std::size_t index, const std::string& fallback) const;
  double number(std::size_t index) const;
  double number(std::size_t index, double fallback) const;
  bool flag(std::size_t index, bool fallback = false) const;
  Handler handler(std::size_t index) const;
  /// One that does nothing, when there is none.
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
