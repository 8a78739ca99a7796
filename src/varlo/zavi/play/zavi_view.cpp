/*
 * Builds the room's screen and controllers and turns the engine's calls into changes on them,
 * while events from the screen travel back to the engine. The constructor hands the view to the
 * engine, makeComponent() supplies the screen, and initiate() makes the controllers and connects
 * the events; the closing steps cut off callers before the objects are released. A round passes
 * from processRound() through the extras to endRound(), with the motion controller told at each
 * step. The board has its own course: openBoard(), then offerDice(), closeBoard() and
 * leaveBoard(), the last three started by the screen's events.
 */
#include "varlo/zavi/play/zavi_view.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "platform/app/app.h"
#include "platform/input/presses.h"
#include "qorbin/log/utils.h"
#include "varlo/navigation/screens.h"
#include "varlo/zavi/board/power_up_game.h"
#include "varlo/zavi/board/power_up_panel.h"
#include "varlo/zavi/common/assets.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/play/buttons_controller.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/play/zavi_auto_collector.h"
#include "varlo/zavi/play/zavi_controller.h"
#include "varlo/zavi/screen/balls/ball_controller.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/cards/card_prize_anima.h"
#include "varlo/zavi/screen/cards/cards_controller.h"
#include "varlo/zavi/screen/cards/idle_demo.h"
#include "varlo/zavi/screen/help/help_popup.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/screen/prizes/prize_controller.h"
#include "varlo/zavi/screen/prizes/prize_panel.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/bonus_session.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

// --- the start and the end

ZaviView::ZaviView() {
  ME = this;
  AssetsManagerZavi::ME->load();
  // The engine knows the view from here on, before initiate() has made the controllers. That is
  // why setNewRound(), bonusRestored() and setAutoPlay() first ask isInitiated().
  ZaviEngine::ME->view(this);
}

Ref<Component> ZaviView::makeComponent() {
  // The field keeps the same screen that is returned, since initiate() and the engine's calls work
  // on its parts.
  return screen_ = make<Zavi>(Callback<bool, bool>{this, &ZaviView::setAutoPlay});
}
Ref<AutoCollector> ZaviView::makeCollector() { return make<ZaviAutoCollector>(); }

void ZaviView::initiate() {
  VarloView::initiate();
  registerSounds();
  // isInitiated() tests this field, so the view counts as initiated from here on, although the
  // other controllers are made only in the lines below.
  cards_ = make<CardsController>();
  motion_ = make<RoundMotion>();
  balls_ = make<BallController>();
  prizes_ = make<PrizeController>();
  jackpot_ = make<JackpotController>();
  buttons_ = make<ButtonsController>(*screen_->buttonPanel);
  demo_ = make<IntervalCardPatternController>();

  jackpot_->initiate();
  // Comes after the controllers exist, because view methods such as processRound() and endRound()
  // use them without a null test.
  ZaviEngine::ME->viewInitiated();
  offerPlayOrBoard();
  Screens::ME->HELP_ZAVI.link(make<HelpPopupController>());
  startMusic();
  demo_->playIntervalAnimation();
  wire();
}

void ZaviView::wire() {
  screen_->cardPanel->BALL_PICKED.listen({this, &ZaviView::pickBall});
  screen_->prizes->doubleLine->SKIPPED.listen({this, &ZaviView::skipDoubleLine});
  screen_->buttonPanel->playButton->TURNED.listen({this, &ZaviView::restoreMusic});
  screen_->BOARD_OPENED.listen({this, &ZaviView::offerDice});
  screen_->BOARD_CLOSING.listen({this, &ZaviView::closeBoard});
  screen_->BOARD_CLOSED.listen({this, &ZaviView::leaveBoard});
}

void ZaviView::stopCalls() {
  // The engine is detached first, so that it does not call into a view that is closing. The null
  // tests below cover a view that is closed before initiate() ran or before its screen was made.
  ZaviEngine::ME->view(nullptr);
  if (motion_) motion_->dispose();
  if (demo_) demo_->dispose();
  if (jackpot_) jackpot_->dispose();
  CardPrizeAnima::ME->dispose();
  if (!screen_) return;
  screen_->stopSteps();
  screen_->destroyDelayedCalls();
}

