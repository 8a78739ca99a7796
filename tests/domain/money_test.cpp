/*
 * Tests the player's money from single amounts up to a long random run against a model of the
 * server. A change is booked in the balance at once and waits in a batch. After a short delay, or
 * at once on demand, the batch goes to `Line`, which turns it into an update. `answered` on that
 * update confirms its changes, while `dispatched` lets the next batch leave, so tests usually call
 * them in that order. `reset` brings a new record from the server, to which changes it cannot
 * contain yet are added again. The counters on the screen follow the same balance, less what is
 * locked.
 */
#include <deque>
#include <random>

#include "domain/context/game_services.h"
#include "domain/money/xp_listener.h"
#include "support/bytes.h"
#include "support/model.h"

using namespace domain;

namespace {

constexpr std::int32_t MOST = std::numeric_limits<std::int32_t>::max();

// Amounts stop at the ends of a signed 32-bit number instead of wrapping round. Fractions are cut
// toward zero: -7 * 0.25 = -1.75 gives -1, and 5 / 2 gives 2. Dividing by zero gives nothing. Cash
// is the first argument of the constructor, but the text shows coins first, after the action's
// number.
TEST(StatsMoneyTest, StaysInsideTheWire) {
  struct {
    StatsMoney money;
    const char* text;
  } const cases[] = {
      {StatsMoney(0, MOST).add({0, 1}), "<2147483647c>"},
      {StatsMoney(-MOST, 0).add({-10, 0}), "<-2147483648$>"},
      {StatsMoney(0, 2000000000).multiply(2), "<2147483647c>"},
      {StatsMoney(2000000000, 0).multiplyNumber(1e9), "<2147483647$>"},
      {StatsMoney(0, 7).multiplyNumber(0.25), "<1c>"},
      {StatsMoney(0, -7).multiplyNumber(0.25), "<-1c>"},
      {StatsMoney(5, -7).divide(2), "<-3c,2$>"},
      {StatsMoney(5, 7).divide(0), "<0>"},
      {StatsMoney(0, 19).convertToCash(), "<1$>"},
      {StatsMoney(0, 20).convertToCash(), "<2$>"},
      {StatsMoney(0, -20).convertToCash(), "<-2$>"},
      {StatsMoney(0, 15).convertToCash(5), "<2$>"},
      {StatsMoney(3, 0).convertToCash(), "<3$>"},
      {StatsMoney(5, 100, &StatsAction::PURCHASE), "<a1004,100c,5$>"},
      {StatsMoney(0, 0, &StatsAction::LOGIN_BONUS), "<a2,0>"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.money.text(), c.text);
  // One cash counts as 20 coins here: 200000000 * 20 + 5. The result is beyond 32 bits, so it must
  // be held in a wider type.
  EXPECT_EQ(StatsMoney(200000000, 5).coinsEquivalent(), 4000000005);
  // The rate is 20 here as well, so 30 coins add 1 to the cash. `convertToCash` without an
  // argument turns 20 coins into 2 instead, so the two must not be exchanged.
  EXPECT_EQ(StatsMoney(1, 30).cashEquivalent(), 2);
  EXPECT_EQ(StatsMoney(0, -30).cashEquivalent(), -1);
  EXPECT_THROW(StatsMoney(1, 1).getInventory(), MorveskError);
  EXPECT_THROW(StatsMoney().objects(), MorveskError);
}

/// A stand-in for the connection to the server. It records the changes of the player's balance that the app
/// would send.
struct Line : Object {
  void onBatch(MainStats::Batch& batch) {
    // The text must be taken first, because the next line moves the changes out of the batch.
    batches.push_back(batch.toString());
    updates.push_back(std::make_shared<StatsUpdate>(std::move(batch)));
  }
  // Lets a test pass `line` itself wherever `reset` wants the callback for batches. The callback
  // points to this object, so it must live as long as the stats use it.
  operator MainStats::Update() { return {this, &Line::onBatch}; }

  std::vector<std::string> batches;
  std::vector<Ref<StatsUpdate>> updates;
};

class Money : public Model {
 protected:
  Money() {
    stats().reset(record(10, 1000), line);
    // Without a listener, spending gives no experience, so the expected batches contain only what
    // the test itself changed.
    stats().xpListener = nullptr;
  }
  static Ref<Stats> record(int cash, int coins) {
    auto made = std::make_shared<Stats>(StatsMoney(cash, coins));
    // The results are not needed. The calls give the record its hash and its flags, as in a full
    // record from the server.
    made->hash();
    made->flags();
    return made;
  }

  Line line;
  // These two are only shorter names for the lists in `line`, so they must be declared after it.
  std::vector<std::string>& batches = line.batches;
  std::vector<Ref<StatsUpdate>>& updates = line.updates;
};

// Each amount is three 32-bit numbers with the highest byte first: action, cash, coins. -40
// becomes ff ff ff d8. With `isSingles` off, PURCHASE is written as 0, while LOGIN_BONUS keeps its
// 2; with it on, PURCHASE goes out as 3ec, which is 1004.
TEST_F(Money, WireForms) {
  services.build.isSingles = false;
  AmfOutput output;
  StatsMoney(5, -40, &StatsAction::LOGIN_BONUS).writeExternal(output);
  StatsMoney(5, -40, &StatsAction::PURCHASE).writeExternal(output);
  services.build.isSingles = true;
  StatsMoney(0, 1, &StatsAction::PURCHASE).writeExternal(output);
  EXPECT_EQ(hex(output.bytes()),
            "00 00 00 02 00 00 00 05 ff ff ff d8 "
            "00 00 00 00 00 00 00 05 ff ff ff d8 "
            "00 00 03 ec 00 00 00 00 00 00 00 01");

  auto sent = record(1, 2);
  sent->hash().set(HashInventory::LEVEL, 3);
  sent->flags().produce(97);
  AmfOutput whole;
  whole.writeObject(sent);
  AmfInput input(whole.bytes());
  auto read = input.readObjectOf<Stats>();
  EXPECT_TRUE(read->validate());
  EXPECT_EQ(read->toString(), "Stats[<2c,1$>,Hash[LEVEL:3],Flags[+VIBRATION_OFF]]");
}

TEST_F(Money, FlagsAreFoundByTheirClass) {
  struct Badge : FlagInventory {
    using FlagInventory::FlagInventory;
  };
  // Only `won` is produced, so `missed` shows that a flag of the right class is not enough, and
  // FX_OFF that a flag of another class is left out.
  static const Badge won("WON", 90001), missed("MISSED", 90002);
  MainStats::ME->reset(make<Stats>(StatsMoney()), {});
  MainStats::ME->produceFlag(won);
  MainStats::ME->produceFlag(FlagInventory::FX_OFF);
  EXPECT_EQ(MainStats::ME->filterFlags<Badge>(), std::vector{&won});
}

// The balance changes at once, 1000 - 40 + 15 = 975, but nothing has left at 90 and everything has
// at 110. Each amount keeps its own entry, so the action stays with its 40 coins, while the flag
// joins the entry before it.
TEST_F(Money, ChangesOfAMomentLeaveTogether) {
  stats().add({0, -40}, &StatsAction::GIFT);
  pass(50);
  stats().add({0, 15});
  stats().produceFlag(FlagInventory::MUSIC_OFF);
  EXPECT_EQ(stats().coins(), 975);
  pass(40);
  EXPECT_TRUE(batches.empty());
  pass(20);
  EXPECT_EQ(batches, std::vector<std::string>{"{Stats[<a1030,-40c>,,],Stats[<15c>,,Flags[+MUSIC_OFF]]}"});

  stats().add({1, 0});
  // Even a forced dispatch has to wait while an earlier batch is under way. The call of
  // `dispatched` below sends it.
  stats().dispatchUpdate(true);
  pass(500);
  EXPECT_EQ(batches.size(), 1u) << "one batch is on its way";
  stats().dispatched();
  EXPECT_EQ(batches.size(), 2u);
  stats().dispatched();
  // A call with no batch under way must do no harm, and a change of zero must not cause a batch.
  stats().dispatched();
  stats().add({0, 0});
  pass(200);
  EXPECT_EQ(batches.size(), 2u);
}

// A batch under way is tolerated for a while, but at 2600 the player is held up. The first
// `dispatched` only makes room for the second batch, so the mask goes away after the second call.
TEST_F(Money, ABatchThatIsNotAnsweredHoldsUpRounds) {
  stats().add({0, 1});
  pass(1100);
  EXPECT_TRUE(stats().testFreeForDispatch());
  pass(1500);
  EXPECT_FALSE(stats().testFreeForDispatch());
  EXPECT_TRUE(navigator.isSyncing);
  stats().add({0, 1});
  stats().dispatched();
  EXPECT_TRUE(stats().mask()) << "the next batch is on its way";
  stats().dispatched();
  EXPECT_FALSE(stats().mask());
  EXPECT_FALSE(navigator.isSyncing);
}

// Only 10 of the 25 coins fit, so the batch must say 10. If it said 25, the server's balance would
// differ from the one here by the 15 that were cut off.
TEST_F(Money, AFullBalanceTellsTheServerWhatItTook) {
  stats().reset(record(0, MOST - 10), line);
  stats().add({0, 25});
  stats().add({0, -5});
  stats().dispatchUpdate(true);
  EXPECT_EQ(stats().coins(), MOST - 5);
  EXPECT_EQ(batches.back(), "{Stats[<10c>,,],Stats[<-5c>,,]}");
}

TEST_F(Money, ANewRecordLosesNothingThatItCannotKnow) {
  stats().add({0, 1});  // sent and answered
  stats().dispatchUpdate(true);
  updates.back()->answered();
  stats().dispatched();
  stats().add({0, 10});  // sent, not answered
  stats().level(5);
  stats().dispatchUpdate(true);
  stats().add({0, 100});  // not sent

  stats().reset(record(10, 1001), line);
  // 1001 from the server, plus 10 sent but not answered, plus 100 not sent. The coin that was
  // answered is already part of the record.
  EXPECT_EQ(stats().coins(), 1111);
  EXPECT_EQ(stats().level(), 5);
  stats().reset(record(10, 1011), line);
  EXPECT_EQ(stats().coins(), 1121) << "ten coins from the server, which cannot be those that never left";
  stats().reset(record(10, 1001), line);
  AmfOutput wire;
  // The bytes are not used. Writing the update marks it as having left, and from then on the
  // server may have counted it.
  updates.back()->writeExternal(wire);
  stats().reset(record(10, 1011), line);
  // The record is exactly the 10 coins of the update above the last one, so they are taken as
  // counted and only the 100 are added.
  EXPECT_EQ(stats().coins(), 1111) << "the server has counted the update, only its answer is missing";
  stats().reset(record(10, 6001), line);
  // 6001 does not fit the update's 10 coins, so they still count as missing: 6001 + 10 + 100.
  EXPECT_EQ(stats().coins(), 6111) << "the server has given something";
}

TEST_F(Money, WhatAnEndedSessionRefusesIsBookedInTheNextOneIfItCanBePaid) {
  auto refuse = [&](StatsMoney money) {
    // The last argument sends the change at once, so `updates.back()` on the next line is the
    // update that carries it.
    stats().add(money, nullptr, 1, true);
    updates.back()->answered();
    updates.back()->refused();
    stats().dispatched();
  };
  stats().xpListener = std::make_unique<XpListener>();
  refuse({0, -40});
  refuse({0, 100});
  stats().reset(record(10, 500), line);
  // Both refused changes are booked on the new record: 500 - 40 + 100.
  EXPECT_EQ(stats().coins(), 560);
  EXPECT_GT(stats().xp(), 0);
  stats().dispatchUpdate(true);
  // The changes travel again in a new update, as the refused one will not be counted.
  EXPECT_EQ(updates.back()->getNetEquivalentCoins(), 60);
  updates.back()->answered();
  stats().dispatched();

  refuse({0, -40});
  stats().reset(record(10, 5), line);
  // A balance of 5 cannot pay 40, so the change is dropped instead of making the balance negative.
  EXPECT_EQ(stats().coins(), 5) << "he has spent his money on another device";

  stats().add({0, -3}, nullptr, 1, true);
  stats().reset(record(10, 105), line);
  RemoteContext::ME->answersFormerSession = true;
  updates.back()->refused();
  // `reset` had already added the unanswered -3 to 105. The late refusal from the former session
  // must not book it a second time.
  EXPECT_EQ(stats().coins(), 102);
  // Put back so that code running after this test does not see the changed value.
  RemoteContext::ME->answersFormerSession = false;
}

// Reading a value before there is a record is an error, but money may already be added. It is kept
// and booked on the first record, 100 + 5, and whoever waits in `acquire` is called once.
TEST_F(Money, NothingCountsBeforeTheFirstRecord) {
  MainStats::ME.reset();
  stats().xpListener = nullptr;
  EXPECT_THROW(stats().get(HashInventory::XP), MorveskError);
  EXPECT_FALSE(stats().produceFlagOrIgnore(FlagInventory::FX_OFF));
  int ready = 0;
  stats().acquire({&line, [&] { ++ready; }});
  stats().add({0, 5});
  pass(200);
  stats().reset(record(0, 100), line);
  EXPECT_EQ(stats().coins(), 105);
  EXPECT_EQ(ready, 1);
}

TEST_F(Money, WhatCannotLeaveWaitsForTheNextUpdate) {
  struct Game : GameServices {
    // Throws whenever money is booked, to show that an error in a game neither undoes the booking
    // nor stops the sending.
    void moneyBooked(const StatsMoney&) override { throw Error("no tournament"); }
  };
  GameServices::ME.use<Game>();
  int attempt = 0, delivered = 0;
  stats().reset(record(0, 100), {&line, [&](MainStats::Batch& batch) {
                                   if (++attempt == 1) throw Error("before there is an update");
                                   if (attempt == 3) return line.onBatch(batch);
                                   // The update takes over the changes and is destroyed by the
                                   // throw. They must find their way back, or the 5 and the 6
                                   // would be missing from the third attempt.
                                   StatsUpdate lost(std::move(batch));
                                   throw Error("and before anybody has it");
                                 }});
  stats().add({0, 5});
  stats().whenDelivered({&line, [&] { ++delivered; }});
  pass(200);
  stats().add({0, 6}, nullptr, 1, true);
  stats().add({0, 7});
  EXPECT_TRUE(batches.empty());
  pass(200);
  EXPECT_EQ(batches, std::vector<std::string>{"{Stats[<5c>,,],Stats[<6c>,,],Stats[<7c>,,]}"});
  EXPECT_EQ(stats().coins(), 118);
  // Handing over the batch is not delivery; the callback waits for the answer.
  EXPECT_EQ(delivered, 0);
  updates.back()->answered();
  EXPECT_EQ(delivered, 1);

  stats().reset(record(0, 118), line);
  stats().add({0, 1}, nullptr, 1, true);
  stats().whenDelivered({&line, [&] { ++delivered; }});
  // Ends the wait for the earlier update, so the answer to the next one does not call the
  // callback.
  stats().disown();
  stats().dispatched();
  stats().add({0, 1}, nullptr, 1, true);
  updates.back()->answered();
  EXPECT_EQ(delivered, 1) << "the other player's money has not arrived";
  // `Game` would otherwise go on throwing at each booking after this test.
  GameServices::ME.use<GameServices>();
}

// Here the record comes through `StatsCommand`, so the update goes to the login connection instead
// of `Line`. The messages are cleared first, so an empty list inside the listener proves that the
// update has not left. Its worth is 1 * 20 + 5 = 25.
TEST_F(Money, AnUpdateIsToldBeforeItLeaves) {
  StatsCommand::ME->execute(record(1, 2));
  login().all.clear();
  std::int64_t coins = 0;
  StatsUpdate::STATS_UPDATE_DISPATCHED().listen({&line, [&](StatsUpdate& update) {
                                                   coins = update.getNetEquivalentCoins();
                                                   EXPECT_TRUE(login().all.empty());
                                                 }});
  stats().add({1, 5});
  stats().dispatchUpdate(true);
  EXPECT_EQ(coins, 25);
  EXPECT_TRUE(login().last<StatsUpdate>());
}

TEST_F(Money, SpendingGivesExperience) {
  // Static, so a change that still points to its action after the test does not point to a dead
  // object.
  static const StatsAction round(990001, true, 0.42), cards(990002, true, 0.12);
  stats().xpListener = std::make_unique<XpListener>();
  // Two cash, worth 40 coins, give 4 points, while 40 coins spent with `round` give only 2. Very
  // small prices may give none, winnings give none, and a rollback takes points away.
  const std::pair<StatsMoney, int> cases[] = {{{0, -40, &round}, 2},
                                              {{0, -4, &round}, 1},
                                              {{0, -1, &cards}, 0},
                                              {{0, 500, &round}, 0},
                                              {{0, -40, &StatsAction::ROLLBACK}, -4},
                                              {{-2, 0}, 4}};
  for (const auto& [money, points] : cases) {
    // Points add up from case to case, so only the difference is compared.
    int before = stats().xp();
    stats().add(money);
    EXPECT_EQ(stats().xp() - before, points) << money.text();
  }
  stats().xpListener->calledLevelUp = true;
  int before = stats().xp();
  stats().add({0, -1000});
  // Once a level-up has been called for, spending gives no more points.
  EXPECT_EQ(stats().xp(), before);
}

// Unlocking needs a prize that was collected as locked, and collecting works once. The 50 coins
// are in the balance straight away, but the counter still holds them back.
TEST_F(Money, IsCollectedOnce) {
  CollectableMoney prize(0, 50, &StatsAction::GIFT);
  EXPECT_THROW(prize.unlock(), MorveskError);
  prize.collectLocked();
  EXPECT_THROW(prize.collect(), MorveskError);
  EXPECT_EQ(stats().coins(), 1050);
  EXPECT_EQ(hud.getLockedMoney().coins, 50);
}

TEST_F(Money, TheCountersHoldBackWhatStillFlies) {
  hud.addLockedMoney(&StatsAction::GIFT, {2, 300});
  hud.update();
  EXPECT_EQ(hud.shown.text(), "<1000c,10$>");
  EXPECT_EQ(stats().coins(), 1300) << "it can be spent already";
  EXPECT_TRUE(hud.unlock("coin", 0, 100));
  EXPECT_EQ(hud.shown.text(), "<1100c,10$>");
  // Only 200 coins are still locked, so 201 is refused with `false`. The coins stop at zero, and
  // the one cash is released all the same, which leaves 1 of the 2 locked.
  EXPECT_FALSE(hud.unlock("one too many", 1, 201));
  EXPECT_EQ(hud.getLockedMoney().text(), "<1$>");
  hud.lock("a fish", 0, 5);
  EXPECT_FALSE(hud.unlock("once more", 0, 6));
  // The second excess is refused too but not logged again. The list is emptied here so that the
  // last check sees only the error from the rollback.
  EXPECT_EQ(std::exchange(log.errors, {}), std::vector<std::string>{"@HudServices coinLockedValue"})
      << "once";
  hud.flushStats("the screen goes");
  EXPECT_EQ(hud.shown.text(), "<1300c,12$>");

  Rollback rollback;
  rollback.money = std::make_shared<StatsMoney>(-5, 7);
  hud.rollback(rollback);
  // The -5 cash is counted as 5, so the counter goes from 12 to 17, and the error is logged.
  EXPECT_EQ(hud.shown.text(), "<1307c,17$>") << "what the server gives back is never taken";
  EXPECT_EQ(log.errors, std::vector<std::string>{"@HudServices expects positives only"});
}

// Both gifts are summed under one action. Money without an action is left out, and so is what
// comes after the player is blocked. Writing empties the totals, so the second output has only the
// platform's name and a count of zero.
TEST_F(Money, TotalsByActionRideOnceAndNotForBlockedPlayers) {
  auto& totals = *StatsDiffsByActions::ME;
  totals.addMoney({0, 5, &StatsAction::GIFT});
  totals.addMoney({1, 5, &StatsAction::GIFT});
  totals.addMoney({0, 9});
  PlayerInfo::ME->blocked = true;
  totals.addMoney({0, 9, &StatsAction::BOUNTY});
  AmfOutput first, second;
  totals.writeExternal(first);
  totals.writeExternal(second);
  AmfInput input(first.bytes());
  EXPECT_EQ(input.readText(), "ANDROID");
  EXPECT_EQ(input.readInt(), 1);
  EXPECT_EQ(input.readInt(), 1030);
  EXPECT_EQ(input.readObjectOf<StatsMoney>()->text(), "<a1030,10c,1$>");
  EXPECT_EQ(hex(second.bytes()), "06 0f 41 4e 44 52 4f 49 44 00 00 00 00");
}

/// The server's record of the money. It counts each update once, even if the update arrives several times.
class Peer {
 public:
  void receive(StatsUpdate& update) {
    // Goes through the real bytes, so the test also covers the wire form, and the update knows
    // that it has left.
    AmfOutput output;
    update.writeExternal(output);
    AmfInput input(output.bytes());
    std::vector<Ref<Stats>> diffs(static_cast<std::size_t>(input.readInt()));
    for (auto& diff : diffs) diff = input.readObjectOf<Stats>();
    // The number stands behind the changes, so they must be read first. It rises from update to
    // update; one that is not above the last counted number is a repeat and is ignored.
    if (input.readInt() <= counted_) return;
    counted_ = update.remoteCount();
    for (const auto& diff : diffs) {
      cash += diff->money().cash;
      coins += diff->money().coins;
      // Most changes say nothing about the level, and those must leave the known one alone.
      if (diff->hash().table.find(HashInventory::LEVEL.id)) level = diff->hash().get(HashInventory::LEVEL);
    }
  }
  Ref<Stats> record() const {
    auto stats = std::make_shared<Stats>(StatsMoney(cash, coins));
    stats->hash().set(HashInventory::LEVEL, level);
    stats->flags();
    return stats;
  }

  // These must match the record with which the fixture starts, or the first comparison fails.
  std::int64_t cash = 10;
  std::int64_t coins = 1000;
  int level = 0;

 private:
  int counted_ = 0;
};

TEST_F(Money, AgreesToTheCoinAfterAHundredThousandSteps) {
  Peer peer;
  // The seed is fixed and the numbers are taken by remainder, so every run makes the same steps
  // and a reported step can be reached again.
  std::mt19937 random(20'240'229);
  auto chance = [&](int percent) { return static_cast<int>(random() % 100) < percent; };
  auto amount = [&](int most) { return static_cast<int>(random() % static_cast<unsigned>(most)); };

  // updates that the server has not answered yet; the first one is sent again and again until it is answered
  std::deque<Ref<StatsUpdate>> way;
  auto deliver = [&](bool safely) {
    if (way.empty()) return;
    if (!safely && chance(20)) return;  // the update is lost
    // The update stays at the front until its answer arrives, so the peer may receive it several
    // times.
    peer.receive(*way.front());
    if (!safely && chance(20)) return;  // the answer is lost, so the same update is sent again
    auto update = way.front();
    way.pop_front();
    // The update must be confirmed before `dispatched` lets the next batch leave.
    update->answered();
    stats().dispatched();
  };
  auto send = [&] {
    // The list is emptied as it is read, so each update enters the way once, in the order of
    // sending.
    for (auto& update : std::exchange(updates, {})) way.push_back(std::move(update));
  };

  std::deque<StatsMoney> flying;  // prizes whose coins are still flying to the counters
  auto land = [&] {
    // Copied before it is removed, since the amount is still needed. The caller must make sure
    // that a prize is flying.
    StatsMoney prize = flying.front();
    flying.pop_front();
    return hud.unlock("landed", prize.cash, prize.coins);
  };

  // prices that are subtracted from the balance, but not yet sent to the server
  std::deque<Callback<>> reserved;
  auto tell = [&] {
    auto call = reserved.front();
    reserved.pop_front();
    call();
    // The callback is sometimes called twice, and the price must still be counted once.
    if (chance(20)) call();
  };

  for (int step = 0; step < 100'000; ++step) {
    switch (amount(10)) {
      case 0:
        hud.addMoney(&StatsAction::GIFT, {0, amount(400)}, -1);
        break;
      case 1:
        flying.emplace_back(amount(3), amount(500));
        hud.addLockedMoney(&StatsAction::GIFT, flying.back(), chance(10));
        break;
      case 2:
        ASSERT_TRUE(flying.empty() || land()) << step;
        break;
      case 3: {
        Rollback rollback;
        rollback.money = std::make_shared<StatsMoney>(amount(2), amount(50));
        hud.rollback(rollback);
        break;
      }
      case 4:
        stats().level(amount(100));
        break;
      case 5:
        // The record may arrive with updates still under way, some counted by the peer and some
        // not, which is the hardest case for `reset`.
        if (chance(20)) stats().reset(peer.record(), line);
        // This frees the next batch although the last was not answered, so several updates can be
        // on the way together.
        if (chance(20)) stats().dispatched();  // any other message of the login server
        break;
      case 6:
        pass(10 * (1 + amount(12)));
        break;
      case 7:
        if (chance(50)) {
          reserved.push_back(stats().reserve({-amount(3), -amount(90), &StatsAction::GIFT}));
        } else if (!reserved.empty()) {
          tell();
        }
        break;
      // Covers 8 and 9, so about a fifth of the steps try a delivery.
      default:
        deliver(false);
    }
    send();
    if (step % 100 < 99) continue;
    // Every hundred steps, deliver all updates to the server. Then the program and the server must have the
    // same balance.
    while (!reserved.empty()) tell();
    stats().dispatchUpdate(true);
    // Each delivery may release another batch, so `send` runs again after each one, until nothing
    // more comes.
    for (send(); !way.empty(); send()) deliver(true);
    ASSERT_EQ(stats().cash(), peer.cash) << step;
    ASSERT_EQ(stats().coins(), peer.coins) << step;
    ASSERT_EQ(stats().level(), peer.level) << step;
    while (!flying.empty()) ASSERT_TRUE(land()) << step;
    // No prize is locked any more, so the counters must now show the full balance.
    hud.update();
    ASSERT_EQ(hud.shown.cash, peer.cash) << step;
    ASSERT_EQ(hud.shown.coins, peer.coins) << step;
    // the server adds a gift; the program learns of it only when it receives the new balance
    peer.coins += 1000;
    // Nothing is waiting at this point, so the gift must be taken over whole and not mistaken for
    // an update already counted.
    stats().reset(peer.record(), line);
  }
}

}  // namespace
