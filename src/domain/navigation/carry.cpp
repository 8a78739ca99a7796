/*
 * Reads entries by position, with a type check first. The check goes through `operator[]`, which
 * gives a null value past the end, so `entries_[index]` is reached only for an index within the
 * list.
 */
#include "domain/navigation/carry.h"

namespace domain {

std::string Carry::text(std::size_t index) const {
  if (!(*this)[index].text()) throw WrongCarry(index, "text");
  return *entries_[index].text();
}

std::string Carry::text(std::size_t index, const std::string& fallback) const {
  return (*this)[index].text() ? text(index) : fallback;
}

double Carry::number(std::size_t index) const {
  if (!(*this)[index].isNumber()) throw WrongCarry(index, "number");
  return entries_[index].toNumber();
}

double Carry::number(std::size_t index, double fallback) const {
  return (*this)[index].isNumber() ? number(index) : fallback;
}

bool Carry::flag(std::size_t index, bool fallback) const {
  // A value of another type, such as a number, gives the fallback instead of being converted.
  return (*this)[index].as<bool>() ? entries_[index].toBoolean() : fallback;
}

Handler Carry::handler(std::size_t index) const {
  if (!(*this)[index].as<Handler>()) throw WrongCarry(index, "function");
  return entries_[index].handler();
}

Handler Carry::optionalHandler(std::size_t index) const {
  return (*this)[index].as<Handler>() ? handler(index) : Handler();
}

}  // namespace domain
