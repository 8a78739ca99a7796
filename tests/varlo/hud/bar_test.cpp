/*
 * Tests the bar of the room from the outside: its money counters, the checks before a round is
 * paid, the footer, the settings, the store, and how it all fits on several screens. HudTest adds
 * helpers to BarTest, which finds visible objects and taps them. Most tests enter the room, set
 * the player's money with own(), act, and read the counters or the books. The free coins have two
 * clocks: bonusComesIn() tells the app when they are due, while bonusIsDueIn() tells the host, so
 * a test that collects them must set both.
 */
#include "varlo/hud/bar.h"

#include <limits>

#include "domain/money/reverse_stats.h"
#include "domain/player/player_settings.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/data/unicode.h"
#include "qorbin/statics.h"
#include "support/device.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/games/levels.h"
#include "varlo/games/vb_round.h"
#include "varlo/hud/bar/footer_offers.h"
#include "varlo/hud/settings/singles_settings.h"
#include "varlo/hud/store/ad_popup.h"
#include "varlo/shell/screen_class.h"
#include "varlo/singles/cross.h"
#include "varlo/singles/provider.h"
#include "view/sounds/sounds.h"

namespace varlo {
namespace {

// A round that costs four times its stake, which may be 1, 2, 3, 5 or 10; at 10 the price is -40
// coins. shuffle() does nothing, so a check of the money leaves the round as it was apart from the
// stake.
class FourCards : public VBNewRound {
 public:
  explicit FourCards(int stake) : VBNewRound({1, 2, 3, 5, 10}) { unitaryStake(stake); }
  StatsMoney getMoney() const override { return StatsMoney::makeCoins(-4 * unitaryStake()); }
  void shuffle() override {}
};

/// Lets the server announce that the free coins are ready in `seconds`.
void bonusComesIn(int seconds) {
  auto bonus = make<SinglesBonus>();
  // Subtracting a negative span moves the time forward: 100 seconds become subtract(-100000). The
  // LL makes the product 64 bits wide.
  bonus->timeToGo.subtract(-1000LL * seconds);
  SinglesBonusController::ME->execute(bonus);
}

class HudTest : public BarTest {
 protected:
  /// Returns whether the store is open, and closes it.
  bool wasLedToTheStore() {
    pass(0.3);
    // Opening the store may take requests, so the state is read when none is running, and before
    // the release that closes the page.
    runUntil([] { return !Http::ME->busy(); });
    bool open = Screens::ME->SHOP.showing();
    navigator()->releaseSecondary();
    return open;
  }
  // Books one coin less. The tests also use it as a nudge, because a change of money makes the
  // footer choose anew what it shows.
  static void spendACoin() { hud()->addMoney(&StatsAction::ROLLBACK, StatsMoney::makeCoins(-1)); }
  template <class Offer>
  Offer& waitForOffer() {
    // Each checkState() lets the footer move on to another offer. After 100 vain tries
    // the<Offer>() throws, and the tests rely on that to prove that an offer is not there. The
    // level must be on show, or the<FooterLevel>() throws at once.
    for (int i = 0; i < 100 && !find<Offer>(); ++i) the<FooterLevel>().checkState();
    return the<Offer>();
  }

