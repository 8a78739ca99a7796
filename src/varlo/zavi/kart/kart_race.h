#pragma once

#include <optional>

#include "varlo/zavi/kart/race.h"
#include "view/component.h"

namespace varlo::zavi {

class AnimaEndRace;
class ChooseKart;
class Fireworks;
class HeaderMinimap;
class KartCar;
class KartMontainRocks;
class KartRoulet;
class RaceTrack;

/// The race of thirty seconds that opens over the room when the pawn lands on the kart. It lies at the room's
/// origin, hidden between races.
///
/// The player picks a car and presses GO again and again. The slot's boosts drive the minimap's helmet, which wins
/// the prizes; road, coast and kart only show it. The pieces know nothing of each other: all goes through here.
class KartRace : public Component {
 public:
  static inline Weak<KartRace> ME;
  KartRace() { singleton(ME, this); }

  /// Opens the race. When it is over and paid, `endCallback` is expected to `deactivate` it.
  void activate(Callback<> endCallback);
  /// A race that is not over yet pays nothing.
  void deactivate();
  void dispose() override;

  bool active = false;

 protected:
  void draww() override;

 private:
  void build();

  void offerCars();
  void chooseKartCallback(const KartColor& color);
  void initiateCountdown();
  void tick();
  void startRace();
  void boost(double seconds);
  void stopBoost();

  void addFlag(bool lastFlag);
  void animaFlagCallback(double distance);
  void removeFlags();

  void stopRace(bool won, RacePrize prize);
  void showContratulations();
  void showEnd();

  Ref<Component> layer_;     ///< in the middle of a tall screen
  Ref<Component> backdrop_;  ///< all that fades in over the room
  Ref<KartMontainRocks> scenery_;
  Ref<RaceTrack> track_;
  Ref<MorveskImage> startLine_;
  Ref<MorveskImage> finishLine_;
  Ref<MorveskImage> farFlag_;
  Ref<MorveskImage> nearFlag_;
  Ref<KartCar> car_;
  Ref<MorveskImage> logo_;
  Ref<KartRoulet> slot_;
  Ref<ChooseKart> choice_;
  Ref<HeaderMinimap> minimap_;
  Ref<Fireworks> fireworks_;
  Ref<AnimaEndRace> end_;
  Ref<Quad> flash_;

  Callback<> endCallback_;
  const KartColor* color_ = nullptr;        ///< none until this race's car is chosen
  std::optional<std::int64_t> lastChoice_;  ///< by the steady clock
  RacePrize prize_;
  bool won_ = false;
};

/// The picture of the race in the popup that offers to share it.
class ShareBonusIcon : public Component {
 protected:
  void draww() override { addImage("sZaviBonus", {{SMOOTHING, "bilinear"}, {BLEND_MODE, "none"}}); }
};

}  // namespace varlo::zavi
