/*
 * Runs HttpRetriever against a page on a local test server and checks when it asks again after a
 * failed answer and what it still does after disposal. The page fails twice before it serves its
 * text, and Greeting records what the retriever reports back. The tests move the clock by hand,
 * then turn the loop so that due work can run.
 */
#include "qorbin/http_retriever.h"

#include <atomic>

#include "host/server.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"
#include "support/turning.h"

using namespace qorbin;

namespace {

struct Greeting : HttpCommand {
  void execute(const std::string& data) override { texts.push_back(data); }
  void notifyProblem() override { ++problems; }
  std::vector<std::string> texts;
  int problems = 0;
};

class HttpRetrieverTest : public IsolatedTest {
 protected:
  HttpRetrieverTest() {
    server.page("/hello", [this](const host::Server::Query&) {
      // Counts the request first, so requests 1 and 2 get status 500 and request 3 gets 200.
      return host::Server::Page{"hi", "text/plain", ++calls > 2 ? 200 : 500};
    });
    url = server.address() + "/hello?uid=secret";
  }
  ~HttpRetrieverTest() override { platform::AnySingleton::resetAll(); }

  RecordedLog log;
  host::Server server;
  std::atomic<int> calls = 0;
  std::string url;
  Greeting greeting;
  HttpRetriever retriever;
};

TEST_F(HttpRetrieverTest, AsksUntilItHasTheText) {
  retriever.retrieve(greeting, url);
  retriever.retrieve(greeting, url);
  EXPECT_EQ(log.errors, std::vector<std::string>{"@HttpRetriever waiting reply"});
  for (int failures : {1, 2}) {
    ASSERT_TRUE(turnUntil([&] { return greeting.problems == failures; }));
    EXPECT_FALSE(retriever.waiting());
    // 14.9 seconds are too few for a new attempt; the 0.2 added below bring the wait to 15.1.
    clock().pass(14.9);
    turnUntil([] { return false; }, 0.05);
    EXPECT_FALSE(retriever.waiting()) << "fifteen seconds lie between two attempts";
    clock().pass(0.2);
  }
  ASSERT_TRUE(turnUntil([&] { return !greeting.texts.empty(); }));
  EXPECT_EQ(greeting.texts, std::vector<std::string>{"hi"});
  EXPECT_EQ(calls, 3);
  EXPECT_FALSE(log.contains("secret")) << "addresses say who the player is";
}

TEST_F(HttpRetrieverTest, StaysQuietOnceDisposed) {
  retriever.retrieve(greeting, url);
  retriever.dispose();
  EXPECT_TRUE(retriever.disposed());
  retriever.retrieve(greeting, url);
  // One problem is reported for the two retrieve calls, and none follows in the next 100 seconds.
  ASSERT_TRUE(turnUntil([&] { return greeting.problems == 1; }));
  retriever.dispose();
  clock().pass(100);
  turnUntil([] { return false; }, 0.05);
  EXPECT_EQ(greeting.problems, 1);
  EXPECT_FALSE(retriever.waiting());
}

}  // namespace
