// Tests the store and its offers by presses in the whole app.
#include <numbers>

#include <gmock/gmock.h>

#include "domain/flags/flags.h"
#include "domain/navigation/deep_link_invocation.h"
#include "host/features/vip.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/components/buttons.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/features/live/store_label_controller.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/hud/bar/labels/label_buttons.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/hud/chat/invite/invite_blocks.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/live/offers/invitation_cards.h"
#include "varlo/hud/live/offers/payment_cards.h"
#include "varlo/hud/live/offers/spin_cards.h"
#include "varlo/hud/popups/notices/credit_popup.h"
#include "varlo/hud/profile/steps.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/store/offers/limited_promo.h"
#include "varlo/hud/store/offers/time_bonus_popup.h"
#include "varlo/hud/store/offers/vip_store.h"
#include "varlo/hud/store/screen/home_purchase.h"
#include "varlo/hud/store/spins/deal_spin_popup.h"
#include "varlo/hud/store/spins/lucky_spin_popup.h"
#include "varlo/hud/store/tiles/store_help.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/person.h"
#include "varlo/store/shopper.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"

using namespace varlo;

namespace {

// Adds shortcuts for screens, cards, VIP levels and spins to the shopper. Some of them change only
// the app's own state and leave the host's records alone.
class StoreTest : public ShopperTest {
 protected:
  void tapBack() { tapOn<SecondaryScreenBackButton>(); }
  // Opens a screen directly, with the words that a link or a button would hand to it. An ASSERT
  // that fails here leaves only this function, and the test itself goes on.
  void show(NonPrimaryScreen& screen, Value::List carry = {}) {
    screen.trigger(nullptr, std::move(carry));
    ASSERT_TRUE(opens(screen)) << endOfLog();
  }
  /// Opens the deals tab and scrolls until the card of that class is in the middle.
  template <class Card>
  Card& dealsCard() {
    openStore();
    // Searches anew at each call and counts only cards inside the deals page, since a card of the
    // same class may also be found elsewhere.
    auto mine = [] {
      return findAll<Card>([](Card& card) { return find<HomePurchase>()->contains(&card); });
    };
    await(
        "the card", [&] { return !mine().empty(); }, 10);
    pass(7);  // waits, because the store's cards are filled one after the other
    // Each swipe pulls the page up by 300, at most eight times. If the page follows exactly, a
    // card at 1600 comes to 1300, 1000 and 700, and the loop stops there because that is not below
    // 850.
    for (int left = 8; left > 0 && middleOf(*mine()[0]).y > 850; --left) swipe({40, 800}, {40, 500});
    return *mine()[0];
  }
  // Sets the level in the app only. The host is not told, so its next status can replace this one.
  void becomeVip(int stars) {
    auto status = make<VipStatus2>();
    status->stars = stars;
    VipStatus2::ME = status;
  }
  // Hands the app the message that a spin is available, without a purchase and without the host.
  static void grantSpin() {
    auto spin = make<DealSpinAvailable>();
    spin->available = true;
    DealSpinController::ME->execute(spin);
  }
  /// Returns the numbers of the cards that are lit in the lucky spin. The first card has the number 0.
  static std::vector<int> litCards() {
    std::vector<int> lit;
    auto cards = findAll<LuckyItem>();
    for (int slot = 0; slot < static_cast<int>(cards.size()); ++slot) {
      // The search finds the cards in the opposite order of their slots: of 16 cards, slot 0 is
      // the last one found.
      if (cards[cards.size() - 1 - slot]->active()) lit.push_back(slot);
    }
    return lit;
  }
};

/// Returns `coming` as the next random number, if the test has set it.
struct LoadedRandom : Random {
  // Static, because Random::ME creates the instance itself and the test has no hold of it. The
  // value is used up by the first draw, and later draws are random again.
  static inline std::optional<double> coming;
  double next() override { return coming ? *std::exchange(coming, std::nullopt) : Random::next(); }
};

}  // namespace

// --- the store

TEST_F(StoreTest, SellsAPackOfEachTabAndCountsItIn) {
  reachLobby();
  openStore();
  pass(3);
  picture("app_store_deals");
  const struct {
    const char *tab, *id, *offer;
  } packs[] = {{"CASH", "cash.13", "220 Greens\n$4.99\n"},
               {"COINS", "coins.6", "200,000 Chips\n$49.99\n"},
               {"COMBO", "combo.21", "40 Greens + 2,200 Chips\n$1.99\n"}};
  for (auto [tab, id, offer] : packs) {
    SCOPED_TRACE(tab);
    openStore(tab);
    picture("app_store_" + lowerCase(tab));
    // Computed before the tap, because the money is booked as soon as the purchase is settled.
    auto expected = plus(balance(), *product(id)->money);
    tapOn(*tile(id));
    EXPECT_TRUE(Dialogs::ME->current()->body.starts_with(offer)) << Dialogs::ME->current()->body;
    answerDialog(0);
    // The purchase was confirmed in the dialog and not arranged with willPay(), which would have
    // counted the expected report itself.
    ++expectedErrors;
    await("the celebration", [] { return screens().PURCHASE_SETTLED.showing(); });
    EXPECT_EQ(balance(), expected) << "booked at once";
    // The balance already has the money, while the counters hold it back until it has flown in.
    EXPECT_TRUE(locked().equals(*product(id)->money)) << "and not shown yet";
    pass(0.6);
    picture("app_store_settled");
    celebrate();
    EXPECT_TRUE(shows(TextUtils::formatNumber(coins()))) << texts();
    EXPECT_EQ(booked(), expected);
    EXPECT_TRUE(screens().SHOP.showing());
  }
  pass(5);
  // Each price is rounded up for itself: $4.99 gives 5, $49.99 gives 50 and $1.99 gives 2, so 57
  // in all.
  EXPECT_EQ(VipStatus2::now().consumableGlimlets, 5 + 50 + 2) << "a star for each dollar";
  EXPECT_TRUE(StoreStandIn::ME->owned().empty());
}

