/*
 * Connects the broadcast data source and the policy loader to a Peer, a plain socket on this
 * computer, and compares the bytes on the wire as hex. The fixture's handler notes what the source
 * announces: answers in came, the waits before a new attempt in waits, and connections in ups.
 * Nothing runs in the background, so a test has to turn the loop until the expected state is
 * reached. Waits between attempts pass only when the test moves the clock.
 */
#include "engine/data/protocol.h"
#include "engine/socket/broadcast_data_source.h"
#include "engine/socket/byte_stream.h"
#include "engine/socket/policy_loader.h"
#include "engine/support.h"
#include "support/bytes.h"
#include "support/fuzz.h"
#include "support/peer.h"

using namespace engine;

namespace {

class SocketTest : public IsolatedTest {
 protected:
  // Does not connect yet, so that a test can first set the policy, the callbacks or the queue.
  SocketTest() {
    AmfAliases::ME->add<MorveskRemoteCommand>("c");
    AmfAliases::ME->add<Question>("q");
    AmfAliases::ME->add<Answer>("a");
    handler.registerCommand<Answer>(&handler,
                                    [this](const Ref<Answer>& answer) { came.push_back(answer->number); });
    handler.registerCommand<Connected>(&handler, [this] { ++ups; });
    handler.registerCommand<Reconnecting>(
        &handler, [this](const Ref<Reconnecting>& notice) { waits.push_back(notice->interval); });
    source.setDataHandler(handler);
    source.setAddress(InetAddress("127.0.0.1", peer.port));
  }
  // The vectors are declared after the source and so are destroyed before it. Ending the
  // connection here keeps its handlers from writing to them afterwards.
  ~SocketTest() override { source.dispose(); }
  template <class Condition>
  bool until(Condition condition) {
    // The peer has to accept during the turns as well, since both ends live in this thread. The
    // comma drops that result, and only the condition decides.
    return turnUntil([&] { return peer.accept(), condition(); });
  }

