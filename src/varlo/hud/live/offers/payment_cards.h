#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

/// So many percent more with the next purchase, for a while. Outside the store it leads there.
class PaymentBonusFeatureCard : public FeatureCard {
 protected:
  void build() override { setBackground("feature_bonus_compra_bg"); }
  void onUpdate() override;
};

/// Two packs for the price of one, while the time or the stock lasts.
class PaymentLimitedFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;
};

}  // namespace varlo
