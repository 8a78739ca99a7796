/*
 * Turns presses on the play button, the end button and the cards into calls on the engine and on
 * `RoundMotion`. A press stores the current state in `pressed_` and may start the timer `held_`.
 * The release goes on to `act` only if the state is still the same. The rest of the game gives the
 * button its next meaning through `setState`, which also tells autoplay what it can press.
 */
#include "varlo/zavi/play/buttons_controller.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "platform/core/clock.h"
#include "qorbin/log/utils.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/play/round_motion.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/cards/cards_controller.h"
#include "varlo/zavi/screen/cards/idle_demo.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

ButtonsController::ButtonsController(ButtonPanel& panel) : panel_(panel) {
  if (ME) throw MorveskError("a second controller of the buttons");
  ME = this;
  panel_.playButton->PRESS.listen({this, &ButtonsController::playPressHandler});
  panel_.playButton->RELEASE.listen({this, &ButtonsController::playReleaseHandler});
  // After the finger has left the button, `pressed_` is empty, so a later release finds no
  // matching state and does nothing.
  panel_.playButton->UNHOVER.listen({this, &ButtonsController::takeBackPress});
  panel_.endButton->RELEASE.listen({this, &ButtonsController::endHandler});
  CardsController::ME->registerPressListeners({this, &ButtonsController::cardPressHandler});
}

void ButtonsController::dispose() {
  letGo();
  ME = {};
}

void ButtonsController::setState(State state, bool on) {
  // Each step of the curtain sets PEEL again. While the button is held, this returns before the
  // button's look is set anew, and `on` is ignored.
  if (state_ == PEEL && state == PEEL && held_) return;
  // A timer started for the old meaning must not fire under the new one. Setting the same state
  // again leaves it running.
  if (state != state_) letGo();
  state_ = state;
  changedAt_ = DeviceClock::ME->steady();

  panel_.state(cancellable() ? ButtonPanel::CANCELLABLE : ButtonPanel::NONCANCELLABLE);
  panel_.playButton->phase(state);
  panel_.playButton->turn(on);
  panel_.endButton->turn(on && cancellable());
  showButtons();
  if (!on) return;

  bool play = state == PLAY || state == HALT;
  const auto& round = ZaviEngine::ME->round;
  auto price = round ? round->extraStake() : std::nullopt;
  // Exactly one of the first three flags is true. For EXTRA at a price with cash, the call is
  // (false, true, false, true). Without a round or a price, the last flag is false.
  AutoPlayController::ME->onButtonEnabled(play, !play && state != PEEL, state == PEEL,
                                          price && price->cash > 0);
}

void ButtonsController::showButtons() {
  const auto& engine = *ZaviEngine::ME;
  bool automatic = AutoPlayController::ME->running();
  bool menu = AutoPlayPanel::ME->state() == AutoPlayPanel::MENU_OPENED;
  AutoPlayPanel::ME->visible(automatic || menu);
  panel_.autoPlayContainer->visible(!automatic);

  // During autoplay, the play button is hidden, and a stop button lies on its background. There is no stop
  // button on the dice board and during free spins, so hide the background there, too.
  bool lastFreeSpinOver = state_ == PLAY && panel_.playButton->enabled() && engine.freeSpins() == 0;
  // `newRound` can still be the free round when PLAY is enabled with no free spins left. It counts
  // as over then, so the background comes back.
  bool freeSpin = engine.newRound && engine.newRound->freeSpin && !lastFreeSpinOver;
  panel_.containerButtons->visible(!automatic || (state_ != DICE && !freeSpin));
}

void ButtonsController::setPayout(const StatsMoney& money) { panel_.payout->update(money); }

bool ButtonsController::checkAvailable() const {
  bool enabled = panel_.playButton->enabled();
  if (!enabled && state_ == PEEL) {
    Utils::log(DeviceClock::ME->steady() - changedAt_);
    MorveskError::dump("PEEL STATE DISABLED");
  }
  return enabled && navigator()->primaryInFront();
}

// --- the play button

