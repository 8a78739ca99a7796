/*
 * Tests how the live cards are ranked, laid out, updated and tapped, in the lobby, on the live
 * page and in the store. Most tests reach a screen, set the state of the controllers with scripted
 * calls, and then check texts, screens or balances. Many call `endPolls` first, and some replace
 * the engine's data source to count what the app asks for. Such a replacement must be undone
 * before the test needs the server again. Time moves in two ways: `pass` plays the app forward,
 * while `clock().pass` moves the clock as if the device slept.
 */
#include <set>

#include "domain/context/hud_services.h"
#include "domain/features/server_features.h"
#include "host/features/chats.h"
#include "host/features/vip.h"
#include "platform/billing/store_stand_in.h"
#include "support/model.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/live/store_label_controller.h"
#include "varlo/features/missions/mission_messages.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/hud/live/cards/daily_mission_card.h"
#include "varlo/hud/live/cards/marathon_card.h"
#include "varlo/hud/live/cards/promo_card.h"
#include "varlo/hud/live/cards/tourney_card.h"
#include "varlo/hud/live/feature_cards_controller.h"
#include "varlo/hud/live/offers/invitation_cards.h"
#include "varlo/hud/live/offers/payment_cards.h"
#include "varlo/hud/live/offers/spin_cards.h"
#include "varlo/hud/live/offers/zivovo_card.h"
#include "varlo/live/scripted.h"
#include "varlo/person.h"

using namespace varlo;
using enum Feature;

namespace {

// Finds cards by their class instead of by their position, because their order depends on weights
// that can differ from one run to the next.
class Cards : public LiveTest {
 protected:
  /// Waits until the live card of the class `Card` has loaded, scrolls to it, and returns it.
  template <class Card>
  Card& reach() {
    // `find` gives nothing until the card exists, so that is checked before `loaded`.
    await(
        typeid(Card).name(), [] { return find<Card>() && find<Card>()->loaded(); }, 15);
    // Scrolls down while the middle of the card is below 860, and the next loop scrolls up while
    // it is above 280. The limit of eight drags ends the loop if the page cannot scroll far
    // enough.
    for (int drags = 0; drags < 8 && middleOf(*find<Card>()).y > 860; ++drags) swipe({40, 800}, {40, 450});
    for (int drags = 0; drags < 8 && middleOf(*find<Card>()).y < 280; ++drags) swipe({40, 450}, {40, 800});
    pass(0.7);  // he looks
    return *find<Card>();
  }
  template <class Card>
  void tapAt(double x, double y) {
    pass(0.4);  // the cards may have just changed
    // The point is given in the card's own coordinates. It is converted after `reach` has
    // scrolled, since an earlier conversion would point to where the card used to be.
    Point at = reach<Card>().localToGlobal({x, y});
    tap(at.x, at.y);
    // Plays one frame, so that the app can act on the tap before the test looks at the result.
    pass(1.0 / 60);
  }
  void openDeals() {
    closeScreens();
    screens().SHOP.trigger(nullptr, {"FEATURE"});
    ASSERT_TRUE(opens(screens().SHOP));
  }
  // Sets the outcome of the next purchase only, so call it before each tap that should lead to a
  // payment.
  static void willPay(StoreStandIn::Kind outcome = StoreStandIn::GOOD) {
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {outcome});
  }
};

/// A card that counts its updates. If `FAILS_IN` is 1, it throws when it is built. If it is 2, it throws when
/// it is updated.
template <int FAILS_IN>
struct FrailCard : FeatureCard {
  // Each value of `FAILS_IN` makes a class of its own with its own counter. The counters are
  // static and nothing resets them, so a second test that used these cards would have to compare
  // with the count at its start.
  static inline int updates = 0;
  void build() override {
    // Throws before the card starts to listen, so a card that cannot be built never hears the
    // event.
    if (FAILS_IN == 1) throw MorveskError("it cannot be built");
    ZivovoController::ME->ZIVOVO_UPDATE_EVENT.listen({this, [this] { update(); }});
  }
  void onUpdate() override {
    // Counts before it may throw, so an update that fails is counted too.
    ++updates;
    if (FAILS_IN == 2) throw MorveskError("it cannot be updated");
  }
  static Ref<FeatureCard> create() { return make<FrailCard>(); }
};

