/*
 * Shows the time left until a deadline and calls back once at the end. Each tick computes the rest
 * anew from the deadline, so late ticks do not add up to an error. `start` shows the text and
 * plans a tick, which either plans the next one or finishes.
 */
#include "varlo/components/countdown_text.h"

#include <algorithm>

#include "qorbin/statics.h"
#include "qorbin/time/time_utils.h"

namespace varlo {

namespace {

constexpr std::int64_t SECONDS_A_DAY = Statics::DAY / Statics::SECOND;

std::string wholeDays(std::int64_t seconds) {
  return seconds < SECONDS_A_DAY ? "" : std::to_string(seconds / SECONDS_A_DAY) + "d ";
}

}  // namespace

std::string CountdownText::clock(std::int64_t seconds) {
  return wholeDays(seconds) + TimeUtils::formatDateFromMilliseconds(seconds * Statics::SECOND);
}

CountdownText::CountdownText(int width, int height, const std::string& fontName, Format format)
    : MorveskTextField(width, height, "", fontName), format_(format) {
  touchable(false);
}

CountdownText::~CountdownText() {
  if (tick_ && tick_->holder()) tick_->holder()->remove(tick_);
}

void CountdownText::dispose() {
  stop();
  MorveskTextField::dispose();
}

void CountdownText::start(Timestamp deadline, Callback<> atZero) {
  stop();
  deadline_ = deadline;
  atZero_ = std::move(atZero);
  showAndWait();
}

void CountdownText::startSeconds(double seconds, Callback<> atZero) {
  // Subtracting a negative amount moves the deadline into the future: 2.5 seconds become -2500
  // milliseconds.
  start(Timestamp().subtract(static_cast<std::int64_t>(-seconds * Statics::SECOND)), std::move(atZero));
}

void CountdownText::stop() {
  if (tick_) juggler->remove(std::exchange(tick_, nullptr));
}

std::int64_t CountdownText::secondsLeft() const {
  // Adding 999 before the division rounds up: 1 ms and 1000 ms both give 1, 1001 ms gives 2, and a
  // passed deadline gives 0.
  return (std::max<std::int64_t>(deadline_.remaining(), 0) + Statics::SECOND - 1) / Statics::SECOND;
}

/// Waits until the next second begins, so that no second is shown twice or skipped.
void CountdownText::showAndWait() {
  text(prefix + format_(secondsLeft()) + suffix);
  std::int64_t left = deadline_.remaining();
  // With 2500 ms left, this waits 2499 % 1000 + 1 = 500 ms, until the shown 3 becomes 2. At 0 it
  // still goes through the juggler, which keeps `atZero` out of the `start` call.
  std::int64_t wait = left > 0 ? (left - 1) % Statics::SECOND + 1 : 0;
  tick_ = juggler->delayCall({this, &CountdownText::tick}, static_cast<double>(wait) / Statics::SECOND);
}

void CountdownText::tick() {
  if (secondsLeft() > 0) return showAndWait();
  tick_ = nullptr;
  text(prefix + format_(0) + suffix);
  // The callback is taken out before it runs, so it may call `start` with a new callback without
  // losing that one.
  std::exchange(atZero_, {})();
}

}  // namespace varlo
