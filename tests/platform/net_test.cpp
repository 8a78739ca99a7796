/*
 * Tests the HTTP client, and the remote calls that are sent over it as AMF packets. Most tests
 * talk to a small server that can be told to delay, cut, refuse or repeat an answer; where the
 * exact bytes or the fate of a connection matter, a bare Peer plays the other side, and the test
 * words each answer itself. Nothing arrives inside the call that starts a request, so the tests
 * turn the loop until the listener has what they wait for. Time limits are mostly tried by moving
 * the test's clock, not by waiting.
 */
#include <thread>

#include "host/server.h"
#include "platform/net/http.h"
#include "platform/net/remoting.h"
#include "support/bytes.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"
#include "support/peer.h"
#include "support/turning.h"

using namespace platform;
using host::Fault;

namespace {

struct Listener : Object {
  std::vector<HttpAnswer> answers;
  std::vector<RemotingAnswer> calls;
  std::string streamed;
  std::vector<int> statuses;

  void onAnswer(const HttpAnswer& answer) { answers.push_back(answer); }
  void onCall(const RemotingAnswer& answer) { calls.push_back(answer); }
  void onStatus(int status) { statuses.push_back(status); }
  void onChunk(ByteView chunk) { streamed += textOf(chunk); }
};

class HttpTest : public IsolatedTest {
 protected:
  // closes the client's connections, because the test's server does not end while one is open
  ~HttpTest() override { Http::ME.reset(); }

  HttpAnswer get(const std::string& path) { return fetch({.url = server.address() + path}); }
  // Sends one request and turns the loop until its answer is there. If none comes in time, the
  // expectation fails and an empty answer is returned, so that the calling test can go on.
  HttpAnswer fetch(HttpRequest request) {
    listener.answers.clear();
    Http::ME->start(std::move(request), {&listener, &Listener::onAnswer});
    EXPECT_TRUE(listener.answers.empty()) << "the answer came inside the call";
    EXPECT_TRUE(turnUntil([&] { return !listener.answers.empty(); }));
    return listener.answers.empty() ? HttpAnswer() : listener.answers[0];
  }

