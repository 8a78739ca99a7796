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

Worker::Worker(int threads) : done_(MOST_DONE) {
  for (; threads > 0; --threads) threads_.emplace_back([this] { work(); });
  Loop::ME->everyTurn({this, &Worker::turn});
}

Worker::~Worker() {
  given_.close();
  done_.close();
  for (auto& thread : threads_) thread.join();
}

void Worker::run(Work work, Callback<const std::string&> answer) {
  std::size_t number = answered_ + answers_.size();
  answers_.push_back({std::move(answer), {}});
  given_.add({number, std::move(work)});
}

void Worker::work() {
  while (auto next = given_.waitForNext()) {
    Done done{next->number, "", 0};
    try {
      done.size = next->work();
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
    while (!answers_.front().done) {  // another thread may be done with a later one before
      auto done = awaited ? done_.waitForNext() : done_.next();
      if (!done) return;
      answers_[done->number - answered_].done = std::move(done);
    }
    auto [answer, done] = std::move(answers_.front());
    answers_.pop_front();
    ++answered_;
    bytes += done->size;
    guarded([&] { answer(done->problem); });
  }
}

}  // namespace platform