  Browser browser;
};

// --- money

TEST_F(HudTest, LowersTheStakeUntilACoinIsLeft) {
  // A round must leave at least one coin. With 41 coins the price of 40 is fine. With 13, stake 10
  // costs 40 and 5 costs 20, but 3 costs 12 and leaves one, so 5 and 3 are shown. With 12, stake 3
  // would leave nothing and 2 is taken. With 4, stake 1 would leave nothing and there is no lower
  // one.
  const struct {
    int coins, stake;
    bool plays;
    std::vector<int> shown;
  } rows[] = {{41, 10, true, {}},
              {13, 10, true, {5, 3}},
              {12, 3, true, {2}},
              {4, 1, false, {}},
              {0, 10, false, {5, 3, 2, 1}}};
  enterRoom();
  for (const auto& row : rows) {
    SCOPED_TRACE(row.coins);
    own(0, row.coins);
    FourCards round(row.stake);
    std::vector<int> shown;
    // The handler runs at each lowering, after the round has its new stake, so the list records
    // the way down.
    EXPECT_EQ(
        hud()->checkMoneyAndMoonwalk(round, {game.get(), [&] { shown.push_back(round.unitaryStake()); }}),
        row.plays);
    EXPECT_EQ(shown, row.shown);
    EXPECT_EQ(wasLedToTheStore(), !row.plays);
    EXPECT_EQ(coins(), row.coins) << "a check books nothing";
  }
  EXPECT_EQ(Analytics::ME->asString("store_origin"), "OUT_OF_MONEY_SINGLES");
  EXPECT_TRUE(find<FooterBonus>()) << "who cannot play is shown the free coins";
}

TEST_F(HudTest, HintsOnceBeforeItOpensTheStoreForCash) {
  // Prices are cash, then coins, against 5 cash and 4 coins. Too few coins open the store at once.
  // Too little cash first gives a sound as a hint, and the next time the store. A visit to the
  // store or a payment starts this over, so the later {-6, 0} rows hint again. The last row needs
  // 2 * 2147483647 coins, which does not fit in an int and must still count as too dear.
  const struct {
    StatsMoney price;
    int multiply;
    bool paid, store;
  } presses[] = {
      {{0, -4}, 1, true, false},  {{-5, 0}, 1, true, false},
      {{0, -5}, 1, false, true},  {{0, -5}, 1, false, true},
      {{-6, 0}, 1, false, false}, {{-3, 0}, 2, false, true},
      {{-6, 0}, 1, false, false}, {{-1, 0}, 1, true, false},
      {{-6, 0}, 1, false, false}, {{0, -2}, std::numeric_limits<int>::max(), false, true},
  };
  enterRoom();
  own(5, 4);
  for (const auto& press : presses) {
    SCOPED_TRACE(&press - presses);
    // Stops the sound of the row before, which would otherwise pass for a hint in this one.
    Sounds::ME->stopFx("CASH_HELPER");
    EXPECT_EQ(hud()->checkMoney(press.price, press.multiply), press.paid);
    EXPECT_EQ(Sounds::ME->fxIsPlaying("CASH_HELPER"), !press.paid && !press.store);
    EXPECT_EQ(wasLedToTheStore(), press.store);
  }
  EXPECT_FALSE(hud()->checkMoneyEnough({0, -4})) << "here a coin must be left";
  // Cash may go down to nothing, while of the 4 coins one stays.
  EXPECT_TRUE(hud()->checkMoneyEnough({-5, -3}));
}

TEST_F(HudTest, CountersShowWhatIsNotLockedAndAlwaysFit) {
  enterRoom();
  own(3, 950);
  hud()->addLockedMoney(&StatsAction::GIFT, {2, 300});
  hud()->update();
  // The locked 2 cash and 300 coins are in the books but not in the counters, which still show 950
  // and 3.
  EXPECT_EQ(coinCounter() + " " + cashCounter(), "950 3");
  hud()->updateStatsWithObjects("a prize", StatsMoney::makeCoins(100));
  EXPECT_EQ(coinCounter(), "1,050");
  hud()->flushStats("the end");
  // 100 of the locked coins were released above. The flush releases the other 200 and the 2 cash:
  // 950 + 300 = 1,250 and 3 + 2 = 5.
  EXPECT_EQ(coinCounter() + " " + cashCounter(), "1,250 5");

  auto rollback = make<Rollback>();
  // A rollback is booked and shown at once, with no locked stage: 1,250 + 40 coins and 5 + 1 cash.
  rollback->money = make<StatsMoney>(1, 40);
  VarloContext::ME->loginDataHandler.dispatch(rollback);
  EXPECT_EQ(coinCounter() + " " + cashCounter(), "1,290 6");
  EXPECT_EQ(settledBooks().coins, 1290);
  EXPECT_FALSE(hud<CreditServices>()) << "late prizes wait for the app with many rooms";

  // The largest amount an int can hold is also the widest text, so a field that fits this one fits
  // lesser sums.
  own(std::numeric_limits<int>::max(), std::numeric_limits<int>::max());
  picture("bar_richest");
  for (const char* name : {"hud_cashim", "hud_ficha"}) {
    auto& field = counter(name);
    EXPECT_EQ(field.text(), "2,147,483,647");
    EXPECT_LE(field.textBounds().width, field.width());
    EXPECT_GE(field.textBounds().height, 18) << "it can be read";
  }
}

TEST_F(HudTest, WhatOtherRoomsAskOfTheBarNeedsNothingThatThisProgramLacks) {
  enterRoom();
  own(0, 100);
  hud()->addLockedMoney(&StatsAction::GIFT, {0, 10});
  std::vector<std::string> seen;
  // Ten coins fly as three objects. The counter moves as each one lands, by 3, 3 and then 4, so
  // the rounding is made up by the last.
  hud()->updateStatsWithObjects("a prize", {0, 10}, {}, {game.get(), [&] { seen.push_back(coinCounter()); }},
                                hud()->createStatsObjects(MoneyInventory::COINS, 10, 10, 3), 500);
  pass(1.2);
  EXPECT_EQ(seen, (std::vector<std::string>{"103", "106", "110"}));

  hud()->addLockedMoney(&StatsAction::GIFT, {0, 5});
  hud()->flushStats("test");
  // 110 + 5. The flush must not pay the ten coins that have already landed again.
  EXPECT_EQ(coinCounter(), "115");
  hud<DealServices>()->notifyLastPurchasedDailyDeal(make<LastPurchasedDailyDeal>());
  hud<BingoServices>()->hideAutoBuyButton(true);
  for (auto* popup : {&Screens::ME->SHARE, &Screens::ME->PURCHASE_SETTLED, &Screens::ME->AUTO_BUY_POPUP}) {
    // A link to one of these popups must pass without effect in the program with a single room.
    navigator()->triggerDeepLinkScreen(*popup, {"words"});
    EXPECT_FALSE(navigator()->popup()) << popup->id;
  }

  BingoSinglesProvider provider;
  provider.initController();
  auto feed = make<BingoFeed>();
  feed->bingoo = VeltoBingoo::ME;
  feed->roomFeeds = {make<RoomFeed>(), make<RoomFeed>()};
  VarloContext::ME->engineDataHandler.dispatch(feed);
  // With no room chosen yet, the first of the feed becomes the current one.
  EXPECT_EQ(VarloContext::ME->roomFeed(), feed->roomFeeds.front());

  Level level;
  // Runs through the levels 101 to 151, so that a level without a message of its own is noticed.
  for (level.level = 101; level.level <= 151; ++level.level) EXPECT_TRUE(level.message().ends_with('!'));
  level.level = 106;
  EXPECT_EQ(level.message(), "King of the cards!");
  // The same level is worded by the sex in the player's record, read anew at each call.
  PlayerInfo::ME->uinfo->sex("female");
  EXPECT_EQ(level.message(), "Queen of the cards!");
}

// --- the footer

TEST(FooterTest, CountsDownInHoursMinutesAndSeconds) {
  // Hours, then two digits each for minutes and seconds: 3725 = 3600 + 2 * 60 + 5. Hours are not
  // turned into days, so 90000 seconds are 25 hours.
  for (auto [seconds, text] :
       {std::pair(3725, "1:02'05"), {59, "0:00'59"}, {60, "0:01'00"}, {90000, "25:00'00"}}) {
    EXPECT_EQ(FooterBonus::countdownText(seconds), text);
  }
}

TEST_F(HudTest, TheLevelsPrizeStaysInReachOfWhoIsBroke) {
  enterRoom();
  auto& level = *SinglesLevelController::ME;
  own(0, 1);
  pressCollect();
  EXPECT_EQ(coins(), 1) << "it is not earned yet";
  level.walkXp(level.nextLevelXp());
  // Makes the free coins due at the same moment as the level's prize. The footer must go on
  // showing the level, or the prize would slip out of reach.
  bonusComesIn(0);
  pass(0.1);
  SinglesBonusController::ME->tryRequest();
  ASSERT_TRUE(find<FooterLevel>());
  pass(1);
  picture("footer_level_reached");
  pressCollect();
  // The second press must pay nothing: the check below allows for the level's money once.
  pressCollect();
  EXPECT_EQ(coins(), 1 + level.money()->coins);
  EXPECT_EQ(levelShown(), "1");
  film("footer_level_taken", 2.4, {0, 760, 768, 264});
  EXPECT_TRUE(find<FooterBonus>() && canCollect()) << "then come the free coins";
}

TEST_F(HudTest, TheFreeCoinsComeOnTimeWhateverTheFooterShows) {
  enterRoom();
  bonusComesIn(100);
  spendACoin();
  // Lets the 100 seconds go by in one jump while the footer shows something else. The 61 that
  // follow give it time to notice.
  clock().skip(100);
  pass(61);
  EXPECT_TRUE(find<FooterBonus>()) << "the computer has slept with the game open";

  bonusComesIn(3725);
  EXPECT_EQ(countdown(), "1:02'05");
  // The countdown rounds up: 3725 - 1.05 = 3723.95 seconds are shown as 3724, or 1:02'04.
  pass(1.05);
  EXPECT_EQ(countdown(), "1:02'04");
  picture("footer_waiting");

  App::ME->deactivate();
  clock().pass(3600);
  App::ME->activate();
  pass(1.5);
  // Of 3723.95 seconds, 3600 went by asleep and 1.5 awake. The 122.45 left are rounded up to 123.
  EXPECT_EQ(countdown(), "0:02'03") << "the program has slept";

  spendACoin();
  EXPECT_TRUE(find<FooterLevel>());
  App::ME->deactivate();
  // Leaves 2.45 seconds of the 122.45. After the two below the coins are still not due, so the
  // level stays; after another 1.5 they are.
  clock().pass(120);
  App::ME->activate();
  pass(2);
  EXPECT_TRUE(find<FooterLevel>());
  pass(1.5);
  spendACoin();
  ASSERT_TRUE(find<FooterBonus>() && canCollect());
  pass(1);
  picture("footer_due");

  // The app counts them as due by the test's clock, but the host goes by real time and has to be
  // told separately.
  bonusIsDueIn(-1);
  int before = coins();
  pressCollect();
  // The button goes dead at once, before the host has answered, so a second press cannot ask
  // again.
  EXPECT_FALSE(canCollect());
  ASSERT_TRUE(runUntil([&] { return coins() > before; }));
  EXPECT_EQ(coins(), before + SinglesBonus::money()->coins);
  film("footer_bonus_taken", 2.4, {0, 760, 768, 264});
  EXPECT_TRUE(find<FooterLevel>());
}

TEST_F(HudTest, EveryOfferLeadsSomewhere) {
  enterRoom();
  auto nothingOpen = [] { return !Dialogs::ME->current() && !navigator()->popup(); };

  tapOn(waitForOffer<FooterHowToPlay>());
  EXPECT_TRUE(Screens::ME->HELP_ZAVI.showing()) << "there is no video";
  navigator()->releasePopup();

  tapOn(waitForOffer<FooterRate>());
  // Button 1 is the answer of a player who does not like the game, and button 0 below that of one
  // who does, which leads to a second question.
  Dialogs::ME->choose(1);
  pass(0.1);
  EXPECT_TRUE(nothingOpen()) << "who does not like it is not asked to say so";
  picture("footer_rate");
  tapOn(the<FooterRate>());
  Dialogs::ME->choose(0);
  pass(0.1);
  ASSERT_TRUE(Dialogs::ME->current());
  EXPECT_EQ(Dialogs::ME->current()->buttons.size(), 3u);
  Dialogs::ME->choose(0);
  pass(0.1);
  ASSERT_TRUE(Dialogs::ME->current());
  EXPECT_EQ(Dialogs::ME->current()->body, "There is no app store on this computer.");
  Dialogs::ME->choose(0);
  pass(0.1);

  EXPECT_THROW(waitForOffer<FooterCross>(), Error) << "the server has told of no other app";
  EXPECT_THROW(waitForOffer<FooterMoreGames>(), Error);
  SinglesCrossInstall::execute(make<SinglesCrossInstall>());
  waitForOffer<FooterCross>();
  picture("footer_cross");
  // Two links, because the button goes on to the next app at each tap: two taps must open two
  // different pages.
  for (const char* link : {"https://a.example/?", "https://b.example/?"}) {
    auto other = make<SinglesScreenSession>();
    other->deepLink = link;
    SinglesScreenSessions::ME->screens.push_back(other);
  }
  waitForOffer<FooterMoreGames>();
  picture("footer_more_games");
  for (int i = 0; i < 2; ++i) tapOn(the<FooterMoreGames>());
  ASSERT_EQ(browser.pages().size(), 2u);
  EXPECT_NE(browser.pages()[0], browser.pages()[1]);
}

// --- settings and store

TEST_F(HudTest, SwitchesMusicAndEffects) {
  enterRoom();
  tapOn(the("settings"));
  ASSERT_TRUE(Screens::ME->SETTINGS.showing());
  tapOn(the("MUSIC", page()));
  EXPECT_FALSE(Sounds::ME->music() || PlayerSettings::ME->musicEnabled());
  EXPECT_TRUE(Sounds::ME->fx());
  tap(120, 700);
  EXPECT_TRUE(Screens::ME->SETTINGS.showing()) << "the panel itself does nothing";
  // This point lies beside the panel, and a tap there closes it. The one before fell on the panel.
  tap(600, 700);
  EXPECT_FALSE(navigator()->secondary());

  tapOn(the("settings"));
  // The opened panel is a new one and must read the stored setting. The taps below turn the music
  // back on and the effects off.
  EXPECT_FALSE(the<SingleSettingsToggleIcon>("settingsmusica", page()).state());
  for (const char* sign : {"settingsmusica", "settingsefeitos"}) tapOn(the(sign, page()));
  EXPECT_TRUE(Sounds::ME->music() && PlayerSettings::ME->musicEnabled());
  EXPECT_FALSE(Sounds::ME->fx() || PlayerSettings::ME->fxEnabled());
  // Goes from the open drawer straight to the store. The back key must then close the store
  // without uncovering the drawer.
  tapOn(the("hud_ficha"));
  EXPECT_TRUE(storeOpens());
  key(App::BACK);
  EXPECT_FALSE(navigator()->secondary()) << "the drawer does not come back";
}

TEST_F(HudTest, SellsOnlyToWhoMayBuy) {
  Antenna antenna;
  enterRoom();
  ASSERT_TRUE(storeIsReady());
  auto& player = *PlayerInfo::ME;
  // Choosing a product closes the store whether or not the player may buy; the reason comes
  // afterwards in a dialog, which told() reads.
  auto pressCash = [&] {
    tapOn(the("store"));
    ASSERT_TRUE(storeOpens());
    pressProduct(1);
    pass(0.1);
    EXPECT_FALSE(Screens::ME->SHOP.showing());
  };
  auto told = [&] {
    pass(0.1);
    // The words are copied before back() closes the dialog that holds them. With no dialog the
    // result is empty and the comparison fails.
    std::string words = Dialogs::ME->current() ? Dialogs::ME->current()->body : "";
    Dialogs::ME->back();
    pass(0.1);
    return words;
  };
  player.paymentDisabled = true;
  // Payment is disabled in both cases. The age is looked at first, so a minor hears of the age and
  // an adult of the disabled purchase.
  player.overage = false;
  pressCash();
  EXPECT_EQ(told(), Dictio::get("underageBlock"));
  player.overage = true;
  pressCash();
  EXPECT_EQ(told(), Dictio::get("PurchaseDisabled"));
  player.paymentDisabled = false;
  EXPECT_FALSE(hud()->checkId());
  EXPECT_EQ(told(), Dictio::get("facebookGuestConnectionHint")) << "a guest hears why he cannot go on";

  tapOn(the("store"));
  ASSERT_TRUE(storeOpens());
  // Without a network the store stays open beneath the notice and no purchase begins. The notice
  // has to go by itself once the network is back.
  antenna.turn(false);
  pressProduct(1);
  EXPECT_TRUE(Screens::ME->SHOP.showing() && MorveskScreens::ME->NETWORK_CONNECT.showing());
  EXPECT_FALSE(Dialogs::ME->current());
  antenna.turn(true);
  ASSERT_TRUE(runUntil([] { return !navigator()->popup(); }));

  int before = cash(), purchases = player.purchaseCount;
  pressCash();
  Dialogs::ME->choose(0);
  ASSERT_TRUE(runUntil([&] { return cash() > before; }));
  EXPECT_EQ(cashCounter(), std::to_string(before + 100));
  EXPECT_EQ(player.purchaseCount, purchases + 1);
}

TEST_F(HudTest, AutoplayDoesNotLowerTheStakeWhileBoughtChipsAreOnTheirWay) {
  enterRoom();
  ASSERT_TRUE(storeIsReady());
  zavi::standOn(zavi::EmptyBonus);
  pressStake();
  // So few coins that autoplay would soon lower the stake. The player opens the store in the
  // meantime, and the purchase must arrive before any lowering.
  own(0, 14);
  // The rounds are laid down before autoplay starts, since it begins to play them by itself.
  chance().rounds.assign(3, {});
  turnOnAutoPlay(false);
  pass(0.3);
  tapOn(the("store"));
  ASSERT_TRUE(storeOpens());
  pass(4);
  pressProduct(0);
  pass(0.5);
  Dialogs::ME->choose(0);
  ASSERT_TRUE(runUntil([&] { return coins() > 100; }));
  pass(1);
  EXPECT_EQ(engine().unitaryStake(), 2);
}

TEST_F(HudTest, ALinkThatStartsTheProgramWaitsForTheRoom) {
  start();
  // The link comes after start() but before the room has opened, so it has to be kept until there
  // is something to show it on.
  App::ME->invoke({"varlo://open?goto=shop"});
  ASSERT_TRUE(opens());
  ASSERT_TRUE(storeOpens());
  ASSERT_TRUE(storeIsReady());
  pass(0.5);
  EXPECT_EQ(the<Container>("items", page()).numChildren(), 2);
  tapOn(the("back", page()));
  EXPECT_FALSE(navigator()->secondary());
}

TEST_F(HudTest, TheGiftOfALinkIsSpokenOf) {
  start();
  App::ME->invoke({"varlo://open?crossofferincentive=summer"});
  ASSERT_TRUE(opens());
  ASSERT_TRUE(runUntil([] { return MorveskScreens::ME->CAMPAIGN_ALERT.showing(); }));
  EXPECT_EQ(Dialogs::ME->current()->body, Dictio::get("campaignOver"));
  Dialogs::ME->choose(0);
  EXPECT_TRUE(runUntil([] { return !navigator()->popup(); }));
}

TEST_F(HudTest, TheAdvertisementSweepsInAndCloses) {
  enterRoom();
  App::ME->invoke({"varlo://open?goto=varlo_ad"});
  ASSERT_TRUE(Screens::ME->VARLO_AD.showing());
  auto& popup = *Screens::ME->VARLO_AD.component();
  pass(0.9);
  // While the picture sweeps in, the buttons are not yet visible, and find() passes over what is
  // not visible.
  EXPECT_FALSE(find("close", &popup) || find("download", &popup));
  tapOn(the("settings"));
  EXPECT_FALSE(navigator()->secondary()) << "behind a popup the bar takes no touch";
  navigator()->releasePopup();

  // Triggers the popup afresh, so that the film shows the sweep from its beginning and the close
  // button has come by the end.
  Screens::ME->VARLO_AD.trigger();
  film("ad", 2.4);
  pass(6);
  picture("ad_idle");
  tapOn(the("close", Screens::ME->VARLO_AD.component().get()));
  EXPECT_FALSE(navigator()->popup());
}

// --- on every screen

class BarOnScreen : public BarTest, public testing::WithParamInterface<std::pair<const char*, const char*>> {
 protected:
  // The screen is handed to the base class, because the app is built for it before the body of the
  // test runs.
  BarOnScreen() : BarTest(platform::Screen::parse(GetParam().first)) {}

