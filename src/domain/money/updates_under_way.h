#pragma once

#include <optional>
#include <vector>

#include "domain/money/stats.h"

namespace domain {

/// The balance updates that the server has not answered yet, the oldest first. They reach the server one
/// after the other. So when the server sends the player's record, the oldest update may be in it already, but
/// none of the later ones.
class UpdatesUnderWay {
 public:
  /// The sum of the money in a list of changes.
  static StatsMoney moneyOf(const LinkedList<Ref<Stats>>& changes);

  void sent(StatsUpdate& update);
  /// Call this when the server has answered an update. It calls each waiter for which this was the last
  /// missing answer.
  void answered(StatsUpdate& update);
  /// Calls the waiter when all updates have been answered. With `next`, the waiter also waits for the update
  /// that will be sent next.
  void whenAnswered(Callback<> waiter, bool next);

  /// How much each unanswered update changes the balance.
  std::vector<StatsMoney> money() const;
  /// Call this with a new record from the server. It adds the updates that the server had not received when
  /// it sent the record. `before` is the balance without any of these updates, if known. Comparing it with
  /// the record shows whether the oldest update is in the record already.
  void addMissing(Stats& record, const std::optional<StatsMoney>& before);

  /// How many updates have been sent since the start.
  int count() const { return sent_; }
  /// Call this when sending an update has caused an error. `count` is what `count()` returned before sending.
  /// True when the update was lost: then it no longer counts as sent. False when it is on its way in spite of
  /// the error.
  bool takeBack(int count);
  /// Call this before another player's record arrives. It removes the changes from all unanswered updates.
  /// Otherwise an update that is sent again would change the new player's money. The waiters are dropped.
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
