#pragma once

#include "domain/money/stats_money.h"

namespace domain {

/// Gives the player experience for spent money.
class XpListener : public Object {
 public:
  /// the weight of one spent coin; the experience grows with the logarithm of the weighted coins
  static constexpr int COIN_XP_MULTIPLE = 1;

  void addXp(const StatsMoney& spent);
  void addXpDirect(int points);

  /// True while the player is shown a new level. During that time no experience is added.
  bool calledLevelUp = false;
};

}  // namespace domain
