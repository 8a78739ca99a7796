/*
 * Drives the whole program from outside to check the bar at the top: taps, keys, elapsed time and
 * a host with a database go in, and the displayed texts, pictures and pages are read back. Each
 * test first gets into the program, because the bar and its buttons are reached through singletons
 * that the accessors below use without a check. Much of the bar's behaviour depends on time, so
 * the waits are part of the checks and can't be shortened freely.
 */
#include <gmock/gmock.h>

#include "domain/context/hud_services.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "engine/net/data_source_dispatcher.h"
#include "varlo/app.h"
#include "varlo/components/money_motion.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/levels.h"
#include "varlo/hud/bar/labels/label_buttons.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/hud/bar/money.h"
#include "varlo/hud/bar/top/hud_message.h"
#include "varlo/hud/bar/top/km.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/hud/bar/top/rooms_hud_container.h"
#include "varlo/hud/bar/top/tourney_particle_layer.h"
#include "varlo/hud/base/flights/stat_objects.h"
#include "varlo/hud/base/flights/stats_update_with_objects.h"
#include "varlo/hud/settings/panel/open_settings_button.h"
#include "varlo/hud/settings/panel/settings.h"

namespace varlo {
namespace {

class RoomsBarTest : public AppTest {
 protected:
  static RoomsHud& bar() { return *RoomsHud::ME.get(); }
  static HudButtonsController& buttons() { return *HudButtonsController::ME.get(); }

