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
  auto days = TimeUtils::getDaysAgo(local);
  return days > 0 ? Dictio::upper("daysAgo", {{"days", days}}) : "";
}

std::string ChatTime::brief(Date local) {
  return TimeUtils::isToday(local) ? TimeUtils::formaterHours(local) : day(local);
}

}  // namespace varlo
