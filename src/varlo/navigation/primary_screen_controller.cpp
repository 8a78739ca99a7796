#include "varlo/navigation/primary_screen_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/controller.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "mob/device/network_controller.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/loader_manager.h"
#include "platform/data/unicode.h"
#include "platform/sound/speaker.h"
#include "qorbin/log/tried.h"
#include "qorbin/log/utils.h"
#include "varlo/games/home_games.h"
#include "varlo/games/levels.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/main_navigation_services.h"
#include "varlo/navigation/remote_event_controller.h"
#include "varlo/navigation/room_content.h"
#include "varlo/navigation/screens.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

void PrimaryScreenController::triggerGame(const Gamee& game) {
  trigger(Screens::ME->resolvePrimaryScreen(game), {.forceReload = true});
}

void PrimaryScreenController::trigger(PrimaryScreen& screen, PrimaryInvocation invocation) {
  if (state_ != State::IDLE) return Utils::log("BUSY CHANGING TO " + loading_->id);
  Speaker::ME->stopAll();
  if (&screen == current_ && !vacant_ && !invocation.forceReload) return invocation.callback();
  change(screen, std::move(invocation));
}

void PrimaryScreenController::reload(Callback<> reloaded) {
  Utils::log("/*/ RELOADING[2]");
  reloaded_ = std::move(reloaded);
  change(Screens::ME->LOBBY, {});
}

// --- the road into a screen: each step calls the next

void PrimaryScreenController::change(PrimaryScreen& screen, PrimaryInvocation invocation) {
  loading_ = &screen;
  invocation_ = std::move(invocation);
  state_ = State::LOADING;
  change_ = make<Object>();
  services_.CANCEL_AUTOPLAY.dispatch();  // it must not buy another ball while the screen loads
  closeScreens();
  take(&PrimaryScreenController::loadAssets, true);
}

/// Returns a callback that runs `step` when something has been loaded. If the app is asleep, `step` waits,
/// because a sleeping app cannot change screens.
Callback<bool> PrimaryScreenController::next(Step step) {
  return {change_.get(), [this, step](bool loaded) {
            if (ActivationController::ME->running()) return take(step, loaded);
            juggler->delayCall({change_.get(), [this, step, loaded] { take(step, loaded); }}, 0);
          }};
}

void PrimaryScreenController::take(Step step, bool loaded) {
  try {
    if (!loaded) throw MorveskError("no content for " + loading_->id);
    (this->*step)();
  } catch (const std::exception& error) {
    fail(error);
  }
}

/// Closes all screens except persistent popups, which stay open over the new room.
void PrimaryScreenController::closeScreens() {
  services_.clearTransientQueue();
  services_.secondaryController.giveUp("the room changes");
  const auto& popup = services_.popupController.currentInvocation();
  if (popup && !popup->is(Invocation::PERSISTENT)) services_.releasePopup();
  services_.releaseSecondary();
}

/// Loads the pack with the new primary screen's content, unless the start has done so.
void PrimaryScreenController::loadAssets() {
  if (!current_) return next(&PrimaryScreenController::primaryLoaded)(true);  // the start has loaded it
  if (!loading_->loaderScreen) throw MorveskError("loader not set");
  auto& cache = *CompressedCacheManager::ME;
  auto loaded = next(&PrimaryScreenController::loadLoader);
  if (loading_->gamee) {
    RoomCaching::ME->stop();
    if (auto* notices = hud<NoticeServices>()) notices->showLoading(loading_->id);
    cache.loadGameAssets(*loading_, loaded);
  } else {
    // load the lobby's pack again: the start has loaded it, but it may have been deleted from the device
    // since
    cache.load(CompressedCacheManager::BASE, loaded);
  }
}

/// Loads the pictures of the loading screen, so that it can replace the old screen without a gap.
void PrimaryScreenController::loadLoader() {
  if (!loading_->gamee) RoomCaching::ME->start();
  hideLoading();
  LoaderManager::ME->holdAssets(loading_->loaderScreen->key, next(&PrimaryScreenController::showLoader));
}

void PrimaryScreenController::showLoader() {
  auto& loader = *loading_->loaderScreen;
  services_.holdPopups(true);
  services_.secondaryController.giveUp("the room changes");
  loader.trigger(nullptr, {Value(loading_)});
  LoaderManager::ME->releaseAssets(loader.key);
  Main::ME->showHud(false);
  tried([this] { disposeCurrent(); });
  RoomContent::ME->load(*loading_, next(&PrimaryScreenController::primaryLoaded));
}

void PrimaryScreenController::primaryLoaded() {
  Utils::log("/*/ PRIMARY LOADED " + loading_->id);
  disposeCurrent();
  current_ = loading_;
  if (reloaded_) buildHud();
  track();
  vacant_ = false;
  current_->createView();
  if (auto* component = dynamic_cast<Component*>(current_->component().get())) component->draw();
  current_->component()->visible(false);
  Main::ME->placePrimary(current_->component());
  services_.holdPopups(false);
  start();
}

