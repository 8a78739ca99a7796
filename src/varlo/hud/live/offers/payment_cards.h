#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

/// So many percent more with the next purchase, for a while. Outside the store it leads there.
class PaymentBonusFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  bool leads_ = true;  ///< not when it stands in the store
};

/// Two packs for the price of one, while the time or the stock lasts.
class PaymentLimitedFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;
};

}  // namespace varlo
