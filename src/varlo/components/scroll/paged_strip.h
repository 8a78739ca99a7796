#pragma once

#include "varlo/base.h"
#include "view/gesture_handler.h"

namespace varlo {

/// Lets the player drag an object sideways, page by page, between two limits. Unlike `PageSlider` it does not
/// depend on the content, and several pages may be visible.
class PagedStrip : public Object {
 public:
  PagedStrip(const Ref<DisplayObject>& strip, double pageWidth);

  /// Sets how far the strip can be dragged: the lowest and the highest x.
  void limits(double lowest, double highest);
  void placeAt(double x);
  bool moving() const { return moving_; }

  const char* transition = "easeOutExpo";  ///< easing for the movement to a page
  Callback<> dragged;  ///< called while the finger drags the strip, for example to block its buttons
  /// called when the finger hardly moves, and when the strip has arrived at a page; use it to enable the
  /// buttons that `dragged` has blocked
  Callback<> rested;

 private:
  void onDrag(Point movement);

  Ref<DisplayObject> strip_;
  Ref<GestureHandler> gestures_;
  double pageWidth_;
  double lowest_ = 0, highest_ = 0;
  /// x to which the finger has dragged the strip; the strip itself moves to the nearest page
  double offset_ = 0;
  double goal_ = 0;
  bool moving_ = false;
};

}  // namespace varlo
