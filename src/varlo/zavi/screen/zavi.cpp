#include "varlo/zavi/screen/zavi.h"

#include "domain/context/context.h"
#include "qorbin/statics.h"
#include "varlo/components/tags.h"
#include "varlo/games/games.h"
#include "varlo/games/levels.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/zavi/board/dice.h"
#include "varlo/zavi/board/power_up_game.h"
#include "varlo/zavi/board/power_up_panel.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/kart/kart_race.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/screen/prizes/prize_panel.h"
#include "varlo/zavi/screen/scenery.h"
#include "varlo/zavi/session/board.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

/// Where the parts of the screen stand. A single number is the distance from the upper edge.
struct Zavi::Layout {
  int cards;
  int board;
  int lift;  ///< how far the scenery and the dice board are raised while the dice board is open
  int buttons;
  int buttonsWithDice;
  int buttonsWithCard;
  int dice;
  int boardCard;
};

const Zavi::Layout& Zavi::layout() {
  static constexpr Layout TABLET{124, 764, 590, 620, 660, 620, 474, 447};
  // Long phones have the largest banner for news of missions. The cards stand below it, because the banner
  // comes with each extra ball that the player buys, when he must see all numbers.
  static constexpr Layout LONG_PHONE{178, 840, 400, 698, 980, 770, 740, 735};
  // On short phones the open dice board is raised further. Otherwise the footer would cover the button for
  // the dice.
  static constexpr Layout PHONE{150, 840, 580, 670, 790, 670, 560, 555};
  const auto& context = *MorveskContext::ME;
  return context.oneHandExtended ? LONG_PHONE : context.oneHandDevice ? PHONE : TABLET;
}

Zavi::Zavi(Callback<bool, bool> autoHandler) : autoHandler_(std::move(autoHandler)) { singleton(ME, this); }

void Zavi::draww() {
  const auto& at = layout();
  scenery = addComp<Scenery>();
  ballPanel = addComp<BallPanel>({{X, Statics::STAGE_WIDTH / 2}, {Y, at.cards}});
  cardPanel = addComp<CardPanelZavi>({{X, 16}, {Y, at.cards}});
  // On phones, the app with many rooms has a larger bar at the top. The panel with the payouts must stand
  // lower there, or the label of the store button would cover it.
  bool lowLabel = MorveskContext::ME->oneHandDevice && !MorveskContext::ME->singles();
  jackpot = addComp<JackpotPanel>({{Y, lowLabel ? 97 : 74}});
  powerupGame = addComp<PowerUpGame>({{Y, at.board}});
  buttonPanel = addComp<ButtonPanel>({{Y, at.buttons}});
  Point play = buttonPanel->globalToLocal(buttonPanel->playButton->localToGlobal({}));
  autoPlayPanel =
      buttonPanel->addComp(make<AutoPlayPanel>(make<CancelButton>(), make<CancelAutoButton>(), autoHandler_),
                           {{X, play.x}, {Y, play.y}});
  dicePanel = addComp<Dice>({{Y, at.dice}, {ALPHA, 0}, {VISIBLE, false}});
  powerupBoardCard = addComp<PowerupBoardCard>({{Y, at.boardCard}, {ALPHA, 0}, {VISIBLE, false}});
  prizes = addComp<PrizePanel>({{Y, 200}});
  kartGame = addComp<KartRace>();
  if (GameLevelsController::ME->isNoob(*ZaviVBB::ME)) addComp<GameTypeHint>()->animateAutoMode(true);

  prizes->doubleLine->uncovered = autoPlayPanel;
  dicePanel->rollCallBack = {this, &Zavi::walkPawn};
  powerupGame->squareReached = {this, &Zavi::showBoardCard};
  powerupGame->kartReached = {this, &Zavi::startKartGame};
  powerupGame->boardFinishedCallback = {this, &Zavi::showPanels};
  powerupGame->squaresShown = {buttonPanel.get(), &ButtonPanel::leaveBeach};
  powerupBoardCard->reRolled = {this, &Zavi::reRollDice};
  powerupBoardCard->accepted = {this, &Zavi::acceptPowerup};
}

