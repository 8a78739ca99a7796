#pragma once

#include <cstdint>

#include "mob/base.h"
#include "platform/scene/container.h"

namespace mob {

/// The picture that covers the screen while the content loads.
class CommonLoaderSplash : public Container {
 public:
  virtual void startLoading() = 0;
  virtual void notifyElementDownloading() {}
  virtual void setPercent(double value) {}
  /// Loading has failed. Shows a button to try again.
  virtual void problem() = 0;
  virtual void stopLoading() = 0;
  virtual void hideLabel() {}
  /// Sets the size in pixels.
  virtual void updateSize(double across, double down);

  Callback<> retry;  ///< called when the player wants to try again
};

/// Reports the progress of the base pack to the start-up and the loading picture.
class HudSyncAssetLoadListener : public Object {
 public:
  static inline Singleton<HudSyncAssetLoadListener> ME;

  void notifyElementDownloading();
  void started();
  void setPercent(double value);
  // A load ends with one call, either of `completed` or of `problem`.
  void completed();
  void problem();

 private:
  std::int64_t startTime_ = 0;
};

}  // namespace mob
