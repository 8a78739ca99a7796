#pragma once

#include <cstdint>
#include <string_view>

#include "varlo/base.h"

namespace platform {
class Filter;
}

namespace varlo::zavi {

/// Reels, boosts, helmet and clock are counted in whole ticks. So the frame rate of the display cannot change
/// the result of a race.
inline constexpr int RACE_TICKS_PER_SECOND = 30;
/// Road and coast move smoothly. Their speeds are in units for each of these frames.
inline constexpr int RACE_FRAMES_PER_SECOND = 60;

/// The prize of a race.
struct RacePrize {
  int coins = 0;
  int cashin = 0;
};

/// One of the three cars, with the colours of its pictures.
struct KartColor {
  struct Paint {
    std::uint32_t tint = 0;  ///< 0 when the picture has the right colour already
    double brightness = 0;
    Ref<Filter> filter() const;
  };

  std::string_view name;
  int car;            ///< the car's number in `KartBonus`
  const char* label;  ///< keys of the two lines on its panel
  const char* wins;
  Paint racing;        ///< for the kart on the road
  Paint large;         ///< for the large kart on the panels and at the end
  Paint driver;        ///< for the driver in the large kart
  std::uint32_t glow;  ///< for the congratulations

  static const KartColor RED, GREEN, YELLOW;
};

}  // namespace varlo::zavi
