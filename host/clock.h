#pragma once

#include <cstdint>
#include <functional>

#include "host/database.h"

namespace host {

/// The host's only clock. There are no timers: the state of events is computed from the time, and ended ones
/// are handled at the player's next request. Days and hours are in UTC.
class Clock {
 public:
  static constexpr std::int64_t MINUTE = 60;
  static constexpr std::int64_t HOUR = 60 * MINUTE;
  static constexpr std::int64_t DAY = 24 * HOUR;

  /// `source` returns milliseconds since 1970. When it is empty, this computer's clock is used.
  Clock(Database& database, std::function<std::int64_t()> source);

  std::int64_t millis() const { return source_() + passed_ * 1000; }  ///< milliseconds since 1970
  std::int64_t now() const { return millis() / 1000; }                ///< seconds since 1970
  int day() const { return dayOf(now()); }
  int secondsLeftToday() const { return static_cast<int>(DAY - now() % DAY); }
  static int dayOf(std::int64_t seconds) { return static_cast<int>(seconds / DAY); }

  /// Moves the clock ahead. This is stored, so it also applies after the next start.
  void pass(std::int64_t seconds);

 private:
  Database& database_;
  std::function<std::int64_t()> source_;
  std::int64_t passed_;
};

}  // namespace host
