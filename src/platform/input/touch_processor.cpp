#include "platform/input/touch_processor.h"

#include <algorithm>
#include <cmath>

#include "platform/core/clock.h"
#include "platform/scene/container.h"

namespace platform {

namespace {

/// Sends the event to the innermost object and then to its parents.
void send(TouchEvent& event, const std::vector<Weak<DisplayObject>>& path) {
  event.stopped = false;
  for (const auto& object : path) {
    DisplayObject* listener = object.get();
    if (!listener || !listener->hearsTouches()) continue;
    event.currentTarget = listener;
    listener->touched()(event);
    if (event.stopped) return;
  }
}

}  // namespace

int TouchProcessor::countTaps(Point point) {
  constexpr double soon = 0.3, near = 25;
  double now = DeviceClock::ME->steadySeconds();
  bool again = now - lastTapTime_ <= soon && (point - lastTap_).length() <= near;
  taps_ = again ? taps_ + 1 : 1;
  lastTap_ = point;
  lastTapTime_ = now;
  return taps_;
}

bool TouchProcessor::wantsHand() const {
  return std::ranges::any_of(touch_.path,
                             [](const auto& object) { return object && object->useHandCursor(); });
}

void TouchProcessor::aim(DisplayObject* target) {
  touch_.target = target;
  touch_.path = pathOf(target);
}

void TouchProcessor::handle(TouchPhase phase, Point point, DisplayObject* target) {
  if (phase == TouchPhase::HOVER && down_) phase = TouchPhase::MOVED;
  if ((phase == TouchPhase::MOVED || phase == TouchPhase::ENDED) && !down_) return;
  if (phase == TouchPhase::BEGAN && down_) return;

  touch_.previousGlobal = phase == TouchPhase::BEGAN ? point : touch_.global;
  touch_.global = point;
  touch_.phase = phase;
  // the objects that the pointer has just left; they get the event as well, and learn from it that the
  // pointer is gone
  std::vector<Weak<DisplayObject>> left;
  if (phase == TouchPhase::HOVER || phase == TouchPhase::BEGAN) {
    left = std::move(touch_.path);
    aim(target);
    touch_.tapCount = phase == TouchPhase::BEGAN ? countTaps(point) : 0;
    if (phase == TouchPhase::BEGAN) {
      down_ = true;
      ++touch_.press;
    }
  }
  if (phase == TouchPhase::ENDED) down_ = false;

  TouchEvent event{touch_};
  std::erase_if(left, [&](const auto& object) { return !object || event.touch.isOn(*object.get()); });
  send(event, event.touch.path);
  send(event, left);
}

}  // namespace platform
