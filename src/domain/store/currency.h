#pragma once

#include <string>
#include <string_view>

#include "domain/base.h"

namespace domain {

/// A currency of prices. There is one object for each code, so they are compared by address.
class Currency {
 public:
  /// The currency of a code, also of one that nobody knows.
  static const Currency& resolve(std::string_view code);
  static const Currency& USD();

  /// "$4.99"; the offset is that of `TextUtils::formatNumber`.
  static std::string format(double price, int offset, const Currency& currency);

  const std::string code;
  std::string toString() const { return "Currency[" + code + "]"; }

 private:
  explicit Currency(std::string code) : code(std::move(code)) {}
};

}  // namespace domain
