#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/core/singleton.h"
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
  static inline Singleton<CardPrizeAnima> ME;

  void propagateForLine(CardZavi& card, Square from);
  /// Animates the two won rows of a card. `from` is the square that lights up first, and `line2` the row
  /// without this square.
  void propagateForDouble(CardZavi& card, Square from, int line2);
  void propagateForFull(CardZavi& card, Square from);
  void propagateForBox(CardZavi& card, Square from);

  /// Adds a function that ends an animation on a card. The function is called when the next round starts.
  void cutWith(Callback<> cleanUp);
  /// Ends the animations on the cards before the next round, with the functions that `cutWith` has collected.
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
      blinks_;  ///< delayed calls that let the squares of won patterns blink, by the pattern's name
  std::vector<Callback<>> callbacks_;
};

}  // namespace varlo::zavi
