/*
 * Plays the app against a host inside the test, and checks that missions, promos, marathons and
 * jamborees count what the player does and pay each prize once. Progress comes from scripted
 * rounds, from dispatched game events or from messages of a Person, who stands for another player
 * or for the player's other device. Prizes are collected on the live cards, or later in a popup,
 * and are then compared with the books. onHost() reaches into the host, and its faults lose, delay
 * or repeat messages. Skipping time brings the next day's missions, so ids and prizes of the old
 * ones are saved first.
 */
#include "varlo/app.h"

#include <array>
#include <cmath>

#include "domain/context/platform_services.h"
#include "engine/data/remote_props.h"
#include "host/features/chats.h"
#include "host/features/vip.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/input_context.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/live/cards/daily_mission_card.h"
#include "varlo/hud/live/cards/promo_card.h"
#include "varlo/hud/missions/marathon/marathon_screen.h"
#include "varlo/hud/missions/marathon/ranking_rows.h"
#include "varlo/hud/missions/marathon/task_column.h"
#include "varlo/hud/missions/mission_notifications.h"
#include "varlo/person.h"

using namespace varlo;
using zavi::Pattern;
using zavi::Script;

namespace {

/// The host offers a jamboree on the first day. On the second day it pays 100 coins for winning eight lines,
/// and 1000 coins for completing a promo.
class MissionsInTheApp : public AppTest {
 protected:
  static DailyMissionController& dailies() { return *DailyMissionController::ME; }
  static MarathonController& marathons() { return *MarathonController::ME; }
  // Looks the mission up at each call, so after midnight it returns the one of the new day. Keep
  // the id, not a second call, to compare two days.
  static Ref<DailyMission> firstDaily() { return dailies().getMissions()->missions.at(0); }

  void choose(const std::string& name) {
    AppTest::choose(name);
    settle();
  }
  void awaitMissions() {
    await("the missions", [] { return dailies().engaged() && marathons().scores(); });
  }
  // For an event that counts one by one, `times` is the progress. An event that takes its count as
  // the argument is dispatched once instead, as `finish` does in the promo test.
  void happen(GameEvent& event, int times, const Value& argument = {}) {
    for (int i = 0; i < times; ++i) event.dispatch(argument);
    settle();
  }
  /// Plays a round that wins a line on each of the first `cards` cards.
  void playLines(int cards) {
    Script script;
    // The second argument grows with the card, 6, 12, 18 and 24 for four cards, so that the lines
    // are not all won at the same moment.
    for (int card = 0; card < cards; ++card) script.win(Pattern::LINE_1, 6 * (card + 1), card);
    closeScreens();
    play(script);
  }

  /// Opens the page with the live cards, scrolls to the card of type `Card`, and returns it.
  template <class Card>
  Card& openCard() {
    closeScreens();
    choose("menu");
    choose("live");
    await("the card", [] { return find<Card>(); });
    pass(2);
    // Each swipe moves the page up by at most 300, until the middle of the card is at 800 or
    // higher. The card is searched again each time because its position changes, and the limit of
    // eight swipes ends the loop if it never gets there.
    for (int left = 8; left > 0 && middleOf(*find<Card>()).y > 800; --left) swipe({384, 800}, {384, 500});
    return *find<Card>();
  }
  // Several cards can show the same word at once, so only a text inside the given card counts.
  // Returns null when the card has nothing to collect, which the tests use as a sign that the
  // prize is gone.
  static TextField* collectButton(Component& card) {
    auto found = findAll<TextField>(
        [&](TextField& text) { return card.contains(&text) && text.text() == Dictio::upper("collect"); });
    return found.empty() ? nullptr : found.front();
  }

