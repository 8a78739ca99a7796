/*
 * Plays the server to the four mission controllers and checks what they send, announce and pay.
 * The helpers build server replies, the fixture dispatches them along with game events, ticks and
 * passing time, and the tests compare the text of the requests that went out. Reading that text
 * empties it, so a comparison covers only what happened since the previous reading. Two plain
 * tests at the end check the ranking window and the mission pictures without a controller.
 */
#include "domain/varlo_statics.h"
#include "engine/net/pinger.h"
#include "support/model.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/chat/zuv_user.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/game_events.h"
#include "varlo/games/stats_actions.h"
#include "varlo/hud/missions/marathon/ranking_panel.h"
#include "varlo/hud/missions/mission_icon.h"

using namespace varlo;

namespace {

using Events = VarloGameEvents;

// An empty `param` lets the task count its event whatever value comes with it, while a filled one
// narrows it to a matching value.
template <class Task>
Ref<Task> task(int id, const char* event, const char* param = "") {
  auto made = make<Task>();
  made->taskId = id;
  made->task = event;
  made->taskParam = param;
  made->category = "Zavi";
  return made;
}

// The task id differs from the mission id on purpose: mission 1 has task 901, yet its kick reads
// `DailyMissionKick[1,1]`, so kicks go by mission. The prize is 100 coins times the id, which lets
// a total show who was paid: 300 can be missions 1 and 2.
Ref<DailyMission> daily(int id, const char* event, const char* param = "") {
  auto made = make<DailyMission>();
  made->id = id;
  made->closingSeconds = 90;
  made->task = task<DailyTask>(900 + id, event, param);
  made->money = make<StatsMoney>(0, 100 * id, &VarloStatsAction::MISSIONS_DAILY);
  return made;
}

Ref<DailyMissions> setOf(std::vector<Ref<DailyMission>> missions) {
  auto made = make<DailyMissions>();
  made->missions = std::move(missions);
  return made;
}

// `count` is the total the server has stored, not an increase.
Ref<DailyTaskPoints> progress(int mission, int count, bool accomplished = false, bool collected = false) {
  auto made = make<DailyTaskPoints>();
  made->missionId = mission;
  made->count = count;
  made->accomplished = accomplished;
  made->collected = collected;
  return made;
}

/// A mission that is running, or opens in `openingMinutes`. It lasts an hour.
template <class Kind>
Ref<Kind> scheduled(int id, int openingMinutes = -1) {
  // The default of -1 gives a mission that has started and closes in 59 minutes; -50 leaves 10
  // minutes, and 200 closes after 260.
  auto made = make<Kind>();
  made->id = id;
  made->started = openingMinutes < 0;
  made->openingMinutes = openingMinutes;
  made->closingMinutes = openingMinutes + 60;
  made->closingSeconds = made->closingMinutes * 60;
  return made;
}

Ref<Promo> promo(int id, int openingMinutes = -1) {
  auto made = scheduled<Promo>(id, openingMinutes);
  made->tasks = {task<PromoTask>(41, "ZAVI_EXTRA")};
  made->prize = make<StatsMoney>(0, 1000 * id, &VarloStatsAction::MISSIONS_PROMO);
  return made;
}

// Holds one score to match the one task that `promo` builds.
Ref<PromoScores> promoProgress(int id, int count, bool accomplished) {
  auto made = make<PromoScores>();
  made->promoId = id;
  made->accomplished = accomplished;
  made->scores = {make<PromoScore>()};
  made->scores[0]->count = count;
  return made;
}

// Members keep the order of `players`, so tests can pick them by index: {8, 7, 9} puts the player
// himself at 1.
template <class Kind>
Ref<Kind> team(int number, std::initializer_list<int> players) {
  auto made = make<Kind>();
  made->team = number;
  for (int pid : players) {
    auto user = make<UserInfo>();
    user->pid = pid;
    made->members.push_back(make<ZuvUser2>(user));
  }
  return made;
}

// A null team tells the controller that the player belongs to none.
Ref<MarathonTeamActionReply> inTeam(Ref<MarathonTeam> team) {
  auto made = make<MarathonTeamActionReply>();
  made->team = std::move(team);
  return made;
}

/// A ranking of team ids and scores. The best team comes first.
Ref<MarathonScores> ranking(std::initializer_list<std::pair<int, int>> lines) {
  auto made = make<MarathonScores>();
  for (auto [teamId, score] : lines) {
    auto& line = *made->points.emplace_back(make<MarathonPoints>());
    line.teamId = teamId;
    line.score = score;
    // The size is read after the line was added, so places start at 1. Nothing is sorted here; the
    // caller must list the scores in falling order.
    line.position = static_cast<int>(made->points.size());
  }
  return made;
}

/// Tests the controllers of daily missions, promos, marathons and jamborees. The test itself plays the
/// server. The player has the id 7.
class MissionsTest : public Model, public Object {
 protected:
  MissionsTest() {
    VarloContext::ME->engineDataSource = services.build.login;
    VarloGameEventsController::ME.get();
    stats().reset(make<Stats>(), {});
    // The controller references are declared below but are members, so they are already bound when
    // this body runs.
    MissionKeeper* const all[] = {&dailies, &marathons, &jamborees, &promos};
    for (auto* keeper : all) keeper->initiate();
  }

