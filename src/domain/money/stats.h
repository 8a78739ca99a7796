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

/// The player's counters, in the order in which they were first set.
class StatsHash : public RequestReplyDto {
 public:
  int get(const HashInventory& counter) const { return table.get(counter.id); }
  void set(const HashInventory& counter, int value) { table.put(counter.id, value); }
  bool nil() const { return table.empty(); }

  void fields(Fields& f) override;
  std::string toString() override;

  Hashtable<std::int32_t, std::int32_t> table;
};

/// The player's flags; in a change also those that it turns off.
class StatsFlags : public RequestReplyDto {
 public:
  bool contains(const FlagInventory& flag) const { return produces.contains(flag.id); }
  /// Whether it was off.
  bool produce(std::int32_t id);
  void consume(std::int32_t id);
  void remove(const std::vector<std::int32_t>& ids);
  /// Adds what the other has turned on, and what it has turned off.
  void merge(const StatsFlags& other);
  /// Those that are on and of that class.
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

/// The player's record, and in the same form a change of it. Parts that are not there are empty.
class Stats : public RequestReplyDto, public Validatable {
 public:
  Stats() = default;
  explicit Stats(const StatsMoney& money) : money_(make<StatsMoney>(money)) {}

  // Reading makes the part that is asked for.
  StatsMoney& money();
  StatsHash& hash();
  StatsFlags& flags();
  bool containsMoney() const { return money_ != nullptr; }
  bool containsFlags() const { return flags_ != nullptr; }
  /// Whether the server sent all three parts.
  bool validate() const override { return money_ && hash_ && flags_; }

  /// Turns on what is on in the other.
  void mergeFlags(const StatsFlags& other);
  /// Makes a change to this record, perhaps without its money.
  void apply(const Stats& change, bool withMoney = true);

  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Ref<StatsMoney> money_;
  Ref<StatsHash> hash_;
  Ref<StatsFlags> flags_;
};

/// The balance as the program has it, for the server to compare.
class StatsConference : public RequestDto {
 public:
  StatsConference();
  void fields(Fields& f) override { f.object("money", money); }

  Ref<StatsMoney> money;
};

/// One batch of changes. The next one leaves when this one has arrived.
class StatsUpdate : public RequestDto, public Resendable, public ChangesMoney {
 public:
  explicit StatsUpdate(LinkedList<Ref<Stats>> diffs = {});
  /// Raised with each update that leaves.
  static Event<StatsUpdate&>& STATS_UPDATE_DISPATCHED();

  LinkedList<Ref<Stats>> statsDiffs;  ///< the oldest first
  /// Sent again, an update keeps its number.
  std::int32_t remoteCount() const { return remoteCount_; }
  /// Whether the server may have it.
  bool left() const { return left_; }
  /// What the batch changes in all, in coins.
  std::int64_t getNetEquivalentCoins() const;

  void answered() override;
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  std::int32_t remoteCount_;
  Ref<StatsConference> conference_;
  bool left_ = false;
};

/// The server has counted an update.
class StatsUpdateReply : public ReplyDto {
 public:
  void execute();
};

/// Money by action since the last keep-alive, which carries it.
class StatsDiffsByActions : public RequestDto {
 public:
  static inline One<StatsDiffsByActions> ME;
  StatsDiffsByActions();
  ~StatsDiffsByActions() override;

  void addMoney(const StatsMoney& money);
  /// Writing empties it.
  void fields(Fields& f) override;
  std::string toString() override;

 private:
  Hashtable<const StatsAction*, StatsMoney> hash_;
};

/// Money that the server gives back.
class Rollback : public ReplyDto {
 public:
  Ref<StatsMoney> money;

  void fields(Fields& f) override { f.object("money", money); }
};

/// A welcome bonus, which this game only receives.
class WelcomeBonus : public ReplyDto {
 public:
  Ref<Stats> stats;

  void fields(Fields& f) override { f.object("stats", stats); }
};

/// What happened in this session, for error reports.
class MorveskStats : public Object {
 public:
  static inline One<MorveskStats> ME;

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
