#pragma once

#include "varlo/hud/live/feature_card.h"

namespace domain {
class LuckySpin;
}

namespace varlo {

/// Invites to the free spin when it is due; until then it counts down, and sells what the last spin has offered.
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

/// The deal of the day, which comes with a turn of the wheel: on sale, bought, or over.
class BonusSpinFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void turnWheel();

  Ref<MorveskImage> wheel_;
};

}  // namespace varlo
