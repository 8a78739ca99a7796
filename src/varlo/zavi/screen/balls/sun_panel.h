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
  /// The sun smiles up at the tube for extra balls.
  void animateExtraBallSun();
  /// The sun bursts, which uncovers the places for super extra balls.
  void animateSuperSun();
  /// Stops the sun's animation and restores its normal look. The face stays where the animation has moved it.
  void reset();

  void dispose() override;

 protected:
  void draww() override;

 private:
  /// A step of an animation that changes the sun's face.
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