  DeviceLanguage language{GetParam().second};
};

TEST_P(BarOnScreen, ReachesTheLowerEdge) {
  std::string made = ScreenClass::of(App::ME->screen()).id();
  auto madeAt = [](const std::string& pack) {
    // If the pictures for this screen size are missing, the test is skipped and does not fail.
    std::error_code never;
    // With an error code, last_write_time() does not throw for a file that is not there but gives
    // the earliest time there is. Missing pictures thus count as older than those of m1x1, just
    // like outdated ones.
    return std::filesystem::last_write_time(STATIC + "/mobile/singles/zavi/android/v21.03/" + pack, never);
  };
  if (madeAt(made + "/zavi.zip") < madeAt("m1x1/zavi.zip") ||
      madeAt(made + "/_base.zip") < madeAt("m1x1/_base.zip")) {
    GTEST_SKIP() << "the pictures " << made << " are made on demand: tools/content/build.py --screen";
  }
  enterRoom();
  // Height and language go into the name, so that the screens and languages do not overwrite each
  // other's pictures.
  std::string name = std::string("bar_") + std::to_string(Statics::STAGE_HEIGHT) + "_" + GetParam().second;
  Rectangle footer = the<Image>("", &the<FooterLevel>()).bounds(Layer::current()->stage());
  // The footer must end at the lower edge of the stage whatever its height; 1.5 allows for
  // rounding when pictures are scaled.
  EXPECT_NEAR(footer.y + footer.height, Statics::STAGE_HEIGHT, 1.5);
  SinglesLevelController::ME->walkXp(9);
  tapOn(the("settings"));
  tapOn(the("settingsmusica", page()));
  picture(name + "_settings");
  ASSERT_TRUE(storeIsReady());
  tapOn(the("store"));
  ASSERT_TRUE(storeOpens());
  bonusComesIn(299);
  picture(name + "_store");
  // Samples a column near the right edge every 20 units, from 100 down to the footer. A pixel of 0
  // means that nothing was drawn there.
  for (double y = 100; y < footer.y; y += 20) EXPECT_NE(pixel(760, y), 0u) << "no hole at " << y;
}

// The first screen is run in both languages. The other two are longer for their width, 1.5 and
// about 1.78 against 1.33, and test how the bar stretches.
INSTANTIATE_TEST_SUITE_P(Of, BarOnScreen,
                         testing::Values(std::pair("768x1024@132", "en-US"),
                                         std::pair("768x1024@132", "pt-BR"),
                                         std::pair("640x960@326", "en-US"),
                                         std::pair("640x1136@326", "pt-BR")));

}  // namespace
}  // namespace varlo
