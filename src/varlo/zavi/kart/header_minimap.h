#pragma once

#include <vector>

#include "varlo/zavi/kart/race.h"
#include "varlo/zavi/session/kart_bonus.h"
#include "view/component.h"

namespace varlo::zavi {

/// The head of the race: the clock, the small map on which a helmet travels past the checkpoints, and what they
/// have won. How far the race has come is known here alone.
///
/// The helmet goes in moves of 0.8 seconds. Each has the speed of the moment at which the one before it ends.
class HeaderMinimap : public Component {
 public:
  static inline Weak<HeaderMinimap> ME;
  HeaderMinimap() { singleton(ME, this); }

  /// Drops in with a full clock and the prizes of the chosen car.
  void activate(const KartBonus::Partials& prizes);
  void startRace();
  /// `RACE_TICKS_PER_SECOND` times a second; does nothing before the start and after the end.
  void tick();
  void boost(double seconds = 3);
  void deactivate();

  // For the race's screen.
  Callback<> checkpointPassed;  ///< one of the first three
  Callback<> completed;         ///< the last one
  /// A second and a half after the last checkpoint, true, or after the time is up.
  Callback<bool, RacePrize> ended;

  Ref<MorveskTextField> time;
  Ref<MorveskImage> helmet;
  Ref<MorveskTextField> coinTotal;
  Ref<MorveskTextField> cashTotal;

 protected:
  void draww() override;

 private:
  static constexpr int MOVE_TICKS = 8 * RACE_TICKS_PER_SECOND / 10;
  static constexpr int CRUISING = 3, BOOSTED = 20;  ///< units a move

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
  int way_ =
      0;  ///< of the helmet, in units times `MOVE_TICKS`: whole numbers, as a race may hang on half a unit
  int speed_ = CRUISING;
  int boostTicks_ = 0;
  int next_ = 0;  ///< the checkpoint that comes
};

}  // namespace varlo::zavi
