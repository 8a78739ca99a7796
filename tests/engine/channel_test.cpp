/*
 * Sends requests through a connected data source to a test server and checks how their replies
 * reach registered commands. CallTest gathers answers and ends of calls in one Outcomes object.
 * Its results appear only after the loop has turned, so the tests wait with turnUntil or settle,
 * or move the clock and turn the loop by hand. HandlerTest needs no server: it passes DTOs
 * straight to a DataHandler and checks at once which commands ran.
 */
#include "engine/data/protocol.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/remoting/command_dispatcher.h"
#include "engine/support.h"

using namespace engine;

namespace {

class CallTest : public ChannelTest {
 protected:
  // An end is kept as text, such as "ok Question" or "failed Question", so one comparison covers
  // both the result and the class of the request.
  struct Outcomes : Object {
    std::vector<int> answers;
    std::vector<std::string> ends;
    void onAnswer(const Ref<Answer>& answer) { answers.push_back(answer->number); }
    void onEnd(bool success, const Ref<Dto>& request) {
      ends.push_back((success ? "ok " : "failed ") + std::string(classOf(*request)));
    }
  };

  CallTest() : login(connect(Endpoint::LOGIN)) {
    context().loginDataHandler.registerCommand<Answer>(&outcomes, &Outcomes::onAnswer);
    RemoteMessageDispatch::RESPONSE_EVENT.listen({&outcomes, &Outcomes::onEnd});
  }

  // Counts the ends before sending and waits for one more, so ends of earlier calls cannot satisfy
  // the wait. A wait that runs out is recorded as a failure but does not stop the test; the result
  // is then the previous end, or empty text if there was none.
  std::string ask(int number) {
    std::size_t before = outcomes.ends.size();
    login.send(std::make_shared<Question>(number));
    EXPECT_TRUE(turnUntil([&] { return outcomes.ends.size() > before; }));
    return outcomes.ends.empty() ? "" : outcomes.ends.back();
  }

