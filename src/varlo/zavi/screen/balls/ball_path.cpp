/*
 * Computes the flight of one ball and plays it as timed steps on the ball itself. A shot begins
 * with `launch`, because the steps refer to `ball_`. Coordinates are relative to the layer that
 * the panel has chosen for the ball. `reset` lets go of the ball, so the path can serve the next
 * round.
 */
#include "varlo/zavi/screen/balls/ball_path.h"

#include <numbers>

#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

void BallPath::launch(const Shot& shot, Point from) {
  ball_ = shot.ball;
  // The ball may still be fading out from the last round.
  juggler->removeTweens(ball_);
  apply(*ball_, {{X, from.x}, {Y, from.y}, {ROTATION, 0}, {ALPHA, 1}, {VISIBLE, true}});
}

void BallPath::shootDefault(const Shot& shot, bool halted) {
  using std::numbers::pi;
  constexpr int ROW = 12, INNERMOST = 5, ENTRY_X = 111, OUTERMOST_X = 346;
  // A row has 12 balls, six on each side, filled from the outside. Index 27 gives slot 1 on the
  // right, with rowY = 50 - 96 = -46 and x = 346 - 48 = 298 at rest.
  int slot = index_ % ROW / 2, side = index_ % 2 ? 1 : -1;
  int rowY = BALL_DIAMETER + BALL_Y_OFFSET - BALL_DIAMETER * (index_ / ROW);
  // The ball in the innermost slot does not roll. The others end after one full turn, so their
  // digits are upright.
  int turn = slot < INNERMOST ? -side : 0;
  double farther = (halted ? 0.01 : 0.02) * (INNERMOST - slot);
  double inRow = 0.1 + farther, atRest = inRow + (halted ? 0.12 : 0.15) + farther;

  launch(shot, {0, 0});
  std::vector<Step> flight{
      {0, inRow, ball_, {{X, side * ENTRY_X}, {Y, rowY}, {ROTATION, turn * (3 + slot) * pi / 6}}},
      {inRow,
       atRest,
       ball_,
       {{X, side * (OUTERMOST_X - BALL_DIAMETER * slot)}, {ROTATION, turn * 2 * pi}},
       "easeOutCubic"},
      {atRest, shot.landed},
      {atRest, {ball_.get(), &Ball::settle}}};
  if (shot.playSound) flight.push_back({inRow, {this, [] { Sounds::ME->playFx(SoundID::BALL_HIT); }}});
  if (halted && index_ >= 2) flight.push_back({0.84 * atRest, {this, &BallPath::kickTray}});
  ball_->playSteps(std::move(flight));
}

/// Pushes the balls in the tray a little when a new one hits them. They move less when the tray is fuller.
void BallPath::kickTray() {
  auto* tray = ball_ ? ball_->futureContainer.get() : nullptr;
  if (!tray) return;
  juggler->removeTweens(tray);
  // This is an integer division: index 2 gives 19, index 29 gives 6.
  tray->x((39 - index_) / 2 + 1);
  MTween->to(tray, 0.25, {{X, 0}}, "easeOutCubic", true);
}

void BallPath::shootExtra(const Shot& shot, int extrasBefore) {
  // The first ball gets -49 * 5 = -245, the top place, and the sixth gets 0.
  int placeY = -BallPanel::TUBE_STEP * (BallPanel::TUBE_PLACES - 1 - extrasBefore);
  double atRest = 0.03 * (11 - extrasBefore), hits = 0.7 * atRest;
  launch(shot, {0, 100});
  ball_->playSteps({{0, hits, ball_, {{Y, placeY + 50}}, "easeInSine"},
                    {hits, atRest, ball_, {{Y, placeY}}, "easeOutBounce"},
                    {hits, impact(shot)}});
}

void BallPath::shootSuperExtra(const Shot& shot, int superExtrasBefore) {
  Point place = BallPanel::ringPlace(BallPanel::RING_PLACES - 1 - superExtrasBefore);
  // The first ball needs 0.028 * 12 = 0.336 seconds and starts after 0.1, so the impact comes
  // while it is still bouncing.
  double seconds = 0.7 * 0.04 * (12 + superExtrasBefore);
  launch(shot, {0, 0});
  ball_->playSteps(
      {{0.1, 0.1 + seconds, ball_, {{X, place.x}, {Y, place.y}}, "easeOutBounce"}, {seconds, impact(shot)}});
}

Callback<> BallPath::impact(const Shot& shot) {
  spray_ = make<ZaviParticle>("bolaextra", ball_.get());
  spray_->addFirst = true;  // puts the particles behind the ball, so that they do not cover its number
  // Copy the parts of `shot` that are needed later, because the caller's object is gone when the
  // ball lands.
  return {this, [this, landed = shot.landed, playSound = shot.playSound] {
            if (playSound) Sounds::ME->playFx(SoundID::EXTRA_BALL_SHOT);
            spray_->start(0.1);
            landed();
          }};
}

void BallPath::reset() {
  if (auto ball = std::exchange(ball_, nullptr))
    MTween->to(ball, index_ * 0.01, {{ALPHA, 0}}, "easeOutCubic", true);
}

}  // namespace varlo::zavi
