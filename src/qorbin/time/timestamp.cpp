/*
 * Measures time by the steady clock. A `Timestamp` reads the date and the steady clock together
 * and moves both by the same amount, so that they keep naming the same point.
 */
#include "qorbin/time/timestamp.h"

#include <cmath>

#include "platform/amf/amf.h"
#include "platform/core/clock.h"
#include "qorbin/log/print.h"
#include "qorbin/text/text_utils.h"
#include "qorbin/time/time_utils.h"

namespace qorbin {

Clock::Clock() : start_(DeviceClock::ME->steadySeconds() * 1000) {}
double Clock::millis() const { return DeviceClock::ME->steadySeconds() * 1000 - start_; }

Timestamp::Timestamp() : time_(DeviceClock::ME->now()), steady_(DeviceClock::ME->steady()) {}
Timestamp::Timestamp(double time) : Timestamp() {
  if (time != 0 && std::abs(time) <= TimeUtils::LATEST) subtract(time_ - static_cast<std::int64_t>(time));
}

Timestamp Timestamp::fromInputToGo(AmfInput& input, std::int64_t unit) {
  Timestamp end;
  // Subtracting a negative time moves the point into the future: 5 with a unit of 1000 leaves 5000
  // milliseconds remaining.
  end.subtract(-input.readInt() * unit);
  return end;
}

std::int64_t Timestamp::getElapsed(std::int64_t unit) const {
  // Cuts towards zero, so 1500 milliseconds before the point, a unit of 1000 gives -1.
  return (DeviceClock::ME->steady() - steady_) / unit;
}

std::string Timestamp::toString() const {
  return "Timestamp[" + StringUtils::formatDate(asDate()) + "," + std::to_string(elapsed()) + "," +
         logText(expired()) + "]";
}

}  // namespace qorbin
