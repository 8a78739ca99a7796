#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <string>

#include "domain/money/stats_action.h"
#include "engine/data/dto.h"

namespace domain {

enum class MoneyInventory { CASH, COINS };

/// An amount of cash and coins, with the action that it is booked for. Income is positive, spending negative.
///
/// Sums are computed with 64 bits. The result is limited to the 32 bits that a message can hold.
class StatsMoney : public RequestReplyDto {
 public:
  static constexpr int CASH_TO_COINS = 20;  ///< coins for one unit of cash, the game's second currency

  StatsMoney() = default;
  StatsMoney(std::int64_t cash, std::int64_t coins, const StatsAction* action = nullptr)
      : action(action), cash(clamped(cash)), coins(clamped(coins)) {}
  static StatsMoney makeCoins(std::int64_t coins, const StatsAction* action = nullptr) {
    return {0, coins, action};
  }
  static StatsMoney makeCash(std::int64_t cash, const StatsAction* action = nullptr) {
    return {cash, 0, action};
  }

  const StatsAction* action = nullptr;
  std::int32_t cash = 0;
  std::int32_t coins = 0;

  bool nil() const { return !hasCash() && !hasCoin(); }
  bool empty() const { return nil(); }
  bool hasCash() const { return cash != 0; }
  bool hasCoin() const { return coins != 0; }
  bool cashOnly() const { return hasCash() && !hasCoin(); }
  bool coinsOnly() const { return hasCoin() && !hasCash(); }
  bool cashAndCoins() const { return hasCash() && hasCoin(); }
  bool equals(const StatsMoney& other) const {
    return action == other.action && cash == other.cash && coins == other.coins;
  }

  /// `CASH` or `COINS`, whichever this money is. Throws when it is both.
  MoneyInventory getInventory() const;
  std::int32_t get(MoneyInventory kind) const { return kind == MoneyInventory::CASH ? cash : coins; }
  std::int32_t get() const { return get(getInventory()); }
  /// The amount of cash or of coins, whichever is not 0. Throws when both are 0 or neither is.
  std::int32_t objects() const;
  StatsMoney filterCoins() const { return {0, coins, action}; }
  StatsMoney filterCash() const { return {cash, 0, action}; }
  StatsMoney filter(MoneyInventory kind) const {
    return kind == MoneyInventory::CASH ? filterCash() : filterCoins();
  }
  StatsMoney clone() const { return *this; }
  std::int64_t coinsEquivalent() const { return coins + std::int64_t{cash} * CASH_TO_COINS; }
  /// The value of the cash and the coins together, in whole units of cash.
  std::int64_t cashEquivalent() const { return coinsEquivalent() / CASH_TO_COINS; }

  // The following functions, such as `add`, change the object itself and return it. To keep the old amount,
  // change a `clone()`.
  StatsMoney& setAction(const StatsAction* newAction) {
    action = newAction;
    return *this;
  }
  StatsMoney& clear() { return set(0, 0); }
  StatsMoney& add(const StatsMoney& other) {
    return set(std::int64_t{cash} + other.cash, std::int64_t{coins} + other.coins);
  }
  StatsMoney& multiply(int by) { return set(std::int64_t{cash} * by, std::int64_t{coins} * by); }
  StatsMoney& multiplyNumber(double by);  ///< cut toward zero
  StatsMoney& divide(int by);             ///< the result is cut toward zero; dividing by 0 gives 0
  /// Converts the coins to cash: 1 cash for every full 20 coins, plus 1 cash as a bonus. So 19 coins become 1
  /// cash, and 20 coins become 2.
  StatsMoney& convertToCash(int offset = 0);

  void fields(Fields& f) override;
  /// "<a1004,100c,5$>"
  std::string toString() override { return text(); }
  std::string text() const;

 private:
  static std::int32_t clamped(std::int64_t amount) {
    using Limits = std::numeric_limits<std::int32_t>;
    return static_cast<std::int32_t>(
        std::min<std::int64_t>(std::max<std::int64_t>(amount, Limits::min()), Limits::max()));
  }
  StatsMoney& set(std::int64_t newCash, std::int64_t newCoins) {
    cash = clamped(newCash);
    coins = clamped(newCoins);
    return *this;
  }
};
using FrozenStatsMoney = const StatsMoney;

/// Money that the player can collect once.
class CollectableMoney : public Object {
 public:
  explicit CollectableMoney(StatsMoney money) : money_(std::move(money)) {}
  CollectableMoney(std::int64_t cash, std::int64_t coins = 0, const StatsAction* action = nullptr)
      : money_(cash, coins, action) {}

  const StatsMoney& money() const { return money_; }
  bool collected() const { return collected_; }
  /// A copy with only the cash or the coins, which can be collected by itself.
  Ref<CollectableMoney> clone(bool cash, bool coins) const;

  /// Adds the money to the player's balance, and shows the new balance.
  void collect();
  /// Books the money, but the counters do not show it until `HudServices::unlock`.
  void collectLocked();
  /// Redraws the counters. Money that is locked stays hidden until `HudServices::unlock`. Throws when this
  /// money has not been booked.
  void unlock();

  std::string toString() const;

 private:
  void mark(const char* line);

  StatsMoney money_;
  bool collected_ = false;
};

}  // namespace domain
