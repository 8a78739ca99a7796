#pragma once

#include "varlo/hud/live/feature_card.h"

namespace varlo {

// Cards that sell nothing and only open another screen.

class RemotePicture;

/// The VIP pack for the player's VIP level. A tap opens the VIP store.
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

/// The first unread letter of the inbox.
class InboxFeatureCard : public FeatureCard {
 protected:
  void build() override;
  void onUpdate() override;

 private:
  Ref<RemotePicture> containerImage_;
};

class GiftFeatureCard : public FeatureCard {
 protected:
  void build() override { setBackground("zuv_gift_bg"); }
  void onUpdate() override;
};

}  // namespace varlo
