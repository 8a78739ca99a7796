/*
 * Moves properties of a weakly held object from their current values to given ones. A step adds
 * its seconds to `time_`, which runs from minus the delay to the length of a run, then eases the
 * elapsed fraction and writes each track. Time left after a run flows into the next one. Handlers
 * can remove the tween or end its target, so the result of `tell` decides whether the step goes
 * on.
 */
#include <algorithm>
#include <cmath>

#include "platform/core/error.h"
#include "platform/time/juggler.h"
#include "platform/time/tolerance.h"

namespace platform {

namespace {

// The shortest run of a repeated tween, in seconds. With runs of 0 seconds, `advanceTime` would repeat them
// forever.
constexpr double SHORTEST_ROUND = 0.001;

double blend(double from, double to, double progress) { return from + (to - from) * progress; }

// Blends each channel alone, since blending the whole number would carry from one channel into the
// next. Black to 0xFF0000 at 0.5 gives a red of 127.5, rounded to 0x800000. The clamp is for
// easings that go outside 0 to 1.
double blendColors(double from, double to, double progress) {
  auto a = static_cast<std::uint32_t>(from), b = static_cast<std::uint32_t>(to);
  std::uint32_t mixed = 0;
  for (int shift : {16, 8, 0}) {
    double channel = blend(a >> shift & 0xFF, b >> shift & 0xFF, progress);
    mixed |= static_cast<std::uint32_t>(std::clamp(std::round(channel), 0.0, 255.0)) << shift;
  }
  return mixed;
}

}  // namespace

Tween::Tween(Weak<Object> target, double seconds, const Props& props) {
  // `reset` comes first, because it sets `ease_` and clears what `setOwn` fills in.
  reset(target, seconds);
  for (const auto& property : props) setOwn(property);
}

Tween& Tween::reset(Weak<Object> target, double seconds, std::string_view transition) {
  target_ = target;
  seconds_ = std::max(seconds, 0.0);
  ease_ = transitionNamed(transition);
  tracks_.clear();
  delay = repeatDelay = 0;
  repeatCount = 1;
  reverse = false;
  onStart = onUpdate = onRepeat = onComplete = {};
  nextTween = nullptr;
  rewind();
  return *this;
}

void Tween::rewind() {
  time_ = 0;
  run_ = 0;
  waiting_ = true;
  started_ = complete_ = false;
}

void Tween::setOwn(const Property& property) {
  const auto& [key, value] = property;
  switch (key) {
    case Key::DELAY:
      delay = value.toNumber();
      break;
    case Key::TRANSITION:
      ease_ = transitionNamed(value.toText());
      break;
    case Key::REPEAT_COUNT:
      repeatCount = value.toInt();
      break;
    case Key::REPEAT_DELAY:
      repeatDelay = value.toNumber();
      break;
    case Key::REVERSE:
      reverse = value.toBoolean();
      break;
    case Key::ON_START:
      onStart = value.handler();
      break;
    case Key::ON_UPDATE:
      onUpdate = value.handler();
      break;
    case Key::ON_REPEAT:
      onRepeat = value.handler();
      break;
    case Key::ON_COMPLETE:
      onComplete = value.handler();
      break;
    default:
      animate(key, value.toNumber());
  }
}

Tween& Tween::animate(Key key, double to) {
  // Read only so that an unknown property throws here. The start value is read in `begin`, after
  // the delay.
  if (target_) target_->get(key);
  tracks_.push_back({key, 0, to});
  return *this;
}

void Tween::begin() {
  started_ = true;
  for (auto& track : tracks_) track.from = target_->get(track.key).toNumber();
}

void Tween::show(double progress) {
  for (const auto& track : tracks_) {
    if (!target_) return;
    if (track.key == Key::COLOR) {
      target_->set(track.key, blendColors(track.from, track.to, progress));
    } else {
      target_->set(track.key, blend(track.from, track.to, progress));
    }
  }
}

/// Calls a handler. False when the handler has removed the tween or its target.
bool Tween::tell(const Handler& handler) {
  Juggler* home = holder();
  guarded([&] { handler(target_.get(), nullptr); });
  return target_ && holder() == home;
}

void Tween::advanceTime(double seconds) {
  if (complete_) return;
  if (std::exchange(waiting_, false)) time_ = -delay;
  double length = repeatCount == 1 ? seconds_ : std::max(seconds_, SHORTEST_ROUND);
  for (double left = seconds;;) {
    if (!target_) {
      if (holder()) holder()->remove(this);
      return;
    }
    time_ += left;
    if (time_ < -TOLERANCE) return;
    if (!started_) {
      begin();
      if (!tell(onStart)) return;
    }
    bool over = time_ >= length - TOLERANCE;
    // A run of 0 seconds is always `over` at this point, so nothing is divided by 0.
    double ratio = over ? 1 : std::max(time_, 0.0) / length;
    bool back = reverse && run_ % 2 == 1;
    show(ease_(back ? 1 - ratio : ratio));
    if (!tell(onUpdate) || !over) return;
    left = std::max(time_ - length, 0.0);
    if (repeatCount != 0 && ++run_ >= repeatCount) return finish();
    // Only odd or even matters, so `run_` cannot overflow in an endless tween.
    if (repeatCount == 0) run_ = (run_ + 1) % 2;
    // With a length of 1 and a repeat delay of 0.2, a time of 1.5 leaves 0.5, and the next run
    // goes on at 0.3.
    time_ = -repeatDelay;
    if (!tell(onRepeat) || left == 0) return;
  }
}

void Tween::finish() {
  // The tween is complete and out of the juggler before `onComplete`, so that the handler can add
  // it again. `nextTween` starts only if a juggler holds this tween, and gets none of the time
  // left.
  complete_ = true;
  if (Juggler* home = holder()) {
    home->remove(this);
    if (nextTween) home->add(nextTween);
  }
  guarded([&] { onComplete(target_.get(), nullptr); });
}

}  // namespace platform
