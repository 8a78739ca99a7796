#pragma once

#include "varlo/base.h"
#include "view/animation/frame_clip.h"
#include "view/component.h"

namespace varlo {

/// An animated label for free spins. It is hidden until it is started.
class FreeSpinTag : public Component {
 public:
  /// Starts the animation. Shows the number if there are two or more spins.
  void startBGAnim(int spinNumber = 0);
  void stopBGAnim();

 protected:
  void draww() override;

 private:
  Ref<MorveskFrameClip> background_;
  Ref<MorveskTextField> label_;
};

/// The tag that replaces the play button during a free round.
class FreeSpinBigTag : public Component {
 protected:
  void draww() override;
};

/// A band with a text for new players: whether the room marks their cards by itself. It disappears after a
/// few seconds.
class GameTypeHint : public Component {
 public:
  void animateAutoMode(bool delay = false) { animate("autoMark", delay); }
  void animateManualMode(bool delay = false) { animate("manualMark", delay); }

 protected:
  void draww() override;

 private:
  void animate(const char* key, bool delay);

  Ref<Component> band_;
  Ref<MorveskTextField> text_;
};

/// The VIP seal of a mission, with three pictures. Call `lock`, `unlock` or `expired` to show only one of
/// them.
class MissionVip : public Component {
 public:
  void lock() { choose(lock_); }
  void unlock() { choose(seal_); }
  void expired() { choose(expired_); }

 protected:
  void draww() override;

 private:
  void choose(const Ref<MorveskImage>& look);

  Ref<MorveskImage> lock_;
  Ref<MorveskImage> seal_;
  Ref<MorveskImage> expired_;
};

}  // namespace varlo
