#pragma once

#include <algorithm>
#include <functional>
#include <string>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/signal.h"
#include "platform/input/touch.h"

namespace platform {

/// Decides whether a press counts, by hand or key. A press means what the player has seen, and he sees nothing
/// that has only just changed under his hand. There are three rules:
///
/// - What binds him never appears there. Who shows a question keeps its answers away from `hand()`, and takes none
///   before he can have read it.
/// - Whatever else appears there does not hear him for a moment.
/// - Only a price may change there. One that has jumped is not for a hand that taps on.
///
/// A key has no place. So when something has used a press, quick presses after it are for nothing else for a
/// moment, and the key that has opened a question does not answer it at once.
class Presses {
 public:
  // How long each rule lasts, in seconds.
  static constexpr double UNDER_HAND = 0.6;        ///< a slow double click is over then
  static constexpr double REST = 0.7;              ///< a hand that pauses for less taps on
  static constexpr double STRUCK_TWICE = 1.0 / 3;  ///< the same key
  static constexpr double OPENED_BY_KEY = 1.5;     ///< until then, that key does not answer the question
  static constexpr double READ = 0.3;              ///< nobody answers a question sooner, wherever he presses

  /// `frontAt` finds the innermost object at a point of the screen, or null.
  Presses(double screenWidth, std::function<DisplayObject*(Point)> frontAt);

  /// Called with the reason when a press does not count.
  Signal<const std::string&> refused;

  /// Looks what stands under the hand. Call this in each turn when the system's events have been heard, so that
  /// nothing comes and goes there unseen.
  void watch();
  /// Returns what a press at this point reaches: the innermost object there or, when that is new, the
  /// innermost one around it that is not. So a press on a list that moves still stops the list. Null when all
  /// is new.
  DisplayObject* reach(Point point);
  /// Call this when a press has only tapped something away, such as a celebration. What it uncovers is then not
  /// new to him. With `expected`, only that object is not.
  void uncoversWhatHeKnows(DisplayObject* expected = nullptr) { pressed_ = pathOf(expected); }
  /// Call this when an object has drawn its parts anew. They are not new to him, unless he has pressed just now.
  void hasRedrawn(const DisplayObject& object);
  /// Call this when the player has turned to the game from another window.
  void returnsToWindow();

  /// Notes that a key has gone down, and returns the event to deliver. For `UNDER_HAND` seconds after
  /// something has used a press, quick presses of the same key are reserved for it.
  KeyEvent& strike(const KeyEvent& event);

  /// Where the player has pressed last.
  Point hand() const { return hand_; }
  /// The key that he has just struck, or 0.
  int key() const;
  /// Whether he had time to look before the last press: he pressed nothing for a moment, and that was after `time`.
  bool hasRestedSince(double time) const { return heardUntil_ - std::max(time, pressedBefore_) >= REST; }
  /// Whether he may have meant the last press only to return to the game's window, with a click or a double
  /// click.
  bool hasOnlyReturned() const { return returnedAt_ > pressedAt_ - UNDER_HAND; }
  /// How many quick presses in a row have hit the same place.
  int taps() const { return taps_; }

 private:
  std::vector<Weak<DisplayObject>> besideHand() const;
  bool isEdgeOfKnown(DisplayObject* front) const;
  void look();

  double near_;  ///< how far apart the two presses of a double click can be
  std::function<DisplayObject*(Point)> frontAt_;
  Point hand_ = Touch::ELSEWHERE;
  std::vector<Weak<DisplayObject>> pressed_;  ///< the innermost object there at that time, and all around it
  std::vector<Weak<DisplayObject>> beside_;   ///< the innermost objects close to the hand at that time
  Weak<DisplayObject> front_;                 ///< what would hear a press there now
  double changedAt_ = -1000;                  ///< when that has last changed
  double pressedAt_ = -1000;                  ///< when he has last pressed anything
  double pressedBefore_ = -1000;              ///< and when before that
  double takenAt_ = -1000;                    ///< when something has last used a key
  double returnedAt_ = -2000;                 ///< when he has last turned to the game's window
  /// When the system's events were heard last. A turn that opens a screen may take long, and a press that is heard
  /// after it can have come at its beginning.
  double heardUntil_ = 0;
  int taps_ = 0;
  KeyEvent key_;
};

}  // namespace platform
