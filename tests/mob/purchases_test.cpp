/*
 * Stops the simulated game at chosen steps or disk writes, or disturbs it while it runs, and
 * checks that a purchase gives its coins once and that its item leaves the store. In the usual
 * pattern, wipe() empties the disk, a Peer plays the server and a Session is one run of the
 * program. The Peer lives outside the runs, so it and the disk carry the state from one run to the
 * next. Runs must not overlap, because a Session resets all singletons at its start and end; hence
 * the inner blocks. Wire faults are set after open(), so that they do not hit messages of the
 * start.
 */
#include <algorithm>
#include <cstdlib>

#include <gmock/gmock.h>

#include "engine/net/data_source_dispatcher.h"
#include "mob/payments/payment_ledger.h"
#include "mob/program.h"
#include "platform/device/dialogs.h"

using namespace mob;

namespace {

class PurchaseTest : public IsolatedTest {
 protected:
  // Disk copies `place` when it is constructed, so the folder must be chosen before the first
  // Session. mkdtemp writes the final name over the X characters, which is why it gets the buffer
  // of a string that can be changed.
  PurchaseTest() {
    // Uses a folder in memory if there is one, because these tests start the program hundreds of times.
    auto temporary =
        std::filesystem::exists("/dev/shm") ? "/dev/shm" : std::filesystem::temp_directory_path();
    std::string name = (temporary / "game-test-XXXXXX").string();
    Disk::place = mkdtemp(name.data());
  }
  ~PurchaseTest() override { wipe(); }
  // Tests that loop call this before each case, because the fields of Notes are static and outlive
  // a Session. `forgets` must be false before crash() runs: then crash() just drops its list of
  // unanswered writes and puts no old values back on the emptied disk. `goesOn` needs no reset, as
  // it has no effect while `writes` is -1.
  static void wipe() {
    std::filesystem::remove_all(Disk::place);
    Notes::full = Notes::ended = Notes::sold = Notes::forgets = false;
    Notes::writes = -1;
    Notes::crash();
  }
};

// This is 500, so PAID is 600. The 100 in PAID must match the balance with which a Peer starts.
constexpr int PRODUCT = SALES[0].coins;
constexpr int PAID = 100 + PRODUCT;  // the balance after the purchase, which includes the coins from before

/// Buys a product, kills the program `steps` simulation steps later, and starts it again. Returns whether the
/// purchase was complete before the program was killed.
bool buyAndEnd(Peer& peer, Wire::Fault fault, bool plays, int steps, bool arrives) {
  bool over = false;
  {
    Session run(peer);
    run.open();
    run.plays = plays;
    run.wire->fault = fault;
    run.buy();
    // Steps alternate between the wire and the program, so an odd count ends the run between a
    // delivery and the frame that follows it.
    run.steps(steps);
    // This must be read before arrive() and before the block ends, because it describes the moment
    // of the kill and the end of the Session resets the simulated store.
    over = StoreStandIn::ME->owned().empty() && run.wire->idle();
    // The server handles the requests that were under way, but its answers are dropped. So it may
    // know of a purchase of which the program has heard nothing.
    if (arrives) run.wire->arrive();
  }
  // The next Session reads the disk when it starts, so the lost writes must be taken back before
  // that. If the store's own record of the purchase is among them, `sold` becomes false again.
  Notes::crash();
  Session run(peer);
  run.open();
  EXPECT_TRUE(run.settles()) << "the item stays owned";
  return over;
}

/// How the program ends: whether the requests still arrive that it has sent, and whether what it was to write
/// later is lost.
constexpr struct {
  bool arrives, forgets;
} CRASHES[] = {{false, false}, {true, false}, {false, true}, {true, true}};

TEST_F(PurchaseTest, WhereverTheProgramEndsThePlayerHasTheProductOnce) {
  struct {
    Wire::Fault fault;
    const char* name;
    // The upper limit for the step at which the program is killed. With a silent server the first
    // run cannot complete the purchase, so there this limit is what ends the loop.
    int longest;
    bool plays = false;
  } const faults[] = {{Wire::GOOD, "all well", 100},
                      {Wire::GOOD, "a game goes on", 100, true},
                      {Wire::LOSES_REQUEST, "the question gets lost", 100},
                      {Wire::LOSES_ANSWER, "the answer gets lost", 100},
                      {Wire::ANSWERS_TWICE, "two answers", 100},
                      {Wire::SILENT, "no answer", 12}};
  const std::pair<Peer::Memory, const char*> servers[] = {{Peer::OF_ITS_YES, "counts its yes"},
                                                          {Peer::OF_THE_MONEY, "counts the money"},
                                                          {Peer::NONE, "counts nothing"}};
  for (auto [memory, server] : servers) {
    for (const auto& fault : faults) {
      for (auto [arrives, forgets] : CRASHES) {
        int steps = 0;
        // Kills the program one step later each time, until a run completes the purchase before
        // its end. With the limit of 100, `steps` stays below 100 exactly when such a run was
        // found in time.
        for (bool over = false; !over && steps < fault.longest; ++steps) {
          wipe();
          Notes::forgets = forgets;
          Peer peer(memory);
          over = buyAndEnd(peer, fault.fault, fault.plays, steps, arrives);
          // No coins are expected if the store has no record of the sale, which happens if the
          // kill came too early or the record itself was lost. Otherwise it must be 500, neither 0
          // nor 1000.
          ASSERT_EQ(peer.bought, Notes::sold ? PRODUCT : 0)
              << "a server that " << server << ", " << fault.name << ", ended after " << steps
              << " steps, requests " << (arrives ? "arrive" : "get lost") << ", later writes "
              << (forgets ? "are lost" : "are there");
        }
        EXPECT_GT(steps, 5) << "the purchase was over before it could be cut off";
        if (fault.fault != Wire::SILENT) {
          EXPECT_LT(steps, fault.longest) << "the purchase never ends";
        }
      }
    }
  }
}

// Cuts the program off by its count of writes instead of by steps, which also reaches the places
// between two writes within one frame.
TEST_F(PurchaseTest, TheProgramMayEndBetweenTwoWrites) {
  for (auto memory : {Peer::OF_ITS_YES, Peer::OF_THE_MONEY, Peer::NONE}) {
    for (auto [arrives, forgets] : CRASHES) {
      bool ended = true;
      // With `writes` at 1, the first write after the press is stored and the program ends right
      // behind it; with 2 it ends behind the second, and so on. The loop stops when a run no
      // longer reaches its end by a write.
      for (int writes = 1; ended; ++writes) {
        ASSERT_LT(writes, 50);
        wipe();
        Notes::forgets = forgets;
        Peer peer(memory);
        {
          Session run(peer);
          run.open();
          // Set after open(), so that the writes of the start do not count.
          Notes::writes = writes;
          // If requests are to arrive, the program has to live on until it wants to write again.
          // Otherwise Wire::send would drop what it sends after its last write, and arrive() would
          // not find it.
          Notes::goesOn = arrives;
          run.buy();
          // The result does not matter here: a program that has ended does nothing in step(), so
          // it may not settle.
          run.settles(5);
          ended = Notes::ended;
          if (arrives) run.wire->arrive();
        }
        // Both must be reset before the next Session, or its writes would throw and its steps
        // would do nothing.
        Notes::writes = -1;
        Notes::ended = false;
        Notes::crash();
        Session run(peer);
        run.open();
        EXPECT_TRUE(run.settles()) << writes;
        ASSERT_EQ(peer.bought, Notes::sold ? PRODUCT : 0) << "ended with its write " << writes;
      }
    }
  }
}

TEST_F(PurchaseTest, TwoPurchasesAtOnceAreTwo) {
  for (auto memory : {Peer::OF_ITS_YES, Peer::OF_THE_MONEY, Peer::NONE}) {
    for (bool arrives : {false, true}) {
      bool over = false;
      for (int steps = 0; !over; ++steps) {
        ASSERT_LT(steps, 100);
        wipe();
        Peer peer(memory);
        {
          Session run(peer);
          run.open();
          // Puts both items into the store without a press, so that one look at the inventory
          // finds two open purchases at the same time.
          for (const auto& sale : SALES) StoreStandIn::ME->sell(sale.storeId);
          Billing::ME->loadInventory();
          run.steps(steps);
          over = StoreStandIn::ME->owned().empty() && run.wire->idle();
          if (arrives) run.wire->arrive();
        }
        Session run(peer);
        run.open();
        EXPECT_TRUE(run.settles()) << steps;
        // 500 + 800 = 1300. A mix-up of the two would show as 1000, 1600 or a single amount.
        ASSERT_EQ(peer.bought, SALES[0].coins + SALES[1].coins) << steps;
      }
    }
  }
}

TEST_F(PurchaseTest, TheNetworkMayGoAtAnyStep) {
  for (int steps = 0; steps < 16; ++steps) {
    wipe();
    Peer peer(Peer::OF_ITS_YES);
    Session run(peer);
    run.open();
    run.buy();
    run.steps(steps);
    run.antenna.turn(false);
    // Half of the steps are frames, so this is 500 * 0.05 = 25 seconds of the program's time.
    run.steps(1000);  // long enough for every request to time out
    EXPECT_FALSE(PaymentsController::ME->isStoreAvailable());
    run.antenna.turn(true);
    DataSourceDispatcher::ME->flushQueue();  // sends the waiting requests now, as the next ping would do
    EXPECT_TRUE(run.settles()) << steps;
    EXPECT_EQ(peer.balance.coins, PAID) << steps;
    // The server may be asked again after the network is back, but the HUD must hear of the
    // success once.
    EXPECT_EQ(run.hud.booked, 1) << steps;
  }
}

TEST_F(PurchaseTest, WhoGoesOnWithAnotherDeviceHasWhatHePaidForAsSoonAsHeReturns) {
  const std::pair<Wire::Fault, const char*> faults[] = {{Wire::GOOD, "all well"},
                                                        {Wire::LOSES_REQUEST, "the last request gets lost"},
                                                        {Wire::LOSES_ANSWER, "the last answer gets lost"}};
  for (auto [fault, name] : faults) {
    for (int player : {7, 8}) {
      // he comes back with as much as he had before or after the purchase, which says nothing about it
      for (int left : {100, PAID}) {
        bool over = false;
        for (int steps = 0; !over; ++steps) {
          SCOPED_TRACE(std::string(name) + ", then player " + std::to_string(player) + " with " +
                       std::to_string(left) + " coins, after " + std::to_string(steps) + " steps");
          ASSERT_LT(steps, 100);
          wipe();
          Peer peer(Peer::OF_THE_MONEY);
          Session run(peer);
          run.open();
          run.buy();
          run.steps(steps);
          over = StoreStandIn::ME->owned().empty() && run.wire->idle();
          // The two steps contain one turn of the wire, so the fault can hit the last request that
          // the server handles before the other device takes over. If no request is waiting, the
          // fault stays set for a later one.
          run.wire->fault = fault;
          run.steps(2);
          // From here on the server answers everything with an error, until the Greeting that
          // reload() sends opens a new session.
          peer.takenOver = true;
          peer.balance.coins = left;
          // Must be computed before the program runs on, because `bought` can still grow. If the
          // coins were not booked yet, 100 left gives 100 + 500 - 0 = 600. If they were, it gives
          // 100 + 500 - 500 = 100, as the purchase must not be paid out again.
          int expected = left + PRODUCT - peer.bought;
          run.steps(20);
          run.reload(player);
          EXPECT_TRUE(run.settles(2)) << "the item stays owned";
          ASSERT_EQ(peer.bought, PRODUCT);
          ASSERT_EQ(peer.balance.coins, expected);
          // The program's own count must agree with the server's after the change of session.
          ASSERT_EQ(MainStats::ME->coins(), expected);
        }
      }
    }
  }
}

TEST_F(PurchaseTest, TheFirstBalanceTellsWhatHasArrived) {
  using State = PaymentLedger::State;
  // The first purchase is noted as leading from 103 or 100 to 600, the second from 103, 100 or 600
  // to 1100. So 600 shows that the first has arrived and the second has not, and 1100 that both
  // have. 555 fits no noted balance, and the balance of player 8 says nothing about the purchases
  // of player 7.
  struct {
    const char* name;
    int player, coins;
    State first, second;
  } const cases[] = {
      {"nothing", 7, 103, State::CONFIRMED, State::CONFIRMED},
      {"what was played before", 7, 100, State::CONFIRMED, State::CONFIRMED},
      {"one purchase", 7, 600, State::DELIVERED, State::CONFIRMED},
      {"both", 7, 1100, State::DELIVERED, State::DELIVERED},
      {"something else", 7, 555, State::UNCLEAR, State::UNCLEAR},
      {"another player's", 8, 600, State::UNCLEAR, State::UNCLEAR},
  };
  GooglePayment first, second;
  first.token = "1";
  second.token = "2";
  for (const auto& c : cases) {
    wipe();
    Peer peer(Peer::OF_ITS_YES);
    {
      Session run(peer);
      // Writes to the ledger directly, without a purchase in the store. The lists hold the
      // balances possible before the booking, and the last argument is the balance after it.
      EXPECT_TRUE(PaymentLedger::ME->book(first, {{0, 103}, {0, 100}}, {0, 600}));
      EXPECT_TRUE(PaymentLedger::ME->book(second, {{0, 103}, {0, 100}, {0, 600}}, {0, 1100}));
    }
    peer.balance = {0, c.coins};
    // The program has ended before it heard whether its two purchases were booked. At the next start, it must
    // find this out from the server's balance. Later balances must not change the result.
    for (int runs = 0; runs < 2; ++runs) {
      Session run(peer, c.player);
      run.steps(2);
      EXPECT_EQ(PaymentLedger::ME->state(first), c.first) << c.name;
      EXPECT_EQ(PaymentLedger::ME->state(second), c.second) << c.name;
      // Taken alone, 600 would mean that the first purchase is delivered and the second is not.
      // The second run must keep what the first run found, for example CONFIRMED for both after
      // 103.
      if (c.player == 7) peer.balance = {0, 600};
    }
  }
}

TEST_F(PurchaseTest, AFullDiskCostsNothing) {
  for (auto memory : {Peer::OF_ITS_YES, Peer::OF_THE_MONEY}) {
    for (int fills = 0; fills < 12; ++fills) {
      // The program ends 0 to 11 steps after the disk has filled up, so the run can stop before or
      // after it meets the failing write.
      for (int ends = fills; ends < fills + 12; ++ends) {
        wipe();
        Peer peer(memory);
        {
          Session run(peer);
          run.open();
          run.buy();
          run.steps(fills);
          // Set after the press, since with a full disk beforehand the program would not sell at
          // all. The fault affects just the notes under "payments"; the store can still record its
          // sale.
          Notes::full = true;
          run.steps(ends - fills);
        }
        {
          // A whole start with the disk still full must not lose the purchase either. The run
          // after it has room again and must complete it.
          Session run(peer);
          run.open();
        }
        Notes::full = false;
        Session run(peer);
        run.open();
        EXPECT_TRUE(run.settles());
        ASSERT_EQ(peer.bought, PRODUCT) << "full after " << fills << " steps, ended after " << ends;
      }
    }
  }
}

TEST_F(PurchaseTest, WhatCannotBeRememberedIsNotSold) {
  Peer peer(Peer::OF_ITS_YES);
  Session run(peer);
  run.open();
  Notes::full = true;
  run.buy();
  run.steps(20);
  EXPECT_TRUE(StoreStandIn::ME->owned().empty());
  // Popups writes the screen's id, a colon, the first carried value and a space, so "false" is the
  // value that the popup was opened with.
  EXPECT_EQ(run.popups(), "STORE_UNAVAILABLE:false ");

  // The player has already paid for this item. The game must let the purchase wait until the disk has room
  // again.
  StoreStandIn::ME->sell("store.coins");
  StoreStandIn::ME->loadInventory();
  run.steps(20);
  // The server must not be asked before the purchase can be noted. This server counts its yes as
  // the delivery, so a yes that the program could not remember would be hard to tell from coins
  // already given.
  EXPECT_EQ(peer.questions, 0);
  Notes::full = false;
  EXPECT_TRUE(run.settles(120)) << "the item is looked for again";
  EXPECT_EQ(peer.bought, PRODUCT);
}

TEST_F(PurchaseTest, WaitsForHudAndProducts) {
  struct {
    const char* name;
    void (Session::*first)();
    void (Session::*second)();
  } const orders[] = {{"the HUD comes last", &Session::listProducts, &Session::showHud},
                      {"the products come last", &Session::showHud, &Session::listProducts}};
  for (auto memory : {Peer::OF_ITS_YES, Peer::OF_THE_MONEY}) {
    for (const auto& order : orders) {
      wipe();
      Peer peer(memory);
      {
        // This run ends without a step after the press. The item is then owned in the store, and
        // the server has not been asked.
        Session run(peer);
        run.open();
        run.buy();
      }
      Session run(peer);
      // open() is not called here, because it would release the HUD and load the products at once.
      // The test does these two things itself, one after the other.
      run.steps(20);
      (run.*order.first)();
      run.steps(100);
      EXPECT_EQ(peer.balance.coins, 100) << order.name;
      EXPECT_EQ(StoreStandIn::ME->owned().size(), 1) << order.name;
      (run.*order.second)();
      EXPECT_TRUE(run.settles()) << order.name;
      EXPECT_EQ(peer.balance.coins, PAID) << order.name;
    }
  }
}

TEST_F(PurchaseTest, AFailingHudCostsNothing) {
  for (bool behindTheBooking : {false, true}) {
    wipe();
    Peer peer(Peer::OF_ITS_YES);
    {
      Session run(peer);
      run.open();
      (behindTheBooking ? run.hud.failsLate : run.hud.fails) = true;
      run.buy();
      // If the HUD throws before addMoney, the purchase stays open and the balance stays 100. If
      // it throws after addMoney, the coins are booked, so the purchase has to be completed in
      // spite of the error.
      EXPECT_EQ(run.settles(5), behindTheBooking);
      EXPECT_EQ(peer.balance.coins, behindTheBooking ? PAID : 100);
      EXPECT_THAT(run.log->errors, testing::Contains("fatal @BuyersHud the HUD is in trouble"));
    }
    // from now on the server refuses to validate purchases; this one must be completed all the same, because
    // the server has validated it before
    peer.refuses = true;
    Session run(peer);
    run.open();
    EXPECT_TRUE(run.settles());
    EXPECT_EQ(peer.balance.coins, PAID);
  }
}

TEST_F(PurchaseTest, TheStoreMayGoWhileTheServerAnswers) {
  Peer peer(Peer::OF_ITS_YES);
  Session run(peer);
  run.open();
  run.buy();
  while (peer.questions == 0) run.step();
  // The question was counted in the wire step that has just run, and its answer is delivered in
  // the next one. So the store goes exactly while the answer is on its way.
  Billing::ME->stop();
  run.steps(100);
  EXPECT_EQ(peer.balance.coins, PAID) << "what the server has confirmed is booked whatever the store does";
  // Without the store the item cannot be consumed, so it stays owned although its coins are
  // booked. The restart below must consume it without booking it again.
  EXPECT_EQ(StoreStandIn::ME->owned().size(), 1);
  Billing::ME->start("key");
  EXPECT_TRUE(run.settles());
  EXPECT_EQ(run.hud.booked, 1);
}

TEST_F(PurchaseTest, WhatTheServerRefusesStaysOwned) {
  Peer peer(Peer::OF_THE_MONEY);
  peer.refuses = true;
  {
    Session run(peer);
    run.open();
    run.buy();
    EXPECT_FALSE(run.settles(5));
    EXPECT_EQ(run.hud.failed, 1);
    EXPECT_EQ(run.popups(), "PURCHASE_UNCHECKED ");
    run.buy();  // the store says that the item is owned already, so it is validated again
    run.steps(20);
    // One question for each press: the program has not asked again by itself in the time between.
    EXPECT_EQ(peer.questions, 2);
  }
  peer.refuses = false;
  Session run(peer);
  run.open();
  EXPECT_TRUE(run.settles());
  EXPECT_EQ(peer.balance.coins, PAID);
}

TEST_F(PurchaseTest, ASilentServerStopsThePlayerForAWhileOnly) {
  Peer peer(Peer::OF_ITS_YES);
  Session run(peer);
  run.open();
  run.wire->fault = Wire::SILENT;
  run.buy();
  run.steps(20);
  // The request also stays in the wire. When the fault ends, the server gets it a second time and
  // answers that it already had this purchase, which must still lead to the coins.
  run.wire->arrive();  // the server has said yes, but its answer never comes
  run.buy();
  EXPECT_EQ(run.popups(), "STORE_UNAVAILABLE:false ") << "the player is told to try later";
  EXPECT_THAT(run.log->errors, testing::Contains("@PaymentsController PAYMENT ALREADY INITIATED"));

  // Cannot settle while the server is silent; the call just lets 70 seconds of the program's time
  // pass, so that the request times out and a new press is possible.
  run.settles(70);
  EXPECT_EQ(std::ranges::count(run.log->errors, "FAILED::GooglePayment"), 1);
  PaymentsController::ME->initiatePayment(*Products::ME->getById("coins"));
  EXPECT_EQ(run.popups(), "");

  run.wire->fault = Wire::GOOD;
  EXPECT_TRUE(run.settles());
  EXPECT_EQ(peer.balance.coins, PAID) << "however often the server was asked";
}

TEST_F(PurchaseTest, ALateAnswerDoesNotTouchTheNextPurchase) {
  Peer peer(Peer::OF_ITS_YES);
  Session run(peer);
  run.open();
  run.buy();
  // Copied now, because the item leaves the store when the purchase is completed.
  auto first = StoreStandIn::ME->owned().at(0);
  ASSERT_TRUE(run.settles());
  // Keeps the true answer to the second purchase away, so the two answers made below are the only
  // ones that could complete it.
  run.wire->fault = Wire::SILENT;
  run.buy();
  run.steps(20);
  // Both answers name the product "coins", which the open purchase is for as well. Just the order
  // id or the token shows that they belong to the first purchase.
  auto late = std::make_shared<PaymentPendingToConsume>();
  late->productId = "coins";
  late->transactionId = first.orderId;
  auto twice = std::make_shared<GooglePayment>();
  twice->productId = "coins";
  twice->googleId = first.itemId;
  twice->token = first.token;
  for (Ref<Dto> answer : {Ref<Dto>(late), Ref<Dto>(twice)})
    MorveskContext::ME->loginDataHandler.dispatch(answer);
  run.steps(20);
  EXPECT_EQ(StoreStandIn::ME->owned().size(), 1);
  run.wire->fault = Wire::GOOD;
  EXPECT_TRUE(run.settles());
  // Each of the two purchases counts once: 100 + 500 + 500 = 1100.
  EXPECT_EQ(peer.balance.coins, PAID + 500);
}

TEST_F(PurchaseTest, WhatTheStoreAnswersToThePress) {
  constexpr int UNAVAILABLE_ITEM = 4;
  struct {
    StoreStandIn::Outcome outcome;
    const char* popup;
    int failed;
  } const cases[] = {
      {{StoreStandIn::CANCELLED_BY_PLAYER}, "", 1},
      {{StoreStandIn::REFUSED, 3, "billing unavailable"}, "PURCHASE_NOT_COMPLETED ", 1},
      {{StoreStandIn::REFUSED, UNAVAILABLE_ITEM, "response: 4:not for sale"}, "PURCHASE_NOT_COMPLETED ", 1},
  };
  for (const auto& c : cases) {
    wipe();
    Peer peer(Peer::OF_THE_MONEY);
    Session run(peer);
    run.open();
    // The server cannot confirm anything here, so an item that vanished would have been consumed
    // on the word of the store alone.
    run.wire->fault = Wire::SILENT;
    StoreStandIn::ME->sell("store.coins");  // the item is owned already, but the program does not know that
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, c.outcome);
    PaymentsController::ME->initiatePayment(*Products::ME->getById("coins"));
    run.steps(20);
    EXPECT_EQ(run.popups(), c.popup);
    EXPECT_EQ(run.hud.failed, c.failed);
    EXPECT_EQ(StoreStandIn::ME->owned().size(), 1) << "nothing is consumed that the server has not seen";
  }
}

