#pragma once

#include <cstdint>

#include "mob/base.h"
#include "platform/scene/container.h"

namespace mob {

/// The picture in front of everything while the content loads.
class CommonLoaderSplash : public Container {
 public:
  virtual void startLoading() = 0;
  virtual void notifyElementDownloading() {}
  virtual void setPercent(double value) {}
  /// Something did not come: offers to try again.
  virtual void problem() = 0;
  virtual void stopLoading() = 0;
  virtual void hideLabel() {}
  /// Stretches it over so many pixels.
  virtual void updateSize(double across, double down);

  Callback<> retry;  ///< the player wants to try again
};

/// Tells the running start-up and its picture how the base pack gets on.
class HudSyncAssetLoadListener : public Object {
 public:
  static inline One<HudSyncAssetLoadListener> ME;

  void notifyElementDownloading();
  void started();
  void setPercent(double value);
  // One of the two ends each load.
  void completed();
  void problem();

 private:
  std::int64_t startTime_ = 0;
};

}  // namespace mob