TEST_F(StoreTest, TurnsItsPagesAndShowsWhatTheCatalogueHas) {
  reachLobby();
  openStore("COINS");
  // True if the middle of the tile lies between 0 and 768, the width of the screen. A tile one
  // page further, at 1152, is off it. The tile must exist.
  auto onScreen = [](const char* id) { return std::abs(middleOf(*tile(id)).x - 384) < 384; };
  EXPECT_LT(middleOf(*tile("coins.6")).x, middleOf(*tile("coins.5")).x) << "the dearest first";
  auto original = ProductsController::ME->resolveOriginalPrice(*product("coins.6"));
  EXPECT_TRUE(!original.empty() && shows(original));

  auto perDollar = [](double coins, const Product& pack) { return coins / pack.myPrice->priceInUSD; };
  // The piggy bank's coins for each dollar are the mark that every pack in the catalogue must stay
  // below, or the bank would not be the best bargain.
  double savings = perDollar(ZivovoController::ME->jar()->coinTopping, *product("zivovo.71"));
  for (const auto& pack : Products::ME->list) {
    EXPECT_LT(perDollar(static_cast<double>(pack->money->coinsEquivalent()), *pack), savings) << pack->id();
  }

  swipe({650, 500}, {100, 500});
  EXPECT_TRUE(onScreen("combo.26"));
  EXPECT_TRUE(shows(Dictio::get("combo[p]"))) << "the tab follows";
  EXPECT_FALSE(Dialogs::ME->current()) << "a swipe buys nothing";
  tapPicture("hudtop-greens");
  pass(0.1);
  EXPECT_TRUE(onScreen("cash.16")) << "a counter turns to its tab";

  tapBack();
  ASSERT_TRUE(closes(screens().SHOP));
  // Takes the cash packs from number 15 on out of the catalogue, so the dearest one left is 14,
  // and the link to the cash tab must show that one. The other link shows that capitals in a tab's
  // name do not matter.
  Products::ME->list.retain([](const auto& pack) { return pack->category != "CASH" || pack->item < 15; });
  for (auto [link, id] : {std::pair{"?goto=shop,CoMbO", "combo.26"}, {"?goto=shop,cash", "cash.14"}}) {
    DeepLinkInvocation::ME->loadVariables(link, DeepLinkInvocation::Origin::OUTSIDE);
    DeepLinkInvocation::ME->processActions();
    ASSERT_TRUE(opens(screens().SHOP));
    EXPECT_TRUE(onScreen(id)) << link;
  }
  EXPECT_EQ(findAll<PurchaseComponent>().size(), 16u) << "a tile without a product is hidden";

  // A reference to the live object, so each loadCount() below gives the state of that moment.
  const auto& pictures = HudAssets::ME->shop;
  tapBack();
  ASSERT_TRUE(closes(screens().SHOP));
  EXPECT_EQ(pictures.loadCount(), 1) << "what was just closed stays loaded";
  screens().SHOP.trigger();
  // The page is given up right after it was asked for, before it could open. It must neither
  // appear later nor leave a second hold on the pictures.
  navigator()->releaseSecondary(&screens().SHOP);
  pass(2);
  EXPECT_FALSE(screens().SHOP.showing());
  EXPECT_EQ(pictures.loadCount(), 1) << "the page was given up while it was loading";
  // Opening and closing two other screens pushes the store out of what is kept, and only then its
  // pictures are let go.
  for (auto* other : {&screens().PROFL, &screens().VIP_STARS}) {
    other->trigger();
    ASSERT_TRUE(opens(*other));
    navigator()->releaseSecondary(other);
    ASSERT_TRUE(closes(*other));
  }
  EXPECT_EQ(pictures.loadCount(), 0);
}

TEST_F(StoreTest, KeepsEachClickWithItsOwnPurchase) {
  reachLobby();
  // The callbacks belong to this object, so it is kept until the end of the test.
  auto owner = make<Object>();
  std::string called;
  auto note = [&](const char* name) { return Callback<>{owner.get(), [&called, name] { called += name; }}; };
  auto before = balance();

  // A cancelled purchase must take the loading sign away and must not run the callback.
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {StoreStandIn::CANCELLED_BY_PLAYER});
  clickBuy(product("coins.1"), note("cancelled"));
  pass(1);
  EXPECT_FALSE(Hud::ME->isLoadingHudPlaying());

  willPay();
  clickBuy(product("coins.1"), note("first"));
  // Clicked while the first purchase is under way. It has to be ignored: only "first" is called,
  // and only the money of coins.1 arrives.
  clickBuy(product("coins.2"), note("second"));
  celebrate();
  EXPECT_EQ(called, "first");
  EXPECT_EQ(balance(), plus(before, *product("coins.1")->money));

  for (auto* refusal : {&screens().UNDERAGE, &screens().PURCHASE_DISABLED}) {
    PlayerInfo::ME->overage = false;
    // On the second pass the player is both underage and barred from paying, and the notice about
    // the barred payment must win.
    PlayerInfo::ME->paymentDisabled = refusal == &screens().PURCHASE_DISABLED;
    clickBuy(product("coins.1"), note("refused"));
    ASSERT_TRUE(opens(*refusal));
    EXPECT_FALSE(Hud::ME->isLoadingHudPlaying());
    answerDialog();
  }
  EXPECT_EQ(called, "first");
}

TEST_F(StoreTest, ACelebrationUnlocksItsOwnMoneyAndNoMore) {
  reachLobby();
  // this money does not belong to the purchase, so the celebration of the purchase must not unlock it
  hud()->addLockedMoney(&StatsAction::ROLLBACK, {3, 70});
  willPay();
  clickBuy(product("combo.21"));
  await("the celebration", [] { return screens().PURCHASE_SETTLED.showing(); });
  // Closes the celebration before its end. The money of the purchase must be released all the
  // same, while the foreign 3 and 70 stay locked.
  navigator()->releasePopup();
  pass(4);
  EXPECT_TRUE(locked().equals({3, 70})) << locked().text();
  // Releases the foreign money, so that the second half begins with nothing locked.
  hud()->flushStats("test");

  // When two purchases arrive at the same moment, the player must get the money of both.
  auto expected = plus(plus(balance(), *product("cash.11")->money), *product("coins.1")->money);
  // Both payments arrive without a frame between them, so the second finds the celebration of the
  // first not yet begun.
  hud()->processPayment(product("cash.11"), true);
  hud()->processPayment(product("coins.1"), true);
  celebrate();
  EXPECT_EQ(balance(), expected);
}

