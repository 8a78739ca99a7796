/*
 * Takes the app through tournaments that the local host runs in a fixed rhythm, from the queue to
 * the prize, also with lost answers, a changed clock and rounds left midway. A test moves the
 * clock with skipTo(), lets the app catch up with awaitPhase(), plays scripted rounds and compares
 * the points. myPoints() is what the app shows and pointsOnHost() what the database holds, and the
 * two may differ until a report has got through. That is why many checks come only after a pass of
 * 16, 31 or 45 seconds. The watcher's counts and the reply editor are shared with the server, so
 * the helpers hold it while they touch them.
 */
#include "support/device.h"
#include "varlo/app.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/tourneys/tournament_type_handler.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/games/stats_actions.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/top/hud_message.h"
#include "varlo/hud/bar/top/km.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/rewards/level/level_up_screen.h"
#include "varlo/hud/tourneys/bar_pieces.h"
#include "varlo/hud/tourneys/tournament_bar.h"
#include "varlo/person.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"

using namespace varlo;
using zavi::Pattern;
using zavi::Script;

namespace {

class TourneysTest : public AppTest {
 protected:
  // Seconds within one tournament's period. It warms up from 240, runs from 300 to 660, and is
  // over at 720, when the next period begins. Its id is the wall clock in seconds divided by
  // PERIOD.
  static constexpr int PERIOD = 720, WARM_UP = 240, START = 300, FINISH = 660;

  TourneysTest() {
    local.server.gateway.watch([this](const host::Request& request, host::Reply&) {
      ++asked_[std::string(request.message->alias())];
    });
  }
  // The server has to stop here, while `asked_` still exists. Its watcher writes to that map, and
  // members are gone before the base class's destructor runs.
  ~TourneysTest() override { stop(), local.server.stop(); }

  int asked(const std::string& alias) {
    // Keeps the server from counting while the map is read. An alias that was never asked for
    // gives 0.
    auto held = local.server.hold();
    return asked_[alias];
  }
  /// Moves the clock forward until a tournament has reached the given second. With `byPatterns`, this is a
  /// tournament that counts won patterns instead of points.
  void skipTo(int second, bool byPatterns = false) {
    // Odd periods count points and even ones patterns. At second 1000, skipTo(300) aims at 1020 in
    // period 1 and skips 20 seconds. With `byPatterns` it goes on to 1740 in period 2. A second
    // that has just passed means a later tournament, so a loop that calls this gets a new one each
    // time.
    std::int64_t now = clock().wall / 1000, goal = now / PERIOD * PERIOD + second;
    while (goal < now || (goal / PERIOD % 2 == 0) != byPatterns) goal += PERIOD;
    skip(static_cast<double>(goal - now));
  }
  static const Ref<TourneyStatus>& status() { return TourneyController::ME->status(); }
  /// Waits until the app knows that the present tournament is in this phase.
  void awaitPhase(int phase) {
    auto is = [&](const Tourney& one) {
      // The id is compared too, because the app may still hold the status of an earlier tournament
      // that is in the same phase.
      return one.tourneyId == clock().wall / 1000 / PERIOD && one.phase == phase;
    };
    await(
        "phase " + std::to_string(phase), [&] { return status() && is(*status()->tourney); }, 200);
    pass(0.8);
  }
  // Finds the player by his index and not by his position in the list. The result is -1 if no post
  // is his. status() must not be null here.
  static int myPoints() {
    for (const auto& post : status()->pos) {
      if (post->index == status()->myIndex) return post->points;
    }
    return -1;
  }
  /// The player's points on the host, in the tournament that he has entered last.
  int pointsOnHost(int who = player()) {
    return onHost([&](host::Backend& backend) {
      return static_cast<int>(backend.database.number(
          "SELECT points FROM tourneyEntries WHERE player = ? ORDER BY tourney DESC LIMIT 1", {who}));
    });
  }
  // Screens are closed before the round, where they would cover the button, and again after it, as
  // a win may have opened new ones. A failed ASSERT leaves only this helper, and the calling test
  // goes on.
  void playRound(const Script& script = {}) {
    closeScreens();
    ASSERT_TRUE(waitFor(Button::PLAY));
    play(script);
    ASSERT_TRUE(finishRound());
    settle();
    closeScreens();
  }
  void comeToRunningOne(bool byPatterns = false) {
    // Second 400 leaves 260 seconds until the finish, enough for the rounds that a test plays
    // before it moves the clock itself.
    skipTo(START + 100, byPatterns);
    takeProfile();
    enterRoom(zavi::HammerBonus);
    awaitPhase(Tourney::RUNNING);
  }
  /// Joins a running tournament with a round that wins nothing.
  void join(bool byPatterns = false) {
    comeToRunningOne(byPatterns);
    playRound();
    // The entry is bought by playing. Until then his index is negative, and points that are
    // reported are not counted.
    ASSERT_GE(status()->myIndex, 0);
  }
  // Hits the bar at the bottom of the stage, whatever the stage's height. One tap folds it up and
  // the next opens it.
  void tapBar() {
    tap(384, Layer::current()->stage().stageHeight() - 52);
    pass(0.7);
  }
  // An empty handler takes the editing off again.
  void edit(host::Gateway::Handler editor) {
    auto held = local.server.hold();
    local.server.gateway.edit(std::move(editor));
  }

