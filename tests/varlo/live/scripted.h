#pragma once

#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "engine/data/remote_props.h"
#include "engine/net/pinger.h"
#include "qorbin/statics.h"
#include "qorbin/time/time_utils.h"
#include "varlo/app.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/hud/live/feature_card.h"
#include "varlo/hud/live/feature_cards_container.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/server_object.h"

namespace varlo {

/// Tests the cards in the lobby with server messages that the test makes.
class LiveTest : public AppTest {
 protected:
  void reachLive() {
    reachLobby();
    await("the live poll", [] { return LiveController::ME->ready(); });
  }
  /// Stops the polls, because their answers would replace the messages of the test.
  static void endPolls() { Pinger::ME->PING_EVENT.removeAllListeners(); }
  static Ref<FeatureItem> item(Feature feature) { return FeatureItemsController::ME->getItem(feature); }

  /// Shows the live cards of the given features instead of the lobby. Waits until the cards are loaded.
  FeatureCardsContainer& lay(std::initializer_list<Feature> features) {
    if (column) column->dispose();
    FeatureItemsController::Items items;
    for (auto feature : features) items.push_back(item(feature));
    column = make<FeatureCardsContainer>([items] { return items; });
    column->draw();
    column->y(80);
    column->addQuadAt(0, 768, 1024, 0x6EC6F0);
    navigator()->addMain(column);
    pass(1.1 * static_cast<double>(features.size()) + 0.4);
    return *column;
  }
  /// Taps the first card at a point in the card's own coordinates.
  void tapCard(double x, double y) {
    pass(0.4);  // the cards may have just changed
    Point at = column->cards().front()->localToGlobal({x, y});
    tap(at.x, at.y);
    pass(1.0 / 60);
  }
  Ref<FeatureCardsContainer> column;

  // --- what a server might say

  static void hear(const Ref<Dto>& reply) { VarloContext::ME->engineDataHandler.dispatch(reply); }
  static void hearAtLogin(const Ref<Dto>& reply) { VarloContext::ME->loginDataHandler.dispatch(reply); }
  /// Returns a message with the given fields, as if it had come from the server. The fields must be in the
  /// order in which the message reads them.
  template <class T>
  static Ref<T> arrived(const Value::List& fields) {
    AmfOutput output;
    for (const auto& field : fields) {
      if (const auto* number = field.as<std::int32_t>()) {
        output.writeInt(*number);
      } else if (const auto* flag = field.as<bool>()) {
        output.writeBoolean(*flag);
      } else {
        output.writeObject(field);
      }
    }
    auto message = make<T>();
    AmfInput input(output.bytes());
    message->readExternal(input);
    return message;
  }
  static Ref<StatsMoney> sum(int cash, int coins) { return make<StatsMoney>(cash, coins); }
  static std::string inHours(double hours) {
    return std::to_string(DeviceClock::ME->now() + static_cast<std::int64_t>(hours * Statics::HOUR));
  }

  static void dailyProgress(int index, int count, bool collected = false) {
    const auto& mission =
        *DailyMissionController::ME->getMissions()->missions.at(static_cast<std::size_t>(index));
    auto points = make<DailyTaskPoints>();
    points->missionId = mission.id;
    points->count = count;
    points->accomplished = count >= mission.task->taskCount;
    points->collected = collected;
    hear(points);
  }
  static void promoProgress(std::initializer_list<int> counts, bool accomplished = false,
                            bool collected = false) {
    auto scores = make<PromoScores>();
    for (int count : counts) scores->scores.emplace_back(make<PromoScore>())->count = count;
    scores->promoId = PromoController::ME->promo()->id;
    scores->accomplished = accomplished;
    scores->collected = collected;
    hear(scores);
  }
  /// Replaces the current mission by a copy with other times, which count from now.
  template <class Mission>
  static void reschedule(const Ref<Mission>& held, int minutesToStart, int secondsToGo) {
    auto mission = make<Mission>(*held);
    mission->timestamp.reset();
    mission->started = minutesToStart <= 0;
    mission->openingMinutes = minutesToStart;
    mission->closingSeconds = secondsToGo;
    mission->closingMinutes = secondsToGo / 60;
    hear(mission);
  }
  static void marathonTeam(int number) {
    auto reply = make<MarathonTeamActionReply>();
    reply->team = make<MarathonTeam>();
    reply->team->team = number;
    reply->team->name = "The Sandpipers";
    reply->team->icon = 124;
    hear(reply);
  }
  /// Replaces the queue of tournaments by a copy whose first tournament is in the given phase.
  static void tourney(Tourney::Phase phase) {
    auto queue = make<TourneyQueue>(*TourneyController::ME->getQueue());
    auto head = queue->tourneys.front() = make<Tourney>(*queue->tourneys.front());
    head->phase = phase;
    head->millisToStartt = 100'000;
    head->millisToFinishh = 300'000;
    int index = 0;
    for (auto* post : {&head->p1, &head->p2, &head->p3}) {
      *post = make<TourneyPost>();
      (*post)->uinfo = JackpotFeeds::ME->feeds.front()->uinfo;
      (*post)->prize = sum(0, 1500 >> index);
      (*post)->index = index++;
    }
    hear(queue);
  }
  static void jar(int coins) { hearAtLogin(arrived<Zivovo>({coins, 600, 1})); }
  static void luckySpin(int seconds, bool purchased = false) {
    hearAtLogin(arrived<LuckySpin>({3, purchased, seconds}));
  }
  static void dealOfTheDay(int seconds) {
    auto& details = ProductSchedule::ME->featureDetails;
    details = arrived<ProductScheduleDetails>({details->id, seconds});
  }
  static void paymentBonus(int seconds) { hearAtLogin(arrived<PaymentBonus>({25, Value(), seconds})); }
  static void twoForOne(int seconds, int stock, bool hot = true) {
    auto id = Products::ME->getPurchaseItems(VarloProduct::COMBO).getFirst()->id();
    hearAtLogin(arrived<PaymentLimitedPromo>({1, id, 2, stock ? 60 : 0, seconds, 0, stock, hot}));
  }
  /// Announces rounds with special prizes in Velto, one of the bingo rooms. The first one starts in `hours`
  /// hours.
  static void prizeRounds(int hours) {
    auto feed = make<BingoFeed>();
    feed->bingoo = VeltoBingoo::ME;
    auto megas = make<MegaFeeds>();
    auto now = TimeUtils::calendarOf(RemoteProps::ME->props.asDate("RemoteNow"));
    for (int i = 0; i < 7; ++i) {
      int hour = now.hour + hours + 3 * i - PlayerInfo::ME->timezone;
      auto round =
          arrived<SpecialRound>({RoomFeed::VELTO_TOUCAN, now.weekday + 1, hour, sum(0, 2500 * (i + 1))});
      round->bingoFeed = feed.get();
      feed->specialRounds.push_back(round);
      megas->feeds.push_back(
          arrived<MegaFeed>({sent(feed->bingoo), "", inHours(hours + 14 * i), false, sum(40 * (i + 1), 0)}));
    }
    hear(feed);
    hear(megas);
  }
};

}  // namespace varlo