void ZaviView::disposeControllers() {
  ME = {};
  Screens::ME->HELP_ZAVI.unlink();
  // Here and below, the field is emptied before its object is disposed, so a call that comes back
  // meanwhile finds null, and a second disposal does nothing. Emptying cards_ also makes
  // isInitiated() false.
  if (auto balls = std::exchange(balls_, nullptr)) balls->dispose();
  if (auto buttons = std::exchange(buttons_, nullptr)) buttons->dispose();
  if (auto cards = std::exchange(cards_, nullptr)) cards->dispose();
  if (auto prizes = std::exchange(prizes_, nullptr)) prizes->dispose();
}

void ZaviView::unloadAssets() { AssetsManagerZavi::ME->unload(); }

// --- between rounds

void ZaviView::setNewRound(VBNewRound& newRound) {
  if (!isInitiated()) return;
  auto& rack = *screen_->ballPanel;
  cards_->clear();
  rack.enableSunAnimation();
  if (BonusSession::ME->is(AdditionalDefaultBallsBonus)) {
    rack.showPlusBall();
  } else {
    rack.hidePlusBall();
  }
  screen_->buttonPanel->payout->clear();
  // The cast is unchecked, so the engine must pass a NewRound here.
  cards_->setNewRound(static_cast<NewRound&>(newRound));
  screen_->jackpot->update();
  showBonus();
  // The heartbeat is registered as a loop and would otherwise go on into the new round.
  Sounds::ME->stopFx(SoundID::HEART_BEAT);
}

void ZaviView::showBonus() {
  screen_->buttonPanel->powerUp->updateBonus();
  screen_->jackpot->updateBonus();
}

void ZaviView::stakeWalked(int unitaryStake) {
  screen_->buttonPanel->payout->updateBetLabel(unitaryStake);
  screen_->buttonPanel->powerUp->updateBarBackColor(unitaryStake);
  screen_->jackpot->updateBarBackColorAndValues(unitaryStake);
  // The bet label and the bars follow the stake at any time, but the cards are recoloured and
  // cleared only while a new round is waiting.
  if (!ZaviEngine::ME->newRound) return;
  for (const auto& card : screen_->cardPanel->cardList) card->setHeaderColor(unitaryStake);
  ZaviEngine::ME->clearCards();
  openTotalPrice();
}

void ZaviView::bonusRestored() {
  if (!isInitiated()) return;
  ZaviEngine::ME->clearCards();
  offerPlayOrBoard();
}

void ZaviView::offerPlayOrBoard() {
  const auto& session = *BonusSession::ME;
  screen_->powerupGame->setPlayerPosition(session.bonusIndex());
  // With 0 rounds left on the power-up the button leads to the board; with 1 or more it plays.
  buttons_->setState(session.remainingRounds() == 0 ? ButtonsController::BONUS : ButtonsController::PLAY);
}

void ZaviView::setAutoPlay(bool autoPlay, bool extras) {
  if (!isInitiated()) return;
  Utils::log("AUTOPLAY: " + logText(autoPlay) + " | EXTRAS: " + logText(extras));
  auto& panel = *screen_->buttonPanel;
  if (autoPlay) {
    AutoPlayController::ME->enableAutoPlay(
        extras, {.playButton = panel.playButton.get(),
                 .endButton = panel.endButton.get(),
                 .tryPurchaseExtraCash = [] { return ZaviEngine::ME->tryExtraCash(); },
                 .stopHeld = [] { return AutoPlayPanel::ME->stopHeld(); },
                 .showButtons = {buttons_.get(), &ButtonsController::showButtons}});
    return AutoPlayController::ME->onButtonEnabled(true);
  }
  AutoPlayController::ME->disableAutoPlay();
  // Only a round that has not begun loses its free-spin mark. While engine.round is set, newRound
  // is left as it is.
  if (const auto& engine = *ZaviEngine::ME; !engine.round && engine.newRound)
    engine.newRound->freeSpin = false;
  panel.freeSpinBigTag->hide();
  if (buttons_->cancellable()) panel.showExtraLayout();
}

