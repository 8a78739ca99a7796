#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

// The cards that sell nothing themselves, and only lead somewhere.

class RemotePicture;

/// The pack that the player's VIP level buys, beside what the level below would get.
class VipDealsFeatureCard : public FeatureCard {
 protected:
  void build() override { setBackground("feature_vipoffer_bg"); }
  void onUpdate() override;
};

class VipStoreFeatureCard : public FeatureCard {
 protected:
  void build() override { setBackground("feat_cardvip"); }
  void onUpdate() override;
};

/// The first letter that waits in the inbox.
class InboxFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  void read();

  Ref<RemotePicture> containerImage_;
};

class GiftFeatureCard : public FeatureCard {
 protected:
  void build() override { setBackground("zuv_gift_bg"); }
  void onUpdate() override;
};

}  // namespace varlo