TEST_F(StoreTest, APurchaseThatEndsWhileTheAppSleepsIsBookedAtOnceAndCelebratedLater) {
  reachLobby();
  auto expected = plus(balance(), *product("coins.1")->money);
  // While the app sleeps the purchase is booked but no celebration starts. It has to wait for
  // activate().
  App::ME->deactivate();
  hud()->processPayment(product("coins.1"), true);
  EXPECT_EQ(balance(), expected) << "else the ledger would offer it again";
  EXPECT_FALSE(screens().PURCHASE_SETTLED.showing());
  App::ME->activate();
  celebrate();
  EXPECT_EQ(booked(), expected);
}

TEST_F(StoreTest, APurchaseWhoseMoneyTheServerTurnsAwayIsNotLost) {
  reachLobby();
  auto pack = Products::ME->getPurchaseItems(VarloProduct::COINS).getFirst();
  Balance paid = plus(balance(), *pack->money);
  onHost(
      [&](host::Backend& backend) {  // another device takes the session as soon as the purchase is validated
        backend.server.gateway.edit(
            [&backend, pid = player(), once = true](const host::Request& request, auto&) mutable {
              // Only the first "gp" opens another session, because exchange() clears `once`. The
              // app's own session is then out of date when it comes to book the money.
              if (request.message->alias() == "gp" && std::exchange(once, false))
                backend.players.openSession(pid);
            });
      });
  willPay();
  clickBuy(pack);
  await("the refusal", [] { return Dialogs::ME->current() != nullptr; });
  pass(1);
  // The store still lists the purchase as owned, and this lets the next start deliver it.
  EXPECT_FALSE(StoreStandIn::ME->owned().empty());
  // The report that willPay() counted on belongs to the run that ends here, so it is not expected
  // of the restarted app.
  expectedErrors = 0;
  restart();
  comeIn();
  await("the money", [&] { return balance() == paid; });
  EXPECT_EQ(booked(), paid);
}

TEST_F(StoreTest, WhatTheServerHasNotSentIsNoError) {
  reachLobby();
  // Each of these steps takes away or empties something that the server normally sends. The lobby,
  // the first room and the offer's page must cope with that; the page then says that the offer has
  // ended, and its way back leads to the store.
  ProductSchedule::ME = nullptr;
  navigator()->reload();
  pass(1);
  await("the lobby", inLobby);
  hud<RoomBarServices>()->connectToFirstRoom(*Ref<Gamee>(VeltoBingoo::ME));
  hud<DealServices>()->notifyLastPurchasedDailyDeal(make<LastPurchasedDailyDeal>());
  PaymentLimitedPromo::ME = nullptr;
  show(screens().LIMITED_PROMO);
  EXPECT_TRUE(shows(Dictio::get("offerEnded")));
  tapBack();
  ASSERT_TRUE(opens(screens().SHOP));
}

TEST_F(StoreTest, MoneyComesBackOnEveryChannel) {
  reachLobby();
  auto& context = *VarloContext::ME;
  // Three channels each bring back 1 and 5, which makes 3 and 15. A channel that drops the
  // message, or one that handles it twice, would change the sum.
  auto expected = plus(balance(), {3, 15});
  for (auto* channel : {&context.loginDataHandler, &context.chatDataHandler, &context.engineDataHandler}) {
    auto back = make<Rollback>();
    back->money = make<StatsMoney>(1, 5);
    channel->dispatch(back);
  }
  EXPECT_EQ(booked(), expected);
}

TEST_F(StoreTest, APageThatWaitsInVainSaysSoAndLeavesTheWayFree) {
  reachLobby();
  // A task that nobody ever completes, so the page waits for it until its patience ends.
  auto silent = make<InvocationPreTaskBean>("silent", Callback<>());
  screens().VIP_STORE.pushPreTask(*silent);
  screens().VIP_STORE.trigger();
  // Expects that the notice is not there within 14 seconds but comes within the 2 after that, and
  // then goes away by itself. The store must open afterwards, so the vain wait may not block the
  // navigation.
  ASSERT_FALSE(opens(MorveskScreens::ME->NETWORK_CONNECT, 14));
  ASSERT_TRUE(opens(MorveskScreens::ME->NETWORK_CONNECT, 2));
  ASSERT_TRUE(closes(MorveskScreens::ME->NETWORK_CONNECT, 6));
  openStore();
}

TEST_F(StoreTest, ItsLinkLeadsToSupportWhileSomebodyIsThere) {
  Person olga(local, "Olga");
  local.obey("operator " + std::to_string(olga.id));
  olga.session = "0";
  olga.hello();
  takeProfile();
  closeScreens();
  openStore("CASH");
  EXPECT_FALSE(find<HelpPurchaseBtn>());
  await(
      "the operator",
      [&, frames = 0]() mutable {
        // The operator sends her request at every 60th check and not at each one. The counter
        // lives in the lambda, which is why that is mutable.
        if (++frames % 60 == 0) olga.send("qbozp");
        return HelpPurchaseBtn::available();
      },
      120);
  // Chooses a tab again now that somebody is there; on the cash tab, opened before, the button was
  // absent.
  openStore("COINS");
  picture("app_store_help");
  tapOn<HelpPurchaseBtn>();
  await("the chat", [] { return shows(Dictio::get("quiboKickoff")); });
}

TEST_F(StoreTest, TheVipStoreSellsThePacksOfThePlayersLevel) {
  reachLobby();
  tapOn(dealsCard<VipStoreFeatureCard>());
  ASSERT_TRUE(opens(screens().VIP_STORE));
  picture("app_store_vip_none");
  // Without a level the packs can be seen but not bought.
  for (auto* button : findAll<VipStoreButton>()) EXPECT_FALSE(button->enabled());
  tapBack();
  ASSERT_TRUE(opens(screens().SHOP));

  becomeVip(2);
  // Removes one pack from the catalogue, so that the page has to leave out its button and show
  // just two.
  Products::ME->list.retain([](const auto& pack) { return pack->id() != "varlo.vip.54"; });
  show(screens().VIP_STORE);
  picture("app_store_vip");
  auto buttons = findAll<VipStoreButton>();
  ASSERT_EQ(buttons.size(), 2u) << "no button without a product";
  // The first button must sell vip.56, and this sum fails if it is tied to another pack.
  auto expected = plus(balance(), *product("vip.56")->money);
  willPay();
  tapOn(*buttons.front());
  celebrate();
  EXPECT_EQ(booked(), expected);
}

