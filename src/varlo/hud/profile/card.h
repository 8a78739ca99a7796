#pragma once

#include <string>

#include "varlo/components/hud_particle.h"
#include "view/touchable_component.h"

namespace view {
class Photo;
}

namespace varlo {

/// A badge and the corner of the photo that it sits on. Both travel as one number, the avatar label.
struct BadgePositions {
  static constexpr int TOTAL_POSITIONS = 4;
  static constexpr int NO_BADGE = 1, LAST_BADGE = 61;

  int badgeId = 0;  ///< 0: none was ever chosen
  int index = 0;    ///< clockwise from the top left

  /// A label that names no badge of ours reads as none.
  static BadgePositions of(int label);
  int label() const { return TOTAL_POSITIONS * badgeId + index; }
  bool shows() const { return badgeId > NO_BADGE; }
  std::string picture() const { return "Avatar" + std::to_string(badgeId) + "_sk"; }
  /// The middle of the badge, from the middle of the photo.
  static Point retrieve(int index);
};

/// The player's card: his picture, his badge, his name and his VIP level.
class ProflUser : public TouchableComponent {
 public:
  static constexpr int WIDTH = 320, HEIGHT = 420;
  enum Type {
    ON_CREATE,       ///< a preview, sparkling
    ON_EDIT,         ///< as he is now
    ON_BADGE_PLACE,  ///< the photo alone; a click moves the badge on
  };
  explicit ProflUser(Type type);

  /// Shows what is stored.
  void updatePreviousData();
  void changeName(const std::string& name);
  /// By its number, or the photo of the social network.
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
