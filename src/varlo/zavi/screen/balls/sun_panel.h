#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

class ZaviParticle;

/// The sun, which is shown while there is no large ball. Each animation of the sun ends the previous one.
class SunPanel : public Component {
 public:
  static inline Weak<SunPanel> ME;
  SunPanel() { singleton(ME, this); }

  /// The sun looks around and blinks.
  void animateIddleSun();
  /// Called when extra balls are offered. The sun smiles and looks up at their places.
  void animateExtraBallSun();
  /// Called when super extra balls are offered, which cost cash instead of coins. The sun bursts to make room
  /// for them.
  void animateSuperSun();
  /// Stops the sun's animation, and shows the sun in its normal size with open eyes.
  void reset();

  void dispose() override;

 protected:
  void draww() override;

 private:
  /// Returns a function that shows another picture of the sun's face, for use in an animation.
  Callback<> turnFace(const char* picture);
  void wander();
  void blink();

  Ref<MorveskImage> fire_;
  Ref<MorveskImage> rays_;
  Ref<MorveskImage> body_;
  Ref<MorveskImage> face_;
  Ref<ZaviParticle> burst_;
};

}  // namespace varlo::zavi