  // The handlers have finished when this returns; the tests rely on that by checking the effect on
  // the next line.
  static void hear(const Ref<Dto>& reply) { VarloContext::ME->engineDataHandler.dispatch(reply); }
  // The type of the reply is deduced from the member pointer. A field inherited from a base class
  // would therefore build the base, not the derived reply.
  template <class Confirmation>
  static void confirm(int Confirmation::*field, int id) {
    auto reply = make<Confirmation>();
    (*reply).*field = id;
    hear(reply);
  }
  static void hudIsUp() { VarloContext::ME->HUD_SEMAPHORE.release(); }
  std::string sent() { return login().take(); }

  /// Lets `ticks` ticks pass. Returns the numbers of those ticks on which the game sends the given request.
  std::vector<int> ticksOf(const std::string& request, int ticks) {
    std::vector<int> found;
    for (int tick = 0; tick < ticks; ++tick) {
      // Drops what earlier steps or ticks have sent, so a hit belongs to this tick alone. Unread
      // requests from before the call are lost, and numbering starts at 0 again on each call.
      sent();
      Pinger::ME->PING_EVENT.dispatch(tick);
      if (sent().find(request) != std::string::npos) found.push_back(tick);
    }
    return found;
  }

  DailyMissionController& dailies = *DailyMissionController::ME;
  MarathonController& marathons = *MarathonController::ME;
  JamboreeController& jamborees = *JamboreeController::ME;
  PromoController& promos = *PromoController::ME;
};

using Ticks = std::vector<int>;

}  // namespace

TEST_F(MissionsTest, CountdownsRunFromTheMomentOfReading) {
  auto soon = scheduled<Marathon>(1, 200);
  auto over = scheduled<Marathon>(2, -50);
  EXPECT_TRUE(soon->programmed() && !soon->imminent());
  EXPECT_TRUE(over->running());
  // `soon` now has 179 minutes to go, and `over`, which had 10 left, ended 11 minutes ago.
  clock().pass(21 * 60);
  EXPECT_TRUE(soon->imminent());
  EXPECT_TRUE(over->expired() && over->recentlyExpired());
  // 70 minutes and a second have passed in all, so `over` ended just over an hour ago.
  clock().pass(49 * 60 + 1);
  EXPECT_FALSE(over->recentlyExpired());
  // The start of `soon` is now 10 minutes past. The countdown goes negative, but `running` follows
  // the `started` flag, which only the server sets.
  clock().pass(140 * 60);
  EXPECT_LT(soon->secondsToStart(), 0);
  EXPECT_FALSE(soon->running()) << "only a newer copy has started";
}

