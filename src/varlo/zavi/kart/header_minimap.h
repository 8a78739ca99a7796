#pragma once

#include <vector>

#include "varlo/zavi/kart/race.h"
#include "varlo/zavi/session/kart_bonus.h"
#include "view/component.h"

namespace varlo::zavi {

/// The upper part of the race's screen: the clock, a small map where a helmet moves past the checkpoints, and
/// the prizes. The progress of the race is computed here and nowhere else.
///
/// The helmet's speed can change only every 0.8 seconds. Its position (`way_`) is a whole number, because
/// rounding errors could decide a race.
class HeaderMinimap : public Component {
 public:
  static inline Weak<HeaderMinimap> ME;
  HeaderMinimap() { singleton(ME, this); }

  /// Shows the whole time of the race on the clock, and at each checkpoint its part of the chosen car's
  /// prize.
  void activate(const KartBonus::Partials& prizes);
  void startRace();
  /// Moves the player's kart on the map, and counts down the time. Call this `RACE_TICKS_PER_SECOND` times a
  /// second.
  void tick(bool boosted);
  void deactivate();

  // Set by the race's screen.
  Callback<> checkpointPassed;  ///< called at each checkpoint of the race except the last one
  Callback<> completed;         ///< called when the player's kart passes the last checkpoint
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
  int next_ = 0;  ///< index of the checkpoint that the player's kart will pass next
};

}  // namespace varlo::zavi
