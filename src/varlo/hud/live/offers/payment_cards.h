#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

/// Offers some percent more at the next purchase, for a limited time. Outside of the store, a tap opens the
/// store.
class PaymentBonusFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;
};

/// Two packs for the price of one, limited in time or number.
class PaymentLimitedFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;
};

}  // namespace varlo
