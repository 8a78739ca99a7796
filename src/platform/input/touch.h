#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/object.h"

namespace platform {

class DisplayObject;

enum class TouchPhase : std::uint8_t { HOVER, BEGAN, MOVED, STATIONARY, ENDED };
std::string_view nameOf(TouchPhase phase);

/// One finger, or the mouse, at one moment.
struct Touch {
  Point global;          ///< on the stage
  Point previousGlobal;  ///< at the event before
  TouchPhase phase = TouchPhase::HOVER;
  int tapCount = 0;            ///< 0 while hovering, else 1 or more
  Weak<DisplayObject> target;  ///< the innermost object under it when it began
  /// The target and everything around it at that moment: they all hear of the touch until its end, also when
  /// the target has been taken away meanwhile.
  std::vector<Weak<DisplayObject>> path;

  bool isOn(const DisplayObject& object) const;

  Point getLocation(const DisplayObject& space) const;
  Point getPreviousLocation(const DisplayObject& space) const;
  Point getMovement(const DisplayObject& space) const;
};

/// What an object hears of touches on it or below it. An event without a touch on the object says that the
/// pointer has left it.
struct TouchEvent {
  std::vector<Touch> touches;
  DisplayObject* currentTarget = nullptr;
  bool stopped = false;  ///< set by a listener: objects further up do not hear it

  /// The touch on that object or below it, in that phase when one is given; null when there is none.
  const Touch* getTouch(const DisplayObject& target) const;
  const Touch* getTouch(const DisplayObject& target, TouchPhase phase) const;
  std::vector<const Touch*> getTouches(const DisplayObject& target) const;
  bool interactsWith(const DisplayObject& target) const { return getTouch(target) != nullptr; }
};

/// What somebody types, by keys or by an input method: finished text, or what is still being composed.
struct TextEvent {
  std::string text;
  bool composing = false;
};

/// A key of the keyboard, by the codes that the game names: 13 enter, 32 space, 37 to 40 the arrows.
struct KeyEvent {
  int keyCode = 0;
  bool down = false;
  bool repeated = false;
  bool prevented = false;  ///< set by a listener: the device does nothing of its own with the key
  bool shift = false;      ///< held together with it
  bool control = false;
};

}  // namespace platform
