#pragma once

#include "qorbin/time/timer_plugin.h"
#include "view/animation/juggler.h"

namespace view {

/// Lets timers tick by delayed calls of the juggler. They tick at most once a frame, and not while nothing is
/// drawn.
class GpuTimerPlugin : public TimerPlugin {
 public:
  ~GpuTimerPlugin() override { stop(); }

  void id(const std::string&) override {}
  int currentCount() const override { return count_; }
  double delay() const override { return delay_; }
  void delay(double milliseconds) override { delay_ = milliseconds; }
  void repeatCount(int count) override { repeatCount_ = count; }
  void reset() override { count_ = 0; }
  bool running() const override { return running_; }
  void start() override;
  void stop() override;
  void onRepeat(Callback<> listener) override { onRepeat_ = std::move(listener); }
  void onComplete(Callback<> listener) override { onComplete_ = std::move(listener); }
  void dispatchNextFrame(Callback<> call) override { juggler->dispatchNextFrame(std::move(call)); }

 private:
  void schedule();
  void tick();

  int count_ = 0;
  int repeatCount_ = 1;
  double delay_ = 0;
  bool running_ = false;
  Ref<DelayedCall> pending_;
  Callback<> onRepeat_;
  Callback<> onComplete_;
};

}  // namespace view