// --- the bottom panel

void ZaviView::openTotalPrice() { screen_->buttonPanel->payout->openTotalPrice(); }

void ZaviView::showFreeSpinTag(bool freeSpins) {
  screen_->buttonPanel->freeSpinBigTag->visible(freeSpins);
  if (freeSpins) screen_->buttonPanel->freeTag->hide();
}

void ZaviView::showFreeSpinCount(int count) {
  const auto& panel = *screen_->buttonPanel;
  // Stakes are offered only when no free spins are left. A count of 3 withdraws them and, if the
  // button is in its PLAY phase, starts the tag; a count of 0 offers them and stops the tag.
  panel.payout->offerStakes(count == 0);
  auto& tag = *panel.freeTag;
  // it hangs on PLAY, and not on the buttons that lead over the board
  if (count > 0 && panel.playButton->phase() == PlayButton::PLAY) {
    tag.startBGAnim(count);
  } else {
    tag.stopBGAnim();
  }
}

void ZaviView::playRefused() {
  screen_->buttonPanel->freeSpinBigTag->hide();
  // The screen keeps this call under a name, so stopCalls() ends it with the screen's other
  // delayed calls if the room closes before the 0.1 has passed.
  screen_->delayCall("verifyFreeTag",
                     juggler->delayCall({ZaviEngine::ME.get(), &ZaviEngine::verifyFreeTag}, 0.1));
}

void ZaviView::showPrizeBox() {
  screen_->buttonPanel->payout->disable();
  screen_->buttonPanel->payout->showPrizeComp();
}

// --- a round

void ZaviView::processRound(const Ref<Round>& round) {
  // Calls left from the previous prize animation end before the cards are cleared, or they could
  // still change the cards of the new round.
  CardPrizeAnima::ME->destroyCalls();
  cards_->clear();
  screen_->cardPanel->enableCardShuffle(false);
  motion_->triggerRound(round);
  showBonus();
  cards_->processRound(*round);
  screen_->buttonPanel->payout->closeTotalPrice();
}

void ZaviView::skipDoubleLine() {
  App::ME->presses().uncoversWhatHeKnows(screen_->buttonPanel->playButton.get());
  // The sound is stopped as well as the motion's interval, because it would otherwise play on to
  // its end after the skip.
  Sounds::ME->stopFx(SoundID::PRIZES_DOUBLE_LINE);
  motion_->removeAnimInterval();
  screen_->buttonPanel->playButton->awaitRest();
}

void ZaviView::pickBall(int ball) {
  // The rack gets the number here, before the engine is told; the view's own notifyPickedBall()
  // passes none on to the motion.
  screen_->ballPanel->setRadovBall(ball);
  ZaviEngine::ME->notifyPickedBall(ball);
}

void ZaviView::processExtra(const Extra&) {
  screen_->ballPanel->disableSunAnimation();
  motion_->triggerExtra();
}
void ZaviView::notifyPickedBall(int) { motion_->notifyPickedBall(); }
void ZaviView::endRound() { motion_->endRound(); }

void ZaviView::halt() {
  if (motion_) motion_->halt();
}

// --- the board

void ZaviView::openBoard() {
  // The flag false goes with the board's movement: it is given here and in closeBoard(), while
  // offerDice() and leaveBoard() set the state without it once the board has finished opening or
  // closing.
  buttons_->setState(ButtonsController::BONUS, false);
  screen_->buttonPanel->freeSpinBigTag->hide();
  // the help button must not appear over the open dice board; it returns together with the cards
  screen_->destroyCall("showHelpButton");
  screen_->hidePanels();
}

