#pragma once

#include <string>
#include <vector>

#include "qorbin/time/timer_plugin.h"

namespace qorbin {

/// A named timer. `timerFactory` decides what makes it tick: the device's clock at the start, and the juggler
/// as soon as something is drawn. The change applies to new timers only.
///
///   UTimer timer_{"FooterBonus"};
///   timer_.setMultipleNonStop(1000, {this, &FooterBonus::refresh});
///
/// Starting a timer again adds the new function to the earlier ones. A function that was given twice is
/// called twice.
class UTimer : public Object {
 public:
  using Listener = Callback<UTimer*>;

  static constexpr int NON_STOP = 2147483647;
  /// Makes what lets a new timer tick: by the device's clock or by the juggler.
  static inline Ref<TimerPlugin> (*timerFactory)() = []() -> Ref<TimerPlugin> {
    return make<NativeTimerPlugin>();
  };

  explicit UTimer(std::string id);
  UTimer(const UTimer&) = delete;
  ~UTimer() override;

  /// Calls the function once after the delay. The timer stays alive by itself until then. Keep the returned
  /// timer if you may want to stop it.
  static Ref<UTimer> timeout(std::string id, Callback<> function, double delay);
  static void dispatchNextFrame(Callback<> function);

  void setOnce(double interval, Listener complete = {});
  void setMultiple(double interval, int times, Listener repeat = {}, Listener complete = {});
  void setMultipleNonStop(double interval, Listener repeat = {}) { setMultiple(interval, NON_STOP, repeat); }
  void setTimerListener(Listener repeat);
  void setCompleteListener(Listener complete);

  void start();
  void stop();
  bool isStopped() const { return !plugin_ || !plugin_->running(); }
  double delay() const { return plugin().delay(); }
  void delay(double milliseconds) { plugin().delay(milliseconds); }
  int currentCount() const { return plugin().currentCount(); }

  /// Sets the time that `getTime` tells, which runs on from that value. The ticks do not change.
  void setTime(double time);
  double getTime() const;

  /// Stops for good and forgets all listeners.
  void dispose();
  std::string toString() const;

  /// Values that the listeners want to keep with the timer.
  std::vector<Value> carry;
  template <class... Values>
  void setCarry(Values&&... values) {
    carry = {Value(std::forward<Values>(values))...};
  }

 private:
  TimerPlugin& plugin() const;
  void arm(double interval, int times);
  void call(const std::vector<Listener>& listeners);

  std::string id_;
  Ref<TimerPlugin> plugin_;
  std::vector<Listener> onRepeat_;
  std::vector<Listener> onComplete_;
  double time_ = 0;
  double timeSetAt_ = 0;
};

}  // namespace qorbin
