#include "domain/money/updates_under_way.h"

namespace domain {

StatsMoney UpdatesUnderWay::moneyOf(const LinkedList<Ref<Stats>>& changes) {
  StatsMoney sum;
  for (const auto& change : changes) {
    if (change->containsMoney()) sum.add(change->money());
  }
  return sum;
}

void UpdatesUnderWay::sent(StatsUpdate& update) {
  updates_.push_back(&update);
  ++sent_;
}

void UpdatesUnderWay::answered(StatsUpdate& update) {
  if (std::erase(updates_, Weak<StatsUpdate>(&update)) == 0) return;
  ++answered_;
  std::vector<Callback<>> ready;
  std::erase_if(waiters_, [&](const Waiter& waiter) {
    if (waiter.updates > answered_) return false;
    ready.push_back(waiter.call);
    return true;
  });
  for (const auto& call : ready) guarded([&] { call(); });
}

void UpdatesUnderWay::whenAnswered(Callback<> waiter, bool next) {
  int updates = sent_ + (next ? 1 : 0);
  if (updates <= answered_) return waiter();
  waiters_.push_back({std::move(waiter), updates});
}

std::vector<LinkedList<Ref<Stats>>> UpdatesUnderWay::changes() const {
  std::vector<LinkedList<Ref<Stats>>> all;
  for (const auto& update : updates_) {
    if (update) all.push_back(update->statsDiffs);
  }
  return all;
}

void UpdatesUnderWay::addMissing(Stats& record, const std::optional<StatsMoney>& before) {
  forgetLost();
  bool contained = false;
  if (before && !updates_.empty() && updates_.front()->left()) {
    StatsMoney after = before->clone().add(moneyOf(updates_.front()->statsDiffs));
    contained = record.money().cash == after.cash && record.money().coins == after.coins;
  }
  for (const auto& update : updates_) {
    // Do not add an update's money if the balance from the server already contains it. The player would have
    // it twice.
    for (const auto& change : update->statsDiffs) record.apply(*change, !contained);
    contained = false;
  }
}

bool UpdatesUnderWay::takeBack(int count) {
  if (sent_ > count && (updates_.empty() || updates_.back())) return false;
  // The lost update no longer counts as sent. Its changes leave with the next update, so its waiters now wait
  // for the answer to that one.
  sent_ = count;
  forgetLost();
  return true;
}

void UpdatesUnderWay::disown() {
  for (const auto& update : std::exchange(updates_, {})) {
    if (update) update->statsDiffs.clear();
  }
  waiters_.clear();
  answered_ = sent_;
}

void UpdatesUnderWay::forgetLost() {
  std::erase_if(updates_, [](const Weak<StatsUpdate>& update) { return !update; });
}

}  // namespace domain
