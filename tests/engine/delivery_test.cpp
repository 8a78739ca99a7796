/*
 * Checks in which order, how often and for which player requests are delivered. ControllerTest
 * gives a controller a dispatcher that only records commands, and ends each command by hand.
 * DeliveryTest sends calls to the test server, makes some of them fail and moves the clock so that
 * repetitions become due. The marker classes that a request derives from select the rules it
 * follows, and handlers on the server record what arrived.
 */
#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/net/delivery_order.h"
#include "engine/net/pinger.h"
#include "engine/support.h"
#include "platform/core/random.h"

using namespace engine;

namespace {

// A request for these tests, with a number to recognise it by. `Markers` are classes that determine how the
// request is delivered, such as `HighPriority`.
template <class... Markers>
struct Marked : RequestDto, Markers... {
  explicit Marked(int number = 0) : number(number) {}
  std::int32_t number;
  void fields(Fields& f) override { f.int32("number", number); }
};
// A struct of its own rather than an alias, because the recorded order contains the class name, as
// in "Plain[1]".
struct Plain : Marked<> {
  using Marked::Marked;
};
struct Ping : Marked<Discardable, CheckPidNullDto, WithoutContent> {
  using Marked::Marked;
};
struct Urgent : Marked<HighPriority> {
  using Marked::Marked;
};
struct Alone : Marked<Syncable> {
  using Marked::Marked;
};

/// Records the requests that the controller sends to the server, in their order.
class ControllerTest : public IsolatedTest {
 protected:
  // Dispatching only records the command. It stays under way until end() takes it out of `open`.
  struct Starts : IRemoteMessageDispatcher {
    std::vector<Ref<MorveskRemoteCommand>> open;
    std::string order;
    void dispatch(const Ref<MorveskRemoteCommand>& command) override {
      open.push_back(command);
      order += command->content() + " ";
    }
  };

  // The dispatcher and the commands in `open` hold references to each other. They are only freed if `open` is
  // emptied.
  ~ControllerTest() override { starts->open.clear(); }

  template <class T>
  void send(int number) {
    controller->send(
        std::make_shared<MorveskRemoteCommand>(nullptr, std::make_shared<T>(number), nullptr, starts));
  }
  // `index` counts the commands that are still open, oldest first. The command leaves `open`
  // before the controller is told, because the controller may start the next one during that call
  // and append it here. The local reference keeps the command alive until then.
  void end(std::size_t index = 0, bool error = false) {
    auto command = starts->open.at(index);
    starts->open.erase(starts->open.begin() + static_cast<long>(index));
    controller->notifyResponse(*command, error);
  }

