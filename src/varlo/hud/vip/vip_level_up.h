#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class HudParticle;

/// The header with the gem and the colour of the player's level.
class VipHeader : public Component {
 public:
  void update();
  /// The position of the gem on the stage.
  Point getStoneGlobalPosition() const;

 protected:
  void draww() override;

 private:
  static constexpr Point MARK{640, 60};

  Ref<Quad> band_;
  Ref<Component> mark_;
};

/// The ceremony for a new VIP level. The level's gem flies to the middle of the page, the benefits appear,
/// and the gem moves to the header.
class VipAnimaLevelUp : public Component {
 public:
  /// Starts the ceremony for a new level. The gem flies from its place on the timeline to that in the header.
  /// Both are positions on the stage.
  void start(int level, Point timelineStone, Point headerStone, Callback<> ended);
  void clear();

 private:
  void addBenefit(std::vector<Step>& steps, int slot, const std::string& text, double at);
  Ref<HudParticle> burst(const char* name, Point place, double seconds);

  std::vector<Ref<HudParticle>> particles_;
};

}  // namespace varlo
