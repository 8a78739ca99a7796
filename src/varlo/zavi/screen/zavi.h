#pragma once

#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

class AutoPlayPanel;
class BallPanel;
class ButtonPanel;
class CardPanelZavi;
class Dice;
class JackpotPanel;
class KartRace;
class PowerUpGame;
class PowerupBoardCard;
class PrizePanel;
class Scenery;
struct DiceResult;

/// The screen of the featured room. It holds all that can be seen there, and leads through a visit to the
/// board: each phase is one timeline, which ends by waiting for the player or by beginning the next.
class Zavi : public Component {
 public:
  static inline Weak<Zavi> ME;
  /// The panel of autoplay turns that on or off with the handler, with extra balls or without.
  explicit Zavi(Callback<bool, bool> autoHandler);

  enum class Phase {
    BINGO,  ///< cards and balls; the board rests below them
    BOARD_OPENING,
    DICE_READY,
    ROLLING,  ///< the dice roll, and the pawn walks
    BOARD_CARD,
    KART_RACE,
    ACCEPTING,  ///< the icon flies into the power-up bar
    BOARD_CLOSING
  };
  Phase phase() const { return phase_; }
  bool bonusBoardActive() const;
  bool kartGameActive() const;

  /// Opens the board.
  void hidePanels();
  void rollDice();

  // For whoever rules the play button.
  Event<> BOARD_OPENED{"BOARD_OPENED"};  ///< the dice wait
  Event<> BOARD_CLOSING{"BOARD_CLOSING"};
  Event<> BOARD_CLOSED{"BOARD_CLOSED"};  ///< the cards are back

  void dispose() override;

  // From the back to the front.
  Ref<Scenery> scenery;
  Ref<BallPanel> ballPanel;
  Ref<CardPanelZavi> cardPanel;
  Ref<JackpotPanel> jackpot;  ///< a VIP player's tag hangs from it over the cards
  Ref<PowerUpGame> powerupGame;
  Ref<ButtonPanel> buttonPanel;
  Ref<AutoPlayPanel> autoPlayPanel;
  Ref<Dice> dicePanel;
  Ref<PowerupBoardCard> powerupBoardCard;
  Ref<PrizePanel> prizes;
  Ref<KartRace> kartGame;

 protected:
  void draww() override;

 private:
  struct Layout;
  static const Layout& layout();

  void offerDice();
  void walkPawn(const DiceResult& result);
  void showBoardCard();
  void reRollDice();
  void acceptPowerup();
  void startKartGame();
  void removeKartGame();
  void showPanels();
  void playTransition();

  Callback<bool, bool> autoHandler_;
  Phase phase_ = Phase::BINGO;
};

}  // namespace varlo::zavi
