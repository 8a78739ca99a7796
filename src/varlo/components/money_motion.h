#pragma once

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/component.h"
#include "view/particles/particle3d.h"

namespace varlo {

/// Banknotes or chips that burst out, whirl, and gather at the counter of their kind. What cannot be loaded
/// arrives at once.
class MoneyParticle3D : public MorveskParticle3D {
 public:
  using MorveskParticle3D::MorveskParticle3D;

  /// Begins as soon as it is loaded.
  void start();

  Event<> MOTION_UPDATE{"MOTION_UPDATE"};  ///< the first pieces arrive
  Event<> MOTION_END{"MOTION_END"};        ///< the last one has arrived
  bool particleUpdated = false;
  bool particleEnded = false;

 private:
  void begin();
  void onOccurParticle(std::string_view name);

  bool started_ = false;
};

/// Shows what was won or bought, lets the money fly, and has it counted into the player's counters.
class MotionMoney3d : public Component {
 public:
  /// The picture of what was won.
  void setItem(const Ref<DisplayObject>& icon);
  /// The callback comes once, when everything has landed, or when the next play cuts this one short; never
  /// after `dispose`.
  void playMotion(const StatsMoney& money, Callback<> callback = {});
  /// The money that flies has been booked just now: the counters show it when it lands.
  void keepBack();
  /// Ends a play: what was not counted yet is counted at once.
  void reset();
  void dispose() override;

  /// An amount in so many nearly equal steps, the larger ones first.
  static std::vector<int> split(int amount, int steps);

 protected:
  void draww() override;

 private:
  struct Kind {
    Ref<MoneyParticle3D> particles;
    double secondsPerStep = 0;
    int steps = 0;
  };
  void addParticle3D(Kind& kind, const std::string& name, int tier, const std::vector<std::string>& files);
  void onUpdate();
  void onEnd();
  void count();

  StatsMoney money_;
  Callback<> callback_;
  Kind cash_;
  Kind coins_;
  bool playing_ = false;
  bool keptBack_ = false;
  bool counted_ = false;
  Ref<Component> iconHolder_;
};

/// The HUD's layer for money that flies across the screen.
class ContainerCoins : public Component {
 public:
  static inline Weak<ContainerCoins> ME;  ///< the one on screen
  ContainerCoins() { singleton(ME, this); }
  void clear() { removeChildren(0, -1, true); }
};

}  // namespace varlo
