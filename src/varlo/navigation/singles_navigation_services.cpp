#include "varlo/navigation/singles_navigation_services.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/screen_controller.h"
#include "domain/texts/dictio.h"
#include "engine/net/pinger.h"
#include "mob/cache/cache.h"
#include "mob/device/network_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/services.h"
#include "qorbin/log/tried.h"
#include "varlo/navigation/remote_event_controller.h"
#include "varlo/navigation/screens.h"
#include "view/frame/activation_controller.h"

namespace varlo {

namespace {

/// A dialog of the device, for when nothing else can be drawn.
void offerToTryAgain(Callback<> answer) {
  VarloContext::ME->platformServices()->nativeOKPopup(Dictio::get("PopUpErrorTitle"),
                                                      Dictio::get("errorMessage"), Dictio::get("tryAgain"),
                                                      std::move(answer));
}

}  // namespace

void MobSinglesNavigationServices::forceCurrent(PrimaryScreen& screen) {
  if (primary()) throw MorveskError("the room is there already");
  primaryController.forceCurrent(screen);
  initiate();
  NetworkController::ME->registerNetworkChangeListener(
      {this, &MobSinglesNavigationServices::notifyNetworkState});
}

void MobSinglesNavigationServices::triggerPrimary(PrimaryScreen& screen, PrimaryInvocation) {
  Utils::log("THERE IS ONE ROOM, NOT " + screen.id);
}
void MobSinglesNavigationServices::triggerGame(const Gamee& game) {
  Utils::log("THERE IS ONE ROOM, NOT " + game.id);
}

// --- opening

void MobSinglesNavigationServices::triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation,
                                                     Value::List carry) {
  const auto& screens = *Screens::ME;
  if (&screen == &screens.LEVEL_UP || &screen == &screens.SHARE) {
    return Utils::log("IGNORING NONPRIMARY " + screen.toString());
  }
  Utils::log(std::string("/*/ triggerNP ") + (isAppActive() ? "" : "APP_INACTIVE ") +
             (primary() ? "" : "NO_PRIMARY ") + screen.id + " " +
             (invocation ? invocation->argsToString() : ""));
  // what has to wait for the room leaves the bar and a running autoplay alone
  if (takesScreens() || &screen == &MorveskScreens::ME->NETWORK_CONNECT) {
    MainNavigationServices::triggerNonPrimary(screen, std::move(invocation), std::move(carry));
  } else {
    deliver(buildInvocation(screen, invocation, std::move(carry)));
  }
}

void MobSinglesNavigationServices::deliver(const Ref<Invocation>& invocation) {
  if (takesScreens()) return MainNavigationServices::deliver(invocation);
  controllerOf(*invocation->screen()).enqueue(invocation);
}

bool MobSinglesNavigationServices::goBack() {
  auto& controller =
      popup() ? static_cast<NonPrimaryScreenController&>(popupController) : secondaryController;
  const auto& invocation = controller.currentInvocation();
  return invocation && invocation->closeable() && controller.release();
}

// --- the program and its network

void MobSinglesNavigationServices::notifyNetworkState(bool available) {
  if (ActivationController::ME->offerGpuView2({this, [this, available] { notifyNetworkState(available); }})) {
    return;
  }
  if (!available) secondaryController.giveUp("the network is gone");
  network().set(NetworkNotice::OFFLINE, !available);
}

void MobSinglesNavigationServices::notifyAppDeactivation() {
  Utils::log("/*/ AppDeactivation");
  MobServices::ME->notifyAppDeactivation();
  MainNavigationServices::notifyAppDeactivation();
  if (auto* cache = Cache::ME.peek()) cache->flushAll();
}

void MobSinglesNavigationServices::notifyAppActivation() {
  Utils::log("/*/ AppActivation");
  MainNavigationServices::notifyAppActivation();
  RateController::ME->notifyAppActivation();
  Pinger::ME->notifyAppActivation();
  triggerQueues();
  MobServices::ME->notifyAppActivation();
}

// --- building the room anew

void MobSinglesNavigationServices::reload() {
  if (std::exchange(reloading_, true)) return Utils::log("/*/ RELOADING ALREADY");
  Utils::log("/*/ RELOAD");
  ++MorveskStats::ME->reloads;
  clearQueues(false);
  secondaryController.giveUp("the room is built anew");
  releaseAll();
  clearSyncing();
  MainStats::ME->dispatched();
  rebuild();
}

void MobSinglesNavigationServices::rebuild() {
  bool began = tried([this] { RoomBuilder::ME->rebuild({this, &MobSinglesNavigationServices::rebuilt}); });
  if (!began) rebuilt(false);
}

void MobSinglesNavigationServices::rebuilt(bool success) {
  if (!success) {
    Utils::log("/*/ RELOAD FAILED");
    offerToTryAgain({this, &MobSinglesNavigationServices::rebuild});
    return;
  }
  reloading_ = false;
  queueMode(true);
  RemoteEventController::ME->initialize();
  arrange();
  triggerQueues();
}

}  // namespace varlo
