#pragma once

#include <string>
#include <string_view>

#include "qorbin/base.h"

namespace qorbin {

/// What the library must know of the player's locale and of the servers. The game installs one with
/// `Utils::setPropsController`.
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
