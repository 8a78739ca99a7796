#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class IconPowerUp;
class ZaviParticle;

/// The board on the beach: a loop of 17 squares, and the pawn. While it is closed only the sand is visible,
/// and a tap shows the squares for three seconds.
///
/// For a turn call `lockPowerupInPosition`, `movePositions`, `updateBonus`, `movePowerupToSlot` and
/// `resetBoard`. Before moving the pawn again, after a second roll or a race, call `moveToOriginalPosition`.
class PowerUpGame : public TouchableComponent {
 public:
  static inline Weak<PowerUpGame> ME;
  PowerUpGame() { singleton(ME, this); }

  /// Puts the pawn on a square. Called when the room starts.
  void setPlayerPosition(int square);
  /// Shows the squares until `resetBoard`.
  void lockPowerupInPosition() { displayPowerupsAnima(true); }
  /// Shows the board's squares for three seconds, or hides them if they are visible. With `locked` they are
  /// shown until `resetBoard`.
  void displayPowerupsAnima(bool locked = false);

  /// Moves the pawn. A second after it has arrived, `kartReached` or `squareReached` is called.
  void movePositions(int moves);
  /// Puts the pawn on the square that `BonusSession` has stored. Its next move begins there. After a race,
  /// the stored square is already the next one after the kart's square. With `isCart` the pawn is put on the
  /// kart's square, so that the player sees it leave.
  void updateBonus(bool isCart = false);
  /// Throws the reached power-up into the power-up bar. Two seconds later `boardFinishedCallback` is called.
  void movePowerupToSlot();
  /// Puts the power-up's icon back on its square.
  void moveToOriginalPosition();
  /// Ends the pawn's turn. The board's squares stay visible for three seconds; after that the player can tap
  /// the sand again to see them.
  void resetBoard();

  void dispose() override;

  /// whether the board is open for a turn; its squares stay visible then, so taps on the sand are ignored
  bool isActive = false;

  // Set by the room's screen.
  Callback<> kartReached;  ///< opens the race
  /// called when the pawn has arrived; removes the dice and shows the card with the power-up
  Callback<> squareReached;
  Callback<> boardFinishedCallback;  ///< called at the end of the visit; shows the bingo cards again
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
