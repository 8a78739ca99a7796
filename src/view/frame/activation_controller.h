#pragma once

#include "qorbin/events/activator.h"
#include "view/base.h"

namespace view {

/// Postpones work that cannot be done while the app sleeps or has no graphics context. A function with such
/// work begins with a line like the one below. If the work must wait, that line keeps a call of the function
/// for the next wake-up, and the function returns.
///
///   if (ActivationController::ME->offerGpuView2({this, &Component::dispose})) return;
class ActivationController : public Activator {
 public:
  static inline Singleton<ActivationController> ME;

  /// Makes all postponed calls, in their order. Called when the app wakes up or gets a graphics context.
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
