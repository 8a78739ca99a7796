#pragma once

#include <chrono>

#include "platform/core/loop.h"
#include "platform/net/http.h"

/// Runs the program's loop until `happened` returns true. Use this to wait for work that takes real time,
/// such as network requests. Returns false if it takes longer than `seconds`.
template <class Condition>
bool turnUntil(Condition happened, double seconds = 60) {
  using Clock = std::chrono::steady_clock;
  auto end = Clock::now() + std::chrono::duration<double>(seconds);
  while (!happened()) {
    if (Clock::now() > end) return false;
    platform::Http::ME->wait(5);
    platform::Loop::ME->turn();
    platform::Loop::ME->endFrame();
  }
  return true;
}
