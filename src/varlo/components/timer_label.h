#pragma once

#include "varlo/components/countdown_text.h"

namespace varlo {

/// How long an offer still runs. At zero it says that the time is up.
class TimerLabel : public CountdownText {
 public:
  TimerLabel(int width, int height, int fontSize, std::uint32_t color);

  void start(std::int64_t secs);
  /// Stops, and shows these words.
  void end(const std::string& label);
};

}  // namespace varlo
