#pragma once

#include <string>
#include <string_view>

#include "qorbin/base.h"

namespace qorbin {

/// Tells how dates and numbers are written in the player's country, and completes web addresses. The game
/// sets it with `Utils::setPropsController`.
class PropsController : public Object {
 public:
  /// The order of day, month and year in short dates: "DMY", "MDY" or "YMD".
  virtual std::string getShortDateFormat() const = 0;
  virtual std::string getThousandSeparator() const = 0;
  virtual std::string getDecimalSeparator() const = 0;
  /// Completes an address that was given without "https:".
  virtual std::string resolveUrl(std::string_view url) const = 0;
};

}  // namespace qorbin
