#pragma once

#include "varlo/games/vb_round.h"
#include "varlo/zavi/rules/round.h"

namespace varlo::zavi {

/// The four cards and the stake for the player's next round.
class NewRound : public VBNewRound {
 public:
  /// Deals new cards and chooses the lowest stake.
  NewRound();

  Cards cards;

  /// The price of a round in coins.
  int totalStake() const { return ZaviStatics::CARDS * unitaryStake(); }
  StatsMoney getMoney() const override { return StatsMoney::makeCoins(-totalStake()); }
  /// Returns how much each pattern pays with the current stake and power-up. For a line:
  /// `paytable().payout(PatternGroup::LINE)`.
  Paytable paytable() const;
  /// Everything that a round depends on if it starts now: cards, stake, power-up and the server's settings.
  Terms terms() const;

  /// Changes to the next stake. A round with stake 5 uses up five rounds of the power-up, so this stake is
  /// skipped when fewer are left.
  void walkStake() override;
  void shuffle() override;
  /// Removes all special squares from the cards, and adds those of the active power-up, such as squares with
  /// a fish.
  void processCards();

 private:
  void stakeChanged() override;
};

}  // namespace varlo::zavi
