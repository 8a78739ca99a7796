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
  return false;
}

void PhoneNavigationServices::triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation,
                                                Value::List carry) {
  Utils::log(std::string("/*/ triggerNP ") + (isAppActive() ? "" : "APP_INACTIVE ") +
             (primary() ? "" : "NO_PRIMARY ") + screen.id + " " +
             (invocation ? invocation->argsToString() : ""));
  // Requests that must wait for the room must not change the bar or end autoplay.
  if (takesScreens() || &screen == &MorveskScreens::ME->NETWORK_CONNECT) {
    MainNavigationServices::triggerNonPrimary(screen, std::move(invocation), std::move(carry));
  } else {
    deliver(buildInvocation(screen, invocation, std::move(carry)));
  }
}

void PhoneNavigationServices::deliver(const Ref<Invocation>& invocation) {
  if (takesScreens()) return MainNavigationServices::deliver(invocation);
  controllerOf(*invocation->screen()).enqueue(invocation);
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
  clearQueues(false);
  secondaryController.giveUp("the program is built anew");
  releaseAll();
  clearSyncing();
  MainStats::ME->dispatched();
}

}  // namespace varlo
