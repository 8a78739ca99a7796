/*
 * Loads the room's sounds, sprites, fonts and particles and frees them again. On mobile, load
 * fetches bitmap fonts and particles itself. They also come through loadSprites, which like
 * loadSounds reads its list from ImportEventsZavi, either in the constructor or on the matching
 * event.
 */
#include "varlo/zavi/common/assets.h"

#include "domain/context/context.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/fonts.h"
#include "varlo/navigation/screens.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {
constexpr const char* SOUND_PACK = "Zavi";
}  // namespace

const EmbedClass ZaviParticlesEmbeds{
    "ZaviParticlesEmbeds",
    "embeds/particles",
    {{{"coin", "explosion", "bingostars", "Bomb", "sparkles", "square", "SelectedItem", "Marcador", "sun",
       "smoke", "fogos", "RadovBall", "bingobg", "linhabg", "bolaextra", "Cashim"},
      {"Pex", "Texture"}}}};

MobileAssets ZaviAssets::files() {
  return {Atf("zavi0"),
          Atf("zavi1"),
          Atf("zavi2"),
          Font("SourceSansProBlack_99", "SourceSansProBlack99"),
          Font("SourceSansProBold_30", "SourceSansProBold30"),
          Font("SourceSansProBlack_40", "SourceSansProBlack40")};
}

void FontEmbeds::init() {
  for (const char* face : {Fonts::OPENSANS_EXTRA_BOLD, Fonts::OPENSANS_BOLD}) Fonts::registerFace(face);
}

AssetsManagerZavi::AssetsManagerZavi() {
  auto& imports = *ImportEventsZavi::ME;
  // The lists may be set before or after this object is made: listening covers the later case, the
  // direct calls below the earlier one.
  imports.SYNC_SOUNDS.listen({this, &AssetsManagerZavi::loadSounds});
  imports.SYNC_SPRITES.listen({this, &AssetsManagerZavi::loadSprites});
  loadSounds();
  // loadSprites does not check its list for null itself, unlike loadSounds.
  if (imports.syncSprites) loadSprites();
}

void AssetsManagerZavi::load() {
  FontEmbeds::init();
  if (!MorveskContext::ME->mobile()) return;
  VarloCommonAssets::ME->loadBitmapFonts(VarloCommonAssets::ZAVI);
  ZaviParticles::ME->load(&ZaviParticlesEmbeds);
}

void AssetsManagerZavi::loadSounds() {
  // A null list means that there is nothing to register.
  if (auto* sounds = ImportEventsZavi::ME->syncSounds) SoundEmbeds::ME->registerFromClass(SOUND_PACK, sounds);
}

void AssetsManagerZavi::loadSprites() {
  const auto& imports = *ImportEventsZavi::ME;
  Screens::ME->ZAVI.isAsyncAssetComplete = true;
  ZaviAssets::ME->setTextureClassIgnoreFonts(imports.syncSprites, VarloCommonAssets::ZAVI);
  ZaviParticles::ME->load(imports.particles);
  ZaviAssets::ME->loadBitmapFonts(VarloCommonAssets::ZAVI);
}

void AssetsManagerZavi::unload() {
  // SOUND_PACK has to be the name used in loadSounds, or the sounds would stay registered.
  SoundEmbeds::ME->dispose(SOUND_PACK);
  ZaviAssets::ME->unloadBitmapFonts(VarloCommonAssets::ZAVI);
  ZaviAssets::ME->dispose();
  ZaviParticles::ME->dispose();
}

}  // namespace varlo::zavi
