/*
 * Plays a round as a state machine, driven by frames, by landing balls and by one timer.
 * `triggerRound` starts the drawing and `advanceTime` shoots the balls. Each landing returns
 * through `cyclesCallback` to `proceed`, which picks the next step from `state_`. After the drawn
 * balls, `offer` and `triggerExtra` alternate for as long as balls are bought, until `endRound`
 * has the payout collected. Balls are in the air while `ballCounter_` is behind `triggerCount_`.
 */
#include "varlo/zavi/play/round_motion.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "engine/data/protocol.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/features/collection/auto_collector.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/play/buttons_controller.h"
#include "varlo/zavi/screen/balls/ball_controller.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/balls/curtain.h"
#include "varlo/zavi/screen/cards/card_panel.h"
#include "varlo/zavi/screen/cards/cards_controller.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/screen/prizes/prize_controller.h"
#include "varlo/zavi/screen/zavi.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/jackpot.h"
#include "varlo/zavi/session/win_reporter.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

RoundMotion::RoundMotion() {
  if (ME) throw MorveskError("a second playback");
  ME = this;
  hud()->LOCKED_MONEY_SPENT.listen({this, &RoundMotion::onMoneySpent});
  // The server hears no more of this session. The rest of the round counts in the next one, when the room
  // closes.
  ErrorDto::NOT_VALIDATED.listen({this, [this] {
                                    if (!VarloContext::ME->answersFormerSession) halt();
                                  }});
}

void RoundMotion::dispose() {
  halt();
  // `halt` leaves a running collection alone. Setting IDLE here makes `autoCollectCallback` return
  // at once if it still arrives.
  state_ = State::IDLE;
  ME = {};
}

void RoundMotion::later(Callback<> call, double seconds) {
  juggler->remove(call_);
  call_ = juggler->delayCall(std::move(call), seconds);
}

// --- the default balls

void RoundMotion::triggerRound(const Ref<Round>& round) {
  round_ = round;
  triggerCount_ = ballCounter_ = payout_ = spent_ = shownPayout_ = maxMissingPriority_ = 0;
  colorPeelNumbers_.clear();
  triggerInterval_ = TRIGGER_INTERVALS[0];
  held_ = false;
  BallController::ME->reset();
  // Also cancels a waiting `rest` of the previous round, which would otherwise empty the payout
  // box in the middle of this one.
  destroyJumpingBalls();
  ButtonsController::ME->setPayout({});
  ButtonPanel::ME->hideHelpButton();
  Zavi::ME->destroyCall("showHelpButton");
  pace();
}

void RoundMotion::pace() {
  state_ = State::DRAWING;
  // The next ball waits a full `triggerInterval_` from here, whatever time was left over before.
  ttime_ = 0;
  juggler->add(*this);
}

void RoundMotion::halt() {
  juggler->remove(this);
  if (state_ == State::COLLECTING) return;
  juggler->remove(call_);
  // Balls still in the air report to `cyclesCallback`, which ignores them in this state.
  state_ = State::IDLE;
  peels_ = 0;
  Sounds::ME->stopFx(SoundID::PEEL);
  Sounds::ME->stopFx(SoundID::HEART_BEAT);
}

void RoundMotion::advanceTime(double seconds) {
  // A frame counts as a tenth of a second at most. Otherwise many balls would be shot at once after a slow
  // frame.
  ttime_ += std::min(seconds, 0.1);
  // The rest of the time is carried over. With an interval of 0.032, a frame of 0.1 seconds shoots
  // three balls and leaves 0.004. The state is checked before each ball, because a ball can end
  // the drawing.
  while (state_ == State::DRAWING && ttime_ > triggerInterval_) {
    ttime_ -= triggerInterval_;
    triggerDefaultBall();
  }
  if (state_ != State::DRAWING) juggler->remove(this);
}

void RoundMotion::resume() {
  if (state_ == State::HALTED) triggerDefaultBall();
}

