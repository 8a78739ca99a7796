#pragma once

#include <cstdint>
#include <string>

#include "varlo/base.h"

namespace varlo {

/// What the pages of the chat window agree on. They are laid out in the units of the stage.
struct ChatLayout {
  static constexpr int TOP = 77;  ///< the lower edge of the top bar
  static constexpr std::uint32_t PAPER = 0xFFFAF4, INK = 0x4F0300, FAINT = 0x76685E, RULE = 0xEADCC8;
  static constexpr std::uint32_t DUSK = 0x0A1030;  ///< over what has to wait

  static int width();
  static int height();
  /// Phones that are held in one hand get larger letters and rows: the first value for the others.
  static int byHand(int usual, int oneHand);
};

/// Moments of the chat's server as this device's clock reads them.
struct ChatTime {
  /// "TODAY", "YESTERDAY", "3 DAYS AGO"; empty for what lies ahead.
  static std::string day(Date local);
  /// "09:05" for today, else the day.
  static std::string brief(Date local);
};

}  // namespace varlo
