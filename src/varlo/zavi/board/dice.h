#pragma once

#include <optional>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct DiceResult {
  int dice1 = 0;  ///< the left die
  int dice2 = 0;
  int sum = 0;
};

/// The table with the two dice. It is as wide as the screen and 170 high, and stands at x 0.
class Dice : public Component {
 public:
  static inline Weak<Dice> ME;
  Dice() { singleton(ME, this); }

  /// Rolls the dice. The next `startDices` shows the result. False when the player cannot pay for rolling
  /// again.
  bool roll();
  /// Shows the result of `roll`, and calls `rollCallBack` after 2.2 seconds. If `roll` has not been called,
  /// rolls first.
  void startDices();
  /// Lowers the shown sum by one, for a step of the pawn. Does nothing while no sum is shown.
  void decreaseDiceDisplayNumber();
  /// Empties the table.
  void clearResult();
  void dispose() override;

  /// called when the dice have stopped, with their result, so that the pawn can move
  Callback<const DiceResult&> rollCallBack;
  int diceResult = 0;  ///< sum of the last roll

  Ref<MorveskTextField> sumText;

  /// VALUE is the shown sum.
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  void draww() override;

 private:
  class Die;
  void showNumber(int number);
  void reportSum();

  Ref<Die> left_;
  Ref<Die> right_;
  std::optional<DiceResult> rolled_;  ///< the dice of a roll that has not been shown yet
  int number_ = 0;
  int unreported_ = 0;  ///< the sum while the dice roll; the missions hear of it when they have stopped
};

}  // namespace varlo::zavi
