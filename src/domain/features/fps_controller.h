#pragma once

#include "domain/base.h"
#include "platform/core/singleton.h"

namespace domain {

/// Computes the frame rate to use from measured ones.
class FpsController : public Object {
 public:
  static inline Singleton<FpsController> ME;

  /// The measured frame rate, smoothed over several measurements.
  double fpsCount() const { return rate_; }
  /// Adds a measurement. Returns the new frame rate to use, or -1 when it does not change.
  int notifyFPS(int fps);

 private:
  double rate_ = 30;
};

}  // namespace domain
