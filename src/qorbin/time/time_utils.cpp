/*
 * Turns points in time into local calendar days, to compare them with today or to write them out,
 * and turns durations into countdown texts. Dates go through `calendarOf`, which catches the
 * invalid ones, while the current time comes from the device's clock.
 */
#include "qorbin/time/time_utils.h"

#include <algorithm>
#include <cmath>

#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"

namespace qorbin {

namespace {

std::string two(std::int64_t number) { return TextUtils::headWithZeros(2, number); }

bool sameDay(Date date, std::int64_t other) {
  auto one = TimeUtils::calendarOf(date);
  auto two = localCalendar(other);
  return one.day == two.day && one.month == two.month;
}

}  // namespace

Calendar TimeUtils::calendarOf(Date date) {
  // The check must come before the cast, because casting NaN or a number out of range to an
  // integer is undefined. NaN fails the comparison and so gets the default calendar.
  return std::abs(date.time) <= LATEST ? localCalendar(static_cast<std::int64_t>(date.time)) : Calendar();
}

bool TimeUtils::isToday(Date date) { return sameDay(date, DeviceClock::ME->now()); }
bool TimeUtils::isTomorrow(Date date) { return sameDay(date, DeviceClock::ME->now() + Statics::DAY); }
bool TimeUtils::isYesterday(Date date) {
  auto yesterday = localCalendar(DeviceClock::ME->now());
  // Go back one day from noon. Around midnight, a change to or from summer time could lead to another day.
  yesterday.hour = 12;
  // On the first of a month the day becomes 0, so this relies on `timeOf` to carry it into the
  // month before.
  --yesterday.day;
  return sameDay(date, timeOf(yesterday));
}

std::string TimeUtils::formaterHours(Date date) {
  auto c = calendarOf(date);
  return two(c.hour) + ":" + two(c.minute);
}
std::string TimeUtils::formaterBrDate(Date date) {
  auto c = calendarOf(date);
  return two(c.day) + "/" + two(c.month) + "/" + std::to_string(c.year);
}
std::string TimeUtils::formaterEnDate(Date date) {
  auto c = calendarOf(date);
  return two(c.month) + "/" + two(c.day) + "/" + std::to_string(c.year);
}

std::int64_t TimeUtils::getDaysBetween(Date start, Date end) {
  // The cast cuts towards zero: 36 hours give 1, and -36 hours give -1.
  return static_cast<std::int64_t>((end.time - start.time) / static_cast<double>(Statics::DAY));
}
std::int64_t TimeUtils::getDaysAgo(Date date) {
  return getDaysBetween(date, {static_cast<double>(DeviceClock::ME->now())});
}

std::string TimeUtils::formatDateFromMinutes(std::int64_t minutes) {
  minutes = std::max<std::int64_t>(minutes, 0);
  // The condition looks at the whole time, but the text at the hours within a day: 1530 minutes
  // are 25 hours and 30 minutes, written as 01h:30min.
  std::string hours = minutes >= 60 ? two(minutes / 60 % 24) + "h:" : "";
  return hours + two(minutes % 60) + "min";
}

std::string TimeUtils::formatDateFromMilliseconds(std::int64_t milliseconds) {
  std::int64_t seconds = std::max<std::int64_t>(milliseconds, 0) / 1000;
  std::string hours = seconds >= 3600 ? two(seconds / 3600 % 24) + ":" : "";
  return hours + two(seconds / 60 % 60) + "'" + two(seconds % 60);
}

}  // namespace qorbin
