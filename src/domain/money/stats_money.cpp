/*
 * Does the arithmetic, the message format and the booking of money. The arithmetic widens to 64
 * bits and ends in `set`, which limits the result to 32. Collectable money is booked by `collect`
 * or `collectLocked`; both pass `mark` first, which lets only one such call through. `unlock` is
 * valid only after that.
 */
#include "domain/money/stats_money.h"

#include <cmath>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "qorbin/log/utils.h"

namespace domain {

MoneyInventory StatsMoney::getInventory() const {
  if (cashAndCoins()) throw MorveskError("no coins nor cash");
  // An amount of 0 counts as coins, so `get` returns 0 for it where `objects` throws.
  return hasCash() ? MoneyInventory::CASH : MoneyInventory::COINS;
}

std::int32_t StatsMoney::objects() const {
  if (nil() || cashAndCoins()) throw MorveskError(text());
  return get();
}

StatsMoney& StatsMoney::multiplyNumber(double by) {
  auto share = [by](std::int32_t amount) {
    double product = amount * by;
    // NaN, such as 0 times infinity, becomes 0. The bounds keep the cast defined and still lie
    // outside 32 bits, so `set` does the final limiting.
    return std::isnan(product) ? 0 : static_cast<std::int64_t>(std::clamp(product, -4e9, 4e9));
  };
  return set(share(cash), share(coins));
}

StatsMoney& StatsMoney::divide(int by) {
  if (by == 0) return clear();
  return set(std::int64_t{cash} / by, std::int64_t{coins} / by);
}

StatsMoney& StatsMoney::convertToCash(int offset) {
  if (!hasCoin()) return *this;
  std::int64_t favour = coins > 0 ? 1 : -1;
  // 45 coins give 1 + 45 / 20 = 3 cash, and -45 coins give -3. An offset of 19 rounds up: 1 + 64 /
  // 20 = 4.
  return set(cash + favour + (coins + favour * offset) / CASH_TO_COINS, 0);
}

void StatsMoney::fields(Fields& f) {
  std::int32_t id = action ? action->persistenceId() : 0;
  f.int32("action", id);
  // An action that is not sent is written as 0, and so it is read back as null.
  if (f.reading()) action = StatsAction::resolve(id);
  f.int32("cash", cash);
  f.int32("coins", coins);
}

std::string StatsMoney::text() const {
  std::string text = "<";
  if (action) text += "a" + std::to_string(action->id) + ",";
  if (hasCoin()) text += std::to_string(coins) + "c";
  if (cashAndCoins()) text += ",";
  if (hasCash()) text += std::to_string(cash) + "$";
  return text + (nil() ? "0>" : ">");
}

Ref<CollectableMoney> CollectableMoney::clone(bool cash, bool coins) const {
  return make<CollectableMoney>(cash ? money_.cash : 0, coins ? money_.coins : 0, money_.action);
}

void CollectableMoney::mark(const char* line) {
  if (collected_) throw MorveskError("collected twice: " + money_.text());
  if (!MorveskContext::ME->hudServices()) throw MorveskError("nobody can book " + money_.text());
  // This is set before the booking, so money whose booking throws cannot be collected again.
  collected_ = true;
  if (!money_.action) Utils::log("NULL MONEY " + money_.text());
  Utils::log(line + money_.text());
}

void CollectableMoney::collect() {
  mark("FLUSHED ");
  hud()->addMoneyAndUpdate(money_.action, money_);
}

void CollectableMoney::collectLocked() {
  mark("FLUSHED:LOCKED ");
  hud()->addLockedMoney(money_.action, money_);
}

void CollectableMoney::unlock() {
  if (!collected_) throw MorveskError("not collected: " + money_.text());
  hud()->update();
}

std::string CollectableMoney::toString() const {
  return "CollectableMoney[" + logText(collected_) + "," + money_.text() + "]";
}

}  // namespace domain
