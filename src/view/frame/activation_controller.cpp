/*
 * Postponed calls share one queue, which `wakeup` empties. The offer methods return true when the
 * caller must stop, even if its call was dropped.
 */
#include "view/frame/activation_controller.h"

#include "platform/scene/layer.h"
#include "qorbin/log/utils.h"

namespace view {

void ActivationController::wakeup() {
  // Set before the calls run, so that they do their work instead of being postponed again.
  gpuContextStarted_ = running_ = waken_ = true;
  for (auto& call : std::exchange(queue_, {})) {
    guarded([&] { call(); });
  }
}

bool ActivationController::offerGpuView2(Callback<> call) {
  if (running_) return false;
  offer(std::move(call));
  return true;
}

bool ActivationController::offerGpuContext2(Callback<> call, int maxQueueLength) {
  auto* surface = Surface::ME.peek();
  bool lost = surface && surface->driverInfo().find("Disposed") != std::string::npos;
  if (gpuContextStarted_ && !lost) return false;
  // A negative limit means no limit, and 0 drops each call that would have to wait.
  if (maxQueueLength >= 0 && queue_.size() >= static_cast<std::size_t>(maxQueueLength)) {
    Utils::log("ActivationController: the call is dropped, " + std::to_string(queue_.size()) +
               " wait already");
  } else {
    Utils::log("ActivationController: the call waits for the graphics context");
    offer(std::move(call));
  }
  return true;
}

}  // namespace view
