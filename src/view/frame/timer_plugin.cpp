#include "view/frame/timer_plugin.h"

#include "qorbin/log/errors.h"

namespace view {

void GpuTimerPlugin::schedule() {
  pending_ = juggler->delayCall({this, &GpuTimerPlugin::tick}, delay_ / 1000);
}

void GpuTimerPlugin::start() {
  if (pending_) throw MorveskError("delayCall reply is not null");
  running_ = true;
  schedule();
}

void GpuTimerPlugin::stop() {
  running_ = false;
  juggler->remove(std::exchange(pending_, nullptr));
}

void GpuTimerPlugin::tick() {
  auto mine = pending_;
  onRepeat_();
  // the listener has stopped or restarted the timer, so plan no further tick here
  if (pending_ != mine) return;
  if (++count_ < repeatCount_) return schedule();
  running_ = false;
  pending_.reset();
  onComplete_();
}

}  // namespace view
