/*
 * Passes a phone's events on to the popup and page controllers: network changes, the back key,
 * sleep, waking and a rebuild of the screens. `initiate` registers the network listener, which
 * cancels a page in preparation and updates the offline notice. Closing goes through the
 * controllers' own `release`, so a waiting screen may open at once.
 */
#include "varlo/navigation/phone_navigation_services.h"

#include "domain/money/main_stats.h"
#include "engine/net/pinger.h"
#include "mob/cache/cache.h"
#include "mob/device/network_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/services.h"
#include "qorbin/log/utils.h"
#include "view/frame/activation_controller.h"

namespace varlo {

void PhoneNavigationServices::initiate() {
  MainNavigationServices::initiate();
  NetworkController::ME->registerNetworkChangeListener({this, &PhoneNavigationServices::notifyNetworkState});
}

void PhoneNavigationServices::notifyNetworkState(bool available) {
  // When this returns true, nothing below runs now; the callback repeats the whole method with the
  // same `available`.
  if (ActivationController::ME->offerGpuView2({this, [this, available] { notifyNetworkState(available); }})) {
    return;
  }
  if (!available) secondaryController.giveUp("the network is gone");
  network().set(NetworkNotice::OFFLINE, !available);
}

bool PhoneNavigationServices::goBack() {
  for (auto* controller : frontToBack()) {
    const auto& shown = controller->currentInvocation();
    if (shown && shown->closeable()) return controller->release();
  }
  return secondary();  // a page that must come to its own end, such as a loading screen
}

void PhoneNavigationServices::notifyAppDeactivation() {
  Utils::log("/*/ AppDeactivation");
  MobServices::ME->notifyAppDeactivation();
  MainNavigationServices::notifyAppDeactivation();
  if (auto* cache = Cache::ME.peek()) cache->flushAll();
}

void PhoneNavigationServices::resume() {
  RateController::ME->notifyAppActivation();
  Pinger::ME->notifyAppActivation();
  triggerQueues();
}

void PhoneNavigationServices::clearForReload() {
  Utils::log("/*/ RELOAD");
  ++MorveskStats::ME->reloads;
  // The queues come first, because releasing a screen opens the next waiting one during the same
  // call.
  clearQueues(false);
  secondaryController.giveUp("the program is built anew");
  releaseAll();
  clearSyncing();
  MainStats::ME->dispatched();
}

}  // namespace varlo
