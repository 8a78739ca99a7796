#pragma once

#include <array>

#include "varlo/base.h"
#include "varlo/features/vip/vip_levels.h"
#include "view/touchable_component.h"

namespace varlo {

class HudParticle;
class PagedStrip;
class VipInfoCard;
class VipNextStone;

/// The timeline of the VIP levels. The player's picture moves along it.
class VipTimeline : public TouchableComponent {
 public:
  /// Updates the timeline a moment later. Several calls in a row cause only one update.
  void update();
  /// The position of the next level's gem.
  Point getStoneGlobalPosition() const;
  void hideNextStone();

  Event<int> CARD_CHOSEN{"CARD_CHOSEN"};  ///< the player has tapped the card of this VIP level
  /// Dispatched when the player has reached a new VIP level and his picture has arrived there on the
  /// timeline.
  Event<> LEVEL_REACHED{"LEVEL_REACHED"};

 protected:
  void draww() override;

 private:
  /// The part of the timeline that leads to a level.
  struct Leg {
    Ref<MorveskImage> bar;
    Ref<Component> reached;
    Ref<VipNextStone> stone;
  };
  void drawCard(int level);
  void drawLeg(int level);
  void setUp();
  void showTerm();
  void travel(int progress, int target);
  void checkLevelUp();
  const Leg& nextLeg() const;

  Ref<TouchableComponent> track_;
  Ref<PagedStrip> pages_;
  std::array<Leg, VipLevel::HIGHEST> legs_;
  std::vector<Ref<VipInfoCard>> cards_;
  Ref<Component> marker_;
  Ref<MorveskImage> frame_;
  Ref<HudParticle> shine_;
  bool firstSetup_ = true;
  std::optional<int> daysToExpire_;  ///< days until VIP level 1 expires; they increase when it is renewed
  bool renewed_ = false;
};

}  // namespace varlo
