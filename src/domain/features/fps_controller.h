#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// Turns measured frame rates into the rate that the screen should aim at.
class FpsController : public Object {
 public:
  static inline One<FpsController> ME;

  /// The smoothed rate.
  double fpsCount() const { return rate_; }
  /// Takes one measurement; answers the new aim, or -1 when it stays.
  int notifyFPS(int fps);

 private:
  double rate_ = 30;
};

}  // namespace domain
