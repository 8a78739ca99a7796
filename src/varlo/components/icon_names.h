#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "varlo/base.h"

namespace varlo {

/// Which picture shows a game, a mission category or a product of the store. Keys are compared in lower case.
class VarloIconNames {
 public:
  VarloIconNames() = delete;

  /// The card. The room, when it has one of its own, goes before the name.
  static std::optional<std::string> getGameIconName(std::string_view name, std::string_view room = {});
  /// The lettering.
  static std::optional<std::string> getSmallGameIconName(std::string_view name);
  static std::string getBigGameIconName(std::string_view name);
  /// The product's category ("COINS", "CASH", "COMBO", …) and item number.
  static std::string getPromoIconName(std::string_view category, int item);
};

}  // namespace varlo
