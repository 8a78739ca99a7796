#pragma once

#include <cstdint>
#include <string>

#include "platform/core/clock.h"
#include "qorbin/base.h"

namespace qorbin {

/// Compares dates and formats times in ways that are the same in every language. All functions use local
/// time.
class TimeUtils {
 public:
  TimeUtils() = delete;

  /// the latest time that counts as a valid date, in milliseconds since 1970
  static constexpr double LATEST = 8.64e15;

  /// The date in the player's time zone. An invalid date gives the beginning of 1970.
  static Calendar calendarOf(Date date);

  // Whether a date is today, tomorrow or yesterday. The year is not compared, so use these functions only for
  // dates that are less than a year away.
  static bool isToday(Date date);
  static bool isTomorrow(Date date);
  static bool isYesterday(Date date);

  static std::string formaterHours(Date date);   ///< 09:05
  static std::string formaterBrDate(Date date);  ///< 05/03/2024, the day first
  static std::string formaterEnDate(Date date);  ///< 03/05/2024, the month first

  static std::int64_t millisecondtoMinutes(std::int64_t milliseconds) { return milliseconds / 60000; }
  /// How many whole periods of 24 hours lie between two dates.
  static std::int64_t getDaysBetween(Date start, Date end);
  static std::int64_t getDaysAgo(Date date);

  // Texts for countdowns. They leave out whole days, which the callers write in front.
  static std::string formatDateFromMinutes(std::int64_t minutes);            ///< 01h:30min
  static std::string formatDateFromMilliseconds(std::int64_t milliseconds);  ///< 01:02'05
};

}  // namespace qorbin
