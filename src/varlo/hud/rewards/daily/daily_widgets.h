#pragma once

#include "domain/money/stats_money.h"
#include "varlo/components/common_particle.h"
#include "view/animation/attention.h"
#include "view/touchable_component.h"

namespace varlo {

class MoneyRow;

/// A day: a pile of chips on a step with the day's money. The origin is the middle of the step's upper edge.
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

/// The gem on a day of the daily bonus that needs a higher VIP level. The origin is the gem's middle.
class DailyBonusVipLock : public Component {
 public:
  explicit DailyBonusVipLock(int vip) : vip_(vip) {}

 protected:
  void draww() override;

 private:
  int vip_;
};

/// The button for collecting, with the amount. It attracts the attention of new players. The origin is its
/// middle.
class CollectDailyBonusButton : public TouchableComponent, public ActionEffectable {
 public:
  void valueToCollect(const StatsMoney& money);
  /// Disables the button after a press.
  void removeEffect();
  bool shouldEffect() const override { return isEnabled(); }
  void dispose() override;

 protected:
  void draww() override;

 private:
  Ref<Component> words_;
  Ref<MoneyRow> value_;
};

/// A strip with information about the welcome bonus or the VIP bonus. Empty until `setState` is called.
class DailyBonusInfoBar : public Component {
 public:
  enum State { STATE_WELCOME_BONUS, STATE_VIP_EXPIRING, STATE_VIP_EXPIRED };
  /// `value` is the number of days of a welcome bonus, or the percentage of a VIP bonus.
  void setState(State state, int value, int days = 0);
};

/// A text that opens the VIP screen. For a moment after it has appeared, it ignores presses. Otherwise the
/// tap that opened the daily bonus could press it, too.
class Phrase : public TouchableComponent {
 public:
  enum State { STATE_NO_VIP, STATE_VIP, STATE_VIP_EXPIRING, STATE_VIP_EXPIRED };
  void setState(State state);

 private:
  Ref<CommonParticle> shine_;
};

}  // namespace varlo
