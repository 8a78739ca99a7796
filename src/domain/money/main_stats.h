#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "domain/flags/inventories.h"
#include "domain/money/stats.h"
#include "domain/money/updates_under_way.h"
#include "qorbin/collections/linked_list.h"
#include "qorbin/events/gates.h"
#include "qorbin/statics.h"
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
  static inline Singleton<MainStats> ME;
  using Batch = LinkedList<Ref<Stats>>;
  using Update = Callback<Batch&>;

  /// how long changes are collected before they are sent together
  static constexpr int INTERVAL = Statics::SECOND / 10;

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
  /// The balance that the server will have when it has received all updates. Prices from `reserve` are not
  /// taken off yet, because the server is told about them later.
  StatsMoney told() const;

  // Numbers that the server stores for the player, such as his level. Before they have arrived, `getOrZero`,
  // `xp()` and `level()` return 0, and the other functions throw.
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

  // Flags, which are on or off. `produce…` switches a flag on, and `consume…` switches it off. They return
  // false when the flag has not changed.
  bool containsFlag(const FlagInventory& flag) const;
  bool containsFlagOrFalse(const FlagInventory& flag) const;
  bool produceFlag(const FlagInventory& flag);
  bool produceFlagOrIgnore(const FlagInventory& flag);
  void produceFlagSafe(const FlagInventory& flag);  ///< switches on a flag that must be off; otherwise throws
  bool consumeFlag(const FlagInventory& flag);
  bool consumeFlagOrIgnore(const FlagInventory& flag);
  template <class T>
  std::vector<const T*> filterFlags() const {
    return record().flags().filter<T>();
  }

  // Corrections of the player's money and flags that come from the server. They are not sent back to it.
  void resetMoney(const StatsMoney& money);
  void resetWelcome();  ///< sets the coins to 0
  /// Switches the given flags on. In spite of the function's name, the others stay as they are.
  void resetFlags(const StatsFlags& flags);
  void removeFlags(const std::vector<std::int32_t>& ids);

  // Sending.
  void dispatchUpdate(bool immediately = false);
  /// Called for every message from the login server. Sends the changes that were booked since the last
  /// update.
  void dispatched();
  /// Calls the waiter when the server has confirmed everything that has been booked until now.
  void whenDelivered(Callback<> waiter);
  /// Returns all balances that the server may have while updates are unanswered, the oldest first. After a
  /// crash, payments compare them with the server's balance, to see whether a purchase was lost.
  std::vector<StatsMoney> underway() const;
  /// The updates that lead from each balance of `underway` to the next.
  std::vector<Batch> unconfirmed() const;
  /// Whether a round may start. False while the server has left a balance update unanswered for too long.
  bool testFreeForDispatch();
  bool mask() const { return mask_; }

  /// Gives the player experience for spent money. Null in a program where spending gives no experience.
  std::unique_ptr<XpListener> xpListener;

  // These functions remember which balance updates the server has not answered yet. Only `StatsUpdate` calls
  // them.
  void sent(StatsUpdate& update) { underWay_.sent(update); }
  void answered(StatsUpdate& update) { underWay_.answered(update); }
  /// The server has refused the update because the session has ended.
  void refused(StatsUpdate& update);
  /// Books the money that was refused in the last session, and `more` of it.
  void bookRefused(const std::vector<StatsMoney>& more = {});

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
  // The following members hold changes of the player's money, counters and flags that the server may not have
  // yet.

  /// Prices that are taken off the balance here, but are not sent to the server yet. Each is sent when the
  /// server has stored what the player bought, so that a lost purchase costs him nothing.
  std::vector<Ref<Stats>> reserved_;
  Batch pending_;  ///< changes that wait to be sent to the server, the oldest first
  /// What the server has refused to book, because the session had ended. It is booked again in the next one.
  std::vector<StatsMoney> refused_;
  UpdatesUnderWay underWay_;
  bool reserving_ = false;  ///< true while `add` books a price that must not be sent to the server yet
  Ref<UTimer> dispatcher_;
  int dispatching_ = 0;  ///< 1 from sending an update until the next message from the login server, else 0
  std::optional<Clock> blocking_;  ///< how long the unanswered balance update has been on its way
  bool mask_ = false;
  int maskCount_ = 0;
  Timestamp firstDispatchTime_;
};
using VarloMainStats = MainStats;

/// Handles the record of money, counters and flags that the server sends to the app with many rooms.
class StatsCommand : public Object {
 public:
  static inline Singleton<StatsCommand> ME;

  void execute(const Ref<Stats>& record);
  bool everExecuted = false;

 private:
  void update(MainStats::Batch& batch);
};

}  // namespace domain
