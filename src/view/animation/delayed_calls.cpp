#include "view/animation/delayed_calls.h"

namespace view {

DelayedCallBean::DelayedCallBean() { DelayedCallBeanController::ME->beans_.push_back(this); }

DelayedCallBean::~DelayedCallBean() {
  if (auto* controller = DelayedCallBeanController::ME.peek()) std::erase(controller->beans_, this);
  for (auto& [key, call] : calls_) juggler->remove(call);
}

void DelayedCallBean::put(const std::string& key, Ref<DelayedCall> call, bool removePrevious) {
  auto previous = std::exchange(calls_[key], std::move(call));
  if (previous && removePrevious) juggler->remove(previous);
}

bool DelayedCallBean::destroy(const std::string& key) {
  auto held = calls_.extract(key);
  if (!held) return false;
  juggler->remove(held.mapped());
  return true;
}

void DelayedCallBean::sweep() {
  std::erase_if(calls_, [](const auto& held) { return held.second->jugglerIndex() < 0; });
}

void DelayedCallBeanController::sweep() {
  std::size_t calls = 0;
  for (auto* bean : beans_) {
    calls += bean->size();
    bean->sweep();
  }
  if (beans_.size() > 250 && !std::exchange(everLoggedWarning_, true)) {
    reportUncaught(Error("DelayedCallBean instances"));
  }
}

}  // namespace view
