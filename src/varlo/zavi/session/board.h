#pragma once

#include <optional>

#include "platform/core/one.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

/// A visit to the board: a free roll, at most one paid roll and one paid doubling, and then `accept`. Results
/// are stored at once in `BonusSession`, so the player loses nothing by leaving. A price is sent to the
/// server only after the server has stored what was bought, so nothing is lost if the program ends in
/// between.
class Board : public Object {
 public:
  static inline One<Board> ME;
  static constexpr int ELEMENT_COUNT = BOARD_SQUARES;
  static constexpr const auto& elements = BOARD;
  /// The price for rolling the dice again, as a negative amount. It is the same for every stake.
  static const StatsMoney ROLL_AGAIN_MONEY;

  /// Moves the pawn and starts the power-up of its new square. When the dice lead to the kart's square, there
  /// is a race, and the pawn then stands on the next square. No value when the player cannot pay for a second
  /// roll. Throws when no roll is left.
  std::optional<DiceRoll> rollDice();
  bool canRerollDice() const;

  bool canDoubleDuration() const;
  /// The price for doubling the power-up's duration, as a negative amount. No value while `BonusSession` is
  /// inactive.
  std::optional<StatsMoney> doubleDurationMoney() const;
  /// Doubles the power-up's duration. False when the player cannot pay. Throws when the duration has been
  /// doubled before.
  bool doubleDuration();

  /// Ends the visit to the dice board. If the pawn has reached the kart's square, the first call only accepts
  /// the race, and the next one ends the visit.
  void accept();
  /// Forgets the current visit to the dice board, even if it was interrupted. The next visit begins with a
  /// free roll.
  void reset();

  /// the pawn has reached the kart's square, and the race has not been accepted yet
  bool kartBonusWalk = false;

 private:
  DiceRoll move(Callback<> stored = {});

  bool canReroll_ = true;
  bool canDouble_ = true;
  bool diceRolled_ = false;
};

}  // namespace varlo::zavi
