/*
 * Turns touches on a container into steps for one callback. A press resets the state and stops any
 * coasting, moves add up until they count as a drag, and lifting the finger repeats the last
 * movement in shrinking steps through delayed juggler calls.
 */
#include "view/gesture_handler.h"

#include <cmath>

#include "view/touchable_component.h"

namespace view {

GestureHandler::GestureHandler(const Ref<DisplayObject>& container, Steps callback)
    : container_(container), callback_(std::move(callback)) {
  enable();
}

void GestureHandler::enable() {
  if (container_) container_->touched().listen({this, &GestureHandler::onTouch});
}

void GestureHandler::disable() {
  if (container_) container_->touched().unlisten({this, &GestureHandler::onTouch});
  juggler->remove(std::exchange(coasting_, nullptr));
}

void GestureHandler::dispose() {
  disable();
  container_ = {};
  callback_ = {};
}

void GestureHandler::onTouch(TouchEvent& event) {
  const Touch* touch = event.getTouch(*container_.get());
  if (!touch) return;
  if (touch->phase == TouchPhase::BEGAN) {
    drags_ = false;
    way_ = previousMovement_ = {};
    juggler->remove(std::exchange(coasting_, nullptr));
  } else if (touch->phase == TouchPhase::ENDED) {
    coast(1);
  } else if (touch->phase == TouchPhase::MOVED) {
    drag(touch->getMovement(*container_.get()));
  }
}

void GestureHandler::drag(Point movement) {
  way_ = way_ + movement;
  bool begins = !drags_ && way_.length() >= SLOP;
  if (!drags_ && !begins) return;
  drags_ = true;
  TouchableComponent::ignoreClick(true);
  previousMovement_ = movement;
  // The first step carries the whole way, so the content catches up with the finger: moves of 5
  // and 8 in one direction report 13.
  callback_(begins ? way_ : movement);
}

void GestureHandler::coast(double decay) {
  juggler->remove(coasting_);
  if (previousMovement_ == Point()) return;
  auto step = [this, decay] {
    auto alive = life();
    callback_({std::trunc(previousMovement_.x * decay), std::trunc(previousMovement_.y * decay)});
    // The callback may destroy or disable this handler, so both are checked before the next step
    // is planned. With the default decay the factors run 1, 0.7, 0.49 and so on to about 0.04, ten
    // steps in all.
    if (alive.on() && coasting_ && decay > 0.05) coast(decay * inertiaDecayPerFrame);
  };
  coasting_ = juggler->delayCall({this, step}, inertiaFramesInSec);
}

}  // namespace view