/// A card that counts the taps on it.
struct TappedCard : FeatureCard {
  int taps = 0;
  void build() override {}
  void onUpdate() override {
    // Every update adds the tap area again. The test below updates the card before each press and
    // still expects one count for one tap.
    addTapArea({this, [this] { ++taps; }});
  }
};

}  // namespace

// The first tap falls on the place of the card before the card is there. After a pause of two
// seconds, a press on the new card must count, even though an update comes right before it.
TEST_F(Cards, ACardThatHasJustBeenUpdatedHearsAHandThatHasPressedItBefore) {
  reachLobby();
  auto card = make<TappedCard>();
  card->draw();
  Point at = card->localToGlobal({384, 150});
  tap(at.x, at.y);
  navigator()->addMain(card);
  card->loadComplete();
  card->update();
  const std::pair<double, int> presses[]{{2, 1}, {0.3, 1}, {2, 2}};  // seconds before each, and taps after it
  // The card counts 1 after the first press, still 1 when the second follows after 0.3 seconds,
  // and 2 after another pause of two seconds.
  for (auto [pause, taps] : presses) {
    pass(pause);
    card->update();
    tap(at.x, at.y);
    EXPECT_EQ(card->taps, taps) << "after " << pause
                                << " s; the second press of a double click is not for news";
  }
}

TEST_F(Cards, ThePollAsksAtEveryFifthTick) {
  reachLive();
  auto sent = make<SentRequests>();
  // From here on, requests are collected in `sent` and do not reach the server. The real source is
  // kept, to be put back after the loop.
  auto engine = std::exchange(VarloContext::ME->engineDataSource, sent);
  int asked = 0;
  for (int tick = 0; tick < 10; ++tick) {
    Pinger::ME->PING_EVENT.dispatch(tick);
    asked += static_cast<int>(std::ranges::count_if(sent->all, [](const auto& request) {
      return std::dynamic_pointer_cast<LiveRequest>(request) != nullptr;
    }));
    sent->all.clear();
    // The list is cleared after each tick, and `asked` adds up. With five ticks to a poll, the sum
    // is 1 for ticks 0 to 4, and 2 for ticks 5 to 9.
    EXPECT_EQ(1 + tick / LiveController::TICKS_PER_POLL, asked) << tick;
  }
  VarloContext::ME->engineDataSource = engine;

  auto players = [](int count) {
    return varlo::sent("gr", [count](auto& output) { output.writeInt(count); });
  };
  // The message carries the number of games, then each game followed by its report. The total is 7
  // + 30 = 37, and a game that was not sent has no report.
  hear(arrived<GameReports>(
      {2, varlo::sent(VeltoBingoo::ME), players(7), varlo::sent(ZaviVBB::ME), players(30)}));
  const auto& reports = *LiveController::ME->reports();
  EXPECT_EQ(7, reports.getGameReport(*VeltoBingoo::ME)->playersConnected);
  EXPECT_EQ(37, reports.playersConnected());
  EXPECT_FALSE(reports.getGameReport(*AmbloBingoo::ME));
}

