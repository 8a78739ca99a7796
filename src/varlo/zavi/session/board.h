#pragma once

#include <optional>

#include "platform/core/singleton.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

/// A visit to the board. The first roll of the dice is free. Then the player can pay for one more roll, and
/// for doubling the power-up's duration. The server first stores the purchase, and then takes the money, so
/// nobody pays for a lost purchase.
class Board : public Object {
 public:
  static inline Singleton<Board> ME;
  static constexpr int ELEMENT_COUNT = BOARD_SQUARES;
  static constexpr const auto& elements = BOARD;
  /// The amount to book when the player rolls the dice again. It is negative, because the player pays it.
  static const StatsMoney ROLL_AGAIN_MONEY;

  /// Rolls the dice, moves the pawn and starts the power-up of its new square. Returns what the dice show, or
  /// nothing when the player cannot pay for a second roll. Throws when no roll is left.
  std::optional<DiceRoll> rollDice();
  bool canRerollDice() const;

  bool canDoubleDuration() const;
  /// Returns the amount to book when the player doubles the power-up's duration. It is negative, because the
  /// player pays it.
  std::optional<StatsMoney> doubleDurationMoney() const;
  /// Doubles the power-up's duration. False when the player cannot pay. Throws when the duration has been
  /// doubled before.
  bool doubleDuration();

  /// Accepts what the dice have brought: a power-up or a kart race. Accepting a power-up also ends the visit
  /// to the dice board.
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