  Outcomes outcomes;
  // Bound once in the constructor. A test that disposes of this source has to go on with the
  // result of a new connect().
  RemoteDataSource& login;
};

TEST_F(CallTest, TheAnswerReachesItsCommand) {
  server.gateway.watch([](const host::Request& request, host::Reply&) {
    // Checks the pid that the server receives, whereas the log lines below show only what the
    // client wrote.
    if ((*request.player)["pid"] != Value(7)) throw Error("another player");
  });
  EXPECT_EQ(ask(3), "ok Question");
  EXPECT_EQ(outcomes.answers, std::vector{3});
  EXPECT_TRUE(log.contains("< UserInfo[7] Question[3]"));
  EXPECT_TRUE(log.contains(" > Answer[3]"));
}

TEST_F(CallTest, TheLogSaysNowAndThenWhoPlays) {
  std::string named;
  for (int i = 1; i <= 20; ++i) {
    ask(i);
    if (log.contains("< UserInfo[7] Question[" + std::to_string(i) + "]")) named += std::to_string(i) + " ";
  }
  // Of twenty calls, 1 to 4, 10 and 20 name the player. The others are still logged, but without
  // the player, as call 5 shows.
  EXPECT_EQ(named, "1 2 3 4 10 20 ");
  EXPECT_TRUE(log.contains("< Question[5]"));
}

TEST_F(CallTest, EveryFailureEndsTheCallOnce) {
  struct {
    const char* name;
    std::function<void()> prepare;
    const char* logged;
  } cases[] = {
      {"a status object",
       [&] {
         server.gateway.on("q", [](const host::Request&, host::Reply& reply) {
           reply.status = Value::Record{{"faultCode", "F1"}, {"faultString", "no luck"}};
         });
       },
       "[Fault type:fault_event code:F1 msg: no luck ]"},
      {"no list",
       [&] { server.gateway.on("q", [](const host::Request&, host::Reply& reply) { reply.absent = true; }); },
       "code:NULLRESPONSE"},
      {"an unknown alias",
       [&] { server.gateway.on("q", [](const host::Request&, host::Reply& reply) { reply.add("rga"); }); },
       "alias not mapped: <rga>"},
      {"refused", [&] { server.faults.next(host::Fault::REJECTED); }, "code:call.failed msg: call.failed"},
      {"cut off", [&] { server.faults.next(host::Fault::CUT); }, "type:connection_error"},
  };
  for (auto& c : cases) {
    // What a case sets up for "q" is not taken back, so the last two cases run with the leftovers
    // of the earlier ones. Only the logged text tells that the fault ended the call.
    c.prepare();
    log.lines.clear();
    EXPECT_EQ(ask(1), "failed Question") << c.name;
    EXPECT_TRUE(log.contains(c.logged)) << c.name;
    // A failed call has to leave the queue as well, or its class would still count as queued.
    EXPECT_FALSE(login.isQueued<Question>()) << c.name;
  }
  EXPECT_TRUE(outcomes.answers.empty());
}

TEST_F(CallTest, NobodyThere) {
  login.dispose();
  // The address must change before the next connect(), because the source made in the constructor
  // already belongs to the test server.
  context().address = "http://127.0.0.1:1";
  connect(Endpoint::LOGIN).send(std::make_shared<Question>(1));
  EXPECT_TRUE(turnUntil([&] { return !outcomes.ends.empty(); }));
  EXPECT_EQ(outcomes.ends, std::vector<std::string>{"failed Question"});
  EXPECT_TRUE(log.contains("code:connect.failed"));
}

TEST_F(CallTest, AnAnswerAfter46SecondsIsTooLate) {
  server.faults.delay(60'000);
  server.faults.next(host::Fault::LATE);
  login.send(std::make_shared<Question>(1));
  // The request has to be at the server before the clock moves. The two steps then add up to 46.1
  // seconds, with one check on either side of the limit.
  EXPECT_TRUE(turnUntil([&] { return server.faults.drawn() == 1; }));
  clock().pass(45.9);
  Loop::ME->turn();
  EXPECT_TRUE(outcomes.ends.empty());
  clock().pass(0.2);
  Loop::ME->turn();
  EXPECT_EQ(outcomes.ends, std::vector<std::string>{"failed Question"});
  // Now the answer arrives for a call that has already ended. It must bring neither an answer nor
  // a second end, only a line in the log.
  server.faults.release();
  settle();
  EXPECT_TRUE(outcomes.answers.empty());
  EXPECT_EQ(outcomes.ends.size(), 1u);
  EXPECT_TRUE(log.contains("REMOTEMESSAGE EVERPROCESSED"));
}

TEST_F(CallTest, CallsCross) {
  server.faults.delay(60'000);
  server.faults.next(host::Fault::LATE);
  login.send(std::make_shared<Question>(1));
  // Without this wait, the second question could draw the fault that is meant for the first.
  EXPECT_TRUE(turnUntil([&] { return server.faults.drawn() == 1; }));
  EXPECT_EQ(ask(2), "ok Question");
  server.faults.release();
  settle();
  EXPECT_EQ(outcomes.answers, (std::vector{2, 1}));
}

TEST_F(CallTest, AFailingCommandAndAMissingEntryLeaveTheRest) {
  server.gateway.on("q", [](const host::Request&, host::Reply& reply) {
    for (int i = 1; i <= 3; ++i) {
      reply.add("a")["number"] = i;
      // The reply holds six entries: 1, empty, 2, empty, 3, empty.
      reply.addValue({});
    }
  });
  // Takes the place of the command from the constructor, as it has the same owner.
  context().loginDataHandler.registerCommand<Answer>(&outcomes, [&](const Ref<Answer>& answer) {
    if (answer->number == 2) throw Error("command failed");
    outcomes.onAnswer(answer);
  });
  // The call counts as successful although one of its commands threw, and the empty entries log no
  // error.
  EXPECT_EQ(ask(1), "ok Question");
  EXPECT_EQ(outcomes.answers, (std::vector{1, 3}));
  EXPECT_EQ(log.errors, std::vector<std::string>{"fatal command failed"});
}

TEST_F(CallTest, ARequestThatMindsItsAnswerLosesNoneOfIt) {
  struct Proud : Question {
    void answered() override { throw Error("never wrong"); }
  };
  AmfAliases::ME->add<Proud>("proud");
  // The alias must be known on both sides: to the client through AmfAliases, and to the server
  // with the names and types of its fields.
  server.gateway.messages.add("proud", "number:int");
  server.gateway.on("proud", [](const host::Request&, host::Reply& reply) { reply.add("a")["number"] = 5; });
  login.send(std::make_shared<Proud>());
  settle();
  EXPECT_EQ(outcomes.answers, std::vector{5});
  EXPECT_FALSE(login.isQueued<Proud>());
}

TEST_F(CallTest, TheMailerDoesNotSayWhoAsks) {
  // Starts as true, so the test also fails if the request never reaches the server.
  bool named = true;
  server.gateway.watch(
      [&](const host::Request& request, host::Reply&) { named = request.player != nullptr; });
  connect(Endpoint::MAILER).send(std::make_shared<Question>(1));
  settle();
  EXPECT_FALSE(named);
  EXPECT_EQ(outcomes.answers, std::vector{1}) << "its replies go to the login's commands";
}

TEST_F(CallTest, AnInterceptorTakesRequestsUnseen) {
  struct All : HttpRemoteInterceptor {
    bool intercept(const Ref<Dto>&) override { return true; }
  };
  login.dispose();
  context().interceptor = std::make_shared<All>();
  // Emptied before connecting, so neither connect() nor send() may write a line. The send still
  // reports true, although nothing goes out.
  log.lines.clear();
  EXPECT_TRUE(connect(Endpoint::LOGIN).send(std::make_shared<Question>(1)));
  EXPECT_FALSE(Http::ME->busy());
  EXPECT_TRUE(log.lines.empty());
}

class HandlerTest : public IsolatedTest {
 protected:
  static Ref<Answer> answer(int number) {
    auto dto = std::make_shared<Answer>();
    dto->number = number;
    return dto;
  }
  static Ref<DtoList> list(std::vector<Ref<Dto>> dtos) {
    auto dto = std::make_shared<DtoList>();
    dto->dtos = std::move(dtos);
    return dto;
  }
  RecordedLog log;
  DataHandler handler;
};

TEST_F(HandlerTest, HeldListsComeTogetherInTheirOrder) {
  std::vector<int> came;
  handler.registerCommand<Answer>(&handler,
                                  [&](const Ref<Answer>& answer) { came.push_back(answer->number); });
  handler.hold();
  handler.dispatch(list({answer(1), answer(2)}));
  handler.dispatch(answer(9));
  handler.dispatch(list({answer(3)}));
  // Only lists are held: the single 9 passes at once, and release() then delivers 1, 2 and 3. A
  // release without a hold throws.
  EXPECT_EQ(came, std::vector{9});
  handler.release();
  EXPECT_EQ(came, (std::vector{9, 1, 2, 3}));
  EXPECT_THROW(handler.release(), Error);
}

TEST_F(HandlerTest, OnlyTheExactClassFindsItsCommand) {
  struct Special : Answer {};
  struct Quiet : ReplyDto, IgnoreCommandFailure {};
  int came = 0, seen = 0;
  handler.registerCommand<Answer>(&handler, [&] { ++came; });
  handler.HANDLE_EVENT.listen({&handler, [&] { ++seen; }});
  // Special derives from Answer but does not find its command, which logs the one error. Quiet has
  // no command either, but IgnoreCommandFailure keeps that out of the log. HANDLE_EVENT fires for
  // all three.
  handler.dispatch(list({std::make_shared<Special>(), std::make_shared<Quiet>(), answer(1)}));
  EXPECT_EQ(came, 1);
  EXPECT_EQ(seen, 3);
  ASSERT_EQ(log.errors.size(), 1u);
  EXPECT_NE(log.errors[0].find("No correlated command"), std::string::npos);
}

TEST_F(HandlerTest, ALaterCommandTakesThePlaceOfTheFirst) {
  Object first, second;
  std::string came;
  handler.registerCommand<Answer>(&first, [&] { came += "1"; });
  // The same owner may replace its command silently. Another owner replaces it too, but with a log
  // entry.
  handler.registerCommand<Answer>(&first, [&] { came += "2"; });
  EXPECT_FALSE(log.contains("double register"));
  handler.registerCommand<Answer>(&second, [&] { came += "3"; });
  EXPECT_TRUE(log.contains("double register for Answer"));
  handler.dispatch(answer(1));
  EXPECT_EQ(came, "3");
}

TEST_F(HandlerTest, CommandsCanWaitUntilTheAppIsBack) {
  std::vector<int> came;
  handler.registerCommand<Answer>(&handler,
                                  [&](const Ref<Answer>& answer) { came.push_back(answer->number); });
  auto& dispatcher = *CommandDispatcher::ME;
  dispatcher.notifyAppInactive();
  handler.dispatch(answer(1));
  EXPECT_EQ(came, std::vector{1}) << "only when that is wanted";
  dispatcher.notifyAppActive();
  dispatcher.shouldQueueIfAppInactive = true;
  dispatcher.notifyAppInactive();
  handler.dispatch(list({answer(2), answer(3)}));
  EXPECT_EQ(came, std::vector{1});
  dispatcher.notifyAppActive();
  handler.dispatch(answer(4));
  EXPECT_EQ(came, (std::vector{1, 2, 3, 4}));
  // Here the app goes inactive with queueing on, and the setting is switched off before 5 arrives.
  // The check shows that 5 is not lost, not whether it ran at once or on the return.
  dispatcher.notifyAppInactive();
  dispatcher.shouldQueueIfAppInactive = false;
  handler.dispatch(answer(5));
  dispatcher.notifyAppActive();
  EXPECT_EQ(came.back(), 5) << "the setting may change meanwhile";
}

TEST_F(HandlerTest, TheServersErrorTextSelectsTheEvent) {
  std::string heard;
  // Registered without a function of its own, so the built-in handling picks the event from the
  // message. A text without an event, such as "whatever", ends up at UNKNOWN.
  handler.registerCommand<ErrorDto>();
  ErrorDto::MAINTENANCE.listen({&handler, [&] { heard += "m"; }});
  ErrorDto::UNKNOWN.listen({&handler, [&] { heard += "u"; }});
  for (const char* text : {"MAINTENANCE", "whatever", "UNKNOWN"}) {
    auto error = std::make_shared<ErrorDto>();
    error->message = text;
    handler.dispatch(error);
  }
  EXPECT_EQ(heard, "muu");
  EXPECT_EQ(log.errors.size(), 2u);
}

}  // namespace
