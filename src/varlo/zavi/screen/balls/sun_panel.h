#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

class ZaviParticle;

/// The sun that sits in the place of the large ball while there is none. Each mood ends the one before.
class SunPanel : public Component {
 public:
  static inline Weak<SunPanel> ME;
  SunPanel() { singleton(ME, this); }

  /// It looks around and blinks.
  void animateIddleSun();
  /// It beams up at the tube of the extra balls.
  void animateExtraBallSun();
  /// It bursts and is gone, which lays open the places of the super extra balls.
  void animateSuperSun();
  /// Ends the mood and takes its resting look; the face stays where it is.
  void reset();

  void dispose() override;

 protected:
  void draww() override;

 private:
  /// A step that changes the face.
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
