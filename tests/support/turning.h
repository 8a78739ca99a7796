#pragma once

#include <chrono>

#include "platform/core/loop.h"
#include "platform/net/http.h"

/// Turns the loop until something has happened, for work that takes real time. False when it takes too long.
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
