#include "qorbin/time/timer_plugin.h"

#include "platform/core/loop.h"
#include "qorbin/statics.h"

namespace qorbin {

void NativeTimerPlugin::delay(double milliseconds) {
  delay_ = milliseconds;
  if (running()) start();
}

void NativeTimerPlugin::start() {
  timer_ = std::make_unique<RuntimeTimer>(Callback<>(this, &NativeTimerPlugin::tick),
                                          delay_ / Statics::SECOND, true);
  timer_->start();
}

void NativeTimerPlugin::tick() {
  bool last = ++count_ == repeatCount_;
  auto complete = onComplete_;
  auto life = this->life();
  onRepeat_();
  // the timer ends when it has fired for the last time, unless a listener has just stopped or restarted it
  if (!last || !life.on() || !running() || count_ == 0) return;
  timer_.reset();
  complete();
}

void NativeTimerPlugin::dispatchNextFrame(Callback<> call) { Loop::ME->post(std::move(call)); }

}  // namespace qorbin
