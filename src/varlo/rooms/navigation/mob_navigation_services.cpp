/*
 * Opens and closes screens, and brings the player back to a bingo room after the app was in the
 * background. On deactivation `holdBingoRoom` keeps the room in `holdingBingoScreen_`; on
 * activation `triggerHoldingBingoPrimary` waits for the welcome, and `enterHeldRoom` opens the
 * room again. `reloadPostpone_` puts this off while a loader or the shop is open. `reload` builds
 * the app anew, and the `bugReload` flag of `LoaderManager` changes what the other methods do
 * until `notifyAppReloaded` lowers it.
 */
#include "varlo/rooms/navigation/mob_navigation_services.h"

#include <algorithm>

#include "domain/context/context.h"
#include "engine/net/pinger.h"
#include "mob/context.h"
#include "mob/loaders/loader_manager.h"
#include "mob/services.h"
#include "qorbin/log/tried.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/chat/window/zuv_loader.h"
#include "varlo/hud/login/login_screen.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/popups/notices/credit_popup.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/support/support_pages.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/lobby/lobby_controller.h"
#include "varlo/rooms/lobby_services.h"
#include "varlo/zavi/play/zavi_controller.h"
#include "varlo/zavi/play/zavi_view.h"

namespace varlo {

namespace {

struct MobControllers : ScreenControllerFactory {
  Ref<PrimaryScreenController> createPrimaryController(MainNavigationServices& services) const override {
    return make<DefaultMobPrimaryScreenController>(services);
  }
  Ref<SecondaryScreenController> createSecondaryController(MainNavigationServices& services) const override {
    return make<MobSecondaryScreenController>(services);
  }
};

template <class T>
bool among(const std::vector<T*>& screens, const T* screen) {
  return std::ranges::find(screens, screen) != screens.end();
}

void registerZavi(PrimaryScreen& screen) {
  // `ZaviController::ME` owns the room's controller. This pointer must not own it too, or it would be deleted
  // twice.
  Ref<MorveskController> controller(Ref<Object>(), zavi::ZaviController::ME.get());
  screen.setController(controller, [] { return make<zavi::ZaviView>(); });
  screen.isAsyncAssetComplete = true;
  zavi::ZaviController::wakeup();
}

std::string nameOf(const Screen* screen) { return screen ? screen->id : "null"; }

}  // namespace

// --- the primary screens

DefaultPrimaryScreenController::DefaultPrimaryScreenController(MainNavigationServices& services)
    : PrimaryScreenController(services) {
  registerControllers();
}

void DefaultPrimaryScreenController::registerControllers() {
  auto& screens = *Screens::ME;
  // The controllers belong to the screens and not to this object, so a second instance finds them
  // in place. The lobby's controller stands for both, since the two are set together.
  if (screens.LOBBY.controller()) return;
  screens.LOBBY.setController(make<LobbyController>(), [] { return make<LobbyView>(); });
  registerZavi(screens.ZAVI);
}

// --- opening and closing

MobNavigationServices::MobNavigationServices() : PhoneNavigationServices(MobControllers()) {}

void MobNavigationServices::triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation) {
  Utils::log("/*/ triggerP " + screen.id + ":" + invocation.toString());
  // A screen that is neither the lobby nor one of the primary games, or that has no controller, is
  // logged and ignored, and the current screen stays.
  bool known = &screen == &Screens::ME->LOBBY || among(Screens::ME->PRIMARY_GAMES, &screen);
  if (!known || !screen.controller()) return Utils::log("NO ROOM FOR " + screen.id);
  PhoneNavigationServices::triggerPrimary(screen, std::move(invocation));
}

void MobNavigationServices::releasePopup(PopupScreen* screen) {
  Utils::log("/*/ releaseP " + nameOf(popup()));
  PhoneNavigationServices::releasePopup(screen);
}

void MobNavigationServices::releaseSecondary(SecondaryScreen* screen) {
  Utils::log("/*/ releaseS " + nameOf(secondary()));
  auto* shop = &Screens::ME->SHOP;
  // Decided before the base call, because that call can change `secondary()`. A null `screen`
  // means whichever screen is open. If the player left the app from the shop of a bingo room,
  // closing the shop is what takes him back to the room.
  bool comesBack = reloadPostpone_ && secondary() == shop && (!screen || screen == shop);
  if (comesBack) reloadPostpone_ = false;
  PhoneNavigationServices::releaseSecondary(screen);
  if (comesBack) triggerHoldingBingoPrimary();
}

// Offers the step back to what lies in front first: login, chat, menu, then the ordinary screens.
// While the loading HUD plays, the press is used up without effect, and the result is still true.
bool MobNavigationServices::goBack() {
  if (auto* login = LoginScreenController::ME->screen()) return login->goBack();
  if (Zuv::ME && Zuv::ME->isZuvVisible() && !Main::ME->showsGame()) {
    Zuv::ME->goBack();
  } else if (menuOpen()) {
    Settings::ME->goBack();
  } else if (!Hud::ME || !Hud::ME->isLoadingHudPlaying()) {
    return PhoneNavigationServices::goBack();
  }
  return true;
}

