#pragma once

#include <array>
#include <vector>

#include "platform/core/singleton.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

/// All random decisions of the room. The functions here are fair. Override them to play a round with known
/// results. Functions whose name ends with `Roll` return a random number from 0 up to but not including 1.
class Chance : public Object {
 public:
  static inline Singleton<Chance> ME;

  // What is random on the bingo cards: their numbers, and the squares on which a power-up acts.

  /// Returns the numbers for the four bingo cards: 60 different ones from 1 to 90.
  virtual std::vector<int> deal();
  /// Returns a random square of a card, for the power-ups `PunchBonus` and `HammerBonus`.
  virtual Square randomPoint();
  /// The power-up `CashFishBonus` puts fish on squares, and marking such a square pays cash. `fishCardOrder`
  /// returns the order in which the cards get fish, and `fishSquare` a free square for the next one.
  virtual std::array<int, ZaviStatics::CARDS> fishCardOrder();
  virtual Square fishSquare(Squares free);

  // What is random in a round, such as the order of the balls.

  /// Returns the order of the balls in a round: the 60 numbers on the cards, shuffled.
  virtual std::vector<int> ballOrder(const Cards& cards);
  /// With `HandpickBonus`: how many balls are drawn before the player picks one, 12 to 29.
  virtual int handPickPosition();
  /// Some rounds are secretly drawn a second time, so that players win more or less often (see `Tuning`).
  /// This random number decides which rounds.
  virtual double steeringRoll();
  /// With `FreeExtrasBonus`: which two of the six extra balls are free, as indices from 0 to 5.
  virtual std::array<int, 2> freeSlots();

  // Random numbers for the extra balls that the player buys.

  /// Some extra balls that would win are moved to a later place, so that players win less often.
  /// `extraSteeringRoll` decides whether a ball is moved, and `extraSwapRoll` how far.
  virtual double extraSteeringRoll();
  virtual double extraSwapRoll();

  // Random results of the dice and of the kart race.
  virtual std::array<int, 2> dice();
  /// The dice are thrown again if this random number is less than the `cancelRate` of the power-up that they
  /// lead to.
  virtual double cancelRoll();
  /// Whether a reel stops at a tyre; the chance is one half. In the kart race, three tyres in a row speed up
  /// the player's kart.
  virtual bool tyre();
};

}  // namespace varlo::zavi
