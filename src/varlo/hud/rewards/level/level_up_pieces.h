#pragma once

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/animation/frame_clip.h"
#include "view/animation/path.h"
#include "view/component.h"

namespace varlo {

/// One window of the level's machine: it spins, and stops on a prize. Its origin is its middle.
class LevelUpSlot : public Component {
 public:
  /// The first is 1; each spins longer than the one before.
  explicit LevelUpSlot(int index) : index_(index) {}

  /// Of a prize with both kinds it shows the cash. Throws for none.
  void update(const StatsMoney& money);
  void spin();
  /// The prize is paid.
  void blink();
  void reset();
  /// Of one turn, in seconds.
  double getSpinDuration() const { return spin_->totalTime(); }
  /// The prize shows, but is not paid.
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
  Ref<MorveskImage> lit_;  ///< over the prize; null without one
  Ref<MorveskFrameClip> sparkles_;
  Ref<MorveskTextField> label_;
};

/// So many steps in a straight line, each of which also turns one frame of two clips that do not play by
/// themselves. It plays once.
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

/// A seagull flies in and drops on the machine's lever, which gives way under it.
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

/// A hand that taps on its origin, to invite a press.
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