void ZaviView::offerDice() {
  // The cards may be showing examples of patterns. End them, because they would hide the marks of the new
  // power-up.
  demo_->stopIntervalAnimation();
  buttons_->setState(ButtonsController::DICE);
}

void ZaviView::closeBoard() {
  buttons_->setState(ButtonsController::PLAY, false);
  AutoPlayController::ME->beforePlay();
}

void ZaviView::leaveBoard() {
  navigator()->autoInitiatedLock(false);
  AutoPlayController::ME->hesitate();  // the stop button has been fading in until now
  // PLAY has to be set before the tag is checked, because showFreeSpinCount() starts the tag only
  // on a button in that phase.
  buttons_->setState(ButtonsController::PLAY);
  ZaviEngine::ME->verifyFreeTag();
}

// --- sound

void ZaviView::registerSounds() {
  using Id = SoundID;
  struct Preset {
    std::vector<std::string> ids;
    int loops;
    // Empty for sounds that set no volume of their own; registerProps() then gets no transform.
    // KART_SLOT, PEEL_AUTOMATIC and BUTTON_CLICK are registered this way.
    std::optional<double> volume = {};
  };
  const Preset presets[]{
      {{Id::EXTRA_BALL_ACTIVATED}, 1, 0.5},
      {{Id::PEEL, Id::HEART_BEAT}, Sounds::LOOP, 0.2},
      {{Id::LOOP}, Sounds::LOOP, 0.6},
      {{Id::CASHIM_COLLECT}, 1, 0.2},
      {{Id::ROLL_DICE, Id::COLLECT_BOARD_ITEM, Id::COLLECT_BOARD_EMPTY_ITEM}, 1, 1.0},
      {{Id::BOARD_TRANSITION, Id::EXTRA_BALL_SHOT, Id::BALL_SHOT}, 1, 0.4},
      {{Id::COINS_COLLECT}, Sounds::LOOP, 1.0},
      {{Id::PRIZES_SINGLE_LINE}, 1, 0.5},
      {{Id::PRIZES_DOUBLE_LINE, Id::PRIZES_BOX, Id::PRIZES_FULL}, 1, 0.8},
      {{Id::PEEL_HIT1, Id::POWERUP_RADOV_BALL}, 0, 0.4},
      {{Id::KART_SLOT, Id::PEEL_AUTOMATIC}, Sounds::LOOP},
      {{Id::BUTTON_CLICK}, 1},
  };
  for (const auto& [ids, loops, volume] : presets) {
    Sounds::ME->registerProps(ids, loops, volume ? Sounds::Transform({*volume, 0}) : std::nullopt);
  }
}

void ZaviView::startMusic() {
  auto& sounds = *Sounds::ME;
  // The music has an introduction, which plays only once, and then a loop. If the introduction is
  // interrupted, the music continues with the loop.
  sounds.removeMusicExceptions(SoundID::INTRO);
  sounds.setMusicVolume(0.8);
  sounds.playMusic(SoundID::INTRO);
  // The channel can be null. Then nothing starts the loop here, and restoreMusic() does so later
  // if no music is playing.
  if (auto channel = sounds.getSoundChannel()) {
    channel->complete.listen({this, [] { Sounds::ME->playMusic(SoundID::LOOP, {}, Sounds::LOOP); }});
  }
  sounds.addMusicExceptions(SoundID::INTRO, SoundID::LOOP);
}

/// Fades the music in again when the play button is enabled after a round. Only for the program with one
/// room, because with many rooms `PlayButton` does this.
void ZaviView::restoreMusic(bool buttonOn) {
  // Three cases leave the music alone: the button was turned off, a round is still running, or
  // xpListener is set.
  if (!buttonOn || ZaviEngine::ME->round || MainStats::ME->xpListener) return;
  auto& sounds = *Sounds::ME;
  // If no music is current, it resumes with the loop and not with the introduction.
  if (sounds.getCurrentMusicId().empty()) sounds.playMusic(SoundID::LOOP, {}, Sounds::LOOP);
  sounds.setMusicVolume(0.6, 0.6);
}

}  // namespace varlo::zavi
