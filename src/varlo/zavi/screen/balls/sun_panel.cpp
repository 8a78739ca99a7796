/*
 * Draws a sun from four stacked pictures and a particle burst, and plays one of three animations
 * on it. Each animation begins with `reset()`, so it can take over from another at any moment. The
 * idle animation is two independent loops that start themselves again: `blink()` works with steps,
 * `wander()` with a tween on the face.
 */
#include "varlo/zavi/screen/balls/sun_panel.h"

#include <numbers>

#include "platform/core/random.h"
#include "varlo/zavi/common/particle.h"

namespace varlo::zavi {

namespace {

constexpr auto EYES_OPEN = "sunface1", EYES_CLOSED = "sunface2", SMILE = "sunfaceextra";
/// The sun looks around by moving its face to one of these positions.
constexpr Point FACE_POSITIONS[] = {{0, -22},   {0, 20},   {22, 0},   {-22, 0},
                                    {-15, -15}, {14, -15}, {-15, 10}, {18, 10}};
// These refer to entries by index, so a new order in the list also changes where the face starts
// and where it looks when it smiles.
constexpr Point FACE_NORTH = FACE_POSITIONS[0], FACE_WEST = FACE_POSITIONS[3];
constexpr double DEGREE = std::numbers::pi / 180;

}  // namespace

void SunPanel::draww() {
  Props centred{{CENTER_PIVOTS, true}};
  fire_ = addImage("supersun", centred);
  rays_ = addImage("contballsun1", centred);
  body_ = addImage("contballsun2", centred);
  face_ = addImage(EYES_OPEN, centred, {{X, FACE_WEST.x}, {Y, FACE_WEST.y}});
  burst_ = make<ZaviParticle>("sun", this);
  animateIddleSun();
}

void SunPanel::reset() {
  stopSteps();
  // `stopSteps()` ends the blinking, but `wander()` moves the face with a tween of its own. If
  // that tween stayed, its completion would start the next glance during another animation.
  juggler->removeTweens(face_);
  // X and Y are left out, so the next movement of the face begins where the last one stopped.
  for (const auto& part : {fire_, rays_, body_, face_}) apply(*part, {{ALPHA, 1}, {SCALE, 1}, {ROTATION, 0}});
  hide(fire_);
  turnFace(EYES_OPEN)();
}

// The function keeps the pointer and not a copy of the text, so `picture` must outlive the
// animation, as the constants above do.
Callback<> SunPanel::turnFace(const char* picture) {
  return {this, [this, picture] { face_->texture(Picture(picture).texture()); }};
}

void SunPanel::animateIddleSun() {
  reset();
  blink();
  wander();
}

void SunPanel::wander() {
  auto& chance = *Random::ME;
  Point to = FACE_POSITIONS[chance.below(std::size(FACE_POSITIONS))];
  double seconds = 0.2 + 2 * chance.next(), wait = 5 * chance.next();
  // Runs when the wait is over, so the face turns as it starts to move. It is mirrored for targets
  // on the right: {22, 0} gives -1, {-22, 0} and {0, 20} give 1.
  Handler look{this, [this, to] { face_->scaleX(to.x > 0 ? -1 : 1); }};
  MTween->to(
      face_, seconds,
      {{X, to.x}, {Y, to.y}, {DELAY, wait}, {ON_START, look}, {ON_COMPLETE, {this, &SunPanel::wander}}},
      "linear", true);
}

void SunPanel::blink() {
  int times = 1 + Random::ME->below(2);
  double at = 4 * Random::ME->next();
  // With `at` = 1 and two blinks, the eyes close at 1.0 and 1.4 and open at 1.1 and 1.5. The next
  // round is chosen at 1.5, together with the last opening.
  playSteps({{at, turnFace(EYES_CLOSED), times, 0.4},
             {at + 0.1, turnFace(EYES_OPEN), times, 0.4},
             {at + 0.1 + 0.4 * (times - 1), {this, &SunPanel::blink}}});
}

void SunPanel::animateExtraBallSun() {
  reset();
  turnFace(SMILE)();
  playSteps({{0, 0.35, face_, {{X, FACE_NORTH.x}, {Y, FACE_NORTH.y}}},
             {0.35, 0.6, face_, {{Y, FACE_NORTH.y + 5}, {REPEAT_COUNT, 0}, {REVERSE, true}}},
             {0.35, 0.85, rays_, {{ROTATION, 45 * DEGREE}, {REPEAT_COUNT, 0}, {REVERSE, true}}}});
}

void SunPanel::animateSuperSun() {
  // In seconds: the fire flares up until 0.75, everything has shrunk by 1.18 and faded out by
  // 1.31. Eight pulses of the face take 0.824, so they end at 1.174, just before the fading. The
  // parts then stay transparent until `reset()` restores their alpha.
  constexpr double BEGINS = 0.35, PULSE = 0.103, FLARED = BEGINS + 0.4, SHRUNK = BEGINS + 0.83,
                   GONE = SHRUNK + 0.13;
  reset();
  turnFace(SMILE)();
  playSteps({{0, BEGINS, face_, {{X, 0}, {Y, 0}}},
             {BEGINS, BEGINS + PULSE, face_, {{SCALE, 0.8}, {REPEAT_COUNT, 8}, {REVERSE, true}}},
             {BEGINS, SHRUNK, body_, {{SCALE, 0.4}}},
             {BEGINS, SHRUNK, rays_, {{SCALE, 0.4}, {ROTATION, 960 * DEGREE}}},
             {BEGINS, fire_, {{VISIBLE, true}, {SCALE, 0.5}}},
             {BEGINS, FLARED, fire_, {{SCALE, 1.2}, {ROTATION, 25 * DEGREE}}},
             {FLARED, SHRUNK, fire_, {{SCALE, 0.62}, {ROTATION, -45 * DEGREE}}},
             {FLARED + 0.15, {this, [this] { burst_->start(0.05); }}},
             {SHRUNK, GONE, fire_, {{SCALE, 0.47}, {ALPHA, 0}}},
             {SHRUNK, GONE, rays_, {{ALPHA, 0}}},
             {SHRUNK, GONE, body_, {{ALPHA, 0}}},
             {SHRUNK, GONE, face_, {{ALPHA, 0}}}});
}

void SunPanel::dispose() {
  burst_.reset();
  Component::dispose();
}

}  // namespace varlo::zavi
