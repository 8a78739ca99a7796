/*
 * Runs work on the threads of Worker::ME and checks when its answers reach the listeners, which
 * happens in turns of Loop::ME. The work returns the size of its result, and that size limits how
 * much is answered in a turn and how much is made ahead. Tests that need turns not to wait for the
 * threads clear Worker::awaited first.
 */
#include "platform/core/worker.h"

#include "support/isolated_test.h"
#include "support/turning.h"

using namespace platform;

namespace {

struct WorkerTest : IsolatedTest {
  // The answer carries an empty text on success or the message of the error that the work threw.
  void run(const std::string& name, Worker::Work work) {
    Worker::ME->run(std::move(work), {&listener, [this, name](const std::string& problem) {
                                        heard += name + (problem.empty() ? "" : ": " + problem) + " ";
                                      }});
  }

  Object listener;
  std::string heard;
};

TEST_F(WorkerTest, AnswersInLaterTurnsAndInOrder) {
  run("first", [] { return 1; });
  run("bad", []() -> std::size_t { throw Error("damaged"); });
  run("large", [] { return 100 << 20; });
  run("last", [] { return 1; });
  // The listener is a temporary object, gone at the end of this line, so its answer must be
  // dropped.
  Worker::ME->run([] { return 1; }, {std::make_shared<Object>().get(), [this] { heard += "nobody "; }});
  EXPECT_EQ(heard, "");
  Loop::ME->turn();
  EXPECT_EQ(heard, "first bad: damaged large ") << "what a large result leads to is enough for a turn";
  Loop::ME->turn();
  EXPECT_EQ(heard, "first bad: damaged large last ");
}

TEST_F(WorkerTest, PausesWhileItsResultsWait) {
  Worker::awaited = false;
  std::atomic<int> made = 0;
  for (int i = 0; i < 5; ++i) {
    // The work runs on other threads and holds made by reference, so the counter is atomic and the
    // test waits for all five.
    run("one", [&] {
      ++made;
      return 100 << 20;
    });
  }
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  EXPECT_LE(made, 3) << "one waits, and those of both threads have no room";
  // Each answer adds the four characters of "one ".
  EXPECT_TRUE(turnUntil([&] { return made == 5 && heard.size() == 5 * 4; }));
}

TEST_F(WorkerTest, NoTurnWaitsForIt) {
  Worker::awaited = false;
  std::atomic<bool> mayEnd = false;
  run("slow", [&] {
    // Gives up after about two seconds, so a failing test still ends.
    for (int i = 0; i < 2000 && !mayEnd; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return 1;
  });
  std::atomic<bool> overtaken = false;
  run("quick", [&] {
    overtaken = true;
    return 1;
  });
  EXPECT_TRUE(turnUntil([&] { return overtaken.load(); }));
  // The quick work is done, but its answer waits behind the slow one, because answers keep the
  // order of the requests.
  Loop::ME->turn();
  EXPECT_EQ(heard, "");
  mayEnd = true;
  EXPECT_TRUE(turnUntil([&] { return heard == "slow quick "; }));
}

TEST_F(WorkerTest, LeavesUndoneWhatNobodyWaitsFor) {
  std::atomic<int> made = 0;
  for (int i = 0; i < 100; ++i) {
    run("one", [&] {
      ++made;
      return 100 << 20;
    });
  }
  // Ends the worker while most of the hundred are still waiting. Results already made are dropped
  // too, as the turn below shows.
  Worker::ME.reset();
  EXPECT_LE(made, 3);
  Loop::ME->turn();
  EXPECT_EQ(heard, "");
}

}  // namespace
