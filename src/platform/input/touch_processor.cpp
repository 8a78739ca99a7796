#include "platform/input/touch_processor.h"

#include <algorithm>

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

bool TouchProcessor::wantsHand() const {
  return std::ranges::any_of(touch_.path,
                             [](const auto& object) { return object && object->useHandCursor(); });
}

void TouchProcessor::aim(DisplayObject* target) {
  touch_.target = target;
  touch_.path = pathOf(target);
}

void TouchProcessor::handle(TouchPhase phase, Point point, DisplayObject* target, int taps) {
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
    touch_.tapCount = phase == TouchPhase::BEGAN ? taps : 0;
    if (phase == TouchPhase::BEGAN) {
      touch_.began = point;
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
