#pragma once

#include "view/sounds/sounds.h"

namespace platform {
class DelayedCall;
}

namespace view {

/// The sound of an animation. It can start some time after the animation.
class SoundBean : public Object {
 public:
  /// Sets the sound. Throws when there is one already; call `unlinkSound` before.
  virtual void linkSound(const std::string& id, double delayInSeconds = 0, int loops = 0);
  virtual void unlinkSound() { id_.clear(); }
  /// Starts the sound. Stops it first if it still plays from the last time.
  virtual void play();
  /// Stops the sound, also while it still waits for its delay.
  virtual void stop();

 protected:
  friend class UniqueSoundBean;
  /// Starts the sound unless it plays already or waits for its delay.
  void playUnique();

  std::string id_;

 private:
  void start();

  double delayInSeconds_ = 0;
  int loops_ = 0;
  Ref<DelayedCall> scheduled_;      ///< the call that will start the sound after its delay
  Ref<SoundChannel> soundChannel_;  ///< the channel on which the sound was last played
};

/// Shared by all clips with the same sound, so that the sound never overlaps itself.
class UniqueSoundBean : public SoundBean {
 public:
  void linkSound(const std::string& id, double delayInSeconds = 0, int loops = 0) override;
  void unlinkSound() override;
  void play() override;
  void stop() override;
  const Ref<SoundBean>& getUniqueSoundBean() const { return myUniqueBean_; }

 private:
  SoundBean& shared() const;
  Ref<SoundBean> myUniqueBean_;
};

}  // namespace view
