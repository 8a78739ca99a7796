#pragma once

#include "platform/input/touch.h"

namespace platform {

/// Turns the pointer's movements and presses into events for the objects under it.
class TouchProcessor {
 public:
  /// `target` is the innermost object under the point, or null. `point` is in the coordinates of the stage on
  /// which that object is.
  void handle(TouchPhase phase, Point point, DisplayObject* target);
  /// Ends a press without effect.
  void cancel() { handle(TouchPhase::ENDED, Touch::ELSEWHERE, nullptr); }
  /// Whether the finger or the mouse button is still down after a press that this processor has handled.
  bool holds() const { return down_; }
  /// Whether the mouse should show a hand, because the pointer is over a button.
  bool wantsHand() const;

 private:
  void aim(DisplayObject* target);
  int countTaps(Point point);

  Touch touch_;
  bool down_ = false;
  Point lastTap_;
  double lastTapTime_ = -1000;
  int taps_ = 0;
};

}  // namespace platform