TEST_F(StoreTest, TheVipStoreLeadsToTheLevelThatHeHasPaidFor) {
  reachLobby();
  // The stars are added on the host, and the app hears of them only through the request below. Ten
  // of them make level 1.
  onHost([](host::Backend& backend) { backend.the<host::Vips>().addStars(player(), 10); });
  VipController::ME->request();
  settle();
  tapOn(dealsCard<VipStoreFeatureCard>());
  // The first tap after a new level leads to the page that shows the level. Only the next one
  // leads to the VIP store, where the buttons must then be enabled.
  ASSERT_TRUE(opens(screens().VIP_STARS));
  await("his level", [] { return VipStatus2::now().stars == 1; });
  closeScreens();
  tapOn(dealsCard<VipStoreFeatureCard>());
  ASSERT_TRUE(opens(screens().VIP_STORE));
  for (auto* button : findAll<VipStoreButton>()) EXPECT_TRUE(button->enabled());
}

// --- the wheel

TEST_F(StoreTest, TheDealOfTheDayComesWithASpin) {
  reachLobby();
  Point card = middleOf(dealsCard<BonusSpinFeatureCard>());
  // The card has two halves that act differently: 190 left of its middle is the wheel, which opens
  // a preview, and 180 right of it is the price, which buys.
  tap(card.x - 190, card.y);  // on its wheel
  ASSERT_TRUE(opens(screens().DEAL_SPIN));
  pass(1);
  picture("app_store_wheel_preview");
  tap(384, 500);
  ASSERT_TRUE(opens(screens().SHOP)) << "without a spin any tap leads to the store";

  willPay();
  // Looks for the card again, because the store has been closed and reopened since the first
  // search.
  card = middleOf(dealsCard<BonusSpinFeatureCard>());
  tap(card.x + 180, card.y);  // on its price
  celebrate();
  ASSERT_TRUE(opens(screens().DEAL_SPIN));
  pass(1.5);
  picture("app_store_wheel");
  // With a spin at hand, a tap beside the hub must neither start the wheel nor lead to the store.
  tap(384, 300);
  pass(1);
  ASSERT_TRUE(find<DealSpinPopup>() && !find<PurchaseScreen>()) << "a tap beside the hub";
  becomeVip(3);
  auto before = balance();
  tapText(Dictio::get("Spin"));
  // Kept by the test, because the controller has no session any more once the prize is paid, and
  // the prize is compared after that.
  auto session = DealSpinController::ME->session();
  ASSERT_TRUE(session);
  pass(8.5);
  tap(40, 1000);
  picture("app_store_wheel_prizes");
  EXPECT_EQ(balance(), before);
  ASSERT_TRUE(screens().DEAL_SPIN.showing()) << "no tap cuts it short";
  pass(4);
  // The wheel would close by itself when it is done. An open menu must hold this up for as long as
  // it is open, and closing the menu lets the wheel go on to the store.
  choose("menu");
  pass(8);
  ASSERT_TRUE(screens().DEAL_SPIN.showing()) << "an open menu is left alone";
  Settings::CLOSE_SETTINGS.dispatch();
  ASSERT_TRUE(opens(screens().SHOP));
  // The prize is compared only here, after the way to the store; while the prizes were shown, the
  // balance was still the old one.
  EXPECT_EQ(booked(), plus(before, session->money()));
  EXPECT_TRUE(locked().nil());
  pass(2);
  EXPECT_TRUE(screens().SHOP.showing()) << "the spin is used up";
  show(screens().DEAL_SPIN);
  EXPECT_FALSE(shows(Dictio::get("spinWin"))) << "the deal is bought";
  // The page is open without a spin when this one arrives, so it has to change in place.
  grantSpin();
  pass(2);
  tapText(Dictio::get("Spin"));
  EXPECT_TRUE(DealSpinController::ME->session()) << "a spin can come when the wheel is open";
}

TEST_F(StoreTest, TheWheelStopsWhereThePrizeIsAndPaysOnceHoweverItEnds) {
  reachLobby();
  becomeVip(4);
  Random::ME.use<LoadedRandom>();
  for (int stop = 0; stop < 16; ++stop) {
    SCOPED_TRACE(stop);
    grantSpin();
    show(screens().DEAL_SPIN);
    pass(1);
    auto before = balance();
    Point spin = middleOf(*findText(Dictio::get("Spin")));
    // The middle of the wanted sixteenth: stop 3 gives 3.5 / 16 = 0.21875, and 16 times that lies
    // halfway between 3 and 4. It is set right before the tap, so that no other draw takes it.
    LoadedRandom::coming = (stop + 0.5) / 16;
    tap(spin.x, spin.y);
    pass(1.0 / 60);
    auto session = DealSpinController::ME->session();
    ASSERT_TRUE(session);
    ASSERT_EQ(session->stopPosition, stop);

    // Finds the prizes by their places on the screen: above, right of, below and left of the wheel's middle.
    auto items = findAll<WheelItem>();
    // The search finds the prizes in the opposite order, so after this an index is the number of
    // the stop.
    std::ranges::reverse(items);
    Point hub = middleOf(*findPicture("roulette-hub"));
    // Returns how far, in radians, the prize that belongs to a quarter is from its place. The
    // angle runs clockwise from the top, as y grows downwards: a prize right of the hub has a
    // quarter turn, which quarter 1 takes away again. For stop 14, quarter 1 means prize (14 + 4)
    // % 16 = 2. The remainder keeps the result between minus and plus half a turn.
    auto beside = [&](int quarter) {
      Point way = middleOf(*items[(stop + 4 * quarter) % 16]->getChildAt(0)) - hub;
      return std::remainder(std::atan2(way.x, -way.y) - quarter * std::numbers::pi / 2, 2 * std::numbers::pi);
    };
    pass(6.3);
    // Watches 80 frames, about 1.3 seconds. A prize takes up 2π / 16 = 0.39, so a deviation below
    // 0.18 stays within half of that, and the wheel never shows a neighbour in its place.
    for (int frames = 0; frames < 80; ++frames, pass(1.0 / 60))
      ASSERT_NEAR(beside(0), 0, 0.18) << "once it has stopped it only straightens";
    for (int quarter = 0; quarter < 4; ++quarter) {
      EXPECT_NEAR(beside(quarter), 0, 0.01);
      EXPECT_FALSE(items[(stop + 4 * quarter) % 16]->isDark());
    }
    // The four prizes at the quarters are won and stay lit; the other 12 of the 16 are dark.
    EXPECT_EQ(std::ranges::count_if(items, &WheelItem::isDark), 12);

    // The player may close the wheel before the prize is collected, or while the money is flying to the
    // counter. This test tries both. The prize must always be paid exactly once.
    if (stop % 4 == 0) pass(2.5);
    // Closing the page has to pay the prize and end the session at once, whichever moment it comes
    // at. With stops 0, 4, 8 and 12 it comes 2.5 seconds later than with the others.
    navigator()->releaseSecondary();
    EXPECT_EQ(balance(), plus(before, session->money()));
    EXPECT_FALSE(DealSpinController::ME->session());
    await(
        "the counters", [] { return locked().nil(); }, 5);
    settle();
    closeScreens();
    becomeVip(4);
  }
  // The generator is shared by the whole program, so the usual one is put back.
  Random::ME.use<Random>();
}