void PrimaryScreenController::start() {
  state_ = State::STARTING;
  ScreenSessionsController::ME->hit(current_->gamee);
  current_->controller()->start({change_.get(), [this] { ready(); }});
  if (!reloaded_) return;
  RemoteEventController::ME->initialize();
  std::exchange(reloaded_, {})();
}

void PrimaryScreenController::ready() {
  state_ = State::IDLE;
  Main::ME->showMain(true);
  Main::ME->showHud(true);
  services_.releaseSecondary(current_->loaderScreen);
  services_.arrange();
  std::exchange(invocation_, {}).callback();
  juggler->delayCall({&services_, &MainNavigationServices::triggerQueues}, QUEUE_DELAY);
  Analytics::ME->push("primary", current_->id);
}

/// Handles an error while changing the screen. The player stays in the old screen, or gets to the lobby if
/// the old screen has been closed already. If the lobby cannot be opened either, the player can only try
/// again.
void PrimaryScreenController::fail(const std::exception& error) {
  Utils::logError(error, false);
  hideLoading();
  auto& lobby = Screens::ME->LOBBY;
  bool nowhere = vacant_ || current_ == loading_;
  if (nowhere && loading_ == &lobby) {
    state_ = State::LOADING;
    VarloContext::ME->platformServices()->nativeOKPopup(
        Dictio::get("PopUpErrorTitle"), Dictio::get("errorMessage"), Dictio::get("tryAgain"),
        {change_.get(), [this] { change(*loading_, invocation_); }});
    return;
  }
  Callback<> apologize{this, [] {
                         if (auto* notices = hud<NoticeServices>()) notices->addHudMessage("errorMessage");
                       }};
  if (nowhere) return change(lobby, {.callback = apologize});
  state_ = State::IDLE;
  services_.holdPopups(false);
  apologize();
}

// --- what the steps need

void PrimaryScreenController::disposeCurrent(bool forcePopupQueuing) {
  services_.holdPopups(forcePopupQueuing);
  if (std::exchange(vacant_, true)) return;
  Main::ME->placePrimary(nullptr);
  if (current_ && current_->controller()) current_->dispose();
}

void PrimaryScreenController::hideLoading() {
  auto* notices = hud<NoticeServices>();
  if (notices && loading_->gamee) notices->hideLoading(loading_->id);
}

void PrimaryScreenController::buildHud() {
  Utils::log("/*/ LOBBY RELOADED");
  auto& bar = Screens::ME->HUD;
  Main::ME->placeHud(nullptr);
  bar.dispose();
  bar.createView();
  if (auto* component = dynamic_cast<Component*>(bar.component().get())) component->draw();
  Main::ME->placeHud(bar.component());
  bar.controller()->start();
  hud()->update();
}

/// Reports the time from the program's start until the player enters the room. The analytics collect this
/// only for two rooms.
void PrimaryScreenController::track() {
  if (current_ != &Screens::ME->TRUNDA && current_ != &Screens::ME->HALVUK) return;
  const auto& before = current_->component();
  AnalEvent event("GAME_LOAD");
  event.withIntParam("time", static_cast<std::int32_t>(Utils::lifeSpanInMillis()))
      .withStrParam("primary", before ? std::string(classOf(*before)) : "null");
  Analytics::ME->track(event);
}

// --- rooms that are not on the device yet

RoomCaching::RoomCaching() {
  NetworkController::ME->registerNetworkChangeListener({this, &RoomCaching::notifyNetworkState});
}

void RoomCaching::notifyNetworkState(bool available) {
  const auto* navigator = VarloContext::ME->navigator();
  if (!available || !navigator || navigator->triggeringGame()) return;
  if (navigator->primary() == &Screens::ME->LOBBY) start();
}

void RoomCaching::start() {
  if (allCached_ || underWay_ || !NetworkController::ME->network()) return;
  auto rooms = Screens::ME->PRIMARY_GAMES;
  std::erase_if(rooms, [](auto* room) { return !GameLevelsController::playable(*room->gamee); });
  auto& cache = *CompressedCacheManager::ME;
  auto missing = std::ranges::find_if(rooms, [&](auto* room) { return !cache.isValid(lowerCase(room->id)); });
  if (missing == rooms.end()) {
    allCached_ = std::ranges::all_of(
        rooms, [](auto* room) { return GameLevelsController::ME->testAccess(*room->gamee); });
    return;
  }
  underWay_ = true;
  cache.loadGameAssets(**missing, {this, [this, room = *missing](bool success) {
                                     underWay_ = false;
                                     Utils::log(lowerCase(room->id) + (success ? " CACHED" : " NOT CACHED"));
                                   }});
}

}  // namespace varlo
