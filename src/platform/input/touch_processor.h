#pragma once

#include "platform/input/touch.h"

namespace platform {

/// Turns the pointer's movements and presses into events for the objects under it.
class TouchProcessor {
 public:
  /// `target` is the innermost object under the point, or null. `point` is in the coordinates of the stage on
  /// which that object is. `taps` is the number of quick taps in a row.
  void handle(TouchPhase phase, Point point, DisplayObject* target, int taps = 0);
  /// Ends a press without effect.
  void cancel() { handle(TouchPhase::ENDED, Touch::ELSEWHERE, nullptr); }
  /// Whether the finger or the mouse button is still down after a press that this processor has handled.
  bool holds() const { return down_; }
  /// Whether the mouse should show a hand, because the pointer is over a button.
  bool wantsHand() const;

 private:
  void aim(DisplayObject* target);

  Touch touch_;
  bool down_ = false;
};

}  // namespace platform
