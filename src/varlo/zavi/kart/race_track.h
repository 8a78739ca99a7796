#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// What moves past the kart during a race. It stands still while something covers the race.
class PassingView : public Component, public Animatable {
 public:
  void startRace() { juggler->add(*this); }
  void instantStop() { juggler->remove(this); }
  void deactivate();
  void dispose() override;

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 protected:
  virtual void pass(double seconds) = 0;
};

/// The road, and the beach in front of it. They only show the speed; `HeaderMinimap` knows the progress.
class RaceTrack : public PassingView {
 public:
  static inline Weak<RaceTrack> ME;
  RaceTrack() { singleton(ME, this); }

  void activate();
  void boost();
  void stopBoost();
  /// Slows the road down. During a boost the road is faster, so it then loses speed three times as quickly.
  /// After a won race the road moves on slowly until `instantStop`. After a lost one it stops by itself.
  void stopRace(bool won, bool boosting);
  /// Shows a part of the beach: its start, the palms, or empty sand.
  void showBeach(double place);
  static constexpr double START = 0, PALMS = 900, SAND = 1700;

  /// Called with the distance of each movement of the road, so that the flags on it move along.
  Callback<double> animaFlagCallback;
  Callback<> halted;  ///< called when the road has stopped after a lost race

  double trackFactor() const { return step_; }

 protected:
  void draww() override;
  void pass(double seconds) override;

 private:
  static constexpr double CRUISING = 35, BOOSTED = 60, ROLLING = 5;

  Ref<Component> road_;
  Ref<Component> foreground_;
  Ref<Component> beach_;
  Ref<Component> shore_;
  double step_ = CRUISING;
  double slowing_ = 0;  ///< while the road slows down, this is subtracted from its speed in each frame
  double slowest_ = CRUISING;
  bool halts_ = false;
};

/// Sky, sea, island and rocks, which move slowly behind the road.
class KartMontainRocks : public PassingView {
 public:
  static inline Weak<KartMontainRocks> ME;
  KartMontainRocks() { singleton(ME, this); }

  void activate();
  void boost() { factorMontain_ = 35; }
  void stopBoost() { factorMontain_ = 15; }
  /// Slows the landscape down after a won race, and stops it after a lost one.
  void stopRace(bool completed);

 protected:
  void draww() override;
  void pass(double seconds) override;

 private:
  struct Strip {
    Ref<Component> rocks;
    double length = 0;
    void fill(double x);
    double end() const { return rocks->x() + length; }
  };

  Ref<Component> sea_;
  Ref<MorveskImage> island_;
  Strip left_;
  Strip right_;
  double factorMontain_ = 10;
  double slowing_ = 0;  ///< how much speed the landscape loses each second at the end of a race
};

}  // namespace varlo::zavi
