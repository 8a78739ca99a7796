#pragma once

#include <cstdint>
#include <string_view>

#include "varlo/base.h"

namespace platform {
class Filter;
}

namespace varlo::zavi {

/// The kart race is computed in equal steps of time, called ticks. So the frame rate of the display cannot
/// change the result.
inline constexpr int RACE_TICKS_PER_SECOND = 30;
/// The speeds of the kart race's road and coast are distances per sixtieth of a second. Multiply them by this
/// number to get distances per second.
inline constexpr int RACE_FRAMES_PER_SECOND = 60;

/// The prize of a race.
struct RacePrize {
  int coins = 0;
  int cashin = 0;
};

/// One of the race's three cars: red, green or yellow.
struct KartColor {
  struct Paint {
    std::uint32_t tint = 0;  ///< colour for tinting the picture; 0 when it has the right colour already
    double brightness = 0;
    Ref<Filter> filter() const;
  };

  std::string_view name;
  int car;            ///< constant of `KartBonus`: whether this kart wins coins, cash or both
  const char* label;  ///< dictionary keys of the two lines on the kart's panel: its name, and what it wins
  const char* wins;
  Paint racing;        ///< tint for the picture of the kart on the road
  Paint large;         ///< tint for the large picture of the kart, before and after the race
  Paint driver;        ///< tint for the picture of the driver, which a winner sees after the race
  std::uint32_t glow;  ///< colour of the glow around the word of congratulations

  static const KartColor RED, GREEN, YELLOW;
};

}  // namespace varlo::zavi
