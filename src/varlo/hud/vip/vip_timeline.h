#pragma once

#include <array>

#include "varlo/features/vip/vip_levels.h"
#include "view/touchable_component.h"

namespace varlo {

class HudParticle;
class PagedStrip;
class VipInfoCard;
class VipNextStone;

/// The track from the first star to the last gem, on which the player's picture travels.
class VipTimeline : public TouchableComponent {
 public:
  /// Several in a row set it up once.
  void update();
  /// Of the gem of the next level.
  Point getStoneGlobalPosition() const;
  void hideNextStone();

  Event<int> CARD_CHOSEN{"CARD_CHOSEN"};  ///< with its level
  /// The picture has arrived at the next gem, and the server has that level ready.
  Event<> LEVEL_REACHED{"LEVEL_REACHED"};

 protected:
  void draww() override;

 private:
  /// The way to one level, and its end.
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
  std::optional<int> daysToExpire_;  ///< at the last set-up that had any
  bool renewed_ = false;
};

}  // namespace varlo
