#pragma once

#include <deque>
#include <optional>
#include <random>

#include "platform/core/clock.h"
#include "platform/net/http.h"

/// A network that behaves the same in every run. How long an answer takes depends only on the test's clock,
/// and not on how busy the machine is. Only downloads take real time.
///
///   Http::ME.use<SteadyLine>();
class SteadyLine : public platform::Http {
 public:
  static inline platform::SingletonAs<SteadyLine, Http> ME;
  static constexpr double PROMPT = 0.15;

  /// Each answer is delayed by a random time. This is the longest delay, in seconds.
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
    // loops over a copy, because a listener may send a new request, which is added to `calls_`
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