void RoundMotion::triggerDefaultBall() {
  const Draw& draw = round_->draws().at(triggerCount_);
  // Must come before the intervals are computed, since it updates `maxMissingPriority_` with this
  // ball. It also raises `triggerCount_`, which is compared with the number of drawn balls below.
  shoot(draw, state_ == State::HALTED);

  int prize = draw.additionalPayout() > 0 ? draw.maxPriority() : 0;
  // With a missing priority of 2 and a line won, the pause is 0.16 + 0.15 = 0.31 seconds. A bomb
  // or hammer makes it 0.63.
  triggerInterval_ = TRIGGER_INTERVALS[maxMissingPriority_] + HOLD_INTERVALS[prize];
  if (draw.cardMatches.bombBlown || draw.cardMatches.hammerHit) triggerInterval_ += HAMMER_BOMB_HOLD_INTERVAL;
  bool close = maxMissingPriority_ >= PatternGroup::HALT_FOR_USER_MIN_PRIORITY;
  bool full = prize == PatternGroup::FULL.priority;
  if (close) CardsController::ME->showMissing();
  if (full) ButtonsController::ME->setState(ButtonsController::PLAY, false);

  // Checked first, so the last ball neither waits for the player nor goes back to drawing, even
  // when it wins.
  if (triggerCount_ == round_->ballsDrawn()) {
    state_ = State::LAST_IN_FLIGHT;
  } else if (close && !full) {
    state_ = State::HALTED;
    hold(triggerInterval_);
  } else if (prize > 0) {
    state_ = State::PRIZE_IN_FLIGHT;
  }
}

// --- any ball

void RoundMotion::shoot(const Draw& draw, bool halted) {
  ++triggerCount_;
  // Never falls during a round, so once the balls have slowed down they stay slow.
  maxMissingPriority_ = std::max(maxMissingPriority_, draw.maxMissingPriority());
  std::ranges::copy(draw.colorPeelNumbers(), std::back_inserter(colorPeelNumbers_));
  BallController::ME->trigger(draw, {this, &RoundMotion::cyclesCallback}, halted);
}

void RoundMotion::cyclesCallback(const Draw& draw) {
  if (state_ == State::IDLE) return;
  ++ballCounter_;
  payout_ += draw.additionalPayout();
  // A number that has landed can no longer cause suspense. All its copies go, as several draws may
  // have added it.
  std::erase(colorPeelNumbers_, draw.ball);
  // An error while showing a ball must not stop the round.
  guarded([&] {
    CardsController::ME->processDraw(draw, state_ == State::EXTRA_BALL);
    PrizeController::ME->processDraw(draw);
  });
  // Guarded separately, so that an error on the cards does not keep the win from being reported.
  guarded([&] { WinReporter::ME->land(draw); });
  // For a bought ball, the box would give away the prize before the celebration is over. `proceed`
  // updates it then.
  if (state_ != State::EXTRA_BALL) showPayout();
  proceed();
}

void RoundMotion::hold(double seconds) {
  held_ = true;
  later({this, &RoundMotion::endHold}, seconds);
}

void RoundMotion::endHold() {
  // A skipped celebration gets here before its timer. If the timer still fired, `proceed` would
  // run a second time.
  juggler->remove(call_);
  held_ = false;
  proceed();
}

void RoundMotion::removeAnimInterval() {
  if (held_) endHold();
  // Ending the hold can itself lead to BEFORE_OFFER, so one skip can end both pauses.
  if (state_ == State::BEFORE_OFFER) offer();
}

void RoundMotion::proceed() {
  // Called after each landing and at the end of a hold. Whichever comes last finds both conditions
  // met and moves the round on.
  bool landed = ballCounter_ == triggerCount_;
  switch (state_) {
    case State::PRIZE_IN_FLIGHT:
      return pace();
    case State::HALTED:
      // If the ball lands during the hold, the button appears switched off. The end of the hold
      // calls this again and turns it on.
      if (landed) ButtonsController::ME->setState(ButtonsController::HALT, !held_);
      return;
    case State::LAST_IN_FLIGHT:
      if (round_->awaitsPick()) return pauseForPick();
      if (landed) processEndOfDraws();
      return;
    case State::EXTRA_BALL:
      if (!landed || held_) return;
      showPayout();
      return processEndOfDraws();
    default:
      return;
  }
}

