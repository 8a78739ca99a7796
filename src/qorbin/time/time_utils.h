#pragma once

#include <cstdint>
#include <string>

#include "platform/core/clock.h"
#include "qorbin/base.h"

namespace qorbin {

/// Questions about dates and texts for times that are the same in every language. All in local time.
class TimeUtils {
 public:
  TimeUtils() = delete;

  static constexpr double LATEST = 8.64e15;  ///< the last moment that a calendar has

  /// What the player's calendar and clock show then; the first moment of 1970 for what is no date.
  static Calendar calendarOf(Date date);

  // These three compare the day and the month, not the year.
  static bool isToday(Date date);
  static bool isTomorrow(Date date);
  static bool isYesterday(Date date);

  static std::string formaterHours(Date date);   ///< 09:05
  static std::string formaterBrDate(Date date);  ///< 05/03/2024, the day first
  static std::string formaterEnDate(Date date);  ///< 03/05/2024, the month first

  static std::int64_t millisecondtoMinutes(std::int64_t milliseconds) { return milliseconds / 60000; }
  /// Whole periods of 24 hours.
  static std::int64_t getDaysBetween(Date start, Date end);
  static std::int64_t getDaysAgo(Date date);

  // Countdowns. Whole days are left out; callers that show them write them in front.
  static std::string formatDateFromMinutes(std::int64_t minutes);            ///< 01h:30min
  static std::string formatDateFromMilliseconds(std::int64_t milliseconds);  ///< 01:02'05
};

}  // namespace qorbin
