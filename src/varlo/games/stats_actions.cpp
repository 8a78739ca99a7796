#include "varlo/games/stats_actions.h"

namespace varlo {

#define ACTION(name, id, persist, xpMultiplier, game) \
  const StatsAction VarloStatsAction::name(id, persist, xpMultiplier);
VARLO_STATS_ACTIONS(ACTION)
#undef ACTION

/// Does nothing, but the call is needed: without it, the linker would leave out this file with all money
/// actions.
void VarloStatsAction::wakeup() {}

Ref<Gamee> VarloStatsAction::mapTourneyAction(const StatsAction* action) {
  static constexpr struct {
    const StatsAction* action;
    GameHandle game;
  } rows[] = {
#define ACTION(name, id, persist, xpMultiplier, game) {&name, game::ME},
      VARLO_STATS_ACTIONS(ACTION)
#undef ACTION
  };
  for (const auto& row : rows) {
    if (row.action == action) return row.game;
  }
  return nullptr;
}

}  // namespace varlo
