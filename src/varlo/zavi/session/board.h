#pragma once

#include <optional>

#include "platform/core/one.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

/// A visit to the board: one free roll, then at most one paid roll and one paid doubling, then `accept`. What
/// the dice bring is stored at once (`BonusSession`), so leaving in the middle loses nothing. The server books a price
/// only after it has stored what was paid for, so a player whose program is killed in between loses nothing.
class Board : public Object {
 public:
  static inline One<Board> ME;
  static constexpr int ELEMENT_COUNT = BOARD_SQUARES;
  static constexpr const auto& elements = BOARD;
  /// Negative, and the same at every stake.
  static const StatsMoney ROLL_AGAIN_MONEY;

  /// Moves the pawn and starts the power-up there; from the kart's square it goes one further. Nothing when
  /// the cash for a second roll is not there. Throws when no roll is left.
  std::optional<DiceRoll> rollDice();
  bool canRerollDice() const;

  bool canDoubleDuration() const;
  /// Negative; nothing while the session is inactive.
  std::optional<StatsMoney> doubleDurationMoney() const;
  /// False when the cash is not there. Throws when it was doubled before.
  bool doubleDuration();

  /// Ends the visit. After a roll to the kart the first call only accepts the race.
  void accept();
  /// Forgets a visit that was cut off: the next begins with its free roll.
  void reset();

  bool kartBonusWalk = false;  ///< the dice have brought the race, which has not been accepted yet

 private:
  DiceRoll move(Callback<> stored = {});

  bool canReroll_ = true;
  bool canDouble_ = true;
  bool diceRolled_ = false;
};

}  // namespace varlo::zavi
