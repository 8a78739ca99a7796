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

/// The screen of the room. It contains all visible parts, and controls a visit to the dice board, where the
/// player wins power-ups. Each phase of the visit is a timeline. At the end of a phase the screen waits for
/// the player or starts the next phase.
class Zavi : public Component {
 public:
  static inline Weak<Zavi> ME;
  /// `autoHandler` is called when the player starts or ends autoplay. Its first argument tells whether
  /// autoplay is on, the second whether autoplay buys extra balls.
  explicit Zavi(Callback<bool, bool> autoHandler);

  enum class Phase {
    BINGO,  ///< the player sees the cards and balls; the dice board is closed
    BOARD_OPENING,
    DICE_READY,
    ROLLING,  ///< the dice are rolled and the pawn moves
    BOARD_CARD,
    KART_RACE,
    ACCEPTING,  ///< the power-up's icon flies into the power-up bar at the bottom
    BOARD_CLOSING
  };
  Phase phase() const { return phase_; }
  bool bonusBoardActive() const;
  bool kartGameActive() const;

  /// Opens the board.
  void hidePanels();
  void rollDice();

  // The stages of a visit to the dice board. At each of these events, the room's view changes what the play
  // button does.
  Event<> BOARD_OPENED{"BOARD_OPENED"};  ///< the dice can be rolled
  Event<> BOARD_CLOSING{"BOARD_CLOSING"};
  Event<> BOARD_CLOSED{"BOARD_CLOSED"};  ///< the dice board has closed; the player can start a round

  void dispose() override;

  // The visible parts of the room, from back to front.
  Ref<Scenery> scenery;
  Ref<BallPanel> ballPanel;
  Ref<CardPanelZavi> cardPanel;
  /// the bar above the cards; in front of them, because for VIP players a tag hangs from it
  Ref<JackpotPanel> jackpot;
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