TEST_F(MissionsTest, EventsKickTheTasksThatWaitForThem) {
  auto forVips = daily(4, "ZAVI_KART_WIN"), tooNew = daily(5, "ZAVI_KART_WIN");
  forVips->vip = true;
  tooNew->task->vtag = 22;
  hear(setOf({daily(1, "ZAVI_PATTERN", "FULL"), daily(2, "ZAVI_PATTERN"), daily(3, "ZAVI_PAYOUT", "100"),
              forVips, tooNew, daily(6, "NO_SUCH_EVENT")}));
  // One unknown event costs one error and does not keep the other missions of the set from being
  // wired.
  EXPECT_EQ(log.errors,
            std::vector<std::string>{"@MissionKickProcessor cannot map game event:NO_SUCH_EVENT"});

  Events::ZAVI_PATTERN.dispatch("FULL");
  EXPECT_EQ(sent(), "DailyMissionKick[1,1] DailyMissionKick[2,1]");
  Events::ZAVI_PATTERN.dispatch("LINE");
  // A payout of 250 does not match the parameter "100". The payout of 100 does, and it counts as
  // 100 rather than 1.
  Events::ZAVI_PAYOUT.dispatch(250);
  Events::ZAVI_PAYOUT.dispatch(100);
  Events::ZAVI_KART_WIN.dispatch();
  EXPECT_EQ(sent(), "DailyMissionKick[2,1] DailyMissionKick[3,100]");

  VipStatus2::ME = make<VipStatus2>();
  // The set arrived before the player had a star, so the VIP condition is tested when the event
  // comes. Mission 5 stays silent because of its `vtag`.
  VipStatus2::ME->stars = 1;
  Events::ZAVI_KART_WIN.dispatch();
  EXPECT_EQ(sent(), "DailyMissionKick[4,1]");

  PlayerInfo::ME->blocked = true;
  Events::ZAVI_KART_WIN.dispatch();
  PlayerInfo::ME->blocked = false;
  // Exactly `closingSeconds` have passed, and zero seconds left already counts as expired.
  clock().pass(90);
  Events::ZAVI_KART_WIN.dispatch();
  EXPECT_EQ(sent(), "") << "blocked, then expired";
}

TEST_F(MissionsTest, EachAsksOnItsOwnTicks) {
  hudIsUp();
  EXPECT_EQ(ticksOf("DailyMissionsRequest", 8), Ticks{});
  // All three ask every 20 ticks while they know no mission, shifted by 0, 1 and 2 so that they
  // never share a tick.
  EXPECT_EQ(ticksOf("PromoRequest", 43), (Ticks{0, 20, 40}));
  EXPECT_EQ(ticksOf("JamboreeRequest", 43), (Ticks{1, 21, 41}));
  EXPECT_EQ(ticksOf("MarathonRequest", 43), (Ticks{2, 22, 42}));

  hear(setOf({}));
  EXPECT_EQ(ticksOf("DailyMissionsRequest", 2), (Ticks{0, 1})) << "an empty set has expired";
  hear(promo(1, 600));
  // A known promo adds the multiples of 12 to those of 20. At 100 minutes before the start, the
  // step shrinks to 4.
  EXPECT_EQ(ticksOf("PromoRequest", 37), (Ticks{0, 12, 20, 24, 36}));
  hear(promo(1, 100));
  EXPECT_EQ(ticksOf("PromoRequest", 9), (Ticks{0, 4, 8}));

  hear(scheduled<Marathon>(1));
  // Taken together, the two expectations are a request every 4 ticks from tick 2: 2, 6, 10, 14.
  // Every third one, 2 and 14, carries false.
  EXPECT_EQ(ticksOf("MarathonRequest[en_US,false]", 16), (Ticks{2, 14}));
  EXPECT_EQ(ticksOf("MarathonRequest[en_US,true]", 16), (Ticks{6, 10}));
  hear(inTeam(team<MarathonTeam>(1, {7})));
  hear(scheduled<Marathon>(2, 30));
  EXPECT_EQ(ticksOf("MarathonRequest[en_US,false]", 11), (Ticks{2, 6, 10}));
}

