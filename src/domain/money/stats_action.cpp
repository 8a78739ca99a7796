/*
 * Maps action numbers to objects, so that actions can be compared by address even when a number
 * comes from a message. Constructing an action enters it in the table, which is how the constants
 * below get there, and `resolve` searches the same table. An unknown number becomes a new action
 * that registers itself in the same way, so asking for that number again gives the same address.
 */
#include "domain/money/stats_action.h"

#include <deque>
#include <map>

#include "domain/context/context.h"
#include "domain/shared_numbers.h"
#include "qorbin/log/utils.h"

namespace domain {

namespace {

/// All actions by number. The table is made at its first use, because constants in other files are added to
/// it before `main` runs.
std::map<int, const StatsAction*>& table() {
  static auto* actions = new std::map<int, const StatsAction*>;
  return *actions;
}

}  // namespace

StatsAction::StatsAction(int id, bool persist, double xpMultiplier)
    : id(id), xpMultiplier(xpMultiplier), persist_(persist) {
  // Number 0 stands for no action, so it is not entered and `resolve(0)` stays null.
  if (id == 0) return;
  // A new number gets a null entry here. With a duplicate, the later object replaces the earlier
  // one in the table.
  auto& known = table()[id];
  if (known) Utils::log("duplicated stats action::" + std::to_string(id));
  known = this;
}

const StatsAction* StatsAction::resolve(int id) {
  if (id == 0) return nullptr;
  if (auto found = table().find(id); found != table().end()) return found->second;
  // A deque does not move its elements when it grows at the end, so addresses given out earlier
  // stay valid.
  static auto* strangers = new std::deque<StatsAction>;
  Utils::log("statsAction not found:" + std::to_string(id));
  Utils::logError(MorveskError("statsAction not found"), false);
  return &strangers->emplace_back(id, false);
}

bool StatsAction::persistent() const {
  return persist_ || (MorveskContext::ME->platformServices() && MorveskContext::ME->singles());
}

// With `false`, `persistenceId` gives 0 unless `persistent` overrides it. No multiplier is passed
// here, so it is 0 and spending earns no points in `XpListener::addXp`, which treats ROLLBACK
// separately.
const StatsAction StatsAction::LOGIN_STARTUP(1, false);
const StatsAction StatsAction::LOGIN_BONUS(shared::LOGIN_BONUS);
const StatsAction StatsAction::PAGE_LIKE(20);
const StatsAction StatsAction::ADMIN_GIFT(1002, false);
const StatsAction StatsAction::ROLLBACK(1003);
const StatsAction StatsAction::PURCHASE(shared::PURCHASE, false);
const StatsAction StatsAction::REFUND(1005, false);
const StatsAction StatsAction::CREDIT(1006, false);
const StatsAction StatsAction::REACT(1007, false);
const StatsAction StatsAction::VIP(1008, false);
const StatsAction StatsAction::MOBILE_REACT(1009, false);
const StatsAction StatsAction::PAYMENT_PROMO(shared::PAYMENT_PROMO, false);
const StatsAction StatsAction::LATE_PRIZE(shared::LATE_PRIZE, false);
const StatsAction StatsAction::OPTIN(1012, false);
const StatsAction StatsAction::CROSS_PROMO(1014, false);
const StatsAction StatsAction::FB_NOT_COLLECT(1017, false);
const StatsAction StatsAction::RESCUE(1027, false);
const StatsAction StatsAction::INVITE(1028, false);
const StatsAction StatsAction::BOUNTY(shared::BOUNTY);
const StatsAction StatsAction::GIFT(shared::GIFT, false);
const StatsAction StatsAction::MASS_EMAIL_COLLECT(1031, false);
const StatsAction StatsAction::FB_FIRST_LOGIN(1034);
const StatsAction StatsAction::PUSH_FIRST_ACCEPT(1035);
const StatsAction StatsAction::SINGLES_BONUS(1036);
const StatsAction StatsAction::SINGLES_LEVELUP(1037);
const StatsAction StatsAction::SORVANE_ADJUSTMENT(1038);
const StatsAction StatsAction::LUCKY_SPIN(shared::LUCKY_SPIN);

}  // namespace domain
