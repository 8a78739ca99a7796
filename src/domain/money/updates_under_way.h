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

  /// The changes in each balance update that the server has not answered yet.
  std::vector<LinkedList<Ref<Stats>>> changes() const;
  /// Adds the changes that are still unconfirmed to a player's record from the server. Money that this record
  /// contains already is not added twice. To recognize it, the record is compared with `before`, the balance
  /// without these changes.
  void addMissing(Stats& record, const std::optional<StatsMoney>& before);

  /// How many balance updates this run of the program has sent, answered or not.
  int count() const { return sent_; }
  /// Call this when sending a balance update has thrown an error, with the value that `count()` had before.
  /// Returns whether the changes must be sent again. If not, the update is on its way in spite of the error.
  bool takeBack(int count);
  /// Call this before another player's record arrives. Drops the old player's changes that the server has not
  /// confirmed, because they would count for the new player.
  void disown();

 private:
  struct Waiter {
    Callback<> call;
    int updates;  ///< how many updates must have been answered before `call` is called
  };
  void forgetLost();

  std::vector<Weak<StatsUpdate>> updates_;
  // How many balance updates were sent since the start, and how many of them were answered.
  int sent_ = 0;
  int answered_ = 0;
  std::vector<Waiter> waiters_;
};

}  // namespace domain