  RecordedLog log;
  Peer peer;
  DataHandler handler;
  BroadcastDataSource source;
  std::vector<int> came, waits;
  int ups = 0;
};

TEST_F(SocketTest, ObjectsTravelBothWays) {
  source.connect();
  source.send(std::make_shared<Question>(5));
  EXPECT_TRUE(source.isQueued<Question>());
  // Two bytes give the length, 14. Then come the alias c, the text [] and the alias q, each after
  // its own length in two bytes, and the number 5 in four bytes. Frames from the server have a
  // length of four bytes instead: 7 covers the alias a and its number.
  std::string frame = "00 0e 00 01 63 00 02 5b 5d 00 01 71 00 00 00 05";
  EXPECT_TRUE(until([&] { return peer.accept() && peer.heard() == frame; })) << peer.heard();
  EXPECT_EQ(ups, 1);
  peer.say("00 00 00 07 00 01 61 00 00 00 01 00 00 00 07 00 01 61 00");  // one frame and a half
  EXPECT_TRUE(until([&] { return came.size() == 1; }));
  // The last three bytes of the second frame. The source must have kept the first part, and must
  // not have handed out an answer from it.
  peer.say("00 00 02");
  EXPECT_TRUE(until([&] { return came.size() == 2; }));
  EXPECT_EQ(came, (std::vector{1, 2}));
  source.dispose();
  EXPECT_EQ(peer.heard(), frame + " 13") << "says goodbye";
  EXPECT_FALSE(source.send(std::make_shared<Question>(6)));
  EXPECT_TRUE(log.contains("BROADCAST DATA HANDLER InetAddress[127.0.0.1:"));
}

TEST_F(SocketTest, ABreakIsMendedUnlessThePolicySaysNo) {
  int breaks = 0;
  source.disconnectedCallback = {&handler, [&] { ++breaks; }};
  source.connect();
  EXPECT_TRUE(until([&] { return ups == 1 && peer.accept(); }));
  peer.hangUp();
  EXPECT_TRUE(turnUntil([&] { return breaks == 1; }));
  // The first wait is 1200 milliseconds and the next is a fifth longer, 1440, even though the
  // connection was up in between. The 1.5 seconds further down cover that second wait.
  clock().pass(1.2);
  EXPECT_TRUE(until([&] { return ups == 2; }));
  peer.say("ff ff ff ff");  // not a valid length
  EXPECT_TRUE(turnUntil([&] { return breaks == 2 && peer.left(); }));
  EXPECT_EQ(waits, (std::vector{1200, 1440}));
  peer.hangUp();
  clock().pass(1.5);
  // Set while an attempt is already waiting. That attempt still goes ahead, and only the next
  // break is left unmended, so waits stays at two entries.
  source.reconnectPolicy = BroadcastDataSource::RECONNECT_IF_NEVER_CONNECTED;
  EXPECT_TRUE(until([&] { return ups == 3; }));
  peer.hangUp();
  EXPECT_TRUE(turnUntil([&] { return breaks == 3; }));
  EXPECT_EQ(waits.size(), 2u);
  source.connect();
  EXPECT_TRUE(until([&] { return ups == 4; })) << "whoever wants it can still connect";
}

TEST_F(SocketTest, APolicyIsAskedForAndTakenOnlyWhenItIsWhole) {
  struct Case {
    std::string answer, end, policy;
  };
  // A zero byte ends a policy, and what follows it, here an x, does not belong to it. Without the
  // zero byte there is no policy, whether the server hangs up, stays silent for 13 seconds or
  // sends 30,000 bytes.
  for (const auto& [answer, end, policy] : {Case{"3c 70 3e 00 78", "loaded", "<p>"},
                                            {"3c 70", "closed", ""},
                                            {"3c 70", "no answer", ""},
                                            {hex(Bytes(30000, 'x')), "too long", ""}}) {
    // A new peer has a new port and so a new address, which keeps the policy of one case from
    // answering the next.
    Peer server;
    auto url = "xmlsocket://127.0.0.1:" + std::to_string(server.port);
    auto question = hex(Bytes{'<', 'p', 'o'});
    PolicyLoader::ME->load(url);
    EXPECT_TRUE(turnUntil([&] { return server.accept() && server.heard().ends_with("2f 3e 00"); }));
    EXPECT_TRUE(server.heard().starts_with(question));
    server.say(answer);
    if (end == "closed") server.hangUp();
    if (end == "no answer") clock().pass(13);
    EXPECT_TRUE(turnUntil([&] { return log.contains(url + " " + end); })) << end;
    EXPECT_EQ(PolicyLoader::ME->policy(url), policy);
  }
}

TEST_F(SocketTest, ThePolicyIsAskedForAgainUntilTheServerHasBeenReached) {
  // Empties the log first, so that only a request made by the check that falls due within these
  // 8.1 seconds counts.
  auto asksAtTheNextCheck = [&] {
    log.lines.clear();
    clock().pass(8.1);
    Loop::ME->turn();
    return log.contains("Loading Policy: xmlsocket://127.0.0.1:2525");
  };
  source.connect();
  EXPECT_TRUE(log.contains("Loading Policy: xmlsocket://127.0.0.1:2525"));
  EXPECT_TRUE(until([&] { return ups == 1; }));
  EXPECT_FALSE(asksAtTheNextCheck());

  BroadcastDataSource refused;
  refused.reconnectPolicy = BroadcastDataSource::RECONNECT_NEVER;
  refused.setDataHandler(handler);
  // The temporary peer is gone at the end of this statement, so nobody listens on its port any
  // more and the connection fails.
  refused.setAddress(InetAddress("127.0.0.1", Peer().port));
  refused.connect();
  EXPECT_TRUE(turnUntil([&] { return log.contains("disconnected"); }));
  EXPECT_TRUE(asksAtTheNextCheck());
  refused.dispose();
  EXPECT_FALSE(asksAtTheNextCheck());
}

TEST_F(SocketTest, WhoeverHearsOfItMayEndIt) {
  for (const char* moment : {"up", "message", "break", "wait"}) {
    SCOPED_TRACE(moment);
    for (bool wholly : {false, true}) {
      auto other = std::make_unique<BroadcastDataSource>();
      DataHandler ears;
      bool ended = false;
      // Runs inside a callback of the source and ends it there, in half of the cases by destroying
      // it. After calling a handler the source must therefore not touch its own members unless it
      // knows that it still exists.
      auto end = [&](const char* now) {
        if (ended || std::string_view(now) != moment) return;
        ended = true;
        other->dispose();
        if (wholly) other.reset();
      };
      ears.registerCommand<Connected>(&ears, [&] { end("up"); });
      ears.registerCommand<Answer>(&ears, [&] { end("message"); });
      ears.registerCommand<Reconnecting>(&ears, [&] { end("wait"); });
      other->disconnectedCallback = {&ears, [&] { end("break"); }};
      other->setDataHandler(ears);
      Peer server;
      other->setAddress(InetAddress("127.0.0.1", server.port));
      other->connect();
      EXPECT_TRUE(turnUntil([&] { return server.accept(); }));
      // Two answers in one go and then the end, so that the source still has a message at hand
      // when the first one makes the handler end it.
      server.say("00 00 00 07 00 01 61 00 00 00 01 00 00 00 07 00 01 61 00 00 00 02");
      server.hangUp();
      EXPECT_TRUE(turnUntil([&] { return ended; }));
      Loop::ME->endFrame();
      log.lines.clear();
      // Longer than the first wait of 1.2 seconds, so an attempt left behind would show up in the
      // log.
      clock().pass(5);
      Loop::ME->turn();
      EXPECT_FALSE(log.contains("connecting"));
    }
  }
}

TEST_F(SocketTest, WhatNoFrameCanHoldIsRefused) {
  struct Long : RequestDto {
    void fields(Fields& f) override {
      // Each text fits the two bytes of its own length, but together they exceed the 65,535 that
      // the length of a frame can hold. Before the connection is up the object is queued and later
      // dropped, while afterwards send throws at once.
      std::string text(60000, 'x');
      f.text("a", text);
      f.text("b", text);
    }
  };
  AmfAliases::ME->add<Long>("l");
  bool connected = false;
  source.connect({&handler, [&] { connected = true; }});
  source.send(std::make_shared<Long>());
  source.send(std::make_shared<Question>(5));
  EXPECT_TRUE(until([&] { return connected && peer.heard().ends_with("71 00 00 00 05"); }))
      << "what cannot go holds up nobody";
  EXPECT_THROW(source.send(std::make_shared<Long>()), Error);
  ByteStreamOutput out;
  EXPECT_THROW(out.writeObject(Value(5)), Error);
  out.writeObject(Value());
  EXPECT_EQ(hex(out.bytes()), "00 02 5b 5d");
}

TEST_F(SocketTest, TakesDamagedFrames) {
  AmfAliases::ME->add<DtoList>("x");
  // A list of two entries, an answer with the number 5 and a null, which is written as []. The
  // memory limit of 8 MiB catches a damaged count that makes the reader reserve room for entries
  // that never come.
  Fuzz({unhex("00 01 78 00 00 00 02 00 01 61 00 00 00 05 00 02 5b 5d")})
      .memory(8 << 20)
      .run([](Fuzz::Input bytes) { ByteStreamInput(bytes).readObject(); });
}

}  // namespace
