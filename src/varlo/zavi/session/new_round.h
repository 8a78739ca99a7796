#pragma once

#include "varlo/games/vb_round.h"
#include "varlo/zavi/rules/round.h"

namespace varlo::zavi {

/// The four cards and the stake that the player has before him: `ZaviEngine::ME->newRound`. The marks of the
/// power-up follow every deal and every change of the stake by themselves.
class NewRound : public VBNewRound {
 public:
  /// At stake 1, freshly dealt.
  NewRound();

  Cards cards;

  /// The coins that a round costs.
  int totalStake() const { return ZaviStatics::CARDS * unitaryStake(); }
  StatsMoney getMoney() const override { return StatsMoney::makeCoins(-totalStake()); }
  /// What the patterns pay now: `paytable().payout(PatternGroup::LINE)`.
  Paytable paytable() const;
  /// What a round would be computed from now.
  Terms terms() const;

  /// Steps over the stakes that the power-up has too few rounds left for, and tells the view.
  void walkStake() override;
  void shuffle() override;
  /// Gives the cards the marks of the active power-up, in new places.
  void processCards();

 private:
  void stakeChanged() override;
};

}  // namespace varlo::zavi
