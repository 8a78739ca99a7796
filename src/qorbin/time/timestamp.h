#pragma once

#include <cstdint>
#include <string>

#include "qorbin/base.h"

namespace platform {
class AmfInput;
}

namespace qorbin {

/// A stopwatch that starts when it is made.
class Clock {
 public:
  Clock();
  double millis() const;
  double seconds() const { return millis() / 1000; }
  double minutes() const { return millis() / 60000; }

 private:
  double start_;
};

/// A point in time, in milliseconds since 1970. What has passed since then, or is left until then, goes by the
/// steady clock: when somebody sets the computer's clock, a player waits no longer than before.
class Timestamp {
 public:
  /// Now.
  Timestamp();
  /// 0 and NaN mean now.
  explicit Timestamp(double time);
  explicit Timestamp(Date date) : Timestamp(date.time) {}
  /// Reads a time that the server sends as "so many units from now".
  static Timestamp fromInputToGo(AmfInput& input, std::int64_t unit);

  std::int64_t time() const { return time_; }
  void reset() { *this = Timestamp(); }
  std::int64_t elapsed() const { return getElapsed(1); }
  std::int64_t remaining() const { return -elapsed(); }
  /// The time since this point in time. `unit` is in milliseconds: `Statics::MINUTE` gives whole minutes.
  std::int64_t getElapsed(std::int64_t unit = 1) const;
  std::int64_t getRemaining(std::int64_t unit = 1) const { return -getElapsed(unit); }
  bool expired() const { return hasExpired(0); }
  bool hasExpired(std::int64_t interval) const { return elapsed() > interval; }
  Timestamp& subtract(std::int64_t milliseconds) {
    time_ -= milliseconds;
    steady_ -= milliseconds;
    return *this;
  }
  Date asDate() const { return {static_cast<double>(time_)}; }
  bool operator==(const Timestamp& other) const { return time_ == other.time_; }
  std::string toString() const;

 private:
  std::int64_t time_;
  std::int64_t steady_;  ///< the same point on the steady clock
};

}  // namespace qorbin