TEST_F(MissionsTest, ProgressIsNewsOnlyWhenPlayHasBroughtIt) {
  std::string heard;
  dailies.MISSION_UPDATE_EVENT.listen({this, [&](const Ref<DailyMission>& mission, bool kicked) {
                                         heard += std::to_string(mission->id) + (kicked ? "! " : " ");
                                       }});
  auto first = daily(1, "ZAVI_EXTRA");
  hear(setOf({first, daily(2, "ZAVI_EXTRA")}));
  hear(progress(1, 3));
  Events::ZAVI_EXTRA.dispatch();
  Events::ZAVI_EXTRA.dispatch();
  // Both missions were kicked twice. The 5 and the first 1 are news, marked "!". The 4 is below
  // the known 5 and is dropped, the second 1 brings no gain and gets no mark, and the unknown
  // mission 99 is ignored without an error.
  for (const auto& answer :
       {progress(1, 5, true), progress(2, 1), progress(1, 4), progress(2, 1), progress(99, 1)}) {
    hear(answer);
  }
  EXPECT_EQ(heard, "1 1! 2! 2 ");
  EXPECT_TRUE(dailies.points(*first).accomplished) << "an overtaken answer takes nothing back";
  EXPECT_TRUE(log.errors.empty());
}

TEST_F(MissionsTest, ProgressWhoseReportWasLostIsReportedAgain) {
  hear(setOf({daily(1, "ZAVI_EXTRA")}));
  hear(progress(1, 3));
  Events::ZAVI_EXTRA.dispatch();
  auto kick = login().last<DailyMissionKick>();
  sent();
  hear(progress(1, 3));
  EXPECT_EQ(sent(), "") << "it is still under way";
  kick->failed();
  EXPECT_EQ(ticksOf("DailyMissionsRequest", 1), Ticks{0}) << "he may do nothing more for this mission";
  // The server still has 3, so the failed kick never arrived and must go out again.
  hear(progress(1, 3));
  kick = login().last<DailyMissionKick>();
  ASSERT_EQ(sent(), "DailyMissionKick[1,1]");
  kick->failed();
  // 3 plus the kick of 1 makes 4, so the server did count it. Another report would count the same
  // play twice.
  hear(progress(1, 4));
  EXPECT_EQ(sent(), "") << "only the answer was lost";

  hear(promo(1));
  promos.kick(*promos.promo()->tasks[0], 2);
  login().last<PromoKick>()->failed();
  sent();
  // A count of 0 shows that nothing arrived, so the whole amount of 2 is repeated, under the task
  // id 41.
  hear(promoProgress(1, 0, false));
  EXPECT_EQ(sent(), "PromoKick[41,2]");
}

TEST_F(MissionsTest, ADailyPrizeIsBookedOnceWhateverTheOrder) {
  auto first = daily(1, "ZAVI_EXTRA"), second = daily(2, "ZAVI_EXTRA"), third = daily(3, "ZAVI_EXTRA");
  hear(setOf({first, second, third}));
  EXPECT_THROW(dailies.collect(first), Error);
  for (int id : {1, 2, 3}) hear(progress(id, 5, true));

  EXPECT_TRUE(dailies.collect(first));
  // Asking again while the first request is under way is allowed and returns true. Once the prize
  // is booked, the same call throws.
  EXPECT_TRUE(dailies.collect(first));
  confirm(&DailyMissionCollected::missionId, 1);
  confirm(&DailyMissionCollected::missionId, 1);
  // A late answer that still says "not collected" must not reopen the prize.
  hear(progress(1, 5, true, false));
  EXPECT_EQ(stats().coins(), 100);
  EXPECT_THROW(dailies.collect(first), Error);

  EXPECT_TRUE(dailies.collect(second));
  clock().pass(90);
  // An expired mission is refused with false, not with an error, since the player may simply have
  // been too slow.
  EXPECT_FALSE(dailies.collect(third));
  hear(setOf({daily(4, "ZAVI_EXTRA")}));
  confirm(&DailyMissionCollected::missionId, 2);
  EXPECT_EQ(stats().coins(), 300) << "the day has changed under the collect";
  EXPECT_EQ(hud.shown.coins, 300);
}

