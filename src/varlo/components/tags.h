#pragma once

#include "varlo/base.h"
#include "view/animation/frame_clip.h"
#include "view/component.h"

namespace varlo {

/// The moving label that marks free spins. Hidden until it is started.
class FreeSpinTag : public Component {
 public:
  /// From two spins on it tells how many there are.
  void startBGAnim(int spinNumber = 0);
  void stopBGAnim();

 protected:
  void draww() override;

 private:
  Ref<MorveskFrameClip> background_;
  Ref<MorveskTextField> label_;
};

/// The tag in the place of the play button when a round is free.
class FreeSpinBigTag : public Component {
 protected:
  void draww() override;
};

/// Tells a new player once whether a room marks the cards by itself: a band that slides in, stays a while and
/// goes. It disposes of itself.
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

/// The VIP seal of a mission. It shows all its looks until one is chosen.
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
