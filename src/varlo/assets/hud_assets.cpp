#include "varlo/assets/hud_assets.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "qorbin/log/tried.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/navigation/screens.h"
#include "view/particles/particles.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

void openPendingLink(Object* owner) {
  VarloContext::ME->HUD_SEMAPHORE.acquire({owner, [] {
                                             if (auto* bar = hud<RoomBarServices>()) bar->checkDeeplink();
                                           }});
}

}  // namespace

AssetsManagerHud::AssetsManagerHud() {
  auto& imports = *ImportEventsHud::ME;
  imports.ASYNC_SOUNDS.listen({this, &AssetsManagerHud::loadAsyncSounds});
  imports.SYNC_SOUNDS.listen({this, &AssetsManagerHud::loadSyncSounds});
  imports.ASYNC_SPRITES.listen({this, &AssetsManagerHud::loadAsyncSprites});
  imports.SYNC_SPRITES.listen({this, &AssetsManagerHud::loadSyncSprites});
  if (imports.asyncSounds) loadAsyncSounds();
  if (imports.syncSounds) loadSyncSounds();
  // If the lists of pictures were ready before this object was made, it has missed the event `ASYNC_SPRITES`.
  // So load the pictures now.
  if (imports.loaderDessikSprites && imports.loaderBresmoSprites) loadAsyncSprites();
  if (imports.syncSprites && CommonImportEvents::ME->syncSprites && imports.particlesHud) loadSyncSprites();
}

void AssetsManagerHud::loadAsyncSounds() {
  SoundEmbeds::ME->registerFromClass("Hud", ImportEventsHud::ME->asyncSounds);
}

void AssetsManagerHud::loadSyncSounds() {
  SoundEmbeds::ME->registerFromClass("Hud", ImportEventsHud::ME->syncSounds);
}

/// Registers the pictures that belong to single screens, and then opens the screens that wait for them. The
/// screens open even after an error, because a missing picture is better than a missing screen.
void AssetsManagerHud::loadAsyncSprites() {
  Screens::ME->HUD.isAsyncAssetComplete = true;
  tried([this] {
    auto& packs = *HudAssets::ME;
    auto& imports = *ImportEventsHud::ME;
#define PACK(member, id, slot) packs.member.setTextureClass(imports.slot, false);
    VARLO_HUD_PACKS(PACK)
#undef PACK
    if (auto* notices = hud<NoticeServices>()) notices->hideLoading("async");
    openPendingLink(this);
  });
  pretask.invoke();
}

void AssetsManagerHud::loadSyncSprites() {
  tried([this] {
    HudAssets::ME->setTextureClass(ImportEventsHud::ME->syncSprites);
    HudParticles::ME->load(ImportEventsHud::ME->particlesHud);
    openPendingLink(this);
  });
}

void AssetsManagerHud::checkAsyncAssets() {
  if (Screens::ME->HUD.isAsyncAssetComplete) pretask.invoke();
}

}  // namespace varlo
