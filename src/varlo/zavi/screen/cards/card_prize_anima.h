#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/core/one.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/patterns.h"

namespace varlo::zavi {

class CardZavi;

/// Animates a won pattern: lights its squares one after the other, beginning with the one that has completed
/// it, and then lets all of them blink. The steps are delayed calls of the card, so they end when the card is
/// cleared.
///
/// It also collects functions that end other animations on the cards, so that a new round can stop everything
/// at once.
class CardPrizeAnima : public Object {
 public:
  static inline One<CardPrizeAnima> ME;

  void propagateForLine(CardZavi& card, Square from);
  /// Animates a double line. `from` is the square that has completed it, and `line2` the other row.
  void propagateForDouble(CardZavi& card, Square from, int line2);
  void propagateForFull(CardZavi& card, Square from);
  void propagateForBox(CardZavi& card, Square from);

  /// Adds a function that ends an animation on a card. Adding it twice has no effect.
  void cutWith(Callback<> cleanUp);
  /// Cancels the blinking that has not begun yet, and calls each function that was passed to `cutWith`.
  void destroyCalls();
  /// Stops all blinking. Called when the room is closed.
  void dispose();

 private:
  void spread(CardZavi& card, Square from);
  void highlight(CardZavi& card, Square square, double delay);
  void blinkALine(CardZavi& card, int blinks, int row);
  void blink(CardZavi& card, const std::string& key, Squares squares, int blinks, double delay);
  void cancelBlinks();

  std::map<std::string, Ref<DelayedCall>>
      blinks_;  ///< calls that will start the blinking; all cards share one for each row and one for the box
  std::vector<Callback<>> callbacks_;
};

}  // namespace varlo::zavi