TEST_F(PurchaseTest, SellsOnlyWhenAllIsThere) {
  Peer peer(Peer::OF_THE_MONEY);
  Session run(peer);
  run.open();
  const Product& coins = *Products::ME->getById("coins");
  // Presses without choosing an outcome for the store first, unlike Session::buy(). So the store
  // shows its dialog if the press gets that far, and the result is then "asked".
  auto press = [&] {
    PaymentsController::ME->initiatePayment(coins);
    run.steps(4);
    return run.popups() + (Dialogs::ME->current() ? "asked" : "");
  };
  PlayerInfo::ME->uinfo->pid = 0;
  EXPECT_EQ(press(), "STORE_UNAVAILABLE:true ");
  PlayerInfo::ME->uinfo->pid = 7;
  PlayerInfo::ME->paymentDisabled = true;
  // Disabled payments stop the press silently: neither a popup nor the store's dialog appears.
  EXPECT_EQ(press(), "");
  PlayerInfo::ME->paymentDisabled = false;
  EXPECT_EQ(press(), "asked");
}

TEST_F(PurchaseTest, AFailedConsumptionIsTriedAgain) {
  Peer peer(Peer::OF_THE_MONEY);
  Session run(peer);
  run.open();
  // Both refusals are queued before the purchase, so the third attempt to consume the item is the
  // first that can succeed.
  for (int i = 0; i < 2; ++i)
    StoreStandIn::ME->next(StoreStandIn::CONSUMPTION, {StoreStandIn::REFUSED, 6, "busy"});
  run.buy();
  EXPECT_TRUE(run.settles());
  EXPECT_EQ(run.hud.booked, 1);

  for (bool restarts : {false, true}) {
    StoreStandIn::ME->next(StoreStandIn::CONSUMPTION, {StoreStandIn::NO_ANSWER});
    run.buy();
    // The coins may be booked by now, but the consumption has no answer, so the item is still
    // owned and the run does not settle.
    EXPECT_FALSE(run.settles(5));
    if (restarts) {
      Billing::ME->stop();
      Billing::ME->start("key");
    } else {
      run.buy();  // the store says that the item is still owned, so the program tries to consume it again
    }
    EXPECT_TRUE(run.settles()) << restarts;
  }
  // One purchase above and one in each of the two rounds. The second press in the round without a
  // restart finds the item still owned and must not count as a purchase.
  EXPECT_EQ(run.hud.booked, 3);
}

