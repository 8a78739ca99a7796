#pragma once

#include "domain/money/stats_money.h"
#include "varlo/hud/base/hud.h"

namespace varlo {

/// Updates the bar of the app with many rooms, and lets money fly to its counters.
class RoomsHudContainer : public HudContainer {
 public:
  static inline SingletonAs<RoomsHudContainer, HudContainer> ME;

  /// Lets a banknote or chip fly to its counter. It must be in the bar's layer for flying money, or it would
  /// miss the counter.
  void addThruPath(MoneyInventory inv, const Ref<Object>& sprite, int value, Callback<> complete = {},
                   double speed = 0, double acceleration = 0);
};

}  // namespace varlo