void ButtonsController::playPressHandler() {
  letGo();
  pressed_.reset();
  approver_ = {};
  if (approver_.cancelPress() || !checkAvailable()) return;
  // Comes before the state is stored. If the interruption changes the state, the press counts for
  // the new one.
  AutoCollector::ME->interrupt();
  pressed_ = state_;
  if (state_ == PLAY && ZaviEngine::ME->freeSpins() == 0) {
    held_ = juggler->delayCall({this, &ButtonsController::showAutoModeOptions}, HOLD_FOR_AUTO);
  } else if (state_ == PEEL) {
    // Steps repeat while the button is held. A release that counts adds one more press through
    // `act`.
    held_ = juggler->repeatCall({this, &ButtonsController::repeatPeel}, PEEL_INTERVAL);
  }
}

void ButtonsController::playReleaseHandler() {
  letGo();
  auto pressed = std::exchange(pressed_, std::nullopt);
  // The approver comes first, so it is asked about every release. An empty `pressed_` equals no
  // state, which rejects a release without an accepted press.
  bool counts = !approver_.cancelRelease() && checkAvailable() && pressed == state_;
  if (!counts) return takeBackPress();
  // The hold has opened the menu, so letting go must not also start a round.
  if (state_ == PLAY && AutoPlayPanel::ME->state() == AutoPlayPanel::MENU_OPENED) return setState(PLAY);
  if (cancellable() && !ZaviEngine::ME->round) return setState(PLAY);

  // Nothing came of the press, so the button gets its former meaning back and is on again.
  if (!act()) return setState(*pressed);
  panel_.playButton->clearAlternate();
  if (state_ == PEEL) return panel_.playButton->turn(true);
  // If `act` has not already led to another state, the button stays off until the next `setState`.
  // This keeps a second press from repeating the action.
  if (state_ == pressed) setState(state_, false);
}

/// Ends a press that has no effect, for example because the finger has left the button. The button returns to
/// its normal look.
void ButtonsController::takeBackPress() {
  letGo();
  pressed_.reset();
  panel_.playButton->turn(panel_.playButton->enabled());
}

bool ButtonsController::act() {
  switch (state_) {
    case PLAY:
      IntervalCardPatternController::ME->stopIntervalAnimation();
      return ZaviEngine::ME->callNewRound();
    case EXTRA:
    case SUPER:
      return buyBall();
    case BONUS:
      return ZaviEngine::ME->callBoard();
    case HALT:
      RoundMotion::ME->resume();
      return true;
    case PEEL:
      RoundMotion::ME->peelButtonPressed();
      return true;
    case DICE:
      Zavi::ME->rollDice();
      return true;
  }
  throw MorveskError(std::to_string(state_));
}

bool ButtonsController::buyBall() {
  auto& engine = *ZaviEngine::ME;
  if (state_ == EXTRA) return engine.callExtra();
  // When autoplay buys extras but `tryExtraCash` fails, the round is ended instead. That still
  // counts as an effect, so the result is true.
  if (!AutoPlayController::ME->withExtras() || engine.tryExtraCash()) return engine.callSuperExtra();
  endHandler();
  return true;
}

void ButtonsController::showAutoModeOptions() {
  // A second has passed since the press, so the button may have been turned off in the meantime.
  if (!checkAvailable()) return;
  AutoPlayPanel::ME->showAutoModeOptions();
  showButtons();
}

void ButtonsController::repeatPeel() { RoundMotion::ME->peelButtonPressed(); }

void ButtonsController::letGo() { juggler->remove(std::exchange(held_, nullptr)); }

// --- END and the cards

void ButtonsController::endHandler() {
  if (!cancellable() || !checkAvailable()) return panel_.endButton->turn(panel_.endButton->enabled());
  Sounds::ME->playFx(SoundID::BUTTON_CLICK);
  // Both buttons go off before the engine is called, so no further press can buy a ball or end the
  // round again.
  panel_.endButton->disable();
  panel_.playButton->turn(false);
  panel_.playButton->clearAlternate();
  ZaviEngine::ME->endRound();
}

void ButtonsController::cardPressHandler() {
  if (!checkAvailable() || Zavi::ME->bonusBoardActive()) return;
  Sounds::ME->playFx(SoundID::BUTTON_SHUFFLE);
  // While a number is being picked on the cards, a press makes the sound but does not shuffle
  // them.
  if (CardPanelZavi::ME->enabledRadovBall()) return;
  ZaviEngine::ME->shuffle();
  IntervalCardPatternController::ME->stopIntervalAnimation();
}

}  // namespace varlo::zavi
