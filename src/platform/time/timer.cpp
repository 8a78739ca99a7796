/*
 * Compares the steady clock with a due time on each turn of the loop; `start` registers `poll`
 * once, and `stop` only clears a flag.
 */
#include "platform/time/timer.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/loop.h"

namespace platform {

RuntimeTimer::RuntimeTimer(Callback<> call, double seconds, bool repeats)
    : call_(std::move(call)), interval_(std::max(seconds, 0.001)), repeats_(repeats) {}

void RuntimeTimer::start() {
  running_ = true;
  due_ = DeviceClock::ME->steadySeconds() + interval_;
  if (!std::exchange(polled_, true)) Loop::ME->everyTurn({this, &RuntimeTimer::poll});
}

void RuntimeTimer::poll() {
  double now = DeviceClock::ME->steadySeconds();
  if (!running_ || now < due_) return;
  if (repeats_) {
    due_ += interval_;
    if (due_ <= now) due_ = now + interval_;  // calls that were missed during a long pause are not made later
  } else {
    // Cleared before the call, so that the callback can start the timer again.
    running_ = false;
  }
  call_();
}

}  // namespace platform
