#pragma once

#include "domain/money/stats_money.h"
#include "varlo/hud/base/hud.h"

namespace varlo {

/// The way to the bar of the app with many rooms, to whose counters money can fly.
class RoomsHudContainer : public HudContainer {
 public:
  static inline OneOf<RoomsHudContainer, HudContainer> ME;

  /// The piece, which lies in the bar's layer for coins, flies to the counter of its kind.
  void addThruPath(MoneyInventory inv, const Ref<Object>& sprite, int value, Callback<> complete = {},
                   double speed = 0, double acceleration = 0);
};

}  // namespace varlo
