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

/// The object and all its parents, from the inside out.
std::vector<Weak<DisplayObject>> pathOf(DisplayObject* object);

/// The state of a finger or the mouse at one moment.
struct Touch {
  /// A point far away from everything. A press that comes to nothing ends here, as if the finger had slid off
  /// and been lifted elsewhere.
  static constexpr Point ELSEWHERE{-1e6, -1e6};

  Point global;          ///< position on the stage
  Point previousGlobal;  ///< position on the stage at the previous event
  Point began;           ///< position on the stage at the beginning of the press
  TouchPhase phase = TouchPhase::HOVER;
  int press = 0;               ///< the number of the press, which tells it apart from earlier ones
  int tapCount = 0;            ///< number of quick taps in a row; 0 while hovering
  Weak<DisplayObject> target;  ///< the innermost object under the finger when the touch began
  /// The target and all its parents when the touch began. They get all events of this touch, even if the
  /// target is removed meanwhile.
  std::vector<Weak<DisplayObject>> path;

  bool isOn(const DisplayObject& object) const;

  Point getLocation(const DisplayObject& space) const;
  Point getPreviousLocation(const DisplayObject& space) const;
  Point getMovement(const DisplayObject& space) const;
};

/// Reports a touch to an object and its parents. If the touch is not on the object, the pointer has just left it.
struct TouchEvent {
  Touch touch;
  DisplayObject* currentTarget = nullptr;
  bool stopped = false;  ///< a listener sets this so that the parents of `currentTarget` do not get the event

  /// The touch if it is on the object or its children, otherwise null. If a phase is given, the touch must be in
  /// that phase.
  const Touch* getTouch(const DisplayObject& target) const;
  const Touch* getTouch(const DisplayObject& target, TouchPhase phase) const;
};

/// Typed text, which may still be unfinished in an input method.
struct TextEvent {
  std::string text;
  bool composing = false;
};

/// A key event. The codes are 13 for enter, 32 for space, and 37 to 40 for the arrows.
struct KeyEvent {
  int keyCode = 0;
  bool down = false;
  bool repeated = false;
  bool prevented = false;  ///< a listener sets this to keep the device from handling the key
  bool shift = false;      ///< whether shift is held down
  bool control = false;
  /// Set with the end of a press that must come to nothing: the player still holds the key, but the game no
  /// longer hears it.
  bool cancelled = false;
  /// What has used this press or, when it is reserved, an earlier one. Who strikes a key quickly again means
  /// the same thing, so for a moment such presses are reserved for what has used the first one.
  Weak<Object> taker;
  bool reserved = false;

  /// Called by an object that wants to use the press. False when the press is reserved for another one.
  bool take(Object& by);
};

}  // namespace platform