 private:
  std::map<std::string, int> asked_;
};

}  // namespace

TEST_F(TourneysTest, GoesFromItsQueueToItsPrize) {
  // Twelve seconds before the warm-up the queue is already known, but the bar must not show yet.
  skipTo(WARM_UP - 12);
  enterRoom(zavi::HammerBonus);
  auto& bar = *TournamentBar::ME.get();
  EXPECT_FALSE(bar.visible());
  EXPECT_EQ(TourneyController::ME->getQueue()->tourneys.size(), 9u);
  EXPECT_TRUE(hud()->canBotherWithAutomaticPopups());

  awaitPhase(Tourney::WARMING_UP);
  picture("app_tourney_guest");
  EXPECT_FALSE(hud()->canBotherWithAutomaticPopups());
  tapText(Dictio::get("proflecreate"));
  ASSERT_TRUE(opens(Screens::ME->PROFL));
  EXPECT_FALSE(bar.visible());
  takeProfile();
  closeScreens();
  ASSERT_TRUE(shows(Dictio::get("tourneyinitround"))) << texts();
  picture("app_tourney_warming_up");
  double top = findPicture("torneiorodapemaior")->bounds(Layer::current()->stage()).y;
  EXPECT_LE(findText("HELP")->bounds(Layer::current()->stage()).bottom(), top)
      << "the room's buttons stay free";
  // Nobody can enter during the warm-up.
  EXPECT_FALSE(TourneyController::ME->buyIn());

  awaitPhase(Tourney::RUNNING);
  // awaitPhase() itself has used 0.8 of these 2 seconds, so the app must have noticed the start on
  // its own and nearly at once.
  EXPECT_LE(clock().wall / 1000 % PERIOD, START + 2) << "his next round counts";
  picture("app_tourney_started");
  EXPECT_TRUE(shows(Dictio::get("tourneyNewRound")));
  playRound();
  EXPECT_EQ(myPoints(), 0);
  int before = coins();
  playRound(Script().win(Pattern::DOUBLE_LINE_12, 30));
  // The round's price of 4 has already gone off the coins, so it is added back. If 100 coins
  // became 196, the win was 100.
  int won = coins() - before + 4;
  ASSERT_GT(won, 0);
  EXPECT_EQ(myPoints(), won) << "at a stake of 1";
  // Changes the points behind the app's back. The bar must then take over the host's number
  // instead of its own sum.
  onHost([](host::Backend& backend) {
    return backend.database.change("UPDATE tourneyEntries SET points = 250");
  });
  skip(200);
  await("the next status", [] { return myPoints() == 250; });
  picture("app_tourney_running");

  tapText("HELP");
  pass(1);
  EXPECT_FALSE(bar.opened()) << "it makes way for a popup";
  picture("app_tourney_popup");
  closeScreens();
  EXPECT_TRUE(bar.opened());

  tapPicture("torneioinfo");
  pass(1);
  EXPECT_TRUE(shows(Dictio::get("tourneyTooltipPoints")));
  picture("app_tourney_info");
  back();
  pass(1);
  EXPECT_FALSE(shows(Dictio::get("tourneyTooltipPoints")));
  EXPECT_TRUE(inRoom()) << "the back key closes only what lies in front";
  tapBar();
  EXPECT_FALSE(bar.opened());
  EXPECT_TRUE(shows("#" + std::to_string(status()->myIndex + 1)));
  picture("app_tourney_compact");

  skipTo(FINISH - 4);
  // A win is reported four seconds before the finish. The app must not wait for a full interval
  // after this report, or it would notice the end too late.
  TourneyController::ME->addMoney(StatsMoney::makeCoins(4, &VarloStatsAction::ZAVI_PAYOUT));
  TourneyController::ME->notifyCollection();
  awaitPhase(Tourney::COOLING_DOWN);
  EXPECT_LE(clock().wall / 1000 % PERIOD, FINISH + 2) << "also right after a report";
  picture("app_tourney_compact_end");
  tapBar();
  EXPECT_TRUE(find<TimeBar>()->isblinking());
  picture("app_tourney_end");
  // Place, id and prize are noted now, as the status will no longer be this tournament's when the
  // prize is paid.
  int place = status()->myIndex + 1, id = status()->tourney->tourneyId;
  std::int64_t prize = 0;
  for (const auto& post : status()->pos) prize += post->index == status()->myIndex ? post->prize->coins : 0;
  ASSERT_GT(prize, 0);

  before = coins();
  // The remaining 60 seconds end the period, and with it the tournament is settled.
  skip(PERIOD - FINISH);
  ASSERT_TRUE(opens(Screens::ME->REVERSE_STATS, 150));
  EXPECT_TRUE(shows("POSITION: " + std::to_string(place))) << texts();
  picture("app_tourney_prize");
  key(32);  // the space key, which also plays
  ASSERT_TRUE(closes(Screens::ME->REVERSE_STATS));
  // If the key had also started a round behind the screen, its price would be missing here.
  EXPECT_EQ(coins(), before + prize);
  EXPECT_EQ(settledBooks().coins, before + prize);
  await(
      "the bar to go", [&] { return !bar.visible(); }, 31);

  restart();
  comeIn();
  EXPECT_FALSE(opens(Screens::ME->REVERSE_STATS, 5)) << "it is paid once";

  // Bea has not taken part. She may still ask for the winners and gets the top four, but no
  // position of her own.
  Person rival(local, "Bea", 2);
  auto winners = rival.send("ywr", {{"tourneyId", id}})["yws"];
  EXPECT_EQ(Person::of(winners["topStatus"])["pos"].list()->size(), 4u);
  EXPECT_TRUE(winners["myPos"].isNull());
  TourneyController::ME->requestWinners(id);
  TourneyController::ME->requestStats();
  VarloContext::ME->engineDataSource->send(EnginePing::create());
  settle();  // the test fails here if the app cannot read one of the answers
}

