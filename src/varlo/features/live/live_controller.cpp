/*
 * Starts the missions, then polls the server for news and passes the first complete answer on to
 * the features and the HUD. `initiate` registers the receivers and sends the first request, and
 * the pinger's ticks cause the later ones. Each `GameReports` replaces the one before, while only
 * the first `LiveReply` has an effect, as it makes the features ready.
 */
#include "varlo/features/live/live_controller.h"

#include <array>

#include "domain/context/context.h"
#include "domain/player/player_info.h"
#include "engine/net/pinger.h"
#include "mob/accounts.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/games/games.h"

namespace varlo {

namespace {

std::array<MissionKeeper*, 4> missionKeepers() {
  return {DailyMissionController::ME.get(), MarathonController::ME.get(), JamboreeController::ME.get(),
          PromoController::ME.get()};
}

}  // namespace

void LiveRequest::fields(Fields& f) {
  const auto* group = PlayerInfo::ME->groupLocale;
  std::string locale((group ? *group : Locale::en_US).code);
  std::vector<Ref<Gamee>> rooms{AmbloBingoo::ME, VeltoBingoo::ME,  TolvaniBingoo::ME, GrellanBingoo::ME,
                                YulboBingoo::ME, TrundaBingoo::ME, GlimraBingoo::ME};
  std::int32_t feedstamp = JackpotFeeds::ME ? JackpotFeeds::ME->feedstamp : 0;
  f.int32("count", count_);
  f.text("locale", locale);
  f.objects("rooms", rooms);
  f.int32("feedstamp", feedstamp);
}

void GameReports::fields(Fields& f) {
  f.pairs("reports", reports_, [&](Ref<Gamee>& game, Ref<GameReport>& report) {
    f.object("game", game);
    f.object("report", report);
    // Refuses a pair with a missing half, because `playersConnected` uses each report without a
    // test for null.
    if (!game || !report) throw MorveskError("half a report");
  });
}

std::int64_t GameReports::playersConnected() const {
  std::int64_t all = 0;
  for (const auto& [game, report] : reports_) all += report->playersConnected;
  return all;
}

void LiveController::initiate() {
  if (std::exchange(initiated_, true)) return;
  // The receivers must be in place before `request`, or an early answer would find none.
  VarloContext::ME->engineDataHandler.registerCommand<GameReports>(this, &LiveController::onReports)
      .registerCommand<LiveReply>(this, &LiveController::onReply);
  for (auto* keeper : missionKeepers()) keeper->initiate();
  request();
  Pinger::ME->listen({this, &LiveController::onPing});
}

void LiveController::request() {
  if (!mob::AccountServices::ME->welcomed()) throw MorveskError("a live request before the welcome");
  VarloContext::ME->ENGINE_INITIATED_SEMAPHORE.acquire(
      {this, [] { VarloContext::ME->engineDataSource->send(make<LiveRequest>(0)); }});
}

void LiveController::onPing(int tick) {
  // With 5 ticks per poll, ticks 5, 10 and 15 send a request and those between do not. A poll
  // skipped before the welcome does not raise the count.
  if (tick % TICKS_PER_POLL != 0 || !mob::AccountServices::ME->welcomed()) return;
  VarloContext::ME->engineDataSource->send(make<LiveRequest>(++liveRequestCount_));
}

void LiveController::checkRequest() {
  for (auto* keeper : missionKeepers()) keeper->checkRequest();
}

void LiveController::onReply(const Ref<LiveReply>&) {
  if (std::exchange(ready_, true)) return;
  // The items must exist before the HUD is told, since it may ask for its lists at once.
  FeatureItemsController::ME->initiate();
  hud<LiveServices>()->notifyLiveReady();
}

}  // namespace varlo
