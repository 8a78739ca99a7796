#include "platform/core/clock.h"

#include <atomic>
#include <ctime>

namespace platform {

namespace {

double read(clockid_t clock) {
  timespec t{};
  clock_gettime(clock, &t);
  return static_cast<double>(t.tv_sec) + t.tv_nsec * 1e-9;
}

/// The parts of a time in the zone in which the player is now. He may have travelled since the start. Looking
/// for another zone reads the device's settings, which is slow, so it is done at most once a second.
tm localParts(time_t seconds) {
  static std::atomic<time_t> looked = -1;
  if (time_t now = time(nullptr); looked.exchange(now) != now) tzset();
  tm parts{};
  localtime_r(&seconds, &parts);
  return parts;
}

}  // namespace

std::int64_t DeviceClock::now() const {
  timespec t{};
  clock_gettime(CLOCK_REALTIME, &t);
  return t.tv_sec * 1000 + t.tv_nsec / 1000000;
}

std::int64_t DeviceClock::steady() const { return static_cast<std::int64_t>(steadySeconds() * 1000); }
double DeviceClock::steadySeconds() const { return read(CLOCK_BOOTTIME); }

Calendar localCalendar(std::int64_t time) {
  std::int64_t millisecond = time % 1000;
  if (millisecond < 0) millisecond += 1000;
  tm parts = localParts((time - millisecond) / 1000);
  return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_wday,
          parts.tm_hour,        parts.tm_min,     parts.tm_sec,  static_cast<int>(millisecond)};
}

std::int64_t timeOf(const Calendar& local) {
  tm parts{};
  parts.tm_year = local.year - 1900;
  parts.tm_mon = local.month - 1;
  parts.tm_mday = local.day;
  parts.tm_hour = local.hour;
  parts.tm_min = local.minute;
  parts.tm_sec = local.second;
  parts.tm_isdst = -1;
  return static_cast<std::int64_t>(mktime(&parts)) * 1000 + local.millisecond;
}

int zoneOffset(std::int64_t time) { return static_cast<int>(localParts(time / 1000).tm_gmtoff / 60); }

}  // namespace platform