TEST_F(TourneysTest, PatternsCountInTheirOwnAndTheNextOneBeginsAfresh) {
  join(true);
  playRound(Script().win(Pattern::LINE_1, 10));
  EXPECT_EQ(myPoints(), 0);
  playRound(Script().win(Pattern::DOUBLE_LINE_12, 30));
  EXPECT_EQ(myPoints(), 100);
  picture("app_tourney_patterns");

  leaveRoom();
  EXPECT_FALSE(TournamentBar::ME->visible());
  enterRoom();
  pass(1);
  EXPECT_TRUE(TournamentBar::ME->opened()) << "he finds it as he left it";
  EXPECT_EQ(myPoints(), 100);

  int first = status()->tourney->tourneyId;
  skipTo(START + 10);
  await("the next", [&] { return status() && status()->tourney->tourneyId != first; });
  // The losing round buys the entry, so the 4 points can come only from the second one.
  playRound();
  playRound(Script().win(Pattern::LINE_1, 10));
  EXPECT_EQ(myPoints(), 4) << "the first win counts too";
}

TEST_F(TourneysTest, WhatARoundWinsCountsWhenItHasLandedAndAllOfItWhenHeLeaves) {
  Person bea(local, "Bea", 4);
  bea.attach("bea@x.org", [this] { return sentCode(); });
  takeProfile();
  // Kept because the last way changes the account, after which player() is Bea. The checks must
  // still look at Ana's points and coins.
  const int ana = player();
  auto hide = [this] {
    // Sends the event that SDL would send if the player minimized the window, so the app takes its
    // usual path.
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_MINIMIZED}};
    SDL_PushEvent(&event);
    settle();
  };
  auto show = [this] {
    SDL_Event event{.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_RESTORED}};
    SDL_PushEvent(&event);
    pass(0.1);
  };
  auto playElsewhere = [this] {
    // A newer session on the host makes the app's own one outdated. The report in the next line
    // runs into that, and the popup opens.
    onHost([](host::Backend& backend) { backend.players.openSession(player()); });
    TourneyController::ME->notifyCollection();
    ASSERT_TRUE(opens(screens().DUPLICATE_LOGIN));
    pass(10);
    EXPECT_EQ(playback(), zavi::RoundMotion::State::IDLE) << "he would not see it";
    tapText(Dictio::get("Reload"));
    await("the lobby", [] { return !engine().round && inLobby(); });
  };
  // The way that ends in another account has to stay last, since the others need Ana to be signed
  // in.
  const std::pair<const char*, std::function<void()>> ways[]{
      {"the round goes on after the window was hidden",
       [&] {
         hide();
         EXPECT_EQ(pointsOnHost(), 0) << "nobody tells him what he is about to win";
         show();
         ASSERT_TRUE(playUntil([] { return playback() == zavi::RoundMotion::State::PICKING; }));
         pass(2);
         pressSquare(3, {1, 2});
         ASSERT_TRUE(finishRound());
       }},
      {"EXIT in the menu",
       [this] {
         tapNamed("menu");
         pass(1);
         tapNamed("exitGame");
         await("the lobby", inLobby);
       }},
      {"the window is closed", [this] { close(), restart(), reachLobby(); }},
      {"the hidden window is closed", [&] { hide(), close(), restart(), reachLobby(); }},
      {"another device takes over", [&] { playElsewhere(); }},
      {"another device takes over when his first points are told",
       [&] {
         ASSERT_TRUE(playUntil([] { return playback() == zavi::RoundMotion::State::PICKING; }));
         playElsewhere();
       }},
      {"another account",
       [&] {
         proveAccount("bea@x.org");
         CredentialServices::ME->replace("EMAIL");
         await("the other account", [&] { return player() == bea.id; });
       }},
  };
  for (const auto& [way, leave] : ways) {
    SCOPED_TRACE(way);
    // Each way gets a pattern tournament of its own, so the points checked below come from this
    // round alone.
    skipTo(START, true);
    if (!inRoom()) enterRoom(zavi::HandpickBonus);
    awaitPhase(Tourney::RUNNING);
    closeScreens();
    ASSERT_TRUE(waitFor(Button::PLAY));
    // Before the first double line, the balls wait for the player. The second one is drawn only when a ball has been
    // picked.
    chance().pickAfter = {25};
    // Two double lines at 100 points each make the 200 that the host must hold in the end, however
    // much of the round he has seen.
    play(Script().win(Pattern::DOUBLE_LINE_12, 20).win(Pattern::DOUBLE_LINE_12, 30, 1));
    ASSERT_TRUE(waitFor(Button::HALT));
    // Holds on to the round, because the engine lets go of it when he leaves.
    auto round = engine().round;
    // coins() already contains what the round has paid so far, so that is taken off. payout() is
    // read again at the end and may have grown: with 1000 coins, 50 paid now and 80 in the end,
    // the books must say 1030.
    int before = coins() - round->payout();
    leave();
    settle();
    EXPECT_EQ(pointsOnHost(ana), 200);
    EXPECT_EQ(books(ana).coins, before + round->payout());
  }
}

