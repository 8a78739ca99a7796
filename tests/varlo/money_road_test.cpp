/*
 * Runs the whole program against a local server and a simulated store, and checks what becomes of
 * the player's money. A test books changes in the game and adds them to `expected`; afterwards the
 * game's balance and the server's record must both equal that sum. In between, the tests delay,
 * cut off, refuse or repeat requests, close or kill the program, and let the player log in
 * elsewhere. `enter()` must run before anything is booked, because it waits for the store and sets
 * `player`, under which the records are read.
 */
#include <functional>
#include <set>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/money/stats_action.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "host/features/features.h"
#include "mob/payments/payments_controller.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/games/stats_actions.h"
#include "varlo/navigation/screens.h"
#include "varlo/program.h"

using host::Fault;

namespace varlo {
namespace {

/// The file in which the host keeps its players. `MoneyRoadTest` inherits from this class first, so the file
/// is deleted only after the host has ended.
struct Ledger {
  Ledger() { std::filesystem::create_directory(folder); }
  ~Ledger() { std::filesystem::remove_all(folder); }
  // The process id keeps test programs that run at the same time from sharing, and deleting, one
  // folder.
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("game-books-" + std::to_string(::getpid()));
  // Must stay below `folder`, since members are initialized in the order of their declaration.
  std::string file = folder / "players.db";
};

/// Tests the player's money on its whole way, from the room's bar over the network to the host's records.
class MoneyRoadTest : protected Ledger, public ProgramTest {
 protected:
  // `Ledger` is the first base and thus already complete here, so its path can be handed to
  // `ProgramTest`.
  MoneyRoadTest() : ProgramTest(Ledger::file) {}

  // Starts the program, or ends the running one and starts it again, and waits until the products
  // are known and the store can be used. Tests with a loop call it in each pass, so the later
  // passes also check what survives a restart.
  void enter() {
    if (game) {
      restart();
    } else {
      start();
    }
    ASSERT_TRUE(opens());
    ASSERT_TRUE(runUntil([] { return bool(Products::ME); }));
    ASSERT_TRUE(runUntil([] { return PaymentsController::ME->isStoreAvailable(); }));
    // Read again after each start, because the device may have been bound to another player in the
    // meantime.
    player = PlayerInfo::ME->pid();
  }
  // Books a change in the game and in `expected` alike. A change that is allowed to get lost must
  // go to `MainStats::add` directly, or the two sums would no longer agree.
  void book(StatsMoney money, const StatsAction& action = VarloStatsAction::ZAVI_NEWROUND, bool now = false) {
    MainStats::ME->add(money, &action, 1, now);
    expected.add(money);
  }
  /// Spends all coins, and collects the free ones that the player gets then.
  void takeTheFreeCoins() {
    // Booking the negative balance leaves exactly 0 coins.
    book(StatsMoney::makeCoins(-MainStats::ME->coins()));
    auto& bonus = *SinglesBonusController::ME;
    {
      // Held while the test changes the record directly. The block ends before the wait below,
      // because the server must be able to answer there.
      auto held = local.server.hold();
      local.players.bonusTime(player, 1);  // the free coins are due
    }
    // Asks again at each look, because a fault can swallow a request or its answer.
    ASSERT_TRUE(runUntil([&] {
      if (!bonus.available()) bonus.tryRequest();
      return bonus.available();
    }));
    bonus.collect();
    expected.add(StatsMoney::makeCoins(host::BONUS_COINS));
    EXPECT_TRUE(runUntil([&] { return MainStats::ME->coins() == expected.coins; }));
  }
  // Bets single coins until the level can rise. These bets go through `book()`, so `expected`
  // falls with them.
  void takeTheLevelsPrize() {
    auto& level = *SinglesLevelController::ME;
    while (!level.canLevelUp()) book(StatsMoney::makeCoins(-1));
    // Read before `levelUp()`, because the level changes with that call.
    expected.add(*level.money());
    level.levelUp();
  }
  /// Buys a product. The given fault hits the next request, which asks the server about the purchase.
  void buy(Fault fault) {
    ASSERT_TRUE(runUntil([] { return PaymentsController::ME->isStoreAvailable(); }));
    // Set only when the store is ready; an earlier request could otherwise use up the fault.
    local.server.faults.next(fault);
    auto product = Products::ME->list.getFirst();
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    VarloContext::ME->platformServices()->initiatePayment(product);
    expected.add(*product->money);
    // The store keeps the purchase until the game has dealt with it. An empty list at this point
    // would mean that nothing was bought, while an empty list later on means that the purchase is
    // settled.
    EXPECT_FALSE(StoreStandIn::ME->owned().empty());
    EXPECT_TRUE(runUntil([] { return StoreStandIn::ME->owned().empty(); }));
  }

