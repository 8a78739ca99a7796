#pragma once

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// Banknotes or chips that burst out, whirl, and gather at the counter of their kind.
class MoneyParticle3D : public Component, public Animatable {
 public:
  /// One of the flights "green01" to "green03" and "chip01" to "chip03": the higher the number, the more
  /// money.
  explicit MoneyParticle3D(std::string flight);

  void start();

  Event<> MOTION_UPDATE{"MOTION_UPDATE"};  ///< the first pieces are about to arrive
  Event<> MOTION_END{"MOTION_END"};        ///< the last one has arrived
  bool particleUpdated = false;
  bool particleEnded = false;

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 protected:
  void draww() override;

 private:
  struct Piece;
  void place(const Piece& piece);

  int size_;  ///< 1 to 3
  bool cash_;
  std::vector<Piece> pieces_;
  double time_ = 0;

 public:
  ~MoneyParticle3D() override;
};

/// Shows what was won or bought, lets the money fly, and has it counted into the player's counters.
class MotionMoney3d : public Component {
 public:
  /// The picture of what was won.
  void setItem(const Ref<DisplayObject>& icon);
  /// The callback comes once, when everything has landed, or when the next play or the end cuts this one
  /// short.
  void playMotion(const StatsMoney& money, Callback<> callback = {});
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
  void addParticle3D(Kind& kind, const char* name, int tier);
  void onUpdate();
  void onEnd();
  void count();

  StatsMoney money_;
  Callback<> callback_;
  Kind cash_;
  Kind coins_;
  bool playing_ = false;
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
