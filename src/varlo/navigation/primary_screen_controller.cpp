#include "varlo/navigation/primary_screen_controller.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/controller.h"
#include "engine/analytics/analytics.h"
#include "mob/device/network_controller.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/loader_manager.h"
#include "platform/data/unicode.h"
#include "platform/sound/speaker.h"
#include "qorbin/log/utils.h"
#include "varlo/games/home_games.h"
#include "varlo/games/levels.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/main_navigation_services.h"
#include "varlo/navigation/room_content.h"
#include "varlo/navigation/screens.h"
#include "view/animation/juggler.h"

namespace varlo {

void PrimaryScreenController::triggerGame(const Gamee& game) {
  trigger(Screens::ME->resolvePrimaryScreen(game), {.forceReload = true});
}

void PrimaryScreenController::trigger(PrimaryScreen& screen, PrimaryInvocation invocation) {
  if (state_ != State::IDLE) return Utils::log("BUSY CHANGING TO " + loading_->id);
  Speaker::ME->stopAll();
  if (&screen == current_ && !invocation.forceReload) return invocation.callback();
  loading_ = &screen;
  invocation_ = std::move(invocation);
  state_ = State::LOADING;
  closeScreens();
  try {
    loadAssets(screen, {this, &PrimaryScreenController::loaded});
  } catch (const std::exception& error) {
    fail(error);
  }
}

/// A persistent popup stays, over the old room and over the new one.
void PrimaryScreenController::closeScreens() {
  services_.clearTransientQueue();
  const auto& popup = services_.popupController.currentInvocation();
  if (popup && !popup->is(Invocation::PERSISTENT)) services_.releasePopup();
  services_.releaseSecondary();
}

/// The first screen of all comes with the program. Every other one has its pack, and a loading screen before it.
void PrimaryScreenController::loadAssets(PrimaryScreen& screen, Callback<bool> done) {
  if (!current_) return done(true);
  if (!screen.loaderScreen) throw MorveskError("loader not set");
  Callback<bool> packed{this, [this, &screen, done](bool success) {
                          if (!success) return done(false);
                          LoaderManager::ME->loadSecondaryAssets(*screen.loaderScreen,
                                                                 {this, [this, &screen, done](bool) {
                                                                    Main::ME->showHud(false);
                                                                    screen.loaderScreen->trigger(
                                                                        nullptr, {Value(&screen)});
                                                                    RoomContent::ME->load(screen, done);
                                                                  }});
                        }};
  if (screen.gamee) {
    RoomCaching::ME->stop();
    return CompressedCacheManager::ME->loadGameAssets(screen, packed);
  }
  RoomCaching::ME->start();
  packed(true);
}

void PrimaryScreenController::loaded(bool success) {
  try {
    if (!success) throw MorveskError("no content for " + loading_->id);
    track();
    disposeCurrent();
    build();
  } catch (const std::exception& error) {
    fail(error);
  }
}

/// How long players wait for the two rooms that new ones see first, and what was there of them before.
void PrimaryScreenController::track() {
  if (loading_ != &Screens::ME->TRUNDA && loading_ != &Screens::ME->HALVUK) return;
  const auto& before = loading_->component();
  AnalEvent event("GAME_LOAD");
  event.withIntParam("time", static_cast<std::int32_t>(Utils::lifeSpanInMillis()))
      .withStrParam("primary", before ? std::string(classOf(*before)) : "null");
  Analytics::ME->track(event);
}

void PrimaryScreenController::disposeCurrent() {
  services_.holdPopups(true);
  Main::ME->placePrimary(nullptr);
  auto* old = std::exchange(current_, loading_);
  if (old && old->controller()) old->dispose();
}

void PrimaryScreenController::build() {
  current_->createView();
  if (auto* component = dynamic_cast<Component*>(current_->component().get())) component->draw();
  current_->component()->visible(false);
  Main::ME->placePrimary(current_->component());
  services_.holdPopups(false);
  state_ = State::STARTING;
  ScreenSessionsController::ME->hit(current_->gamee);
  current_->controller()->start({this, &PrimaryScreenController::ready});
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

/// The way stays free: the player can go to another room.
void PrimaryScreenController::fail(const std::exception& error) {
  Utils::logError(error, false);
  state_ = State::IDLE;
  services_.holdPopups(false);
  Main::ME->showHud(true);
  services_.releaseSecondary(loading_->loaderScreen);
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
  const auto& rooms = Screens::ME->PRIMARY_GAMES;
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
