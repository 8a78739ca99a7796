/*
 * Runs lists of listeners on top of a `TimerPlugin`, which has room for one listener of each kind.
 * The setters arm the plugin, add their listeners and start it; when it fires, `call` goes through
 * the list. Listeners may stop, restart or dispose of the timer that is calling them, so much of
 * the code here keeps objects alive until such a call is over.
 */
#include "qorbin/time/utimer.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

/// Keeps one-time timers alive until they have fired, so that callers of `UTimer::timeout` need not keep
/// them.
struct Pending : Object {
  static inline Singleton<Pending> ME;
  std::vector<Ref<UTimer>> timers;

  void done(UTimer* timer) {
    auto found = std::ranges::find(timers, timer, &Ref<UTimer>::get);
    if (found == timers.end()) return;
    // Bury before erasing: the list may hold the last reference, and the timer may be in the
    // middle of calling its listener.
    Loop::ME->bury(*found);
    timers.erase(found);
  }
};

double now() { return DeviceClock::ME->steadySeconds() * 1000; }

}  // namespace

// The plugin's callbacks read the lists when it fires, so listeners that are added later are
// called as well.
UTimer::UTimer(std::string id) : id_(std::move(id)), plugin_(timerFactory ? timerFactory() : nullptr) {
  if (!plugin_) throw MorveskError();
  plugin_->id(id_);
  plugin_->onRepeat({this, [this] { call(onRepeat_); }});
  plugin_->onComplete({this, [this] { call(onComplete_); }});
}

UTimer::~UTimer() { dispose(); }

Ref<UTimer> UTimer::timeout(std::string id, Callback<> function, double delay) {
  if (!function) throw MorveskError("closure cannot be null");
  auto timer = make<UTimer>(std::move(id));
  Pending::ME->timers.push_back(timer);
  timer->setOnce(std::max(delay, 1.0), {timer.get(), [function](UTimer* self) {
                                          // Leaves the list first, so the timer is let go even if
                                          // the function throws. A timer that is stopped before it
                                          // fires stays in the list until `dispose`.
                                          Pending::ME->done(self);
                                          function();
                                        }});
  return timer;
}

void UTimer::dispatchNextFrame(Callback<> function) {
  auto plugin = timerFactory();
  plugin->dispatchNextFrame(std::move(function));
}

void UTimer::arm(double interval, int times) {
  auto& p = plugin();
  p.reset();
  // Stop before the delay is set, because `NativeTimerPlugin` starts anew when its delay changes
  // while it runs.
  p.stop();
  p.delay(interval);
  p.repeatCount(times);
}

void UTimer::setOnce(double interval, Listener complete) {
  arm(interval, 1);
  setCompleteListener(std::move(complete));
  start();
}

void UTimer::setMultiple(double interval, int times, Listener repeat, Listener complete) {
  arm(interval, times);
  setTimerListener(std::move(repeat));
  setCompleteListener(std::move(complete));
  start();
}

void UTimer::setTimerListener(Listener repeat) {
  // The setters pass an empty listener when the caller gives none, and that must not get into the
  // list.
  if (repeat) onRepeat_.push_back(std::move(repeat));
}
void UTimer::setCompleteListener(Listener complete) {
  if (complete) onComplete_.push_back(std::move(complete));
}

void UTimer::start() {
  // A running timer is left alone, so its current delay does not begin again. After `dispose` this
  // does nothing, whereas `arm` throws.
  if (plugin_ && !plugin_->running()) plugin_->start();
}
void UTimer::stop() {
  if (plugin_ && plugin_->running()) plugin_->stop();
}

void UTimer::setTime(double time) {
  time_ = time;
  timeSetAt_ = now();
}
// If `setTime(1000)` was called 250 milliseconds ago, this gives 1250.
double UTimer::getTime() const { return time_ + now() - timeSetAt_; }

void UTimer::dispose() {
  stop();
  onRepeat_.clear();
  onComplete_.clear();
  carry.clear();
  // The plugin calls the timer's listeners, and one of them may dispose of the timer. So keep the plugin
  // alive until the end of the frame.
  if (plugin_) Loop::ME->bury(std::exchange(plugin_, nullptr));
  if (auto* pending = Pending::ME.peek()) pending->done(this);
}

std::string UTimer::toString() const {
  std::string state = plugin_ ? logText(plugin_->running()) + "," + numberToText(plugin_->delay()) + "," +
                                    std::to_string(plugin_->currentCount())
                              : "null";
  return "UTimer[" + id_ + "," + Value(Value::List(carry)).toText() + "," + std::to_string(onRepeat_.size()) +
         "," + std::to_string(onComplete_.size()) + "," + state + "]";
}

TimerPlugin& UTimer::plugin() const {
  if (!plugin_) throw MorveskError("the timer " + id_ + " was disposed");
  return *plugin_;
}

void UTimer::call(const std::vector<Listener>& listeners) {
  // A copy of the listeners, because one of them may restart or dispose of this timer, which changes the
  // list.
  auto now = listeners;
  // A listener may destroy this timer. `life` tells whether that has happened, and the copied name
  // can still be logged then.
  auto life = this->life();
  std::string name = id_;
  try {
    for (const auto& listener : now) {
      if (!life.on() || !plugin_) return;
      listener(this);
    }
  } catch (const std::exception& error) {
    Utils::log("Problem at UTimer: " + (life.on() ? toString() : name));
    Utils::logError(error, false);
  }
}

}  // namespace qorbin