TEST_F(StoreTest, ABonusFromTheWheelHasABannerUntilItIsOver) {
  reachLobby();
  willPay();
  clickBuy(ProductsController::ME->resolveDeal());
  celebrate();
  await("the spin", [] { return DealSpinController::ME->available(); });
  Random::ME.use<LoadedRandom>();
  // Gives stop 5, whose prize is the bonus of 25%. The session is created and collected directly,
  // without opening the wheel.
  LoadedRandom::coming = 5.5 / 16;
  ASSERT_EQ(DealSpinController::ME->createSession()->stopPosition, 5);
  DealSpinController::ME->collect();
  settle();
  Random::ME.use<Random>();
  openStore("CASH");
  ASSERT_TRUE(PaymentBonus::ME->hasBonus()) << endOfLog();
  // The banner is put on the open store page by hand, at a fixed place.
  auto banner = find<PurchaseScreen>()->addComp<BonusComponent>({{X, 20}, {Y, 1240}});
  banner->update();
  EXPECT_TRUE(shows("+25%") && shows("23:59'")) << texts();
  picture("app_store_bonus_banner");
  // Leaves 250 seconds, or 4 minutes and 10 seconds, less the time that has already passed. After
  // the 1.1 seconds below it must read 4 minutes and fewer than 10 seconds, so the text has a zero
  // after the "m".
  skip(DAY - 250);
  pass(1.1);
  EXPECT_TRUE(shows("04m0")) << texts();
  skip(250);
  pass(1.1);
  EXPECT_FALSE(banner->visible());
}

TEST_F(StoreTest, ABonusThatIsUsedIsPromisedNoMore) {
  enterRoom();
  onHost([](host::Backend& backend) {
    // Writes the bonus straight into the host's table, as if he had just won it. The app knows
    // nothing of it until it updates its store.
    backend.database.run("REPLACE INTO paymentBonus VALUES(?, 25, ?)", {player(), backend.now()});
  });
  ProductController::ME->updateStore();
  settle();
  auto& card = dealsCard<PaymentBonusFeatureCard>();
  EXPECT_TRUE(shows("+25%"));
  // Leaves out the card itself, so that only the parts inside it are searched for something to
  // press.
  auto isIn = [&](auto& part) { return &part != &card && card.contains(&part); };
  EXPECT_TRUE(findAll<TouchableComponent>(isIn).empty()) << "he is in the store already";
  willPay();
  clickBuy(product("coins.4"));
  celebrate();
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  // The wheel takes the place of the bonus page that is still to be collected. Closing the wheel
  // must bring that page back, or the player could not collect.
  screens().DEAL_SPIN.trigger();  // as after the deal of the day
  ASSERT_TRUE(opens(screens().DEAL_SPIN));
  EXPECT_FALSE(screens().REVERSE_STATS.showing());
  navigator()->releaseSecondary();
  ASSERT_TRUE(opens(screens().REVERSE_STATS)) << "the wheel has only put it aside";
  tapText(Dictio::get("collect"));
  pass(2);
  closeScreens();
  openStore();
  await(
      "its end", [] { return !shows("+25%"); }, 15);
}

// --- the lucky board

TEST_F(StoreTest, TheLuckyBoardPaysWhatTheHostHasDrawnAndSellsItsOffer) {
  reachLobby();
  // Starts from the balance and adds the prize of each drawn slot. The board must pay just this
  // sum, and the offer at its end is not part of it.
  auto expected = balance();
  tapOn(dealsCard<LuckySpinFeatureCard>());
  ASSERT_TRUE(opens(screens().LUCKY_SPIN));
  auto session = LuckySpinController::ME->session();
  ASSERT_FALSE(session->collectables->collectItemsIndexes.empty());
  for (int slot : session->collectables->collectItemsIndexes)
    expected = plus(expected, LuckySpinSession::ITEMS_PER_INDEX(slot).money);
  pass(1.2);
  picture("app_store_lucky");
  EXPECT_FALSE(find<SecondaryScreenBackButton>());
  // While the light is running there is no way out: no back button, and the back key neither
  // closes the board nor asks about leaving the game.
  back();
  EXPECT_TRUE(screens().LUCKY_SPIN.showing());
  EXPECT_FALSE(Dialogs::ME->current()) << "nobody wants to leave the game now";
  await("the first prize", [] { return findPicture("ls-beam"); });
  pass(0.5);
  picture("app_store_lucky_prize");
  await("the offer", [] { return shows(Dictio::get("Buy")); });
  pass(0.5);
  picture("app_store_lucky_offer");
  // The prizes are on the host before the offer is bought, so they do not depend on the purchase.
  EXPECT_EQ(booked(), expected);

  willPay();
  tapText(Dictio::get("Buy"));
  celebrate();
  ASSERT_TRUE(opens(screens().SHOP));
  pass(5);
  EXPECT_EQ(booked(),
            plus(expected, *LuckySpinController::ME->productAt(session->spin->paymentItemIndex)->money));
  EXPECT_TRUE(LuckySpinController::ME->purchased());
  EXPECT_TRUE(findPicture("feature_mission_check")) << "its card knows that";
  EXPECT_FALSE(LuckySpinController::ME->canSpin());

  // Four hours later a spin is due again. Its prize is paid even if the board is closed at once.
  skip(4 * HOUR);
  restart();
  expectedErrors = 0;
  reachLobby();
  expected = balance();
  screens().LUCKY_SPIN.trigger();
  // Waits only until the board shows, so that it is closed before the light has reached a prize.
  await("the board", [] { return screens().LUCKY_SPIN.showing(); });
  for (int slot : LuckySpinController::ME->session()->collectables->collectItemsIndexes)
    expected = plus(expected, LuckySpinSession::ITEMS_PER_INDEX(slot).money);
  navigator()->releaseSecondary();
  EXPECT_FALSE(LuckySpinController::ME->session());
  EXPECT_EQ(booked(), expected);

  skip(4 * HOUR);
  restart();
  reachLobby();
  show(screens().LUCKY_SPIN);
  await("the offer", [] { return shows(Dictio::get("Buy")); });
  // After a purchase the board leads to the store. The back key closes it as well, but must not
  // lead there.
  back();
  EXPECT_TRUE(closes(screens().LUCKY_SPIN));
  EXPECT_FALSE(opens(screens().SHOP, 3)) << "the back key leads out of the store";
}