void Zavi::dispose() {
  if (auto* bar = hud<RoomBarServices>()) bar->hideTourneyFooter();
  Component::dispose();
}

bool Zavi::bonusBoardActive() const { return powerupGame->isActive; }
bool Zavi::kartGameActive() const { return kartGame->active; }

// --- a visit to the board

void Zavi::hidePanels() {
  const auto& at = layout();
  phase_ = Phase::BOARD_OPENING;
  powerupGame->disable();
  powerupBoardCard->turnButtons(false);
  powerupBoardCard->disable();
  // Parts that are only transparent would still react to touches and to the keyboard, so make them invisible.
  Props gone{{VISIBLE, false}, {ALPHA, 0}};
  playSteps({
      {0.3, 0.6, jackpot, {{ALPHA, 0}}},
      {0.3, 0.6, ballPanel, {{ALPHA, 0}}},
      {0.3, 0.6, cardPanel, {{ALPHA, 0}}},
      {0.3, 0.6, buttonPanel, {{ALPHA, 0}}},
      {0.3, autoPlayPanel, {{TOUCHABLE, false}}},  // until then, he sees the button that ends autoplay
      {0.3, 0.6, autoPlayPanel, {{ALPHA, 0}}},
      {0.6, {this, [this] { hide(jackpot, ballPanel, cardPanel); }}},
      {0.6, buttonPanel->payout, gone},
      {0.6, buttonPanel->powerUp, gone},
      {0.6, buttonPanel->helpButton, gone},
      {0.8, {this, &Zavi::playTransition}},
      {0.8, 1.3, scenery, {{Y, -at.lift}}},
      {0.8, 1.3, powerupGame, {{Y, at.board - at.lift}}},
      {1.3, buttonPanel, {{Y, at.buttonsWithDice}}},
      {1.3, 1.6, buttonPanel, {{ALPHA, 1}}},
      {1.3, dicePanel, {{X, 0}, {VISIBLE, true}}},
      {1.3, 1.8, dicePanel, {{ALPHA, 1}}},
      {1.3, {this, &Zavi::offerDice}},
  });
}

void Zavi::offerDice() {
  phase_ = Phase::DICE_READY;
  dicePanel->clearResult();
  powerupGame->isActive = true;
  powerupGame->lockPowerupInPosition();
  BOARD_OPENED.dispatch();
}

void Zavi::rollDice() {
  phase_ = Phase::ROLLING;
  dicePanel->startDices();
}

void Zavi::walkPawn(const DiceResult& result) {
  powerupGame->movePositions(result.sum);
  hide(buttonPanel);
}

void Zavi::showBoardCard() {
  playSteps({
      {0.0, buttonPanel, {{Y, layout().buttonsWithCard}}},
      {0.5, 1.0, dicePanel, {{ALPHA, 0}}},
      {1.3, dicePanel, {{X, 800}}},
      {1.3, {this, [this] { powerupBoardCard->updateBonus(), powerupGame->updateBonus(); }}},
      {1.3, powerupBoardCard, {{VISIBLE, true}, {TOUCHABLE, false}}},
      {1.3, 1.8, powerupBoardCard, {{ALPHA, 1}}},
      {1.8, powerupBoardCard, {{ENABLED, true}, {TOUCHABLE, true}}},  // new only now to a hand that taps on
      {1.8, {this, [this] { phase_ = Phase::BOARD_CARD, powerupBoardCard->turnButtons(true); }}},
  });
}