  RecordedLog log;
  Ref<Starts> starts = std::make_shared<Starts>();
  std::unique_ptr<MessageDeliverController> controller = std::make_unique<DirectMessageDeliverController>();
};

TEST_F(ControllerTest, InSeriesUrgentOnesOvertake) {
  // Replaced before anything is sent, since this test needs the controller that has one command
  // under way at a time.
  controller = std::make_unique<MessageDeliverController>();
  send<Plain>(1);
  send<Plain>(2);
  send<Urgent>(3);
  send<Urgent>(4);
  send<Ping>(5);
  send<Ping>(6);
  // Plain[1] started at once and the rest waits. Each urgent request goes to the very front, so 4
  // comes before 3. Ping[6] is dropped because Ping[5] is still waiting. The ends that follow are
  // reported as errors and must start the next command all the same.
  EXPECT_TRUE(controller->isQueued(typeid(Ping)));
  while (!starts->open.empty()) end(0, true);
  EXPECT_EQ(starts->order, "Plain[1] Urgent[4] Urgent[3] Plain[2] Ping[5] ");
}

TEST_F(ControllerTest, SideBySideOnlySyncableOnesWait) {
  send<Ping>(1);
  send<Ping>(2);
  send<Alone>(3);
  send<Alone>(4);
  send<Plain>(5);
  // Ping[2] is dropped while Ping[1] is open. The two Alone requests wait for the open ones, but
  // do not hold back Plain[5].
  EXPECT_EQ(starts->order, "Ping[1] Plain[5] ");
  // Ends Ping[1]. Plain[5] is still open, so Alone[3] has to wait on, while a new Ping may start.
  // Alone[3] goes only when nothing else is open, and Alone[4] only after Alone[3].
  end();
  send<Ping>(6);
  EXPECT_EQ(starts->order, "Ping[1] Plain[5] Ping[6] ");
  end();
  end();
  EXPECT_EQ(starts->order, "Ping[1] Plain[5] Ping[6] Alone[3] ");
  end();
  EXPECT_EQ(starts->order, "Ping[1] Plain[5] Ping[6] Alone[3] Alone[4] ");
}

TEST_F(ControllerTest, AfterLongWaitingSyncableOnesGoAnyway) {
  send<Plain>(0);
  for (int i = 1; i <= 12; ++i) send<Alone>(i);
  send<Plain>(13);
  clock().pass(25);
  // Ends Plain[13] after exactly 25 seconds, which is not long enough yet: only Plain[0] remains
  // open.
  end(1);
  EXPECT_EQ(starts->open.size(), 1u);
  clock().pass(0.1);
  send<Plain>(14);
  end(1);
  // Plain[0] has never ended. Besides it ten commands are open, although twelve had been waiting.
  EXPECT_EQ(starts->open.size(), 11u) << "ten at once";
}

TEST_F(ControllerTest, AStrangersEndIsReportedOnce) {
  // This command was never sent through the controller. Twelve reports of its end may log only one
  // error.
  MorveskRemoteCommand stranger(nullptr, std::make_shared<Plain>(), nullptr, starts);
  for (int i = 0; i < 12; ++i) controller->notifyResponse(stranger, false);
  EXPECT_EQ(log.errors.size(), 1u);
}

/// Counts the requests that still exist.
struct Counted {
  // A copy would be subtracted but never added, so the number is right only as long as requests
  // are not copied.
  static inline int alive = 0;
  Counted() { ++alive; }
  ~Counted() { --alive; }
};

/// A request that stores `value` on the server under the key `id`.
struct Write : RequestDto, Counted, Syncable, Resendable, Overwritable, CheckPidNullDto {
  explicit Write(int id = 0, int value = 0) : id(id), value(value) {}
  std::int32_t id;
  std::int32_t value;
  // Tells which flag a write changes. Writes with equal targets keep their order, and a newer one
  // may replace an older one that waits. Writes with different targets do not replace each other.
  std::int64_t target() const override { return id; }
  void fields(Fields& f) override {
    f.int32("id", id);
    f.int32("value", value);
  }
};
/// A request that changes a balance. All of these requests must arrive, in the order in which they were sent.
struct Change : RequestDto, Counted, Resendable, Ordered {
  explicit Change(int number = 0) : number(number) {}
  std::int32_t number;
  void fields(Fields& f) override { f.int32("number", number); }
};

/// A payment, and a request for the player's balance. They must be sent one after the other, so that each
/// balance includes all payments before it.
struct Payment : RequestDto, Resendable, ChangesMoney {};
// Unlike a Payment it is not Resendable, but ChangesMoney puts both into one sequence.
struct Balance : RequestDto, ChangesMoney {};
/// A request that waits for the answers before it and is sent whoever plays.
struct Greeting : RequestDto, Syncable, ForWhoeverPlays {};
/// A request whose failed delivery is reported to the server as an error.
struct Bill : RequestDto, Dumpable {};

class DeliveryTest : public ChannelTest {
 protected:
  DeliveryTest() {
    AmfAliases::ME->add<Write>("w");
    AmfAliases::ME->add<Change>("ch");
    AmfAliases::ME->add<Pingo>("pg");
    // Field names do not travel, so these lists must repeat the order of the calls in
    // Write::fields and Change::fields.
    server.gateway.messages.add("w", "id:int value:int").add("ch", "number:int");
    server.gateway.on("w", [this](const host::Request& request, host::Reply&) {
      values[(*request.message)["id"].toInt()] = (*request.message)["value"].toInt();
      ++writes;
    });
    server.gateway.on("ch", [this](const host::Request& request, host::Reply&) {
      // Only the last number is compared. A repetition that arrives after a later number is
      // therefore added, and a test that compares `changes` notices it.
      int number = (*request.message)["number"].toInt();
      // a request that is sent again has the same number as before, and counts only once
      if (changes.empty() || changes.back() != number) changes.push_back(number);
    });
    DeliverProblemHandler::ME.get();
  }