// --- leaving the screen and coming back

void MobNavigationServices::notifyAppDeactivation() {
  PhoneNavigationServices::notifyAppDeactivation();
  reloadPostpone_ = false;
  // During a rebuild no room is held, because `reload` has already forgotten it.
  if (LoaderManager::ME->bugReload()) return;
  holdingBingoScreen_ = nullptr;
  if (primary() && primary()->gamee && primary()->gamee->isBingoo()) holdBingoRoom();
}

// There are three cases. Under a loader the room stays untouched and the return is postponed.
// Under the shop the return is postponed too, but the HUD is held and `disposeCurrent` gets false.
// Otherwise `disposeCurrent` gets true, and the room is opened again on activation.
void MobNavigationServices::holdBingoRoom() {
  holdingBingoScreen_ = primary();
  bool loading = among(Screens::ME->LOADERS, secondary());
  bool shopping = secondary() == &Screens::ME->SHOP;
  reloadPostpone_ = loading || shopping;
  if (loading) return;
  holdHud(shopping);
  primaryController.disposeCurrent(!shopping);
}

void MobNavigationServices::notifyAppActivation() {
  Utils::log("/*/ AppActivation");
  PhoneNavigationServices::notifyAppActivation();
  // A rebuild drops what is queued, and without a held room the app simply resumes. If the return
  // is postponed, neither happens, and the held room waits for the shop to close.
  if (LoaderManager::ME->bugReload()) {
    clearQueues(true);
  } else if (!holdingBingoScreen_) {
    resume();
  } else if (!reloadPostpone_) {
    triggerHoldingBingoPrimary();
  }
  MobServices::ME->notifyAppActivation();
  Pinger::ME->makePing();
}

void MobNavigationServices::triggerHoldingBingoPrimary() {
  CredentialServices::ME->acquireWelcome({this, &MobNavigationServices::enterHeldRoom});
}

void MobNavigationServices::enterHeldRoom() {
  Utils::log("/*/ triggerHolding " + nameOf(secondary()));
  // Takes the room out, so that a second welcome finds null and does not open it twice. The HUD is
  // let go in either case.
  auto* room = std::exchange(holdingBingoScreen_, nullptr);
  reloadPostpone_ = false;
  if (room) triggerPrimary(*room, {.forceReload = true});
  holdHud(false);
}

// --- building the app anew

void MobNavigationServices::reload() {
  // If the session can be renewed, the game is only covered and nothing is rebuilt.
  if (CredentialServices::ME->renewSession()) return awaitWelcome();
  if (LoaderManager::ME->bugReload()) return Utils::log("/*/ RELOADING ALREADY");
  // From here until `notifyAppReloaded`, another call of `reload` is refused. The held room is
  // forgotten, so the rebuilt app does not return to it.
  LoaderManager::ME->bugReload(true);
  holdingBingoScreen_ = nullptr;
  reloadPostpone_ = false;
  holdHud(false);
  clearForReload();
  primaryController.reload({this, &MobNavigationServices::notifyAppReloaded});
}

/// Covers the old game until the server has welcomed the player again. Otherwise he could play there with what
/// he has used up on another device since.
void MobNavigationServices::awaitWelcome() {
  network().ask();
  // the chat would lie in front of the notice, and the menu too
  if (auto* bar = hud<RoomBarServices>()) bar->makeWay();
}

void MobNavigationServices::notifyAppReloaded() {
  Utils::log("/*/ RELOADED");
  releaseAll();
  clearQueues(true);
  if (auto* shell = MobContext::ME->mainShell) tried([&] { shell->activateApplication(); });
  // Without this, `reload` would refuse each later call, and activation would clear the queues
  // instead of resuming.
  LoaderManager::ME->bugReload(false);
  // ask for the player's age again, because `clearQueues` has removed the question
  VarloLobbyServices::ME->initiate();
  CreditPopupController::ME()->offer();
}

// --- what lies over and under the game

void MobNavigationServices::showMainShellLoader(bool visible) {
  if (auto* shell = MobContext::ME->mainShell) shell->showLoader(visible);
}

bool MobNavigationServices::createZuv() {
  ZuvController::ME->companion = QuiboController::ME.get();
  // The support pages move into the chat window, so they must wait until it has been created.
  if (!ZuvLoader::ME->create()) return false;
  SupportPages::ME->moveInto(*Zuv::ME.get());
  return true;
}

void MobNavigationServices::disposeZuv() {
  // There may be no loader yet, and then there is nothing to dispose of.
  if (auto* loader = ZuvLoader::ME.peek()) loader->dispose();
}
void MobNavigationServices::showZuv(bool visible) { ZuvLoader::ME->show(visible); }

}  // namespace varlo
