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

/// Chooses the offer that the store's button shows, and moves on to the next: after three minutes at first, and
/// ever more slowly for a player who stays.
class StoreLabelController : public Object {
 public:
  static inline One<StoreLabelController> ME;

  void initiate();
  /// An offer has changed: begins again with the heaviest. At most once in ten seconds.
  void update();

 private:
  void run();

  Ref<UTimer> timer_;
  Ref<FeatureItem> displayingItem_;
  std::size_t lastDisplayingItemIx_ = 0;
  double runCount_ = 0;
  std::optional<Clock> lastUpdateClock_;
};

/// The place for what should open by itself after the daily bonus. Nothing does.
class SecondaryAutoTriggerController : public Object {
 public:
  static inline One<SecondaryAutoTriggerController> ME;
  void initiate();

 private:
  void callback(NonPrimaryScreen&) {}
};

}  // namespace varlo
