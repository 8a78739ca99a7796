#pragma once

#include "platform/core/clock.h"

/// A clock that counts sixty frames as a second, however long they really take.
struct TurnClock : platform::DeviceClock {
  std::int64_t steady() const override { return static_cast<std::int64_t>(steadySeconds() * 1000); }
  double steadySeconds() const override { return frames / 60.0; }
  int frames = 60'000;
};
