#include "platform/input/presses.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <numbers>
#include <utility>

#include "platform/core/clock.h"
#include "platform/scene/container.h"

namespace platform {

namespace {

// All times are in seconds.

/// The two presses of a double click are no further apart.
constexpr double DOUBLE_CLICK = 1.0 / 3;
/// Presses that follow each other more quickly come from a hand that taps on.
constexpr double PAUSE = 0.7;
/// A hand that taps on even more quickly does not look at all, however long it goes on.
constexpr double HAMMERING = 0.45;

/// How long the player must have seen something before a press on it counts, one row for each `Patience`.
struct Row {
  double afterPause;
  double tapsOn;  ///< he taps on the same thing, or strikes keys; for `THING`, he double clicks anywhere
};
constexpr Row TABLE[] = {
    {1.0 / 3, 1},        // THING
    {1.0 / 3, 1.0 / 3},  // PRICE
    {0.6, 1},            // SURPRISE
    {0.5, 1.5},          // ANSWER: but never to a hand that hammers
    {0.5, 0.5},          // NO
};

const Row& rowOf(Patience patience) { return TABLE[static_cast<std::size_t>(patience)]; }

/// The object that would take a touch on `target` first.
DisplayObject* hearerOf(DisplayObject* target) {
  while (target && !target->hearsTouches()) target = target->parent();
  return target;
}

Point middleOf(const DisplayObject& object) {
  Rectangle box = object.localBounds();
  return object.localToGlobal({box.x + box.width / 2, box.y + box.height / 2});
}

}  // namespace

std::string_view nameOf(Presses::Verdict verdict) {
  constexpr std::array<std::string_view, 4> names = {"counts", "new here", "not seen yet", "second of two"};
  return names[static_cast<std::size_t>(verdict)];
}

void Sight::see(int what) {
  // A frame in which new pictures come may take long, and the player sees it only at its end.
  constexpr double LONGEST_FRAME = 1.0 / 10;
  double now = DeviceClock::ME->steadySeconds();
  seconds_ += std::min(now - std::exchange(lookedAt_, now), LONGEST_FRAME);
  if (std::exchange(what_, what) == what && what != 0) return;
  seconds_ = 0;
  enough_ = 0;
}

Presses::Presses(double screenWidth, std::function<DisplayObject*(Point)> frontAt)
    : near_(screenWidth / 30), frontAt_(std::move(frontAt)) {}

double Presses::sincePress() const { return DeviceClock::ME->steadySeconds() - pressedAt_; }
bool Presses::lasts() const { return sincePress() >= DOUBLE_CLICK; }

// --- what stands at the place of the last press

bool Presses::isKnown(const DisplayObject* object) const {
  return std::ranges::any_of(last_.known, [&](const Known& one) {
    return one.object.get() == object &&
           (!one.middle || (middleOf(*object) - *one.middle).length() < near_ / 2);
  });
}

Presses::Place Presses::look(Point point) const {
  auto* aim = frontAt_(point);
  Place place{point, hearerOf(aim), {}};
  for (const auto& object : pathOf(aim)) place.known.push_back({object, {}});
  // The edge of a button that pulses comes and goes under the hand.
  double side = near_ / std::numbers::sqrt2;
  for (Point way : {Point{-side, -side}, {side, -side}, {-side, side}, {side, side}}) {
    if (auto* beside = hearerOf(frontAt_(point + way))) place.known.push_back({beside, middleOf(*beside)});
  }
  return place;
}

void Presses::watch() {
  if (last_.point == Touch::ELSEWHERE) return;  // he has not pressed anything yet
  auto* front = hearerOf(frontAt_(last_.point));
  if (front == last_.front.get()) return;
  last_.front = front;
  changedAt_ = DeviceClock::ME->steadySeconds();
}

DisplayObject* Presses::reach(Point point) {
  watch();
  now_ = look(point);
  delivers_ = true;
  bool twice = sincePress() < DOUBLE_CLICK;
  taps_ = twice && isHere(point) ? taps_ + 1 : 1;

  const Row& needed = rowOf(Patience::THING);
  bool soon = changedAt_ &&
              DeviceClock::ME->steadySeconds() - *changedAt_ < (twice ? needed.tapsOn : needed.afterPause);
  auto* front = now_.front.get();
  bool isNew = isHere(point) && soon && front && !isKnown(front);
  why_ = isNew ? Verdict::NEW_HERE : Verdict::COUNTS;
  auto* reached = frontAt_(point);
  while (isNew && reached && !isKnown(reached)) reached = reached->parent();
  return reached;
}

void Presses::remember() {
  delivers_ = false;
  pressedAt_ = DeviceClock::ME->steadySeconds();
  byKey_ = false;
  if (why_ == Verdict::NEW_HERE) return;
  formerly_ = isHere(now_.point) ? std::move(last_.known) : std::vector<Known>();
  last_ = std::move(now_);
  changedAt_.reset();
}

void Presses::goOn() { std::ranges::move(std::exchange(formerly_, {}), std::back_inserter(last_.known)); }

// --- what binds the player

bool Presses::counts(Sight& sight, Patience patience, const Container& thing) {
  unsigned bit = 1U << static_cast<unsigned>(patience);
  if (sight.enough_ & bit) return true;
  double pause = byKey_ || thing.contains(last_.front.get()) ? sincePress() : PAUSE;
  bool hammers = patience == Patience::ANSWER && pause < HAMMERING;
  const Row& needed = rowOf(patience);
  if (!hammers && sight.seconds_ >= (pause < PAUSE ? needed.tapsOn : needed.afterPause)) {
    sight.enough_ |= bit;
    return true;
  }
  if (delivers_ && why_ == Verdict::COUNTS) why_ = Verdict::NOT_SEEN_YET;
  return false;
}

// --- keys

bool Presses::again(KeyEvent& event, double heardUntil) {
  delivers_ = true;
  bool twice = event.keyCode == key_.keyCode && heardUntil - keyAt_ < DOUBLE_CLICK;
  if (twice) {
    event.taker = key_.taker;
    event.reserved = key_.prevented;
  }
  why_ = twice ? Verdict::SECOND_OF_TWO : Verdict::COUNTS;
  return twice;
}

void Presses::remember(const KeyEvent& event, bool writes) {
  delivers_ = false;
  key_ = event;
  keyAt_ = DeviceClock::ME->steadySeconds();
  if (writes) return;
  pressedAt_ = keyAt_;
  byKey_ = true;
}

}  // namespace platform
