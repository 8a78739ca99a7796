#pragma once

#include <array>
#include <vector>

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

class GoButton;
class HintGame;

/// The five reels with which the player boosts his kart. One press of GO stops them all, one after the other.
/// Three or more tyres in a row win a boost.
class KartRoulet : public Component {
 public:
  static inline Weak<KartRoulet> ME;
  KartRoulet() { singleton(ME, this); }
  static constexpr int REELS = 5;

  /// Shows the reels. With `enabled` they begin to spin, and the player can stop them with GO.
  void activate(bool enabled = false, Callback<> initCallBack = {});
  /// Call this `RACE_TICKS_PER_SECOND` times a second. Stopping the reels and the length of boosts are
  /// counted in these ticks.
  void tick();
  /// Stops the reels and hides them. No further callbacks are called.
  void deactivate();
  void dispose() override;

  Callback<double> boosted;  ///< called when the reels have won a boost, with its length in seconds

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
  /// what the reels do next, such as stopping one after the other; `tick` advances it
  Ref<Storyboard> spin_;
  std::vector<int> symbols_;  ///< symbols of the stopped reels; three tyres in a row boost the kart
  bool firstGo_ = true;
  Callback<> initCallBack_;
};

}  // namespace varlo::zavi
