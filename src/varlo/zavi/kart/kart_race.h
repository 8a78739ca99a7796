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

/// The kart race. It opens over the room when the pawn reaches the kart's square.
///
/// The player chooses a car and stops reels with GO. Three tyres in a row boost the car, and each checkpoint
/// that it passes wins a part of the prize. The race stands still while something covers it.
class KartRace : public Component {
 public:
  static inline Weak<KartRace> ME;
  KartRace() { singleton(ME, this); }

  /// Opens the race. `endCallback` is called when the result has been shown, and must close the race with
  /// `deactivate`.
  void activate(Callback<> endCallback);
  /// Closes the race. If it was not over yet, nothing is paid.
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

  Ref<Component> layer_;     ///< centred on tall screens
  Ref<Component> backdrop_;  ///< the coast and the road, which fade in together over the room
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
  const KartColor* color_ = nullptr;  ///< the car that the player has chosen; null before that
  /// When the player last chose a car. A race takes more than five seconds, so another choice within that
  /// time is reported as an error.
  std::optional<std::int64_t> lastChoice_;
  int boostTicks_ = 0;  ///< how many ticks the boost still lasts
  RacePrize prize_;
  bool won_ = false;
};

/// The picture in the popup where the player can tell friends about the prize of a kart race.
class ShareBonusIcon : public Component {
 protected:
  void draww() override { addImage("sZaviBonus", {{SMOOTHING, "bilinear"}, {BLEND_MODE, "none"}}); }
};

}  // namespace varlo::zavi
