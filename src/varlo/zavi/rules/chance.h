#pragma once

#include <array>
#include <vector>

#include "platform/core/one.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

/// Every question that the room leaves to chance. The answers here are fair ones; who gives others can
/// replay a round from a few numbers. A roll lies in [0, 1).
class Chance : public Object {
 public:
  static inline One<Chance> ME;

  // The cards.
  /// 60 different numbers from 1 to 90.
  virtual std::vector<int> deal();
  /// Where a punch or a hammer goes.
  virtual Square randomPoint();
  /// The order in which the cards get their fish, and the square of the next one.
  virtual std::array<int, ZaviStatics::CARDS> fishCardOrder();
  virtual Square fishSquare(Squares free);

  // A round.
  /// The 60 numbers of the cards as they will come. Asked again when steering draws anew.
  virtual std::vector<int> ballOrder(const Cards& cards);
  /// How many balls come before the one that the player picks: 12 to 29.
  virtual int handPickPosition();
  /// Below the size of the steering value, the round may be drawn anew.
  virtual double steeringRoll();
  /// Two different ones of the six extra balls, from 0.
  virtual std::array<int, 2> freeSlots();

  // A bought ball.
  /// Below the size of the elasticity, a winning ball may be put off; the second roll says how far.
  virtual double extraSteeringRoll();
  virtual double extraSwapRoll();

  // The board and the race.
  virtual std::array<int, 2> dice();
  /// Below the square's cancel rate, the dice are thrown again.
  virtual double cancelRoll();
  /// Whether a reel of the race stops on a tyre; half of its symbols are tyres.
  virtual bool tyre();
};

}  // namespace varlo::zavi
