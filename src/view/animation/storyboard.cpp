/*
 * Plays a sorted list of steps against its own clock. advanceTime() goes from one due step to the
 * next, moving the running tweens up to each step's time before the step begins, and then moves
 * them through the rest of the frame.
 */
#include "view/animation/storyboard.h"

#include <algorithm>

#include "platform/time/tolerance.h"

namespace view {

Storyboard::Storyboard(std::vector<Step> steps) {
  for (auto& step : steps) {
    for (int i = 0; i < step.times; ++i) {
      steps_.push_back(step);
      // A step at 0.5 with 7 times and 0.2 between them ends at 0.5 + 6 * 0.2 = 1.7.
      steps_.back().at += i * step.every;
    }
  }
  // Steps of equal time keep the order in which they were written.
  std::ranges::stable_sort(steps_, {}, &Step::at);
}

void Storyboard::stop() {
  stopped_ = true;
  if (holder()) holder()->remove(this);
}

void Storyboard::advanceTime(double seconds) {
  double until = time_ + seconds;
  while (next_ < steps_.size() && steps_[next_].at <= until + TOLERANCE) {
    moveTo(steps_[next_].at);
    if (stopped_) return;
    // next_ moves on before the step begins, so a step that fails is not repeated.
    const auto& step = steps_[next_++];
    guarded([&] { begin(step); });
  }
  moveTo(until);
  if (!isPlaying() && holder()) holder()->remove(this);
}

void Storyboard::begin(const Step& step) {
  if (step.call) return step.call();
  if (!step.target) return;
  if (step.length < 0) return platform::apply(*step.target.get(), step.props);
  Props props{{TRANSITION, step.transition}};
  props.insert(props.end(), step.props.begin(), step.props.end());
  running_.push_back(make<Tween>(step.target, step.length, props));
}

void Storyboard::moveTo(double time) {
  double seconds = std::max(time - time_, 0.0);
  time_ = std::max(time, time_);
  for (const auto& tween : running_) {
    // a callback of an earlier movement may have stopped the scene; then the later movements must not go on
    if (!stopped_) tween->advanceTime(seconds);
  }
  std::erase_if(running_, [](const Ref<Tween>& tween) { return tween->complete() || !tween->target(); });
}

}  // namespace view