  void connectLogin() { connect(Endpoint::LOGIN); }
  // Returns what sendLogin reports: false when the request is kept back because the player or the
  // network is missing, true when it is passed on.
  template <class T, class... Args>
  bool send(Args... args) {
    return DataSourceDispatcher::ME->sendLogin(std::make_shared<T>(args...));
  }
  /// Waits until all calls have ended, including those that wait for another try.
  void settleAll() {
    // Each round moves the clock by 61 seconds, more than the longest pause of 60 seconds between
    // two tries, so a waiting repetition becomes due. A busy round sets the count back, so two
    // idle rounds must follow the last busy one.
    for (int quiet = 0; quiet < 3; ++quiet) {
      if (Http::ME->busy()) quiet = 0;
      settle();
      clock().pass(61);
      Loop::ME->turn();
      Loop::ME->endFrame();
    }
  }

  // The server's handlers change these while calls run. Read them after settling, or under
  // server.hold() while calls may still arrive.
  std::map<int, int> values;
  std::vector<int> changes;
  int writes = 0;
};

TEST_F(DeliveryTest, UntilThePlayerIsKnownEveryWriteIsKept) {
  connectLogin();
  // With pid 0, requests marked CheckPidNullDto are kept back. Change has no such mark and goes
  // out.
  context().header.pid = 0;
  EXPECT_FALSE((send<Write>(1, 10)));
  EXPECT_FALSE((send<Write>(2, 20)));
  EXPECT_FALSE((send<Write>(1, 11)));
  for (int i = 0; i < 3; ++i) Pinger::ME->makePing();
  EXPECT_TRUE((send<Change>(1))) << "this one needs no player";
  // Clearing the queue while the pid is still 0 logs an error and must not lose the waiting
  // requests.
  DataSourceDispatcher::ME->clearWaitingForPidQueue();
  EXPECT_EQ(log.errors.size(), 1u) << "too early";
  int pings = 0;
  server.gateway.on("pg", [&](const host::Request&, host::Reply&) { ++pings; });
  context().header.pid = 7;
  DataSourceDispatcher::ME->clearWaitingForPidQueue();
  settleAll();
  EXPECT_EQ(values, (std::map<int, int>{{1, 11}, {2, 20}}));
  // Three writes were kept, but 11 replaced 10 for flag 1, so only two arrive. The three pings
  // likewise become one.
  EXPECT_EQ(writes, 2) << "the older value of a flag need not travel";
  EXPECT_EQ(pings, 1);
}

TEST_F(DeliveryTest, WithoutNetworkRequestsWaitInTheirOrder) {
  connectLogin();
  context().hasNetwork = false;
  for (int i = 1; i <= 3; ++i) EXPECT_FALSE(send<Change>(i));
  // The `true` puts the request at the front: 0 is queued last but arrives first.
  DataSourceDispatcher::ME->queueLogin(std::make_shared<Change>(0), true);
  for (int i = 0; i < 3; ++i) Pinger::ME->makePing();
  context().hasNetwork = true;
  EXPECT_TRUE(send<Change>(4));
  settleAll();
  EXPECT_EQ(changes, (std::vector{0, 1, 2, 3, 4}));
  EXPECT_FALSE(log.contains("DISCARDED")) << "one ping says as much as three";
}

TEST_F(DeliveryTest, RepetitionsWaitLongerEachTime) {
  connectLogin();
  // With a share of 1 every call is rejected, until none() ends it.
  server.faults.some(host::Fault::REJECTED, 1);
  send<Change>(1);
  std::vector<double> times;
  int calls = 0;
  for (double second = 0; second < 200; second += 0.5) {
    settle();
    // Notes the time once for each half second in which the server drew a fault, so two attempts
    // in the same step give one entry.
    if (server.faults.drawn() > calls) times.push_back(second);
    calls = server.faults.drawn();
    clock().pass(0.5);
    Loop::ME->turn();
  }
  EXPECT_TRUE(context().popup);
  // The pauses are 1, 2, 4, 8, 16 and 32 seconds. Another doubling would give 64, but the pause
  // stays at 60 from there on.
  EXPECT_EQ(times, (std::vector<double>{0, 1, 3, 7, 15, 31, 63, 123, 183}));
  server.faults.none();
  settleAll();
  EXPECT_EQ(changes, std::vector{1});
  EXPECT_FALSE(context().popup);
}

TEST_F(DeliveryTest, AnOldWriteNeverFollowsANewerOne) {
  connectLogin();
  for (int i = 0; i < 3; ++i) server.faults.next(host::Fault::REJECTED);
  send<Write>(1, 10);
  settle();  // the write fails twice and then waits for another try
  // The third fault hits the first attempt of this write, and its immediate second attempt gets
  // through.
  send<Write>(1, 11);
  settle();
  EXPECT_EQ(values[1], 11) << "the newer one does not wait";
  // The repetition of 10 would become due in here. If it were still sent, it would turn the flag
  // back from 11 to 10.
  settleAll();
  EXPECT_EQ(values[1], 11);

  server.faults.next(host::Fault::REJECTED);
  server.faults.next(host::Fault::REJECTED);
  send<Change>(1);
  // These two meet no fault of their own. They stay behind only because Change is Ordered and 1
  // has not arrived.
  send<Change>(2);
  send<Change>(3);
  settle();
  EXPECT_TRUE(changes.empty()) << "the later ones wait for the first";
  settleAll();
  EXPECT_EQ(changes, (std::vector{1, 2, 3}));
  EXPECT_FALSE(context().popup);
}

TEST_F(DeliveryTest, WritesOfOneFlagAreNeverOnTheirWayTogether) {
  connectLogin();
  server.faults.delay(60'000);
  server.faults.next(host::Fault::LATE);
  send<Write>(1, 10);
  // Makes sure that the first write draws the fault and has left before the others are sent.
  EXPECT_TRUE(turnUntil([&] { return server.faults.drawn() == 1; }));
  send<Write>(1, 11);
  send<Write>(2, 20);
  // After 25 seconds, a write no longer waits for the answer to an earlier write, unless both change the same
  // flag.
  clock().pass(26);
  // The 26 seconds are past the limit for waiting, but short of the 46 after which the first call
  // would time out. The question's own answer is not checked.
  send<Question>(1);
  auto valueOf = [&](int id) {
    // The first call is still being served, so the map may be read only while the server is held.
    auto held = server.hold();
    return values[id];
  };
  EXPECT_TRUE(turnUntil([&] { return valueOf(2) == 20; }));
  // The late fault delays the answer, not the work: 10 is already stored, while 11 waits for that
  // answer.
  EXPECT_EQ(valueOf(1), 10);
  server.faults.release();
  settle();
  EXPECT_EQ(values[1], 11);
}

TEST_F(DeliveryTest, ABalanceIsToldBetweenItsChanges) {
  connectLogin();
  AmfAliases::ME->add<Payment>("pay");
  AmfAliases::ME->add<Balance>("bal");
  server.gateway.messages.add("pay", "").add("bal", "");
  std::string order;
  server.gateway.on("pay", [&](const host::Request&, host::Reply&) { order += "p"; });
  server.gateway.on("bal", [&](const host::Request&, host::Reply&) { order += "b"; });
  server.faults.next(host::Fault::REJECTED);
  server.faults.next(host::Fault::REJECTED);
  // This payment uses up both faults, one for each of its two quick attempts.
  send<Payment>();
  send<Balance>();
  send<Payment>();
  settle();
  EXPECT_EQ(order, "") << "the first payment waits for its next attempt, the others for it";
  EXPECT_TRUE(DataSourceDispatcher::ME->isQueued<Balance>());
  settleAll();
  EXPECT_EQ(order, "pbp");
}

TEST_F(DeliveryTest, NoWriteOvertakesMoneyThatWaitsForItsNextAttempt) {
  connectLogin();
  AmfAliases::ME->add<Payment>("pay");
  server.gateway.messages.add("pay", "");
  int payments = 0;
  server.gateway.on("pay", [&](const host::Request&, host::Reply&) { ++payments; });
  server.faults.some(host::Fault::REJECTED, 1);
  send<Payment>();
  send<Write>(1, 10);
  // The payment is tried after 0, 1, 3, 7 and 15 seconds and next after 31. At 28 seconds it is
  // therefore still waiting, even though the faults end now.
  for (int second = 0; second < 28; ++second) {
    settle();
    clock().pass(1);
    Loop::ME->turn();
  }
  server.faults.none();
  send<Question>(1);
  settle();
  EXPECT_EQ(payments, 0);
  EXPECT_EQ(values, (std::map<int, int>{})) << "not even after 25 seconds";
  settleAll();
  EXPECT_EQ(payments, 1);
  EXPECT_EQ(values[1], 10);
}

TEST_F(DeliveryTest, WhatAPlayerLeavesBehindIsNotSentAsTheNextOne) {
  connectLogin();
  AmfAliases::ME->add<Greeting>("greeting");
  server.gateway.messages.add("greeting", "");
  int greetings = 0;
  server.gateway.on("greeting", [&](const host::Request&, host::Reply&) { ++greetings; });
  server.faults.delay(60'000);
  server.faults.next(host::Fault::LATE);
  // Kept in a variable because the same object is sent again below for the next player.
  auto first = std::make_shared<Change>(1);
  DataSourceDispatcher::ME->sendLogin(first);
  send<Change>(2);
  send<Write>(1, 10);
  send<Greeting>();
  // The first request must have left before the player changes. It still counts for the old
  // player, while 2 and the write are dropped and the greeting goes out.
  EXPECT_TRUE(turnUntil([&] { return server.faults.drawn() == 1; }));
  context().header.pid = 8;
  server.faults.release();
  settleAll();
  EXPECT_EQ(changes, std::vector{1});
  EXPECT_EQ(values, (std::map<int, int>{}));
  EXPECT_EQ(greetings, 1);
  EXPECT_FALSE(context().popup);

  // what was left out keeps nobody waiting, and the new player may send the same object
  first->number = 3;
  DataSourceDispatcher::ME->sendLogin(first);
  send<Write>(1, 11);
  settleAll();
  EXPECT_EQ(changes, (std::vector{1, 3}));
  EXPECT_EQ(values[1], 11);

  // a failed request is not repeated for somebody else either
  server.faults.next(host::Fault::REJECTED);
  server.faults.next(host::Fault::REJECTED);
  send<Change>(4);
  settle();
  EXPECT_TRUE(context().popup);
  context().header.pid = 9;
  settleAll();
  // The 4 failed twice for player 8 and is given up when player 9 comes. The popup has to close
  // although no answer ever arrived.
  EXPECT_EQ(changes.back(), 3);
  EXPECT_FALSE(context().popup);
}

TEST_F(DeliveryTest, WhatCannotBeSentAgainShowsNoPopup) {
  AmfAliases::ME->add<Plain>("pl");
  server.gateway.messages.add("pl", "number:int");
  auto& engine = connect(Endpoint::ENGINE);
  server.faults.next(host::Fault::REJECTED);
  engine.send(std::make_shared<Plain>(1));
  settleAll();
  EXPECT_FALSE(context().popup);
  server.faults.next(host::Fault::REJECTED);
  engine.send(std::make_shared<Change>(1));
  // The network goes after sending but before the failure is handled. This source is not the
  // login's, so the request is given up instead of waiting for the network.
  context().hasNetwork = false;
  settleAll();
  EXPECT_TRUE(log.contains("DPH::NOT QUEUABLE"));
  EXPECT_FALSE(context().popup);
  context().hasNetwork = true;
  engine.send(std::make_shared<Change>(2));
  settleAll();
  EXPECT_EQ(changes, std::vector{2}) << "the lost one keeps nobody waiting";
}

TEST_F(DeliveryTest, ARequestThatBreaksShowsNoPopupForEver) {
  struct Fragile : RequestDto, Resendable {
    int written = 0;
    void fields(Fields& f) override {
      // The first writing finds 0 and passes, the second finds 1 and throws. The rejected first
      // call thus leads to a repetition that breaks before it is sent.
      if (f.writing() && written++) throw Error("broken");
    }
  };
  AmfAliases::ME->add<Fragile>("fragile");
  server.gateway.messages.add("fragile", "");
  connectLogin();
  server.faults.next(host::Fault::REJECTED);
  send<Fragile>();
  settleAll();
  EXPECT_EQ(log.errors, std::vector<std::string>{"broken"});
  EXPECT_FALSE(context().popup);
  EXPECT_FALSE(DataSourceDispatcher::ME->isQueued<Fragile>());
}

TEST_F(DeliveryTest, OnlyTheLastMissingAnswerClosesThePopup) {
  connectLogin();
  // Opened by the test, not by a failed call, so a successful answer must leave it open.
  context().popup = true;
  send<Question>(1);
  settle();
  EXPECT_TRUE(context().popup) << "nothing was missing: somebody else has opened it";
  server.faults.next(host::Fault::REJECTED);
  server.faults.next(host::Fault::REJECTED);
  send<Change>(1);
  settle();
  // This answer arrives while Change 1 is still missing, so it may not close the popup.
  send<Question>(2);
  settle();
  EXPECT_TRUE(context().popup);
  settleAll();
  EXPECT_FALSE(context().popup);
}

TEST_F(DeliveryTest, AFailedPaymentIsReportedUnlessReportsFailToo) {
  AmfAliases::ME->add<Bill>("bill");
  AmfAliases::ME->add<UserDump>("dump");
  AmfAliases::ME->add<PreLoadPlayerStats>("hs");
  server.gateway.messages.add("bill", "");
  int bills = 0;
  server.gateway.on("bill", [&](const host::Request&, host::Reply&) { ++bills; });
  connectLogin();
  server.faults.next(host::Fault::REJECTED);
  send<Bill>();
  settle();
  // A rejected attempt does not reach the handler, so a count of 1 means that a second attempt
  // arrived. The failure is reported nevertheless.
  EXPECT_EQ(bills, 1);
  EXPECT_EQ(log.errors.size(), 1u);
  // Both attempts of the report itself fail. After that, the next failed bill must not log another
  // error.
  for (int i = 0; i < 2; ++i) server.faults.next(host::Fault::REJECTED);
  send<UserDump>(false);
  settle();
  server.faults.next(host::Fault::REJECTED);
  send<Bill>();
  settle();
  EXPECT_EQ(bills, 2);
  EXPECT_EQ(log.errors.size(), 1u);
}

TEST_F(DeliveryTest, TenThousandRequestsOverABadNetwork) {
  // The test's clock runs much faster than the server, so calls would time out before they are answered. A
  // very long timeout prevents that.
  double timeout = std::exchange(RemoteMessageDispatch::TIMEOUT, 1e9);
  connectLogin();
  server.faults.some(host::Fault::REJECTED, 1 / 3.0, 4);
  std::map<int, int> wanted;
  platform::Random random;
  // A fixed seed gives the same flag ids in every run.
  random.seed(5);
  const int requests = 10'000;
  for (int i = 0; i < requests; ++i) {
    if (i == requests / 2) server.faults.some(host::Fault::CUT, 1 / 3.0, 4);  // now the answers get lost
    if (i % 2) {
      int id = random.below(50);
      // The assignment notes the newest value of the flag and passes it on at once.
      send<Write>(id, wanted[id] = i);
    } else {
      send<Change>(i);
    }
    // Time passes only after every twentieth request, so requests pile up and writes to the same
    // flag can replace each other.
    if (i % 20 == 0) {
      clock().pass(0.5);
      Http::ME->wait(1);
      Loop::ME->turn();
    }
  }
  auto arrived = [&] {
    auto held = server.hold();
    return changes.size() == requests / 2 && values == wanted;
  };
  // The limit of 200,000 turns lets the test fail, instead of running for ever, if a request is
  // lost.
  for (int turns = 0; turns < 20 * requests && !arrived(); ++turns) {
    if (Http::ME->busy()) Http::ME->wait(100);
    clock().pass(0.5);
    Loop::ME->turn();
    Loop::ME->endFrame();
  }
  settleAll();
  EXPECT_TRUE(std::ranges::is_sorted(changes));
  EXPECT_EQ(changes.size(), requests / 2u);
  EXPECT_EQ(values, wanted);
  EXPECT_FALSE(context().popup);
  // There are fewer calls than requests, repetitions included, because a write that still waits is
  // replaced by a newer one to the same flag.
  EXPECT_LT(server.faults.drawn(), requests) << "nothing was repeated without need";
  EXPECT_EQ(Counted::alive, 0) << "requests that arrived are forgotten";
  RemoteMessageDispatch::TIMEOUT = timeout;
}

}  // namespace
