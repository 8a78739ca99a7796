/*
 * Lists the asset packs of the program with one room. The base class adds the two packs that such
 * programs share, and the Zavi class runs it first and then adds the pack of its room. The names
 * "Commons" and "Singles" must match those in `SYNC_ASSETS`, where they are repeated as plain
 * strings.
 */
#include "varlo/singles/assets.h"

#include "varlo/assets/common_assets.h"
#include "varlo/assets/mob_assets_manager.h"
#include "varlo/assets/singles_hud_assets.h"
#include "varlo/navigation/screens.h"
#include "varlo/zavi/common/assets.h"

namespace varlo {

void MobSinglesAssetsManager::initiate() {
  MobileAssets commons{Atf("main0"), Atf("main1"), Atf("main2"), Atf("main3")};
  // Yields the names "main_mirsolen0" to "main_mirsolen11", so the number must equal the count of
  // these files.
  for (int i = 0; i < 12; ++i) commons.push_back(Atf("main_mirsolen" + std::to_string(i)));
  commons.insert(commons.end(), {Atf("mobile0"), mob::Bytes("JackpotFeedLights")});
  for (auto& font : commonFonts()) commons.push_back(font);
  add("Commons", "_base/commons", *VarloCommonAssets::ME, commons);
  add("Singles", "_base/singles", *SinglesHudAssets::ME,
      {Atf("single0"), Atf("single1"), Atf("single2"), Atf("singleAd"), mob::Bytes("footerBonusTreasure")});
}

void MobZaviSinglesAssetsManager::initiate() {
  MobSinglesAssetsManager::initiate();
  // all pictures of the room are loaded before it opens, so it need not wait for them
  Screens::ME->ZAVI.isAsyncAssetComplete = true;
  add("Zavi", "zavi", *zavi::ZaviAssets::ME, zavi::ZaviAssets::files());
}

}  // namespace varlo
