#pragma once

#include <array>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

class Chance;

/// A power-up. It belongs to a square of the board and is active while the pawn stands there. Power-ups are
/// constants and are compared by identity: `bonus == HammerBonus`.
struct Bonus {
  /// the key of the power-up's name in the dictionary; with "Desc" added, of its description
  const char* bonusName;
  int baseRounds;         ///< its duration at stake 1
  int baseDoubleCash;     ///< the price in cash for doubling the power-up's duration at stake 1
  double cancelRate = 0;  ///< the chance that the dice are thrown again when they lead to this power-up
  /// subtracted from `Tuning::zaviFloat`, so that rounds with this power-up win less often
  double steering = 0;

  int defaultBalls = ZaviStatics::USUAL_DEFAULT_BALLS;
  /// Puts the power-up's marks on cards that have none. Null for a power-up without marks.
  void (*place)(Cards& cards, int unitaryStake, Chance& chance) = nullptr;

  /// The factor for the power-up's duration and for the price of doubling it: 1 to 3, depending on the stake.
  /// Throws for a stake that the room does not have.
  static int roundMultiplier(int unitaryStake);
  /// The power-up's whole duration, counted in rounds with stake 1. A round with stake 3 counts as three.
  int rollingRounds(int unitaryStake) const { return baseRounds * roundMultiplier(unitaryStake); }
  /// The price for doubling the power-up's duration, as a negative amount.
  StatsMoney doubleMoney(int unitaryStake) const;
  Paytable paytable(int unitaryStake) const;
  /// Replaces all marks on the cards by those of this power-up.
  void processCards(Cards& cards, int unitaryStake, Chance& chance) const;

  bool operator==(const Bonus& other) const { return this == &other; }
};

extern const Bonus EmptyBonus;
/// puts as many fish on the cards as the stake, each worth `cashFishPrize`
extern const Bonus CashFishBonus;
extern const Bonus ExtraSilhouetteBonus;  ///< shows the colours of the extra balls before they are bought
extern const Bonus HandpickBonus;         ///< lets the player pick one of the default balls
extern const Bonus AdditionalDefaultBallsBonus;  ///< adds two default balls
extern const Bonus DoublePayoutBonus;            ///< pays twice for a double line
extern const Bonus BoxPatternBonus;  ///< lets the pattern `Pattern::BOX` pay, too: the three middle columns
extern const Bonus FreeExtrasBonus;  ///< makes two of the six extra balls free
extern const Bonus BombBonus;        ///< marks an X when the centre of a card is marked
/// puts a hammer on one square of each upper card; marking this square also marks its column, on this card
/// and on the card below
extern const Bonus HammerBonus;
extern const Bonus PunchBonus;  ///< marks a square of each card at the start
/// Opens the race (`KartBonus`). The pawn never stays on this square, so it is no power-up for rounds.
extern const Bonus KartSquare;

/// The board's squares, in the order in which the pawn visits them.
inline constexpr int BOARD_SQUARES = 17;
extern const std::array<const Bonus*, BOARD_SQUARES> BOARD;

/// A throw of two dice for a pawn on a given square, and the square that they lead to.
struct DiceRoll {
  int dice1;
  int dice2;
  int target;

  static DiceRoll from(int square, Chance& chance);
  int sum() const { return dice1 + dice2; }
};

/// The prize for a caught fish: 1 cash, booked with the action `ZAVI_CASHFISH`.
StatsMoney cashFishPrize();

}  // namespace varlo::zavi
