#pragma once

#include <string>

#include "varlo/components/hud_particle.h"
#include "view/touchable_component.h"

namespace view {
class Photo;
}

namespace varlo {

/// The badge on a player's photo, and the corner where it is. Both are stored as one number, the avatar
/// label.
struct BadgePositions {
  static constexpr int TOTAL_POSITIONS = 4;
  static constexpr int NO_BADGE = 1, LAST_BADGE = 61;

  int badgeId = 0;  ///< number of the badge; 0 when the player has not chosen one
  int index = 0;    ///< the photo's corner with the badge, clockwise from 0 at the upper left

  /// Splits the stored number into the badge and the photo's corner where it is shown. Returns no badge if
  /// the number is invalid.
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
    ON_BADGE_PLACE,  ///< lets the player place the badge: each click moves it to the photo's next corner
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
