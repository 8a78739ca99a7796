/*
 * Looks up the shell and its splash picture anew for each event, so an event that comes while
 * either is absent skips it. `started` must come before `completed`, which measures the loading
 * time from there.
 */
#include "mob/loaders/loader_splash.h"

#include "engine/analytics/analytics.h"
#include "mob/context.h"
#include "qorbin/log/utils.h"

namespace mob {

namespace {

CommonLoaderSplash* splash() {
  auto* shell = MobContext::ME->mainShell;
  return shell ? shell->loader() : nullptr;
}

}  // namespace

void CommonLoaderSplash::updateSize(double across, double down) {
  width(across);
  height(down);
}

void HudSyncAssetLoadListener::notifyElementDownloading() {
  if (auto* picture = splash()) picture->notifyElementDownloading();
}

void HudSyncAssetLoadListener::started() {
  if (auto* picture = splash()) picture->startLoading();
  startTime_ = Utils::timestamp();
}

void HudSyncAssetLoadListener::setPercent(double value) {
  if (auto* picture = splash()) picture->setPercent(value);
}

void HudSyncAssetLoadListener::completed() {
  setPercent(0.5);
  auto* shell = MobContext::ME->mainShell;
  if (!shell) return;
  // Set the flag before the check, which would otherwise run with the old value.
  shell->syncAssetsLoaded = true;
  shell->checkAssetLoadCondition();
  // The absolute value keeps the time from being negative if the later timestamp is the smaller
  // one.
  auto time = static_cast<int>(std::abs(Utils::timestamp() - startTime_));
  Analytics::ME->track(AnalEvent("DOWNLOAD").withIntParam("time", time));
}

void HudSyncAssetLoadListener::problem() {
  if (auto* shell = MobContext::ME->mainShell) shell->checkServer(false);
}

}  // namespace mob
