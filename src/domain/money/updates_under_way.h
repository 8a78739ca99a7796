#pragma once

#include <optional>
#include <vector>

#include "domain/money/stats.h"

namespace domain {

/// The updates that were sent and have no answer yet, the oldest first. They reach the server one by one, so a
/// record from the server can contain the oldest of them, but never a later one.
class UpdatesUnderWay {
 public:
  /// The sum of the money in a list of changes.
  static StatsMoney moneyOf(const LinkedList<Ref<Stats>>& changes);

  void sent(StatsUpdate& update);
  /// Call this when the server has answered an update. Calls the waiters that have waited only for this
  /// answer.
  void answered(StatsUpdate& update);
  /// Calls the waiter when all updates have been answered. With `next`, the waiter also waits for the update
  /// that will be sent next.
  void whenAnswered(Callback<> waiter, bool next);

  /// How much each unanswered update changes the balance.
  std::vector<StatsMoney> money() const;
  /// Adds to a new record from the server the updates that the record cannot contain yet. `before` is the
  /// balance without any of these updates, if known. It shows whether the record contains the oldest update.
  void addMissing(Stats& record, const std::optional<StatsMoney>& before);

  /// How many updates have been sent since the start.
  int count() const { return sent_; }
  /// Call this after an error while sending an update, with the `count()` from before sending. Forgets the
  /// update if it was lost. False when the update is on its way in spite of the error.
  bool takeBack(int count);
  /// Another player's record will arrive. Empties the updates, because they may be sent again and would then
  /// count for that player.
  void disown();

 private:
  struct Waiter {
    Callback<> call;
    int updates;  ///< how many updates must have been answered before `call` is called
  };
  void forgetLost();

  std::vector<Weak<StatsUpdate>> updates_;
  // How many updates were sent and answered since the start.
  int sent_ = 0;
  int answered_ = 0;
  std::vector<Waiter> waiters_;
};

}  // namespace domain
