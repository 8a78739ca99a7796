#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "varlo/base.h"

namespace varlo {

/// Finds the names of the pictures for games, mission categories and products.
class VarloIconNames {
 public:
  VarloIconNames() = delete;

  /// Returns the picture that stands for a room in a mission. If the room has none, returns the picture of
  /// its game.
  static std::optional<std::string> getGameIconName(std::string_view name, std::string_view room = {});
  /// The picture that shows the game's name in decorated letters.
  static std::optional<std::string> getSmallGameIconName(std::string_view name);
  static std::string getBigGameIconName(std::string_view name);
  /// The picture of a product, by its category ("COINS", "CASH", "COMBO" and so on) and item number.
  static std::string getPromoIconName(std::string_view category, int item);
};

}  // namespace varlo
