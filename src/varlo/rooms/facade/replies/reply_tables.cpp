/*
 * Decides which function takes each reply on the login, chat and engine channels. `registerAll`
 * runs its body once: it sets up the classes and credentials, connects two controllers to
 * `LEAVING`, gives all three channels a common set and then adds the login and engine tables.
 * `route` ties one class of reply to one method, and `routeAll` sends several classes to the same
 * method. The owners are singletons reached through `ME`, so a reply changes the state that the
 * rest of the program reads.
 */
#include "varlo/rooms/facade/replies/reply_tables.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/features/server_features.h"
#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "domain/money/reverse_stats.h"
#include "domain/player/player_info.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "domain/texts/diction.h"
#include "engine/data/protocol.h"
#include "engine/data/remote_props.h"
#include "engine/data/reports.h"
#include "mob/fb/messages.h"
#include "mob/payments/products_manager.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/bingo/engine_ping_controller.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/features/bingo/last_jackpots.h"
#include "varlo/features/bingo/rounds.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/time_bonus.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/games/control_info.h"
#include "varlo/games/home_games.h"
#include "varlo/games/levels.h"
#include "varlo/shell/rollback_command.h"

namespace varlo {

namespace {

/// Registers the function that handles a reply: `route(login, &StatsCommand::execute)`. The type of the
/// function's argument tells which class of reply it handles.
template <class Owner, class Reply>
void route(DataHandler& channel, void (Owner::*command)(const Ref<Reply>&)) {
  // `Owner` and `Reply` are both deduced from the method pointer, so no class is named at the
  // call. To take another class of reply, change the method's parameter. A method with two
  // overloads that fit would not compile here.
  channel.registerCommand<Reply>(&*Owner::ME, command);
}

/// Registers one function for several classes of a server's replies. This is for two replies of the login
/// server: `routeAll<VipStatus2, VipUpgrade>(login, &VipController::execute)`.
template <class... Replies, class Owner>
void routeAll(DataHandler& channel, void (Owner::*command)(const Ref<Dto>&)) {
  // The lambdas copy `owner` and `command`, because they run long after this function has
  // returned. Each class in the list gets its own registration, from left to right, so five
  // classes make five. The method receives a plain `Dto` and must find out for itself which class
  // has arrived.
  auto* owner = &*Owner::ME;
  (channel.registerCommand<Replies>(owner, [=](const Ref<Replies>& reply) { (owner->*command)(reply); }),
   ...);
}

}  // namespace

void ReplyTables::registerAll() {
  // The flag is set before the work begins, so a second call returns here and adds no listener or
  // command again.
  if (std::exchange(registered_, true)) return;
  GameServices::ME->registerClasses();
  CredentialServices::ME->start();
  // these two report with each ping, and the next one may be another player's, or never come
  auto& leaving = CredentialServices::ME->LEAVING;
  leaving.listen({&*ZivovoController::ME, &ZivovoController::report});
  leaving.listen({&*GameLevelsController::ME, &GameLevelsController::report});
  auto& context = *VarloContext::ME;
  // The chat channel gets only this common set here, while login and engine get their own tables
  // below.
  for (auto* channel : {&context.loginDataHandler, &context.chatDataHandler, &context.engineDataHandler})
    registerCommon(*channel);
  registerLogin(context.loginDataHandler);
  registerEngine(context.engineDataHandler);
}

// Runs once for each of the three channels. `RollbackCommand` is a singleton, so a rollback
// reaches the same object whichever channel brings it.
void ReplyTables::registerCommon(DataHandler& channel) {
  channel.registerCommand<Ack>().registerCommand<Connected>().registerCommand<Reconnecting>();
  channel.registerCommand<ErrorDto>();
  route(channel, &RollbackCommand::execute);
}

// Each `route` line stands for one class of reply, which is visible only in the parameter of the
// method named there. Replies that come on another channel do not reach these methods through this
// table.
void ReplyTables::registerLogin(DataHandler& login) {
  // The player.
  login.registerCommand<PlayerInfo>().registerCommand<PlayerAddress>().registerCommand<LevelTable>();
  login.registerCommand<StatsUpdateReply>();
  route(login, &StatsCommand::execute);
  route(login, &IFlagsController::execute);
  route(login, &SFlagsController::execute);
  route(login, &GameLevelsController::execute);
  route(login, &ScreenSessionsController::execute);

  // Settings and texts.
  login.registerCommand<RemoteProps>().registerSilently<RemoteLogAck>();
  route(login, &ControlInfoCommand::execute);
  route(login, &DictionCommand::execute);

  // Messages and presents.
  route(login, &InboxxController::execute);
  route(login, &ReverseStatsListCommand::execute);
  route(login, &CrossOfferController::execute);
  route(login, &FanpageLikeController::execute);

  // The store.
  login.registerCommand<OpenCredits>();
  route(login, &MobProductsCommand::execute);
  route(login, &ProductsController::execute);
  // One controller can own several replies if each has its own method: `ProductController` takes
  // five here, and `LuckySpinController` takes two.
  route(login, &ProductController::storeUpdated);
  route(login, &ProductController::productSchedule);
  route(login, &ProductController::paymentBonus);
  route(login, &ProductController::paymentLimitedPromo);
  route(login, &ProductController::paymentLimitedPromoPayers);
  route(login, &LuckySpinController::luckySpin);
  route(login, &LuckySpinController::collectableItems);

  // Rewards.
  route(login, &DailyBonusManager::execute);
  route(login, &DailyBonusController::collect);
  route(login, &TimeBonusManager::execute);
  route(login, &TimeBonusManager::running);
  route(login, &DealSpinController::execute);
  route(login, &LastPurchasedDailyDealController::execute);
  route(login, &ZivovoController::execute);

  // VIP.
  routeAll<VipStatus2, VipCriteria, VipPackages, VipUpgrade, VipPackagePurchase>(login,
                                                                                 &VipController::execute);
}

// These replies are registered on the engine channel alone. The six tournament classes share one
// method, so a new one needs an entry in the list and a case for it in
// `TourneyController::execute`.
void ReplyTables::registerEngine(DataHandler& engine) {
  // Bingo rooms.
  engine.registerCommand<MegaFeeds>().registerCommand<JackpotFeeds>();
  route(engine, &BingoFeedCommand::execute);
  route(engine, &EnginePingController::onPing);
  engine.registerCommand<bingo::BingoWinnerLastPrizes>();
  route(engine, &VeltoLastJackpotController::execute);

  // Tournaments.
  routeAll<TourneyQueue, TourneyStatus, TourneyEnded, TourneyBoughtIn, TourneyWinners, TourneyStats>(
      engine, &TourneyController::execute);
}

}  // namespace varlo