  void openMarathon() {
    awaitChat();
    closeScreens();
    for (const char* button : {"menu", "More", "marathon"}) choose(button);
    // A failed ASSERT leaves only this helper, not the test that called it.
    ASSERT_TRUE(opens(Screens::ME->MARATHON));
  }
  void makeVip(Person& person) {
    // The stars are given directly on the host. The request that follows is sent in the person's
    // own name, so `person` needs a valid id and session by then.
    onHost([&](host::Backend& backend) { backend.the<host::Vips>().addStars(person.id, 10); });
    person.send("vipur");
  }
  /// Gives the player a profile and the first VIP level.
  void comeAsVip() {
    takeProfile();
    // This Person borrows the id and the session of the app, so the host takes its request for one
    // from the player himself and no second session is opened.
    Person self(local);
    self.id = player();
    self.session = PlayerInfo::ME->sessionId;
    makeVip(self);
  }
  void befriend(const Person& other) {
    onHost([&](host::Backend& backend) {
      backend.the<host::Chats>().openGroup("", 0, {player(), other.id});
    });
  }
  // Sends one team action and returns the host's answer, whose "wmtar" tells whether it succeeded.
  // Name and icon go along with every action, so each team founded through here is called "Gulls".
  // `member` is the user whom an invitation or its withdrawal is about.
  static Person::Answer act(Person& person, int action, int team = 0, const Value& member = {}) {
    return person.send(
        "wmta", {{"action", action}, {"team", team}, {"name", "Gulls"}, {"icon", 125}, {"member", member}});
  }
  static Value userOf(Person& sender, int id) {
    return sender.make("z2", {{"uinfo", sender.make("u", {{"pid", id}})}});
  }
  static Ref<Dto> inPortuguese() {
    auto write = make<RemotePropsWrite>();
    write->withProp("TranslationLocale", "pt_BR");
    return write;
  }
  /// Waits for the popup that shows a late prize with the text `words`, and collects the prize. Returns its
  /// coins.
  int collectLatePrize(const std::string& words) {
    // The condition includes the words because several prizes can wait, and their popups come one
    // after another.
    await(
        "the prize", [&] { return Screens::ME->REVERSE_STATS.showing() && shows(words); }, 120);
    pass(1);
    int before = coins();
    picture("app_missions_late_prize");
    tapText(Dictio::get("collect"));
    pass(6);
    return coins() - before;
  }
};

}  // namespace

TEST_F(MissionsInTheApp, RoundsFillADailyMissionWhosePrizeIsPaidOnce) {
  skip(DAY);
  enterRoom(zavi::HammerBonus);
  awaitMissions();
  playLines(4);
  // when the host's answers are late, the banner skips some lines
  ASSERT_TRUE(playUntil([] {
    return std::ranges::any_of(std::array{"1/8", "2/8", "3/8", "4/8"},
                               [](auto* text) { return shows(text); });
  }));
  pass(0.6);
  picture("app_missions_banner");
  ASSERT_TRUE(finishRound());
  playLines(4);
  // The second four lines bring the count from 4 to 8 of 8, and the banner changes from numbers to
  // the tick.
  ASSERT_TRUE(playUntil([] { return findPicture("missaofeita_sk"); }));
  pass(0.6);
  picture("app_missions_banner_done");
  ASSERT_TRUE(finishRound());
  pass(10);
  EXPECT_FALSE(MissionNotifications::ofHud()->isActive());

  auto& card = openCard<DailyMissionFeatureCard>();
  picture("app_missions_daily_card");
  int before = settledBooks().coins;
  // The answer to the first tap is lost, so the coins stay as they were and the button must remain
  // for another try. The second tap runs under Fault::TWICE. Over both attempts the books may grow
  // by 100 only once.
  local.server.faults.next(host::Fault::CUT);
  tapOn(*collectButton(card));
  pass(8);
  EXPECT_EQ(coins(), before) << "its answer got lost";
  local.server.faults.next(host::Fault::TWICE);
  ASSERT_TRUE(collectButton(card));
  tapOn(*collectButton(card));
  pass(8);
  EXPECT_FALSE(collectButton(card));
  EXPECT_EQ(settledBooks().coins, before + 100);

  restart();
  reachLobby();
  awaitMissions();
  // After the restart the app knows only what the host tells it, so this shows that the host has
  // kept the collection.
  EXPECT_TRUE(dailies().points(*firstDaily()).collected);
  int yesterday = firstDaily()->id;
  skip(DAY);
  await("the next day's", [&] { return firstDaily()->id != yesterday; });
  EXPECT_EQ(dailies().points(*firstDaily()).count, 0);
}

