#pragma once

#include "platform/core/callback.h"

namespace platform {

/// Calls by the clock, also while the app sleeps or draws nothing. What moves on screen rides a juggler
/// instead.
class RuntimeTimer : public Object {
 public:
  /// Intervals are at least 1 ms long.
  RuntimeTimer(Callback<> call, double milliseconds, bool repeats = false);

  /// Starts anew from this moment.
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
