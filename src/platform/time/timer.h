#pragma once

#include "platform/core/callback.h"

namespace platform {

/// A timer that also fires while nothing is drawn. For animations use a juggler.
class RuntimeTimer : public Object {
 public:
  RuntimeTimer(Callback<> call, double seconds, bool repeats = false);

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
