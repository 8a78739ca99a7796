#include "view/animation/path.h"

#include "qorbin/log/errors.h"

namespace view {

bool Walker::walk() { throw AbstractError(); }

void Walker::advanceTime(double seconds) {
  totalTime_ += seconds;
  while (running_ && totalTime_ > frameLengthInSecs_) {
    totalTime_ -= frameLengthInSecs_;
    if (walk()) return finish();
    ++frameCount_;
  }
}

void Walker::finish() {
  auto kept = self();
  if (holder()) holder()->remove(this);
  auto listeners = std::exchange(completed(), {});
  dropListeners();
  if (!running_) return;
  preStop();
  // call the listeners last: one of them may start this animation again, and `preStop` would end that new run
  listeners(asObject());
}

void Path::reset() {
  frameCount_ = 0;
  totalTime_ = 0;
  running_ = false;
}

void Path::preStop() {
  running_ = false;
  completed_(this);
}

}  // namespace view
