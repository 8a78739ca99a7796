#pragma once

#include "qorbin/events/activator.h"
#include "view/base.h"

namespace view {

/// The gate for work that must wait until the app is awake, or until there is something to draw on. The work
/// offers itself first and returns when the offer is taken; at the next wake-up it is called again.
///
///   if (ActivationController::ME->offerGpuView2({this, &Component::dispose})) return;
class ActivationController : public Activator {
 public:
  static inline One<ActivationController> ME;

  /// Runs what waited before this moment, in the order in which it came. What offers itself again waits for
  /// the next time.
  void wakeup() override;
  void sleep() { running_ = false; }
  bool running() const { return running_; }

  /// Takes the call while the app sleeps.
  bool offerGpuView2(Callback<> call);
  /// Takes the call while there is no graphics context. A queue of that length or longer drops it.
  bool offerGpuContext2(Callback<> call, int maxQueueLength = -1);

 private:
  bool running_ = false;
  bool gpuContextStarted_ = false;
};

}  // namespace view