TEST_F(TourneysTest, ARoundThatHasBegunInTimeCountsToItsEnd) {
  skipTo(START + 100, true);
  takeProfile();
  enterRoom(zavi::HammerBonus);
  // Each pass plays in a different tournament, and pointsOnHost() looks at the latest entry, so
  // the 100 points of the first pass cannot stand in for those of the second.
  for (bool won : {false, true}) {
    SCOPED_TRACE(won ? "the double line falls before the end" : "the double line falls after the end");
    skipTo(FINISH - 60, true);
    awaitPhase(Tourney::RUNNING);
    closeScreens();
    ASSERT_TRUE(waitFor(Button::PLAY));
    play(Script().win(Pattern::DOUBLE_LINE_12, 20));
    // HALT means that the balls are still falling, so the clock passes the finish before the
    // double line. EXTRA comes after the drawn balls, when the line is already won and told.
    ASSERT_TRUE(won ? playUntil(Button::EXTRA) : waitFor(Button::HALT));
    skipTo(FINISH, true);
    awaitPhase(Tourney::COOLING_DOWN);
    EXPECT_EQ(pointsOnHost(), won ? 100 : 0);
    if (won) skip(PERIOD - FINISH);  // then the host takes no more points
    ASSERT_TRUE(finishRound());
    settle();
    // A late double line still counts, and one that was told in time is neither lost nor counted
    // again when the round ends.
    EXPECT_EQ(pointsOnHost(), 100);
    closeScreens();
  }
}

