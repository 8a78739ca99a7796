/*
 * Books money through `MainStats` and keeps count of the part that the counters must still hold
 * back. Locking, unlocking and spending all go through `changeLocked`, which never lets the locked
 * amount fall below zero, while `flushStats` clears it directly. `unlock` and `flushStats` redraw
 * the counters, but `lock` and `notifySpent` do not.
 */
#include "domain/context/hud_services.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/products.h"
#include "qorbin/log/utils.h"

namespace domain {

void HudServices::addMoney(const StatsAction* action, const StatsMoney& money, int multiply) {
  MainStats::ME->add(money, action, multiply);
  update();
}

void HudServices::addLockedMoney(const StatsAction* action, const StatsMoney& money, bool immediately) {
  // Lock before booking, so that a redraw during the booking does not show the money too early.
  lock("addLockedMoney", money.cash, money.coins);
  MainStats::ME->add(money, action, 1, immediately);
}

void HudServices::lock(const std::string& caller, int cash, int coins) { changeLocked(caller, cash, coins); }

bool HudServices::unlock(const std::string& caller, int cash, int coins) {
  // Widened before the sign changes, because the smallest `int` has no positive counterpart.
  bool enough = changeLocked(caller, -std::int64_t{cash}, -std::int64_t{coins});
  update();
  return enough;
}

StatsMoney HudServices::lockedPartOf(const StatsMoney& prize) const {
  return {std::min(prize.cash, locked_.cash), std::min(prize.coins, locked_.coins), prize.action};
}

void HudServices::notifySpent() {
  const auto& stats = *MainStats::ME;
  // With 100 cash locked and a balance of 70, 30 of the locked cash has been spent, and 70 stays
  // locked.
  StatsMoney spent(std::max(locked_.cash - stats.cash(), 0), std::max(locked_.coins - stats.coins(), 0));
  if (spent.nil()) return;
  changeLocked("notifySpent", -std::int64_t{spent.cash}, -std::int64_t{spent.coins});
  LOCKED_MONEY_SPENT.dispatch(spent);
}

void HudServices::unlockRest(const std::string& caller, const StatsMoney& prize) {
  // For a prize of 50 with 20 still locked, this unlocks 20 and so avoids the error for unlocking
  // too much.
  StatsMoney rest = lockedPartOf(prize);
  unlock(caller, rest.cash, rest.coins);
}

bool HudServices::changeLocked(const std::string& caller, std::int64_t cash, std::int64_t coins) {
  StatsMoney sum(locked_.cash + cash, locked_.coins + coins);
  // Unlocking 50 cash when 30 is locked gives a sum of -20: 0 is stored and the result is false.
  locked_ = {std::max(sum.cash, 0), std::max(sum.coins, 0)};
  if (sum.cash >= 0 && sum.coins >= 0) return true;
  Utils::log("LOCKED " + sum.text() + " after " + caller);
  if (!std::exchange(everPrintIntegrity_, true)) {
    Utils::logError(MorveskError(sum.cash < 0 ? "cashLockedValue" : "coinLockedValue"), false);
  }
  return false;
}

void HudServices::flushStats(const std::string& caller) {
  if (!locked_.nil()) Utils::log("FLUSH " + caller + " " + locked_.text());
  locked_.clear();
  update();
}

void HudServices::rollback(const Rollback& rollback) {
  if (!rollback.money) throw MorveskError("a rollback without money");
  StatsMoney money = *rollback.money;
  if (money.cash < 0 || money.coins < 0) {
    Utils::log("rollback:" + money.text());
    Utils::logError(MorveskError("expects positives only"), false);
    money = {std::abs(std::int64_t{money.cash}), std::abs(std::int64_t{money.coins})};
  }
  addMoney(&StatsAction::ROLLBACK, money);
}

StatsMoney HudServices::purchaseMoney(const Product& product) const { return *product.money; }

bool HudServices::checkNetwork() const {
  // Outside the mobile programs the network is not checked and counts as present.
  if (!MorveskContext::ME->mobile() || MorveskContext::ME->network()) return true;
  if (auto& notice = MorveskScreens::ME->NETWORK_CONNECT; !navigator()->checkPopup(notice)) notice.trigger();
  return false;
}

}  // namespace domain
