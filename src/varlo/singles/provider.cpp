#include "varlo/singles/provider.h"

#include "domain/context/context.h"
#include "domain/money/xp_listener.h"
#include "domain/texts/locale_manager.h"
#include "mob/loaders/mobile_assets.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "varlo/assets/common_assets.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/games/control_info.h"
#include "varlo/games/games.h"
#include "varlo/navigation/screens.h"
#include "varlo/singles/assets.h"
#include "varlo/singles/context.h"
#include "varlo/singles/loader_splash.h"
#include "varlo/zavi/common/assets.h"
#include "varlo/zavi/play/zavi_controller.h"
#include "varlo/zavi/play/zavi_view.h"

namespace varlo {

// --- the featured room

Ref<Gamee> ZaviSinglesProvider::game() const { return ZaviVBB::ME; }
PrimaryScreen& ZaviSinglesProvider::screen() const { return Screens::ME->ZAVI; }
PopupScreen& ZaviSinglesProvider::helpScreen() const { return Screens::ME->HELP_ZAVI; }

void ZaviSinglesProvider::wakeup() { zavi::ZaviController::wakeup(); }

Assets& ZaviSinglesProvider::assets() const { return *zavi::ZaviAssets::ME; }
CommonMobAssetsManager& ZaviSinglesProvider::assetsManager() const {
  return *MobZaviSinglesAssetsManager::ME;
}

void ZaviSinglesProvider::registerFonts() { VarloCommonAssets::ME->loadBitmapFonts(VarloCommonAssets::HUD); }

Ref<CommonLoaderSplash> ZaviSinglesProvider::createLoaderSplash(const std::string& contentsId) const {
  return make<SinglesZaviLoaderSplash>(contentsId);
}

void ZaviSinglesProvider::initController() {
  controller().startupMode = true;
  controller().preConnect();
}

Ref<View> ZaviSinglesProvider::createView() const { return make<zavi::ZaviView>(); }
VarloController& ZaviSinglesProvider::controller() const { return *zavi::ZaviController::ME; }

std::string ZaviSinglesProvider::getVersion(const Platform& platform) const {
  if (&platform == &Platform::Android) return "21.03";
  if (&platform == &Platform::IOS) return "21.01";
  if (&platform == &Platform::Amazon || &platform == &Platform::Facebook) return "20.01";
  throw MorveskError("no version for " + std::string(platform.id()));
}

// --- what all rooms share

void VarloSinglesCommonProvider::initiateController() {
  MainStats::ME.use<VarloSinglesMainStats>();
  VarloContext::ME->loginDataHandler.registerCommand<VarloControlInfo>(ControlInfoCommand::ME.get(),
                                                                       &ControlInfoCommand::execute);
}

std::string VarloSinglesCommonProvider::version() const {
  return SinglesContext::ME->provider().getVersion(*SinglesContext::ME->platform);
}

VarloSinglesMainStats::VarloSinglesMainStats() { xpListener = nullptr; }

void VarloSinglesMainStats::add(const StatsMoney& money, const StatsAction* action, int multiply,
                                bool immediately, bool) {
  if (money.nil()) return;
  StatsMoney booked = money;
  if (action) booked.action = action;
  book(booked.multiply(multiply));
  // what goes wrong in showing the level is no reason to keep the money from the server
  if (booked.coinsEquivalent() < 0) {
    guarded([] { SinglesLevelController::ME->walkXp(); });
  }
  dispatchUpdate(immediately);
}

}  // namespace varlo
