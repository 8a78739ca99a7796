/*
 * Keeps the player's record, changes it at once and passes the changes on in batches. `add` goes
 * through `book`, which alters the balance and queues what really changed in `pending_`, or in
 * `reserved_` for a price that must wait. `dispatchUpdate` starts a timer or sends now, and
 * `dispatch` hands the whole queue to `update_`, one batch at a time. `dispatched` frees the way
 * for the next. Until `reset` has supplied the record and `update_`, money is only queued and
 * `record` throws.
 */
#include "domain/money/main_stats.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/money/xp_listener.h"
#include "domain/navigation/navigation_services.h"
#include "engine/context.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"

namespace domain {

namespace {

void syncing(bool on) {
  if (auto* navigator = MorveskContext::ME->navigator()) navigator->syncing(on);
}

}  // namespace

MainStats::MainStats() : xpListener(std::make_unique<XpListener>()) {}
MainStats::~MainStats() {
  if (dispatcher_) dispatcher_->dispose();
}

void MainStats::reset(Ref<Stats> stats, Update update) {
  // `underway` reads the old record, so this must run before `stats_` is replaced. Its first entry
  // is the balance without the unconfirmed changes.
  underWay_.addMissing(*stats, ready() ? std::optional(underway().front()) : std::nullopt);
  for (const auto& change : pending_) stats->apply(*change);
  for (const auto& change : reserved_) stats->apply(*change);
  stats_ = std::move(stats);
  update_ = std::move(update);
  bookRefused();
  // Release the waiters last, so that they find a record that already holds the open changes.
  semaphore_.tryRelease();
}

void MainStats::refused(StatsUpdate& update) {
  std::vector<StatsMoney> money;
  for (const auto& change : update.statsDiffs) {
    if (change->containsMoney()) money.push_back(change->money());
  }
  GameServices::ME->selectRefused(money);
  refused_.insert(refused_.end(), money.begin(), money.end());
  // Otherwise the amounts wait for the next `reset`. Here the update is first taken out of the
  // balance, because `bookRefused` books it again: 80 coins after a refused -20 become 100, then
  // 80 with -20 in `pending_`.
  if (!RemoteContext::ME->answersFormerSession) return;
  // the present session's record has counted the update already
  stats_->money().add(UpdatesUnderWay::moneyOf(update.statsDiffs).multiply(-1));
  bookRefused();
}

/// Books what the server has refused in the last session. Unless the player has spent his money on another
/// device meanwhile: then it stays undone.
void MainStats::bookRefused(const std::vector<StatsMoney>& more) {
  // `refused_` is emptied first, so the list is tried once, even if the check below gives up. With
  // 50 coins and refused amounts of -80 and +20 the sum is -10, and neither is booked.
  auto refused = std::exchange(refused_, {});
  refused.insert(refused.end(), more.begin(), more.end());
  StatsMoney left = stats_->money();
  for (const auto& money : refused) left.add(money);
  if (left.cash < 0 || left.coins < 0) return;
  // Book the prizes first, because he may need them for the prices.
  std::ranges::stable_partition(refused, [](const StatsMoney& money) { return money.coinsEquivalent() > 0; });
  for (const auto& money : refused) {
    book(money);
    if (xpListener && money.coinsEquivalent() < 0) guarded([&] { xpListener->addXp(money); });
  }
}

void MainStats::disown() {
  underWay_.disown();
  refused_.clear();
  pending_.clear();
  reserved_.clear();
}

std::vector<MainStats::Batch> MainStats::unconfirmed() const {
  auto updates = underWay_.changes();
  if (!pending_.empty()) updates.push_back(pending_);
  return updates;
}

std::vector<StatsMoney> MainStats::underway() const {
  // Start from the balance that the server will have in the end, take all open updates off, then
  // add them one by one. With 100 told and updates of -20 and +5, the result is 115, 95, 100.
  std::vector<StatsMoney> changes, balances{told()};
  for (const auto& update : unconfirmed()) changes.push_back(UpdatesUnderWay::moneyOf(update));
  for (auto change : changes) balances[0].add(change.multiply(-1));
  for (const auto& change : changes) balances.push_back(balances.back().clone().add(change));
  return balances;
}

void MainStats::whenDelivered(Callback<> waiter) {
  // Call `waiter` when the server has received all changes, also those that will be sent with the next
  // update.
  underWay_.whenAnswered(std::move(waiter), !pending_.empty());
}

void MainStats::acquire(Callback<> waiter) {
  if (waiter) semaphore_.acquire(Semaphore::Waiter(waiter.owner(), [waiter] { waiter(); }));
}

bool MainStats::ready() const { return stats_ && stats_->containsMoney(); }
std::int32_t MainStats::cash() const { return stats_ ? stats_->money().cash : 0; }
std::int32_t MainStats::coins() const { return stats_ ? stats_->money().coins : 0; }

Stats& MainStats::record() const {
  if (!stats_) throw MorveskError("MainStats not ready. use semaphore");
  return *stats_;
}

void MainStats::add(const StatsMoney& money, const StatsAction* action, int multiply, bool immediately,
                    bool processXp) {
  if (money.nil()) return;
  StatsMoney booked = money;
  if (action) booked.action = action;
  book(booked.multiply(multiply));
  // Update the player's experience and the tournaments. If one of them throws an error, the server must still
  // be told about the money.
  guarded([&] {
    if (booked.coinsEquivalent() < 0 && processXp && xpListener) xpListener->addXp(booked);
  });
  guarded([&] { GameServices::ME->moneyBooked(booked); });
  dispatchUpdate(immediately);
}

void MainStats::book(const StatsMoney& money) {
  StatsMoney taken = money;
  if (stats_) {
    // The balance may stop at the end of its range, so compare it before and after. At 2147483600
    // coins, adding 100 stops at 2147483647, and only 47 is queued. Subtracting in 64 bits cannot
    // overflow.
    StatsMoney before = stats_->money();
    auto& after = stats_->money().add(money);
    taken = {std::int64_t{after.cash} - before.cash, std::int64_t{after.coins} - before.coins, money.action};
  } else {
    Utils::log("stats:null");
    Utils::logError(MorveskError("something is null"), false);
  }
  // Clear the mark at once, so that a booking made by a listener during this one goes to
  // `pending_` and not to the reserved prices.
  bool reserved = std::exchange(reserving_, false);
  if (taken.nil()) return;
  if (reserved) {
    reserved_.push_back(make<Stats>(taken));
  } else {
    pending_.push(make<Stats>(taken));
  }
  if (taken.cash < 0 || taken.coins < 0) {
    guarded([] {
      if (hud()) hud()->notifySpent();
    });
  }
}

Callback<> MainStats::reserve(const StatsMoney& price) {
  // `add` returns nothing, so the length of `reserved_` shows whether a price was booked. A price
  // of zero leaves it unchanged, and the caller gets an empty callback.
  auto before = reserved_.size();
  reserving_ = true;
  add(price);
  // `add` skips `book` for zero money, so the mark has to be cleared here too.
  reserving_ = false;
  if (reserved_.size() == before) return {};
  return {this, [this, change = reserved_.back()] { tell(change); }};
}

void MainStats::tell(const Ref<Stats>& reserved) {
  // A second call, or one after `disown`, finds nothing to erase, so the price is queued only
  // once.
  if (std::erase(reserved_, reserved) == 0) return;
  pending_.push(reserved);
  dispatchUpdate(true);
}

StatsMoney MainStats::told() const {
  StatsMoney balance(cash(), coins());
  for (const auto& diff : reserved_) balance.add(diff->money().clone().multiply(-1));
  return balance;
}

Stats& MainStats::lastDiff() {
  if (pending_.empty()) pending_.push(make<Stats>());
  return *pending_.back();
}

int MainStats::get(const HashInventory& counter) const { return record().hash().get(counter); }
int MainStats::getOrZero(const HashInventory& counter) const { return stats_ ? get(counter) : 0; }
void MainStats::set(const HashInventory& counter, int value) {
  record().hash().set(counter, value);
  lastDiff().hash().set(counter, value);
  dispatchUpdate();
}
int MainStats::sum(const HashInventory& counter, int amount) {
  using Limits = std::numeric_limits<std::int32_t>;
  // Add in 64 bits and clamp: 2147483647 plus 1 stays 2147483647.
  auto value = std::int64_t{get(counter)} + amount;
  auto held = static_cast<int>(std::clamp<std::int64_t>(value, Limits::min(), Limits::max()));
  set(counter, held);
  return held;
}
void MainStats::xp(int value) {
  if (value != xp()) set(HashInventory::XP, value);
}

bool MainStats::containsFlag(const FlagInventory& flag) const { return record().flags().contains(flag); }
bool MainStats::containsFlagOrFalse(const FlagInventory& flag) const { return stats_ && containsFlag(flag); }

bool MainStats::produceFlag(const FlagInventory& flag) {
  if (!record().flags().produce(flag.id)) return false;
  flag.notifyProduction();
  lastDiff().flags().produce(flag.id);
  dispatchUpdate();
  return true;
}
bool MainStats::produceFlagOrIgnore(const FlagInventory& flag) { return stats_ && produceFlag(flag); }
void MainStats::produceFlagSafe(const FlagInventory& flag) {
  if (!produceFlag(flag)) throw MorveskError("inv=" + flag.name);
}

bool MainStats::consumeFlag(const FlagInventory& flag) {
  if (!containsFlag(flag)) return false;
  flag.notifyConsumption();
  record().flags().produces.erase(flag.id);
  lastDiff().flags().consume(flag.id);
  dispatchUpdate();
  return true;
}
bool MainStats::consumeFlagOrIgnore(const FlagInventory& flag) { return stats_ && consumeFlag(flag); }

void MainStats::resetMoney(const StatsMoney& money) {
  record().money().cash = money.cash;
  record().money().coins = money.coins;
}
void MainStats::resetWelcome() { record().money().coins = 0; }
void MainStats::resetFlags(const StatsFlags& flags) { record().mergeFlags(flags); }
void MainStats::removeFlags(const std::vector<std::int32_t>& ids) { record().flags().remove(ids); }

void MainStats::dispatchUpdate(bool immediately) {
  if (immediately) {
    disarm();
    dispatch();
  } else if (!dispatcher_) {
    // A running timer is not restarted, so steady changes cannot put off the sending. Changes
    // after 0, 40 and 90 ms leave together after 100 ms.
    dispatcher_ = UTimer::timeout("MainStats", {this, &MainStats::dispatch}, INTERVAL);
  }
}

void MainStats::disarm() {
  if (dispatcher_) dispatcher_->dispose();
  dispatcher_ = nullptr;
}

void MainStats::dispatch() {
  // After an update, wait for the next message from the login server. `dispatched` then sends the next
  // update.
  if (dispatching_ > 0) return;
  disarm();
  if (!update_ || pending_.empty()) return;
  // Count the update before calling `update_`, so that a booking made during the call cannot start
  // a second one.
  ++dispatching_;
  blocking_.emplace();
  auto batch = std::exchange(pending_, {});
  // `update_` may move the batch away, so keep a copy for a failure.
  auto changes = batch;
  int updates = underWay_.count();
  // If the call fails, `takeBack` gets the earlier count, and its answer decides whether the batch
  // returns to the queue. It goes in front, because changes booked during the attempt are newer.
  if (guarded([&] { update_(batch); }) || !underWay_.takeBack(updates)) return;
  // The changes could not be sent. Put them back, so that the next update contains them.
  pending_.insert(pending_.begin(), changes.begin(), changes.end());
  dispatching_ = 0;
  blocking_.reset();
}

void MainStats::dispatched() {
  // Messages also come when no update is open, so the count stops at 0.
  dispatching_ = std::max(dispatching_ - 1, 0);
  blocking_.reset();
  dispatch();
  if (dispatching_ > 0 || !mask_) return;
  Utils::log("BUSYMASK CLEAR");
  mask_ = false;
  syncing(false);
}

bool MainStats::testFreeForDispatch() {
  int allowed = GameServices::ME->minBlockingDispatchTime();
  // A wait of exactly `allowed` still passes. A pass resets the count but leaves the mask, which
  // `dispatched` lifts.
  if (dispatching_ == 0 || !blocking_ || blocking_->millis() <= allowed) {
    maskCount_ = 0;
    return true;
  }
  // Counts refused checks in a row; from the 101st on, each is logged.
  if (++maskCount_ > 100) {
    Utils::log("firstDispatchTime:" + firstDispatchTime_.toString(),
               "blockingTimer:" + numberToText(blocking_->millis()),
               "minBlockingDispatchTime:" + std::to_string(allowed));
    Utils::logError(MorveskError("maskCount>100"));
  }
  if (!mask_) {
    Utils::log("BUSYMASK PUT");
    mask_ = true;
    firstDispatchTime_.reset();
    syncing(true);
  }
  return false;
}

std::string MainStats::toString() const { return "MainStats[" + Utils::toString(stats_) + "]"; }

void StatsCommand::execute(const Ref<Stats>& record) {
  auto& stats = *MainStats::ME;
  // Only the first record is taken over. Later ones are logged, unless `everExecuted` has been set
  // back.
  if (everExecuted) {
    Utils::log("StatsCommand::ALREADY EXECUTED " + record->toString() + " " + std::to_string(stats.cash()) +
               ":" + std::to_string(stats.coins()));
  }
  everExecuted = true;
  stats.reset(record, {this, &StatsCommand::update});
  if (hud()) hud()->update();
}

void StatsCommand::update(MainStats::Batch& batch) {
  // Add up the sums first, because the batch is moved into the update below.
  for (const auto& diff : batch) {
    if (diff->containsMoney()) StatsDiffsByActions::ME->addMoney(diff->money());
  }
  auto update = make<StatsUpdate>(std::move(batch));
  StatsUpdate::STATS_UPDATE_DISPATCHED().dispatch(*update);
  DataSourceDispatcher::ME->sendLogin(update);
}

}  // namespace domain
