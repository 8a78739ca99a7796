#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "domain/flags/inventories.h"
#include "domain/money/stats.h"
#include "qorbin/collections/linked_list.h"
#include "qorbin/events/gates.h"
#include "qorbin/time/timestamp.h"
#include "qorbin/time/utimer.h"

namespace domain {

class XpListener;

/// The player's money, counters and flags. Every change counts here at once, so that no screen waits for the
/// server; a tenth of a second later all changes of that moment leave together, one batch at a time.
///
/// This is the only place where a balance changes. What is booked is what the server is told, to the coin: a
/// balance that stops at the end of its range books no more than it took.
class MainStats : public Object {
 public:
  static inline One<MainStats> ME;
  using Batch = LinkedList<Ref<Stats>>;
  using Update = Callback<Batch&>;

  static constexpr int INTERVAL = 100;  ///< ms from the first change to the sending of its batch

  MainStats();
  ~MainStats() override;

  /// The server's record arrives. What it cannot know yet is added to it.
  void reset(Ref<Stats> stats, Update update);
  /// Another player's record is about to come: nothing that is booked by now may count for him, and who waits for
  /// its delivery is not told.
  void disown();
  /// Runs once the first record is here.
  void acquire(Callback<> waiter);
  bool ready() const;

  std::int32_t cash() const;
  std::int32_t coins() const;
  /// The balance after a change: `tryCoins(-price) < 0` cannot be paid.
  std::int64_t tryCash(std::int64_t change) const { return cash() + change; }
  std::int64_t tryCoins(std::int64_t change) const { return coins() + change; }
  std::int32_t actualCash() const { return cash(); }

  /// Books money. The given action replaces the money's own.
  virtual void add(const StatsMoney& money, const StatsAction* action = nullptr, int multiply = 1,
                   bool immediately = false, bool processXp = true);
  /// Spends the price of something of which the server hears by another message. Here it counts at once. The server
  /// is told when the callback runs, which must be after it has what was bought: a program that is killed in between
  /// has paid nothing.
  Callback<> reserve(const StatsMoney& price);
  /// The balance that the server will have once it has heard of all bookings but the reserved ones.
  StatsMoney told() const;

  // Counters. Without a record, those that do not say so throw.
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

  // Flags. Producing and consuming answer whether something changed.
  bool containsFlag(const FlagInventory& flag) const;
  bool containsFlagOrFalse(const FlagInventory& flag) const;
  bool produceFlag(const FlagInventory& flag);
  bool produceFlagOrIgnore(const FlagInventory& flag);
  void produceFlagSafe(const FlagInventory& flag);  ///< throws when it was on
  bool consumeFlag(const FlagInventory& flag);
  bool consumeFlagOrIgnore(const FlagInventory& flag);
  template <class T>
  std::vector<const T*> filterFlags() const {
    return record().flags().filter<T>();
  }

  // Corrections from the server, which it need not be told.
  void resetMoney(const StatsMoney& money);
  void resetWelcome();
  void resetFlags(const StatsFlags& flags);
  void removeFlags(const std::vector<std::int32_t>& ids);

  // The way to the server.
  void dispatchUpdate(bool immediately = false);
  /// The batch on its way has been answered.
  void dispatched();
  /// Runs once the server has answered for all that is booked by now, if the program lives that long.
  void whenDelivered(Callback<> waiter);
  /// The balances that the server may have just now: first without all that is on its way or still waits,
  /// then with one batch more after the other.
  std::vector<StatsMoney> underway() const;
  /// Whether a round may start: not while a batch has been on its way for too long.
  bool testFreeForDispatch();
  bool mask() const { return mask_; }

  /// What spending gives; null turns experience off.
  std::unique_ptr<XpListener> xpListener;

  // An update tells when it is made and when its answer has come.
  void sent(StatsUpdate& update);
  void answered(StatsUpdate& update);

  std::string toString() const;

 protected:
  /// Changes the balance and notes for the server what it took.
  void book(const StatsMoney& money);

 private:
  Stats& record() const;
  Stats& lastDiff();
  /// Whether the server had counted the update when it wrote the record.
  bool holds(Stats& record, const StatsUpdate& sent) const;
  void dispatch();
  void disarm();

  void tell(const Ref<Stats>& reserved);

  Ref<Stats> stats_;
  Update update_;
  Semaphore semaphore_{"MainStats.STATS"};
  Batch pending_;                              ///< changes that have not left, the oldest first
  std::vector<Ref<Stats>> reserved_;           ///< changes that must not leave yet
  bool reserving_ = false;                     ///< the next booking is one of them
  std::vector<Weak<StatsUpdate>> unanswered_;  ///< updates that have left and are not answered
  Ref<UTimer> dispatcher_;
  struct Waiter {
    Callback<> call;
    int updates;
  };
  std::vector<Waiter> waiters_;  ///< each for so many updates of this run to be answered
  int sent_ = 0;
  int answered_ = 0;
  int dispatching_ = 0;            ///< batches handed over that hold back the next one
  std::optional<Clock> blocking_;  ///< since the last of them was handed over
  bool mask_ = false;
  int maskCount_ = 0;
  Timestamp firstDispatchTime_;
};
using VarloMainStats = MainStats;

/// Installs the server's record and sends the changes as the app with many rooms does.
class StatsCommand : public Object {
 public:
  static inline One<StatsCommand> ME;

  void execute(const Ref<Stats>& record);
  bool everExecuted = false;

 private:
  void update(MainStats::Batch& batch);
};

}  // namespace domain
