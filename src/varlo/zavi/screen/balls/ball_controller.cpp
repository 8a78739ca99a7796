/*
 * Runs the draws of a round, one `trigger` for each ball. The counter `triggers_` chooses the
 * flight path and, compared with the number of default balls, decides between tray, tube and ring.
 * The panel prepares a ball before its path shoots it, and `reset` brings both back to the start.
 */
#include "varlo/zavi/screen/balls/ball_controller.h"

#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/balls/ball_path.h"
#include "varlo/zavi/screen/balls/big_ball.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

namespace {

/// How many extra balls come before the ball that has this index in the round. Negative for a default ball.
int extrasBefore(int index) {
  // With 30 default balls, index 29 gives -1 and index 30 gives 0.
  const auto& round = ZaviEngine::ME->round;
  return index - (round ? round->defaultBalls() : ZaviStatics::USUAL_DEFAULT_BALLS);
}

}  // namespace

BallController::BallController() {
  if (ME) throw MorveskError("BallController exists already");
  ME = this;
  for (int i = 0; i < ZaviStatics::TOTAL_PATH_BALLS; ++i) paths_.push_back(make<BallPath>(i));
}

void BallController::trigger(const Draw& draw, Callback<const Draw&> callback, bool halted) {
  if (!callback) throw MorveskError("a ball without a callback");
  queue(draw.ball);
  // The prompt to choose a number is not a draw: it takes no path, does not count, and does not
  // call `callback`.
  if (draw.ball == BigBall::BLANK) return;

  int extras = extrasBefore(triggers_);
  auto& path = *paths_.at(static_cast<std::size_t>(triggers_++));
  if (extras >= ZaviStatics::TOTAL_EXTRA_BALLS - 1) return callback(draw);

  BallPath::Shot shot{.ball = BallPanel::ME->ball(draw.ball),
                      .landed = {this, [callback, &draw] { callback(draw); }},
                      .playSound = takeSound()};
  if (extras < 0) return path.shootDefault(shot, halted);
  if (extras < ZaviStatics::EXTRA_BALLS) return path.shootExtra(shot, extras);
  path.shootSuperExtra(shot, extras - ZaviStatics::EXTRA_BALLS);
}

bool BallController::takeSound() {
  if (!std::exchange(maySound_, false)) return false;
  juggler->delayCall({this, [this] { maySound_ = true; }}, SOUND_PAUSE);
  return true;
}

void BallController::setLargeBall(int ball) {
  // `triggers_` does not advance here, so a later `trigger` prepares the ball under the same
  // index.
  queue(ball);
  // This must follow `queue`, which makes the digits visible again.
  BallPanel::ME->bigBall->showDigits(false);
}

void BallController::queue(int ball) {
  int extras = extrasBefore(triggers_);
  BallPanel::ME->setLargeBall(ball, extras >= 0, extras >= ZaviStatics::EXTRA_BALLS);
}

void BallController::shootBlankBall() { BallPanel::ME->setLargeBall(BigBall::BLANK, false, false); }

void BallController::reset() {
  for (const auto& path : paths_) path->reset();
  triggers_ = 0;
  BallPanel::ME->balls.clear();
  BallPanel::ME->reset();
}

void BallController::dispose() {
  // `reset` works on the panel, which may be gone already.
  if (BallPanel::ME && !BallPanel::ME->isDisposed()) reset();
  paths_.clear();
  if (ME.get() == this) ME = nullptr;
}

}  // namespace varlo::zavi
