/*
 * Checks how rewards are earned, shown, collected and booked: first two rules on bare objects,
 * then the whole app against a host of its own. A typical test moves the clock or changes the
 * host's database, opens a screen and taps. Then it compares coins(), which the player has in the
 * app, locked(), which is won but has not landed yet, and settledBooks(), which the host has
 * booked. Answers take time, so settle() or await() has to come before such a check. The last part
 * sends one reward after another through the same six mishaps, using callbacks that describe the
 * reward.
 */
#include "domain/context/hud_services.h"
#include "domain/flags/flags.h"
#include "domain/money/xp_listener.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/time_bonus.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/games/inventories.h"
#include "varlo/games/levels.h"
#include "varlo/games/stats_actions.h"
#include "varlo/hud/bar/money.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/hud/live/offers/invitation_cards.h"
#include "varlo/hud/popups/notices/credit_popup.h"
#include "varlo/hud/rewards/daily/daily_widgets.h"
#include "varlo/hud/rewards/level/level_up_pieces.h"
#include "varlo/hud/rewards/level/level_up_screen.h"
#include "varlo/hud/store/offers/time_bonus_popup.h"
#include "varlo/hud/vip/vip_level_up.h"
#include "varlo/store/shopper.h"

namespace varlo {
namespace {

// --- the rules

TEST(RewardRulesTest, ThePiggyBankTakesACoinForEachStep) {
  // Each row starts with the saved coins, their limit and the experience for one coin. In the
  // first row, 12.5 makes two steps of 5, so 3 becomes 5 and 2.5 is carried. In the second, only
  // one more coin fits, so 15 leaves 10. A loss is carried as it is and takes no coin away. With a
  // step of 0 the bank is full at once, and with a negative step the last row gains nothing.
  const struct {
    int coins, topping, step;
    double gained;
    int after;
    double carried;
  } CASES[] = {{3, 10, 5, 12.5, 5, 2.5},
               {9, 10, 5, 15, 10, 10},
               {3, 10, 5, -4, 3, -4},
               {0, 2'000'000'000, 0, 0, 2'000'000'000, 0},
               {0, 10, -3, -1, 0, -1}};
  for (const auto& one : CASES) {
    Zivovo jar;
    jar.coins = one.coins, jar.coinTopping = one.topping, jar.xpStep = one.step;
    jar.addXp(one.gained);
    EXPECT_EQ(jar.coins, one.after) << one.gained;
    EXPECT_EQ(jar.xp, one.carried) << one.gained;
  }
}

// The prize that was asked for comes first, and each of the first three stars adds one more. A
// fourth star adds nothing, so the last two lists are equal. A new prize can land between the
// others, as 9 does between 13 and 5, so the order is part of the check.
TEST(RewardRulesTest, EachVipStarAddsAPointerToTheWheel) {
  const std::vector<int> PRIZES[] = {{13}, {13, 5}, {13, 9, 5}, {13, 1, 9, 5}, {13, 1, 9, 5}};
  for (int stars = 0; stars <= 4; ++stars)
    EXPECT_EQ(DealSpin::createSession(13, stars)->prizes, PRIZES[stars]);
  EXPECT_EQ(DealSpin::createSession(13, 3)->money().coins, 130);
}

// --- in the app

class RewardsTest : public ShopperTest {
 protected:
  // False from the moment a new level is asked for until its prize is collected or the request is
  // dropped.
  static bool earnsExperience() { return !MainStats::ME->xpListener->calledLevelUp; }
  // The text on the bar. It may differ from what has been won, because locked prizes are not in it
  // yet.
  static std::string counted() { return RoomsHud::ME->money->coinDisplay(); }

