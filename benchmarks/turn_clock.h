#pragma once

#include "platform/core/clock.h"

/// A clock for benchmarks. Each frame moves it by 1/60 second, so that slow and fast computers compute the
/// same frames.
struct TurnClock : platform::DeviceClock {
  std::int64_t steady() const override { return static_cast<std::int64_t>(steadySeconds() * 1000); }
  double steadySeconds() const override { return frames / 60.0; }
  int frames = 60'000;
};
