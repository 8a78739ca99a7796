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

/// The table with the two dice: a strip of 170 right across the screen, at home at x 0.
class Dice : public Component {
 public:
  static inline Weak<Dice> ME;
  Dice() { singleton(ME, this); }

  /// Asks the board for a roll, which the next `startDices` shows. False when a re-roll cannot be paid.
  bool roll();
  /// Shows the roll, and makes it first unless `roll` has. `rollCallBack` comes 2.2 seconds later.
  void startDices();
  /// One step of the pawn less to go. Does nothing while no sum is shown.
  void decreaseDiceDisplayNumber();
  /// An empty table.
  void clearResult();

  Callback<const DiceResult&> rollCallBack;  ///< the room's screen walks the pawn
  int diceResult = 0;                        ///< the last sum

  Ref<MorveskTextField> sumText;

  /// VALUE is the number that the sum shows.
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  void draww() override;

 private:
  class Die;
  void showNumber(int number);

  Ref<Die> left_;
  Ref<Die> right_;
  std::optional<DiceResult> rolled_;  ///< and not shown yet
  int number_ = 0;
};

}  // namespace varlo::zavi
