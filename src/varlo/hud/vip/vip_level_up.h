#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

class HudParticle;

/// The band at the top, in the colour of the player's level and with its gem.
class VipHeader : public Component {
 public:
  void update();
  /// Where on the stage the gem stands.
  Point getStoneGlobalPosition() const;

 protected:
  void draww() override;

 private:
  static constexpr Point MARK{640, 60};

  Ref<Quad> band_;
  Ref<Component> mark_;
};

/// The new gem flies from the track to the middle, shows what it brings, and goes to its place in the header.
class VipAnimaLevelUp : public Component {
 public:
  /// Both places are on the stage.
  void start(int level, Point timelineStone, Point headerStone, Callback<> ended);
  void clear();

 private:
  void addBenefit(std::vector<Step>& steps, int slot, const std::string& text, double at);
  Ref<HudParticle> burst(const char* name, Point place, double seconds);

  std::vector<Ref<HudParticle>> particles_;
};

}  // namespace varlo
