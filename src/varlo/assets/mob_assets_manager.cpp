/*
 * Fills the table of asset packs for the app and drives the second half of the start's progress
 * bar. `initiate` registers each table row as a pack and links it to the packs it needs, then
 * stores how many files the start loads. `updatePercent` divides by that total, so `initiate` has
 * to run first.
 */
#include "varlo/assets/mob_assets_manager.h"

#include <algorithm>

#include "mob/loaders/loader_manager.h"
#include "mob/loaders/loader_splash.h"
#include "platform/files/file.h"
#include "qorbin/log/errors.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

// Pages are numbered from 0, so `pages("main_mirsolen", 4)` lists main_mirsolen0 to
// main_mirsolen3.
MobileAssets pages(const std::string& name, int count) {
  MobileAssets atlases;
  for (int page = 0; page < count; ++page) atlases.push_back(Atf(name + std::to_string(page)));
  return atlases;
}

// Takes `first` by value and extends that copy, so a chain like the one for "Commons" leaves its
// operands unchanged. Order and duplicates are kept.
MobileAssets operator+(MobileAssets first, const MobileAssets& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

}  // namespace

MobileAssets commonFonts() {
  return {Font("PTSansNarrow_Bold_Chat_22", "PTSansNarrowBoldChat22"),
          Font("PTSansNarrow_Chat_22", "PTSansNarrowChat22"),
          Font("OpenSansZuvBlack30", "OpenSansZuvBlack30"),
          Font("OpenSansZuvBrown22", "OpenSansZuvBrown22"),
          Font("Rumpelstiltskin_30", "Rumpelstiltskin30"),
          Font("Rumpelstiltskin_36", "Rumpelstiltskin36")};
}

void MobAssetsManager::initiate() {
  const std::string COMMONS = "_base/commons", HUD = "_base/hud", LOBBY = "_base/lobby";
  const std::string ON_DEMAND = "common_ondemand", LIVE = "common_feature_live",
                    OFFERS = "common_feature_store";
  auto& commons = *VarloCommonAssets::ME;
  auto& hud = *HudAssets::ME;
  const MobileAssets loose{Png("zuvfeedbgpattern", "ZuvFeedBgPattern"), mob::Bytes("JackpotFeedLights")};
  // `pack` is a reference, so a row points at the real asset object and not at a copy. `joined`
  // has a default, so a pack without needs can leave it out. Each key in `joined` belongs to an
  // earlier row. Keep this order, so that a pack is registered before another one names it.
  const struct {
    std::string key, folder;
    Assets& pack;
    MobileAssets items;
    std::vector<std::string> joined = {};
  } rows[] = {
      {"Commons", COMMONS, commons, pages("main", 1) + pages("main_mirsolen", 4) + loose + commonFonts()},
      {ON_DEMAND, COMMONS, commons.ondemand, pages("main_ondemand_mirsolen", 1)},
      {"VipStore", COMMONS, commons.vipstore, pages("compra_vip", 1), {ON_DEMAND}},
      {"DailyBonus", COMMONS, commons.dailybonus, pages("dailybonus", 2), {ON_DEMAND}},
      {LIVE, COMMONS, commons.feature_live, pages("feature_live", 2), {ON_DEMAND}},
      {OFFERS, COMMONS, commons.feature_store, pages("feature_store", 2)},
      {"Hud", HUD, hud, pages("hud_mirsolen", 2) + pages("hud_people", 2)},
      {"Shop", HUD, hud.shop, pages("compra", 1), {OFFERS, ON_DEMAND}},
      {"LuckSpin", HUD, hud.shopLeprechaun, pages("compra_leprechaun", 2), {ON_DEMAND}},
      {"DealSpin", HUD, hud.shopDailyDeal, pages("dailydeal", 2), {ON_DEMAND}},
      {"LimitedPromo", HUD, hud.shop2x1, pages("2x1_compra", 1), {ON_DEMAND}},
      {"LevelUp", HUD, hud.levelUp, pages("levelup", 1)},
      {"Marathon", HUD, hud.marathon, pages("maratona", 2), {ON_DEMAND}},
      {"Profile", HUD, hud.profl, pages("profile", 2), {ON_DEMAND}},
      {"Vip", HUD, hud.vip, pages("vip", 2), {ON_DEMAND}},
      {"Lobby", LOBBY, hud.lobby, pages("lobby", 1), {LIVE, OFFERS, ON_DEMAND}},
      {"LoaderLobby", LOBBY, hud.loaderLobby, pages("loader_mobile", 1)},
      {"LoaderZavi", "zavi", hud.loaderZavi, {Atf("loaderzavi")}},
  };
  for (const auto& row : rows) {
    add(row.key, row.folder, row.pack, row.items);
    if (!row.joined.empty()) join(row.key, row.joined);
  }
  // The rows list 13 files for "Commons", 4 for "Hud", 1 for "Lobby" and 5 for the three packs it
  // joins, which makes 23. The total is taken from the registered packs, so a new page needs no
  // change here.
  auto keysOfStart = getJoins("Lobby");
  keysOfStart.push_back("Lobby");
  std::ranges::copy(SYNC_ASSETS, std::back_inserter(keysOfStart));
  filesOfStart_ = getMobileAssets(keysOfStart).size();
  // Without this line, the store and some other screens would never open. They wait until the HUD's pictures
  // are marked as loaded.
  Screens::ME->HUD.isAsyncAssetComplete = true;
}

void MobAssetsManager::updatePercent() {
  // The cap holds the bar at 1 if more files arrive after the start. With 23 files, the first
  // gives 0.5 + 1/46, about 0.52, and the last gives 1.
  filesLoaded_ = std::min(filesLoaded_ + 1, filesOfStart_);
  HudSyncAssetLoadListener::ME->setPercent(0.5 + filesLoaded_ / 2. / filesOfStart_);
}

bool MobAssetsManager::checkLoader(const std::string& key) const {
  const auto& screens = *Screens::ME;
  // Loader screens and the lobby never wait, and nothing waits before the HUD has a component.
  bool loader = std::ranges::any_of(screens.LOADERS, [&](const auto* screen) { return screen->key == key; });
  return !loader && key != screens.LOBBY.id && screens.HUD.component();
}

std::string MobAssetsManager::resolvePrimaryScreenFilename(const PrimaryScreen& screen) {
  // Compares addresses, so only the HUD object held by `Screens` matches. A copy of it would
  // throw.
  if (&screen != &Screens::ME->HUD) throw MorveskError("screen not mapped: " + screen.toString());
  return "HudAssets";
}

HudSoundsAssets::HudSoundsAssets() {
  LoaderManager::ME->loadSounds("Hud", {File::install("sounds/zavi"), File::install("sounds/rooms")}, {});
}

}  // namespace varlo
