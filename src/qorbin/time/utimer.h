#pragma once

#include <string>
#include <vector>

#include "qorbin/time/timer_plugin.h"

namespace qorbin {

/// A named timer. It stands still while nothing is drawn, unless it was made before the program began to
/// draw. This one calls `refresh` every second until it is stopped:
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
  /// Makes the `TimerPlugin` that drives a new timer. The program replaces this function when it begins to
  /// draw, so that later timers stop while nothing is drawn.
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

  /// Sets the time that `getTime` returns. From then on that time runs on like a clock. It is only there to
  /// be read: the timer fires as before.
  void setTime(double time);
  double getTime() const;

  /// Stops for good and forgets all listeners.
  void dispose();
  std::string toString() const;

  /// Values that the timer keeps for its listeners. They get the timer as their argument, and can read the
  /// values there.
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