TEST_F(TourneysTest, TheFirstRoundCountsWheneverTheHostLetsHimIn) {
  comeToRunningOne();
  // Empties the answers to the tournament messages, so the app cannot learn during the round
  // whether it has been let in. It must keep the win of 4 until an answer gets through.
  edit([](const host::Request& request, host::Reply& reply) {
    if (request.message->alias().starts_with("y")) reply.objects.clear();
  });
  playRound(Script().win(Pattern::LINE_1, 10));
  EXPECT_EQ(pointsOnHost(), 0);
  edit({});
  // Long enough for the app to ask again by itself, without another round.
  pass(31);
  EXPECT_EQ(myPoints(), 4);
  int stakes = onHost([](host::Backend& backend) {
    return static_cast<int>(backend.database.number("SELECT stakes FROM tourneyEntries"));
  });
  EXPECT_EQ(stakes, 4) << "its price counts, too";
}

TEST_F(TourneysTest, AfterTheClockWasSetBackThePresentOneCounts) {
  comeToRunningOne();
  // One hour is exactly five periods, so the present tournament has a lower id than the one that
  // the app still holds.
  clock().wall -= 3600 * 1000;
  // 660 + 121 - 300 - 100 makes 381 seconds, which take the clock from about second 400 of the old
  // tournament to 121 seconds after its finish.
  clock().pass(FINISH + 121 - START - 100);  // the one that he sees is over for two minutes
  skipTo(START + 60);
  awaitPhase(Tourney::RUNNING);
  playRound(Script().win(Pattern::LINE_1, 10));
  EXPECT_EQ(pointsOnHost(), 4);
}

TEST_F(TourneysTest, ALateAnswerToTheFormerAccountDoesNotKeepHimOut) {
  comeToRunningOne();
  // Hands the app an answer to an entry that this player has not made. If it believed the answer,
  // it would not enter him with the next round, and the host would not count his points.
  auto late = make<TourneyBoughtIn>();
  late->tourneyId = status()->tourney->tourneyId;
  TourneyController::ME->execute(late);
  playRound(Script().win(Pattern::LINE_1, 10));
  EXPECT_EQ(pointsOnHost(), 4);
}

TEST_F(TourneysTest, CoversNoButtonOfRaceAndLevelAndWaitsForTheNetwork) {
  Antenna antenna;
  comeToRunningOne();
  auto& bar = *TournamentBar::ME.get();
  reachTheCars();
  tapOn(*zavi::ChooseKart::ME->offers[0].button);
  pass(3);
  picture("app_tourney_race");
  const auto& stage = Layer::current()->stage();
  // Heights grow downwards, so the button's lower edge may at most touch the bar's upper edge.
  EXPECT_LE(find<zavi::GoButton>()->bounds(stage).bottom(),
            findPicture("torneiorodapemenor")->bounds(stage).y);
  // Folds the bar up during the race. It must come back open afterwards, since this tap was not
  // meant as a lasting choice.
  tapBar();
  EXPECT_FALSE(bar.opened());
  tapOn<zavi::GoButton>();
  ASSERT_TRUE(waitFor(zavi::Zavi::Phase::BOARD_CARD));
  pass(1);
  EXPECT_TRUE(bar.opened()) << "the tap has chosen nothing";
  EXPECT_EQ(myPoints(), 60) << "a race counts like a round, also when it comes first";
  tapOn(*room().powerupBoardCard->acceptButton);
  ASSERT_TRUE(waitFor(Button::PLAY));
  awaitChat();
  Hud::ME->gotoZuv();
  // Asked for while the chat covers the room. The screen has to wait for leaveChat() and must not
  // get lost.
  LevelUpScreenController::request();
  EXPECT_FALSE(opens(Screens::ME->LEVEL_UP, 3)) << "he would not see it";
  EXPECT_FALSE(bar.opened()) << "nor should he hear it";
  leaveChat();
  ASSERT_TRUE(opens(Screens::ME->LEVEL_UP));
  EXPECT_FALSE(bar.visible());
  closeScreens();
  EXPECT_TRUE(bar.opened());

  antenna.turn(false);
  // The prize is worth 20 points. Without a network the points stay at 60, but the app keeps the
  // win and reports it once the antenna is on again, which makes 80.
  TourneyController::ME->addMoney(zavi::cashFishPrize());
  TourneyController::ME->notifyCollection();
  pass(16);
  picture("app_tourney_offline");
  EXPECT_EQ(myPoints(), 60);
  antenna.turn(true);
  pass(16);
  EXPECT_EQ(myPoints(), 80);
}

