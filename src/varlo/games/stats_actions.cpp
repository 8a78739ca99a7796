#include "varlo/games/stats_actions.h"

namespace varlo {

#define ACTION(name, id, persist, xpMultiplier, game) \
  const StatsAction VarloStatsAction::name(id, persist, xpMultiplier);
VARLO_STATS_ACTIONS(ACTION)
#undef ACTION

/// A program that named nothing of this file would be linked without it.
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
