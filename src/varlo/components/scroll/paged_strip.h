#pragma once

#include "varlo/base.h"
#include "view/gesture_handler.h"

namespace varlo {

/// Moves something sideways by whole pages as it is dragged, between two ends. Unlike a `PageSlider` it knows
/// nothing of its content, of which several pages may show.
class PagedStrip : public Object {
 public:
  PagedStrip(const Ref<DisplayObject>& strip, double pageWidth);

  /// The lowest and the highest x of the strip.
  void limits(double lowest, double highest);
  void placeAt(double x);
  bool moving() const { return moving_; }

  const char* transition = "easeOutExpo";  ///< of the way to a page
  Callback<> dragged;                      ///< at every step
  Callback<> rested;                       ///< the finger hardly moves, or a page has arrived

 private:
  void onDrag(Point movement);

  Ref<DisplayObject> strip_;
  Ref<GestureHandler> gestures_;
  double pageWidth_;
  double lowest_ = 0, highest_ = 0;
  double offset_ = 0;  ///< where the finger would have it
  double goal_ = 0;
  bool moving_ = false;
};

}  // namespace varlo