TEST_F(TourneysTest, LeavesWithTheLevelBarUnderAPageAndBothComeBackHoweverItCloses) {
  join();
  // Names the bars that are there, so a failure shows at once which of them is missing or was left
  // behind.
  auto bars = [] {
    return std::string(find<Km>() ? "level" : "") + (find<TournamentBar>() ? " tourney" : "");
  };
  const std::pair<const char*, std::function<void()>> ways[]{
      {"the back key", [this] { back(); }},
      {"its arrow", [this] { tapNamed("back"); }},
      {"a link", [] { navigator()->purgeNonPrimary(); }},
  };
  for (const auto& [way, close] : ways) {
    SCOPED_TRACE(way);
    // From the second pass on, this also checks that the way before has brought both bars back.
    // The last way is checked after the loop.
    ASSERT_EQ(bars(), "level tourney");
    HudButtonsController::ME->storeButtonRelease("FEATURE");
    ASSERT_TRUE(opens(Screens::ME->SHOP));
    EXPECT_EQ(bars(), "");
    close();
    ASSERT_TRUE(closes(Screens::ME->SHOP));
  }
  EXPECT_EQ(bars(), "level tourney");
}

TEST_F(TourneysTest, AutoplayDoesNotPayUnderItsRules) {
  join();
  turnOnAutoPlay(true);
  // Must end autoplay, or rounds would go on costing coins while he cannot reach the button that
  // stops them.
  tapNamed("info");
  EXPECT_FALSE(AutoPlayController::ME->autoPlay()) << "their banner takes the press on the stop button";
}

TEST_F(TourneysTest, AStakeBuysNoPoints) {
  join();
  pressStake();
  pass(1);
  ASSERT_GT(engine().unitaryStake(), 1);
  playRound(Script().win(Pattern::LINE_1, 10));
  // Points are coins divided by the stake. At a stake of 2 the line would pay 8 coins and still
  // give 4 points.
  EXPECT_EQ(myPoints(), 4);
  // Bought coins are not winnings, so these 500 must not turn into points with the next report.
  hud()->addMoney(&StatsAction::PURCHASE, {0, 500});
  playRound();
  pass(16);
  EXPECT_EQ(myPoints(), 4);
}

