#pragma once

#include "platform/core/callback.h"

namespace platform {

/// A timer that uses the clock, so it also works while the app sleeps. For animations use a juggler.
class RuntimeTimer : public Object {
 public:
  /// An interval of less than 1 ms counts as 1 ms.
  RuntimeTimer(Callback<> call, double milliseconds, bool repeats = false);

  /// Starts or restarts the timer.
  void start();
  void stop() { running_ = false; }
  bool running() const { return running_; }

 private:
  void poll();

  Callback<> call_;
  double interval_;
  bool repeats_;
  bool running_ = false;
  bool polled_ = false;
  double due_ = 0;
};

}  // namespace platform
