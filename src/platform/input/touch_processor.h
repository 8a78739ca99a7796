#pragma once

#include "platform/input/touch.h"

namespace platform {

/// Turns what one pointer does into events for the objects under it.
class TouchProcessor {
 public:
  /// The target is the innermost object under the point, which is on its stage; null when there is none.
  void handle(TouchPhase phase, Point point, DisplayObject* target);
  /// Whether a finger is down that began here.
  bool holds() const { return down_; }
  /// Whether what the pointer is on shows that it can be pressed.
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
