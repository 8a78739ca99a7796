#pragma once

#include "platform/input/touch.h"
#include "view/animation/juggler.h"

namespace view {

/// Reports drags on a container to its owner, step by step. After the finger is lifted, the steps continue
/// and become smaller, so that a scrolled list slows down to a stop. A drag presses nothing in the container.
///
///   gestures = make<GestureHandler>(list, GestureHandler::Steps{this, &Feed::scrollBy});
class GestureHandler : public Object {
 public:
  using Steps = Callback<Point>;
  /// A finger that has moved less than this since its press does not drag, because no hand is quite still.
  static constexpr double SLOP = 12;

  double inertiaFramesInSec = 0.05;
  double inertiaDecayPerFrame = 0.7;

  GestureHandler(const Ref<DisplayObject>& container, Steps callback);
  ~GestureHandler() override { dispose(); }

  void enable();
  void disable();
  void dispose();

 private:
  void onTouch(TouchEvent& event);
  void drag(Point movement);
  void coast(double decay);

  Weak<DisplayObject> container_;
  Steps callback_;
  Point way_;  ///< how far the finger has moved since its press
  bool drags_ = false;
  Point previousMovement_;  ///< of the current drag
  /// the delayed call for the next step, while the movement goes on after the finger was lifted
  Ref<DelayedCall> coasting_;
};

}  // namespace view
