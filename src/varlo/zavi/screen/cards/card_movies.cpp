/*
 * Plays three separate effects on a card: a coloured circle cut to the area of a pattern, a
 * picture that floats down with a trail of particles, and an explosion. The circle needs
 * `setPattern()` before `playMovie()`, because the first call chooses the area, colours and target
 * that the second one uses. The other two register a clean-up function with `CardPrizeAnima`, so
 * that they can be cut short. The explosion also counts its clips and removes itself after the
 * last one.
 */
#include "varlo/zavi/screen/cards/card_movies.h"

#include <numbers>

#include "varlo/sounds/varlo_sounds.h"
#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/cards/card_prize_anima.h"
#include "varlo/zavi/screen/cards/card_slot.h"
#include "varlo/zavi/screen/cards/card_zavi.h"
#include "varlo/zavi/session/bonus_session.h"
#include "view/animation/frame_clip.h"

namespace varlo::zavi {

namespace {

constexpr double DEGREE = std::numbers::pi / 180;

/// The area of the card in which the coloured animation for a pattern is visible.
Rectangle shadowArea(const Pattern& pattern) {
  // A single line has no gaps to fill. The empty area makes `setPattern()` hide the circle.
  if (pattern.group == PatternGroup::LINE) return {};
  if (pattern == Pattern::BOX) return {62, 14, 200, 137};
  if (pattern == Pattern::DOUBLE_LINE_12) return {2, 14, 320, 95};
  if (pattern == Pattern::DOUBLE_LINE_23) return {2, 64, 320, 87};
  return {2, 14, 320, 137};
}

}  // namespace

// --- shadows

void ShadowPatternMovie::draww() {
  hide();
  circle_ = addImage("whitecircle", {{CENTER_PIVOTS, true}});
}

void ShadowPatternMovie::setPattern(const Pattern& pattern, const CardSlotZavi& slot, Mode mode) {
  mode_ = mode;
  target_ = CardZavi::ORIGIN + Point{slot.x(), slot.y()};
  clipRect(shadowArea(pattern));
  circle_->visible(!clipRect().empty());
  // The clip area is one rectangle and can't leave out the middle row, so a quad covers that row
  // from 64 to 109. This is where the areas of the two other double lines overlap.
  if (pattern == Pattern::DOUBLE_LINE_13) addQuad(CardZavi::AREA.width, 45, 0x19232A, {{Y, 64}});

  if (mode == RED)
    return setDynamics(circle_, {{X, target_.x}, {Y, target_.y}, {SCALE, 0.1}, {COLOR, 0xCE0000}});
  // Starts large and transparent, because `playMovie()` first fades a green circle in and then
  // shrinks it.
  std::uint32_t color = BonusSession::ME->is(ExtraSilhouetteBonus) ? slot.getMissingColor() : 0x54BA38;
  setDynamics(circle_, {{X, slot.x()}, {Y, slot.y()}, {SCALE, 3.2}, {COLOR, color}, {ALPHA, 0}});
}

void ShadowPatternMovie::playMovie(Callback<> ended) {
  // A red circle grows from 0 to 1.1 seconds. A green one has 0.4 seconds to fade in and shrinks
  // from 0.4 to 1.5. Both fade out in their last 0.2 seconds.
  double from = mode_ == RED ? 0 : 0.4, to = from + 1.1;
  show();
  playSteps({
      {0.0, 0.4, circle_, {{ALPHA, 1}}, "easeInOutExpo"},
      {from,
       to,
       circle_,
       {{SCALE, mode_ == RED ? 3.2 : 0.1}, {X, target_.x}, {Y, target_.y}},
       "easeInOutExpo"},
      {to - 0.2, to, circle_, {{ALPHA, 0}}},
      {to, {this, [this] { hide(); }}},
      {to, std::move(ended)},
  });
}

// --- the hammer

void HammerMovie::draww() {
  trail_ = make<ZaviParticle>("Marcador", this);
  trail_->addFirst = true;
  icon_ = addImage("cartelamarcador",
                   {{CENTER_PIVOTS, true}, {ROTATION, 16 * DEGREE}, {X, place_.x}, {Y, place_.y}});
}

void HammerMovie::startMovie() {
  // The last step hides the picture, so after a complete run further calls do nothing.
  if (!icon_->visible() || playingSteps()) return;
  Handler moved{this, &HammerMovie::sway};
  // Moves the emitter to the picture before the trail starts. Otherwise the first particles would
  // not come from there.
  sway();
  trail_->start(1.5);
  playSteps({
      {0.0, 0.2, icon_, {{SCALE, 1.4}, {Y, 0}, {ON_UPDATE, moved}}},
      {0.15, 1.65, icon_, {{Y, 280}, {ON_UPDATE, moved}}, "easeInOutExpo"},
      {0.5, {this, [] { VarloSounds::ME->playFx(SoundID::POWERUP_HAMMER); }}},
      {1.35, 1.65, icon_, {{ALPHA, 0}}},
      {1.65, icon_, {{VISIBLE, false}}},
  });
  CardPrizeAnima::ME->cutWith({this, &HammerMovie::reset});
}

/// Lets the power-up's picture swing from side to side while it floats down.
void HammerMovie::sway() {
  // Goes from 0 at scale 1 to 1 at scale 1.4, so the picture leaves its place without a jump. The
  // height serves as an angle in degrees: at full scale, y = 90 gives an offset of 18 - 28 = -10,
  // and y = 270 gives -18 - 28 = -46.
  double loose = (icon_->scale() - 1) / 0.4;
  icon_->x(place_.x + loose * (18 * std::sin(icon_->y() * DEGREE) - 28));
  trail_->setEmitter(static_cast<int>(icon_->x()) + 10, static_cast<int>(icon_->y()) + 10);
}

void HammerMovie::reset() {
  stopSteps();
  trail_->stop();
}

void HammerMovie::dispose() {
  // `trail_` is empty until `draww()` has run, and `reset()` uses it without a check.
  if (trail_) reset();
  Component::dispose();
}

// --- the bomb

void BombMovie::createBombAnimation(Component& layer) {
  constexpr Rectangle card = CardZavi::AREA;
  VarloSounds::ME->playFx(SoundID::POWERUP_BOMB);
  auto blast = layer.addComp<BombMovie>({{X, card.width / 2}, {Y, card.height / 2 + 19}});
  // The same `dispose()` ends the explosion when its clips have run out and when a new round cuts
  // it short.
  CardPrizeAnima::ME->cutWith({blast.get(), &BombMovie::dispose});
}

void BombMovie::draww() {
  smoke_ = make<ZaviParticle>("Bomb", this);
  smoke_->start(0.1);
  // The signs choose a corner, and the angle turns the flame towards it: the first entry stands at
  // (52, -36), turned by 45 degrees.
  const struct { double x, y, degrees; } jets[] = {{1, -1, 45}, {-1, -1, -45}, {1, 1, 135}, {-1, 1, 225}};
  for (const auto& [x, y, degrees] : jets) {
    playClip("bombxfire", 0.2,
             {{NAME, "movie" + std::to_string(clips_ + 1)},
              {ROTATION, degrees * DEGREE},
              {X, 52 * x},
              {Y, 36 * y}});
  }
  playClip("bombxexplosion", 0, {});
}

void BombMovie::playClip(const char* frames, double delay, const Props& props) {
  // Counts the clip before it plays. `draww()` starts five, so `clipEnded()` reaches zero only
  // after the fifth has ended, whatever their order.
  ++clips_;
  playAnima(addMovie(frames, {{CENTER_PIVOTS, true}}, props), 1, {this, &BombMovie::clipEnded}, delay * 1000);
}

/// Removes the explosion half a second after its last clip, when the smoke has gone.
void BombMovie::clipEnded() {
  if (--clips_ == 0) delayCall2({this, &BombMovie::dispose}, 0.5);
}

void BombMovie::dispose() {
  smoke_ = nullptr;
  Component::dispose();
}

}  // namespace varlo::zavi
