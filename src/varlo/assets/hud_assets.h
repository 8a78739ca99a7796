#pragma once

#include "domain/navigation/screens.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/assets/assets.h"
#include "view/assets/embed_class.h"

/// Packs that only one screen of the HUD or one loading screen uses. Each line names the pack's member in
/// `HudAssets`, the pack's id, and the member of `ImportEventsHud` that lists the pack's files.
#define VARLO_HUD_PACKS(PACK)                                   \
  PACK(levelUp, "levelUp", levelUpSprites)                      \
  PACK(shop, "shop", shopSprites)                               \
  PACK(shopLeprechaun, "shopLeprechaun", shopLeprechaunSprites) \
  PACK(shop2x1, "shop2x1", shop2x1Sprites)                      \
  PACK(shopDailyDeal, "shopDailyDeal", shopDailyDealSprite)     \
  PACK(vip, "vip", vipSprites)                                  \
  PACK(profl, "profl", proflSprites)                            \
  PACK(marathon, "marathon", missionSprites)                    \
  PACK(loaderLobby, "loaderLobby", loaderLobbySprites)          \
  PACK(loaderAmblo, "loaderAmblo", loaderAmbloSprites)          \
  PACK(loaderCortuna, "loaderCortuna", loaderCortunaSprites)    \
  PACK(loaderDessik, "loaderDessik", loaderDessikSprites)       \
  PACK(loaderQuenzo, "loaderQuenzo", loaderQuenzoSprites)       \
  PACK(loaderVelto, "loaderVelto", loaderVeltoSprites)          \
  PACK(loaderHalvuk, "loaderHalvuk", loaderHalvukSprites)       \
  PACK(loaderBresmo, "loaderBresmo", loaderBresmoSprites)       \
  PACK(loaderTolvani, "loaderTolvani", loaderTolvaniSprites)    \
  PACK(loaderZavi, "loaderZavi", loaderZaviSprites)             \
  PACK(loaderGrellan, "loaderGrellan", loaderGrellanSprites)    \
  PACK(loaderWemdo, "loaderWemdo", loaderWemdoSprites)          \
  PACK(loaderFrulo, "loaderFrulo", loaderFruloSprites)          \
  PACK(loaderYulbo, "loaderYulbo", loaderYulboSprites)          \
  PACK(loaderTrunda, "loaderTrunda", loaderTrundaSprites)       \
  PACK(loaderLostrel, "loaderLostrel", loaderLostrelSprites)    \
  PACK(loaderCazrin, "loaderCazrin", loaderCazrinSprites)       \
  PACK(loaderDerravin, "LoaderDerravin", loaderDerravinSprites) \
  PACK(loaderHulmo, "LoaderHulmo", loaderHulmoSprites)          \
  PACK(loaderOmatra, "LoaderOmatra", loaderOmatraSprites)       \
  PACK(loaderVorlip, "LoaderVorlip", loaderVorlipSprites)       \
  PACK(loaderRuvalt, "LoaderRuvalt", loaderRuvaltSprites)       \
  PACK(loaderEstova, "LoaderEstova", loaderEstovaSprites)       \
  PACK(loaderGlimra, "loaderGlimra", loaderGlimraSprites)

namespace varlo {

/// The pictures of the bar and its panels, and the packs of single screens.
class HudAssets : public Assets {
 public:
  static inline Singleton<HudAssets> ME;
  HudAssets() : Assets("hudAssets") {}

#define PACK(member, id, slot) Assets member{id};
  VARLO_HUD_PACKS(PACK)
#undef PACK
  Assets lobby{"lobby"};
};

/// Tables that list the HUD's pictures, sounds and particle effects, as far as they ship with the program.
class ImportEventsHud : public Object {
 public:
  static inline Singleton<ImportEventsHud> ME;

  const EmbedClass* asyncSounds = nullptr;
  const EmbedClass* syncSounds = nullptr;
  const EmbedClass* syncSprites = nullptr;
  const EmbedClass* particlesHud = nullptr;
#define PACK(member, id, slot) const EmbedClass* slot = nullptr;
  VARLO_HUD_PACKS(PACK)
#undef PACK

  Event<> ASYNC_SPRITES{"ASYNC_SPRITES"};
  Event<> SYNC_SPRITES{"SYNC_SPRITES"};
  Event<> ASYNC_SOUNDS{"ASYNC_SOUNDS"};
  Event<> SYNC_SOUNDS{"SYNC_SOUNDS"};
};

/// Makes the HUD's pictures and sounds available, and then opens the screens that wait for them.
class AssetsManagerHud : public Object {
 public:
  static inline Singleton<AssetsManagerHud> ME;
  AssetsManagerHud();

  /// Makes sure that the HUD's pictures and sounds are loaded. The function is empty, because the object
  /// loads them when it is created.
  void wakeup() {}
  /// Delays the opening of a HUD screen until the screen's pictures are available.
  InvocationPreTaskBean pretask{"AssetsManagerHud", {this, &AssetsManagerHud::checkAsyncAssets}};

 private:
  void loadAsyncSounds();
  void loadSyncSounds();
  void loadAsyncSprites();
  void loadSyncSprites();
  void checkAsyncAssets();
};

}  // namespace varlo
