#pragma once

#include "varlo/components/countdown_text.h"

namespace varlo {

/// The remaining time of an offer. At the end it shows that the time is over.
class TimerLabel : public CountdownText {
 public:
  TimerLabel(int width, int height, int fontSize, std::uint32_t color);

  void start(std::int64_t secs, Callback<> atZero = {});
  /// Stops the countdown and shows a text.
  void end(const std::string& label);
};

}  // namespace varlo