  /// All texts on the store's label.
  static std::string label() {
    // Puts each text found in front of the earlier ones, so the result runs against the order of
    // the search. If FULL is found first and 3,000 second, the label reads "3,000|FULL". The
    // expected texts below rely on this order.
    auto* button = find<StoreButton>();
    std::string words;
    for (auto* field : findAll<TextField>([&](TextField& one) { return button->contains(&one); }))
      words = field->text() + (words.empty() ? "" : "|") + words;
    return words;
  }
};

TEST_F(RoomsBarTest, TheRestComesLateOrWithTheRoomAndTheLevelBarStaysThere) {
  reachLobby();
  EXPECT_FALSE(bar().km);
  // Level and footer may be announced while the rest of the bar is still absent. These calls have
  // to pass without it.
  bar().levelUp(3);
  bar().hideTourneyFooter();

  enterRoom();
  EXPECT_TRUE(find<OpenSettingsButton>());
  pass(1.5);
  ASSERT_TRUE(find<Km>());
  EXPECT_TRUE(shows("1 KM"));
  hud()->addMoney(&StatsAction::GIFT, {0, 1'234'000});
  MainStats::ME->xp(4);
  hud<CounterServices>()->updateXp();
  // With an XP of 4 on the level shown as 1 KM, the bar is filled to 0.4.
  EXPECT_DOUBLE_EQ(bar().km->progress(), 0.4);
  bar().triggerTourneyParticles();
  pass(1.5);
  picture("app_bar_room");
  // Long enough for the late loading of the bar's remaining parts. The room has already brought
  // the level bar, so that loading must not add a second one, and the particles must have removed
  // themselves.
  pass(20);
  EXPECT_EQ(findAll<Km>().size(), 1u);
  EXPECT_FALSE(find<TourneyParticleLayer>());

  Screens::ME->VIP_STARS.trigger();
  await("the page over the room", [] { return Screens::ME->VIP_STARS.showing(); });
  EXPECT_FALSE(find<Km>()) << "it would cover the lower edge of the page";
  navigator()->releaseSecondary();
  EXPECT_TRUE(find<Km>());

  // A second press of the button to the lobby is ignored for a moment. Setting the clock back must not
  // prolong this time.
  auto dropped = [] { return endOfLog().find("IGNORING A SECOND CLICK") != std::string::npos; };
  buttons().callMapRelease();
  await("the lobby", inLobby);
  EXPECT_FALSE(find<Km>());
  // More than the blocking time has really passed before the clock jumps back by an hour, so this
  // press counts. It also starts a new blocking time, which is why the press one second later is
  // dropped.
  pass(1.6);
  skip(-3600);
  buttons().callMapRelease();
  EXPECT_FALSE(dropped());
  pass(1);
  buttons().callMapRelease();
  EXPECT_TRUE(dropped());
}

TEST_F(RoomsBarTest, APressBesideItsButtonsOpensNothingThatLiesBehindIt) {
  reachLobby();
  constexpr Point BETWEEN_THE_COUNTERS{345, 26};
  auto tile = [] { return middleOf(*findPicture("lettering_zavi_sk")); };
  // Drags the tile under the bar by making the swipe as long as the distance still missing. With
  // the tile at y = 400, the finger goes from 800 to 426, which is 374 upwards and brings the tile
  // to 26.
  swipe({40, 800}, {40, 800 - tile().y + BETWEEN_THE_COUNTERS.y});
  // If the tile weren't behind the bar, the tap would hit nothing anyway and the test would prove
  // nothing.
  ASSERT_NEAR(tile().y, BETWEEN_THE_COUNTERS.y, 30);
  tap(BETWEEN_THE_COUNTERS.x, BETWEEN_THE_COUNTERS.y);
  pass(1);
  EXPECT_TRUE(inLobby());
}

TEST_F(RoomsBarTest, NobodyGetsPastTheQuestionForTheAge) {
  comeIn();
  ASSERT_TRUE(opens(screens().AGE_REQUIREMENT));
  pass(18);  // waits until the whole bar has loaded, so that its buttons are there
  tapOn<OpenSettingsButton>();
  pass(1);
  EXPECT_FALSE(Settings::ME->isOpen());
  tapOn<StoreButton>();
  pass(3);
  EXPECT_FALSE(navigator()->secondary());
  EXPECT_TRUE(screens().AGE_REQUIREMENT.showing());
  tellAge();
  // The same tap as before now opens a page. This shows that the question held it back earlier,
  // and not a missing button.
  tapOn<StoreButton>();
  EXPECT_TRUE(runUntil([] { return navigator()->secondary(); }));
}

TEST_F(RoomsBarTest, TheBannerShowsOneMessageAfterTheOther) {
  reachLobby();
  int actions = 0;
  auto& banner = bar().message();
  auto tapPanel = [&] {
    pass(0.3);
    tap(384, 140);
  };
  banner.addMessage("vipincrease", "goToVip", {&banner, [&] { ++actions; }});
  // The same text is queued twice, but shows once: after "one" is closed, "two" follows. The
  // actions add 10 and the first message adds 1, so the sum tells whose action has run.
  for (const char* text : {"one", "one", "two"})
    banner.addMessage(text, "", {&banner, [&] { actions += 10; }}, true);
  pass(0.3);
  picture("app_bar_banner");
  tapPanel();
  EXPECT_EQ(actions, 1);
  EXPECT_EQ(findText("one")->text(), "one");
  tap(384, 900);
  EXPECT_EQ(actions, 1) << "a tap beside it only closes";
  EXPECT_EQ(findText("two")->text(), "two");
  // A key closes the last message as well, and the queue is empty then.
  key(13);
  EXPECT_FALSE(find<HudMessage>());

  banner.addMessage("first", "",
                    {&banner,
                     [&] {
                       // The action changes the queue while its own message is just being closed.
                       // The message added here must survive that closing and appear next.
                       banner.removeAll();
                       banner.addMessage("what the action says", "", {}, true);
                     }},
                    true);
  tapPanel();
  EXPECT_TRUE(shows("what the action says"));
  tapPanel();
  EXPECT_FALSE(find<HudMessage>());

  await("the menu's button", [] { return findNamed("menu"); });
  banner.addMessage("three", "", {}, true);
  choose("menu");
  EXPECT_FALSE(find<HudMessage>()) << "it would take the first press on the menu";
}

TEST_F(RoomsBarTest, TheStoreButtonWearsTheOfferAndLeadsToIt) {
  reachLobby();
  pass(6);
  // Puts an offer on the button, gives the label a moment to change and returns its texts. An
  // empty look skips the picture.
  auto wear = [&](std::string_view item, const std::string& look) {
    bar().updateStoreLabel(item);
    pass(0.1);
    if (!look.empty()) picture("app_bar_label_" + look);
    return label();
  };
  // Presses the button and tells whether the expected page opens. Afterwards the pages are cleared
  // away, so that the next check can reach the button again.
  auto leadsTo = [&](NonPrimaryScreen& screen) {
    tapOn<AbstractLabelButton>();
    bool there = opens(screen, 3);
    navigator()->purgeNonPrimary();
    return there;
  };
  using testing::MatchesRegex;

  EXPECT_EQ(wear(StoreButton::FRIEND_GIFT, "buy"), "BUY");
  EXPECT_TRUE(leadsTo(screens().SHOP));

  // The second text counts down. It may pass from one minute to the next during the test, so both
  // 45 and 46 are accepted.
  EXPECT_THAT(wear(StoreButton::DAILY_DEAL, "deal"), MatchesRegex(".*\\$[0-9.]+\\|01:4[56]'[0-9]+"));
  auto spin = make<DealSpinAvailable>();
  spin->available = true;
  DealSpinController::ME->execute(spin);
  EXPECT_EQ(wear(StoreButton::DAILY_DEAL, "spin"), "SPIN NOW");
  EXPECT_TRUE(leadsTo(screens().DEAL_SPIN));
  // The spin is still marked as available, but the block outweighs it and the button falls back to
  // the plain store.
  LastPurchasedDailyDealController::ME->block();
  EXPECT_EQ(wear(StoreButton::DAILY_DEAL, ""), "BUY");

  EXPECT_EQ(wear(StoreButton::ZIVOVO, "").substr(0, 5), "0|0% ");
  // The goal is 3,000: 1,260 / 3,000 is 42%. Another 2,000 would make 3,260, but the label stops
  // at 3,000 and says FULL. That last text is read without updating the label, so it must have
  // followed the new amount by itself.
  ZivovoController::ME->addXp(1260);
  EXPECT_EQ(wear(StoreButton::ZIVOVO, "").substr(0, 10), "1,260|42% ");
  ZivovoController::ME->addXp(2000);
  EXPECT_EQ(label().substr(0, 10), "3,000|FULL");
  picture("app_bar_label_piggy");

  EXPECT_EQ(wear(StoreButton::PAYMENT_BONUS, ""), Dictio::upper("allpurchases"));
  // Without a bonus, the label had only its general text. Now the host gets one of 25 for this
  // player, and the label knows of it once the store has been fetched again.
  onHost([&](host::Backend& backend) {
    backend.database.run("INSERT INTO paymentBonus VALUES(?, 25, ?)", {player(), backend.now()});
  });
  ProductController::ME->updateStore();
  settle();
  EXPECT_THAT(wear(StoreButton::PAYMENT_BONUS, "bonus"), testing::EndsWith("+25%"));

  VipStatus2::ME->stars = 2;
  wear(StoreButton::VIP_DEALS, "vip");
  EXPECT_TRUE(findPicture("store-pricedown"));
  EXPECT_TRUE(leadsTo(screens().VIP_STORE));

  pass(6);  // waits for the automatic change of the label, which would disturb the next checks
  EXPECT_EQ(wear(StoreButton::LUCKY_SPIN, "lucky"), "LUCKY OFFER");
  pass(2.5);
  EXPECT_EQ(label(), "FREE CHIPS!");
  // A blocked player sees the plain store instead of this offer. The mark is taken back
  // afterwards, as the following checks need an ordinary player.
  PlayerInfo::ME->blocked = true;
  EXPECT_EQ(wear(StoreButton::LUCKY_SPIN, ""), "BUY");
  PlayerInfo::ME->blocked = false;
  wear(StoreButton::LUCKY_SPIN, "");
  EXPECT_TRUE(leadsTo(screens().LUCKY_SPIN));
  wear(StoreButton::LUCKY_SPIN, "lucky_buy");

  // The promotion may not run on the present day. The loop moves on by a day and asks the host
  // again, two times at most, and stops as soon as one is running. The object may not exist yet,
  // hence the first half of the condition.
  for (int day = 0; day < 2 && !(PaymentLimitedPromo::ME && PaymentLimitedPromo::ME->running()); ++day) {
    skip(24 * 3600);
    DataSourceDispatcher::ME->sendLogin(make<PaymentLimitedPromoRequest2>());
    settle();
  }
  wear(StoreButton::LIMITED_PROMO, "promo");
  pass(1);  // the label may have changed by itself just now
  EXPECT_TRUE(leadsTo(screens().LIMITED_PROMO));
  PaymentLimitedPromo::ME.reset();
  expectedErrors = 1;
  EXPECT_EQ(wear(StoreButton::LIMITED_PROMO, ""), "BUY")
      << "an offer that is gone leaves the way to the store";

  // Clears all bits first, so that states left by the offers above don't count.
  buttons().storeButtonRemoveState(~0u);
  // 2 is added twice but kept once, which leaves four states. The one shown is 1, neither the
  // first nor the last added. Once 1, 4 and 32 are removed together, 2 takes its place.
  for (unsigned state : {32, 2, 1, 2, 4}) buttons().storeButtonAddState({state});
  EXPECT_EQ(buttons().states().size(), 4u);
  EXPECT_EQ(buttons().presentedState(), 1u);
  buttons().storeButtonRemoveState(1 | 4 | 32);
  EXPECT_EQ(buttons().presentedState(), 2u);
}

TEST_F(RoomsBarTest, MoneyFliesAndIsCountedPieceByPiece) {
  reachLobby();
  own(0, 100);
  auto& money = *bar().money;
  auto& pool = *StatObjectsController::ME;
  constexpr auto COINS = MoneyInventory::COINS;
  // The number of pieces follows the share of the whole sum: 100 out of 1,000 with at most 20
  // pieces gives 20 * 100 / 1000 = 2, while 100 out of 100 gives all 20. For small sums it doesn't
  // grow steadily: 8 makes eight pieces, but 9 makes six.
  for (auto [diff, total, most, pieces] : {std::tuple(10, 10, 20, 7u),
                                           {8, 8, 20, 8u},
                                           {9, 9, 20, 6u},
                                           {100, 100, 20, 20u},
                                           {100, 1000, 20, 2u}}) {
    EXPECT_EQ(pool.produceStatObjects(COINS, diff, total, most).size(), pieces) << diff;
  }

  auto pieces = pool.produceStatObjects(COINS, 10, 10, 3);
  auto last = std::dynamic_pointer_cast<StatObject>(pieces.front());
  ContainerCoins::ME->addChild(last);
  last->pos(300, 600);
  // Locked money belongs to the player already, but the counter stays at 100 until the pieces
  // arrive.
  hud()->addLockedMoney(&StatsAction::GIFT, {0, 10});
  std::vector<std::string> seen;
  StatsUpdateWithObjects2::run("test", {0, 10}, {&money, [&] { seen.push_back("end"); }},
                               {&money, [&](int) { seen.push_back(money.coinDisplay()); }}, pieces, 600);
  pass(1.2);
  // Three pieces for 10 coins count 3, 3 and 4. The last one takes the remainder, so that the
  // counter ends exactly at 110, and the end is reported after it.
  EXPECT_EQ(seen, (std::vector<std::string>{"103", "106", "110", "end"}));
  EXPECT_EQ(last->y(), 600 - 165);
  EXPECT_FALSE(last->parent());
  // The piece that has landed goes back to the pool and is handed out again, so nobody may hold on
  // to a piece after its flight.
  EXPECT_EQ(pool.produceStatObjects(COINS, 1, 1, 1).front(), last);

  // A flying coin must reach the counter from any place.
  for (Point from : {Point{100, 900}, Point{900, 900}, money.iconOf(COINS)}) {
    bool arrived = false;
    last->xy(from);
    RoomsHudContainer::ME->addThruPath(COINS, last, 1, {&money, [&] { arrived = true; }});
    EXPECT_TRUE(runUntil([&] { return arrived; }, 3));
    EXPECT_LT(last->y(), 74);
  }

  // When a second prize arrives while the counter still counts up the first one, the rest of the first is
  // added at once.
  hud()->addLockedMoney(&StatsAction::GIFT, {0, 100});
  // The first step is shown at once: 110 + 30 = 140. The second call adds the open 60, which gives
  // 200, and its own 5 + 5 lead to 210.
  money.startCoinBumping(0.1, {30, 30, 30});
  EXPECT_EQ(money.coinDisplay(), "140");
  money.startCoinBumping(0.1, {5, 5});
  pass(0.5);
  EXPECT_EQ(money.coinDisplay(), "210");
  EXPECT_EQ(money.getChildAt(1)->scaleX(), 1);

  // Steps that are shorter than a frame do not make it late.
  hud()->addLockedMoney(&StatsAction::GIFT, {0, 60});
  // 60 steps of 1/240 second take 0.25 seconds. With one step per frame, at 60 frames a second,
  // they would need a whole second, so several must be counted in one frame.
  money.startCoinBumping(1.0 / 240, std::vector(60, 1));
  pass(0.3);
  EXPECT_EQ(money.coinDisplay(), "270");

  money.startBlink(Money::BLINK_COIN);
  EXPECT_EQ(findPicture("hudtop-chips")->color(), 0xFFCCCCu);
  pass(0.7);
  EXPECT_EQ(findPicture("hudtop-chips")->color(), 0xFFFFFFu);
}

TEST_F(RoomsBarTest, TheOverlayKeepsTouchesOffAndNeverForGood) {
  reachLobby();
  std::string tab;
  bar().money->openStore = {&bar(), [&](const std::string& name) { tab = name; }};
  // Presses the coin counter and tells whether the press got through to it. The noted tab is
  // emptied at the same time, so an earlier press can't pass for a new one.
  auto takesTouches = [&] {
    tapPicture("hudtop-chips");
    return std::exchange(tab, "") == "COINS";
  };
  // The second round shows that an overlay that ran out can be shown again with a full waiting
  // time.
  for (int slow = 0; slow < 2; ++slow) {
    bar().playLoadingHud("payment");
    EXPECT_FALSE(takesTouches());
    pass(14);
    // Asking again under the same name doesn't prolong the wait. The time counts from the first
    // call, and after 14 + 1.1 seconds the overlay is gone by itself.
    bar().playLoadingHud("payment");
    EXPECT_TRUE(bar().isLoadingHudPlaying());
    picture("app_bar_loading");
    pass(1.1);
    EXPECT_FALSE(bar().isLoadingHudPlaying());
    EXPECT_TRUE(takesTouches());
  }
  bar().playLoadingHud("one");
  bar().playLoadingHud("two");
  // One call to hide is enough to free the touches, even though a second name was shown in
  // between.
  bar().hideLoadingHud("one");
  EXPECT_TRUE(takesTouches());
}

}  // namespace
}  // namespace varlo