TEST_F(MissionsInTheApp, ARoundThatAnotherDeviceInterruptsCountsOnceInTheNextSession) {
  skip(DAY);
  comeAsVip();
  marathons().createTeam("Sharks", 136);
  settle();
  auto takeOver = [](host::Backend& backend) { backend.players.openSession(player()); };
  // `wins` is the total after each pass: 3, then 6. It also tells the passes apart: in the first
  // one the other device takes over before the round, in the second one after it has begun.
  for (int wins = 3; const char* moment : {"before the round", "while the balls fall"}) {
    SCOPED_TRACE(moment);
    enterRoom(zavi::HammerBonus);
    awaitMissions();
    closeScreens();
    auto before = settledBooks();
    if (wins == 3) onHost(takeOver);
    play(Script().win(Pattern::LINE_1, 10).win(Pattern::LINE_1, 15, 1).win(Pattern::FULL, 30, 2));
    // Keeps the round alive, because the engine drops it on reload and its payout is needed for
    // the last check.
    auto round = engine().round;
    if (wins > 3) {
      settle();
      onHost(takeOver);
    }
    ASSERT_TRUE(opens(Screens::ME->DUPLICATE_LOGIN, 60));
    pass(10);
    picture("app_missions_other_device");
    // The interrupted round may not have counted yet. Otherwise the wait below would prove nothing
    // about the next session.
    EXPECT_LT(dailies().points(*firstDaily()).count, wins);
    tapText(Dictio::get("Reload"));
    await("the lobby", [] { return !engine().round && inLobby(); });
    await("the mission", [&] { return dailies().points(*firstDaily()).count >= wins; });
    // Leaves time for a second report of the same round to arrive, so that the exact comparison
    // would notice it.
    pass(3);
    EXPECT_EQ(dailies().points(*firstDaily()).count, wins);
    marathons().requestScores();
    settle();
    // Each round is worth 590 points, so 590 * 3 / 3 = 590 are expected after the first and 590 *
    // 6 / 3 = 1180 after the second.
    EXPECT_EQ(marathons().myPoints()->score, 590 * wins / 3);
    EXPECT_EQ(settledBooks().coins, before.coins - 4 + round->payout());
    wins += 3;
  }
}

