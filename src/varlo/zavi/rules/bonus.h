#pragma once

#include <array>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

class Chance;

/// A power-up: what a square of the board changes while the pawn stands on it. They are rows of a table and
/// are told apart by identity: `bonus == HammerBonus`.
struct Bonus {
  const char* bonusName;  ///< the key of its name; with "Desc", of its description
  int baseRounds;         ///< how long it lasts at stake 1
  int baseDoubleCash;     ///< what it costs to double that
  double cancelRate = 0;  ///< how often dice that would land here are thrown again
  double steering = 0;    ///< taken off the value that steers a round

  int defaultBalls = ZaviStatics::USUAL_DEFAULT_BALLS;
  /// Puts its marks on clean cards.
  void (*place)(Cards& cards, int unitaryStake, Chance& chance) = nullptr;

  /// Durations and the price of doubling them grow with the stake, up to three times. Throws for a stake
  /// that the room does not have.
  static int roundMultiplier(int unitaryStake);
  /// Its whole duration, of which a round takes as much as its stake.
  int rollingRounds(int unitaryStake) const { return baseRounds * roundMultiplier(unitaryStake); }
  /// Negative.
  StatsMoney doubleMoney(int unitaryStake) const;
  Paytable paytable(int unitaryStake) const;
  /// Takes all marks off the cards and puts its own on.
  void processCards(Cards& cards, int unitaryStake, Chance& chance) const;

  bool operator==(const Bonus& other) const { return this == &other; }
};

extern const Bonus EmptyBonus;
extern const Bonus CashFishBonus;         ///< as many fish as the stake, each worth `cashFishPrize`
extern const Bonus ExtraSilhouetteBonus;  ///< the colours of the extra balls show before they are bought
extern const Bonus HandpickBonus;         ///< the player picks one of the default balls
extern const Bonus AdditionalDefaultBallsBonus;  ///< two more default balls
extern const Bonus DoublePayoutBonus;            ///< a double line pays twice
extern const Bonus BoxPatternBonus;              ///< the three middle columns pay
extern const Bonus FreeExtrasBonus;              ///< two of the six extra balls are free
extern const Bonus BombBonus;                    ///< the centre of each card marks an X
extern const Bonus HammerBonus;                  ///< a square of each upper card marks a column of two cards
extern const Bonus PunchBonus;                   ///< a square of each card is marked from the start
/// Opens the race (`KartBonus`). The pawn never stays here, so no round is played under it.
extern const Bonus KartSquare;

/// The squares of the board, in the order in which the pawn walks them.
inline constexpr int BOARD_SQUARES = 17;
extern const std::array<const Bonus*, BOARD_SQUARES> BOARD;

/// Two dice for a pawn on that square, and where they lead.
struct DiceRoll {
  int dice1;
  int dice2;
  int target;

  static DiceRoll from(int square, Chance& chance);
  int sum() const { return dice1 + dice2; }
};

/// 1 cash, under `ZAVI_CASHFISH`.
StatsMoney cashFishPrize();

}  // namespace varlo::zavi
