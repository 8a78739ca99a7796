#pragma once

#include <array>
#include <vector>

#include "platform/core/one.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

/// All random decisions of the room. The functions here are fair. Override them to play a round with known
/// results. A roll is a number from 0 up to but not including 1.
class Chance : public Object {
 public:
  static inline One<Chance> ME;

  // Decisions about the cards.

  /// 60 different numbers from 1 to 90.
  virtual std::vector<int> deal();
  /// The square for the mark of `PunchBonus` or `HammerBonus`.
  virtual Square randomPoint();
  /// For the fish of `CashFishBonus`: the order in which the cards get a fish, and one of the free squares
  /// for the next fish.
  virtual std::array<int, ZaviStatics::CARDS> fishCardOrder();
  virtual Square fishSquare(Squares free);

  // Decisions during a round.

  /// The order in which the 60 numbers on the cards are drawn. Called again when a round is drawn again
  /// because of its prize (`Tuning`).
  virtual std::vector<int> ballOrder(const Cards& cards);
  /// With `HandpickBonus`: how many balls are drawn before the player picks one, 12 to 29.
  virtual int handPickPosition();
  /// Decides whether a round is drawn again because of its prize: only if the roll is less than the chance
  /// that `Tuning` and the power-up set.
  virtual double steeringRoll();
  /// With `FreeExtrasBonus`: which two of the six extra balls are free, as indices from 0 to 5.
  virtual std::array<int, 2> freeSlots();

  // Decisions about a bought ball.

  /// `extraSteeringRoll` decides whether a ball that would win is moved to a later place: only if the roll is
  /// less than `-Tuning::elasticity`. `extraSwapRoll` decides how far it is moved.
  virtual double extraSteeringRoll();
  virtual double extraSwapRoll();

  // Decisions on the dice board and in the race.
  virtual std::array<int, 2> dice();
  /// Decides whether the dice are thrown again: only if the roll is less than the `cancelRate` of the square
  /// that they lead to.
  virtual double cancelRoll();
  /// Whether a reel of the race stops at a tyre. Half of its symbols are tyres.
  virtual bool tyre();
};

}  // namespace varlo::zavi
