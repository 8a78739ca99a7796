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

void PrimaryScreenController::change(PrimaryScreen& screen, PrimaryInvocation invocation) {
  loading_ = &screen;
  invocation_ = std::move(invocation);
  state_ = State::LOADING;
  change_ = make<Object>();
  closeScreens();
  try {
    loadAssets(screen, whenAwake([this](bool success) { loaded(success); }));
  } catch (const std::exception& error) {
    fail(error);
  }
}

/// Delays a step until the app is awake, because screens cannot be changed while it sleeps.
Callback<bool> PrimaryScreenController::whenAwake(std::function<void(bool success)> step) {
  return {change_.get(), [owner = change_.get(), step](bool success) {
            if (ActivationController::ME->running()) return step(success);
            juggler->delayCall({owner, [step, success] { step(success); }}, 0);
          }};
}

/// Closes all screens except persistent popups, which stay open over the new room.
void PrimaryScreenController::closeScreens() {
  services_.clearTransientQueue();
  services_.secondaryController.giveUp("the room changes");
  const auto& popup = services_.popupController.currentInvocation();
  if (popup && !popup->is(Invocation::PERSISTENT)) services_.releasePopup();
  services_.releaseSecondary();
}

/// Loads a screen's content. Games have their own packs, which are loaded behind a loading screen.
void PrimaryScreenController::loadAssets(PrimaryScreen& screen, Callback<bool> done) {
  if (!current_) return done(true);
  if (!screen.loaderScreen) throw MorveskError("loader not set");
  // the lobby's pack was loaded at the start, but it may have been deleted from the device since
  if (!screen.gamee) {
    return CompressedCacheManager::ME->load(CompressedCacheManager::BASE,
                                            whenAwake([this, &screen, done](bool success) {
                                              RoomCaching::ME->start();
                                              if (success) {
                                                showLoader(screen, done);
                                              } else {
                                                done(false);
                                              }
                                            }));
  }
  RoomCaching::ME->stop();
  if (auto* notices = hud<NoticeServices>()) notices->showLoading(screen.id);
  CompressedCacheManager::ME->loadGameAssets(screen, whenAwake([this, &screen, done](bool success) {
                                               if (auto* notices = hud<NoticeServices>())
                                                 notices->hideLoading(screen.id);
                                               if (success) {
                                                 showLoader(screen, done);
                                               } else {
                                                 done(false);
                                               }
                                             }));
}

/// Shows the loading screen. Its pictures are loaded first, so that it replaces the old screen without a gap.
void PrimaryScreenController::showLoader(PrimaryScreen& screen, Callback<bool> done) {
  auto& loader = *screen.loaderScreen;
  LoaderManager::ME->holdAssets(loader.key, whenAwake([this, &screen, &loader, done](bool success) {
                                  if (!success) return done(false);
                                  services_.holdPopups(true);
                                  services_.secondaryController.giveUp("the room changes");
                                  loader.trigger(make<Invocation>(Invocation::HIGH_PRIORITY),
                                                 {Value(&screen)});
                                  LoaderManager::ME->releaseAssets(loader.key);
                                  Main::ME->showHud(false);
                                  tried([this] { disposeCurrent(); });
                                  RoomContent::ME->load(screen, done);
                                }));
}

void PrimaryScreenController::disposeCurrent(bool forcePopupQueuing) {
  services_.holdPopups(forcePopupQueuing);
  if (std::exchange(vacant_, true)) return;
  Main::ME->placePrimary(nullptr);
  if (current_ && current_->controller()) current_->dispose();
}

void PrimaryScreenController::loaded(bool success) {
  try {
    if (!success) throw MorveskError("no content for " + loading_->id);
    disposeCurrent();
    current_ = loading_;
    if (reloaded_) {
      lobbyReloaded();
    } else {
      primaryLoaded();
    }
  } catch (const std::exception& error) {
    fail(error);
  }
}

void PrimaryScreenController::primaryLoaded() {
  track();
  vacant_ = false;
  current_->createView();
  if (auto* component = dynamic_cast<Component*>(current_->component().get())) component->draw();
  current_->component()->visible(false);
  Main::ME->placePrimary(current_->component());
  services_.holdPopups(false);
  state_ = State::STARTING;
  ScreenSessionsController::ME->hit(current_->gamee);
  current_->controller()->start({change_.get(), [this] { ready(); }});
}

/// Reports to the analytics how long new players wait for their first two rooms, and which content was loaded
/// before.
void PrimaryScreenController::track() {
  if (current_ != &Screens::ME->TRUNDA && current_ != &Screens::ME->HALVUK) return;
  const auto& before = current_->component();
  AnalEvent event("GAME_LOAD");
  event.withIntParam("time", static_cast<std::int32_t>(Utils::lifeSpanInMillis()))
      .withStrParam("primary", before ? std::string(classOf(*before)) : "null");
  Analytics::ME->track(event);
}

void PrimaryScreenController::lobbyReloaded() {
  Utils::log("/*/ LOBBY RELOADED");
  disposeHud();
  auto& bar = Screens::ME->HUD;
  bar.createView();
  if (auto* component = dynamic_cast<Component*>(bar.component().get())) component->draw();
  Main::ME->placeHud(bar.component());
  bar.controller()->start();
  hud()->update();
  primaryLoaded();
  RemoteEventController::ME->initialize();
  std::exchange(reloaded_, {})();
}

void PrimaryScreenController::disposeHud() {
  Main::ME->placeHud(nullptr);
  Screens::ME->HUD.dispose();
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
/// that has been closed. If the lobby cannot be opened either, the player can only try again.
void PrimaryScreenController::fail(const std::exception& error) {
  Utils::logError(error, false);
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
