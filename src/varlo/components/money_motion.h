#pragma once

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/component.h"
#include "view/particles/particle3d.h"

namespace varlo {

/// Banknotes or chips that fly to their counter. If the animation cannot be loaded, it ends at once.
class MoneyParticle3D : public MorveskParticle3D {
 public:
  using MorveskParticle3D::MorveskParticle3D;

  /// Lets the money fly as soon as the animation is loaded.
  void start();

  /// dispatched when the first banknotes or chips reach their counter
  Event<> MOTION_UPDATE{"MOTION_UPDATE"};
  Event<> MOTION_END{"MOTION_END"};  ///< dispatched when the last banknote or chip has reached its counter
  bool particleUpdated = false;
  bool particleEnded = false;

 private:
  void begin();
  void onOccurParticle(std::string_view name);

  bool started_ = false;
};

/// Shows what was won or bought, and lets the money fly to the counters.
class MotionMoney3d : public Component {
 public:
  /// Sets the picture of the prize.
  void setItem(const Ref<DisplayObject>& icon);
  /// Plays the animation. The callback is called once, when everything has arrived or another animation
  /// replaces this one. It is not called after `dispose`.
  void playMotion(const StatsMoney& money, Callback<> callback = {});
  /// Call this after `playMotion`, when the prize has been added to the balance. Locks the prize, so that the
  /// counters show it only when the flying money arrives.
  void keepBack();
  /// Ends the animation early. Money that has not reached the counters yet is added to them.
  void reset();
  void dispose() override;

  /// Divides an amount into nearly equal steps, with the larger ones first.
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

/// The HUD's layer for flying money.
class ContainerCoins : public Component {
 public:
  static inline Weak<ContainerCoins> ME;  ///< the layer on the screen
  ContainerCoins() { singleton(ME, this); }
  void clear() { removeChildren(0, -1, true); }
};

}  // namespace varlo