  // The destructor's body runs before the members are destroyed, so the connections are closed by
  // the time the server ends.
  host::Server server;
  Listener listener;
};

TEST_F(HttpTest, EveryOutcomeIsToldApart) {
  server.page("/hello",
              [](const auto& query) { return host::Server::Page{"hi " + query.find("name")->second}; });
  server.page("/long", [](const auto&) { return host::Server::Page{std::string(2 << 20, 'x')}; });
  // The %26 is an escaped & inside the value. It must reach the page as a character and must not
  // begin a second parameter.
  auto good = get("/hello?name=ana%26bob");
  EXPECT_TRUE(good.ok());
  EXPECT_EQ(good.text(), "hi ana&bob");

  // The requests run one after the other while this table is filled. The status is 0 when no HTTP
  // answer was received, and connected tells a server that answered badly from one that was never
  // reached. The page /long is refused for its 2 MiB although its status is 200.
  struct {
    const char* name;
    HttpAnswer answer;
    HttpAnswer::Outcome outcome;
    int status;
    bool connected;
  } cases[] = {
      {"missing", get("/missing"), HttpAnswer::IO_ERROR, 404, true},
      {"too long", get("/long"), HttpAnswer::IO_ERROR, 200, true},
      {"nobody there", fetch({.url = "http://127.0.0.1:1/"}), HttpAnswer::IO_ERROR, 0, false},
      {"a file", fetch({.url = "file:///etc/hostname"}), HttpAnswer::SECURITY_ERROR, 0, false},
      {"no address", fetch({.url = "http://"}), HttpAnswer::ASYNC_ERROR, 0, false},
  };
  for (auto& c : cases) {
    EXPECT_EQ(c.answer.outcome, c.outcome) << c.name;
    EXPECT_EQ(c.answer.status, c.status) << c.name;
    EXPECT_EQ(c.answer.connected, c.connected) << c.name;
    EXPECT_FALSE(c.answer.errorText.empty()) << c.name;
  }
}

TEST_F(HttpTest, ASilentServerAndACutConnectionAreErrors) {
  server.page("/", [](const auto&) { return host::Server::Page{std::string(1000, 'x')}; });
  // The late answer would come long after the silenceTimeout of 1, so the client has to give up by
  // itself.
  server.faults.delay(60'000);
  server.faults.next(Fault::LATE);
  auto silent = fetch({.url = server.address() + "/", .silenceTimeout = 1});
  EXPECT_EQ(silent.outcome, HttpAnswer::IO_ERROR);
  server.faults.next(Fault::CUT);
  EXPECT_EQ(get("/").outcome, HttpAnswer::IO_ERROR);
  // A fault holds for one request, so the same page is fine again.
  EXPECT_TRUE(get("/").ok());
}

TEST_F(HttpTest, ASlowAnswerGoesOnAndOneThatTricklesDoesNot) {
  constexpr int SECONDS = 40;
  // Both answers take 40 seconds, four times the patience of 10. One byte a second must be given
  // up although something keeps arriving; 500 a second must be allowed to finish.
  for (auto [bytesASecond, outcome] : {std::pair{1, HttpAnswer::IO_ERROR}, {500, HttpAnswer::COMPLETE}}) {
    Peer peer;
    listener.answers.clear();
    listener.streamed.clear();
    Http::ME->start({.url = "http://127.0.0.1:" + std::to_string(peer.port),
                     .patience = 10,
                     .chunk = {&listener, &Listener::onChunk}},
                    {&listener, &Listener::onAnswer});
    // The answer may not be sent before the request has been heard.
    ASSERT_TRUE(turnUntil([&] { return peer.accept() && !peer.heard().empty(); }));
    peer.say(hex(bytesOf("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(SECONDS * bytesASecond) +
                         "\r\n\r\n")));
    // Each round lets one second pass and sends that second's share. For the faster answer the
    // length promised is 40 * 500 = 20000 bytes, which the fortieth round completes.
    for (int second = 1; listener.answers.empty(); ++second) {
      clock().pass(1);
      peer.say(hex(bytesOf(std::string(bytesASecond, 'x'))));
      bool last = second == SECONDS;
      // Waits until the client has taken this second's bytes before the clock moves again, or they
      // would count for a later second. In the last round the bytes alone are not enough: the
      // answer itself must come.
      ASSERT_TRUE(turnUntil([&] {
        return !listener.answers.empty() || (!last && std::ssize(listener.streamed) == second * bytesASecond);
      }));
    }
    EXPECT_EQ(listener.answers[0].outcome, outcome) << bytesASecond;
  }
}

TEST_F(HttpTest, WhatIsSentElsewhereHasNotArrived) {
  Peer peer;
  Http::ME->start({.url = "http://127.0.0.1:" + std::to_string(peer.port), .post = {1}},
                  {&listener, &Listener::onAnswer});
  ASSERT_TRUE(turnUntil([&] { return peer.accept() && !peer.heard().empty(); }));
  // The server sends the client elsewhere in reply to a post. The body says ok, but the data has
  // not been accepted here, so the answer must not count as a success.
  peer.say(hex(bytesOf("HTTP/1.1 302 Found\r\nLocation: /there\r\nContent-Length: 2\r\n\r\nok")));
  ASSERT_TRUE(turnUntil([&] { return !listener.answers.empty(); }));
  EXPECT_FALSE(listener.answers[0].ok());
}

TEST_F(HttpTest, WhatIsSentIsSentOnce) {
  Peer peer;
  int requests = 0;
  // Posts two bytes and plays the server, which either answers or hangs up once the bytes have
  // come. Returns the outcome that the client reports.
  auto post = [&](bool answered) {
    listener.answers.clear();
    Http::ME->start({.url = "http://127.0.0.1:" + std::to_string(peer.port), .post = {0xB0, 0xB1}},
                    {&listener, &Listener::onAnswer});
    turnUntil([&] {
      peer.accept();
      std::string heard = peer.heard();
      int known = 0;
      // Both values lie above the range of ASCII, so they cannot occur in the head of a request,
      // and each match is one body that was sent.
      for (auto at = heard.find("b0 b1"); at != heard.npos; at = heard.find("b0 b1", at + 1)) ++known;
      // True just when another body has arrived since the last look, so that each one is answered
      // once, however often the loop turns.
      if (std::exchange(requests, known) != known) {
        if (answered) {
          peer.say(hex(bytesOf("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n")));
        } else {
          peer.hangUp();
        }
      }
      return !listener.answers.empty();
    });
    return listener.answers.at(0).outcome;
  };
  EXPECT_EQ(post(true), HttpAnswer::COMPLETE);
  EXPECT_EQ(post(false), HttpAnswer::IO_ERROR) << "the connection was kept, and ends without an answer";
  // One body for each post. A client that quietly repeated the second post after the hang-up would
  // bring this to 3.
  EXPECT_EQ(requests, 2);
}

TEST_F(HttpTest, AfterASleepNoRequestWaitsForADeadConnection) {
  Peer router;  // it has forgotten the connection, and says nothing any more
  auto begin = [&] {
    Http::ME->start({.url = "http://127.1:" + std::to_string(router.port)}, {&listener, &Listener::onAnswer});
  };
  begin();
  turnUntil([&] { return router.accept() && !router.heard().empty(); });
  // A minute passes at once, as it does for a program that wakes from sleep. The request that is
  // still open must end, and its connection must be closed.
  clock().pass(60);
  EXPECT_TRUE(turnUntil([&] { return listener.answers.size() == 1; }));
  EXPECT_TRUE(router.left());

  begin();
  // The old connection ends on this side, too, so a request that still relied on it could not
  // succeed.
  router.hangUp();
  EXPECT_TRUE(turnUntil([&] { return router.accept(); })) << "the next request goes by a new connection";
}

TEST_F(HttpTest, AfterAFailureNoRequestTrustsAnOlderConnection) {
  Peer router;
  auto begin = [&] {
    Http::ME->start({.url = "http://127.0.0.1:" + std::to_string(router.port)},
                    {&listener, &Listener::onAnswer});
  };
  begin();
  turnUntil([&] { return router.accept() && !router.heard().empty(); });
  router.say(hex(bytesOf("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n")));
  turnUntil([&] { return !listener.answers.empty(); });
  // A real pause, not one of the test's clock, so that the kept connection is truly older than the
  // failure that follows.
  std::this_thread::sleep_for(std::chrono::seconds(2));
  EXPECT_FALSE(fetch({.url = "http://127.0.0.1:1/"}).connected);
  begin();
  // The request could have used the connection that was kept. The client closes that one instead,
  // since a failure elsewhere may mean that the network has changed.
  EXPECT_TRUE(turnUntil([&] { return router.left(); }, 10));
}

TEST_F(HttpTest, IsLedOnFiveTimesAtMostAndOnlyToPages) {
  struct {
    const char* where;
    int times;
    HttpAnswer::Outcome outcome;
  } cases[] = {{"/there", 5, HttpAnswer::COMPLETE},
               {"/there", 6, HttpAnswer::IO_ERROR},
               {"file:///etc/hostname", 1, HttpAnswer::SECURITY_ERROR}};
  // With times at 5, five answers lead on and the sixth request gets its 200. With 6, the sixth
  // request is led on once more, and the client gives up. An address that is a file is refused at
  // the first step.
  for (auto& [where, times, outcome] : cases) {
    Peer peer;
    int answered = 0;
    listener.answers.clear();
    Http::ME->get("http://127.0.0.1:" + std::to_string(peer.port), {&listener, &Listener::onAnswer});
    turnUntil([&] {
      peer.accept();
      std::string heard = peer.heard();
      int asked = 0;
      // What was heard is text in hex, so the requests are counted by the hex of their first
      // bytes.
      for (auto at = heard.find("47 45 54 20"); at != heard.npos; at = heard.find("47 45 54 20", at + 1))
        ++asked;
      // Answers just the requests that are new since the last look. The first ones, as many as
      // times says, are led on, and any later one gets a 200.
      for (; answered < asked; ++answered) {
        std::string head = answered < times ? "302 Found\r\nLocation: " + std::string(where) : "200 OK";
        peer.say(hex(bytesOf("HTTP/1.1 " + head + "\r\nContent-Length: 0\r\n\r\n")));
      }
      return !listener.answers.empty();
    });
    EXPECT_EQ(listener.answers.at(0).outcome, outcome) << where << " " << times;
    // Closes the connections before this round's peer goes, so that the next round begins with
    // none.
    Http::ME.reset();
  }
}

TEST_F(HttpTest, LongAnswersStreamAndWaitForASlowReader) {
  std::string content(8 << 20, 'a');
  server.page("/pack", [&](const auto&) { return host::Server::Page{content}; });
  // Declared before the callback that pauses it. The callback can use it because no chunk arrives
  // before start has returned.
  Ref<HttpJob> job;
  int held = 0;
  Callback<ByteView> slowly(&listener, [&](ByteView chunk) {
    listener.onChunk(chunk);
    // Pausing from inside the chunk's own callback must hold back the very next chunk.
    if (++held == 2) job->pause(true);
  });
  job = Http::ME->start({.url = server.address() + "/pack",
                         .patience = 10,
                         .largestAnswer = 100 << 20,
                         .status = {&listener, &Listener::onStatus},
                         .chunk = slowly},
                        {&listener, &Listener::onAnswer});
  EXPECT_TRUE(turnUntil([&] { return held == 2; }));
  EXPECT_EQ(job->expected(), content.size());
  EXPECT_FALSE(turnUntil([&] { return held > 2; }, 0.2));
  // Twice the patience goes by while the job is paused. The silence is the reader's doing, so it
  // must not count against the server.
  clock().pass(20);
  EXPECT_FALSE(turnUntil([&] { return held > 2; }, 0.1));
  job->pause(false);
  EXPECT_TRUE(turnUntil([&] { return !listener.answers.empty(); }));
  EXPECT_EQ(listener.streamed, content);
  EXPECT_EQ(listener.statuses, std::vector{200});
  // What was given out in chunks is not gathered a second time in the body.
  EXPECT_TRUE(listener.answers[0].ok() && listener.answers[0].body.empty());
}

TEST_F(HttpTest, WhatWasDroppedStaysSilent) {
  server.page("/", [](const auto&) { return host::Server::Page{"late"}; });
  Http::ME->get(server.address(), {&listener, &Listener::onAnswer})->drop();
  // This listener is destroyed while its request is under way. The callback has to notice that,
  // because calling it would touch freed memory.
  auto passing = std::make_unique<Listener>();
  Http::ME->get(server.address(), {passing.get(), &Listener::onAnswer});
  passing.reset();
  // Waits until no request is left, so that an answer which wrongly got through would have been
  // heard by now.
  EXPECT_TRUE(turnUntil([] { return !Http::ME->busy(); }));
  EXPECT_TRUE(listener.answers.empty());
}

class RemotingTest : public HttpTest {
 protected:
  RemotingTest() { server.gateway.messages.add("t", "number:int"); }

  struct Number : Externalizable {
    std::int32_t number = 0;
    void writeExternal(AmfOutput& out) override { out.writeInt(number); }
    void readExternal(AmfInput& in) override { number = in.readInt(); }
  };
  // Goes around each message on its way out. It is never read back here, so readExternal stays
  // empty.
  struct Envelope : Externalizable {
    Ref<Number> request = std::make_shared<Number>();
    void writeExternal(AmfOutput& out) override {
      out.writeNull();
      out.writeObject(request);
    }
    void readExternal(AmfInput&) override {}
  };
  // Reads the envelope of the answers: first their count, then that many objects. A count of zero
  // leaves the list empty.
  struct Replies : Externalizable {
    std::vector<Value> all;
    void writeExternal(AmfOutput&) override {}
    void readExternal(AmfInput& in) override {
      for (int left = in.readInt(); left > 0; --left) all.push_back(in.readObject());
    }
  };

  // Sends a call without waiting, so that several can be under way. The aliases link the names in
  // the packets to these types and must be known before a packet is written or read.
  void start(int number, const std::string& method = "executor.execute") {
    AmfAliases::ME->add<Envelope>("c");
    AmfAliases::ME->add<Replies>("x");
    AmfAliases::ME->add<Number>("t");
    auto envelope = std::make_shared<Envelope>();
    envelope->request->number = number;
    callRemote(server.address() + "/messagebroker/amf", method, envelope, {&listener, &Listener::onCall});
  }
  // Clears the earlier answers first, so the one returned belongs to this call.
  RemotingAnswer call(int number, const std::string& method = "executor.execute") {
    listener.calls.clear();
    start(number, method);
    EXPECT_TRUE(turnUntil([&] { return !listener.calls.empty(); }));
    return listener.calls.empty() ? RemotingAnswer() : listener.calls[0];
  }
  // Gives -1 unless there is exactly one reply, so a missing or doubled message cannot pass for a
  // number.
  static int numberOf(const RemotingAnswer& answer) {
    auto replies = answer.body.object<Replies>();
    return replies && replies->all.size() == 1 ? replies->all[0].object<Number>()->number : -1;
  }
};

TEST_F(RemotingTest, EveryOutcomeOfACallIsToldApart) {
  // The number in the call chooses the outcome: 1 a status, 2 no body, 3 an unknown class, and
  // anything above 3 a reply with twice the number, so 7 gives 14.
  server.gateway.on("t", [](const host::Request& request, host::Reply& reply) {
    int number = (*request.message)["number"].toInt();
    if (number == 1) reply.status = Value::Record{{"faultCode", "F"}, {"faultString", "no"}};
    if (number == 2) reply.absent = true;
    if (number == 3) reply.add("rga");  // a message of a class that the caller does not know
    if (number > 3) reply.add("t")["number"] = number * 2;
  });
  EXPECT_EQ(numberOf(call(7)), 14);
  auto status = call(1);
  EXPECT_EQ(status.outcome, RemotingAnswer::STATUS);
  EXPECT_EQ(status.body["faultString"], Value("no"));
  auto absent = call(2);
  EXPECT_TRUE(absent.outcome == RemotingAnswer::RESULT && absent.body.isNull());
  auto unknown = call(3);
  EXPECT_EQ(unknown.code(), "call.failed");
  // A class without an alias makes the whole call fail, and the text must name the class.
  EXPECT_EQ(unknown.text, "alias not mapped: <rga>");
  EXPECT_EQ(call(7, "executor.other").outcome, RemotingAnswer::STATUS);

  for (auto [fault, outcome] :
       {std::pair{Fault::REJECTED, RemotingAnswer::CALL_FAILED},
        std::pair{Fault::CUT, RemotingAnswer::IO_ERROR}, std::pair{Fault::TWICE, RemotingAnswer::RESULT}}) {
    server.faults.next(fault);
    EXPECT_EQ(call(7).outcome, outcome);
  }
  // The second copy of the doubled answer may still be on its way. Once nothing is busy, it has
  // either been ignored or would show up in the count.
  EXPECT_TRUE(turnUntil([] { return !Http::ME->busy(); }));
  EXPECT_EQ(listener.calls.size(), 1u) << "an answer that came twice is one answer";
}

TEST_F(RemotingTest, AnAnswerMayComeInTheOlderFormat) {
  // Pairs the bytes of one value with what must be read from them. The last one is a value of the
  // newer format inside a packet of the older one.
  struct {
    std::string body;
    Value value;
  } cases[] = {{"05", nullptr},
               {"01 01", true},
               {"00 40 1c 00 00 00 00 00 00", 7},
               {"02 00 02 6e 6f", "no"},
               {"11 04 05", 5}};
  // a header that the game does not use stands before each message, and the reader must skip it
  const std::string head =
      "00 00 00 01 00 01 68 00 00 00 00 01 05 00 01 00 0b 2f 31 2f 6f 6e 52 65 73 75 6c 74 00 00 ";
  for (auto& [body, value] : cases) {
    auto messages = readRemoting(unhex(head + "ff ff ff ff " + body));
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0].target, "/1/onResult");
    EXPECT_EQ(messages[0].body, value) << body;
  }
  auto status = readRemoting(
      unhex(head + "ff ff ff ff 03 00 04 63 6f 64 65 02 00 01 46 00 01 6e 0a 00 00 00 00 00 00 09"));
  EXPECT_EQ(status[0].body["code"], Value("F"));
  // An empty list must still come out as a list.
  EXPECT_TRUE(status[0].body["n"].list());
}

