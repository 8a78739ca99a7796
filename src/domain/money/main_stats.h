#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "domain/flags/inventories.h"
#include "domain/money/stats.h"
#include "domain/money/updates_under_way.h"
#include "qorbin/collections/linked_list.h"
#include "qorbin/events/gates.h"
#include "qorbin/time/timestamp.h"
#include "qorbin/time/utimer.h"

namespace domain {

class XpListener;

/// The player's money, counters and flags. A change counts here at once, so no screen waits for the server.
/// Changes are collected for a tenth of a second and then sent together in one update. The next update waits
/// until the server has answered this one.
///
/// The balance changes only in this class. The server is told exactly what has changed: when the balance
/// reaches the end of its range, only the part that fitted is sent.
class MainStats : public Object {
 public:
  static inline One<MainStats> ME;
  using Batch = LinkedList<Ref<Stats>>;
  using Update = Callback<Batch&>;

  /// how many milliseconds changes are collected before they are sent together
  static constexpr int INTERVAL = 100;

  MainStats();
  ~MainStats() override;

  /// Takes over the money, counters and flags that the server has sent. Then adds the changes that the server
  /// does not know yet.
  void reset(Ref<Stats> stats, Update update);
  /// Call this before another player's record arrives. It drops the changes that the server has not
  /// confirmed, because they would count for the new player. It also drops the waiters of `whenDelivered`.
  void disown();
  /// Calls the waiter when the player's record has arrived from the server, or now if it is there.
  void acquire(Callback<> waiter);
  bool ready() const;

  std::int32_t cash() const;
  std::int32_t coins() const;
  /// What the balance would be after a change. If `tryCoins(-price) < 0`, the price cannot be paid.
  std::int64_t tryCash(std::int64_t change) const { return cash() + change; }
  std::int64_t tryCoins(std::int64_t change) const { return coins() + change; }
  std::int32_t actualCash() const { return cash(); }

  /// Books money. `action` is the reason for the change; without it, the reason that is stored in `money`
  /// counts.
  virtual void add(const StatsMoney& money, const StatsAction* action = nullptr, int multiply = 1,
                   bool immediately = false, bool processXp = true);
  /// Spends money for something that is sent to the server in another message. The price counts here at once,
  /// but is sent only after the returned callback has been called. Call it when the server has confirmed the
  /// other message. If the program ends before, the player has paid nothing.
  Callback<> reserve(const StatsMoney& price);
  /// The balance that the server will have when all booked changes have arrived. Prices that `reserve` still
  /// holds back are not taken off it.
  StatsMoney told() const;

  // Counters. Before the player's record has arrived, these functions throw, but `getOrZero`, `xp()` and
  // `level()` return 0.
  int get(const HashInventory& counter) const;
  int getOrZero(const HashInventory& counter) const;
  void set(const HashInventory& counter, int value);
  int sum(const HashInventory& counter, int amount);
  int increment(const HashInventory& counter) { return sum(counter, 1); }
  int decrement(const HashInventory& counter) { return sum(counter, -1); }
  int xp() const { return getOrZero(HashInventory::XP); }
  void xp(int value);
  int level() const { return getOrZero(HashInventory::LEVEL); }
  void level(int value) { set(HashInventory::LEVEL, value); }

  // Flags. `produce…` and `consume…` return whether the flag has changed.
  bool containsFlag(const FlagInventory& flag) const;
  bool containsFlagOrFalse(const FlagInventory& flag) const;
  bool produceFlag(const FlagInventory& flag);
  bool produceFlagOrIgnore(const FlagInventory& flag);
  void produceFlagSafe(const FlagInventory& flag);  ///< switches a flag on; throws when it was on already
  bool consumeFlag(const FlagInventory& flag);
  bool consumeFlagOrIgnore(const FlagInventory& flag);
  template <class T>
  std::vector<const T*> filterFlags() const {
    return record().flags().filter<T>();
  }

  // Corrections from the server. They change the player's record, but are not sent back.
  void resetMoney(const StatsMoney& money);
  void resetWelcome();  ///< sets the coins to 0
  /// Switches the given flags on. In spite of the function's name, the others stay as they are.
  void resetFlags(const StatsFlags& flags);
  void removeFlags(const std::vector<std::int32_t>& ids);

  // Sending.
  void dispatchUpdate(bool immediately = false);
  /// Called when the server has answered the last `StatsUpdate`. Sends the changes that were booked
  /// meanwhile.
  void dispatched();
  /// Calls the waiter when the server has confirmed everything that has been booked until now.
  void whenDelivered(Callback<> waiter);
  /// The balances that the server may have now: first the one without any unconfirmed change, then the one
  /// after each update that it may have received.
  std::vector<StatsMoney> underway() const;
  /// Whether a round may start. False while the server has left a balance update unanswered for too long.
  bool testFreeForDispatch();
  bool mask() const { return mask_; }

  /// Gives the player experience for spent money. Null in a program where spending gives no experience.
  std::unique_ptr<XpListener> xpListener;

  // A `StatsUpdate` calls `sent` when it is made, and `answered` when the server has answered it.
  void sent(StatsUpdate& update) { underWay_.sent(update); }
  void answered(StatsUpdate& update) { underWay_.answered(update); }

  std::string toString() const;

 protected:
  /// Adds the money to the balance. The server is told by how much the balance has really changed: that is
  /// less than `money` when the balance reaches the end of its range.
  void book(const StatsMoney& money);

 private:
  Stats& record() const;
  Stats& lastDiff();
  void dispatch();
  void disarm();

  void tell(const Ref<Stats>& reserved);

  Ref<Stats> stats_;
  Update update_;
  Semaphore semaphore_{"MainStats.STATS"};
  // The following members hold the changes that the server may not have yet.

  /// Prices that `reserve` has taken off the player's balance, but that are not sent to the server yet. Each
  /// is sent when the server has confirmed the message for which the player pays.
  std::vector<Ref<Stats>> reserved_;
  Batch pending_;  ///< changes for the next update, the oldest first
  UpdatesUnderWay underWay_;
  bool reserving_ = false;  ///< `reserve` is booking a price now, so the price goes into `reserved_`
  Ref<UTimer> dispatcher_;
  int dispatching_ = 0;  ///< number of unanswered balance updates; until it is 0, no other one is sent
  std::optional<Clock> blocking_;  ///< how long the unanswered balance update has been on its way
  bool mask_ = false;
  int maskCount_ = 0;
  Timestamp firstDispatchTime_;
};
using VarloMainStats = MainStats;

/// Handles the record of money, counters and flags that the server sends to the app with many rooms.
class StatsCommand : public Object {
 public:
  static inline One<StatsCommand> ME;

  void execute(const Ref<Stats>& record);
  bool everExecuted = false;

 private:
  void update(MainStats::Batch& batch);
};

}  // namespace domain