  /// Lets the server confirm each purchase only once. After a restart, the game must know by itself whether it
  /// has already booked the coins.
  void confirmPurchasesOnce() {
    local.server.gateway.on("gp", [this](const host::Request& request, host::Reply& reply) {
      auto& payment = *request.message;
      // `second` is true only for a token that is new. The set belongs to the test and not to the
      // program, so it still knows the token after a restart: the first request is answered with
      // `gp`, a repeated one with `ppc`.
      bool valid = confirmed_.insert(payment["token"].toText()).second;
      auto& answer = reply.add(valid ? "gp" : "ppc");
      if (valid) {
        for (const char* field : {"productId", "googleId", "orderId", "token"})
          answer[field] = payment[field];
      } else {
        answer["productId"] = payment["productId"];
        answer["transactionId"] = payment["orderId"];
      }
    });
  }

  // Looks at both ends, because the game may show a change that has not reached the server, and
  // the server may have booked one that the game does not show.
  void expectAgreement() {
    EXPECT_EQ(MainStats::ME->cash(), expected.cash);
    EXPECT_EQ(MainStats::ME->coins(), expected.coins);
    expectBooks(books(player));
  }
  // Takes a record instead of the player's id, so that it can also check one that was read from
  // the file.
  void expectBooks(const host::PlayerRecord& record) {
    EXPECT_EQ(record.cash, expected.cash);
    EXPECT_EQ(record.coins, expected.coins);
  }

  int player = 0;
  // Starts with what the server gives to a new player, since each test begins with a new database.
  StatsMoney expected{host::Players::FIRST_CASH, host::Players::FIRST_COINS};