TEST_F(StoreTest, WhatTheLightHasNotReachedWhenTheAppIsKilledComesWithTheNextStart) {
  reachLobby();
  // The app is killed once before any prize was paid and once after the first. In the second case
  // only the rest may come later.
  for (bool afterTheFirstWin : {false, true}) {
    auto before = balance(), expected = before;
    show(screens().LUCKY_SPIN);
    for (int slot : LuckySpinController::ME->session()->collectables->collectItemsIndexes)
      expected = plus(expected, LuckySpinSession::ITEMS_PER_INDEX(slot).money);
    if (afterTheFirstWin) await("the prize", [&] { return balance() != before; });
    // Lets the host hear what the app has booked; the skip after it makes a new spin due for the
    // next pass.
    settle();
    skip(4 * HOUR);
    restart();
    comeIn();
    // Confirms at most two notices, and stops as soon as the balance is right, because fewer
    // prizes may be left after the first win.
    for (int left = 2; left > 0 && balance() != expected; --left) {
      await("the prize", [] { return find<CreditPopup>() && findNamed("confirm"); });
      pass(0.5);
      tapNamed("confirm");
    }
    closeScreens();
    EXPECT_EQ(booked(), expected);
    // The rows stay in the table, but nothing is left in them to pay, so a later start cannot pay
    // them again.
    EXPECT_GT(count("latePrizes"), 0);
    EXPECT_EQ(count("latePrizes WHERE cash + coins > 0"), 0);
  }
}

TEST_F(StoreTest, ALuckyBoardWhoseRequestGetsLostOpensAMomentLater) {
  reachLobby();
  onHost([](host::Backend& backend) {
    backend.server.gateway.watch(
        [once = std::make_shared<bool>(true)](const host::Request& request, host::Reply&) {
          // Only the first "lyr" fails, since exchange() is reached for that request alone. The
          // flag is held by a pointer because a lambda that is not mutable could not change its
          // own copy.
          if (request.message->alias() == "lyr" && std::exchange(*once, false))
            throw Error("lost on the way");
        });
  });
  screens().LUCKY_SPIN.trigger();
  EXPECT_TRUE(opens(screens().LUCKY_SPIN, 5));
}

TEST_F(StoreTest, TheLightStopsOnEverySlot) {
  reachLobby();
  auto& lucky = *LuckySpinController::ME;
  // Plays the host's part: first the slots with prizes, then the spin with the slot of the offer,
  // in this order.
  auto answer = [&](std::vector<int> won, int offer) {
    auto items = make<LuckySpinCollectableItems>();
    for (int slot : won) items->collectItemsIndexes.push(slot);
    lucky.collectableItems(items);
    auto spin = make<LuckySpin>();
    spin->paymentItemIndex = offer;
    lucky.luckySpin(spin);
  };
  // A page with the arguments and the key of the lucky spin but with its own controller, so the
  // board opens with the answers that the test has made up.
  auto unasked =
      make<SecondaryScreen>("BOARD", nullptr, screens().LUCKY_SPIN.invocationArgs, screens().LUCKY_SPIN.key);
  unasked->link(make<LuckySpinPopupController>());
  for (int money = 0; money < 16; money += 2) {
    SCOPED_TRACE(money);
    // Prizes are on the even slots and offers on the odd ones. With money at 0, 2 and so on up to
    // 14, the offer is at 15, 13 and so on down to 1, so the light stops once on each of the 16
    // slots.
    int offer = 15 - money;
    answer({money}, offer);
    auto before = balance();
    show(*unasked);
    await("the prize", [&] { return balance() != before; });
    pass(0.2);
    EXPECT_EQ(litCards(), std::vector{money});
    EXPECT_EQ(balance(), plus(before, LuckySpinSession::ITEMS_PER_INDEX(money).money));
    await("the end", [&] { return !lucky.session(); });
    pass(1.5);
    EXPECT_EQ(litCards(), std::vector{offer});
    EXPECT_TRUE(shows(Dictio::get("Won")));
    navigator()->releaseSecondary();
  }

  auto before = balance();
  // No board is open to show this answer. The controller must pay it by itself within the 21
  // seconds: slots 0 and 2 together hold 1 and 10.
  answer({0, 2}, 1);
  pass(21);
  EXPECT_EQ(balance(), plus(before, {1, 10})) << "an answer that no board has waited for is paid too";
  EXPECT_FALSE(lucky.session());
}

// --- two for one

