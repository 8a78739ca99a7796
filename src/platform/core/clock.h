#pragma once

#include <cstdint>

#include "platform/core/singleton.h"

namespace platform {

/// The program's only clock. Tests replace it by one that they control.
class DeviceClock : public Object {
 public:
  static inline Singleton<DeviceClock> ME;

  /// Milliseconds since 1970, UTC. This can jump when the user changes the computer's clock.
  virtual std::int64_t now() const;
  /// Milliseconds that never jump. They also count while the computer sleeps.
  virtual std::int64_t steady() const;
  /// Seconds since the computer was started, with fractions. Use this for short times, such as the length of
  /// a frame.
  virtual double steadySeconds() const;
};

/// A date and time, split into year, month, day and so on.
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
/// How many minutes local time is ahead of UTC at the given moment. Summer time changes it.
int zoneOffset(std::int64_t time);

}  // namespace platform
