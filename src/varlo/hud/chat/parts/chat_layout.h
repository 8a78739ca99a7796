#pragma once

#include <cstdint>
#include <string>

#include "varlo/base.h"

namespace varlo {

/// Common measures and colours of the chat's pages. They use the stage's units.
struct ChatLayout {
  static constexpr int TOP = 77;  ///< lower edge of the top bar
  static constexpr std::uint32_t PAPER = 0xFFFAF4, INK = 0x4F0300, FAINT = 0x76685E, RULE = 0xEADCC8;
  static constexpr std::uint32_t DUSK = 0x0A1030;  ///< colour for disabled parts

  static int width();
  static int height();
  /// Returns `oneHand` on phones that are held in one hand, and `usual` on other devices. Letters and rows
  /// are larger on such phones.
  static int byHand(int usual, int oneHand);
};

/// Formats times. They are by this device's clock.
struct ChatTime {
  /// A text such as "TODAY", "YESTERDAY" or "3 DAYS AGO". Empty for a future date.
  static std::string day(Date local);
  /// A time such as "09:05" for today, otherwise the day.
  static std::string brief(Date local);
};

}  // namespace varlo