TEST_F(StoreTest, AnOfferByTimeGivesASecondPackAndEndsAtMidnight) {
  // Comes before the lobby, so that the offer already runs when the app first asks for it.
  skip(UNTIL_TIME_OFFER);
  reachLobby();
  openStore("COINS");
  ASSERT_TRUE(findPicture("selo_2x1"));
  picture("app_store_hot_sale");
  tapOn(dealsCard<PaymentLimitedFeatureCard>());
  ASSERT_TRUE(opens(screens().LIMITED_PROMO));
  pass(10);
  picture("app_store_limited_time");
  EXPECT_TRUE(find<FriendBuyer>());

  const auto& pack = *product("coins.4")->money;
  // The price is paid once and the pack comes twice.
  auto expected = plus(plus(balance(), pack), pack);
  willPay();
  tapOn(*tile("coins.4"));
  await("the celebration", [] { return screens().PURCHASE_SETTLED.showing(); });
  EXPECT_FALSE(Dialogs::ME->current()) << "nothing covers it";
  await("the booking", [&] { return count("twoForOne") == 1; });
  // Fetches the second pack while the money of the first one is still flying. Both must be paid in full.
  ProductController::ME->updateStore();
  ASSERT_TRUE(opens(MorveskScreens::ME->DIALOG)) << "the thanks announce it, so they come first";
  picture("app_store_thanks");
  answerDialog();
  ASSERT_TRUE(opens(screens().REVERSE_STATS));
  picture("app_store_second_pack");
  tapText(Dictio::get("collect"));
  ASSERT_TRUE(closes(screens().REVERSE_STATS));
  EXPECT_EQ(booked(), expected);

  // Goes to 12 seconds before the end. After 6 more the offer must still be for sale, and after
  // another 8, about 2 seconds past its end, it must be closed on the open page.
  skip(static_cast<double>(PaymentLimitedPromo::ME->remainingSeconds()) - 12);
  pass(6);
  EXPECT_TRUE(tile("coins.4")->enabled());
  pass(8);
  EXPECT_FALSE(tile("coins.4")->enabled());
  EXPECT_TRUE(shows(Dictio::get("offerEnded")));
  picture("app_store_limited_ended");
  tapBack();
  ASSERT_TRUE(opens(screens().SHOP));
  EXPECT_FALSE(findPicture("bottom_tag_2x1"));
}

TEST_F(StoreTest, AnOfferByStockIsSoldOut) {
  skip(UNTIL_STOCK_OFFER);
  reachLobby();
  // One less than now, because the rival buys one pack during the 22 minutes, or 1320 seconds,
  // that are skipped next.
  int stock = PaymentLimitedPromo::ME->availableStock - 1;
  ASSERT_GT(stock, 1);
  // skip() moves the time but brings no news to the app; the update after it makes the app ask.
  skip(22 * 60);
  StoreLabelController::ME->update();
  settle();
  EXPECT_EQ(PaymentLimitedPromo::ME->availableStock, stock) << "whoever stays in the lobby sees it shrink";
  show(screens().LIMITED_PROMO);
  // the host lets a made-up rival buy a pack every 22 minutes, so only one is left now
  skip((stock - 1) * 22 * 60);
  pass(11);
  // From a stock of 5, for example, 4 times 1320 seconds leave one pack. The page was open all the
  // time and must have noticed.
  ASSERT_EQ(PaymentLimitedPromo::ME->availableStock, 1);
  EXPECT_TRUE(shows(Dictio::get("REMAINING")));
  picture("app_store_limited_stock");

  willPay();
  tapOn(*tile("coins.3"));
  await("the end of the offer", [] { return shows(Dictio::get("offerEnded")); });
  // Confirms the thanks, which cover the page of the second pack.
  await("the second pack of the last one", [] {
    if (Dialogs::ME->current()) Dialogs::ME->choose(0);
    return screens().REVERSE_STATS.showing();
  });
  EXPECT_FALSE(tile("coins.3")->enabled());
}

TEST_F(StoreTest, WhatWasSoldOutMeanwhileCannotBeBought) {
  skip(UNTIL_STOCK_OFFER);
  reachLobby();
  ASSERT_TRUE(PaymentLimitedPromo::ME->running());
  // Goes to a minute after the last pack was sold. With 3 left and 200 seconds since the last
  // sale, that is 3960 - 200 + 60 = 3820 seconds.
  skip(PaymentLimitedPromo::ME->availableStock * 22 * 60 - PaymentLimitedPromo::ME->secondsAfterLastPayment +
       60);
  show(screens().LIMITED_PROMO);
  EXPECT_FALSE(tile("coins.3")->enabled());
  willPay();
  // Buys past the disabled tile, like a player whose payment began before the end. The host must
  // still give him his second pack.
  clickBuy(product("coins.3"));
  await("the second pack of somebody who was asked before the end", [&] { return count("twoForOne") == 1; });
}

// --- out of money

