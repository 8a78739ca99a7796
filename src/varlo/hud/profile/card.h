#pragma once

#include <string>

#include "varlo/components/hud_particle.h"
#include "view/touchable_component.h"

namespace view {
class Photo;
}

namespace varlo {

/// A badge and its corner on the photo. Both are stored as one number, the avatar label.
struct BadgePositions {
  static constexpr int TOTAL_POSITIONS = 4;
  static constexpr int NO_BADGE = 1, LAST_BADGE = 61;

  int badgeId = 0;  ///< number of the badge; 0 when the player has not chosen one
  int index = 0;    ///< number of the photo's corner that has the badge, clockwise from the upper left

  /// Reads badge and corner from an avatar label. An unknown badge counts as none.
  static BadgePositions of(int label);
  int label() const { return TOTAL_POSITIONS * badgeId + index; }
  bool shows() const { return badgeId > NO_BADGE; }
  std::string picture() const { return "Avatar" + std::to_string(badgeId) + "_sk"; }
  /// The position of the badge, relative to the middle of the photo.
  static Point retrieve(int index);
};

/// The player's card with picture, badge, name and VIP level.
class ProflUser : public TouchableComponent {
 public:
  static constexpr int WIDTH = 320, HEIGHT = 420;
  enum Type {
    ON_CREATE,       ///< a preview with an effect
    ON_EDIT,         ///< the current values
    ON_BADGE_PLACE,  ///< only the photo with its badge; a click moves the badge to the next corner
  };
  explicit ProflUser(Type type);

  /// Shows the stored values.
  void updatePreviousData();
  void changeName(const std::string& name);
  /// Shows the portrait with this number. With 0, shows the photo of the social network.
  void changePhoto(int pix);

  void receiveBadge(int badgeId);
  void acceptNewBadge();

 protected:
  void draww() override;

 private:
  void drawBase();
  void checkVipStatus();
  void placeBadge(int corner);

  Type type_;
  BadgePositions placed_;
  Ref<MorveskImage> frame;
  Ref<MorveskImage> photoFrame;
  Ref<Photo> photo;
  Ref<MorveskImage> badge;
  Ref<MorveskTextField> firstName;
  Ref<MorveskTextField> vipText;
  Ref<HudParticle> sparkle;
};

}  // namespace varlo
