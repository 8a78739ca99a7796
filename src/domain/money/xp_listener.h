#pragma once

#include "domain/money/stats_money.h"

namespace domain {

/// Turns spending into experience.
class XpListener : public Object {
 public:
  static constexpr int COIN_XP_MULTIPLE = 1;  ///< the weight of one spent coin

  void addXp(const StatsMoney& spent);
  void addXpDirect(int points);

  /// While the player is shown the new level, nothing is added.
  bool calledLevelUp = false;
};

}  // namespace domain