TEST_F(MissionsTest, APromosPrizeIsItsOwnAndSurvivesALostRequest) {
  hear(promo(1));
  hear(promoProgress(1, 9, true));
  promos.collect(promos.promo());
  // Unlike a daily mission, a promo throws on a second collect under way; the failure below lifts
  // that lock.
  EXPECT_THROW(promos.collect(promos.promo()), Error);
  login().last<PromoCollect>()->failed();
  promos.collect(promos.promo());

  hear(promo(2));
  // This progress names promo 1, so it must not make promo 2 look accomplished.
  hear(promoProgress(1, 9, true));
  EXPECT_FALSE(promos.collecting() || promos.accomplished());
  // Promo 1 is gone from view, but its prize of 1000 is still owed, and a repeated confirmation
  // adds nothing.
  confirm(&PromoCollected::promoId, 1);
  confirm(&PromoCollected::promoId, 1);
  EXPECT_EQ(stats().coins(), 1000);
  EXPECT_FALSE(promos.collected());

  hear(promoProgress(2, 9, true));
  promos.collect(promos.promo());
  confirm(&PromoCollected::promoId, 2);
  // Hearing the same promo again keeps it collected; the total stays at 1000 + 2000.
  hear(promo(2));
  hear(promoProgress(2, 9, true));
  EXPECT_EQ(stats().coins(), 3000);
  EXPECT_THROW(promos.collect(promos.promo()), Error);
}

TEST_F(MissionsTest, TheMarathonWaitsForTheHudAndFollowsThePlayersTeam) {
  Standing last;
  marathons.MARATHON_UPDATE_EVENT.listen(
      {this, [&](const Ref<Marathon>&, const Standing& now) { last = now; }});
  auto numbers = [&] {
    return std::vector{last.previousPosition, last.currentPosition, last.previousScore, last.currentScore};
  };
  auto marathon = scheduled<Marathon>(1);
  auto mine = team<MarathonTeam>(5, {8, 7, 9});
  marathon->tasks = {task<MarathonTask>(31, "ZAVI_EXTRA")};
  marathon->teams = {mine};
  hear(marathon);
  hear(inTeam(mine));
  hear(ranking({{1, 90}, {2, 50}, {5, 40}}));
  EXPECT_FALSE(marathons.running());
  hudIsUp();
  // The replies heard earlier take effect on the release. -1 stands for no previous position, and
  // team 5 is third with 40.
  EXPECT_EQ(numbers(), (std::vector{-1, 3, 0, 40}));
  hear(ranking({{1, 90}, {5, 55}, {2, 50}}));
  EXPECT_EQ(numbers(), (std::vector{3, 2, 40, 55}));

  auto stranger = team<Team>(0, {20})->members[0];
  EXPECT_THROW(marathons.remove(mine->members[2]), Error) << "another is the administrator";
  EXPECT_THROW(marathons.invite(mine->members[1]), Error) << "himself";
  // Three members and one invitee fill the four places, so open invitations count too.
  mine->invitees = {stranger};
  EXPECT_THROW(marathons.invite(stranger), Error) << "a fifth";
  Events::ZAVI_EXTRA.dispatch();
  marathons.quit();
  hear(inTeam(nullptr));
  Events::ZAVI_EXTRA.dispatch();
  // The refused calls left no request, and the event after quitting brought no second kick.
  EXPECT_EQ(sent(), "MarathonKick[31,1] MarathonTeamAction[en_US,8,0,null,0,null]");
}