TEST_F(RemotingTest, TakesDamagedPackets) {
  AmfAliases::ME->add<Number>("t");
  auto number = std::make_shared<Number>();
  // Three valid packets to start from: a call, a pair of answers with a result and a status, and
  // one in the older format. Between them, damage can reach the reading of objects, records, lists
  // and headers.
  std::vector<Fuzz::Bytes> good{
      writeRemotingCall({"executor.execute", "/1", Value::List{number, "text", 5}}),
      writeRemotingAnswers({{"/1/onResult", "", number}, {"/1/onStatus", "", Value::Record{{"code", 7}}}}),
      // a packet with a header, and with its values in the older format AMF0
      unhex("00 03 00 01 00 01 68 00 00 00 00 01 05 00 01 00 04 2f 31 2f 6f 00 00 ff ff ff ff "
            "03 00 01 61 02 00 01 62 00 01 63 0a 00 00 00 02 01 01 05 00 00 09")};
  Fuzz(good).memory(1 << 20).run([](Fuzz::Input bytes) { readRemoting(bytes); });
}

TEST_F(RemotingTest, CallsCross) {
  server.gateway.on("t", [](const host::Request& request, host::Reply& reply) {
    reply.add("t")["number"] = (*request.message)["number"];
  });
  server.faults.delay(60'000);
  server.faults.next(Fault::LATE);
  start(4);
  // Waits until the server has given the delay to the first call. If the second were started
  // sooner, it might be the one that is held up.
  EXPECT_TRUE(turnUntil([&] { return server.faults.drawn() == 1; }));
  start(5);
  EXPECT_TRUE(turnUntil([&] { return listener.calls.size() == 1; }));
  server.faults.release();
  EXPECT_TRUE(turnUntil([&] { return listener.calls.size() == 2; }));
  // The second call is answered first, and each answer must still carry its own number, which the
  // server sends back unchanged.
  EXPECT_EQ(numberOf(listener.calls[0]), 5);
  EXPECT_EQ(numberOf(listener.calls[1]), 4);
}

}  // namespace
