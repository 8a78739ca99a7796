/*
 * Helpers for touch and key events. pathOf() records an object and its parents, and isOn()
 * searches that record instead of the present tree, so an object that has changed parents since
 * still counts. Both getTouch() forms and the conversions to local coordinates build on this data.
 */
#include "platform/input/touch.h"

#include <algorithm>
#include <array>

#include "platform/scene/container.h"
#include "platform/scene/display_object.h"

namespace platform {

std::string_view nameOf(TouchPhase phase) {
  // Indexed by the value of the phase, so the order must match `TouchPhase`.
  constexpr std::array<std::string_view, 5> names = {"hover", "began", "moved", "stationary", "ended"};
  return names[static_cast<std::size_t>(phase)];
}

std::vector<Weak<DisplayObject>> pathOf(DisplayObject* object) {
  std::vector<Weak<DisplayObject>> path;
  for (; object; object = object->parent()) path.emplace_back(object);
  return path;
}

bool Touch::isOn(const DisplayObject& object) const {
  return std::ranges::any_of(path, [&](const auto& around) { return around.get() == &object; });
}

Point Touch::getLocation(const DisplayObject& space) const { return space.globalToLocal(global); }
Point Touch::getPreviousLocation(const DisplayObject& space) const {
  return space.globalToLocal(previousGlobal);
}
Point Touch::getMovement(const DisplayObject& space) const {
  return getLocation(space) - getPreviousLocation(space);
}

const Touch* TouchEvent::getTouch(const DisplayObject& target) const {
  return touch.isOn(target) ? &touch : nullptr;
}

const Touch* TouchEvent::getTouch(const DisplayObject& target, TouchPhase phase) const {
  return touch.phase == phase ? getTouch(target) : nullptr;
}

bool KeyEvent::take(Object& by) {
  // A refusal changes nothing in the event; the object that holds the reservation may take it
  // again.
  if (reserved && taker.get() != &by) return false;
  taker = &by;
  return prevented = true;
}

}  // namespace platform
