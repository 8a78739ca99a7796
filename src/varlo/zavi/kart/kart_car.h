#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

struct KartColor;
class ZaviParticle;

/// The player's kart on the road. Each new movement replaces the one before.
class KartCar : public Component {
 public:
  static inline Weak<KartCar> ME;
  KartCar() { singleton(ME, this); }

  void activate(const KartColor& color);
  /// Drives in from the left and waits at the start line.
  void goToStartLine();
  void startRace();
  void boost();
  void stopBoost();
  /// Ends the race. After a lost race the kart rolls to a stop. After a won race it drives on until it has
  /// crossed the finish line.
  void stopRace(bool won);
  /// Drives off to the right at full speed.
  void finishRace();
  /// Called when the result is shown. Puts the kart at once where it would have rolled to a stop.
  void stopUnfinishedRace();
  void deactivate();

  bool boosting = false;

 protected:
  void draww() override;

 private:
  void turnWheels(bool on);
  void sway();
  void rearUp(double seconds);

  Ref<Component> rig_;     ///< the whole kart with its shadow, which moves along the road
  Ref<Component> holder_;  ///< lifts the kart's front wheels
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
