#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/input/touch.h"

namespace platform {

class Container;

/// What a press is for. `presses.cpp` has the table of how long the player must have seen it.
enum class Patience : std::uint8_t {
  THING,     ///< whatever has come to stand where he has pressed last
  PRICE,     ///< a price of the room
  SURPRISE,  ///< a price that he does not expect, such as a multiple of the last one, or other money
  ANSWER,    ///< what cannot be taken back, and each answer to a dialog of the device
  NO,        ///< the back key in such a dialog
};

/// For how long the player has had something before his eyes.
class Sight {
 public:
  /// Call this in each frame, and before a question about it. Each thing that he can see has a number of its
  /// own. 0 is nothing.
  void see(int what);

 private:
  friend class Presses;
  int what_ = 0;
  double seconds_ = 0;
  double lookedAt_ = 0;
  unsigned enough_ = 0;  ///< has a bit for each `Patience` for which that was long enough
};

/// Decides whether a press counts, by hand or key, in the game and in the device's dialogs.
///
/// A press means what the player has seen. So it counts when he has seen for long enough what it is for. Who
/// taps on without a pause does not look, and gets more time. That time begins when the thing appears. No
/// press makes it begin anew, or a button could stay deaf for as long as somebody presses it. What has been
/// seen for long enough stays known until it changes.
///
/// `WindowApp` does three things with each press: it asks `reach` or `again`, delivers the press, and calls
/// `remember`. So what is asked while a press is delivered is about the ones before it.
class Presses {
 public:
  enum class Verdict : std::uint8_t {
    COUNTS,
    NEW_HERE,       ///< something has just come to stand where he has pressed before
    NOT_SEEN_YET,   ///< he has not had the time to see what he would bind himself to
    SECOND_OF_TWO,  ///< he has struck a key twice; the second press is only for what has used the first one
  };
  /// Why the last press has counted, or why not.
  Verdict why() const { return why_; }

  /// `frontAt` finds the innermost object at a point of the screen, or null.
  Presses(double screenWidth, std::function<DisplayObject*(Point)> frontAt);

  /// Looks what stands at the place of the last press. Call this in each turn, so that nothing comes and goes
  /// there unseen.
  void watch();
  /// Returns what a press at this point reaches: the innermost object there or, when that is new, the
  /// innermost one around it that is not. So a press on a list that moves still stops the list. Null when all
  /// is new.
  DisplayObject* reach(Point point);
  /// Whether a press on `thing` counts, or would count now. `sight` tells for how long he has seen what it
  /// does.
  bool counts(Sight& sight, Patience patience, const Container& thing);
  /// Whether the player strikes the same key for the second time. The press is then reserved for what has
  /// used the first one. `heardUntil` is when the system's events were read last: a turn that opens a screen
  /// may take long, and a press that is heard after it can have come at its beginning.
  bool again(KeyEvent& event, double heardUntil);
  void remember();
  /// `writes` tells that the key belonged to a text that he writes.
  void remember(const KeyEvent& event, bool writes);

  /// How many quick presses in a row have hit the same place, with the present one.
  int taps() const { return taps_; }
  /// Whether the last press, if it still lasts, is no click, but a hand that holds on.
  bool lasts() const;
  /// Call this when a press has only tapped something away, such as a celebration. The player goes on with
  /// what he has pressed there before.
  void goOn();

 private:
  /// Something that the player knows at a place.
  struct Known {
    Weak<DisplayObject> object;
    /// Only set for what stands beside the place. It is known for as long as its middle stays there.
    std::optional<Point> middle;
  };
  struct Place {
    Point point = Touch::ELSEWHERE;
    Weak<DisplayObject> front;  ///< what takes touches there
    std::vector<Known> known;
  };
  Place look(Point point) const;
  bool isHere(Point point) const { return (point - last_.point).length() <= near_; }
  bool isKnown(const DisplayObject* object) const;
  double sincePress() const;

  double near_;  ///< how far apart the two presses of a double click can be
  std::function<DisplayObject*(Point)> frontAt_;
  Place now_;                        ///< of the press that is being delivered
  bool delivers_ = false;            ///< whether there is one, by hand or key
  Place last_;                       ///< of the last press that has reached its aim
  std::vector<Known> formerly_;      ///< what he knew there before that press
  std::optional<double> changedAt_;  ///< when `last_.front` has last changed; null if not since that press
  double pressedAt_ = -1000;         ///< when he has last pressed anything, or a key
  bool byKey_ = false;
  int taps_ = 0;
  KeyEvent key_;  ///< the key that he has struck last
  double keyAt_ = -1000;
  Verdict why_ = Verdict::COUNTS;
};

std::string_view nameOf(Presses::Verdict verdict);

}  // namespace platform