// Spending may exceed the winnings: 100 won and 120 spent gives 0, not -20.
StatsMoney RoundMotion::payoutLeft() const { return StatsMoney::makeCoins(std::max(payout_ - spent_, 0)); }

void RoundMotion::showPayout() {
  StatsMoney left = payoutLeft();
  if (std::exchange(shownPayout_, left.coins) != left.coins) ButtonsController::ME->setPayout(left);
}

void RoundMotion::onMoneySpent(const StatsMoney& money) {
  if (state_ == State::IDLE) return;
  spent_ += money.coins;
  showPayout();
}

// --- the ball that the player picks

void RoundMotion::pauseForPick() {
  state_ = State::PICKING;
  Sounds::ME->playFx(SoundID::POWERUP_RADOV_BALL);
  BallController::ME->shootBlankBall();
  later({this, [] { CardPanelZavi::ME->enableForRadovBall(true); }}, 1.2);
}

// The picked ball must already be among the round's draws, because the next shot reads the draw at
// `triggerCount_`.
void RoundMotion::notifyPickedBall() {
  if (state_ != State::PICKING) return;
  // Shortens the pause before the next ball, which the player has just picked. After a prize, he would
  // otherwise wait several seconds for this ball.
  triggerInterval_ = TRIGGER_INTERVALS[maxMissingPriority_];
  pace();
}

// --- balls at a price

void RoundMotion::processEndOfDraws() {
  if (round_->extraEnabled()) {
    if (round_->extrasDrawn() == 0) BallPanel::ME->enableExtra(*round_);
    state_ = State::BEFORE_OFFER;
    // After the last drawn ball, this pause includes its celebration, for example 0.32 + 8.7 =
    // 9.02 seconds. After a bought ball it is 0, since `hold` has already covered the prize.
    later({this, &RoundMotion::offer}, triggerInterval_);
  } else if (round_->superExtraEnabled()) {
    if (round_->superExtraDrawn() == 0) BallPanel::ME->enableSuperExtra(*round_);
    offer();
  } else {
    endRound(false);
  }
}

void RoundMotion::offer() {
  // A skip can bring the offer forward, and the waiting call would then make it twice.
  juggler->remove(call_);
  state_ = State::OFFERING;
  bool isSuper = round_->superExtraEnabled();
  auto next = isSuper ? ButtonsController::SUPER : ButtonsController::EXTRA;
  BallPanel::ME->setExtraPrice(round_->superExtraJustEnabled(), isSuper, round_->extraStake().value(),
                               {this, [next] { ButtonsController::ME->setState(next); }});
}

void RoundMotion::triggerExtra() {
  triggerInterval_ = 0;
  int ball = round_->lastDraw().ball;
  if (evaluatePeeling(ball)) {
    peel(ball);
  } else {
    triggerExtraBall();
  }
}

void RoundMotion::triggerExtraBall() {
  const Draw& draw = round_->lastDraw();
  state_ = State::EXTRA_BALL;
  // The hold runs from the shot, not from the landing. The round continues when both are over.
  if (draw.additionalPayout() > 0) hold(HOLD_INTERVALS[draw.maxPriority()]);
  shoot(draw, false);
}

// --- the curtain

bool RoundMotion::evaluatePeeling(int ball) const {
  // Compares colours, not numbers. The curtain also appears for a ball that wins nothing, as long
  // as a number still wanted has its colour.
  return maxMissingPriority_ >= PatternGroup::MIN_PEELING_COLOR_PRIORITY &&
         std::ranges::count(colorPeelNumbers_, ZaviStatics::getColorIndex(ball), ZaviStatics::getColorIndex) >
             0;
}