void Zavi::reRollDice() {
  phase_ = Phase::ROLLING;
  powerupGame->moveToOriginalPosition();
  dicePanel->clearResult();
  playSteps({
      {0.0, buttonPanel, {{Y, layout().buttonsWithDice}}},
      {0.0, powerupBoardCard, {{ENABLED, false}}},
      {0.0, 0.5, powerupBoardCard, {{ALPHA, 0}}},
      {0.0, 0.3, dicePanel, {{X, 0}}},
      {0.0, 0.5, dicePanel, {{ALPHA, 1}}},
      {0.3, {this, &Zavi::rollDice}},
      {0.5, powerupBoardCard, {{VISIBLE, false}}},
      {0.5, buttonPanel, {{VISIBLE, true}}},
  });
}

void Zavi::acceptPowerup() {
  phase_ = Phase::ACCEPTING;
  Board::ME->accept();
  playSteps({
      {0.3, powerupBoardCard, {{ENABLED, false}}},
      {0.3, 0.8, powerupBoardCard, {{ALPHA, 0}}},
      {0.6, {powerupGame.get(), &PowerUpGame::movePowerupToSlot}},
      {0.6, buttonPanel->powerUp, {{VISIBLE, true}}},
      {0.6, 0.9, buttonPanel->powerUp, {{ALPHA, 1}}},
      // Show the bottom panel, because it contains the power-up bar. The panel's buttons fade in later, when
      // the dice board closes.
      {0.8, buttonPanel->containerButtons, {{ALPHA, 0}}},
      {0.8, {this, [this] { hide(powerupBoardCard, dicePanel), show(buttonPanel); }}},
  });
}

void Zavi::startKartGame() {
  phase_ = Phase::KART_RACE;
  kartGame->activate({this, &Zavi::removeKartGame});
  playSteps({
      {1.5, {this, [] { Board::ME->accept(); }}},
      {1.6, {this, [this] { hide(scenery, powerupGame, dicePanel); }}},  // the race covers them now
  });
}

/// Closes the kart race and moves the pawn to the next square, because the pawn never stays on the square
/// that starts the race.
void Zavi::removeKartGame() {
  phase_ = Phase::ROLLING;
  kartGame->deactivate();
  show(scenery, powerupGame, dicePanel);
  dicePanel->clearResult();
  powerupGame->moveToOriginalPosition();
  playSteps({
      {0.5, 1.0, dicePanel, {{ALPHA, 0}}},
      {0.8, {this, [this] { powerupGame->updateBonus(true), powerupGame->movePositions(1); }}},
  });
}

void Zavi::showPanels() {
  const auto& at = layout();
  phase_ = Phase::BOARD_CLOSING;
  powerupGame->isActive = false;
  BOARD_CLOSING.dispatch();
  playSteps({
      {1.0, {this, &Zavi::playTransition}},
      {1.0, 1.3, scenery, {{Y, 0}}},
      {1.0, 1.3, powerupGame, {{Y, at.board}}},
      {1.0,
       {this, [this] { show(jackpot, ballPanel, cardPanel, buttonPanel->payout, buttonPanel->helpButton); }}},
      {1.0, 1.3, jackpot, {{ALPHA, 1}}},
      {1.0, 1.3, ballPanel, {{ALPHA, 1}}},
      {1.0, 1.3, cardPanel, {{ALPHA, 1}}},
      {1.0, 1.3, buttonPanel, {{Y, at.buttons}}},
      {1.0, 1.3, autoPlayPanel, {{ALPHA, 1}}},
      {1.0, 1.3, buttonPanel->containerButtons, {{ALPHA, 1}}},
      {1.0, 1.3, buttonPanel->payout, {{ALPHA, 1}}},
      {1.0, 1.3, buttonPanel->helpButton, {{ALPHA, 1}}},
      {1.3, {this, [this] { powerupGame->resetBoard(), powerupGame->enable(); }}},
      {1.3, autoPlayPanel, {{TOUCHABLE, true}}},
      {1.3, {this, [this] { phase_ = Phase::BINGO, BOARD_CLOSED.dispatch(); }}},
  });
}

void Zavi::playTransition() { Sounds::ME->playFx(SoundID::BOARD_TRANSITION); }

}  // namespace varlo::zavi
