#pragma once

#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo::zavi {

/// Until the player first does something, the cards show what there is to win: each line and each double line
/// in turn, while the bar above lights its prize. The room's view makes it and owns it.
class IntervalCardPatternController : public Object {
 public:
  static inline Weak<IntervalCardPatternController> ME;
  IntervalCardPatternController() { ME = this; }
  void dispose();

  void playIntervalAnimation();
  /// For good. Also when it does not run, the cards are left ready for the coming round.
  void stopIntervalAnimation();

 private:
  void animPattern();

  int index_ = 0;
  Ref<DelayedCall> steps_;
};

}  // namespace varlo::zavi
