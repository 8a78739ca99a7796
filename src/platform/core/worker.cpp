#include "platform/core/worker.h"

#include "platform/core/error.h"
#include "platform/core/loop.h"

namespace platform {

namespace {

/// How large the results may be that wait for their answer.
constexpr std::size_t MOST_DONE = 16 << 20;
/// How large the results may be that the program gets in one turn, so that drawing goes on meanwhile.
constexpr std::size_t BYTES_A_TURN = 8 << 20;

}  // namespace

Worker::Worker() : done_(MOST_DONE), thread_([this] { work(); }) {
  Loop::ME->everyTurn({this, &Worker::turn});
}

Worker::~Worker() {
  given_.close();
  done_.close();
  thread_.join();
}

void Worker::run(Work work, Callback<const std::string&> answer) {
  answers_.push_back(std::move(answer));
  given_.add(std::move(work));
}

void Worker::work() {
  while (auto next = given_.waitForNext()) {
    Done done;
    try {
      done.size = (*next)();
    } catch (const std::exception& error) {
      done.problem = error.what();
    }
    next.reset();  // from now on, only the answer uses the result
    auto size = done.size;
    done_.waitAndAdd(std::move(done), size);
  }
}

void Worker::turn() {
  std::size_t bytes = 0;
  for (auto left = answers_.size(); left > 0 && bytes < BYTES_A_TURN; --left) {
    auto done = awaited ? done_.waitForNext() : done_.next();
    if (!done) return;
    bytes += done->size;
    auto answer = std::move(answers_.front());
    answers_.pop_front();
    guarded([&] { answer(done->problem); });
  }
}

}  // namespace platform
