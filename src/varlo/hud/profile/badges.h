#pragma once

#include "varlo/hud/profile/card.h"
#include "varlo/hud/profile/page.h"
#include "view/gesture_handler.h"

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
  void onDrag(Point movement);

  Ref<TouchableComponent> cards;
  Ref<GestureHandler> gestures;
  double dragX_ = 0;
  int dragCount_ = 0;    ///< the step at which the pages stand
  bool moving_ = false;  ///< on their way to it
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