TEST_F(StoreTest, APlayerWithoutCoinsGetsAFreeRoundAndThenTheWaysOut) {
  enterRoom(zavi::EmptyBonus);
  play(zavi::Script().oneShort(zavi::Pattern::DOUBLE_LINE_12, 30));
  ASSERT_TRUE(playUntil(Button::EXTRA));
  // Takes the money away in the middle of a round, where a free round cannot be offered because
  // this round has to end first.
  own(0, 0);
  pressPlay();
  ASSERT_TRUE(opens(screens().TIME_BONUS));
  settle();
  EXPECT_FALSE(find<FreeSpinBonusButton>()) << "he cannot play it before the end of this round";
  tap(384, 900);
  own(0, 100);
  ASSERT_TRUE(finishRound());

  own(0, 0);
  // With no coins at all the stake of 4 must count as covered, because the free round is due.
  // Pressing play still opens the popup, where he has to choose it.
  EXPECT_TRUE(hud()->checkMoneySuffice({0, -4}, {0, -4})) << "a free round is due";
  pressPlay();
  ASSERT_TRUE(opens(screens().TIME_BONUS));
  ASSERT_TRUE(find<FreeSpinBonusButton>()) << texts();
  picture("app_store_free_round");
  tapText(Dictio::get("playonefreeround"));
  ASSERT_TRUE(closes(screens().TIME_BONUS, 1));
  EXPECT_FALSE(opens(screens().LUCKY_SPIN, 1)) << "though it is due";
  pressPlay();
  // This press starts a round although he has no coins.
  EXPECT_TRUE(zavi::ZaviEngine::ME->round) << "the round that was promised";
  ASSERT_TRUE(finishRound());

  own(0, 0);
  auto& daily = *DailyBonus3::ME;
  // After seven hours a quarter of the daily bonus can be collected, so the popup points to it.
  daily.elapsedMinutes = 7 * 60, daily.percentToCollect = 25;
  show(screens().TIME_BONUS, {"COINS"});
  EXPECT_TRUE(shows(Dictio::get("SeeDailyBonus"))) << "a part of it is due: " << texts();
  closeScreens();
  // 22 of the 24 hours are over and nothing can be collected in parts. The popup then counts down
  // the last two hours, which is why it shows 01:59 further down.
  daily.elapsedMinutes = 22 * 60, daily.percentToCollect = 0;
  show(screens().TIME_BONUS, {"COINS"});
  tapPicture("timebns_leprechaun");
  ASSERT_TRUE(opens(screens().LUCKY_SPIN));
  navigator()->releaseSecondary();
  settle();

  own(0, 0);
  show(screens().TIME_BONUS, {"COINS"});
  picture("app_store_no_coins");
  EXPECT_TRUE(shows("01:59'")) << "the daily bonus is near: " << texts();
  EXPECT_FALSE(find<FreeSpinBonusButton>()) << "once an hour";
  tap(384, 900);
  ASSERT_TRUE(closes(screens().TIME_BONUS, 1)) << "a tap beside its buttons";

  EXPECT_FALSE(hud()->checkMoney({0, -4}));
  ASSERT_TRUE(opens(screens().TIME_BONUS));
  back();
  ASSERT_TRUE(closes(screens().TIME_BONUS, 1)) << "the back key";

  EXPECT_FALSE(hud()->checkMoney({0, -4}));
  ASSERT_TRUE(opens(screens().TIME_BONUS));
  tapPicture("timebns_store");
  ASSERT_TRUE(opens(screens().SHOP));
  // The store must open with this pack in the middle, not merely somewhere on the screen.
  EXPECT_LT(std::abs(middleOf(*tile("coins.5")).x - 384), 10);
  tapBack();

  // The player has no cash, the game's second currency. His first attempt to pay with cash shows a hint, and
  // the second one opens the store.
  pass(1);
  EXPECT_FALSE(hud()->checkMoney({-1, 0}));
  EXPECT_FALSE(opens(screens().SHOP, 2));
  EXPECT_FALSE(hud()->checkMoney({-1, 0}));
  ASSERT_TRUE(opens(screens().SHOP));
  EXPECT_LT(std::abs(middleOf(*tile("cash.15")).x - 384), 10);
  tapBack();

  auto& flags = *IFlagsController::ME;
  // A free spin that waits covers the stake even without coins. The flag is lowered again
  // afterwards, or it would cover the checks that follow.
  flags.increment(zavi::ZaviEngine::ME->freeSpinIFlag());
  EXPECT_TRUE(hud()->checkMoneySuffice({0, -4}, {0, -4})) << "a free round waits";
  flags.decrement(zavi::ZaviEngine::ME->freeSpinIFlag());
  own(0, 4);
  EXPECT_TRUE(hud()->checkMoneySuffice({0, -4}, {0, -4})) << "the last coin may be spent";
  // With 4 coins a price of 4 can be paid, but 8 cannot. The refusal first shows a hint and then
  // opens the store, where the hint must be gone.
  EXPECT_FALSE(hud()->checkMoneySuffice({0, -8}, {0, -4}));
  pass(0.1);
  EXPECT_TRUE(shows(Dictio::get("openingStore")));
  ASSERT_TRUE(opens(screens().SHOP));
  EXPECT_FALSE(shows(Dictio::get("openingStore")));
}

TEST_F(StoreTest, APlayerWithoutCoinsMayInviteAFriendByHisLink) {
  enterRoom();
  await("the chat", &TimeBonusPopupController::canInvite);
  // The first pass is a player without a name, who has to make a profile before he can invite. The
  // second pass finds the profile done and goes straight to the invitation.
  for (bool guest : {true, false}) {
    show(screens().TIME_BONUS, {"CASH"});
    if (guest) picture("app_store_no_cash");
    tapPicture("timebns_convidar");
    if (guest) {
      ASSERT_TRUE(opens(screens().PROFL)) << "nobody can be invited by a player without a name";
      tapText(Dictio::get("proflecreate"));
      for (const auto& name : {find<ProflNameComp>()->inputName, find<ProflNameComp>()->inputLastName}) {
        tapOn(*name);
        type("Ana");
      }
      tapText(Dictio::get("Next"));
      tapOn<ProflThumb>();
      pass(1);
      tapText(Dictio::get("ok"));
    }
    pass(0.4);
    if (guest) picture("app_store_invite");
    EXPECT_TRUE(find<InviteMobExternalApps>()) << texts();
    answerDialog();  // closes the notice that the link has been copied
    // Goes back until the chat window is closed, at most three times, since the number of pages
    // inside it depends on the way in.
    for (int left = 3; left > 0 && find<Zuv>(); --left) back();
  }
  pass(1);
  tapPicture("timebns_store");
  EXPECT_TRUE(opens(screens().SHOP)) << "the popup has waited behind the chat";
}

TEST_F(StoreTest, TheLabelOfAnOfferKeepsOffTheRoom) {
  enterRoom();
  hud<LiveServices>()->updateStoreLabel(StoreButton::DAILY_DEAL);
  pass(0.1);
  picture("app_store_label");
  auto* label = find<DailyDealLabelButton>();
  ASSERT_TRUE(label);
  // Compares the lower edge of the label with the upper edge of the jackpot panel, both on the
  // screen's scale. The label may touch the panel but not cover it.
  EXPECT_LE(label->localToGlobal({0, label->height()}).y, zavi::Zavi::ME->jackpot->localToGlobal({}).y);
}

TEST_F(StoreTest, ALinkOpensNoScreenThatWouldActOnItsWords) {
  reachLobby();
  for (const char* goal : {"vip_confirm_shop,free!", "dialog,hello", "purchase_settled,x", "reverse_stats",
                           "fatal_error", "time_bonus,nonsense", "lucky_spin"}) {
    // A link comes from outside, so it may not open pages that would show its words, pay something
    // or start a spin. Neither a popup nor a page may appear.
    PushNotificationEvents::ME->NOTIFY_PUSH_READ_EVENT.dispatch(goal);
    pass(0.5);
    EXPECT_FALSE(navigator()->popup() || navigator()->secondary()) << goal;
  }
  // The store itself may be opened by a link, and an unknown tab falls back to the deals.
  PushNotificationEvents::ME->NOTIFY_PUSH_READ_EVENT.dispatch("shop,nonsense");
  ASSERT_TRUE(opens(screens().SHOP));
  EXPECT_TRUE(shows(Dictio::get("deals")));

  // The address takes the country from the player's language setting: Brazil for pt_BR, and the
  // United States for es_LA, which names no single country.
  PlayerInfo::ME->translationLocale = &Locale::pt_BR;
  EXPECT_THAT(MobStoreURL::resolvePlayStoreGiftURL(), testing::EndsWith("/intl/en-US_br/about/giftcards/"));
  PlayerInfo::ME->translationLocale = &Locale::es_LA;
  EXPECT_THAT(MobStoreURL::resolvePlayStoreGiftURL(), testing::HasSubstr("_us/"));
}
