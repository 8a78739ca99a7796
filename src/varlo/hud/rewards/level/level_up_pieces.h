#pragma once

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/animation/frame_clip.h"
#include "view/animation/path.h"
#include "view/component.h"

namespace varlo {

/// A reel of the slot machine that the player gets for a new level. The reel spins and stops at a prize. Its
/// origin is in the middle.
class LevelUpSlot : public Component {
 public:
  /// `index` is the number of the reel, from 1. Reels with a higher number spin longer, so that they stop one
  /// after the other.
  explicit LevelUpSlot(int index) : index_(index) {}

  /// Sets the prize. If it has cash and coins, only the cash is shown. Throws when it is empty.
  void update(const StatsMoney& money);
  void spin();
  /// Lets the prize blink, to show that the player gets it.
  void blink();
  void reset();
  /// How long one turn of the reel takes, in seconds.
  double getSpinDuration() const { return spin_->totalTime(); }
  /// Makes the reel pale, to show that the player's VIP level is too low for its prize.
  void setLocked();
  void setVip() { label_->color(0x6A2FA8); }

 protected:
  void draww() override;

 private:
  static constexpr int MINIMUM_SPIN_LOOPS = 2;
  static constexpr int PRIZE_Y = -22;

  void showPrize();

  int index_;
  Ref<Component> holder_;
  Ref<MorveskFrameClip> spin_;
  Ref<Component> prize_;
  Ref<MorveskImage> lit_;  ///< bright picture over the prize, for blinking; null without a prize
  Ref<MorveskFrameClip> sparkles_;
  Ref<MorveskTextField> label_;
};

/// Moves the picture `moved` in a straight line. Each step also shows the next frame of `moved` and of
/// `other`, so that both animations run at the same speed. Can be played only once.
class SynchedPath : public Path {
 public:
  SynchedPath(FrameClip& moved, FrameClip* other, int steps, Point speed)
      : moved_(&moved), other_(other), steps_(steps), speed_(speed) {}

 protected:
  bool walk() override;

 private:
  Weak<FrameClip> moved_;
  Weak<FrameClip> other_;
  int steps_;
  Point speed_;
};

/// A seagull that lands on the machine's lever and pulls it down.
class SeagullLandsOnLever : public Component {
 public:
  void playAnimation();
  void dispose() override;

 protected:
  void draww() override;

 private:
  void playPhase(std::size_t phase);

  Ref<MorveskFrameClip> lever_;
  Ref<MorveskFrameClip> seagull_;
  Ref<SynchedPath> path_;
};

/// A hand that taps on its origin, to show where to press.
class HandPointer : public Component {
 public:
  bool working() const { return hand_->isPlaying() && hand_->visible(); }
  void working(bool on);

 protected:
  void draww() override;

 private:
  Ref<MorveskFrameClip> hand_;
};

}  // namespace varlo