void RoundMotion::peel(int ball) {
  state_ = State::PEELING;
  peels_ = CurtainBallBingo::STEPS;
  BallController::ME->setLargeBall(ball);
  bool automatic =
      maxMissingPriority_ < PatternGroup::MANUAL_MIN_PEELING_PRIORITY || AutoPlayController::ME->autoPlay();
  CurtainBallBingo::ME->activate(automatic);
  CurtainBallBingo::ME->rollCallback = {this,
                                        automatic ? &RoundMotion::peelBallCompleted : &RoundMotion::peelBall};
  // The first call uses up one step and turns the button to PEEL. With n steps, the callback then
  // has to come n - 1 times to finish.
  if (!automatic) peelBall();
}

void RoundMotion::peelButtonPressed() {
  // The button may still be held after the last step. With no peels left, its repeated presses do
  // nothing.
  if (state_ == State::PEELING && peels_ > 0) CurtainBallBingo::ME->PRESS.dispatch();
}

void RoundMotion::peelBall() {
  if (peels_ == 1) return peelBallCompleted();
  if (peels_ == 0) return;
  --peels_;
  ButtonsController::ME->setState(ButtonsController::PEEL);
}

void RoundMotion::peelBallCompleted() {
  // Lets the curtain finish only once. After `halt` the count is 0, so a late callback shoots no
  // ball.
  if (std::exchange(peels_, 0) == 0) return;
  Sounds::ME->stopFx(SoundID::PEEL);
  Sounds::ME->stopFx(SoundID::HEART_BEAT);
  Sounds::ME->playFx(SoundID::PEEL_HIT1);
  later({this,
         [this] {
           CurtainBallBingo::ME->deactivate();
           triggerExtraBall();
         }},
        0.3);
}

// --- the end

void RoundMotion::endRound(bool endRoundByUser) {
  // The player's END and the automatic end can both get here, but the payout is collected once.
  if (state_ == State::IDLE || state_ == State::COLLECTING) return;
  state_ = State::COLLECTING;
  WinReporter::ME->end();
  endRoundByUser_ = endRoundByUser;
  juggler->remove(call_);
  round_->end();
  CardPanelZavi::ME->enableCardShuffle(true);
  ZaviJackpotSession::ME->walkJackpot();
  JackpotPanel::ME->update();
  Zavi::ME->delayCall("showHelpButton",
                      juggler->delayCall({ButtonPanel::ME.get(), &ButtonPanel::showHelpButton}, 5));
  // With nothing won there is nothing to count, so the round is finished directly.
  if (payout_ == 0) return autoCollectCallback();
  AutoCollector::ME->collect({this, &RoundMotion::autoCollectCallback}, StatsMoney::makeCoins(payout_),
                             *ZaviEngine::ME->newRound, !endRoundByUser);
}

void RoundMotion::autoCollectCallback() {
  if (state_ != State::COLLECTING) return;  // the room has been closed
  state_ = State::IDLE;
  auto& engine = *ZaviEngine::ME;
  engine.collect();
  ButtonsController::ME->setPayout(payoutLeft());
  if (endRoundByUser_) BallPanel::ME->enableSunAnimation();
  // popups that have waited for the end of the round open now, before the next round
  navigator()->autoInitiatedLock(false);
  // If this fails, the play button turns to BONUS, and its next press calls the board instead of a
  // round.
  if (BonusSession::ME->hasEnoughRemainingRoundsForStake(engine.unitaryStake())) {
    ButtonsController::ME->setState(ButtonsController::PLAY);
    later({this, &RoundMotion::rest}, 5);
  } else {
    ButtonsController::ME->setState(ButtonsController::BONUS);
  }
  engine.verifyFreeTag();
  ButtonPanel::ME->payout->showBetComp();
}

void RoundMotion::rest() {
  BallPanel::ME->enableSunAnimation();
  ButtonsController::ME->setPayout({});
}

void RoundMotion::destroyJumpingBalls() {
  // `call_` also serves the pauses within a round. Calling this during such a pause would leave
  // the round waiting.
  juggler->remove(call_);
  BallPanel::ME->disableSunAnimation();
}

}  // namespace varlo::zavi
