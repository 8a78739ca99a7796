/*
 * Watches the place of the last press and holds back a press there that would hit something new.
 * look() times changes of the object that takes touches. press() judges by that time, and
 * remembers a new place and path only when the press goes through whole.
 */
#include "platform/input/pressed_place.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/input/touch.h"
#include "platform/scene/container.h"

namespace platform {

namespace {

/// The object that would take a touch on `target` first.
DisplayObject* hearerOf(DisplayObject* target) {
  while (target && !target->hearsTouches()) target = target->parent();
  return target;
}

}  // namespace

bool PressedPlace::stoodHere(const DisplayObject* object) const {
  return std::ranges::any_of(path_, [&](const auto& one) { return one.get() == object; });
}

void PressedPlace::look(DisplayObject* front) {
  front = hearerOf(front);
  if (front == front_.get()) return;
  front_ = front;
  changedAt_ = DeviceClock::ME->steadySeconds();
}

DisplayObject* PressedPlace::press(Point point, DisplayObject* target) {
  double now = DeviceClock::ME->steadySeconds();
  DisplayObject* front = hearerOf(target);
  // With a change at 10.0, a press at 10.4 passes after a pause, but not when the previous one
  // came at 10.2.
  double needed = now - pressedAt_ < TIME_TO_SEE ? TIME_TO_LOOK_UP : TIME_TO_SEE;
  bool soon = changedAt_ && now - *changedAt_ < needed;
  pressedAt_ = now;
  if (isHere(point) && soon && front && !stoodHere(front)) {
    while (target && !stoodHere(target)) target = target->parent();
    return target;
  }
  place_ = point;
  path_ = pathOf(target);
  front_ = front;
  changedAt_.reset();
  return target;
}

}  // namespace platform
