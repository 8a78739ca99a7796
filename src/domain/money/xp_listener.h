#pragma once

#include "domain/money/stats_money.h"

namespace domain {

/// Gives the player experience for spent money.
class XpListener : public Object {
 public:
  /// Each spent coin counts as this many coins. The experience grows with the logarithm of their number.
  static constexpr int COIN_XP_MULTIPLE = 1;

  void addXp(const StatsMoney& spent);
  void addXpDirect(int points);

  /// True while the player is shown a new level. During that time no experience is added.
  bool calledLevelUp = false;
};

}  // namespace domain
