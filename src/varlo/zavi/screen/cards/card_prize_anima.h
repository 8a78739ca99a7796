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

/// Lights a won pattern square by square, outward from the one that has completed it, and then blinks all of
/// it. The steps are calls of the card, so they end when it is cleared.
///
/// It also knows whatever else moves on the cards, so that a new round can cut all of it at once.
class CardPrizeAnima : public Object {
 public:
  static inline One<CardPrizeAnima> ME;

  void propagateForLine(CardZavi& card, Square from);
  /// `line2` is the other row of the pattern.
  void propagateForDouble(CardZavi& card, Square from, int line2);
  void propagateForFull(CardZavi& card, Square from);
  void propagateForBox(CardZavi& card, Square from);

  /// Whoever sets something going on a card says how it is ended. Saying the same twice is saying it once.
  void cutWith(Callback<> cleanUp);
  /// Ends the blinks that are still to come, and calls each clean-up once.
  void destroyCalls();
  /// The room closes.
  void dispose();

 private:
  void spread(CardZavi& card, Square from);
  void highlight(CardZavi& card, Square square, double delay);
  void blinkALine(CardZavi& card, int blinks, int row);
  void blink(CardZavi& card, const std::string& key, Squares squares, int blinks, double delay);
  void cancelBlinks();

  std::map<std::string, Ref<DelayedCall>>
      blinks_;  ///< for each row and the box the latest, on whichever card
  std::vector<Callback<>> callbacks_;
};

}  // namespace varlo::zavi
