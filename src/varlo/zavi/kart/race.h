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
/// The race is counted in ticks, but road and coast move in every frame of the display. Their speed is the
/// distance that they move in a sixtieth of a second.
inline constexpr int RACE_FRAMES_PER_SECOND = 60;

/// The prize of a race.
struct RacePrize {
  int coins = 0;
  int cashin = 0;
};

/// One of the three cars, with the colours of its pictures.
struct KartColor {
  struct Paint {
    std::uint32_t tint = 0;  ///< colour for tinting the picture; 0 when it has the right colour already
    double brightness = 0;
    Ref<Filter> filter() const;
  };

  std::string_view name;
  int car;            ///< the car's number in `KartBonus`
  const char* label;  ///< dictionary keys of the two lines on the kart's panel: its name, and what it wins
  const char* wins;
  Paint racing;        ///< colours the kart on the road
  Paint large;         ///< colours the large kart on the panels and at the end of the race
  Paint driver;        ///< colours the driver in the large kart
  std::uint32_t glow;  ///< colour of the glow around the word of congratulations

  static const KartColor RED, GREEN, YELLOW;
};

}  // namespace varlo::zavi