 private:
  std::set<std::string> confirmed_;
};

TEST_F(MoneyRoadTest, AgreesToTheCoinWhateverTheNetworkDoes) {
  const std::pair<const char*, Fault> networks[] = {
      {"good", Fault::NONE},        {"late", Fault::LATE},   {"cut off", Fault::CUT},
      {"refused", Fault::REJECTED}, {"twice", Fault::TWICE},
  };
  local.server.faults.delay(30);
  // Neither `expected` nor the database starts anew with the next network, so an error under one
  // name can show up again under the following ones.
  for (const auto& [name, fault] : networks) {
    SCOPED_TRACE(name);
    enter();
    expectAgreement();
    int level = SinglesLevelController::ME->level();
    // From here on, about three in ten requests are hit.
    local.server.faults.some(fault, 0.3);
    takeTheFreeCoins();
    buy(fault);
    takeTheLevelsPrize();
    for (int i = 0; i < 12; ++i) {
      // The twelve bookings come to -12 coins: the multiples of 3 bring 2 * (0 + 3 + 6 + 9) = 36,
      // and the others take 48. Those with an odd `i` pass true for `now`.
      book(StatsMoney::makeCoins(i % 3 ? -i : 2 * i), VarloStatsAction::ZAVI_NEWROUND, i % 2);
      // The condition is never met, so this just lets the program run for 0.05 seconds.
      runUntil([] { return false; }, 0.05);
    }
    bool delivered = false;
    // Bookings may still be on their way, so the balances can be compared only after this
    // callback.
    MainStats::ME->whenDelivered({game.get(), [&] { delivered = true; }});
    EXPECT_TRUE(runUntil([&] { return delivered; }, 300));
    local.server.faults.none();
    expectAgreement();
    // Exactly one level, so a request that arrived twice has not raised it twice.
    EXPECT_EQ(SinglesLevelController::ME->level(), level + 1);
  }
  // A second `Players` reads the file itself, so the balance must have reached the disk and not
  // just the server's memory.
  expectBooks(host::Players(Ledger::file).record(player));
}

// The parameter is the bet of each turn. With 0, not a single coin may be missing after the
// restart; with 1, the latest bets may be.
class PurchaseRoadTest : public MoneyRoadTest, public testing::WithParamInterface<int> {};

TEST_P(PurchaseRoadTest, APurchaseOutlivesTheProgram) {
  confirmPurchasesOnce();
  enter();
  int bet = GetParam();
  // The number of turns decides how far the purchase has come when the program is killed.
  for (int turns : {0, 2, 3, 4, 5, 6, 9}) {
    SCOPED_TRACE(std::to_string(turns) + " turns, bets of " + std::to_string(bet));
    auto product = Products::ME->list.getFirst();
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    VarloContext::ME->platformServices()->initiatePayment(product);
    // Counts the purchase but not the bets, because the kill may swallow some of those.
    expected.add(*product->money);
    // Counts down to 0 inclusive, so there is one bet more than `turns`: for 2 turns, `left` is 2,
    // 1 and 0, which makes three bets. This is why the bound below is `bet * (turns + 1)`.
    int left = turns;
    runUntil([&] {
      MainStats::ME->add(StatsMoney::makeCoins(-bet), &VarloStatsAction::ZAVI_NEWROUND, 1, left % 2);
      return left-- == 0;
    });
    enter();  // kills the program and starts it again
    EXPECT_TRUE(runUntil([] { return StoreStandIn::ME->owned().empty(); }));
    // A purchase that was booked twice makes this negative.
    int lost = expected.coins - books(player).coins;
    EXPECT_TRUE(lost >= 0 && lost <= bet * (turns + 1)) << "only bets are missing, not " << lost;
    // Writes off the missing bets, so that the next pass starts from a balance on which both sides
    // agree.
    expected.add(StatsMoney::makeCoins(-lost));
    expectAgreement();
  }
}

INSTANTIATE_TEST_SUITE_P(WithBetsOf, PurchaseRoadTest, testing::Values(0, 1));

TEST_F(MoneyRoadTest, WhoComesBackFromAnotherDeviceHasWhatHePaidForOnce) {
  enter();
  auto product = Products::ME->list.getFirst();
  // the request whose answers get lost until he goes on with the other device
  for (std::string lost : {"none", "gp", "sinpu", "sinpu until he is back"}) {
    SCOPED_TRACE(lost);
    // Only the longer name has a blank after `sinpu`. The name is then cut down to the alias that
    // the requests carry.
    bool untilBack = lost.starts_with("sinpu ");
    if (untilBack) lost = "sinpu";
    ASSERT_TRUE(runUntil([] { return PaymentsController::ME->isStoreAvailable(); }));
    // The lambda refers to `lost`, so `edit({})` has to remove it before this pass ends.
    local.server.gateway.edit([&](const host::Request& request, host::Reply& reply) {
      if (request.message->alias() == lost) reply.status = "lost";
    });
    // In this case no answer gets lost; instead, another session is already open when the player
    // buys.
    if (lost == "none") local.players.openSession(player);
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    VarloContext::ME->platformServices()->initiatePayment(product);
    book(StatsMoney::makeCoins(-4));
    book(StatsMoney::makeCoins(24), VarloStatsAction::ZAVI_PAYOUT);
    runUntil([] { return false; }, 20);
    {
      auto held = local.server.hold();
      for (int times = 2; times > 0; --times) local.players.openSession(player);
      local.players.addMoney(player, 0, 70);
      if (!untilBack) local.server.gateway.edit({});
    }
    // Together with the two bookings above, each pass brings 90 coins besides the product: -4 + 24
    // + 70.
    expected.add(*product->money).add(StatsMoney::makeCoins(70));
    ASSERT_TRUE(runUntil([] { return Screens::ME->DUPLICATE_LOGIN.showing(); }));
    local.server.gateway.edit({});
    // Kept to recognize the new login: as soon as the id differs, the program is back.
    std::string former = PlayerInfo::ME->sessionId;
    VarloContext::ME->platformServices()->killApp(true);
    ASSERT_TRUE(runUntil([&] { return PlayerInfo::ME->sessionId != former; }, 10));
    EXPECT_TRUE(runUntil([] { return StoreStandIn::ME->owned().empty(); }, 2));
    expectAgreement();
  }
}

TEST_F(MoneyRoadTest, FreeCoinsMayComeInTheMiddleOfPlay) {
  enter();
  local.server.faults.delay(30);
  // half of the answers are delayed, so that others overtake them
  local.server.faults.some(Fault::LATE, 0.5);
  for (int i = 1; i <= 60; ++i) {
    // The minus applies first, and a remainder in C++ takes the sign of the dividend. So `i` = 10
    // gives -10 % 7 = -3, and the bets lie between 0 and 6 coins.
    book(StatsMoney::makeCoins(-i % 7), VarloStatsAction::ZAVI_NEWROUND, i % 2);
    if (i % 10 == 0) {
      // on a busy machine the last ones may still wait behind the bets
      auto collected = [&] {
        // Holds the server just for this look. The 1 from the previous collection must be gone, or
        // two requests would share one bonus while `expected` counts two.
        auto held = local.server.hold();
        return local.players.bonusTime(player) != 1;
      };
      ASSERT_TRUE(runUntil(collected));
      auto held = local.server.hold();
      local.players.bonusTime(player, 1);
      // Given back before the request goes out, and not at the end of the block, because the
      // server has to handle that request.
      held.unlock();
      VarloContext::ME->loginDataSource->send(make<SinglesBonusCollect>());
      expected.add(StatsMoney::makeCoins(host::BONUS_COINS));
    }
    runUntil([] { return false; }, 0.1);
  }
  local.server.faults.none();
  runUntil([] { return !Http::ME->busy(); }, 20);
  expectAgreement();
}

TEST_F(MoneyRoadTest, WhatIsBookedInTheLastMomentArrives) {
  const struct {
    const char* name;
    std::vector<Fault> faults;
    bool silent = false;
  } lines[] = {
      {"good", {}},
      {"late", {Fault::LATE, Fault::LATE}},
      {"cut off", {Fault::CUT, Fault::REJECTED}},
      {"without answers for 10 seconds", {}, true},
  };
  for (const auto& [name, faults, silent] : lines) {
    SCOPED_TRACE(name);
    local.server.faults.delay(silent ? 60'000 : 200);
    enter();
    // Waits for the requests of the start, which would otherwise use up the faults meant for the
    // booking.
    runUntil([] { return !Http::ME->busy(); });
    for (auto fault : faults) local.server.faults.next(fault);
    // `silent` serves as a share here: true delays all answers, false none.
    local.server.faults.some(Fault::LATE, silent);
    book(StatsMoney::makeCoins(-40), VarloStatsAction::ZAVI_NEWROUND, true);
    if (silent) {
      // Lets the booking go out before the clock jumps by 10 seconds.
      runUntil([] { return false; }, 0.3);
      clock().pass(10);
      local.server.faults.none();
    }
    book(StatsMoney::makeCoins(7));  // the app has not sent these 7 coins yet when it is closed
    close();
    // Each pass must leave the server with 33 coins less, 40 bet and 7 gained. The game is closed
    // by now, so only the record can be checked.
    expectBooks(books(player));
  }
}

TEST_F(MoneyRoadTest, WhatDidNotArriveBeforeTheEndIsBookedOnceAfterTheNextStart) {
  confirmPurchasesOnce();
  enter();
  auto bet = [&] { book(StatsMoney::makeCoins(-40), VarloStatsAction::ZAVI_NEWROUND, true); };
  // Cancels `playFreeRound` exactly: 40 - 40 + 70 + 500 = 570. The balance is then what it was
  // before the round, so comparing balances alone would reveal no change.
  auto loseMore = [&] { book(StatsMoney::makeCoins(-570), VarloStatsAction::ZAVI_NEWROUND, true); };
  auto win = [&] { book({3, 70}, VarloStatsAction::ZAVI_PAYOUT, true); };
  // The player gets these two anew.
  auto levelUp = [] { MainStats::ME->add({0, 500}, &StatsAction::SINGLES_LEVELUP); };
  auto playFreeRound = [] {
    MainStats::ME->add({0, 40}, &VarloStatsAction::FREE_SPINS_ZAVI);
    MainStats::ME->add({0, -40}, &VarloStatsAction::ZAVI_NEWROUND);
    MainStats::ME->add({0, 70}, &VarloStatsAction::ZAVI_PAYOUT, 1, true);
    MainStats::ME->add({0, 500}, &VarloStatsAction::ZAVI_PAYOUT);  // after a ball that he has picked
  };
  auto rest = [&] { runUntil([] { return false; }, 0.2); };
  // Waits for the server's confirmation, so the line that uses it must let the first request
  // through with `Fault::NONE`.
  auto buy = [&] {
    auto product = Products::ME->list.getFirst();
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    VarloContext::ME->platformServices()->initiatePayment(product);
    expected.add(*product->money);
    EXPECT_TRUE(runUntil([&] { return MainStats::ME->coins() == expected.coins; }));
  };
  const struct {
    const char* name;
    std::vector<std::function<void()>> events;
    std::vector<Fault> first = {};  ///< what happens to the first requests; all others are refused
    bool dead = true;
  } lines[] = {
      {"good", {bet, win}, {}, false},
      {"dead, with a win", {bet, win}},
      {"dead, with a loss", {bet}},
      {"dead after a lost answer", {win, bet}, {Fault::CUT}},
      {"dead, with a new level", {bet, levelUp}},
      {"dead, with a free round", {win, playFreeRound}},
      {"dead, with a free round and another one", {playFreeRound, rest, bet, win}},
      {"dead, where the balance returns to what it was", {playFreeRound, rest, loseMore, rest, bet}},
      {"dead during a purchase", {buy, win}, {Fault::NONE}},
  };
  for (const auto& [name, events, first, dead] : lines) {
    SCOPED_TRACE(name);
    for (auto fault : first) local.server.faults.next(fault);
    local.server.faults.some(Fault::REJECTED, dead);
    for (const auto& event : events) event();
    close();
    // A start that ends without an answer must neither forget the stored bookings nor cause them
    // to be booked twice.
    restart();
    close();  // before the server has answered
    local.server.faults.none();
    // The first start delivers what is left over, and the second shows that none of it is
    // delivered again.
    for (int starts = 2; starts > 0; --starts) {
      enter();
      EXPECT_TRUE(runUntil([] { return StoreStandIn::ME->owned().empty(); }));
      runUntil([] { return false; }, 0.5);
      expectAgreement();
    }
  }

  local.server.faults.some(Fault::REJECTED, 1);
  // Not added to `expected`, because these 70 coins belong to the former player. The next login is
  // that of another one, who must not receive them.
  MainStats::ME->add({0, 70}, &VarloStatsAction::ZAVI_PAYOUT);
  close();
  local.server.faults.none();
  {
    auto held = local.server.hold();
    int other = local.players.login("another device");
    // A new player already has the first amounts, so only the difference is added. `expected` then
    // holds for him as well.
    local.players.addMoney(other, expected.cash - host::Players::FIRST_CASH,
                           expected.coins - host::Players::FIRST_COINS);
    local.players.bind(VarloContext::ME->platformServices()->platform().hid(), other);
  }
  int former = player;
  enter();
  EXPECT_NE(player, former);
  runUntil([] { return false; }, 0.5);
  expectAgreement();
}

TEST_F(MoneyRoadTest, NoLevelIsStoredWithoutItsPrize) {
  // Each pass kills the program at a different moment after the level has risen.
  for (double seconds : {0.0, 0.03, 0.05, 0.1, 0.2}) {
    SCOPED_TRACE(seconds);
    enter();
    auto& level = *SinglesLevelController::ME;
    while (!level.canLevelUp()) book(StatsMoney::makeCoins(-1));
    runUntil([] { return false; }, 0.2);
    runUntil([] { return !Http::ME->busy(); });
    int before = level.level();
    StatsMoney prize = *level.money();
    level.levelUp();
    runUntil([] { return false; }, seconds);
    enter();  // kills the program first
    // The cash tells whether the prize has arrived, so the prize must contain some. Both outcomes
    // are allowed, but a new level without its prize is not.
    bool paid = MainStats::ME->cash() == expected.cash + prize.cash;
    EXPECT_TRUE(paid || SinglesLevelController::ME->level() == before);
    if (paid) expected.add(prize);
    expectAgreement();
  }
}

TEST_F(MoneyRoadTest, NoLevelIsStoredWithoutItsPrizeWhenTheGameClosesOnABadLine) {
  const struct {
    int timeouts;
    double wait;
  } ends[] = {{0, 10}, {0, 30}, {1, 10}};
  for (auto [timeouts, wait] : ends) {
    SCOPED_TRACE(std::to_string(timeouts) + " time-outs and " + std::to_string(wait) + " s");
    enter();
    auto& level = *SinglesLevelController::ME;
    while (!level.canLevelUp()) book(StatsMoney::makeCoins(-1));
    runUntil([] { return false; }, 0.2);
    runUntil([] { return !Http::ME->busy(); });
    const int before = level.level();
    local.server.faults.delay(600'000);
    local.server.faults.some(Fault::LATE, 1);  // from now on, requests arrive, but no answers
    // Puts a request that gets no answer on the line before the level rises.
    book(StatsMoney::makeCoins(-1), VarloStatsAction::ZAVI_NEWROUND, true);
    // The prize stays out of `expected`, since neither the level nor its prize may last.
    level.levelUp();
    for (; timeouts > 0; --timeouts) {
      // The pass with one time-out thus lets 46 + 10 = 56 seconds go by on the program's clock
      // before it closes.
      clock().pass(46);
      runUntil([] { return false; }, 0.2);
    }
    clock().pass(wait);
    close();
    local.server.faults.none();
    local.server.faults.release();
    enter();
    EXPECT_EQ(SinglesLevelController::ME->level(), before) << "he can rise to it again";
    expectAgreement();
  }
}

TEST_F(MoneyRoadTest, TheEndDoesNotWaitForASilentServer) {
  enter();
  local.server.faults.delay(60'000);
  local.server.faults.some(Fault::LATE, 1);
  book(StatsMoney::makeCoins(-40));
  double before = clock().seconds;
  // All answers are late here, so closing must give up on them in less than 3 seconds of the
  // program's clock.
  close(0);
  EXPECT_LT(clock().seconds - before, 3);
}

}  // namespace
}  // namespace varlo