TEST_F(MissionsTest, AJamboreesTeamEndsWithIt) {
  auto jamboree = [](int id, std::initializer_list<int> players) {
    auto made = scheduled<Jamboree>(id);
    made->tasks = {task<JamboreeTask>(51, "ZAVI_EXTRA")};
    made->teams = {team<JamboreeTeam>(1, {3}), team<JamboreeTeam>(2, players)};
    return made;
  };
  hear(jamboree(1, {4, 7}));
  // This newer copy no longer lists player 7, yet within the same jamboree he keeps his team:
  // joining throws and the event still kicks.
  hear(jamboree(1, {4}));
  EXPECT_THROW(jamborees.join(), Error);
  Events::ZAVI_EXTRA.dispatch();
  // A new id ends the membership, so the next event sends nothing and joining is possible.
  hear(jamboree(2, {4}));
  Events::ZAVI_EXTRA.dispatch();
  jamborees.join();
  EXPECT_EQ(sent(), "JamboreeKick[51,1,1] JamboreeJoinRequest[en_US]");
  confirm(&JamboreeJoin::team, 2);
  EXPECT_TRUE(jamborees.engaged());
}

TEST_F(MissionsTest, AnotherAccountInheritsNothing) {
  hudIsUp();
  auto mission = daily(1, "ZAVI_EXTRA");
  hear(setOf({mission}));
  hear(progress(1, 5, true));
  dailies.collect(mission);
  confirm(&DailyMissionCollected::missionId, 1);
  hear(inTeam(team<MarathonTeam>(5, {7})));
  varlo::CredentialServices::ME->REPLACE.dispatch();
  EXPECT_NE(sent().find("DailyMissionsRequest"), std::string::npos);
  EXPECT_FALSE(marathons.myTeam());
  hear(setOf({mission}));
  // Within one account a count of 2 after 5 would be dropped as overtaken. It is accepted here
  // because the old progress was forgotten.
  hear(progress(1, 2));
  EXPECT_EQ(dailies.points(*mission).count, 2);
  EXPECT_FALSE(dailies.points(*mission).collected);
}

TEST_F(MissionsTest, ANewSessionAsksForWhatHasChangedElsewhere) {
  hudIsUp();
  // Clears what the HUD release has sent, so that the requests found below come from the new
  // session.
  sent();
  varlo::CredentialServices::ME->NEW_SESSION.dispatch();
  auto asked = sent();
  for (const char* request :
       {"DailyMissionsRequest", "MarathonTeamAction", "JamboreeRequest", "PromoRequest"})
    EXPECT_NE(asked.find(request), std::string::npos) << request;
}

// The lower rows start at place 4 at the earliest, and no later than where eight places remain: 33
// of 40, or 4 of 11. In between they start three places ahead of the team, so 20 gives 17. A
// position of -1 shows the start.
TEST(MarathonRanking, KeepsThePlayersTeamInSight) {
  struct {
    int teams, position, firstPlace;
  } const cases[] = {{5, 3, 4},    {40, -1, 4},  {40, 10, 4}, {40, 20, 17},
                     {40, 33, 33}, {40, 40, 33}, {11, 11, 4}};
  for (auto [teams, position, firstPlace] : cases) {
    // `firstLowerRow` counts from 0, places from 1.
    EXPECT_EQ(MarathonsFullComp::firstLowerRow(teams, position) + 1, firstPlace)
        << position << " of " << teams;
  }
}

// A pattern has its own picture only with a parameter, whatever the category; without one, "Zavi"
// falls back to its lettering. An unknown event in the general category ends at the default
// picture.
TEST(MissionIcon, ShowsThePatternTheDeedOrTheGame) {
  EXPECT_EQ(MissionIcon::pictureOf("general", "ZAVI_PATTERN", "FULL"), "zavi_pattern_full_sk");
  EXPECT_EQ(MissionIcon::pictureOf("Zavi", "ZAVI_PATTERN", ""), "lettering_zavi_sk");
  EXPECT_EQ(MissionIcon::pictureOf("GENERAL", "MOB_ONLY_RATING", ""), "torneioicrate_sk");
  EXPECT_EQ(MissionIcon::pictureOf("zuv", "ZUV_MESSAGE", ""), "torneioiczuv_sk");
  EXPECT_EQ(MissionIcon::pictureOf("general", "UNHEARD_OF", ""), "selo_daily");
}
