#include "varlo/singles/room_builder.h"

#include "domain/texts/locale_manager.h"
#include "mob/context.h"
#include "mob/loaders/chunk_loader.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/loader_manager.h"
#include "mob/loaders/loader_splash.h"
#include "platform/app/app.h"
#include "platform/data/unicode.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/main/main.h"
#include "varlo/singles/context.h"
#include "varlo/singles/provider.h"
#include "view/assets/assets.h"
#include "view/component.h"

namespace varlo {

namespace {
SinglesProvider& provider() { return SinglesContext::ME->provider(); }
}  // namespace

// --- its content

void SinglesRoomBuilder::loadContent(Callback<bool> done) {
  CompressedCacheManager::ME->loadStartupGames(
      {&provider().screen()},
      {this, [this, done](bool success) {
         if (!success) return done(false);
         LoaderManager::ME->loadFxIntern(provider().screen(), {this, [this, done] { loadVoices(done); }});
       }});
}

void SinglesRoomBuilder::loadVoices(Callback<bool> done) {
  auto& screen = provider().screen();
  std::string room = platform::lowerCase(screen.id);
  std::string locale(LocaleManager::ME->resolveVoiceLocale(&screen).code);
  ChunkLoader::ME->load(room + "/" + locale, "commons", "sounds/" + room + "/",
                        {this, [this, done] { loadPrimary(done); }});
}

void SinglesRoomBuilder::loadPrimary(Callback<bool> done) {
  auto& screen = provider().screen();
  screen.asyncSoundsComplete = true;
  LoaderManager::ME->loadPrimaryAssets(screen, {this, [done](bool success) {
                                                  if (success) provider().registerFonts();
                                                  done(success);
                                                }});
}

// --- the room itself

void SinglesRoomBuilder::build() {
  auto& room = provider();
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
  auto& app = *platform::App::ME;
  if (!splash_) {
    splash_ = provider().createLoaderSplash(MobContext::ME->contentsId());
    splash_->hideLabel();
    splash_->width(app.screen().width);
    splash_->height(app.screen().height);
    app.overlay(platform::OverlayLevel::SPLASH).addChild(splash_);
  }
  splash_->startLoading();
  Assets::BUG_RELOAD = true;
  provider().controller().dispose();
  Main::ME->placePrimary(nullptr);
  provider().assets().dispose();
  loadContent({this, [this, done](bool success) {
                 Assets::BUG_RELOAD = false;
                 if (success) {
                   provider().wakeup();
                   build();
                   splash_->dispose();
                   splash_ = nullptr;
                 }
                 done(success);
               }});
}

}  // namespace varlo
