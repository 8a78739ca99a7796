/*
 * Declares the result screen: `activate` takes the kart's colours, the prize and the outcome, and
 * `deactivate` ends the show. The parts are made in `draww`, so the references are null before it.
 */
#pragma once

#include "varlo/zavi/kart/race.h"
#include "view/component.h"

namespace varlo::zavi {

// The class holds only a `Ref` to it, so a declaration is enough.
class Fireworks;

/// Shows the result of the race. The prize is booked by `KartBonus::end`.
class AnimaEndRace : public Component {
 public:
  static inline Weak<AnimaEndRace> ME;
  AnimaEndRace() { singleton(ME, this); }

  void activate(const KartColor& color, RacePrize prize, bool won);
  void deactivate();

  Ref<MorveskTextField> title;
  Ref<Component> winner;
  Ref<Component> prizeBox;

 protected:
  void draww() override;

 private:
  void addWinner();
  void addAmount(int amount, const char* picture, std::uint32_t glow);
  void celebrate(const KartColor& color);

  Ref<Component> titleBand_;
  Ref<Component> prizeBand_;
  Ref<MorveskFrameClip> driver_;
  // Runs in step with `driver_`; both are started and stopped together.
  Ref<MorveskFrameClip> driverPaint_;
  Ref<MorveskImage> legsPaint_;
  Ref<MorveskImage> kartPaint_;
  Ref<Fireworks> fireworks_;
};

}  // namespace varlo::zavi