TEST_F(Cards, ListsRankWhatIsGoingOn) {
  auto& items = *FeatureItemsController::ME;
  reachLive();
  endPolls();
  auto weight = [](Feature feature, FeatureItem::Place place) { return item(feature)->weight(place); };
  auto marathon = [](int minutesToStart, int secondsToGo) {
    return [=] { reschedule(MarathonController::ME->marathon(), minutesToStart, secondsToGo); };
  };
  // The rows run in order and build on each other. A row with an empty cause looks at another
  // feature under the cause above it: `prizeRounds(10)` gives the mega round 6 and 8, and the
  // ordinary round 0 and 4. The marathon rows test a border: at 180 minutes before the start it
  // stays out of the lobby, and at 179 it weighs 8 there.
  const struct {
    std::function<void()> cause;
    Feature feature;
    int lobby, live;
  } cases[] = {
      {marathon(1440, 99999), MarathonItem, 0, 0},
      {marathon(180, 99999), MarathonItem, 0, 4},
      {marathon(179, 99999), MarathonItem, 8, 7},
      {marathon(0, -30 * 60), MarathonItem, 0, 4},
      {marathon(0, -61 * 60), MarathonItem, 0, 0},
      {marathon(0, 600), MarathonItem, 8, 8},
      {[] { prizeRounds(30); }, MegaSpecialRoundItem, 0, 4},
      {[] {}, SpecialRoundItem, 0, 0},
      {[] { prizeRounds(10); }, MegaSpecialRoundItem, 6, 8},
      {[] {}, SpecialRoundItem, 0, 4},
      {[] { prizeRounds(1); }, SpecialRoundItem, 7, 8},
      {[] {}, DailyMissionItem, 5, 5},
      {[] { dailyProgress(0, 9999), dailyProgress(1, 9999), dailyProgress(2, 9999); }, DailyMissionItem, 0,
       1},
      {[] { PlayerInfo::ME->blocked = true; }, PromoItem, 0, 0},
      {[] { PlayerInfo::ME->blocked = false; }, PromoItem, 8, 8},
  };
  for (const auto& row : cases) {
    row.cause();
    EXPECT_EQ(row.lobby, weight(row.feature, &Weights::lobby)) << item(row.feature)->name();
    EXPECT_EQ(row.live, weight(row.feature, &Weights::live)) << item(row.feature)->name();
  }

  InboxxController::ME->clear();  // removes the inbox letter, whose card would be the first in every list
  std::set<Feature> leaders;
  auto hasCard = [](const FeatureItem& one) { return FeatureCardsController::ME->hasCard(one); };
  // The table leaves the marathon and the promotion tied at 8 in the lobby, ahead of the special
  // rounds at 7. Forty lists give both of them the chance to come first.
  for (int build = 0; build < 40; ++build) {
    auto lobby = items.createLobbyList(hasCard);
    ASSERT_EQ(4u, lobby.size()) << "what has no card takes no place";
    // `std::greater` accepts equal neighbours, so a tie passes in either order.
    EXPECT_TRUE(std::ranges::is_sorted(lobby, std::greater(), &FeatureItem::lastStoredValue));
    leaders.insert(lobby.front()->feature());
  }
  EXPECT_EQ((std::set{MarathonItem, PromoItem}), leaders) << "equal weights take turns";

  // Without the server's time, the list cannot rank the card that announces special rounds. It must still
  // have the other cards.
  auto props = make<RemoteProps>(*RemoteProps::ME);
  RemoteProps::ME = nullptr;
  EXPECT_FALSE(items.createLiveList().empty());
  RemoteProps::ME = props;
  ++expectedErrors;
}

