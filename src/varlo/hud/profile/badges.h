#pragma once

#include "varlo/components/scroll/paged_strip.h"
#include "varlo/hud/profile/card.h"
#include "varlo/hud/profile/page.h"

namespace varlo {

/// One tile of the picker.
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

/// The badges, a page for each VIP level side by side. Those above the player's level lie behind a lock.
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

/// The chosen badge on the player's photo, to be moved from corner to corner.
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
