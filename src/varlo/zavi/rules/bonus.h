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
  /// The dictionary has the power-up's name under this key, and its description under this key plus "Desc".
  const char* bonusName;
  int baseRounds;         ///< its duration at stake 1
  int baseDoubleCash;     ///< price in cash for doubling the power-up's duration, at the lowest stake
  double cancelRate = 0;  ///< the chance that a throw to this power-up is secretly repeated, to make it rarer
  /// Makes up for the advantage of the power-up: the higher this value, the fewer rounds win.
  double steering = 0;

  int defaultBalls = ZaviStatics::USUAL_DEFAULT_BALLS;
  /// The function that puts the power-up's marks, such as fish, on the cards. Null if the power-up has no
  /// marks.
  void (*place)(Cards& cards, int unitaryStake, Chance& chance) = nullptr;

  /// Returns the factor for the power-up's duration, and for the price of making it twice as long. The factor
  /// is 1 to 3, depending on the stake.
  static int roundMultiplier(int unitaryStake);
  /// The power-up's whole duration, counted in rounds with stake 1. A round with stake 3 counts as three.
  int rollingRounds(int unitaryStake) const { return baseRounds * roundMultiplier(unitaryStake); }
  /// Returns the amount to book when the player doubles the power-up's duration. It is negative, because the
  /// player pays it.
  StatsMoney doubleMoney(int unitaryStake) const;
  Paytable paytable(int unitaryStake) const;
  /// Removes the special squares of the previous power-up from the cards, and adds those of this one.
  void processCards(Cards& cards, int unitaryStake, Chance& chance) const;

  bool operator==(const Bonus& other) const { return this == &other; }
};

extern const Bonus EmptyBonus;
/// Puts fish on the cards: one at stake 1, ten at stake 10. Marking a square with a fish pays 1 cash.
extern const Bonus CashFishBonus;
extern const Bonus ExtraSilhouetteBonus;  ///< shows the colours of the extra balls before they are bought
extern const Bonus HandpickBonus;         ///< lets the player pick the number of one ball
extern const Bonus AdditionalDefaultBallsBonus;  ///< adds two default balls
extern const Bonus DoublePayoutBonus;            ///< doubles the payout for two full rows on a card
extern const Bonus BoxPatternBonus;  ///< power-up: the three middle columns of a card also win a prize
extern const Bonus FreeExtrasBonus;  ///< makes two of the six extra balls free
extern const Bonus BombBonus;  ///< power-up: marking a card's centre also marks its four diagonal neighbours
/// puts a hammer on one square of each upper card; marking this square also marks its column, on this card
/// and on the card below
extern const Bonus HammerBonus;
extern const Bonus PunchBonus;  ///< power-up: marks one square of each card before the first ball
/// The square that starts a kart race. After the race the pawn moves on to the next square.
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
