#pragma once

#include "varlo/games/vb_round.h"
#include "varlo/zavi/rules/round.h"

namespace varlo::zavi {

/// The four cards and the stake for the next round: `ZaviEngine::ME->newRound`. The power-up's marks are
/// updated whenever cards or stake change.
class NewRound : public VBNewRound {
 public:
  /// Begins with stake 1 and new cards.
  NewRound();

  Cards cards;

  /// The price of a round in coins.
  int totalStake() const { return ZaviStatics::CARDS * unitaryStake(); }
  StatsMoney getMoney() const override { return StatsMoney::makeCoins(-totalStake()); }
  /// The current payouts: `paytable().payout(PatternGroup::LINE)`.
  Paytable paytable() const;
  /// Everything that a round depends on if it starts now: cards, stake, power-up and the server's settings.
  Terms terms() const;

  /// Changes to the next stake and informs the view. Skips stakes for which the power-up has too few rounds
  /// left.
  void walkStake() override;
  void shuffle() override;
  /// Puts the marks of the active power-up on the cards, in new places.
  void processCards();

 private:
  void stakeChanged() override;
};

}  // namespace varlo::zavi
