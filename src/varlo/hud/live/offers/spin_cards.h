#pragma once

#include "varlo/hud/live/feature_card.h"

namespace domain {
class LuckySpin;
}

namespace varlo {

/// Offers the free lucky spin. Until it is available, shows a countdown and sells the product that the last
/// spin has offered.
class LuckySpinFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void addOffer(const LuckySpin& spin);
  void playLuckyAnima();
  void onSpinHandler();

  Ref<MorveskImage> clover_;
};

/// The deal of the day, which includes a spin of the wheel.
class BonusSpinFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void turnWheel();

  Ref<MorveskImage> wheel_;
};

}  // namespace varlo