TEST_F(TourneysTest, ABadLineDoublesNothingAndStartsNoLoop) {
  join();
  local.server.faults.some(host::Fault::TWICE, 1);
  playRound(Script().win(Pattern::LINE_1, 10));
  local.server.faults.none();
  pass(16);
  // The line was reported while messages came twice, and must still give 4 points and not 8.
  EXPECT_EQ(myPoints(), 4);

  // the answers get lost for a while
  edit([](const host::Request& request, host::Reply& reply) {
    if (request.message->alias().starts_with("y")) reply.objects.clear();
  });
  playRound(Script().win(Pattern::LINE_1, 10));
  edit({});
  pass(31);
  // The 4 points from before and the 4 whose answers were lost.
  EXPECT_EQ(myPoints(), 8);

  auto win = [&](host::Fault fault) {
    TourneyController::ME->addMoney(
        StatsMoney::makeCoins(4 * engine().unitaryStake(), &VarloStatsAction::ZAVI_PAYOUT));
    // Set right before the report, because next() strikes the request that follows. The coins
    // above are four times the stake and so worth 4 points at any stake.
    local.server.faults.next(fault);
    TourneyController::ME->notifyCollection();
    pass(1);
  };
  // one report gets lost, and then only the answer to one
  for (auto fault : {host::Fault::REJECTED, host::Fault::CUT}) {
    int before = myPoints();
    win(fault);
    pass(45);
    // In the second case the host has counted the report and only its answer is lost. The app has
    // to send it again, and the host must not count it twice.
    EXPECT_EQ(myPoints(), before + 4);
  }
  // An answer comes late, and does not count the next report, which has arrived meanwhile without an answer.
  local.server.faults.delay(60'000);
  win(host::Fault::LATE);
  win(host::Fault::CUT);
  local.server.faults.release();
  pass(31);
  // 8 from the rounds, 8 from the two lost messages and 8 from the last two reports.
  EXPECT_EQ(myPoints(), 24);

  // a status from before the tournament's start arrives late, and must be ignored
  auto late = make<TourneyStatus>(*status());
  // The copied status still shares its tournament with the real one. Without a copy of its own,
  // the next line would change the app's present status as well.
  late->tourney = make<Tourney>(*late->tourney);
  late->tourney->phase = Tourney::WARMING_UP;
  TourneyController::ME->execute(late);
  EXPECT_EQ(status()->tourney->phase, Tourney::RUNNING);

  // The host's messages contradict each other: one says that the tournament is running, and another that it
  // has not begun. The app must not ask again and again.
  edit([](const host::Request&, host::Reply& reply) {
    for (const auto& one : reply.objects) {
      auto& message = Person::of(one);
      if (message.alias() == "yt") Person::of(message["tourney"])["phase"] = 0;
    }
  });
  await("the status to go", [] { return !status(); });
  int before = asked("ysr") + asked("yts");
  pass(45);
  // Asking again upon each contradicting answer would go far beyond 8 in these 45 seconds.
  EXPECT_LE(asked("ysr") + asked("yts") - before, 8);
  edit({});
  awaitPhase(Tourney::RUNNING);
  // Losing the status for a while must cost him no points.
  EXPECT_EQ(myPoints(), 24);

  win(host::Fault::REJECTED);
  leaveRoom();
  pass(31);
  EXPECT_EQ(pointsOnHost(), 28) << "he has left right after it";
}

TEST_F(TourneysTest, PointsArriveAlsoWhenTheirReportGetsLostAfterHeHasLeft) {
  join();
  // `before` is set once, when the lambda is made, so the wait ends with the next report. This
  // fixes the rhythm for the pass that follows.
  await("a regular report", [this, before = asked("yps")] { return asked("yps") > before; });
  pass(TourneyController::UPDATE_INTERVAL_IN_SECS - 1);
  TourneyController::ME->addMoney(StatsMoney::makeCoins(4, &VarloStatsAction::ZAVI_PAYOUT));
  loseRequest("yps");
  // The delay is far longer than the waits here, so release() decides when the late message comes
  // through, and by then he is in the lobby.
  local.server.faults.delay(60'000);
  local.server.faults.next(host::Fault::LATE);
  TourneyController::ME->notifyCollection();
  key(App::BACK);
  await("the lobby", inLobby);
  pass(1);
  local.server.faults.release();
  pass(45);
  EXPECT_EQ(pointsOnHost(), 4);
  EXPECT_FALSE(status()) << "then it is over for him";
}

TEST_F(TourneysTest, TheHostRanksRealPlayersTogetherAndTakesNothingOutOfTurn) {
  Person ana(local, "Ana"), bea(local, "Bea"), guest(local);
  guest.signUp();
  skipTo(10);
  // The same number that the host uses, as the people here talk to it directly and without the
  // app.
  int id = static_cast<int>(clock().wall / 1000 / PERIOD);
  auto tell = [&](Person& who, const char* alias, int points = 0) {
    Value::Record fields{{"tourneyId", id}};
    if (points) fields.push_back({"points", points});
    return who.send(alias, fields);
  };
  // A bare "ak" is what the host answers to requests out of turn: a status before the warm-up, an
  // entry before the start, and an entry of a guest.
  EXPECT_EQ(tell(ana, "yts").aliases(), "ak");
  skipTo(WARM_UP);
  EXPECT_EQ(tell(ana, "ybi").aliases(), "ak");
  skipTo(START);
  EXPECT_EQ(tell(guest, "ybi").aliases(), "ak");
  EXPECT_EQ(tell(ana, "yps", 9000)["yt"]["myIndex"], Value(-1)) << "points before the entry";
  // Ana enters twice. The second time is answered like the first, but must not make her a second
  // player.
  for (auto* who : {&ana, &bea, &ana}) EXPECT_EQ(tell(*who, "ybi").aliases(), "ypbi");
  tell(ana, "yps", 1000);
  // Negative points take nothing away. Ana stays right behind Bea's 2000, and the 9000 from before
  // her entry do not put her in front either.
  tell(ana, "yps", -5000);
  EXPECT_EQ(tell(bea, "yps", 2000)["yt"]["myIndex"], Value(0));
  EXPECT_EQ(tell(ana, "yts")["yt"]["myIndex"], Value(1));
  EXPECT_EQ(Person::of(tell(ana, "yts")["yt"]["tourney"])["players"], Value(11));

  skip(PERIOD - START);
  // Too late to count: with these 9000 Ana would be first, but the places below are still Bea 1
  // and Ana 2.
  EXPECT_EQ(tell(ana, "yps", 9000).aliases(), "ye");
  for (auto [who, place] : {std::pair{&bea, "1"}, {&ana, "2"}}) {
    // Copies the list, because the answer that holds it is gone at the end of this statement.
    auto owed = *who->hello()["rsl"]["list"].list();
    ASSERT_EQ(owed.size(), 1u);
    EXPECT_NE(Person::of(owed[0])["message"].toText().find(std::string("\"position\":") + place),
              std::string::npos);
  }
}

TEST_F(TourneysTest, ThePotClimbsBetweenTwoStatuses) {
  join();
  auto next = make<Tourney>(*status()->tourney);
  // A driver of the test's own, which gets its values through update() and not from the host.
  TourneyJuggler driver;
  driver.start();
  // the end of another tournament must not end this one
  TourneyController::ME->execute(make<TourneyEnded>());
  ASSERT_TRUE(status());
  // Keeps the host's own pot from coming in between the values that the test sets.
  edit([](const host::Request& request, host::Reply& reply) {
    if (request.message->alias().starts_with("y")) reply.objects.clear();
  });
  pass(16);  // the tournament's pot on the screen takes 15 seconds to grow to the server's latest value
  next->pool = make<StatsMoney>(0, 5000);
  driver.update(next);
  EXPECT_TRUE(shows("5,000"));
  // A new object, so the one that the driver has already been given keeps its 5,000.
  next = make<Tourney>(*next);
  next->pool = make<StatsMoney>(0, 5150);
  driver.update(next);
  pass(5);
  // Spread evenly over 15 seconds, the 150 coins would bring the pot to about 5,050 by now. "5,0"
  // accepts anything up to 5,099, and the second part rules out that it has not moved.
  EXPECT_TRUE(shows("5,0") && !shows("5,000")) << texts();
  pass(20);
  EXPECT_TRUE(shows("5,150"));
}

TEST_F(TourneysTest, ItsWordsAndTimes) {
  reachLobby();
  MultiPatternTourneyType type;
  for (auto [id, points] : {std::pair{"LINE", 100}, {"FULL", 1500}, {"DOUBLE", 100}})
    type.patterns.put(id, points);
  // The highest points come first, and the two patterns with 100 each keep the order in which they
  // were put in.
  EXPECT_EQ(TournamentTypeHandler::getTournamentPoints(type, "Zavi"),
            "BINGO: 1,500 POINTS\nLINE: 100 POINTS\nDOUBLE LINE: 100 POINTS");
  // The same id has another name in another game, and an id without a name is shown as it is.
  EXPECT_EQ(TournamentTypeHandler::getPatternName("DOUBLE", "Yulbo"), "DoubleBingo");
  EXPECT_EQ(TournamentTypeHandler::getPatternName("TRIPLE", "Zavi"), "TRIPLE");
  for (auto [millis, code] :
       {std::pair{59'999., "00:59"}, {309'000., "05:09"}, {25 * 3'600'000., "01:00:00"}}) {
    EXPECT_EQ(TimeBar::timeCode(millis), code);
  }
}