TEST_F(PurchaseTest, NobodySeesWhatProvesAPurchase) {
  Peer peer(Peer::OF_THE_MONEY);
  Session run(peer);
  run.open();
  run.buy();
  // The token must be read while the item is owned, since a consumed item is no longer in the
  // list.
  std::string token = StoreStandIn::ME->owned().at(0).token;
  ASSERT_TRUE(run.settles());
  run.steps(200);
  for (const auto* lines : {&run.log->lines, &run.log->errors, &run.log->remote}) {
    for (const auto& line : *lines) EXPECT_EQ(line.find(token), std::string::npos) << line;
  }
  EXPECT_EQ(std::ranges::count(run.log->errors, "GooglePayment"), 1) << "the report of an answered payment";
}

TEST_F(PurchaseTest, PricesComeFromTheStore) {
  Peer peer(Peer::OF_THE_MONEY);
  Session run(peer);
  // Queued before open(), so it meets the first request for prices. The store's prices can then
  // come only from a later attempt.
  StoreStandIn::ME->next(StoreStandIn::DETAILS, {StoreStandIn::REFUSED, 6, "busy"});
  StoreStandIn::ME->prices = {{"store.coins", "₴49,00", "UAH", 3'000'000'000},
                              {"store.other", "$1", "USD", 1}};
  run.open();
  // Looks the product up on each call, so that the checks after the list is loaded again see the
  // current price.
  auto price = [] { return Products::ME->getById("coins")->myPrice; };
  EXPECT_EQ(price()->priceInUSD, 5);
  EXPECT_EQ(price()->microPrice, 5000) << "the server's own, until the store has answered";
  // 1000 steps, of which 500 are frames: 25 seconds, enough for the program to ask the store
  // again.
  run.steps(2 * 25 / Session::STEP);
  EXPECT_EQ(price()->label(), " грн.49,00");
  EXPECT_EQ(price()->microPrice, 3'000'000'000);
  // The store's price is in another currency, so the price in dollars stays the one from the
  // server.
  EXPECT_EQ(price()->priceInUSD, 5);

  // after each purchase the server sends the list of products again, with its own prices; the store's prices
  // must replace them
  run.listProducts();
  run.steps(20);
  EXPECT_EQ(price()->label(), " грн.49,00");
}

}  // namespace
