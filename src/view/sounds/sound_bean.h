#pragma once

#include "view/sounds/sounds.h"

namespace platform {
class DelayedCall;
}

namespace view {

/// The sound of a frame clip: it starts some time after the clip does.
class SoundBean : public Object {
 public:
  /// Once; `unlinkSound` makes room for another.
  virtual void linkSound(const std::string& id, double delayInSeconds = 0, int loops = 0);
  virtual void unlinkSound() { id_.clear(); }
  /// Cuts off what sounds from the play before.
  virtual void play();
  /// Also when it has not begun yet.
  virtual void stop();

 protected:
  friend class UniqueSoundBean;
  /// Starts it unless it sounds or is about to.
  void playUnique();

  std::string id_;

 private:
  void start();

  double delayInSeconds_ = 0;
  int loops_ = 0;
  Ref<DelayedCall> scheduled_;      ///< while it has not begun
  Ref<SoundChannel> soundChannel_;  ///< of the last play
};

/// All clips with the same sound share one bean, so that the sound never overlaps itself.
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