TEST_F(MissionsInTheApp, WhoComesBackFromAnotherDeviceHasEachPrizeOnce) {
  reachLobby();
  awaitMissions();
  auto& promos = *PromoController::ME;
  auto& faults = local.server.faults;
  faults.delay(60'000);
  // The player's other device: it has his id, and gets a fresh session in each case when it takes
  // over.
  Person there(local);
  there.id = player();
  bool promo = false;  // whether it is about the prize of the promo, or that of the first daily mission
  // The lambdas read `promo` by reference when they are called, so the same steps serve both kinds
  // of prize.
  auto prize = [&] { return promo ? promos.promo()->prize : firstDaily()->money; };
  auto collected = [&] { return promo ? promos.collected() : dailies().points(*firstDaily()).collected; };
  auto collect = [&] {
    if (promo) {
      promos.collect(promos.promo());
    } else {
      dailies().collect(firstDaily());
    }
  };
  // Does by hand what the app does in two steps: it asks for the prize, and then books the coins
  // with a stats update. Without the second message the prize would be confirmed but not booked.
  auto collectThere = [&] {
    if (promo) {
      there.send("wpc", {{"promoId", promos.promo()->id}});
    } else {
      there.send("wdmc", {{"missionId", firstDaily()->id}});
    }
    auto money = there.make("w", {{"action", prize()->action->id}, {"coins", prize()->coins}});
    there.send("su", {{"diffs", Value::List{there.make("s", {{"money", money}})}}, {"number", 1}});
  };
  auto loseAnswers = [&](const std::string& alias) {
    onHost([&](host::Backend& backend) {
      // Only the reply is changed, so the host has already handled the request when its answer
      // gets lost. The alias is captured by value because the hook outlives this call. A later
      // call replaces the hook.
      backend.server.gateway.edit([alias](const host::Request& request, host::Reply& reply) {
        if (request.message->alias() == alias) reply.status = "lost";
      });
    });
  };
  auto confirmed = [&] {
    collect();
    await("the confirmation", collected);
  };
  auto bookingUnanswered = [&] {
    loseAnswers("su");
    confirmed();
    pass(20);  // by now the app waits long before it sends the booking again
  };
  auto bookingWaits = [&] {
    faults.some(host::Fault::LATE, 1);
    // One unit of cash makes an earlier booking that hangs, without touching the coins that the
    // test counts. The faults end before the prize is collected, so only its booking has to wait.
    own(cash() + 1, coins());
    pass(0.2);
    faults.none();
    confirmed();
  };
  // Unlike the others, this one does not wait for the confirmation: both requests go out while
  // answers are late, and the other device takes over in between.
  auto confirmationLate = [&] {
    faults.some(host::Fault::LATE, 1);
    dailies().request();
    pass(0.2);
    collect();
    pass(0.2);
    faults.none();
  };
  struct {
    const char* moment;  ///< when the other device takes over
    std::function<void()> reach;
    bool collectsThere;
    bool paid;  ///< whether he has the prize when he comes back
  } const cases[] = {
      {"before the chips are booked", confirmed, false, false},
      {"before the chips are booked, and he collects there", confirmed, true, true},
      {"before he hears that they are booked", bookingUnanswered, false, true},
      {"while they wait for an earlier booking", bookingWaits, true, true},
      {"before he hears that he may have them", confirmationLate, true, true},
  };
  for (const auto& [moment, reach, collectsThere, paid] : cases) {
    // Each case needs a day of its own, because a prize that has been collected cannot be
    // collected again.
    int yesterday = promos.promo()->id;
    skip(DAY);
    await("the next day's", [&] { return promos.promo()->id > yesterday && firstDaily()->running(); });
    // Reports the full count of each task at once, so that both prizes are ready without playing.
    dailies().kick(*firstDaily(), firstDaily()->task->taskCount);
    for (const auto& task : promos.promo()->tasks) promos.kick(*task, task->taskCount);
    for (bool next : {false, true}) {
      promo = next;
      SCOPED_TRACE(std::string(moment) + (promo ? ": promo" : ": daily mission"));
      closeScreens();
      int before = settledBooks().coins;
      reach();
      there.session = onHost([](host::Backend& backend) { return backend.players.openSession(player()); });
      // No message is called "none", so this turns the loss of answers off. It has to happen
      // before the other device books, whose "su" would lose its answer too.
      loseAnswers("none");
      if (collectsThere) collectThere();
      // The app learns that its session is over only when it talks to the host, so this request
      // brings up the notice.
      promos.request();
      await("the notice", [] { return Screens::ME->DUPLICATE_LOGIN.showing(); });
      // `former` is stored when the lambda is made, before the restart. It turns true as soon as
      // another session id has replaced it.
      auto back = [former = PlayerInfo::ME->sessionId] { return PlayerInfo::ME->sessionId != former; };
      VarloContext::ME->platformServices()->killApp(true);
      if (runUntil(back, 0.5)) pass(0.5);
      faults.release();
      await("the new session", back, 10);
      settle();
      EXPECT_EQ(collected(), paid);
      // A prize that was never booked must come back as not collected, and is then collected
      // again. In all cases the sum is the same: the prize once, in the books as well as in the
      // app.
      if (!collected()) confirmed();
      EXPECT_EQ(settledBooks().coins, before + prize()->coins);
      EXPECT_EQ(coins(), before + prize()->coins);
    }
  }
}

TEST_F(MissionsInTheApp, APromoPaysOnItsCardOrElseTheNextDay) {
  skip(DAY);
  enterRoom(zavi::HammerBonus);
  awaitMissions();
  // Fills every task of the promo through the game events. A `multiple` event gets the whole count
  // as its argument in one dispatch, the others are dispatched once for each count.
  auto finish = [&] {
    for (const auto& task : PromoController::ME->promo()->tasks) {
      auto& event = *GameEvent::map(task->task);
      if (event.multiple()) {
        happen(event, 1, task->taskCount);
      } else {
        happen(event, task->taskCount, task->taskParam);
      }
    }
    ASSERT_TRUE(PromoController::ME->accomplished());
  };
  play(Script().win(Pattern::DOUBLE_LINE_12, 20));
  ASSERT_TRUE(finishRound());
  pass(10);
  happen(VarloGameEvents::ZAVI_PATTERN, 1, "DOUBLE_LINE");
  pass(0.6);
  // One double line comes from the round and one from the dispatched event, which makes 2 of 20.
  EXPECT_TRUE(shows("DOUBLE LINE") && shows("2/20")) << texts();
  picture("app_missions_banner_promo");
  pass(10);
  finish();
  pass(10);

  auto& card = openCard<PromoFeatureCard>();
  int before = settledBooks().coins;
  tapOn(*collectButton(card));
  pass(8);
  EXPECT_TRUE(PromoController::ME->collected());
  EXPECT_EQ(settledBooks().coins, before + 1000);

  int yesterday = PromoController::ME->promo()->id;
  skip(DAY);
  closeScreens();
  // Opening the page with the live cards requests the new promo.
  for (const char* button : {"menu", "live"}) choose(button);
  await(
      "the next day's", [&] { return PromoController::ME->promo()->id != yesterday; }, 5);
  finish();
  // Coins and name are saved now, because after the skipped day promo() returns another promo.
  int forgotten = PromoController::ME->promo()->prize->coins;
  auto name = Dictio::get(PromoController::ME->promo()->nameKey);
  skip(DAY);
  restart();
  comeIn();
  await("yesterday's prizes", [] { return Screens::ME->REVERSE_STATS.showing(); });
  pass(1);
  // Popups of daily missions may come before that of the promo. Each one must pay something, so
  // the loop cannot go on with a popup that stays open.
  while (shows(Dictio::get("dailymission")) && !shows(name)) {
    ASSERT_GT(collectLatePrize(Dictio::get("dailymission")), 0) << "the same play has filled these";
  }
  EXPECT_EQ(collectLatePrize(name), forgotten);
}

TEST_F(MissionsInTheApp, ATeamIsFoundedJoinedAndPaid) {
  reachLobby();
  openMarathon();
  picture("app_missions_marathon_locked");
  tapText(Dictio::get("matathonteamcreate"));
  EXPECT_FALSE(findNamed("teamName")) << "he has never been a VIP player";
  choose("back");

  Person bia(local, "Bia", 4), carl(local, "Carl", 3), plain(local, "Dora", 6);
  comeAsVip();
  for (auto* person : {&bia, &carl, &plain}) befriend(*person);
  makeVip(bia);
  makeVip(carl);
  act(carl, MarathonTeamAction::CREATE);
  // The app starts again so that it loads the VIP level, which was granted behind its back.
  restart();
  reachLobby();
  openMarathon();
  tapText(Dictio::get("matathonteamcreate"));
  type("  ");
  EXPECT_FALSE(shows("OK")) << "a name of blanks";
  for (int blanks = 2; blanks > 0; --blanks) key(8);
  type("Sharks");
  picture("app_missions_marathon_naming");
  tapText("OK");
  tapOn(*findAll<GroupIcon>([](auto& icon) { return icon.iconIndex == 16 && icon.enabled(); }).at(0));
  picture("app_missions_marathon_icons");
  local.server.faults.next(host::Fault::CUT);
  tapText(Dictio::get("CONFIRM"));
  settle();
  // The founding succeeded on the host although its answer was cut off, and the app has to find
  // that out by itself. The ASSERT guards the lines below, which use the team.
  ASSERT_TRUE(marathons().myTeam()) << "its answer got lost";
  EXPECT_EQ(marathons().myTeam()->icon, 136);
  auto teamChat = [] { return ZuvController::ME->chats()->getChat(marathons().myTeam()->chatId); };
  await("his own arrival in the team's chat", [&] { return teamChat() && !teamChat()->messages.empty(); });
  EXPECT_FALSE(teamChat()->messages.front()->shouldDispatchNotification()) << "that is no news to him";

  choose("add");
  EXPECT_TRUE(shows("JOINED Gulls"));
  EXPECT_FALSE(shows("Dora"));
  picture("app_missions_marathon_friends");
  tapNamed("search");
  // The search ignores case and keeps Bia, while Carl with his "JOINED Gulls" disappears.
  type("BI");
  EXPECT_FALSE(shows("JOINED Gulls"));
  auto invite = middleOf(*findText(Dictio::get("missioninvite")));
  swipe(invite, {invite.x - 80, invite.y});
  EXPECT_TRUE(marathons().myTeam()->invitees.empty()) << "a drag invites nobody";
  tapText(Dictio::get("missioninvite"));
  settle();
  EXPECT_TRUE(findPicture("picturewaiting"));
  picture("app_missions_marathon_invited");

  int number = marathons().myTeam()->team;
  EXPECT_FALSE(act(plain, MarathonTeamAction::ACCEPT, number)["wmtar"]["success"].toBoolean()) << "uninvited";
  EXPECT_TRUE(act(bia, MarathonTeamAction::ACCEPT, number)["wmtar"]["success"].toBoolean());
  // Bia is a member now, but she did not found the team and so may not send the player away.
  EXPECT_FALSE(
      act(bia, MarathonTeamAction::UNINVITE, number, userOf(bia, player()))["wmtar"]["success"].toBoolean());
  tapNamed("teamName");
  // Called without arguments, it leaves the old name unselected, so the "!" is added to "Sharks"
  // instead of replacing it.
  find<InputField>()->setSelection();
  type("!");
  tapText("OK");
  settle();
  EXPECT_EQ(marathons().myTeam()->name, "Sharks!");
  EXPECT_EQ(marathons().myTeam()->memberNames(), "Ana, Bia");

  tapOn<MarathonTaskComp>();
  await("the room", [] { return inRoom() && zavi::BonusSession::ME->active(); });
  zavi::standOn(zavi::HammerBonus);
  int line = marathons().marathon()->tasks[0]->taskId;
  playLines(1);
  ASSERT_TRUE(finishRound());
  pass(10);
  // With the player's own line this makes 1 + 12 = 13, shown as x13, and at 10 points each the 130
  // points of the banner.
  for (int i = 0; i < 12; ++i) bia.send("wmk", {{"id", line}, {"count", 1}});
  marathons().requestScores();
  settle();
  pass(0.6);
  EXPECT_TRUE(shows("130\nPOINTS")) << texts();
  picture("app_missions_banner_marathon");
  openMarathon();
  EXPECT_TRUE(shows("x13"));
  picture("app_missions_marathon");
  tapOn(*findAll<GroupIcon>([](auto& icon) {
           return icon.enabled() && dynamic_cast<RankingSlot*>(icon.parent());
         }).at(0));
  pass(1);
  picture("app_missions_team_chat");
  EXPECT_TRUE(Zuv::ME->isZuvVisible());
  back();
  EXPECT_FALSE(Zuv::ME->isZuvVisible()) << "back to the marathon, not to the list of chats";

  for (int i = 0; i < 10; ++i) bia.send("wmk", {{"id", line + 2}, {"count", 1}});
  closeScreens();
  skip(40 * MINUTE);
  EXPECT_EQ(collectLatePrize("Position 1 for team Sharks!"), 2000);
  // Every member of the winning team gets a prize of his own, which the host hands out with the
  // answer to a poll.
  EXPECT_TRUE(bia.send("pg").has("rsl"));
  EXPECT_FALSE(carl.send("pg").has("rsl")) << "his team has not played";
}

TEST_F(MissionsInTheApp, AnInvitationIsAcceptedAndTheTeamLeftAgain) {
  Person bia(local, "Bia", 4);
  comeAsVip();
  befriend(bia);
  makeVip(bia);
  act(bia, MarathonTeamAction::CREATE);
  act(bia, MarathonTeamAction::INVITE, 0, userOf(bia, player()));
  Person cid(local, "Cid", 5);
  befriend(cid);
  makeVip(cid);
  act(cid, MarathonTeamAction::CREATE);
  act(cid, MarathonTeamAction::INVITE, 0, userOf(cid, player()));
  // both players have lost their VIP level, but former VIP players may still join a team
  skip(31 * DAY + 40 * MINUTE);
  VarloContext::ME->loginDataSource->send(inPortuguese());
  settle();
  // the operator of the support chat plays like everybody else
  ASSERT_TRUE(local.obey("operator " + std::to_string(player())));
  restart();
  reachLobby();
  openMarathon();
  picture("app_missions_marathon_invites");
  EXPECT_FALSE(shows(Dictio::get("marathonCheckInvites"))) << "a press on it would close them";
  choose("back");
  marathons().request();
  settle();
  EXPECT_FALSE(findText(Dictio::get("Accept"))) << "they open once by themselves";
  EXPECT_TRUE(shows(Dictio::get("startsIn")));
  picture("app_missions_marathon_announced");
  tapText(Dictio::get("marathonCheckInvites"));
  // Bia withdraws her invitation while the list is open, so the app still offers it. The first
  // Accept must fail, and the second one leads into Cid's team.
  act(bia, MarathonTeamAction::UNINVITE, 0, userOf(bia, player()));
  for (bool stands : {false, true}) {
    tapText(Dictio::get("Accept"));
    answerDialog();
    settle();
    ASSERT_EQ(marathons().engaged(), stands) << "the first one that he accepts was withdrawn";
  }
  EXPECT_EQ(findAll<DisplayObject>([](auto& one) { return one.name() == "remove"; }).size(), 1u)
      << "only the administrator sends others away";

  skip(7 * MINUTE);
  await(
      "the start", [] { return shows(Dictio::get("willendin")); }, 5);
  picture("app_missions_marathon_member");
  tapText(Dictio::get("marathonLeaveTeam"));
  answerDialog();
  settle();
  EXPECT_FALSE(marathons().engaged());
  EXPECT_TRUE(shows(Dictio::get("matathonteamcreate")));
}

TEST_F(MissionsInTheApp, EachRunsFromItsFirstSecondsOnWhateverThePlayerLooksAt) {
  takeProfile();
  enterRoom();
  awaitMissions();
  auto secondsInto = [this](double unit) { return std::fmod(clock().wall / 1000., unit); };
  // Passes the rest of the time up to `second` within the current unit: 600 seconds into an hour,
  // a target of 3010 passes 2410. The target must still lie ahead. With `second` equal to `unit`
  // it stops where the next unit begins. settle() comes first because it may take time itself,
  // which the difference then includes.
  auto sleepUntil = [&](double second, double unit) {
    settle();
    clock().pass(second - secondsInto(unit));
  };

  sleepUntil(50 * MINUTE + 10, HOUR);
  await(
      "the next marathon", [] { return marathons().imminent(); }, 3);
  EXPECT_NEAR(marathons().marathon()->secondsToStart(), HOUR - secondsInto(HOUR), 1);
  sleepUntil(HOUR, HOUR);
  await(
      "its start", [] { return marathons().running(); }, 3);

  auto& promos = *PromoController::ME;
  for (int days = 0; days < 2; ++days) {
    int promo = promos.promo()->id, daily = firstDaily()->id;
    // The jamboree runs every other day, so on each of the two midnights its state has to flip.
    bool jamboree = JamboreeController::ME->running();
    sleepUntil(DAY, DAY);
    await(
        "the new day",
        [&] {
          return promos.promo()->id > promo && promos.running() && firstDaily()->id > daily &&
                 JamboreeController::ME->running() != jamboree;
        },
        3);
  }
}

TEST_F(MissionsInTheApp, TheNewestOfEachKindAndAllTicksWaitForTheBanner) {
  using Banner = MissionNotifications;
  reachLobby();
  auto banner = Banner::ofHud();
  // News that is accomplished shows as a tick. It is shown again further down to check that
  // repeating it has no effect.
  const Banner::News done{Banner::TYPE_DAILYMISSION_B, 5, 5, true, "SECOND", "Zavi"};
  banner->showNotification({Banner::TYPE_DAILYMISSION_A, 1, 5, false, "FIRST", "Zavi"});
  banner->showNotification({.type = Banner::TYPE_MARATHON, .value1 = 12, .value2 = 40});
  banner->showNotification(done);
  banner->showNotification({Banner::TYPE_DAILYMISSION_C, 3, 5, false, "THIRD", "Zavi"});
  banner->showNotification({.type = Banner::TYPE_MARATHON, .value1 = 11, .value2 = 50});
  pass(1);
  banner->showNotification({Banner::TYPE_DAILYMISSION_A, 2, 5, false, "FIRST", "Zavi"});
  // FIRST came up 3.3 seconds ago, but its update only 2.3 seconds ago. One more second is enough
  // for the next news, so without a new start it would be gone by now.
  pass(2.3);
  EXPECT_TRUE(shows("2/5")) << "its own kind starts the time anew";
  pass(1);
  // The later marathon news has replaced the earlier one, #12, while both were waiting.
  EXPECT_TRUE(shows("#11"));
  pass(2.5);
  EXPECT_TRUE(shows("SECOND"));
  banner->showNotification(done);
  pass(2);
  EXPECT_FALSE(banner->isActive()) << "a tick shows once, and one daily mission that counts up is enough";
  auto tomorrows = done;
  // Only the mission differs, which is enough to make this a new tick and not a repetition.
  tomorrows.mission = 1;
  banner->showNotification(tomorrows);
  EXPECT_TRUE(banner->isActive());
  pass(3);
  for (auto [count, accomplished] : {std::pair{150, true}, {7, false}})
    banner->showNotification({Banner::TYPE_PROMO, count, 150, accomplished, "LINES"});
  pass(1);
  EXPECT_TRUE(findPicture("missaofeita_sk")) << "the next task of the promo waits";
  pass(2.5);
  EXPECT_TRUE(shows("7/150"));
}

TEST_F(MissionsInTheApp, AnOverdueMarathonWithTooManyTasksShowsAndIsNotAskedForInALoop) {
  // Atomic, because the hook on the host counts while the test reads.
  std::atomic<int> asked = 0;
  reachLobby();
  Value::List tasks;
  for (const char* category : {"Zavi", "Zavi", "Zavi", "Zavi", "general", "vip", "km"}) {
    tasks.push_back(
        Person(local).make("wmt", {{"task", "ZAVI_FREE_EXTRA"}, {"category", category}, {"amount", 1500}}));
  }
  awaitChat();
  onHost([&](host::Backend& backend) {
    backend.server.gateway.edit([&](const host::Request& request, host::Reply& reply) {
      asked += request.message->alias() == "wmta";
      for (const auto& one : reply.objects) {
        auto& message = Person::of(one);
        if (message.alias() != "wm") continue;
        // The marathon never counts as started, however late it is, so the app has a reason to
        // keep asking.
        message["started"] = false;
        message["tasks"] = tasks;
      }
    });
  });
  openMarathon();
  EXPECT_EQ(findAll<MarathonTaskComp>().size(), 3u);
  // Seven tasks arrive, but the screen has room for five amounts. The surplus must not break the
  // layout.
  EXPECT_EQ(findAll<TextField>([](auto& text) { return text.text() == "1500"; }).size(), 5u);
  EXPECT_EQ(findAll<RankingSlot>().size(), 11u);
  picture("app_missions_marathon_columns");
  asked = 0;
  pass(31);
  EXPECT_NEAR(asked, 3, 1) << "after growing pauses, and perhaps by a poll";
  // Removes the hook, which refers to `asked` and `tasks` by reference and must not run once the
  // test has ended.
  onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
}

TEST_F(MissionsInTheApp, AJamboreePaysWhoHasPlayedInIt) {
  takeProfile();
  restart();
  enterRoom(zavi::HammerBonus);
  await("the jamboree", [] { return JamboreeController::ME->engaged(); });
  playLines(3);
  ASSERT_TRUE(finishRound());
  settle();
  auto mine = JamboreeController::ME->myPoints();
  // One line on each of three cards counts as 3 for the first task.
  EXPECT_EQ(mine->count(JamboreeController::ME->jamboree()->tasks[0]->taskId), 3);
  happen(VarloGameEvents::ZAVI_KART_WIN, 50);
  closeScreens();
  // Two hours later the jamboree is over, and its prize waits in the popup.
  skip(DAY / 12);
  EXPECT_EQ(collectLatePrize("Position 1 for team"), 600);
}
