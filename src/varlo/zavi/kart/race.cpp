/*
 * Defines the three cars, tying each colour to its kind of prize, its texts and its tints; a tint
 * of 0 gives no filter.
 */
#include "varlo/zavi/kart/race.h"

#include "platform/scene/filter.h"
#include "varlo/zavi/session/kart_bonus.h"

namespace varlo::zavi {

// clang-format off
const KartColor KartColor::RED    {"red",    KartBonus::ALL_COIN_CAR, "red2",   "Coin[p]",     {},               {0xDF2121, 0.4}, {},               0xDF2121};
// Only the large picture goes untinted here; for red it is the only one tinted.
const KartColor KartColor::GREEN  {"green",  KartBonus::ALL_CASH_CAR, "verde",  "Cashins",     {0x2CE043, 0.55}, {},              {0x2CE043, 0.55}, 0x276415};
const KartColor KartColor::YELLOW {"yellow", KartBonus::MIXED_CAR,    "golden", "ostentation", {0xFFB10E, 0.7},  {0xFFB10E, 0.5}, {0xFFB10E, 0.6},  0xFFB10E};
// clang-format on

Ref<Filter> KartColor::Paint::filter() const { return tint ? Filter::tint(tint, brightness) : nullptr; }

}  // namespace varlo::zavi
