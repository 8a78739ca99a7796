/*
 * Animates the parts of the level-up machine. A slot gets its prize in `update`, hides it in
 * `spin`, shows it again through a delayed `showPrize`, and blinks on request; `reset` cancels
 * what is pending. The seagull flies along a chain of short paths, where the end of one starts the
 * next. The slot, the seagull and the hand work on clips made in `draww`, so they must be drawn
 * first.
 */
#include "varlo/hud/rewards/level/level_up_pieces.h"

#include "qorbin/log/errors.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

// --- a slot

void LevelUpSlot::draww() {
  // Reel and prize share a parent, so that `setLocked` fades both at once.
  holder_ = addComp();
  spin_ = holder_->addMovie("levelupslot", {{CENTER_PIVOTS, true}, {FPS, 40}});
  prize_ = holder_->addComp({{VISIBLE, false}, {SCALE, 0.64}});
  sparkles_ = addMovie("brilhoestrelas", {{CENTER_PIVOTS, true}, {Y, PRIZE_Y}});
  label_ = addText(144, 54, "", Fonts::BOOGALOO, Lettering::line(44, {0x5F1502, 0}), Lettering::around(0, 56),
                   {{VISIBLE, false}});
}

void LevelUpSlot::update(const StatsMoney& money) {
  // Checked before anything is changed, so an empty prize leaves the slot as it was.
  if (money.nil()) throw MorveskError("unexpected money: " + money.text());
  const bool cash = money.hasCash();
  prize_->removeChildren(0, -1, true);
  prize_->addImage(cash ? "cashins175_sk" : "ficha161_sk", {{CENTER_PIVOTS, true}});
  lit_ = prize_->addImage(cash ? "levelupdinheiropisca" : "levelupfichapisca",
                          {{CENTER_PIVOTS, true}, {VISIBLE, false}});
  label_->text("+" + TextUtils::formatNumber(cash ? money.cash : money.coins));
}

void LevelUpSlot::spin() {
  hide(label_, prize_);
  Sounds::ME->playFx(SoundID::LEVEL_UP_SLOT_SPIN, {}, 2);
  play(spin_);
  // Reel 1 stops after 2 turns, reel 2 after 4, reel 6 after 12.
  delayCall("stop", juggler->delayCall({this, &LevelUpSlot::showPrize},
                                       MINIMUM_SPIN_LOOPS * index_ * getSpinDuration()));
}

void LevelUpSlot::showPrize() {
  stop(spin_);
  show(label_, prize_);
  prize_->y(PRIZE_Y + 40);
  MTween->to(prize_, 0.3, {{Y, PRIZE_Y}}, "easeOutBack", true);
  Sounds::ME->playFx(SoundID::LEVEL_UP_SLOT_STOP);
}

void LevelUpSlot::blink() {
  // Null if `update` has not yet set a prize, as in a slot beyond the end of a short prize list.
  if (!lit_) return;
  playSteps({{0.0, {this, [this] { lit_->visible(!lit_->visible()); }}, 6, 1 / 8.0},
             {1.0, {this, [this] { playAnima(sparkles_, 1); }}}});
}

void LevelUpSlot::reset() {
  stopSteps();
  // Otherwise `showPrize` could still bring the prize back after the reset.
  destroyCall("stop");
  stop(spin_, sparkles_);
  label_->text("");
  hide(label_, prize_);
}

void LevelUpSlot::setLocked() {
  label_->alpha(0.7);
  holder_->alpha(0.5);
}

// --- the seagull

bool SynchedPath::walk() {
  if (!moved_) return true;
  moved_->x(moved_->x() + speed_.x);
  moved_->y(moved_->y() + speed_.y);
  // A clip that reaches its last frame stays there instead of starting over.
  for (FrameClip* clip : {moved_.get(), other_.get()}) {
    if (clip && clip->currentFrame() + 1 < clip->numFrames()) clip->currentFrame(clip->currentFrame() + 1);
  }
  return frameCount_ + 1 >= steps_;
}

void SeagullLandsOnLever::draww() {
  lever_ = addMovie("alavanca", {{X, 70}, {Y, 330}, {VISIBLE, true}});
  seagull_ = addMovie("gaivotavoo");
}

void SeagullLandsOnLever::playAnimation() {
  if (path_) stop(path_);
  setDynamics(seagull_, {{X, -232}, {Y, 200}, {VISIBLE, true}});
  seagull_->currentFrame(50);
  lever_->currentFrame(0);
  playPhase(0);
}

void SeagullLandsOnLever::playPhase(std::size_t phase) {
  // Speeds are per step, so they add up: the drop falls 5 * 35.8 + 21 = 200, then the bird rises
  // 78 and sinks 45. It ends 33 above its lowest point. A change to one phase shifts all later
  // ones.
  static constexpr struct {
    int steps;
    Point speed;
  } PHASES[] = {
      {11, {15.2, -9.1}}, {11, {5, 0.5}}, {4, {10, 7.5}},               // flies in,
      {5, {0, 35.8}},     {1, {0, 21}},   {3, {0, 0}},                  // drops,
      {1, {0, -60}},      {6, {0, -3}},   {3, {0, 15}},   {10, {0, 0}}  // bounces and lands
  };
  if (phase == std::size(PHASES) || isDisposed()) return;
  // The drop begins. The lever has moved on by at most 26 frames so far; it jumps to frame 28 and
  // goes on from there with the bird.
  if (phase == 3) lever_->currentFrame(28);
  path_ = make<SynchedPath>(*seagull_, lever_.get(), PHASES[phase].steps, PHASES[phase].speed);
  Animatables::playAnimatable(path_, {this, [this, phase] { playPhase(phase + 1); }});
}

void SeagullLandsOnLever::dispose() {
  if (path_) stop(path_);
  Component::dispose();
}

// --- the hand

void HandPointer::draww() {
  hand_ = addMovie("varlo_pointer", {{FPS, 18}});
  setDynamics(hand_, {{X, -hand_->width()}, {Y, -hand_->height()}});
}

void HandPointer::working(bool on) {
  // Lets `LevelUpScreen::collect` turn the hand off even if it has not come on yet.
  if (on == working()) return;
  if (on) {
    play(hand_);
  } else {
    stop(hand_);
  }
}

}  // namespace varlo
