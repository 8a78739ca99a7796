#pragma once

#include <string>
#include <string_view>

#include "domain/base.h"

namespace domain {

/// A currency. There is one object for each code, so compare addresses.
class Currency {
 public:
  /// The currency with that code. Makes one for an unknown code.
  static const Currency& resolve(std::string_view code);
  static const Currency& USD();

  /// Writes a price, such as "$4.99". `offset` is 100 for two decimals, and 1 for none.
  static std::string format(double price, int offset, const Currency& currency);

  const std::string code;
  std::string toString() const { return "Currency[" + code + "]"; }

 private:
  explicit Currency(std::string code) : code(std::move(code)) {}
};

}  // namespace domain
