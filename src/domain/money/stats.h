#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "domain/flags/inventories.h"
#include "domain/money/stats_money.h"
#include "qorbin/collections/hashtable.h"
#include "qorbin/events/event.h"

namespace domain {

/// The player's counters, such as his level and his experience.
class StatsHash : public RequestReplyDto {
 public:
  int get(const HashInventory& counter) const { return table.get(counter.id); }
  void set(const HashInventory& counter, int value) { table.put(counter.id, value); }
  bool nil() const { return table.empty(); }

  void fields(Fields& f) override;
  std::string toString() override;

  Hashtable<std::int32_t, std::int32_t> table;
};

/// Either all flags of a player that are on, or a change that switches some flags on and others off.
class StatsFlags : public RequestReplyDto {
 public:
  bool contains(const FlagInventory& flag) const { return produces.contains(flag.id); }
  /// Switches a flag on. False when it was on already.
  bool produce(std::int32_t id);
  void consume(std::int32_t id);
  void remove(const std::vector<std::int32_t>& ids);
  /// Adds the changes of another object to this one.
  void merge(const StatsFlags& other);
  /// All flags of the class `T` that are switched on.
  template <std::derived_from<FlagInventory> T>
  std::vector<const T*> filter() const {
    std::vector<const T*> found;
    for (auto id : produces) {
      if (auto* flag = dynamic_cast<const T*>(&FlagInventory::parse1(id))) found.push_back(flag);
    }
    return found;
  }
  bool nil() const { return produces.empty() && consumes.empty(); }

  void fields(Fields& f) override;
  std::string toString() override;

  std::set<std::int32_t> produces;
  std::set<std::int32_t> consumes;
};

/// The player's money, counters and flags, or a change to them.
class Stats : public RequestReplyDto, public Validatable {
 public:
  Stats() = default;
  explicit Stats(const StatsMoney& money) : money_(make<StatsMoney>(money)) {}

  // The player's money, his numbers such as the level (`hash`), and his flags. A missing part is made when it
  // is first used.
  StatsMoney& money();
  StatsHash& hash();
  StatsFlags& flags();
  bool containsMoney() const { return money_ != nullptr; }
  bool containsFlags() const { return flags_ != nullptr; }
  /// Whether the record is complete: it has money, counters and flags.
  bool validate() const override { return money_ && hash_ && flags_; }

  /// Switches on all flags in this record that are on in `other`.
  void mergeFlags(const StatsFlags& other);
  /// Adds the money of `change` to this object, and takes over its counters and flags.
  void apply(const Stats& change, bool withMoney = true);

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Ref<StatsMoney> money_;
  Ref<StatsHash> hash_;
  Ref<StatsFlags> flags_;
};

/// Sends the program's balance, so that the server can compare it with its own.
class StatsConference : public RequestDto {
 public:
  StatsConference();
  void fields(Fields& f) override { f.object("money", money); }

  Ref<StatsMoney> money;
};

/// Sends changes of the player's money, counters and flags to the server. The next update is sent when this
/// one has arrived.
class StatsUpdate : public RequestDto, public Resendable, public ChangesMoney {
 public:
  explicit StatsUpdate(LinkedList<Ref<Stats>> diffs = {});
  /// Dispatched when changes of the player's money, counters or flags are about to be sent to the server.
  /// Used to notice that he has won money and may like to rate the app.
  static Event<StatsUpdate&>& STATS_UPDATE_DISPATCHED();

  LinkedList<Ref<Stats>> statsDiffs;  ///< the changes, in the order of their booking
  /// The update's number. It stays the same when the update is sent again.
  std::int32_t remoteCount() const { return remoteCount_; }
  /// Whether the update has been sent.
  bool left() const { return left_; }
  /// By how much this update changes the balance. Cash is converted to coins.
  std::int64_t getNetEquivalentCoins() const;

  void answered() override;
  void refused() override;
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::int32_t remoteCount_;
  Ref<StatsConference> conference_;
  bool left_ = false;
};

/// Confirms that the server has received changes of the player's money, counters or flags.
class StatsUpdateReply : public ReplyDto {
 public:
  void execute();
};

/// What the player has won and spent since the last ping: one sum for each `StatsAction`. Sent with the next
/// ping.
class StatsDiffsByActions : public RequestDto {
 public:
  static inline Singleton<StatsDiffsByActions> ME;
  StatsDiffsByActions();
  ~StatsDiffsByActions() override;

  void addMoney(const StatsMoney& money);
  /// Writing the message also clears the sums, so that no money is reported twice.
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Hashtable<const StatsAction*, StatsMoney> hash_;
};

/// Money that the player has spent, and now gets back from the server.
class Rollback : public ReplyDto {
 public:
  Ref<StatsMoney> money;

  void fields(Fields& f) override { f.object("money", money); }
};

/// A welcome bonus. This game receives the message but does nothing with it.
class WelcomeBonus : public ReplyDto {
 public:
  Ref<Stats> stats;

  void fields(Fields& f) override { f.object("stats", stats); }
};

/// Counts what happened in this session, for error reports.
class MorveskStats : public Object {
 public:
  static inline Singleton<MorveskStats> ME;

  int zipFilesDownloaded = 0;
  int deactivates = 0;
  int reloads = 0;
  int errorCount = 0;
  int welcomes = 0;

  void notifyNetworkDown();
  std::string dump() const;

 private:
  int networkDownCount_ = 0;
  std::int64_t networkDownTimestamp_ = 0;
};

}  // namespace domain
