#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct KartColor;
class ZaviParticle;

/// The player's kart on the road. Each order ends the drive that the one before it began.
class KartCar : public Component {
 public:
  static inline Weak<KartCar> ME;
  KartCar() { singleton(ME, this); }

  void activate(const KartColor& color);
  /// Drives in from the left, and waits there with its engine running.
  void goToStartLine();
  void startRace();
  void boost();
  void stopBoost();
  /// A kart that has not reached the finish rolls out.
  void stopRace(bool won);
  /// Shoots off to the right.
  void finishRace();
  /// Stands where it would have rolled out.
  void stopUnfinishedRace();
  void deactivate();

  bool boosting = false;

 protected:
  void draww() override;

 private:
  void turnWheels(bool on);
  void sway();
  void rearUp(double seconds);

  Ref<Component> rig_;     ///< drives: the shadow and the holder
  Ref<Component> holder_;  ///< rears up on its hind wheel
  Ref<Component> moving_;
  Ref<Component> standing_;
  Ref<MorveskImage> shadow_;
  Ref<MorveskFrameClip> body_;
  Ref<MorveskFrameClip> paint_;
  Ref<MorveskImage> standingPaint_;
  Ref<ZaviParticle> smoke_;
  Ref<ZaviParticle> sparkles_;
  bool ended_ = false;
  bool won_ = false;
  bool finished_ = false;
};

}  // namespace varlo::zavi
