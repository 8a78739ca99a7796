#pragma once

#include <cstdint>
#include <functional>

#include "host/database.h"

namespace host {

/// The host's only clock. Nothing waits for it: what runs is a function of its time, and what has ended is settled
/// when its player asks next. Days and hours are those of UTC.
class Clock {
 public:
  static constexpr std::int64_t MINUTE = 60;
  static constexpr std::int64_t HOUR = 60 * MINUTE;
  static constexpr std::int64_t DAY = 24 * HOUR;

  /// Without a source it follows this computer.
  Clock(Database& database, std::function<std::int64_t()> source);

  std::int64_t millis() const { return source_() + passed_ * 1000; }  ///< since 1970
  std::int64_t now() const { return millis() / 1000; }                ///< the same in seconds
  int day() const { return dayOf(now()); }
  int secondsLeftToday() const { return static_cast<int>(DAY - now() % DAY); }
  static int dayOf(std::int64_t seconds) { return static_cast<int>(seconds / DAY); }

  /// Runs ahead by that many seconds, also after the host's next start.
  void pass(std::int64_t seconds);

 private:
  Database& database_;
  std::function<std::int64_t()> source_;
  std::int64_t passed_;
};

}  // namespace host
