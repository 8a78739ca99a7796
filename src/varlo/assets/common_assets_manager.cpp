/*
 * Passes the file lists held by CommonImportEvents on to the common pack, the single-screen packs,
 * the particles and the sounds. Each load runs when its event is dispatched, or straight from the
 * constructor if the list was already set. The synchronous pictures load in three phases, which
 * must run in order.
 */
#include "varlo/assets/common_assets_manager.h"

#include <algorithm>

#include "varlo/assets/common_assets.h"
#include "view/particles/particles.h"
#include "view/sounds/sounds.h"

namespace varlo {

CommonAssetsManager::CommonAssetsManager() {
  auto& imports = *CommonImportEvents::ME;
  imports.ASYNC_SPRITES.listen({this, &CommonAssetsManager::loadAsyncSprites});
  imports.SYNC_SPRITES.listen({this, &CommonAssetsManager::loadSyncSprites});
  imports.SYNC_SOUNDS.listen({this, &CommonAssetsManager::loadSyncSounds});
  // A list set before this object existed has had its event already, so it is caught up here. The
  // pictures also wait for the particles, which phase 3 passes on.
  if (imports.asyncSprites) loadAsyncSprites();
  if (imports.syncSprites && imports.particles) loadSyncSprites();
  if (imports.syncSounds) loadSyncSounds();
}

void CommonAssetsManager::loadAsyncSprites() {
  VarloCommonAssets::ME->setAsyncTextureClass(CommonImportEvents::ME->asyncSprites);
}

void CommonAssetsManager::loadSyncSprites() {
  for (int phase : {1, 2, 3}) loadSyncSpritesPhase(phase);
}

void CommonAssetsManager::loadSyncSpritesPhase(int phase) {
  auto& imports = *CommonImportEvents::ME;
  auto& pack = *VarloCommonAssets::ME;
  auto in = [](const auto& atlases, const std::string& member) {
    // "SheetATexture" is cut to "SheetA" before the search. Without "Texture" in it, find gives
    // npos and the whole name is compared.
    auto atlas = std::string_view(member).substr(0, member.find("Texture"));
    return std::ranges::find(atlases, atlas) != std::end(atlases);
  };
  auto first = [&](const std::string& member) { return in(HALF_ATLASES_FROM_COMMON_ASSETS, member); };
  auto rest = [&](const std::string& member) {
    // The HUD font atlases, such as "Rumpelstiltskin30Texture", are left out of both phases.
    return !first(member) && !in(VarloCommonAssets::HUD, member);
  };
  switch (phase) {
    case 1:
      // Phase 2 relies on this table, so phase 1 has to come first.
      pack.setTextureClass(imports.syncSprites, false);
      return pack.loadWithValidator(false, first);
    case 2:
      return pack.loadWithValidator(true, rest);
    case 3:
      CommonParticles::ME->load(imports.particles);
      pack.dailybonus.setTextureClass(imports.dailybonus, false);
      pack.particle3d.setTextureClass(imports.particle3d, false);
      pack.feature_live.setTextureClass(imports.feature_live, false);
      pack.ondemand.setTextureClass(imports.ondemand, false);
      pack.feature_store.setTextureClass(imports.feature_store, false);
      return pack.vipstore.setTextureClass(imports.vipstore, false);
    default:
      throw MorveskError();
  }
}

void CommonAssetsManager::loadSyncSounds() {
  SoundEmbeds::ME->registerFromClass("Hud", CommonImportEvents::ME->syncSounds);
}

void CommonAssetsManager::unload() { CommonParticles::ME->dispose(); }

}  // namespace varlo
