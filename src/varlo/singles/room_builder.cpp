/*
 * Brings the room onto the stage, at the start and again after an error. `loadContent()` fetches
 * the packs and then the room's content, and `build()` turns them into a running controller and a
 * visible component. `rebuild()` tears the old room down behind a loading picture, loads again,
 * lets `SinglesSessionRenewal` check the session and ends in `reopen()`. Success travels through
 * the callbacks as a bool, and a false at one stage skips the stages after it.
 */
#include "varlo/singles/room_builder.h"

#include "domain/handshake/echo.h"
#include "mob/context.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/loader_manager.h"
#include "mob/loaders/loader_splash.h"
#include "platform/app/app.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/room_content.h"
#include "varlo/singles/context.h"
#include "varlo/singles/provider.h"
#include "varlo/singles/session.h"
#include "view/component.h"

namespace varlo {

namespace {
SinglesProvider& provider() { return SinglesContext::ME->provider(); }
}  // namespace

// --- its content

void SinglesRoomBuilder::loadContent(Callback<bool> done) {
  auto& screen = provider().screen();
  Callback<bool> loaded{this, [done](bool success) {
                          if (success) provider().registerFonts();
                          done(success);
                        }};
  CompressedCacheManager::ME->loadStartupGames(
      {&screen}, {this, [this, &screen, loaded](bool success) {
                    if (!success) return loaded(false);
                    // the server's first answer tells the announcer's language
                    EchoCommand::ME->SEMAPHORE.acquire(
                        {this, [&screen, loaded] { RoomContent::ME->load(screen, loaded); }});
                  }});
}

// --- the room itself

void SinglesRoomBuilder::build() {
  auto& room = provider();
  // The controller is prepared before the view is made, and starts once the view is drawn and
  // attached. The component is placed last, so an exception in an earlier step leaves no
  // half-built room on the stage.
  room.initController();
  auto view = room.createView();
  auto component = std::dynamic_pointer_cast<Component>(view->createComponent());
  if (!component) throw MorveskError("a room without a screen");
  component->draw();
  room.controller().setView(view);
  room.controller().start();
  component->y(Statics::CONTENT_Y);
  Main::ME->placePrimary(component);
}

void SinglesRoomBuilder::rebuild(Callback<bool> done) {
  auto& app = *App::ME;
  // `splash_` outlives a failed rebuild, so another attempt restarts the same picture and does not
  // stack a second one on the overlay.
  if (!splash_) {
    splash_ = provider().createLoaderSplash(MobContext::ME->contentsId());
    splash_->hideLabel();
    splash_->updateSize(app.screen().width, app.screen().height);
    app.overlay(OverlayLevel::SPLASH).addChild(splash_);
  }
  splash_->startLoading();
  LoaderManager::ME->bugReload(true);
  // Controller and component go before the assets, so that the old room is off the stage when its
  // pictures are disposed of.
  provider().controller().dispose();
  Main::ME->placePrimary(nullptr);
  provider().assets().dispose();
  loadContent(
      {this, [this, done](bool success) {
         LoaderManager::ME->bugReload(false);
         if (!success) return done(false);
         // Without a session, `&&` skips `reopen()` and the loading picture stays up.
         SinglesSessionRenewal::ME->renew({this, [this, done](bool known) { done(known && reopen()); }});
       }});
}

/// The last step of `rebuild`: builds the room and removes the loading picture. Returns false if that fails.
bool SinglesRoomBuilder::reopen() {
  // An exception from `wakeup()` or `build()` becomes false here, and `splash_` is kept for the
  // next attempt.
  bool built = tried([this] {
    provider().wakeup();
    build();
  });
  if (!built) return false;
  splash_->dispose();
  splash_ = nullptr;
  return true;
}

}  // namespace varlo
