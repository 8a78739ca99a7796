#pragma once

#include <deque>
#include <optional>
#include <random>

#include "platform/core/clock.h"
#include "platform/net/http.h"

/// A network that behaves the same in every run, even on a busy machine. The server gets one request after
/// the other, while the test's clock stands still. Each answer is then delayed by that clock. Downloads are
/// not delayed.
///
///   Http::ME.use<SteadyLine>();
class SteadyLine : public platform::Http {
 public:
  static inline platform::OneOf<SteadyLine, Http> ME;
  static constexpr double PROMPT = 0.15;

  /// The longest delay of an answer in seconds. Answers may overtake each other.
  double longest = PROMPT;

  SteadyLine() { platform::Loop::ME->everyTurn({this, &SteadyLine::carry}); }

  platform::Ref<platform::HttpJob> start(platform::HttpRequest request,
                                         platform::Callback<const platform::HttpAnswer&> done) override {
    if (request.chunk) return Http::start(std::move(request), std::move(done));
    auto call = calls_.emplace_back(std::make_shared<Call>());
    call->request = std::move(request);
    call->done = std::move(done);
    call->due = now() + std::uniform_real_distribution<>(0, longest)(chance_);
    return call;
  }
  bool busy() const override { return !calls_.empty() || Http::busy(); }
  void wait(int milliseconds) override {
    if (calls_.empty() && milliseconds > 0) Http::wait(milliseconds);
  }

 private:
  struct Call : platform::HttpJob {
    void drop() override { done = {}; }
    void pause(bool) override {}
    double expected() const override { return 0; }

    platform::HttpRequest request;
    platform::Callback<const platform::HttpAnswer&> done;
    std::optional<platform::HttpAnswer> answer;
    double due = 0;
  };

  static double now() { return platform::DeviceClock::ME->steadySeconds(); }

  void carry() {
    if (calls_.empty()) return;
    // loops over a copy, because listeners may start other calls
    for (const auto& call : std::deque(calls_)) {
      if (!call->answer) ask(*call);
      if (call->due > now()) continue;
      std::erase(calls_, call);
      platform::guarded([&] { call->done(*call->answer); });
    }
  }
  void ask(Call& call) {
    Http::start(std::move(call.request),
                {this, [&call](const platform::HttpAnswer& answer) { call.answer = answer; }});
    for (poll(); !call.answer; poll()) Http::wait(16);
  }

  std::deque<platform::Ref<Call>> calls_;
  std::mt19937 chance_;
};
