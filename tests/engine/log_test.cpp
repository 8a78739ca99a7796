/*
 * Runs the logger, the remote log, the asset dumper, the pinger and the host router, and judges
 * them mostly by what they send or announce. LogTest and PingerTest build on ChannelTest, whose
 * server runs in the same process: handlers on its gateway copy incoming messages into vectors,
 * which the tests compare. The tests move the clock themselves, and a timer that has come due
 * fires in the next turn of the loop. So the order is to pass time, turn the loop and settle, and
 * only then to read a vector.
 */
#include "engine/data/remote_props.h"
#include "engine/data/reports.h"
#include "engine/log/asset_dumper.h"
#include "engine/log/varlo_logger.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "engine/support.h"
#include "support/bytes.h"

using namespace engine;

namespace {

/// Tests the game's log and the reports that it sends to the server.
class LogTest : public ChannelTest {
 protected:
  // The aliases and the handlers are in place before connect, so that even the first message finds
  // its name and its handler.
  LogTest() {
    Utils::setLogger(VarloLogger::ME.get());
    auto& aliases = *AmfAliases::ME;
    aliases.add<UserDump>("dump");
    aliases.add<PreLoadPlayerStats>("hs");
    aliases.add<RemoteLog>("rg");
    server.gateway.on("dump", [this](const host::Request& request, host::Reply&) {
      auto& dump = *request.message;
      reports.push_back(dump["message"].toText() + (dump["fatal"].toBoolean() ? " fatal" : ""));
      buffers.push_back(dump["buffer"].toText());
    });
    // watches them, because handlers get no long texts
    server.gateway.watch([this](const host::Request& request, host::Reply&) {
      if (request.message->alias() == "rg") batches.push_back((*request.message)["text"].toText());
    });
    connect(Endpoint::LOGIN);
  }
  // One turn fires what has come due, and settling waits until the HTTP traffic is over. On return
  // the requests of that turn have thus been answered or have failed.
  void pass(double seconds) {
    clock().pass(seconds);
    Loop::ME->turn();
    settle();
  }

