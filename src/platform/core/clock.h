#pragma once

#include <cstdint>

#include "platform/core/one.h"

namespace platform {

/// The only clock that the program reads. Tests put one in its place that they hold in hand.
class DeviceClock : public Object {
 public:
  static inline One<DeviceClock> ME;

  /// Milliseconds since 1970, UTC. May jump when somebody sets the computer's clock.
  virtual std::int64_t now() const;
  /// Milliseconds that never jump and that also count while the computer sleeps.
  virtual std::int64_t steady() const;
  /// The same with a fraction, for frames.
  virtual double steadySeconds() const;
};

/// A date as people read it.
struct Calendar {
  int year = 1970;
  int month = 1;  ///< 1 to 12
  int day = 1;
  int weekday = 4;  ///< 0 is Sunday
  int hour = 0;
  int minute = 0;
  int second = 0;
  int millisecond = 0;
};
Calendar localCalendar(std::int64_t time);
std::int64_t timeOf(const Calendar& local);
/// Minutes that local time is ahead of UTC on that date.
int zoneOffset(std::int64_t time);

}  // namespace platform
