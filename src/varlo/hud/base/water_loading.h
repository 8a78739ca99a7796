#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// The strip below the bar with the text "loading". While it is shown, it blocks touches.
class WaterLoading : public TouchableComponent {
 public:
  bool isPlaying() const { return playing_; }
  void playMe();
  void stopMe();

 protected:
  void draww() override;

 private:
  Ref<MorveskFrameClip> water_;
  Ref<MorveskFrameClip> ship_;
  bool playing_ = false;
};

}  // namespace varlo
