#include "view/animation/delayed_calls.h"

#include "engine/net/pinger.h"
#include "platform/core/loop.h"
#include "qorbin/log/utils.h"

namespace view {

DelayedCallBean::DelayedCallBean() { DelayedCallBeanController::ME->beans_.push_back(this); }

DelayedCallBean::~DelayedCallBean() {
  if (auto* controller = DelayedCallBeanController::ME.peek()) std::erase(controller->beans_, this);
  for (auto& [key, call] : calls_) juggler->remove(call);
}

void DelayedCallBean::put(const std::string& key, Ref<DelayedCall> call, bool removePrevious) {
  auto previous = calls_.extract(key);
  if (previous && removePrevious) juggler->remove(previous.mapped());
  if (call) calls_[key] = std::move(call);
}

bool DelayedCallBean::destroy(const std::string& key) {
  auto held = calls_.extract(key);
  if (!held) return false;
  juggler->remove(held.mapped());
  return true;
}

void DelayedCallBean::sweep() {
  std::erase_if(calls_, [](const auto& held) {
    bool fired = held.second->jugglerIndex() < 0;
    // Keep the finished call until the end of the frame. It may hold the last reference to a component, and a
    // component that is destroyed here would change the lists while they are walked.
    if (fired) Loop::ME->bury(held.second);
    return fired;
  });
}

DelayedCallBeanController::DelayedCallBeanController() {
  Pinger::ME->listen({this, &DelayedCallBeanController::sweep});
}

void DelayedCallBeanController::sweep() {
  std::size_t calls = 0, stores = 0;
  for (auto* bean : beans_) {
    calls += bean->size();
    stores += bean->empty() ? 0 : 1;
    bean->sweep();
  }
  if (stores > 25 || calls > 50) {
    Utils::log("DelayedCallBean " + std::to_string(calls) + " " + std::to_string(stores));
  }
  if (stores > 250 && !std::exchange(everLoggedWarning_, true)) {
    Utils::logError(MorveskError("DelayedCallBean instances"), false);
  }
}

}  // namespace view
