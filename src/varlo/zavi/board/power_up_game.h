#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class IconPowerUp;
class ZaviParticle;

/// The room's board, with 17 squares and the pawn. While the player plays bingo, the squares are hidden. A
/// tap on the board shows them for three seconds.
///
/// For a visit to the board, call in this order: `lockPowerupInPosition` to show the squares, `movePositions`
/// and `updateBonus` to move the pawn, `movePowerupToSlot` to show the new power-up in the bottom panel, and
/// `resetBoard` to hide the squares.
class PowerUpGame : public TouchableComponent {
 public:
  static inline Weak<PowerUpGame> ME;
  PowerUpGame() { singleton(ME, this); }

  /// Puts the pawn on a square. Called when the room starts.
  void setPlayerPosition(int square);
  /// Shows the board's squares until `resetBoard` is called.
  void lockPowerupInPosition() { displayPowerupsAnima(true); }
  /// Shows the board's squares for three seconds, or hides them if they are visible. With `locked` they are
  /// shown until `resetBoard`.
  void displayPowerupsAnima(bool locked = false);

  /// Moves the pawn. A second after it has arrived, `kartReached` or `squareReached` is called.
  void movePositions(int moves);
  /// Puts the pawn where its next move begins: on its saved square or, after a kart race (`isCart`), on the
  /// square of the race.
  void updateBonus(bool isCart = false);
  /// Throws the reached power-up into the power-up bar. Two seconds later `boardFinishedCallback` is called.
  void movePowerupToSlot();
  /// Puts the icon of the reached power-up back on its square. Call this before the pawn moves again, or the
  /// icon stays in the air.
  void moveToOriginalPosition();
  /// Ends the pawn's turn, and hides the board's squares three seconds later.
  void resetBoard();

  void dispose() override;

  /// true while the player throws the dice and the pawn moves; taps on the board have no effect then
  bool isActive = false;

  // Set by the room's screen.
  Callback<> kartReached;  ///< opens the race
  /// called when the pawn has arrived; shows which power-up the player gets
  Callback<> squareReached;
  Callback<> boardFinishedCallback;  ///< called when the pawn's turn is over; shows the bingo cards again
  /// hides the HELP button while the board's squares are visible, because both need the same place
  Callback<bool> squaresShown;

  Ref<IconPowerUp> pawn;
  /// The middle of a square in the board's coordinates.
  static Point placeOf(int square);

 protected:
  void draww() override;

 private:
  struct Square {
    Ref<MorveskImage> base;
    Ref<Component> holder;  ///< hides the part of the icon that has sunk below the square
    Ref<IconPowerUp> icon;
  };

  void onPress();
  void standPawnOn(int square);
  void fidget();
  void touchDown();
  void land();
  void throwIcon();
  void onIconArrived();
  void restoreIcons();

  std::vector<Square> squares_;
  Ref<Component> icons_;
  Ref<MorveskImage> thrown_;
  Ref<ZaviParticle> explosion_;
  int start_ = 0;    ///< the square where the next move begins
  int current_ = 0;  ///< the pawn's square, or its destination while it moves
  bool landed_ = false;
  bool shown_ = false;
  bool hearsTaps_ = true;
};

}  // namespace varlo::zavi
