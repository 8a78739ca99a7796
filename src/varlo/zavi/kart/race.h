#pragma once

#include <cstdint>
#include <string_view>

#include "varlo/base.h"

namespace platform {
class Filter;
}

namespace varlo::zavi {

/// What decides a race (reels, boosts, helmet, clock) counts whole ticks, so its prize does not hang on the
/// display's frame rate.
inline constexpr int RACE_TICKS_PER_SECOND = 30;
/// What only shows speed moves smoothly. Its steps are units for each of so many frames a second.
inline constexpr int RACE_FRAMES_PER_SECOND = 60;

/// What the checkpoints of a race have won.
struct RacePrize {
  int coins = 0;
  int cashin = 0;
};

/// One of the three cars, and how its pictures get its colour.
struct KartColor {
  struct Paint {
    std::uint32_t tint = 0;  ///< 0: the picture has this colour itself
    double brightness = 0;
    Ref<Filter> filter() const;
  };

  std::string_view name;
  int car;            ///< as `KartBonus` knows it
  const char* label;  ///< the keys of the two lines on its panel
  const char* wins;
  Paint racing;        ///< of the kart on the road
  Paint large;         ///< of the one on the panels and at the end
  Paint driver;        ///< who cheers in that one
  std::uint32_t glow;  ///< of the congratulations

  static const KartColor RED, GREEN, YELLOW;
};

}  // namespace varlo::zavi
