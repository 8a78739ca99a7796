/*
 * Supplies what differs from room to room: the game, screens, assets, loading picture, view and
 * controller. The start-up and `SinglesRoomBuilder` reach these through the `SinglesProvider`
 * interface, so they need not know which room they open. Views and loading pictures are made new
 * on request, while the controller and the assets are shared singletons. The version depends on
 * the platform in `SinglesContext`, which must be set before `version()` is called. The balance
 * class at the end books money and then triggers the update that reports it.
 */
#include "varlo/singles/provider.h"

#include "domain/context/context.h"
#include "domain/money/xp_listener.h"
#include "domain/texts/locale_manager.h"
#include "engine/data/protocol.h"
#include "mob/loaders/mobile_assets.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"
#include "varlo/assets/common_assets.h"
#include "varlo/features/bingo/engine_ping_controller.h"
#include "varlo/features/bingo/last_jackpots.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/games/control_info.h"
#include "varlo/games/games.h"
#include "varlo/navigation/screens.h"
#include "varlo/shell/rollback_command.h"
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
  // `SinglesRoomBuilder::build` comes through here for the first room and again for a rebuilt one,
  // so `startupMode` is set afresh before `preConnect()`.
  controller().startupMode = true;
  controller().preConnect();
}

Ref<View> ZaviSinglesProvider::createView() const { return make<zavi::ZaviView>(); }
VarloController& ZaviSinglesProvider::controller() const { return *zavi::ZaviController::ME; }

std::string ZaviSinglesProvider::getVersion(const Platform& platform) const {
  // Platforms are compared by address. Pass one of the shared `Platform` objects; a copy with the
  // same id would match nothing and end in the exception.
  if (&platform == &Platform::Android) return "21.03";
  if (&platform == &Platform::IOS) return "21.01";
  if (&platform == &Platform::Amazon || &platform == &Platform::Facebook) return "20.01";
  throw MorveskError("no version for " + std::string(platform.id()));
}

// --- a bingo room

void BingoSinglesProvider::initController() {
  auto& context = *VarloContext::ME;
  for (auto* channel : {&context.chatDataHandler, &context.engineDataHandler}) {
    channel->registerCommand<Ack>().registerCommand<ErrorDto>();
    channel->registerCommand<Rollback>(&*RollbackCommand::ME, &RollbackCommand::execute);
  }
  context.engineDataHandler.registerCommand<BingoFeed>(&*BingoFeedCommand::ME, &BingoFeedCommand::execute)
      .registerCommand<VarloControlInfo>(&*ControlInfoCommand::ME, &ControlInfoCommand::execute)
      .registerCommand<EnginePing>(&*EnginePingController::ME, &EnginePingController::onPing)
      .registerCommand<MegaFeeds>()
      .registerCommand<bingo::VeltoLastJackpot>(&*VeltoLastJackpotController::ME,
                                                &VeltoLastJackpotController::execute)
      .registerCommand<bingo::BingoWinnerLastPrizes>();
  // A feed for which `defaultRoomFeed()` gives nothing is passed over, and the context keeps the
  // room feed it has.
  BingoFeedCommand::ME->BINGOFEED.listen({this, [](const Ref<BingoFeed>& feed) {
                                            if (auto room = feed->defaultRoomFeed())
                                              VarloContext::ME->roomFeed(room);
                                          }});
}

// --- what all rooms share

MorveskInitiator& VarloSinglesCommonProvider::initiator() const {
  VarloContext::ME.get();
  LocaleManager::ME.get();
  return *VarloInitiator::ME;
}

void VarloSinglesCommonProvider::initiateController() {
  MainStats::ME.use<VarloSinglesMainStats>();
  VarloContext::ME->loginDataHandler.registerCommand<VarloControlInfo>(ControlInfoCommand::ME.get(),
                                                                       &ControlInfoCommand::execute);
}

std::string VarloSinglesCommonProvider::version() const {
  return SinglesContext::ME->provider().getVersion(*SinglesContext::ME->platform);
}

// No listener for experience is attached; `add()` moves the level forward itself.
VarloSinglesMainStats::VarloSinglesMainStats() { xpListener = nullptr; }

void VarloSinglesMainStats::add(const StatsMoney& money, const StatsAction* action, int multiply,
                                bool immediately, bool) {
  // An amount of nothing is neither booked nor dispatched, even if `immediately` is true.
  if (money.nil()) return;
  // The copy leaves the caller's money unchanged when the action is replaced. Without an action
  // argument, the one already in the money is kept.
  StatsMoney booked = money;
  if (action) booked.action = action;
  book(booked.multiply(multiply));
  // An error while updating the level must not keep the balance update from being sent.
  if (booked.coinsEquivalent() < 0) {
    // Runs once per spending, whatever the multiplier: -5 coins with `multiply` 3 books -15 but
    // walks the experience a single time. Winnings skip it.
    guarded([] { SinglesLevelController::ME->walkXp(); });
  }
  dispatchUpdate(immediately);
}

}  // namespace varlo
