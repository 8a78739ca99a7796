#pragma once

#include "domain/money/stats_money.h"

namespace domain {

/// Gives the player experience for spent money.
class XpListener : public Object {
 public:
  /// The spent coins are multiplied by this. The experience grows with the logarithm of the result.
  static constexpr int COIN_XP_MULTIPLE = 1;

  void addXp(const StatsMoney& spent);
  void addXpDirect(int points);

  /// True while the player is shown a new level.
  bool calledLevelUp = false;
};

}  // namespace domain
