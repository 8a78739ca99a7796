#pragma once

#include "varlo/base.h"
#include "view/gesture_handler.h"

namespace varlo {

/// Lets the player drag an object sideways, page by page, between two limits. Unlike in a `PageSlider`,
/// several pages may be visible at once.
class PagedStrip : public Object {
 public:
  PagedStrip(const Ref<DisplayObject>& strip, double pageWidth);

  /// Sets how far the strip can be dragged: the lowest and the highest x.
  void limits(double lowest, double highest);
  void placeAt(double x);
  bool moving() const { return moving_; }

  const char* transition = "easeOutExpo";  ///< easing for the movement to a page

 private:
  void onTouch(const TouchEvent& event);
  void onDrag(Point movement);

  Ref<DisplayObject> strip_;
  Ref<GestureHandler> gestures_;
  double pageWidth_;
  double lowest_ = 0, highest_ = 0;
  /// The x to which the finger has dragged the strip. The strip does not follow it exactly, but moves from
  /// page to page.
  double offset_ = 0;
  double goal_ = 0;
  bool moving_ = false;
};

}  // namespace varlo
