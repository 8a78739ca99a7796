#pragma once

#include "qorbin/events/activator.h"
#include "view/base.h"

namespace view {

/// Holds back work that cannot be done while the app sleeps or while there is no graphics context. A function
/// first offers itself; when the offer is taken it returns, and is called again at the next wake-up.
///
///   if (ActivationController::ME->offerGpuView2({this, &Component::dispose})) return;
class ActivationController : public Activator {
 public:
  static inline One<ActivationController> ME;

  /// Makes the waiting calls in order. Calls that are offered meanwhile wait for the next wake-up.
  void wakeup() override;
  void sleep() { running_ = false; }
  bool running() const { return running_; }

  /// Keeps the call until the app wakes up. False when the app is awake: then the caller must do the work
  /// itself.
  bool offerGpuView2(Callback<> call);
  /// Keeps the call until there is a graphics context. False when there is one: then the caller must do the
  /// work itself. If `maxQueueLength` calls are waiting already, this call is dropped, and the result is
  /// still true.
  bool offerGpuContext2(Callback<> call, int maxQueueLength = -1);

 private:
  bool running_ = false;
  bool gpuContextStarted_ = false;
};

}  // namespace view