  std::vector<std::string> reports, buffers, batches;
};

TEST_F(LogTest, TheBufferKeepsTheLatestLines) {
  auto& logger = *VarloLogger::ME;
  // An é takes two bytes. The last 2000 bytes of this text are 1998 letters and the é, and with
  // the four bytes of the mark in front that makes 2004.
  logger.log(std::string(5998, 'a') + "é", "");
  EXPECT_EQ(logger.getBuffer().substr(0, 4), "...\n");
  EXPECT_EQ(logger.getBuffer().size(), 2004u);
  // Here the last 2000 bytes would begin with the second byte of the é. The cut moves past it,
  // which leaves the 1999 letters behind the mark.
  logger.log(std::string(8001, 'a') + "é" + std::string(1999, 'b'), "");
  EXPECT_EQ(logger.getBuffer(), "...\n" + std::string(1999, 'b')) << "no half characters";
}

TEST_F(LogTest, OnlyTheFirstFiveErrorsAreReported) {
  int fatal = 0;
  VarloLogger::ME->fatalErrorCallback = {&context(), [&] { ++fatal; }};
  struct {
    Error error;
    bool fatal;
  } errors[] = {
      {Error("swarm", VarloLogger::ONCE_ONLY), true},
      {Error("swarm", VarloLogger::ONCE_ONLY), true},  // not reported again, because it is marked `ONCE_ONLY`
      // this error is meant to count as fatal, whatever the caller says, because its text contains "1009"
      {Error("Error 1009 there"), false},
      {Error("four"), false},
      {Error("five"), true},
      {Error("six"), true},
  };
  // Has to come before the first error, because a report carries the buffer as it is at that
  // moment.
  Utils::log("before it");
  testing::internal::CaptureStderr();
  for (auto& e : errors) Utils::logError(e.error, e.fatal);
  std::string terminal = testing::internal::GetCapturedStderr();
  EXPECT_NE(terminal.find("five"), std::string::npos) << "so that a player can send it to us";
  EXPECT_EQ(terminal.find("six"), std::string::npos);
  settle();
  // Sorted, so that the order of arrival does not matter. The first swarm comes without the fatal
  // mark, although the caller passes true for it.
  std::ranges::sort(reports);
  EXPECT_EQ(reports, (std::vector<std::string>{"Error 1009 there fatal", "five fatal", "four", "swarm"}));
  EXPECT_NE(buffers[0].find("before it"), std::string::npos);
  // The callback runs four times, though only two reports bear the fatal mark, so the two must not
  // be derived from each other. The error count takes in all six, even the repeated swarm and the
  // sixth, which send nothing.
  EXPECT_EQ(fatal, 4);
  EXPECT_EQ(context().errorCount(), 6);
}

TEST_F(LogTest, AReportWithoutItsDetailsStillArrives) {
  // The callback that gathers details throws, and the report must still go out with its message.
  VarloLogger::ME->postStackLogger = []() -> std::string { throw Error("no graphics"); };
  Utils::logError(Error("lost"), false);
  settle();
  EXPECT_EQ(reports, std::vector<std::string>{"lost"});
}

TEST_F(LogTest, TheRemoteLogSendsEachLineOnce) {
  RemoteLog::listener("a");
  // An empty entry adds no line. The first batch leaves one second after the first line, at the
  // end of the second half second, so that b still travels with a while c has to wait for the next
  // batch.
  RemoteLog::listener("");
  pass(0.5);
  RemoteLog::listener("b");
  pass(0.5);
  RemoteLog::listener("c");
  pass(1);
  EXPECT_EQ(batches, (std::vector<std::string>{"a\nb\n", "c\n"}));
}

TEST_F(LogTest, TheRemoteLogDoesNotFeedItself) {
  // Feeds each line of the log into the remote log, including those that the sending itself
  // writes. Such lines must not start another batch, or the traffic would never end.
  Utils::REMOTE_LOG().listen({&context(), [](const std::string& entry) { RemoteLog::listener(entry); }});
  Utils::activateRemoteLog();
  context().hasNetwork = false;
  Utils::log("one");
  for (int i = 0; i < 20; ++i) pass(1);
  // One line that is longer than the 80,000 bytes that may be sent in total, so that the remote
  // log has to shed text while there is no network. The newest line, two, must still get through.
  RemoteLog::listener(std::string(100'000, 'x'));
  for (int i = 0; i < 20; ++i) pass(1);
  context().hasNetwork = true;
  Utils::log("two");
  for (int i = 0; i < 3; ++i) pass(1);
  ASSERT_LE(batches.size(), 3u) << "at most one waits";
  std::size_t sum = 0;
  for (auto& batch : batches) sum += batch.size();
  EXPECT_LT(sum, 80'000u);
  EXPECT_NE(batches.back().find("two"), std::string::npos);
  std::size_t sent = batches.size();
  for (int i = 0; i < 5; ++i) pass(1);
  EXPECT_EQ(batches.size(), sent) << "sending a batch causes no other";
}

TEST_F(LogTest, ALostBatchComesAgainWithoutHaste) {
  Utils::REMOTE_LOG().listen({&context(), [](const std::string& entry) { RemoteLog::listener(entry); }});
  Utils::activateRemoteLog();
  server.faults.some(host::Fault::REJECTED, 1);
  Utils::log("the first line");
  // An attempt in each of these 300 seconds would draw about 300 faults. Fewer than 15 means that
  // the retries keep a distance.
  for (int i = 0; i < 300; ++i) pass(1);
  EXPECT_LT(server.faults.drawn(), 15) << "each failure writes lines, which must not call for the next";
  server.faults.none();
  // Long enough for the attempt that is still waiting to come due.
  for (int i = 0; i < 70; ++i) pass(1);
  ASSERT_FALSE(batches.empty());
  EXPECT_NE(batches[0].find("the first line"), std::string::npos);
}

TEST_F(LogTest, AReportTravelsAsItIs) {
  UserDump dump(false, nullptr, "st", "bu");
  EXPECT_EQ(dump.version, "?_null");
  AmfOutput out;
  dump.writeExternal(out);
  // The buffer travels before the stack, although the constructor takes them the other way round.
  // In AMF3, 06 marks a string and 05 a length of two, so the bytes begin with bu and st. Fourteen
  // bytes in hex with blanks between them make the 41 characters.
  EXPECT_EQ(hex(out.bytes()).substr(0, 41), "06 05 62 75 06 05 73 74 00 00 00 00 06 01");
  AmfInput in(out.bytes());
  UserDump back;
  back.readExternal(in);
  EXPECT_EQ(back.buffer + back.stack + back.version, "bust?_null");
  EXPECT_FALSE(back.fatal);
  EXPECT_EQ(UserDump(true, std::make_unique<Error>("").get()).message, "null");
}

/// A test's fake pack, which reports that one of its pictures has never been used.
struct IdlePack : AbstractAssets {
  explicit IdlePack(std::string idle, bool cached = true) : idle(std::move(idle)), cached(cached) {}
  const std::string& assetsId() const override { return id; }
  bool isCached() const override { return cached; }
  std::string getUnusedTextureList(bool) const override { return "\n" + idle; }
  std::string dumpLiveCaches() const override { return ""; }

  std::string id = "pack";
  std::string idle;
  bool cached;
};

TEST_F(LogTest, IdlePicturesAreReportedNowAndThen) {
  struct Reports : HttpRemoteInterceptor {
    bool intercept(const Ref<Dto>& request) override {
      if (auto dump = std::dynamic_pointer_cast<AssetDump>(request)) {
        all += std::to_string(ping) + dump->dumps.get("pack") + " ";
      }
      return true;
    }
    int ping = 0;
    std::string all;
  };
  auto reports = std::make_shared<Reports>();
  // A data source receives the interceptor when it is created, so the old one has to go before the
  // new connect. The local name hides the fixture's vector of reports.
  context().loginDataSource->dispose();
  context().interceptor = reports;
  connect(Endpoint::LOGIN);
  IdlePack moon("moon"), star("star"), unloaded("sun", false);
  auto& dumper = *AssetDumper::ME;
  dumper.REMOTE_DUMP_USES = true;
  for (auto* pack : {&moon, &unloaded, &star}) dumper.registerAssets(*pack);
  // Goes on from where the last call stopped and includes the given number, so ping(40) sends 0 to
  // 40 and ping(70) then sends 41 to 70.
  auto ping = [&](int to) {
    for (; reports->ping <= to; ++reports->ping) Pinger::ME->PING_EVENT.dispatch(reports->ping);
  };
  ping(40);
  dumper.dispose();
  // The dumps came at 8 and 36, which are 28 apart, so another would be due at 64 if dispose had
  // not ended them. The picture of the pack that is not cached appears in neither.
  ping(70);
  EXPECT_EQ(reports->all, "8\nmoon\nstar 36\nmoon\nstar ");
}

class PingerTest : public ChannelTest {
 protected:
  PingerTest() {
    AmfAliases::ME->add<Pingo>("pg");
    server.gateway.on("pg", [this](const host::Request& request, host::Reply&) {
      sent.push_back((*request.message)["pings"].toInt());
    });
    connect(Endpoint::LOGIN);
    Pinger::ME->listen({&context(), [this](int count) { ticks.push_back({second, count}); }});
  }
  void runTo(int end) {
    // The second goes up only after the turn. A tick that is due 5 seconds after the start is
    // therefore noted as second 4.
    for (; second < end; ++second) {
      settle();
      clock().pass(1);
      Loop::ME->turn();
    }
  }
  int second = 0;
  std::vector<std::pair<int, int>> ticks;
  std::vector<int> sent;
};

TEST_F(PingerTest, BothTimersCountFromTheStart) {
  Pinger::ME->start(5000);
  // A second start changes nothing: with a delay of one millisecond the first tick would be noted
  // at second 0.
  Pinger::ME->start(1);
  runTo(90);
  // The long timer fires 42 and 84 seconds after the start, not after the first tick, which would
  // give 46 instead of 41.
  EXPECT_EQ(ticks, (std::vector<std::pair<int, int>>{{4, 0}, {41, 1}, {83, 2}}));
  EXPECT_EQ(sent, (std::vector{1, 2, 3}));
}

TEST_F(PingerTest, SilentTicksCountAndUnknownPlayersDoNot) {
  context().header.pid = 0;
  Pinger::ME->start(5000);
  runTo(10);
  context().header.pid = 7;
  context().active = false;
  runTo(50);
  context().active = true;
  runTo(90);
  context().isModerator = true;
  runTo(130);
  // The tick at second 4 finds no player and uses up no number. The one at 41 takes the number 0
  // silently, as the app is not active. The one at 83 is announced and sent, and the one at 125 is
  // announced but not sent.
  EXPECT_EQ(ticks, (std::vector<std::pair<int, int>>{{83, 1}, {125, 2}}));
  EXPECT_EQ(sent.size(), 1u) << "moderators keep no session alive";
}

class RouterTest : public IsolatedTest {};

TEST_F(RouterTest, OtherHostsServeOnlyAfterAFailure) {
  auto props = std::make_shared<RemoteProps>();
  props->withProp("a.example", "b.example");
  RemoteProps::execute(props);
  auto& router = *IpRouter::ME;
  EXPECT_EQ(router.route("a.example"), "a.example");
  router.failIpV4();
  EXPECT_EQ(router.route("a.example"), "b.example");
  EXPECT_EQ(router.route("c.example"), "c.example");
  InetAddress address("a.example", 443);
  EXPECT_EQ(router.routeAddress(address).toString(), "InetAddress[b.example:443]");
  // Once a connection has succeeded, a later failure no longer leads to the other host, and even
  // the detour taken before is given up.
  router.passIpV4();
  router.failIpV4();
  EXPECT_EQ(router.route("a.example"), "a.example") << "what has worked once is kept";
}

}  // namespace
