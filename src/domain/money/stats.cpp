/*
 * Turns the player's record and its changes into messages and back, and applies changes to a
 * record. A `Stats` holds up to three parts, and one that is absent changes nothing. A
 * `StatsUpdate` fixes its number and the balance when it is made and reports itself to
 * `MainStats`; `answered` and `refused` pass the outcome there, and a `StatsUpdateReply` lets the
 * next update go. Sums for each action are gathered separately and leave with a ping.
 */
#include "domain/money/stats.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "engine/net/pinger.h"
#include "platform/core/clock.h"

namespace domain {

namespace {

/// Reads one part of the player's record: money, counters or flags. An object of another class counts as
/// missing.
template <class T>
void part(Fields& f, const char* name, Ref<T>& value) {
  if (f.reading()) {
    value = f.input().readObject().object<T>();
  } else {
    f.object(name, value);
  }
}

std::string named(const char* sign, const std::set<std::int32_t>& ids) {
  std::string text;
  // The sign stands only before the first name: two flags A and B give "+A,B".
  for (auto id : ids) text += (text.empty() ? sign : ",") + FlagInventory::parse1(id).name;
  return text;
}

/// The next update's number: 1 for the first one in a run of the program, then 2 and so on.
std::int32_t nextCount() {
  static std::int32_t count = 0;
  return ++count;
}

}  // namespace

void StatsHash::fields(Fields& f) {
  f.pairs("table", table, [&](std::int32_t& id, std::int32_t& value) {
    f.int32("", id);
    f.int32("", value);
  });
}
std::string StatsHash::toString() {
  std::string text;
  for (const auto& [id, value] : table) {
    text += (text.empty() ? "" : ",") + HashInventory::parse(id).name + ":" + std::to_string(value);
  }
  return "Hash[" + text + "]";
}

bool StatsFlags::produce(std::int32_t id) {
  // The id leaves the opposite set, as it does in `consume`, so the later of two switches wins: on
  // and then off leaves it only in `consumes`.
  consumes.erase(id);
  return produces.insert(id).second;
}
void StatsFlags::consume(std::int32_t id) {
  consumes.insert(id);
  produces.erase(id);
}
void StatsFlags::remove(const std::vector<std::int32_t>& ids) {
  for (auto id : ids) consume(id);
}
void StatsFlags::merge(const StatsFlags& other) {
  produces.insert(other.produces.begin(), other.produces.end());
  consumes.insert(other.consumes.begin(), other.consumes.end());
}

void StatsFlags::fields(Fields& f) {
  auto id = [&](std::int32_t& id) { f.int32("", id); };
  f.each("produces", produces, id);
  // The program also sends the flags that were switched off. The server sends no such list, so there is none
  // to read.
  if (!f.reading()) f.each("consumes", consumes, id);
}
std::string StatsFlags::toString() { return "Flags[" + named("+", produces) + named("-", consumes) + "]"; }

StatsMoney& Stats::money() {
  // Even reading creates the part, and `containsMoney` is true afterwards. Ask that first where a
  // missing part matters.
  if (!money_) money_ = make<StatsMoney>();
  return *money_;
}
StatsHash& Stats::hash() {
  if (!hash_) hash_ = make<StatsHash>();
  return *hash_;
}
StatsFlags& Stats::flags() {
  if (!flags_) flags_ = make<StatsFlags>();
  return *flags_;
}

void Stats::mergeFlags(const StatsFlags& other) {
  for (auto id : other.produces) flags().produce(id);
}

void Stats::apply(const Stats& change, bool withMoney) {
  // Money is added, but counters are replaced. A record with 100 coins and level 4 becomes 70 and
  // 5 after a change of -30 and level 5. Applying it twice would take the money twice.
  if (change.money_ && withMoney) money().add(*change.money_);
  if (change.hash_) {
    for (const auto& [id, value] : change.hash_->table) hash().table.put(id, value);
  }
  if (change.flags_) {
    mergeFlags(*change.flags_);
    // Runs after the merge, so a flag that is in both lists ends up off. The record's own
    // `consumes` is not filled here.
    for (auto id : change.flags_->consumes) flags().produces.erase(id);
  }
}

void Stats::fields(Fields& f) {
  part(f, "money", money_);
  part(f, "hash", hash_);
  part(f, "flags", flags_);
}
std::string Stats::toString() {
  return "Stats[" + (money_ && !money_->nil() ? money_->text() : "") + "," +
         (hash_ && !hash_->nil() ? hash_->toString() : "") + "," +
         (flags_ && !flags_->nil() ? flags_->toString() : "") + "]";
}

StatsConference::StatsConference() {
  auto* stats = MainStats::ME.peek();
  // Bookings change the balance before they are queued, so this balance already includes the
  // update that carries it. Reserved prices are left out.
  money = make<StatsMoney>(stats ? stats->told() : StatsMoney());
}

Event<StatsUpdate&>& StatsUpdate::STATS_UPDATE_DISPATCHED() {
  struct Holder {
    Event<StatsUpdate&> event{"STATS_UPDATE_DISPATCHED"};
  };
  static Singleton<Holder> holder;
  return holder->event;
}

StatsUpdate::StatsUpdate(LinkedList<Ref<Stats>> diffs)
    : statsDiffs(std::move(diffs)), remoteCount_(nextCount()), conference_(make<StatsConference>()) {
  // Done last, when the number and the changes are set, because `sent` receives this object.
  if (auto* stats = MainStats::ME.peek()) stats->sent(*this);
}

std::int64_t StatsUpdate::getNetEquivalentCoins() const {
  return statsDiffs.sum([](const Ref<Stats>& diff) {
    // Asking `containsMoney` first keeps `money()` from adding an empty part to a change of flags
    // or counters.
    return diff && diff->containsMoney() ? diff->money().coinsEquivalent() : 0;
  });
}

void StatsUpdate::answered() {
  if (auto* stats = MainStats::ME.peek()) stats->answered(*this);
}

void StatsUpdate::refused() {
  if (auto* stats = MainStats::ME.peek()) stats->refused(*this);
}

void StatsUpdate::fields(Fields& f) {
  // Once written, the update counts as sent for good; later calls do not clear this.
  left_ = left_ || f.writing();
  f.objects("statsDiffs", statsDiffs);
  f.int32("remoteCount", remoteCount_);
  f.object("conference", conference_);
  bool logActions = PlayerInfo::ME->logActions;
  f.boolean("logActions", logActions);
  std::int32_t roundId = 0;  // number of the round; always 0, because this game does not number its rounds
  f.int32("roundId", roundId);
}
std::string StatsUpdate::toString() {
  return "StatsUpdate[" + std::to_string(remoteCount_) + "," + statsDiffs.toString() + "]";
}

void StatsUpdateReply::execute() {
  if (auto* stats = MainStats::ME.peek()) stats->dispatched();
}

StatsDiffsByActions::StatsDiffsByActions() { Pingo::ME()->pigback({Ref<Dto>(), this}); }
// Takes the object off the pinger, which would otherwise still refer to it after its end.
StatsDiffsByActions::~StatsDiffsByActions() { Pingo::ME()->pigback(nullptr); }

void StatsDiffsByActions::addMoney(const StatsMoney& money) {
  // Money without an action has no sum to go to, so it is not counted.
  if (!money.action || !PlayerInfo::ME->commit()) return;
  // A new action starts with a zero sum, so that the line below can add to it in either case.
  if (!hash_.find(money.action)) hash_.put(money.action, StatsMoney(0, 0, money.action));
  hash_.find(money.action)->add(money);
}

void StatsDiffsByActions::fields(Fields& f) {
  auto* services = MorveskContext::ME->platformServices();
  std::string platform((services ? services->platform() : Platform::Android).id());
  f.text("platform", platform);
  f.pairs("actions", hash_, [&](const StatsAction*& action, StatsMoney& total) {
    std::int32_t id = action->id;
    f.int32("", id);
    auto money = make<StatsMoney>(total);
    f.object("", money);
  });
  if (f.writing()) hash_.clear();
}
std::string StatsDiffsByActions::toString() {
  return "StatsDiffsByActions[" + std::to_string(hash_.size()) + "]";
}

void MorveskStats::notifyNetworkDown() {
  networkDownTimestamp_ = DeviceClock::ME->now();
  ++networkDownCount_;
}

std::string MorveskStats::dump() const {
  std::string text;
  auto item = [&](const char* name, std::int64_t value, std::int64_t above = 0) {
    // A value is shown only above its limit. `welcomes` therefore appears from 2 on, and the limit
    // of -1 lets a network failure show even when 0 time has passed.
    if (value > above) text += std::string(name) + "=" + std::to_string(value) + " ";
  };
  item("downloads", zipFilesDownloaded);
  item("deactivates", deactivates);
  item("reloads", reloads);
  item("networkDownCount", networkDownCount_);
  // Zero means that no failure was noted. Otherwise the time since the latest one is printed, not
  // the moment itself.
  if (networkDownTimestamp_) {
    item("networkDownTimestamp", DeviceClock::ME->now() - networkDownTimestamp_, -1);
  }
  item("errorCount", errorCount);
  item("welcomes", welcomes, 1);
  return text;
}

}  // namespace domain
