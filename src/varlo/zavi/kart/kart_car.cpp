/*
 * Moves the player's kart across the screen. The usual path is `activate`, `goToStartLine`,
 * `startRace`, then pairs of `boost` and `stopBoost`, and at the end `stopRace`, followed for a
 * winner by `finishRace`. These methods only animate; the progress of the race is not computed
 * here. The flags `ended_`, `won_` and `finished_` tell a late `stopBoost` what has happened
 * meanwhile.
 */
#include "varlo/zavi/kart/kart_car.h"

#include "platform/scene/filter.h"
#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/kart/race.h"
#include "view/animation/frame_clip.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {
constexpr int KART_WIDTH = 300, KART_HEIGHT = 190;
constexpr int KART_ROLLED_OUT = 400;
}  // namespace

void KartCar::draww() {
  const Props SMOOTH{{SMOOTHING, "bilinear"}};
  // Driving shifts `rig_`, and rearing up turns `holder_` inside it. The shadow belongs to `rig_`,
  // so it follows the kart but does not tilt.
  rig_ = addComp();
  shadow_ = rig_->addImage("sombra_kart", SMOOTH, {{X, 10}, {Y, 160}});
  // The pivot equals the position, so the kart turns around that point without being shifted.
  holder_ = rig_->addComp({{PIVOT_X, 68}, {PIVOT_Y, 153}, {X, 68}, {Y, 153}});
  smoke_ = make<ZaviParticle>("smoke", holder_->addComp().get(), 0, KART_HEIGHT - 60);
  moving_ = holder_->addComp();
  body_ = moving_->addMovie("kart_full", SMOOTH);
  paint_ = moving_->addMovie("kart_color", SMOOTH);
  standing_ = holder_->addComp();
  standing_->addImage("kart_full0001", SMOOTH);
  standingPaint_ = standing_->addImage("kart_color0001", SMOOTH);
  sparkles_ = make<ZaviParticle>("sparkles", holder_.get(), 0, KART_HEIGHT / 2);
  hide();
}

void KartCar::activate(const KartColor& color) {
  paint_->filter(color.racing.filter());
  standingPaint_->filter(color.racing.filter());
  rig_->x(0);
  // The flags of the last race would otherwise block `boost` and `stopBoost`.
  boosting = ended_ = won_ = finished_ = false;
  show();
}

void KartCar::turnWheels(bool on) {
  if (on) {
    play(body_, paint_);
  } else {
    stop(body_, paint_);
  }
  // Y is reset because the trembling at the start line may have left the picture slightly raised.
  setDynamics(standing_, {{VISIBLE, !on}, {Y, 0}});
}

void KartCar::goToStartLine() {
  // Starts at -600, two kart widths to the left of its place.
  rig_->x(-2 * KART_WIDTH);
  turnWheels(true);
  playSteps({
      {0.0, 1.5, rig_, {{X, 0}}, "easeOutExpo"},
      {1.5, {this, [this] { turnWheels(false); }}},
      {1.5, 1.58, standing_, {{Y, -1.2}, {REPEAT_COUNT, 0}, {REVERSE, true}}},
  });
}

void KartCar::startRace() {
  turnWheels(true);
  smoke_->start();
  sway();
}

// Drifts between the current place and 60 without end, until other steps replace it.
void KartCar::sway() { playSteps({{0.0, 3.0, rig_, {{X, 60}, {REPEAT_COUNT, 0}, {REVERSE, true}}}}); }

/// Lifts the kart's front wheels for a moment. `holder_` plays these steps. If the kart itself played them,
/// its next movement would cancel them, and the wheels would stay in the air.
void KartCar::rearUp(double seconds) {
  holder_->playSteps({
      {0.0, seconds, holder_, {{ROTATION, -0.15}}},
      {0.0, seconds, shadow_, {{SCALE_X, 1.15}}},
      {seconds, 2 * seconds, holder_, {{ROTATION, 0}}, "easeOutBounce"},
      {seconds, 2 * seconds, shadow_, {{SCALE_X, 1}}, "easeOutBounce"},
      {seconds + 0.2, {this, [this] { body_->filter(nullptr); }}},
  });
}

void KartCar::boost() {
  stopSteps();
  if (ended_) return;
  boosting = true;
  sparkles_->start();
  auto blur = Filter::blur(20, 1);
  blur->above = true;
  body_->filter(blur);
  rearUp(0.5);
  playSteps({{0.0, 1.0, rig_, {{X, 250}}}});
}

void KartCar::stopBoost() {
  // A kart that is driving off over the finish line must not be pulled back.
  if (finished_) return;
  sparkles_->stop();
  boosting = false;
  playSteps({
      {0.0, 2.0, rig_, {{X, 0}}},
      {2.0,
       {this,
        [this] {
          // Read only when the kart is back in place. If the race ended during the boost, the kart
          // now stops as `stopRace` demands and does not sway on.
          if (ended_) {
            stopRace(won_);
          } else {
            sway();
          }
        }}},
  });
}

void KartCar::stopRace(bool won) {
  stopSteps();
  // Stored before the early return, because `stopBoost` needs both values for a winner too.
  ended_ = true;
  won_ = won;
  smoke_->stop();
  sparkles_->stop();
  // a winner does not roll to a stop, because it must still cross the finish line
  if (won || finished_) return;
  playSteps({
      {0.0, 1.0, rig_, {{X, KART_ROLLED_OUT}}},
      {1.0, {this, [this] { turnWheels(false); }}},
  });
}

void KartCar::finishRace() {
  // From now on `stopBoost` does nothing, and `stopRace` no longer lets the kart roll out.
  finished_ = true;
  sparkles_->stop();
  sparkles_->start(0.5);
  Sounds::ME->playFx(SoundID::KART_BOOST_BIG);
  rearUp(0.2);
  playSteps({
      {0.0, 0.7, rig_, {{X, 900}}},
      {0.7, {this, [this] { hide(); }}},
  });
}

// Puts the kart straight where a loser comes to rest in `stopRace`, with still wheels and without
// the second of rolling.
void KartCar::stopUnfinishedRace() {
  stopSteps();
  turnWheels(false);
  rig_->x(KART_ROLLED_OUT);
}

void KartCar::deactivate() {
  stopSteps();
  turnWheels(false);
  smoke_->stop();
  sparkles_->stop();
  hide();
}

}  // namespace varlo::zavi
