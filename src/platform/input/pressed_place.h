#pragma once

#include <optional>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/object.h"

namespace platform {

class DisplayObject;

/// Remembers the place of the last press, and what stood there.
///
/// Who presses twice in a row means the same thing both times. If something else has come to stand there since
/// the first press, such as a question, a new page or what lay behind a dialog, the second press does not reach
/// it. This lasts until the player has had a moment to see it. Who taps on quickly does not look, and gets more
/// time.
class PressedPlace {
 public:
  /// That moment, in seconds. The second press of a double click comes earlier.
  static constexpr double TIME_TO_SEE = 1.0 / 3;
  /// The time for somebody whose presses follow each other as quickly as those of a double click.
  static constexpr double TIME_TO_LOOK_UP = 1;

  /// `near` is how far apart the two presses of a double click can be.
  explicit PressedPlace(double near) : near_(near) {}

  /// Tells what stands at `place()` now: the innermost object there, or null. Called in each turn and before
  /// each press, so that the place is watched without a gap.
  void look(DisplayObject* front);
  /// Returns what a press at `point` reaches: `target`, or of the objects around it the innermost one that has
  /// stood there before. So a press on a list that moves still stops the list. Null when all is new.
  DisplayObject* press(Point point, DisplayObject* target);

  const std::optional<Point>& place() const { return place_; }

 private:
  bool isHere(Point point) const { return place_ && (point - *place_).length() <= near_; }
  bool stoodHere(const DisplayObject* object) const;

  double near_;
  std::optional<Point> place_;             ///< null before the first press
  std::vector<Weak<DisplayObject>> path_;  ///< what was pressed there, with all its parents
  double pressedAt_ = 0;                   ///< when the player has last pressed there
  Weak<DisplayObject> front_;              ///< what takes touches there now
  std::optional<double> changedAt_;        ///< when that has last changed; null if not since the press
};

}  // namespace platform
