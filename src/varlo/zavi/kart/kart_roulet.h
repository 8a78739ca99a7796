#pragma once

#include <array>
#include <vector>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

class GoButton;
class HintGame;

/// The race's only control: GO stops five reels one after another, and three or more tyres side by side boost the
/// kart. The first spin of a race always has three, and starts it.
class KartRoulet : public Component {
 public:
  static inline Weak<KartRoulet> ME;
  KartRoulet() { singleton(ME, this); }
  static constexpr int REELS = 5;

  /// Slides in; enabled, with its reels spinning.
  void activate(bool enabled = false, Callback<> initCallBack = {});
  /// `RACE_TICKS_PER_SECOND` times a second: the reels stop by these, and boosts end by them.
  void tick();
  /// Nothing that was still to come happens.
  void deactivate();
  void dispose() override;

  Callback<double> boosted;  ///< for so many seconds; the race's screen listens

  Ref<GoButton> btGo;
  Ref<HintGame> hint;
  std::array<Ref<MorveskImage>, REELS> blueLights;
  std::array<Ref<MorveskImage>, REELS> yellowLights;

 protected:
  void draww() override;

 private:
  class Reel;

  void rollRolet();
  void onGo();
  void stopReel();
  void judge();
  void blink(int first, int count);
  void lightsOff();

  Ref<Component> frame_;
  std::array<Ref<Reel>, REELS> reels_;
  Ref<Storyboard> spin_;      ///< what is still to come of this one, moved by the ticks
  std::vector<int> symbols_;  ///< of the reels that have stopped
  bool firstGo_ = true;
  Callback<> initCallBack_;
};

}  // namespace varlo::zavi
