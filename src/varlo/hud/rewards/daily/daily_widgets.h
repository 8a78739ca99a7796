#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/common_particle.h"
#include "view/animation/attention.h"
#include "view/touchable_component.h"

namespace varlo {

class MoneyRow;

/// One day of the ladder: a pile of chips on a step, on whose face stands what the day pays. Its origin is the
/// middle of the step's upper edge.
class BonusDayIndicator : public Component {
 public:
  enum State { STATE_ON, STATE_COLLECTED, STATE_TO_COLLECT, STATE_LOCKED_VIP_2, STATE_LOCKED_VIP_3 };

  BonusDayIndicator(StatsMoney money, State state) : money_(std::move(money)), state_(state) {}
  State state() const { return state_; }

 protected:
  void draww() override;

 private:
  StatsMoney money_;
  State state_;
};

/// The gem that opens a day, around its origin.
class DailyBonusVipLock : public Component {
 public:
  explicit DailyBonusVipLock(int vip) : vip_(vip) {}

 protected:
  void draww() override;

 private:
  int vip_;
};

/// Shows what it collects, and calls for a new player's attention until it is used. Its origin is its middle.
class CollectDailyBonusButton : public TouchableComponent, public ActionEffectable {
 public:
  void valueToCollect(const StatsMoney& money);
  /// The collection has begun: it is dimmed and takes no touch.
  void removeEffect();
  bool shouldEffect() const override { return isEnabled(); }
  void dispose() override;

 protected:
  void draww() override;

 private:
  Ref<Component> words_;
  Ref<MoneyRow> value_;
};

/// A strip that tells what becomes of the player's welcome or VIP bonus. Empty without a state.
class DailyBonusInfoBar : public Component {
 public:
  enum State { STATE_WELCOME_BONUS, STATE_VIP_EXPIRING, STATE_VIP_EXPIRED };
  /// `value` is the days of a welcome bonus, else the percentage of the VIP bonus.
  void setState(State state, int value, int days = 0);
};

/// The invitation to the VIP screen. It can be touched a moment after it has got its state, so that no finger
/// that has opened the screen lands on it.
class Phrase : public TouchableComponent {
 public:
  enum State { STATE_NO_VIP, STATE_VIP, STATE_VIP_EXPIRING, STATE_VIP_EXPIRED };
  void setState(State state);

 private:
  Ref<CommonParticle> shine_;
};

}  // namespace varlo
