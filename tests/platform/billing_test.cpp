/*
 * Plays purchases through Billing with a simulated store in its place. A test makes a call,
 * answers the dialog if there is one, and then lets turn run the loop and return the answers as
 * words, with an error number attached when it is not 0. The content of the latest answer stays in
 * last. Listeners hang on the current Billing object, so they must be attached again whenever
 * another one takes its place.
 */
#include "platform/billing/store_stand_in.h"
#include "platform/device/dialogs.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

struct BillingTest : IsolatedTest {
  BillingTest() { open(); }
  // Puts the plain Billing back, so that the simulated store does not stay in the shared place
  // after the test.
  ~BillingTest() override { Billing::ME.use<Billing>(); }

  /// Starts a new simulated app store. It still knows earlier purchases, as after a restart of the program.
  void open() {
    Billing::ME.use<StoreStandIn>();
    auto hear = [this](Billing::Event& event, std::string name) {
      // The name is captured by value, because the parameter of hear is gone when the event fires.
      event.listen({&listener, [this, name](const BillingEvent& content) {
                      heard += name + (content.errorId ? std::to_string(content.errorId) : "") + " ";
                      last = content;
                    }});
    };
    hear(Billing::ME->serviceReady, "ready");
    hear(Billing::ME->serviceNotSupported, "unsupported");
    hear(Billing::ME->inventoryLoaded, "inventory");
    hear(Billing::ME->inventoryFailed, "inventoryFailed");
    hear(Billing::ME->detailsLoaded, "details");
    hear(Billing::ME->detailsFailed, "detailsFailed");
    hear(Billing::ME->purchaseSucceeded, "bought");
    hear(Billing::ME->purchaseFailed, "notBought");
    hear(Billing::ME->consumptionSucceeded, "consumed");
    hear(Billing::ME->consumptionFailed, "notConsumed");
    Billing::ME->start("key");
    turn();
    heard = "";
  }

  /// The answers that the store has given since this function was last called.
  std::string turn() {
    EXPECT_EQ(heard, "") << "an answer never comes inside the call";
    // Work posted during a turn runs only in the next one, so a second turn collects answers that
    // take two steps.
    Loop::ME->turn();
    Loop::ME->turn();
    return std::exchange(heard, "");
  }
  StoreStandIn& store() { return *StoreStandIn::ME; }

  Object listener;
  std::string heard;
  BillingEvent last;
};

TEST_F(BillingTest, WhatWasBoughtIsFoundAgainUntilItIsConsumed) {
  Billing::ME->purchase("coins_499", "499 coins");
  ASSERT_TRUE(Dialogs::ME->current());
  EXPECT_TRUE(Dialogs::ME->current()->body.starts_with("499 coins"));
  EXPECT_NE(Dialogs::ME->current()->body.find("no money is taken"), std::string::npos);
  Dialogs::ME->choose(0);
  EXPECT_EQ(turn(), "bought ");
  // Copied now, since the next answer overwrites last.
  auto token = last.purchaseToken;
  EXPECT_FALSE(token.empty());

  open();
  Billing::ME->loadInventory();
  EXPECT_EQ(turn(), "inventory ");
  ASSERT_EQ(last.purchases.size(), 1u);
  EXPECT_EQ(last.purchases[0].itemId, "coins_499");
  EXPECT_EQ(last.purchases[0].token, token);
  // An item that is still owned cannot be bought again, which gives error 7. After it is consumed,
  // a second consumption gives error 8.
  Billing::ME->purchase("coins_499");
  EXPECT_EQ(turn(), "notBought7 ");

  Billing::ME->consume("coins_499");
  EXPECT_EQ(turn(), "consumed ");
  Billing::ME->consume("coins_499");
  EXPECT_EQ(turn(), "notConsumed8 ");
  Billing::ME->loadInventory();
  turn();
  EXPECT_TRUE(last.purchases.empty());
}

TEST_F(BillingTest, ThePlayerMayCancel) {
  Billing::ME->purchase("coins_499");
  Billing::ME->purchase("coins_999");  // refused, because the store still asks about the first purchase
  EXPECT_EQ(turn(), "notBought5 ");
  Dialogs::ME->back();
  EXPECT_EQ(turn(), "notBought-1005 ");
  // Both purchases fail, and the item tells that this answer belongs to the first one, whose
  // dialog was closed by back.
  EXPECT_EQ(last.itemId, "coins_499");
  EXPECT_TRUE(store().owned().empty());
}

TEST_F(BillingTest, TestsSayWhatComes) {
  // The last number is the price in millionths: 4.99 becomes 4,990,000.
  store().prices = {{"coins_499", "R$ 4,99", "BRL", 4'990'000}, {"coins_999", "R$ 9,99", "BRL", 9'990'000}};
  Billing::ME->loadDetails({"coins_999", "unknown"});
  EXPECT_EQ(turn(), "details ");
  // An unknown item is left out of the answer and does not make the whole request fail.
  ASSERT_EQ(last.details.size(), 1u);
  EXPECT_EQ(last.details[0].price, "R$ 9,99");

  // Outcomes wait in line for each kind of request, so the three purchases below take theirs in
  // this order while the details take their own. No dialog opens for them.
  store().next(StoreStandIn::DETAILS, {StoreStandIn::REFUSED, 6, "no connection"});
  store().next(StoreStandIn::PURCHASE, {StoreStandIn::NO_ANSWER});
  store().next(StoreStandIn::PURCHASE, {StoreStandIn::CANCELLED_BY_PLAYER});
  store().next(StoreStandIn::PURCHASE, {});
  Billing::ME->loadDetails({"coins_999"});
  EXPECT_EQ(turn(), "detailsFailed6 ");
  for (auto expected : {"", "notBought-1005 ", "bought "}) {
    Billing::ME->purchase("coins_999");
    EXPECT_EQ(turn(), expected);
  }
  EXPECT_FALSE(Dialogs::ME->current());
}

TEST_F(BillingTest, WithoutAStoreThereIsNoBilling) {
  Billing::ME.use<Billing>();
  // The fixture's listeners were attached to the store that has just been replaced, so this test
  // needs its own. Its word has no blank at the end.
  Object listener;
  Billing::ME->serviceNotSupported.listen({&listener, [this] { heard = "unsupported"; }});
  EXPECT_FALSE(Billing::ME->supported());
  Billing::ME->start("key");
  EXPECT_EQ(turn(), "unsupported");
}

}  // namespace
