/*
 * Takes the chat's measures from the stage and turns a local date into a short text, where brief()
 * falls back on day() for a date that is not today.
 */
#include "varlo/hud/chat/parts/chat_layout.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "qorbin/statics.h"
#include "qorbin/time/time_utils.h"

namespace varlo {

int ChatLayout::width() { return Statics::STAGE_WIDTH; }
int ChatLayout::height() { return Statics::STAGE_HEIGHT; }
int ChatLayout::byHand(int usual, int oneHand) { return MorveskContext::ME->oneHandDevice ? oneHand : usual; }

std::string ChatTime::day(Date local) {
  if (TimeUtils::isToday(local)) return Dictio::upper("today");
  if (TimeUtils::isYesterday(local)) return Dictio::upper("yesterday");
  // count from noon to the evening, so that the hour of a change to summer time makes no difference
  auto at = [](Calendar day, int hour) {
    day.hour = hour;
    return Date{static_cast<double>(timeOf(day))};
  };
  // From noon on the 1st to 23:00 on the 4th are 3 days and 11 hours, so an hour more or less
  // still leaves 3 whole days.
  auto days = TimeUtils::getDaysBetween(at(TimeUtils::calendarOf(local), 12),
                                        at(localCalendar(DeviceClock::ME->now()), 23));
  // For tomorrow the span is minus 13 hours, so the count is not above zero and the text is empty.
  return days > 0 ? Dictio::upper("daysAgo", {{"days", days}}) : "";
}

std::string ChatTime::brief(Date local) {
  return TimeUtils::isToday(local) ? TimeUtils::formaterHours(local) : day(local);
}

}  // namespace varlo
