#pragma once

#include <memory>
#include <string>

#include "platform/time/timer.h"
#include "qorbin/base.h"

namespace qorbin {

/// Makes a `UTimer` fire. After `start` it fires every `delay` milliseconds, `repeatCount` times in all. Each
/// time it calls the listener of `onRepeat`, and the last time also the listener of `onComplete`.
class TimerPlugin : public Object {
 public:
  virtual void id(const std::string& name) = 0;
  /// How often the timer has fired since the last `reset`.
  virtual int currentCount() const = 0;
  virtual double delay() const = 0;
  virtual void delay(double milliseconds) = 0;
  virtual void repeatCount(int count) = 0;
  /// Sets the count to 0.
  virtual void reset() = 0;
  virtual bool running() const = 0;
  virtual void start() = 0;
  /// Stops the timer, but keeps the count of how often it has fired. After the next `start`, a whole delay
  /// passes before it fires again.
  virtual void stop() = 0;
  virtual void onRepeat(Callback<> listener) = 0;
  virtual void onComplete(Callback<> listener) = 0;
  virtual void dispatchNextFrame(Callback<> call) = 0;
};

/// Uses the device's timer, so it also fires while nothing is drawn.
class NativeTimerPlugin final : public TimerPlugin {
 public:
  void id(const std::string&) override {}
  int currentCount() const override { return count_; }
  double delay() const override { return delay_; }
  void delay(double milliseconds) override;
  void repeatCount(int count) override { repeatCount_ = count; }
  void reset() override { count_ = 0; }
  bool running() const override { return timer_ && timer_->running(); }
  void start() override;
  void stop() override { timer_.reset(); }
  void onRepeat(Callback<> listener) override { onRepeat_ = std::move(listener); }
  void onComplete(Callback<> listener) override { onComplete_ = std::move(listener); }
  void dispatchNextFrame(Callback<> call) override;

 private:
  void tick();

  int count_ = 0;
  int repeatCount_ = 0;  ///< 0 is endless
  double delay_ = 0;
  std::unique_ptr<RuntimeTimer> timer_;
  Callback<> onRepeat_;
  Callback<> onComplete_;
};

}  // namespace qorbin
