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

double PressedPlace::rested(Point point) const {
  return isHere(point) ? DeviceClock::ME->steadySeconds() - pressedAt_ : LONG_AGO;
}

DisplayObject* PressedPlace::press(Point point, DisplayObject* target) {
  double now = DeviceClock::ME->steadySeconds();
  DisplayObject* front = hearerOf(target);
  bool soon = changedAt_ && now - std::max(pressedAt_, *changedAt_) < TIME_TO_SEE;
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