TEST_F(Cards, TheStoresButtonTakesTheOffersInTurn) {
  reachLive();
  endPolls();
  // Stands in for the hud and records each label that the controller sends, so the test can count
  // the changes and check their order.
  struct Labels : TestHud, LiveServices {
    void notifyLiveReady() override {}
    void updateStoreLabel(std::string_view name) override { shown.emplace_back(name); }
    std::vector<std::string> shown;
  } labels;
  auto* bar = hud();
  twoForOne(50'000, 0);
  paymentBonus(50'000);
  luckySpin(50'000, true);
  pass(26);
  VarloContext::ME->hudServices(&labels);
  StoreLabelController::ME->update();
  pass(4);
  StoreLabelController::ME->update();
  EXPECT_EQ(1u, labels.shown.size()) << "not twice in ten seconds";
  // Moves only the juggler, which runs the delayed calls. The clock stands still unless it is
  // moved as well, as in the next line.
  auto wait = [](double seconds) { juggler->advanceTime(seconds); };
  // Four seconds have passed since the first label, and seven more make eleven. That is beyond the
  // ten seconds, so the update that was held back now comes through.
  clock().pass(7);
  wait(7);
  EXPECT_EQ(2u, labels.shown.size()) << "but no news is forgotten";
  // Removes the repeated label, so that the list holds one entry for each offer in turn.
  labels.shown.pop_back();
  // The next offer comes between 175 and 180 seconds from here, and the one after it takes between
  // 182 and 187 more.
  wait(175);
  EXPECT_EQ(1u, labels.shown.size());
  wait(5);
  EXPECT_EQ((std::vector<std::string>{"PaymentLimitedPromoItem", "PaymentBonusItem"}), labels.shown);
  wait(182);
  EXPECT_EQ(2u, labels.shown.size()) << "each stays longer than the one before";
  wait(5);
  EXPECT_EQ(3u, labels.shown.size());
  // `labels` is a local object, so the context must get the real hud back before the test ends and
  // the pointer becomes invalid.
  VarloContext::ME->hudServices(bar);
}

TEST_F(Cards, TheStoresButtonSoonLeavesAnOfferThatHasEnded) {
  reachLobby();
  endPolls();
  // The bonus has 30 seconds. After 25 of them the button is told to show it, and 6 seconds later
  // it is over.
  paymentBonus(30);
  pass(25);
  hud<LiveServices>()->updateStoreLabel(StoreButton::PAYMENT_BONUS);
  pass(6);
  ASSERT_TRUE(shows(Dictio::get("timesup"))) << texts();
  await(
      "the next offer", [] { return !shows(Dictio::get("timesup")); }, 20);
}

TEST_F(Cards, ACardThatFailsOrIsOverLeavesTheOthersStanding) {
  reachLive();
  endPolls();
  auto& table = *FeatureCardsController::ME;
  table.map(DiscoverItem, FrailCard<1>::create);
  table.map(ReplayItem, FrailCard<2>::create);
  table.map(RatingItem, FrailCard<0>::create);
  // Of the four features, only `RatingItem` keeps a card. `DiscoverItem` throws when built and
  // `ReplayItem` when updated, which makes the two expected errors. `JamboreeItem` gets no card,
  // and that is not an error.
  auto& cards = lay({DiscoverItem, JamboreeItem, ReplayItem, RatingItem}).cards();
  expectedErrors = 2;
  ASSERT_EQ(1u, cards.size());
  // The card keeps the index 3 from the requested list but stands at the top, so the missing cards
  // leave no gap.
  EXPECT_EQ(3, cards.front()->index);
  EXPECT_EQ(20, cards.front()->y());
  // Raises the event that these cards listen to. A card that was dropped but still listening would
  // count a second update.
  jar(10);
  EXPECT_EQ(1, FrailCard<2>::updates) << "who is dropped hears nothing more";
  EXPECT_EQ(2, FrailCard<0>::updates);

  // An update of the cards must not restart their countdowns. The card of an expired offer must say that it
  // has expired.
  twoForOne(20, 0);
  prizeRounds(1);
  lay({SpecialRoundItem, PaymentLimitedPromoItem});
  pass(8);
  // If this update restarted the countdown, the offer would show nearly its full 20 seconds again.
  FeatureItemsController::ME->update();
  EXPECT_EQ(2u, column->cards().size());
  EXPECT_TRUE(shows("00'09")) << texts();
  // 8 + 12 seconds use up the 20 seconds of the offer.
  pass(12);
  EXPECT_TRUE(shows(Dictio::get("expired"))) << texts();

  tapCard(730, 150);
  pass(5.5);
  EXPECT_TRUE(shows(Dictio::get("nextRounds")));
  pass(1);
  EXPECT_FALSE(shows(Dictio::get("nextRounds"))) << "the schedule closes by itself";
  prizeRounds(60);
  FeatureItemsController::ME->update();
  EXPECT_EQ(1u, column->cards().size());

  // One live card shows the winners of the jackpot in turn, beginning with the last one. It must not begin
  // again when the live cards are updated.
  auto feeds = make<JackpotFeeds>(*JackpotFeeds::ME);
  // The second winner must be a copy. If both entries were the same object, the second amount
  // would overwrite the first.
  feeds->feeds = {feeds->feeds.front(), make<JackpotFeed>(*feeds->feeds.front())};
  feeds->feeds[0]->money = sum(111, 0);
  feeds->feeds[1]->money = sum(222, 0);
  hear(feeds);
  lay({JackpotFeedItem});
  // The last winner comes first, then the one before, and then it starts over. The update before
  // each check must not disturb this, and 4.5 seconds are enough to reach the next winner.
  for (const char* amount : {"222", "111", "222"}) {
    FeatureItemsController::ME->update();
    EXPECT_TRUE(shows(amount)) << texts();
    pass(4.5);
  }
}

TEST_F(Cards, ThoseOfTheLobbyAndOfTheLivePageLeadWhereTheySay) {
  reachLive();
  // Releasing a finger beside the button does not collect the prize, and the button still works afterwards.
  dailyProgress(0, 9999);
  enterRoom();
  auto openPage = [&] {
    await("the menu", [] { return findPicture("hudtop-menu"); });
    tapPicture("hudtop-menu");
    pass(1);
    tapText(Dictio::get("live"));
    ASSERT_TRUE(opens(screens().LIVE));
  };
  openPage();
  reach<DailyMissionFeatureCard>();
  Point button = middleOf(*find<BgGreenButton>());
  // Presses the button but lets go 60 pixels above it.
  swipe(button, {button.x, button.y - 60});
  EXPECT_TRUE(find<BgGreenButton>()->enabled());
  tapAt<DailyMissionFeatureCard>(620, 170);
  pass(0.6);
  EXPECT_TRUE(shows(Dictio::get("missionExclusiveVips"))) << texts();

  tapAt<TourneyFeatureCard>(400, 150);
  await(
      "the word on the tournament", [] { return shows(Dictio::get("tourneynotstarted")); }, 15);
  await("the chat", [] { return ZuvController::ME->available(); });
  hud<NoticeServices>()->removeHudMessages();
  pass(1);
  swipe({40, 300}, {40, 900});
  picture("app_live_page");
  tapAt<MarathonFeatureCard>(400, 150);
  ASSERT_TRUE(opens(screens().MARATHON));
  leaveRoom();

  // In the lobby this card leads into the room. Then the page is opened over that room, and the
  // same tap has only to close the page.
  tapAt<PromoFeatureCard>(550, 100);
  await("the room", inRoom);
  openPage();
  tapAt<PromoFeatureCard>(550, 100);
  EXPECT_TRUE(closes(screens().LIVE, 3)) << "the room is beneath the page";
}

TEST_F(Cards, TheTournamentsFollowsTheClockInTheLobby) {
  reachLive();
  lay({TourneyItem});
  EXPECT_TRUE(shows(Dictio::get("StartsAt"))) << texts();
  // The clock jumps without any frames being played, so the card has to read the time anew and
  // cannot count seconds by itself.
  clock().pass(165);  // the device sleeps, until less than a minute before the tournament
  await(
      "the last minute", [] { return shows(Dictio::get("soon")); }, 5);
  tapCard(400, 150);
  pass(0.6);
  EXPECT_TRUE(shows(Dictio::get("changegame") + " zavi")) << texts();
  hud<NoticeServices>()->removeHudMessages();
  await(
      "its start", [] { return shows(Dictio::get("endsIn")); }, 60);

  auto silent = make<SentRequests>();
  auto engine = std::exchange(VarloContext::ME->engineDataSource, silent);
  pass(60);
  auto asked = std::ranges::count_if(silent->all, [](const auto& request) {
    return std::dynamic_pointer_cast<TourneyQueueRequest>(request) != nullptr;
  });
  // Three to five requests in 60 seconds mean one about every 12 to 20 seconds.
  EXPECT_GE(asked, 3);
  EXPECT_LE(asked, 5) << "it is as patient as in the room";
  // The real source must be back before the tap, because entering the room needs answers from the
  // server.
  VarloContext::ME->engineDataSource = engine;
  tapCard(400, 150);
  column->dispose();
  await("the room", inRoom);
}

TEST_F(Cards, WhatBeginsIsAskedForWhenItsClockHasRunOut) {
  reachLive();
  endPolls();
  reschedule(MarathonController::ME->marathon(), 1, 9000);
  reschedule(PromoController::ME->promo(), 1, 9000);
  luckySpin(60);
  lay({MarathonItem, PromoItem, LuckySpinItem});
  EXPECT_TRUE(shows(Dictio::get("startsIn")) && shows(Dictio::get("nextspinin"))) << texts();
  clock().pass(60);  // the device sleeps
  // All three countdowns ended while the device slept. These frames let the cards notice it, and
  // `settle` lets the answers arrive.
  pass(3);
  settle();
  EXPECT_FALSE(shows(Dictio::get("startsIn"))) << texts();
  EXPECT_TRUE(shows(Dictio::get("willendin")) && shows(Dictio::get("luckOfferIntro"))) << texts();
}

TEST_F(Cards, ALinkThatStartsTheAppFindsThemOnTheLivePage) {
  reachLobby();
  restart();
  App::ME->invoke(std::vector<std::string>{"varlo://open?goto=live"});
  ASSERT_TRUE(opens(screens().LIVE));
  EXPECT_TRUE(find<PromoFeatureCard>()) << texts();
}

TEST_F(Cards, AStoreThatALinkOpensBeforeTheirListHasComeGetsThemThen) {
  auto edit = [this](auto change) {
    // Holds the server while its gateway is changed. The hold ends with this function, so the
    // server goes on right after the change.
    auto held = local.server.hold();
    local.server.gateway.edit(change);
  };
  reachLobby();
  edit([](const host::Request& request, host::Reply& reply) {
    // Empties the answer that carries the list of features, so the store opens without any cards.
    if (request.message->alias() == "lr") reply.objects.clear();
  });
  restart();
  App::ME->invoke(std::vector<std::string>{"varlo://open?goto=shop"});
  ASSERT_TRUE(opens(screens().SHOP));
  EXPECT_FALSE(find<FeatureCard>());
  edit(nullptr);
  // Tick 0 is one at which the app polls, so the list is asked for at once and the test need not
  // wait for the next poll.
  Pinger::ME->PING_EVENT.dispatch(0);
  await("the deals", [] { return find<ZivovoFeatureCard>(); });
}

TEST_F(Cards, AnOpenStoreGoesOnToTheDealOfTheNextDay) {
  constexpr double TO_MIDNIGHT = 6400;
  // Leaves 40 seconds until midnight. Reaching the store uses up some of them, and the 45 seconds
  // further down always cross midnight.
  skip(TO_MIDNIGHT - 40);
  reachLive();
  openDeals();
  reach<BonusSpinFeatureCard>();
  auto today = ProductsController::ME->findDeal();
  pass(45);
  settle();
  EXPECT_NE(ProductsController::ME->findDeal(), today);
  EXPECT_FALSE(shows(Dictio::get("expired"))) << texts();
  picture("app_live_next_deal");
}

TEST_F(Cards, ALettersCardStaysUntilItIsRead) {
  reachLobby();
  settle();
  // A weak reference does not keep the card alive. If it still holds after the letter was closed,
  // the card was not replaced by a new one.
  Weak card(find<InboxFeatureCard>());
  tapAt<InboxFeatureCard>(384, 100);
  ASSERT_TRUE(opens(screens().NOTIFICATION));
  // Going back does not count as reading, so the card stays. Only "ok" in the letter removes it.
  back();
  ASSERT_TRUE(closes(screens().NOTIFICATION));
  EXPECT_TRUE(card) << "the cards stay as they are";
  tapAt<InboxFeatureCard>(384, 100);
  ASSERT_TRUE(opens(screens().NOTIFICATION));
  tapText("ok");
  EXPECT_FALSE(find<InboxFeatureCard>());
}

TEST_F(Cards, ThoseForMembersAndFriendsComeWithTheirCause) {
  // A live card can appear in the lobby if its `weight` is above 0. Some weights are random, so ask many
  // times.
  auto offers = [](Feature feature) {
    // One weight above 0 is enough for true. False means that a hundred looks in a row gave none.
    for (int look = 0; look < 100; ++look) {
      if (item(feature)->weight(&Weights::lobby) > 0) return true;
    }
    return false;
  };
  reachLive();
  awaitChat();
  const std::initializer_list<Feature> OFFERS{VipDealsItem, PaymentBonusItem, FriendGiftItem};
  for (auto feature : OFFERS) EXPECT_FALSE(offers(feature)) << item(feature)->name();
  takeProfile();
  Person bea(local, "Bea");
  // Writes the stars, the chat group and the payment bonus straight to the server. The app learns
  // of them only after the restart below.
  onHost([&](host::Backend& backend) {
    backend.the<host::Vips>().addStars(player(), 60);
    backend.the<host::Chats>().openGroup("", 0, {player(), bea.id});
    backend.database.run("REPLACE INTO paymentBonus VALUES(?, 25, ?)", {player(), backend.now()});
  });
  restart();
  reachLive();
  awaitChat();
  VipController::ME->upgrade();
  settle();
  closeScreens();
  for (auto feature : OFFERS) EXPECT_TRUE(offers(feature)) << item(feature)->name();

  lay({VipDealsItem});
  tapCard(400, 150);
  EXPECT_TRUE(opens(screens().VIP_STORE));
  openDeals();
  lay({PaymentBonusItem});
  closeScreens();
  tapCard(400, 150);
  EXPECT_TRUE(opens(screens().SHOP));
  column->dispose();
  tapAt<GiftFeatureCard>(400, 150);
  await("the friends", [] { return shows("Bea"); });
}

TEST_F(Cards, MoneyIsCountedWhenItHasLanded) {
  reachLive();
  endPolls();
  dailyProgress(0, 9999);
  lay({DailyMissionItem});
  int before = coins();
  tapOn<BgGreenButton>();
  auto collected = make<DailyMissionCollected>();
  const auto& mission = *DailyMissionController::ME->getMissions()->missions.front();
  collected->missionId = mission.id;
  hear(collected);
  // The balance grows as soon as the answer is heard, while the hud keeps the same amount locked
  // until the coins have landed. After six seconds nothing may be locked.
  EXPECT_EQ(before + mission.money->coins, coins());
  EXPECT_EQ(mission.money->coins, hud()->getLockedMoney().coins);
  pass(6);
  EXPECT_TRUE(hud()->getLockedMoney().nil());
}

TEST_F(Cards, ThoseOfTheStoreSellOnlyWhatIsPressedAndPaid) {
  skip(12 * 3600);  // moves the clock to a time at which the store has its two-for-one offer
  reachLive();
  openDeals();
  reach<ZivovoFeatureCard>();
  pass(3);
  swipe({40, 300}, {40, 1000});
  swipe({40, 300}, {40, 1000});
  picture("app_live_deals");

  tapAt<PaymentLimitedFeatureCard>(400, 150);
  EXPECT_TRUE(opens(screens().LIMITED_PROMO));
  openDeals();
  tapAt<VipStoreFeatureCard>(400, 150);
  EXPECT_TRUE(opens(screens().VIP_STORE));
  openDeals();
  tapAt<LuckySpinFeatureCard>(400, 150);
  EXPECT_TRUE(opens(screens().LUCKY_SPIN));

  // The piggy bank cannot be opened while it is less than a fifth full, nor without a payment, and it pays
  // only once.
  openDeals();
  tapAt<ZivovoFeatureCard>(400, 150);
  pass(0.6);
  EXPECT_TRUE(shows(Dictio::get("zivovonotloaded"))) << texts();
  hud<NoticeServices>()->removeHudMessages();
  auto& savings = *ZivovoController::ME;
  // Puts in enough points for 600 coins, which is a full piggy bank.
  savings.addXp(600 * savings.jar()->xpStep);
  savings.checkRequest();
  int before = coins();
  willPay(StoreStandIn::CANCELLED_BY_PLAYER);
  tapAt<ZivovoFeatureCard>(400, 150);
  pass(3);
  // This picture belongs to a piggy bank that has not burst. A cancelled payment must leave it and
  // the balance as they were.
  EXPECT_TRUE(findPicture("zivovo_empty"));
  EXPECT_EQ(before, coins());
  willPay();
  tapAt<ZivovoFeatureCard>(400, 150);
  await(
      "the burst", [] { return !findPicture("zivovo_empty"); }, 10);
  EXPECT_EQ(600, hud()->getLockedMoney().coins) << "the counter waits for the coins";
  film("app_live_piggy_bursts", 3);
  await(
      "the empty one", [] { return findPicture("zivovo_empty") && shows(Dictio::get("fillingup")); }, 10);
  // The balance has grown by 600 once, although the card was tapped twice with a full bank.
  EXPECT_EQ(before + 600, coins());
  EXPECT_TRUE(hud()->getLockedMoney().nil());

  // Dragging over the button of the deal buys nothing, but a tap does.
  openDeals();
  Point price = reach<BonusSpinFeatureCard>().localToGlobal({620, 150});
  swipe(price, {price.x, price.y - 80});
  settle();
  EXPECT_FALSE(Dialogs::ME->current());
  // This is the second purchase that is paid for in this test. The cancelled one is not among the
  // two reports expected at the end.
  willPay();
  // The drag may have moved the page, so the place of the button is worked out again.
  price = reach<BonusSpinFeatureCard>().localToGlobal({620, 150});
  press(price.x, price.y);
  // an update of the cards while the finger is down must not cancel the tap
  FeatureItemsController::ME->update();
  pass(1.5);
  release(price.x, price.y);
  ASSERT_TRUE(opens(screens().PURCHASE_SETTLED));
  EXPECT_TRUE(shows(Dictio::get("bought")));
  ASSERT_TRUE(opens(screens().DEAL_SPIN));
  pass(4);
  // The app reports each purchase as an error, so that the server can count purchases. The test expects two
  // such reports.
  expectedErrors = 2;
}
