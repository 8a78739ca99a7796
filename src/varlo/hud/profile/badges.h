#pragma once

#include "varlo/components/scroll/paged_strip.h"
#include "varlo/hud/profile/card.h"
#include "varlo/hud/profile/page.h"

namespace varlo {

/// A badge in the list.
class AvatarBadges : public TouchableComponent {
 public:
  AvatarBadges(int badgeId, int tier) : badgeId(badgeId), tier_(tier) {}

  const int badgeId;

  void disableBadge() { setDynamics(self(), {{ENABLED, false}, {ALPHA, 0.4}}); }
  void enableBadge() { setDynamics(self(), {{ENABLED, true}, {ALPHA, 1}}); }

 protected:
  void draww() override;

 private:
  Ref<DisplayObject> self() { return shared_from_this(); }

  int tier_;
};

/// The page for choosing a badge. There is a page of badges for each VIP level. Badges above the player's
/// level are locked.
class ProflChangeBadge : public ProflPage {
 public:
  Callback<int> onBadge;

 protected:
  void draww() override;

 private:
  void addPage(int tier, int firstId, int count);

  Ref<TouchableComponent> cards;
  Ref<PagedStrip> pages_;
};

/// The page for placing the badge at a corner of the photo.
class ProflPlaceBadge : public ProflPage {
 public:
  Ref<ProflUser> profUser;
  Callback<> onAccepted;

 protected:
  void draww() override;

 private:
  void acceptNewBadge();
};

}  // namespace varlo
