/*
 * Checks the seed for random picks and prints the screen's dimensions, each on a line of its own,
 * for the log.
 */
#include "qorbin/statics.h"

#include <cmath>

namespace qorbin {

ListSeed& ListSeed::operator=(double seed) {
  // NaN is refused too. A refused value leaves the earlier seed in place: -1 after 13 keeps 13,
  // while 0 is accepted.
  if (std::isfinite(seed) && seed >= 0) seed_ = seed;
  return *this;
}

std::string Statics::geometryToString() {
  auto line = [](const char* name, const std::string& value) {
    return "\n" + std::string(name) + "=" + value;
  };
  return "Statics[" + line("BASE_ASSETS_ID", BASE_ASSETS_ID) +
         line("BASE_SCALE", std::to_string(BASE_SCALE)) + line("SCALE", numberToText(SCALE)) +
         line("CONTENT_Y", std::to_string(CONTENT_Y)) + line("STAGE_WIDTH", std::to_string(STAGE_WIDTH)) +
         line("STAGE_HEIGHT", std::to_string(STAGE_HEIGHT)) + line("TOTAL_H", std::to_string(TOTAL_H)) +
         line("TOTAL_W", std::to_string(TOTAL_W)) + "]";
}

}  // namespace qorbin
