#pragma once

#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo::zavi {

/// Until the player first does something, the cards show examples of lines and double lines, and the panel
/// above the cards highlights the prizes for these patterns. The room's view owns this object.
class IntervalCardPatternController : public Object {
 public:
  static inline Weak<IntervalCardPatternController> ME;
  IntervalCardPatternController() { ME = this; }
  void dispose();

  void playIntervalAnimation();
  /// Removes the examples of winning patterns from the cards, and shows the power-up's special squares for
  /// the next round.
  void stopIntervalAnimation();

 private:
  void animPattern();

  int index_ = 0;
  Ref<DelayedCall> steps_;
};

}  // namespace varlo::zavi
