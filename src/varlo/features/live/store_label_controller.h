#pragma once

#include <optional>

#include "qorbin/time/timestamp.h"
#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace domain {
class NonPrimaryScreen;
}

namespace varlo {

class FeatureItem;

/// Chooses the offer on the store's button. It changes after three minutes at first, and then more and more
/// slowly.
class StoreLabelController : public Object {
 public:
  static inline Singleton<StoreLabelController> ME;

  void initiate();
  /// Call this when an offer has changed. Shows the most important offer on the store's button, at most once in
  /// ten seconds.
  void update();

 private:
  void run();
  void next(Callback<> call, double millis);

  Ref<UTimer> timer_;
  Ref<FeatureItem> displayingItem_;
  std::size_t lastDisplayingItemIx_ = 0;
  double runCount_ = 0;
  std::optional<Clock> lastUpdateClock_;
};

/// For screens that open by themselves after the daily bonus. There are none at present.
class SecondaryAutoTriggerController : public Object {
 public:
  static inline Singleton<SecondaryAutoTriggerController> ME;
  void initiate();

 private:
  void callback(NonPrimaryScreen&) {}
};

}  // namespace varlo
