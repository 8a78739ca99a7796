#pragma once

#include <vector>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class IconPowerUp;
class ZaviParticle;

/// The board on the beach: 17 squares in a loop, and the pawn. While it is closed there is only sand, and a tap
/// shows it for three seconds.
///
/// A turn: `lockPowerupInPosition`, `movePositions`, `updateBonus`, `movePowerupToSlot`, `resetBoard`. Before a
/// second walk, be it a re-roll or the step after a race, comes `moveToOriginalPosition`.
class PowerUpGame : public TouchableComponent {
 public:
  static inline Weak<PowerUpGame> ME;
  PowerUpGame() { singleton(ME, this); }

  /// Puts the pawn on a square, when the room starts.
  void setPlayerPosition(int square);
  /// Shows the board for as long as it is open.
  void lockPowerupInPosition() { displayPowerupsAnima(true); }
  /// Shows it when it is hidden, and hides it when it shows; locked, it shows and stays.
  void displayPowerupsAnima(bool locked = false);

  /// Walks the pawn. A second after its landing comes `kartReached` or `squareReached`.
  void movePositions(int moves);
  /// The next walk starts at the session's square; after a race at the one before it, where the pawn still stands.
  void updateBonus(bool isCart = false);
  /// Throws what the pawn has landed on into the power-up bar; two seconds later comes `boardFinishedCallback`.
  void movePowerupToSlot();
  /// Puts the icon on which the pawn has landed back on its square.
  void moveToOriginalPosition();
  /// After a turn: the board shows for three more seconds, then it hides and hears taps again.
  void resetBoard();

  void dispose() override;

  bool isActive = false;  ///< the board is open; the room's screen says so

  // For the room's screen.
  Callback<> kartReached;            ///< it opens the race
  Callback<> squareReached;          ///< it takes the dice away and shows the card
  Callback<> boardFinishedCallback;  ///< it goes back to the cards
  Callback<bool> squaresShown;       ///< the squares come into sight, or leave it: it keeps them free

  Ref<IconPowerUp> pawn;
  /// The middle of a square, in the board's coordinates.
  static Point placeOf(int square);

 protected:
  void draww() override;

 private:
  struct Square {
    Ref<MorveskImage> base;
    Ref<Component> holder;  ///< hides what sinks below the square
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
  int start_ = 0;    ///< where the next walk begins
  int current_ = 0;  ///< where the pawn stands, or will when its walk is over
  bool landed_ = false;
  bool shown_ = false;
  bool hearsTaps_ = true;
};

}  // namespace varlo::zavi