  // Also dispatches the event by hand, so that whatever waits for a ping runs now. The answers are
  // in when this returns.
  void ping() {
    Pinger::ME->makePing();
    Pinger::ME->PING_EVENT.dispatch(0);
    settle();
  }
  void becomeVip(int stars) {
    onHost([&](host::Backend& backend) { backend.the<host::Vips>().addStars(player(), stars); });
    VipController::ME->request();
    // The stars may be enough for several levels, and each upgrade is a request of its own. The
    // loop settles before each look at `pendingUpgrade`, because the host's answer decides whether
    // another one follows.
    for (settle(); VipStatus2::now().pendingUpgrade; settle()) VipController::ME->upgrade();
  }
  void buy(const Ref<Product>& product) {
    willPay();
    clickBuy(product);
  }
  /// Takes the player's money away and presses PLAY. This opens the popup that offers help, such as a free
  /// round.
  void runDry() {
    own(0, 0);
    pressPlay();
    // A failed ASSERT leaves only this helper, and the test that has called it goes on.
    ASSERT_TRUE(opens(screens().TIME_BONUS, 2)) << endOfLog();
  }
  void pressDailyBonus() {
    runDry();
    // Compares only the end of the label, so text in front of it does not matter.
    tapOn(*findAll<PlateButton>([](auto& button) {
             return button.label().ends_with(Dictio::upper("DailyBonus"));
           }).at(0));
    ASSERT_TRUE(opens(screens().DAILY_BONUS));
  }
  /// Opens the screen of the daily bonus directly, without pressing a button.
  void openDailyBonus() {
    DailyBonusManager::ME->request();
    ASSERT_TRUE(opens(screens().DAILY_BONUS)) << endOfLog();
  }
  /// Collects the daily bonus. Returns the coins that it has brought.
  int collectDailyBonus() {
    // Read before the tap and again after the screen has closed, so that the coins in flight have
    // landed and are part of the difference.
    int before = coins();
    tapOn<CollectDailyBonusButton>();
    EXPECT_TRUE(closes(screens().DAILY_BONUS));
    return coins() - before;
  }
  // Adds the experience of the whole level, which is enough however little the player has so far.
  void gainLevel() { MainStats::ME->xpListener->addXpDirect(LevelTable::ME->getCurrentLevel()->xp); }
  void awaitCollect() {
    await("the level's button", [] { return shows(Dictio::get("collect")); });
    pass(0.4);
  }
  // Adds up the first `slots` prizes of the level that the player has now, so the level must have
  // gone up before. The tests expect 3 slots for an ordinary player and 5 for one with 50 VIP
  // stars. The list must have at least that many entries.
  static StatsMoney prizesOfLevel(int slots) {
    StatsMoney sum;
    for (int i = 0; i < slots; ++i) sum.add(*LevelTable::ME->getCurrentLevel()->list[i]);
    return sum;
  }
};

TEST_F(RewardsTest, AnEmptyPurseGetsAFreeRoundAndAWeekOfDailyBonuses) {
  enterRoom(zavi::HammerBonus);
  runDry();
  picture("app_rewards_free_spin");
  // Queued before PLAY is pressed, because a round takes its script from this list when it starts.
  chance().rounds.push_back({});
  tapOn<FreeSpinBonusButton>();
  closeScreens();
  pass(1);
  pressPlay();
  pass(0.5);
  EXPECT_TRUE(engine().round) << "the first time, a round is free";
  await(
      "its end", [] { return !AutoPlayController::ME->autoPlay() && offers(Button::PLAY); }, 120);
  pass(2);
  closeScreens();
  onHost([](host::Backend& backend) {
    // keeps the host from offering a second free round, so that only the daily bonus is left
    backend.database.run("UPDATE timeBonus SET taken = taken * 2");
    // The trigger silently skips each later update of a row. It has to come after the doubling
    // above, which it would otherwise skip too.
    backend.database.run("CREATE TRIGGER stays BEFORE UPDATE ON timeBonus BEGIN SELECT RAISE(IGNORE); END");
  });

  pressDailyBonus();
  picture("app_rewards_daily_first");
  tapOn<CollectDailyBonusButton>();
  settle();
  EXPECT_EQ(locked().coins, 200) << "it counts when it lands";
  pass(0.6);
  picture("app_rewards_daily_flight");
  ASSERT_TRUE(closes(screens().DAILY_BONUS));

  // The second day's bonus comes in parts. The first part becomes ready while the player is watching.
  skip(6 * HOUR - 50);
  // The second day's 280 coins come as 70 after six hours, 70 more after twelve, and 140 after the
  // whole day. This visit is shortly before the first part, so there is a countdown and no button.
  openDailyBonus();
  EXPECT_FALSE(find<CollectDailyBonusButton>());
  // Two readings are right, because a second may pass between opening the screen and looking at
  // it.
  EXPECT_TRUE(shows("01'00") || shows("00'59")) << texts();
  picture("app_rewards_daily_waiting");
  skip(58);
  await(
      "the first part", [] { return find<CollectDailyBonusButton>(); }, 5);
  Point button = middleOf(*find<CollectDailyBonusButton>());
  // A press that slides off the button before it is let go must claim nothing, so the part is
  // still there for the real tap.
  hands.drag(button, button + Point{0, -400}, 0.3);
  EXPECT_TRUE(locked().nil()) << "he has taken the press back";
  EXPECT_EQ(collectDailyBonus(), 70);
  skip(6 * HOUR);
  openDailyBonus();
  picture("app_rewards_daily_half");
  EXPECT_EQ(collectDailyBonus(), 70);

  // Each row has the hours since the last visit, the day that it then is, and what it pays. The
  // first 12 hours complete the second day: 70 + 70 + 140 = 280. A gap of 49 hours breaks the
  // chain and leads back to day 1, while 47 hours still count as the next day. After the fifth
  // day, a player without a VIP level starts over.
  const struct {
    double hours;
    int day, coins;
  } VISITS[] = {{12, 2, 140}, {24, 3, 360}, {49, 1, 200}, {24, 2, 280},
                {47, 3, 360}, {24, 4, 440}, {24, 5, 600}, {24, 1, 200}};
  for (auto [hours, day, pays] : VISITS) {
    // The extra minute puts the visit safely past the full hour.
    skip(hours * HOUR + 60);
    pressDailyBonus();
    EXPECT_EQ(DailyBonus3::ME->day, day);
    EXPECT_EQ(collectDailyBonus(), pays) << "day " << day;
  }
  pass(2);
  EXPECT_TRUE(locked().nil());
  // Each visit begins with an empty purse, because pressDailyBonus() goes through runDry(). So
  // only the 200 coins of the last visit are left.
  EXPECT_EQ(settledBooks().coins, 200);
}

TEST_F(RewardsTest, ALetterInTheLobbyLeadsToTheDailyBonusWhileAPartOfItIsReady) {
  auto letters = [] { return findAll<InboxFeatureCard>().size(); };
  reachLobby();
  await("the letter", [&] { return letters() == 1; });
  pass(3);  // the screenshot must show the letter, which needs time to load
  picture("app_rewards_letter");
  tapOn<InboxFeatureCard>();
  ASSERT_TRUE(opens(screens().NOTIFICATION));
  picture("app_rewards_letter_open");
  tapText("ok");
  ASSERT_TRUE(opens(screens().DAILY_BONUS)) << endOfLog();
  EXPECT_GT(collectDailyBonus(), 0);

  // The first part is due six hours after the last bonus. After 5 hours there is no letter, and
  // after 5 + 2 = 7 there is one. After 13 hours there is still only one, although the second part
  // is ready too. The restart makes sure that a letter is not just left over from before.
  for (auto [hours, waiting] : {std::pair(5, 0u), {2, 1u}, {6, 1u}}) {
    skip(hours * HOUR);
    restart();
    reachLobby();
    pass(3);
    EXPECT_EQ(letters(), waiting) << hours;
  }
}

TEST_F(RewardsTest, AGameThatStaysOpenOffersTheDailyBonusOncePerPart) {
  reachLobby();
  openDailyBonus();
  collectDailyBonus();
  closeScreens();
  // The first turn finds a new bonus after a day, and the letter opens. The second turn has
  // another ping but no time has gone by, so the letter must stay closed while its card remains in
  // the lobby.
  for (bool comes : {true, false}) {
    if (comes) skip(24 * HOUR);
    Pinger::ME->makePing();
    settle();
    EXPECT_EQ(opens(screens().NOTIFICATION, 10), comes);
    closeScreens();
    await("the card of the letter", [] { return find<InboxFeatureCard>(); });
  }
}

TEST_F(RewardsTest, TheDailyBonusKnowsVipsAndLooksAfterItself) {
  reachLobby();
  auto locks = [] { return findAll<DailyBonusVipLock>().size(); };
  becomeVip(10);
  openDailyBonus();
  EXPECT_EQ(locks(), 2u);
  EXPECT_TRUE(shows(Dictio::get("vipbonuswillexpire", {{"value", 50}})));
  picture("app_rewards_daily_vip1");
  int before = coins();
  ASSERT_TRUE(closes(screens().DAILY_BONUS, 70)) << "left alone, it collects";
  // The first day's 200 coins and 50 percent more for the VIP make 300.
  EXPECT_EQ(coins() - before, 300);

  openDailyBonus();
  pass(1);
  tapOn<Phrase>();
  ASSERT_TRUE(opens(screens().VIP_STARS));
  closeScreens();

  skip(31 * 24 * HOUR);
  // Looks once in the running app and once after a restart, since the app has to learn of the
  // lapsed bonus anew.
  for (bool restarted : {false, true}) {
    if (restarted) restart(), reachLobby();
    openDailyBonus();
    EXPECT_TRUE(shows(Dictio::get("vipbonusexpired", {{"value", 50}}))) << restarted;
  }
  picture("app_rewards_daily_lapsed");
  EXPECT_EQ(collectDailyBonus(), 200);

  becomeVip(50);
  for (int day = 2; day <= 6; ++day) {
    skip(24 * HOUR);
    openDailyBonus();
    // The sixth day, which a player without a VIP level does not reach, is left open here so that
    // its locks can be counted before it is collected.
    if (day < 6) collectDailyBonus();
  }
  EXPECT_EQ(locks(), 1u);
  picture("app_rewards_daily_vip2");
  EXPECT_EQ(collectDailyBonus(), 1200);

  // With the flag `NO_PARTIAL_DAILY_BONUS`, the player must wait for the whole day's bonus, and is offered no
  // part of it.
  MainStats::ME->produceFlag(VarloFlagInventory::NO_PARTIAL_DAILY_BONUS);
  // Thirteen hours would be enough for the parts at six and at twelve hours. Without parts, 24 -
  // 13 = 11 hours are left, and the 90 seconds of tolerance cover the time that the steps before
  // have taken.
  skip(13 * HOUR);
  openDailyBonus();
  EXPECT_FALSE(find<CollectDailyBonusButton>());
  EXPECT_NEAR(find<CountdownText>()->secondsLeft(), 11 * HOUR, 90);
  picture("app_rewards_daily_whole");
  EXPECT_TRUE(closes(screens().DAILY_BONUS, 61));
}

TEST_F(RewardsTest, RoundsBringALevelAndFillThePiggyBank) {
  enterRoom(zavi::HammerBonus);
  MainStats::ME->xp(7);
  // The limit of five rounds ends the test if no experience arrives. Otherwise this loop would go
  // on forever.
  for (int rounds = 0; earnsExperience(); ++rounds) {
    ASSERT_LT(rounds, 5);
    play();
    pass(1);
    EXPECT_FALSE(screens().LEVEL_UP.showing()) << "not in the middle of a round";
    ASSERT_TRUE(finishRound());
  }
  ASSERT_TRUE(runUntil([] { return screens().LEVEL_UP.showing(); }, 5));
  EXPECT_EQ(MainStats::ME->level(), 2);
  const auto prizes = prizesOfLevel(3);
  const auto before = counted();
  pass(1.2);
  film("app_rewards_level_landing", 2.4);
  awaitCollect();
  pass(5);
  EXPECT_TRUE(find<HandPointer>()->working());
  picture("app_rewards_level");
  // The prizes are won but stay locked until they are collected, so the bar must still show the
  // old number.
  EXPECT_EQ(counted(), before);
  EXPECT_EQ(locked().coinsEquivalent(), prizes.coinsEquivalent());
  key(13);  // the enter key, which also plays
  ASSERT_TRUE(closes(screens().LEVEL_UP));
  pass(2);
  EXPECT_TRUE(locked().nil());
  EXPECT_TRUE(earnsExperience());
  EXPECT_TRUE(shows("2 KM"));
  EXPECT_EQ(settledBooks().coins, coins());

  // During autoplay, the prize of a new level is collected automatically, and the rounds continue. VIP
  // players get a larger prize.
  becomeVip(50);
  if (opens(screens().NOTIFICATION, 5)) closeScreens();  // the letter about his new VIP level
  // One point short, so the next round that earns anything brings the level.
  MainStats::ME->xp(LevelTable::ME->getCurrentLevel()->xp - 1);
  // Two of these three rounds must be left when the screen opens: the first has brought the level,
  // and autoplay has to wait from then on.
  chance().rounds.assign(3, {});
  turnOnAutoPlay(false);
  choose("menu");  // the level waits until it is closed
  ASSERT_TRUE(waitFor(zavi::RoundMotion::State::IDLE));
  back();
  ASSERT_TRUE(runUntil([] { return screens().LEVEL_UP.showing(); }, 60));
  EXPECT_EQ(chance().rounds.size(), 2u) << "no round runs before it or under it";
  EXPECT_EQ(locked().coinsEquivalent(), prizesOfLevel(5).coinsEquivalent());
  pass(5.4);
  picture("app_rewards_level_vip");
  EXPECT_EQ(playback(), zavi::RoundMotion::State::IDLE);
  ASSERT_TRUE(closes(screens().LEVEL_UP, 8));
  // Experience starts again from the new level, so any of it shows that autoplay has gone on
  // playing after the screen closed.
  EXPECT_TRUE(runUntil([] { return MainStats::ME->xp() > 0; }, 5));

  const int saved = ZivovoController::ME->coins();
  EXPECT_GE(saved, 3);
  // The ping comes before the restart, so that the savings can reach the host. The new run must
  // show the same amount.
  ping();
  restart();
  reachLobby();
  EXPECT_EQ(ZivovoController::ME->coins(), saved);
}

TEST_F(RewardsTest, TheMachineHasRoomForTheHighestLevel) {
  reachLobby();
  // The screen announces the level above this one, so it has to find room for the six digits of
  // 100000.
  MainStats::ME->level(99'999);
  LevelUpScreenController::request();
  ASSERT_TRUE(opens(screens().LEVEL_UP));
  pass(2);
  EXPECT_TRUE(shows("100000"));
  picture("app_rewards_level_highest");
}

TEST_F(RewardsTest, ThePiggyBankIsReportedBeforeItsCoins) {
  reachLobby();
  ZivovoController::ME->addXp(ZivovoController::ME->jar()->coinTopping);
  const auto before = onHost([&](host::Backend& backend) { return backend.players.record(player()).coins; });
  // The report is held back until release() is called. If the money took a way of its own, the
  // host would book it in the meantime, before it knew that the piggy bank had been emptied.
  local.server.faults.delay(60'000);
  local.server.faults.next(host::Fault::LATE);  // for the report
  buy(Products::ME->getPurchaseItems(VarloProduct::ZIVOVO).getFirst());
  await("the coins in the app", [] { return ZivovoController::ME->coins() == 0; });
  pass(1);
  EXPECT_EQ(onHost([&](host::Backend& backend) { return backend.players.record(player()).coins; }), before);
  local.server.faults.release();
  EXPECT_EQ(settledBooks().coins, coins());
  EXPECT_GT(coins(), before);
}

TEST_F(RewardsTest, AfterALevelPlainAutoplayStillLeavesTheBoardToThePlayer) {
  enterRoom(zavi::EmptyBonus, 1);
  // The level falls due in the first round of autoplay, and its screen has to close without a tap.
  // After that, autoplay turned on with `false` must still stop at the board and wait for the
  // player.
  MainStats::ME->xp(LevelTable::ME->getCurrentLevel()->xp - 1);
  chance().rounds.emplace_back();
  turnOnAutoPlay(false);
  ASSERT_TRUE(runUntil([] { return screens().LEVEL_UP.showing(); }, 60));
  ASSERT_TRUE(closes(screens().LEVEL_UP, 30));
  pass(2);
  EXPECT_TRUE(offers(Button::BONUS));
}

TEST_F(RewardsTest, OnlyTheBarGivesALevelAndNobodyIsLockedIn) {
  reachLobby();
  // A trigger from elsewhere must neither open the screen nor raise the level, since no level is
  // due.
  screens().LEVEL_UP.trigger(nullptr, {"from", "a link"});
  EXPECT_FALSE(opens(screens().LEVEL_UP, 2));
  EXPECT_EQ(MainStats::ME->level(), 1);

  // The lock keeps screens that open by themselves waiting in the queue. So the level is asked for
  // but not shown, and no experience is earned until the request is dropped or carried out.
  navigator()->autoInitiatedLock(true);
  gainLevel();
  EXPECT_FALSE(earnsExperience());
  navigator()->removeSecondaryFromQueue(screens().LEVEL_UP);
  EXPECT_TRUE(earnsExperience()) << "a request that is dropped stops nothing";

  gainLevel();
  settle();
  // The table is emptied after the level has been gained and before its screen opens. It cannot
  // happen earlier, because gainLevel() reads the current level from the table.
  LevelTable::ME = make<LevelTable>();
  navigator()->autoInitiatedLock(false);
  navigator()->triggerQueues();
  ASSERT_TRUE(opens(screens().LEVEL_UP));
  EXPECT_TRUE(closes(screens().LEVEL_UP)) << "a level without prizes";
  EXPECT_EQ(coins(), host::Players::FIRST_COINS);

  // The bar can be pressed while the screen of the new level is open. If the store then covers this screen,
  // the level's prize is collected automatically and the store stays open.
  DataSourceDispatcher::ME->sendLogin(make<LevelTableRequest>());
  // The table must be filled again before gainLevel() can read it.
  settle();
  gainLevel();
  ASSERT_TRUE(opens(screens().LEVEL_UP));
  openStore();
  pass(25);
  EXPECT_TRUE(screens().SHOP.showing());
  EXPECT_TRUE(earnsExperience());
  EXPECT_TRUE(locked().nil());
  // Two screens have opened, so 1 has become 3. The link and the dropped request have brought
  // nothing.
  EXPECT_EQ(MainStats::ME->level(), 3);
}

TEST_F(RewardsTest, TheHostCreditsWhatTheWheelReportsOnce) {
  reachLobby();
  auto& wheel = *DealSpinController::ME;
  const auto deal = ProductsController::ME->resolveDeal();
  buy(deal);
  celebrate();
  pass(5);
  settle();
  EXPECT_TRUE(LastPurchasedDailyDealController::ME->purchased());
  ASSERT_TRUE(wheel.available());

  const int stars = VipStatus2::now().consumableGlimlets;
  // Set by hand, so that the result is known. The later spins with only 8 are expected to add five
  // stars, and this one also brings a bonus of 25 percent for the next purchase.
  wheel.createSession()->prizes = {5, 8};
  wheel.request();  // the host offers the same spin again, because it has not been collected yet
  settle();
  auto onDeals = [this](const char* statement) {
    onHost([=](host::Backend& backend) { backend.database.run(statement); });
  };
  // Each update of `deals` now fails, so the report reaches the host but cannot be booked. Once
  // the trigger is gone, the stars must come without another spin, so the app has to keep its
  // report and send it again.
  onDeals("CREATE TRIGGER full BEFORE UPDATE ON deals BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
  wheel.collect();
  EXPECT_FALSE(wheel.available());
  pass(0.4);
  onDeals("DROP TRIGGER full");
  await("the stars", [&] { return VipStatus2::now().consumableGlimlets == stars + 5; });
  // A second report when no spin is left must bring nothing: the stars stay as they are, and the
  // bonus stays at 25 percent instead of growing.
  auto again = make<DealSpinCollect>();
  again->list = {5};
  DataSourceDispatcher::ME->sendLogin(again);
  settle();
  EXPECT_EQ(VipStatus2::now().consumableGlimlets, stars + 5);
  EXPECT_EQ(PaymentBonus::ME->bonusPercent, 25);

  // He has two spins, and the line fails while he reports the first: the report gets lost, and then its answer.
  onHost([](host::Backend& backend) { backend.database.run("UPDATE deals SET spins = 2"); });
  wheel.request();
  settle();
  wheel.createSession()->prizes = {8};
  local.server.faults.only("amf");  // not the question whether there is a network
  for (int attempt = 0; attempt < 2; ++attempt) local.server.faults.next(host::Fault::REJECTED);
  wheel.collect();
  pass(0.4);
  wheel.request();
  pass(0.3);
  EXPECT_FALSE(wheel.available()) << "the host does not know yet that this spin is used up";
  // After two refusals the report gets through, but its answer is cut off. The host has booked it
  // by then, so the next attempt must not count as another spin: 2 spins become 1, and 5 stars are
  // added, not 10.
  local.server.faults.next(host::Fault::CUT);
  pass(10);
  EXPECT_EQ(VipStatus2::now().consumableGlimlets, stars + 10);
  EXPECT_EQ(onHost([](host::Backend& backend) { return backend.database.number("SELECT spins FROM deals"); }),
            1);
  wheel.request();
  settle();
  EXPECT_TRUE(wheel.available());

  // The host offers this spin once more. That answer comes when the spin has been used up.
  local.server.faults.delay(60'000);
  local.server.faults.next(host::Fault::LATE);
  wheel.request();
  // The four faults are the two refusals, the cut and this late answer. Waiting for the fourth
  // makes sure that the host has made its offer before the spin is used up.
  await("the offer", [&] { return local.server.faults.drawn() == 4; });
  wheel.createSession()->prizes = {8};
  wheel.collect();
  await("the stars", [&] { return VipStatus2::now().consumableGlimlets == stars + 15; });
  // Only now does the old offer reach the app. It must be ignored, or he would see a spin that the
  // host no longer has.
  local.server.faults.release();
  settle();
  EXPECT_FALSE(wheel.available());

  // The player has won a bonus at the wheel: the next purchase must bring 25 percent more coins.
  const auto pack = Products::ME->getBaseProduct(VarloProduct::COINS);
  // Read before the purchase, so the difference holds both the pack and its bonus: a pack of 100
  // coins has to bring 125. The bonus is then used up.
  const int before = coins();
  buy(pack);
  celebrate();
  pass(5);
  ping();
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  tapText(Dictio::get("collect"));
  ASSERT_TRUE(closes(screens().REVERSE_STATS));
  EXPECT_EQ(coins() - before, pack->money->coins * 5 / 4);
  EXPECT_FALSE(PaymentBonus::ME->hasBonus());
  skip(6 * DAY);
  ProductController::ME->updateStore();
  settle();
  EXPECT_TRUE(LastPurchasedDailyDealController::ME->available());
}

TEST_F(RewardsTest, ASpinWhoseMoneyNeverArrivesIsGivenBack) {
  reachLobby();
  auto spins = [&] {
    return onHost([](host::Backend& backend) { return backend.database.number("SELECT spins FROM deals"); });
  };
  auto report = [&](std::vector<std::int32_t> prizes) {
    auto collect = make<DealSpinCollect>();
    collect->list = std::move(prizes);
    DataSourceDispatcher::ME->sendLogin(collect);
    settle();
  };
  onHost([](host::Backend& backend) {
    // He starts with four spins. The counts below go from 4 to 3 and 2, then to 1, which becomes 2
    // again.
    backend.database.run("INSERT INTO deals VALUES(?, 31, 0, 4, 0)", {player()});
  });

  report({});  // the game reports a spin and its money separately, but the host must count only one spin
  hud()->addMoney(&VarloStatsAction::LOGIN_DEALSPIN, {0, 50});
  settledBooks();
  EXPECT_EQ(spins(), 3) << "the two are one spin";
  report({3});  // this spin has won stars and no money, so it is complete, and the host must not give it back
  restart();
  reachLobby();
  EXPECT_EQ(spins(), 2);

  // This spin reports no prizes, and no money follows. When the app starts again, the host has to
  // take the money as lost and give the spin back.
  report({});
  EXPECT_EQ(spins(), 1);
  restart();
  reachLobby();
  EXPECT_EQ(spins(), 2);
}

TEST_F(RewardsTest, WhoHasPlayedOnAnotherDeviceFindsWhatIsLeft) {
  reachLobby();
  becomeVip(50);
  auto& wheel = *DealSpinController::ME;
  onHost([](host::Backend& backend) {
    backend.database.run("INSERT INTO deals VALUES(?, 31, 0, 1, 0)", {player()});
  });
  wheel.request();
  settle();
  ASSERT_TRUE(wheel.available());

  onHost([](host::Backend& backend) {
    // A session opened elsewhere ends the one of this app. The app learns of it only from the
    // answer to its next request, which is the order of the package below.
    backend.players.openSession(player());
    backend.database.run("UPDATE deals SET spins = 0");
  });
  VipController::ME->purchasePackage(VipPackages::ME->list.front());
  ASSERT_TRUE(opens(screens().DUPLICATE_LOGIN));
  std::string former = PlayerInfo::ME->sessionId;
  tapText(Dictio::get("Reload"));
  // The app may still count as being in the lobby right after the tap, so the changed session is
  // what shows that the reload has happened.
  await("the next session", [&] { return PlayerInfo::ME->sessionId != former && inLobby(); });
  settle();
  EXPECT_FALSE(wheel.available());
  EXPECT_FALSE(VipController::ME->pendingPackagePurchase) << "he can order again";
}

TEST_F(RewardsTest, AFreeRoundThatAnotherDeviceInterruptsIsThereOnce) {
  constexpr int FREE = VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI;
  for (bool arrives : {false, true}) {  // whether the server has heard that he has used it
    SCOPED_TRACE(arrives);
    enterRoom(zavi::EmptyBonus);
    IFlagsController::ME->persist(FREE, 2);
    int before = settledBooks().coins;
    onHost([&, pid = player()](host::Backend& backend) {
      if (!arrives) backend.players.openSession(pid);
      // If the use of the round is to arrive, the other session is opened only while the host
      // answers that request. `over` keeps its value between calls and turns true at the first
      // use, so this happens once. In the other case it starts as true and the hook does nothing,
      // because the session was opened above.
      backend.server.gateway.edit(
          [&backend, pid, over = !arrives](const host::Request& request, auto&) mutable {
            bool uses = request.message->alias() == "ifw" && (*request.message)["id"].toInt() == FREE;
            if (uses && !std::exchange(over, true)) backend.players.openSession(pid);
          });
    });
    play(zavi::Script().win(zavi::Pattern::LINE_1, 5));
    // Read now, because the round is gone after the reload.
    int payout = engine().round->payout();
    ASSERT_TRUE(opens(screens().DUPLICATE_LOGIN, 60));
    tapText(Dictio::get("Reload"));
    await("the lobby", [] { return !engine().round && inLobby(); });
    auto after = settledBooks();
    // If the host has heard of the use, one of the 2 free rounds is left and the payout is booked.
    // If not, both are left and nothing is paid. He must not get the round back and keep its money
    // as well.
    EXPECT_EQ(after.integerFlags[FREE], arrives ? 1 : 2);
    EXPECT_EQ(after.coins, before + (arrives ? payout : 0));
    EXPECT_EQ(coins(), after.coins);
  }
}

TEST_F(RewardsTest, SavingsWhoseReportGetsLostAreReportedAgain) {
  reachLobby();
  settle();
  ZivovoController::ME->addXp(1234);
  const int saved = ZivovoController::ME->coins();
  loseRequest("baif");
  // The first report gets lost, so the second has to carry the same savings again. If the app took
  // the first as delivered, the restart would bring back too little.
  for (int pings = 2; pings > 0; --pings) {
    ZivovoController::ME->report();
    settle();
  }
  restart();
  reachLobby();
  EXPECT_EQ(ZivovoController::ME->coins(), saved);
}

TEST_F(RewardsTest, APiggyBankThatIsPaidBeforeItIsKnownIsBookedWhenItComes) {
  reachLobby();
  // A controller of its own that has not received a piggy bank yet, unlike the one in `ME`.
  auto unaware = make<ZivovoController>();
  auto jarOf = [](int coins) {
    auto jar = make<Zivovo>();
    jar->coins = coins, jar->coinTopping = 600;
    return jar;
  };
  const int before = coins();
  // The payment is noted before any bank is known. The bank of 140 that comes next is emptied at
  // once, and its coins go to the player. That uses up the note, so the following bank of 30 stays
  // as savings.
  unaware->notifyPurchaseCompleted();
  unaware->execute(jarOf(140));
  EXPECT_EQ(unaware->coins(), 0);
  unaware->execute(jarOf(30));
  EXPECT_EQ(unaware->coins(), 30);
  EXPECT_EQ(coins(), before + 140);
}

TEST_F(RewardsTest, ADailyBonusThatHasRunOutMeanwhileIsNotPaid) {
  reachLobby();
  openDailyBonus();
  collectDailyBonus();
  // The second day's bonus runs out after two days. The screen is opened after 47.9 hours and
  // pressed after 48.9, so what it still offers must be refused.
  skip(47.9 * HOUR);
  openDailyBonus();
  skip(HOUR);
  tapOn<CollectDailyBonusButton>();
  ASSERT_TRUE(closes(screens().DAILY_BONUS, 2));
  EXPECT_EQ(coins(), host::Players::FIRST_COINS + 200);
  openDailyBonus();
  EXPECT_EQ(collectDailyBonus(), 200) << "not the second day's, which was refused";

  // The page of a disabled daily bonus cannot open, and must not keep other pages from opening.
  DailyBonusManager::ME->execute(make<DailyBonus3>());
  screens().DAILY_BONUS.trigger();
  settle();
  // The page that could not open leaves an error, which must not fail the test.
  ++expectedErrors;
  screens().VIP_STARS.trigger();
  EXPECT_TRUE(opens(screens().VIP_STARS));
}

// --- faults that every reward must survive

/// What can go wrong when a reward is claimed.
enum class Mishap {
  // The host does not get to handle the request.
  REQUEST_LOST,
  // The host has handled the request, but the app does not hear of it.
  ANSWER_LOST,
  // The answer contains each of its objects twice.
  ANSWER_TWICE,
  // All screens are released half a second after the fault has struck.
  SCREEN_CLOSED,
  // The answer arrives empty, and the app ends without waiting for more.
  KILLED_WAITING,
  // The answer is complete, and the app ends half a second later.
  KILLED_IN_FLIGHT
};

class RewardFaultsTest : public RewardsTest {
 protected:
  // Describes a reward to survivesEverything(), which uses the same functions for each mishap. So
  // they have to work repeatedly, and also after a restart, when the app is in the lobby.
  struct Reward {
    // The alias of the request that the fault strikes.
    const char* request;
    std::function<void()> earn;  ///< makes the reward available
    // Whether it can be claimed now. Some rewards ask the host first.
    std::function<bool()> offered;
    std::function<void()> claim;
    std::function<int()> received;  ///< how often the host has booked the reward
  };

  // Earns and claims the reward once for each mishap, and gives it every chance to arrive. Then it
  // must have been booked exactly once. Suppose that the host has booked it 3 times before, and an
  // answer gets lost: the count is now 4, and the reward must no longer be offered. If it were,
  // the second claim below would make it 5 and the check would fail.
  void survivesEverything(const Reward& reward) {
    using enum Mishap;
    for (auto mishap :
         {REQUEST_LOST, ANSWER_LOST, ANSWER_TWICE, SCREEN_CLOSED, KILLED_WAITING, KILLED_IN_FLIGHT}) {
      SCOPED_TRACE("mishap " + std::to_string(static_cast<int>(mishap)));
      reward.earn();
      calmDown();
      ASSERT_TRUE(reward.offered());
      const int before = reward.received();
      // Armed only now, because offered() may send requests of its own, and one of them could use
      // up the single fault.
      arm(reward.request, mishap);
      reward.claim();
      // Without this wait, the app could be closed before the fault has struck.
      await("the request", [&] { return struck_.load(); });
      // Gives the answer time to arrive, so that the reward is on its way. KILLED_WAITING goes on
      // at once instead.
      if (mishap == KILLED_IN_FLIGHT || mishap == SCREEN_CLOSED) pass(0.5);
      if (mishap == SCREEN_CLOSED) navigator()->releaseAll();
      if (mishap == KILLED_WAITING || mishap == KILLED_IN_FLIGHT) {
        restart();
        reachLobby();
      }
      calmDown();
      if (reward.received() == before &&
          !reward.offered()) {  // if a request was lost, some rewards only come after a restart of the app
        restart();
        reachLobby();
      }
      // He may claim what is still offered. The fault is used up, so this attempt gets through.
      if (reward.offered()) {
        reward.claim();
        calmDown();
      }
      EXPECT_EQ(reward.received() - before, 1);
      EXPECT_FALSE(reward.offered());
      EXPECT_TRUE(locked().nil()) << locked().text();
      EXPECT_EQ(settledBooks().coins, coins());
    }
    // the app has been restarted, which sets its count of errors to 0
    expectedErrors = 0;
  }

  /// How often the host has booked the reward with the number `action`, such as 4 for a new level. Several
  /// prizes at once count as one reward.
  int bookings(int action) {
    // Waits for the open reports first. The count is then read through onHost(), since it is the
    // host's callback that writes it. An action without a booking gives 0.
    settledBooks();
    return onHost([&](auto&) { return bookings_[action]; });
  }
  // Has to be called before the first reward, as it counts only what is booked from then on.
  void countBookings() {
    onHost([&](host::Backend& backend) {
      backend.onBooked([this](int, const host::PlayerChange& change) {
        // A set, so that a change with three bookings of action 4 raises its count by 1 and not by
        // 3.
        std::set<int> actions;
        for (const auto& booking : change.bookings) actions.insert(booking.action);
        for (int action : actions) ++bookings_[action];
      });
    });
  }
  // Lets flights end and requests be answered before the screens are closed. The last pause is for
  // what the closing sets off.
  void calmDown() {
    pass(5);
    settle();
    closeScreens();
    pass(3);
  }

 private:
  void arm(const std::string& request, Mishap mishap) {
    // Holds the server until the end of this function, so that no request comes in while only one
    // of the two hooks has been changed.
    auto held = local.server.hold();
    struck_ = false;
    auto strikes = [=, this](const host::Request& one) {
      // The alias is compared first, so other requests leave `struck_` alone. The exchange then
      // returns false for the first match only: the fault strikes once, and a repeated request
      // gets through.
      return one.message->alias() == request && !struck_.exchange(true);
    };
    // This hook comes before the host's work, so throwing here leaves nothing booked.
    local.server.gateway.watch([=](const host::Request& one, host::Reply&) {
      if (mishap == Mishap::REQUEST_LOST && strikes(one)) throw Error("lost on the way");
    });
    local.server.gateway.edit([=](const host::Request& one, host::Reply& reply) {
      // By now the host has done its work, and `reply` holds the answer. For a lost request,
      // `struck_` is already set, so its repetition passes. SCREEN_CLOSED and KILLED_IN_FLIGHT
      // only need to know the moment, and leave the answer as it is.
      if (!strikes(one)) return;
      if (mishap == Mishap::ANSWER_LOST) throw Error("lost on the way back");
      if (mishap == Mishap::KILLED_WAITING) reply.objects.clear();
      if (mishap != Mishap::ANSWER_TWICE) return;
      // Goes over a copy, because the list grows while objects are added to it.
      for (const auto& again : Value::List(reply.objects)) reply.addValue(again);
    });
  }

  // Set while the server handles a request and read by the waiting test, hence atomic.
  std::atomic<bool> struck_ = false;
  std::map<int, int> bookings_;
};

TEST_F(RewardFaultsTest, TheDailyBonus) {
  countBookings();
  reachLobby();
  // After a whole day the bonus is complete, so one claim takes all of it and no later part is
  // left on offer.
  survivesEverything({"b3", [&] { skip(24 * HOUR); },
                      [&] {
                        DailyBonusManager::ME->request(false);
                        settle();
                        return DailyBonus3::ME->triggered();
                      },
                      [&] {
                        openDailyBonus();
                        tapOn<CollectDailyBonusButton>();
                      },
                      [&] { return bookings(2); }});
}

TEST_F(RewardFaultsTest, ALevel) {
  countBookings();
  reachLobby();
  // The experience is set to exactly what the level needs. The claim then only has to make the bar
  // notice it.
  survivesEverything({"su", [&] { MainStats::ME->xp(LevelTable::ME->getCurrentLevel()->xp); },
                      [&] { return LevelTable::ME->tryLevelUp(); },
                      [&] { hud<CounterServices>()->updateXp(); }, [&] { return bookings(4); }});
  // Six mishaps have brought one level each: 1 + 6 = 7.
  EXPECT_EQ(MainStats::ME->level(), 7);
}

TEST_F(RewardFaultsTest, TheFreeSpin) {
  auto comeBroke = [&] {
    // After a restart he is in the lobby, but the free spin is claimed by pressing PLAY in a room.
    if (!inRoom()) enterRoom();
    own(0, 0);
    ping();
  };
  enterRoom();
  auto anHourLater = [&] {
    skip(HOUR);
    // Forgets the free spin of the mishap before, so that each one starts from the same state.
    IFlagsController::ME->remove(VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI);
  };
  survivesEverything(
      {"tbt", anHourLater,
       [&] {
         // An empty purse is a condition of the offer, and a payout may have filled it since the
         // last time.
         comeBroke();
         return TimeBonusManager::ME->canTrigger();
       },
       [&] { pressPlay(); },
       [&] { return settledBooks().integerFlags[VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI]; }});

  // The time bonus is requested twice: first with a callback, then without one. The first callback must still
  // be called.
  anHourLater();
  comeBroke();
  bool told = false;
  TimeBonusManager::ME->trigger({&*TimeBonusManager::ME, [&] { told = true; }});
  TimeBonusManager::ME->trigger();
  settle();
  EXPECT_TRUE(told);
}

TEST_F(RewardFaultsTest, ThePiggyBank) {
  reachLobby();
  // This reward is counted by its coins. A full bank pays `coinTopping` coins and nothing else is
  // earned here, so the quotient rises by 1 for each bank. With a limit of 600, for example, 250
  // coins give 0 and 850 give 1. What he had at the start does not matter, because only
  // differences are compared.
  survivesEverything(
      {"gp",
       [&] {
         ZivovoController::ME->addXp(ZivovoController::ME->jar()->coinTopping);
         ping();
       },
       [&] { return ZivovoController::ME->full(); },
       [&] { buy(Products::ME->getPurchaseItems(VarloProduct::ZIVOVO).getFirst()); },
       [&] { return static_cast<int>(settledBooks().coins / ZivovoController::ME->jar()->coinTopping); }});
}

TEST_F(RewardFaultsTest, TheWheelOfTheDeal) {
  countBookings();
  reachLobby();
  becomeVip(50);  // with 50 VIP stars, each spin wins three prizes, and at least one of them is money
  // Refers to the holder and not to the controller in it, so that it leads to the current one
  // after a restart.
  auto& wheel = DealSpinController::ME;
  survivesEverything({"dsc", [&] { buy(ProductsController::ME->resolveDeal()); },
                      [&] {
                        wheel->request();
                        settle();
                        return wheel->available();
                      },
                      [&] {
                        screens().DEAL_SPIN.trigger();
                        ASSERT_TRUE(opens(screens().DEAL_SPIN));
                        pass(2);
                        tapPicture("roulette-center");
                        await("the wheel's end", [&] { return !wheel->session(); });
                      },
                      [&] { return bookings(30); }});
}

TEST_F(RewardFaultsTest, TheLuckyBoard) {
  reachLobby();
  // Each check below adds up all spins from here on, not only the one of the current mishap.
  const auto before = booked();
  onHost([](host::Backend& backend) {
    // Keeps what each spin has won in a table of its own, so the test can compare the player's
    // money with what was really drawn.
    backend.database.table("drawn(cash INTEGER, coins INTEGER)");
    backend.database.run(
        "CREATE TRIGGER drawing AFTER INSERT ON luckyWins"
        " BEGIN INSERT INTO drawn VALUES(new.cash, new.coins); END");
  });
  auto collectLatePrizes = [&] {
    CreditPopupController::ME()->offer();
    // Prizes that have not reached him yet come in popups one after another, so this goes on until
    // no further one opens.
    while (opens(screens().REVERSE_STATS, 1)) {
      tapNamed("confirm");
      pass(5);
    }
  };
  survivesEverything(
      {"lyr",
       [&] {
         skip(4 * HOUR);
         DataSourceDispatcher::ME->sendLogin(
             // This request buys nothing. It is sent for its answer, which tells the app that a spin is due
             // on the lucky board.
             make<LuckySpinRequest>(LuckySpinRequest::PURCHASE));
       },
       [&] {
         pass(12);  // a page that gets no answer closes after fifteen seconds
         closeScreens();
         return LuckySpinController::ME->canSpin();
       },
       [&] { screens().LUCKY_SPIN.trigger(); },
       // returns how many spins the host has drawn, or -1 if the player did not get exactly the prizes of
       // these spins
       [&] {
         // Has to come before the books are read, which would otherwise lack the prizes that are
         // still waiting.
         collectLatePrizes();
         auto now = booked();
         return onHost([&](host::Backend& backend) {
           // If two spins have won 100 and 50 coins, the books must be exactly 150 above `before`,
           // and the result is 2. Before the first spin there are no rows, so SQLite's sums are
           // null and have to read as 0.
           auto drawn = backend.database.run("SELECT count(*), sum(cash), sum(coins) FROM drawn")[0];
           return now == plus(before, StatsMoney(drawn.integer(1), drawn.integer(2))) ? drawn.integer(0) : -1;
         });
       }});
}

TEST_F(RewardFaultsTest, AVipPackage) {
  countBookings();
  reachLobby();
  // Looked up anew each time, because the list may be another one after a restart.
  auto pack = [] { return VipPackages::ME->list.front(); };
  survivesEverything({"vippr",
                      [&] {
                        onHost([&](host::Backend& backend) {
                          // As many stars as the package costs, so that one purchase uses them up
                          // and it is no longer offered.
                          backend.the<host::Vips>().addStars(player(), pack()->glimlets);
                        });
                      },
                      [&] {
                        VipController::ME->request();
                        settle();
                        return pack()->canBuy();
                      },
                      [&] { VipController::ME->purchasePackage(pack()); }, [&] { return bookings(981); }});
}

TEST_F(RewardFaultsTest, AVipLevel) {
  reachLobby();
  survivesEverything({"vipur",
                      [&] {
                        onHost([](host::Backend& backend) {
                          // Replaces the whole row, so that each mishap starts from the same level
                          // and has one upgrade pending.
                          backend.database.run("REPLACE INTO vips VALUES(?, 0, 10, 10, 0, 0, 0)", {player()});
                        });
                      },
                      [&] {
                        VipController::ME->request();
                        settle();
                        return VipStatus2::now().pendingUpgrade;
                      },
                      [&] {
                        screens().VIP_STARS.trigger();
                        // Waits for the beginning first. The condition for the end is also true
                        // before the celebration has started.
                        await("the celebration", [] { return find<VipAnimaLevelUp>(); });
                        await("its end", [] { return !find<VipAnimaLevelUp>(); });
                      },
                      [&] {
                        return onHost(
                            [](host::Backend& backend) { return backend.the<host::Vips>().level(player()); });
                      }});
}

}  // namespace
}  // namespace varlo
