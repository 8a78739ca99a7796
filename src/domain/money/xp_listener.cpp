/*
 * Turns spent money into experience points, which go to the player's stats and then to the
 * counter, and ignores both calls while a new level is shown.
 */
#include "domain/money/xp_listener.h"

#include <cmath>
#include <numbers>

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "qorbin/log/utils.h"

namespace domain {

void XpListener::addXp(const StatsMoney& spent) {
  if (calledLevelUp) return;
  bool rollback = spent.action == &StatsAction::ROLLBACK;
  double multiplier = rollback ? -1 : spent.action ? spent.action->xpMultiplier : 1;
  // Spending is negative, so the weight is positive. Without an action, -100 coins give log(2.718
  // + 100) = 4.63, rounded to 5 points; as a ROLLBACK the same amount gives -5.
  double weight = static_cast<double>(-spent.coinsEquivalent()) * COIN_XP_MULTIPLE;
  double xp = multiplier * std::log(std::numbers::e + weight);
  int points = static_cast<int>(std::floor(xp + 0.5));
  if (rollback) {
    Utils::log("ROLLING BACK NEGATIVE XP FROM ROLLBACK:" + spent.text() + "\n" + std::to_string(points));
  }
  GameServices::ME->xpGained(xp);
  addXpDirect(points);
}

void XpListener::addXpDirect(int points) {
  if (calledLevelUp) return;
  if (points != 0) MainStats::ME->sum(HashInventory::XP, points);
  if (auto* counters = hud<CounterServices>()) counters->updateXp();
}

}  // namespace domain
