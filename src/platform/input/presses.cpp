/*
 * Judges presses by how long things have stood under the hand. watch() compares what listens there
 * with what did before and times a change; reach() then lets a press through, or climbs to a
 * parent that is already known. Keys go another way: strike() returns a reference to the stored
 * event, and what its user notes in it decides about the next strike.
 */
#include "platform/input/presses.h"

#include <algorithm>
#include <numbers>
#include <utility>

#include "platform/core/clock.h"
#include "platform/scene/container.h"

namespace platform {

namespace {

double now() { return DeviceClock::ME->steadySeconds(); }

/// The object that would take a touch on `target` first.
DisplayObject* hearerOf(DisplayObject* target) {
  while (target && !target->hearsTouches()) target = target->parent();
  return target;
}

bool isIn(const std::vector<Weak<DisplayObject>>& objects, const DisplayObject* one) {
  return one && std::ranges::any_of(objects, [&](const auto& object) { return object.get() == one; });
}

}  // namespace

Presses::Presses(double screenWidth, std::function<DisplayObject*(Point)> frontAt)
    : near_(screenWidth / 20), frontAt_(std::move(frontAt)) {}

// --- the hand

void Presses::watch() {
  look();
  heardUntil_ = now();
}

void Presses::look() {
  // Empty before the first hit and after uncoversWhatHeKnows() without an object: nothing is
  // watched or held back then.
  if (pressed_.empty()) return;
  auto* front = hearerOf(frontAt_(hand_));
  if (front == front_.get()) return;
  front_ = front;
  changedAt_ = now();
}

std::vector<Weak<DisplayObject>> Presses::besideHand() const {
  std::vector<Weak<DisplayObject>> found;
  // Puts each point exactly `near_` from the hand: for 50, both sides are about 35.4.
  double side = near_ / std::numbers::sqrt2;
  for (Point way : {Point{-side, -side}, {side, -side}, {-side, side}, {side, side}})
    found.emplace_back(frontAt_(hand_ + way));
  return found;
}

/// Whether the player has pressed beside this object, and only its edge has moved under his hand since then. The
/// edge of a button that pulses comes and goes.
bool Presses::isEdgeOfKnown(DisplayObject* front) const {
  bool wasThere = std::ranges::any_of(beside_, [&](const auto& one) { return hearerOf(one.get()) == front; });
  // front() needs a `pressed_` that is not empty; reach() checks that first.
  return wasThere && isIn(besideHand(), pressed_.front().get());
}

DisplayObject* Presses::reach(Point point) {
  look();
  bool here = (point - hand_).length() <= near_;
  key_ = {};
  pressedBefore_ = std::exchange(pressedAt_, now());
  taps_ = here && now() - pressedBefore_ < UNDER_HAND ? taps_ + 1 : 1;
  auto* aim = frontAt_(point);
  auto* front = hearerOf(aim);
  if (here && !pressed_.empty() && front && now() - changedAt_ < UNDER_HAND && !isIn(pressed_, front) &&
      !isEdgeOfKnown(front)) {
    refused(std::string(classOf(*front)) + " has only just appeared under the hand");
    while (aim && !isIn(pressed_, aim)) aim = aim->parent();
    return aim;
  }
  hand_ = point;
  if (aim) pressed_ = pathOf(aim);  // while a page loads, a press reaches nothing
  beside_ = besideHand();
  front_ = front;
  changedAt_ = -1000;
  return aim;
}

void Presses::hasRedrawn(const DisplayObject& object) {
  auto path = pathOf(frontAt_(hand_));
  // Leaves `changedAt_` alone, so the next look() finds the new listener already noted and sees no
  // change.
  if (now() - pressedAt_ >= UNDER_HAND && isIn(path, &object)) front_ = hearerOf(path.front().get());
}

void Presses::returnsToWindow() { returnedAt_ = now(); }

// --- keys

int Presses::key() const { return now() - pressedAt_ < OPENED_BY_KEY ? key_.keyCode : 0; }

KeyEvent& Presses::strike(const KeyEvent& event) {
  pressedBefore_ = std::exchange(pressedAt_, now());
  auto last = std::exchange(key_, event);
  // The previous event was used only after strike() had returned it, so its use is noted here. If
  // a press at 5.0 was used, unused repeats at 5.2 and 5.4 are reserved, but one at 5.7 is free.
  if (last.prevented) takenAt_ = pressedBefore_;
  if (last.keyCode == event.keyCode && heardUntil_ - pressedBefore_ < STRUCK_TWICE) {
    key_.taker = last.taker;
    key_.reserved = last.prevented || (last.reserved && heardUntil_ - takenAt_ < UNDER_HAND);
  }
  return key_;
}

}  // namespace platform
