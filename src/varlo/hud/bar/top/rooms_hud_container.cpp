/*
 * Starts the flight of a piece of money to the counter that `RoomsHud` shows for its currency.
 */
#include "varlo/hud/bar/top/rooms_hud_container.h"

#include "varlo/hud/bar/money.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/hud/base/flights/stats_paths.h"

namespace varlo {

void RoomsHudContainer::addThruPath(MoneyInventory inv, const Ref<Object>& sprite, int value,
                                    Callback<> complete, double speed, double acceleration) {
  // Needs a bar that has been drawn, because `money` is made in its `draww`.
  Point counter = RoomsHud::ME->money->iconOf(inv);
  // A sprite that is not a `StatObject` becomes null in the cast, and the path's constructor then
  // throws.
  Animatables::playAnimatable(make<EllipticStatsPath>(std::dynamic_pointer_cast<StatObject>(sprite), value,
                                                      counter.x, counter.y, speed, acceleration),
                              {this, [complete] { complete(); }});
}

}  // namespace varlo
