#pragma once

#include <vector>

#include "varlo/zavi/kart/race.h"
#include "varlo/zavi/session/kart_bonus.h"
#include "view/component.h"

namespace varlo::zavi {

/// The upper part of the race's screen: the clock, a small map where a helmet moves past the checkpoints, and
/// the prizes. The progress of the race is computed here and nowhere else.
///
/// The helmet moves in steps of 0.8 seconds. The speed of a step is decided when it begins. `way_` is the
/// helmet's position times `MOVE_TICKS`: a whole number, because rounding could decide a race.
class HeaderMinimap : public Component {
 public:
  static inline Weak<HeaderMinimap> ME;
  HeaderMinimap() { singleton(ME, this); }

  /// Shows the whole time of the race on the clock, and at each checkpoint its part of the chosen car's
  /// prize.
  void activate(const KartBonus::Partials& prizes);
  void startRace();
  /// Call this `RACE_TICKS_PER_SECOND` times a second. Does nothing before the start and after the end.
  void tick();
  void boost(double seconds = 3);
  void deactivate();

  // Set by the race's screen.
  Callback<> checkpointPassed;  ///< called when the helmet passes one of the first three checkpoints
  Callback<> completed;         ///< called when the helmet reaches the last checkpoint
  /// Called a second and a half after the end of the race: with true if the last checkpoint was reached, with
  /// false if the time was up.
  Callback<bool, RacePrize> ended;

  Ref<MorveskTextField> time;
  Ref<MorveskImage> helmet;
  Ref<MorveskTextField> coinTotal;
  Ref<MorveskTextField> cashTotal;

 protected:
  void draww() override;

 private:
  static constexpr int MOVE_TICKS = 8 * RACE_TICKS_PER_SECOND / 10;
  static constexpr int CRUISING = 3, BOOSTED = 20;  ///< units for each step

  struct Checkpoint {
    Ref<MorveskImage> redDot;
    Ref<MorveskTextField> label;
  };

  void addCheckpoint(int number);
  void layOutTotals();
  void showTime();
  void pass(int checkpoint);
  void award(int checkpoint);
  void stopCronometro(bool completed);

  Ref<Component> header_;
  Ref<Component> map_;
  Ref<Component> awards_;
  Ref<Component> coinRow_;
  Ref<Component> cashRow_;
  std::vector<Checkpoint> checkpoints_;
  KartBonus::Partials prizes_;
  RacePrize won_;

  bool running_ = false;
  int ticks_ = 0;
  int way_ = 0;
  int speed_ = CRUISING;
  int boostTicks_ = 0;
  int next_ = 0;  ///< index of the next checkpoint
};

}  // namespace varlo::zavi
