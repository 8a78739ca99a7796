#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace varlo {

/// Adds a prize to its counter bit by bit. The prize has been booked, but it is locked: the counter does not
/// show it yet. At regular intervals a banknote or chip flies, and its share of the money is unlocked. The
/// object keeps itself alive until the last piece has flown, and cannot be stopped.
///
/// Rooms can use this class through `HudServices::updateStatsWithObjects`. The present rooms do not: the
/// money of their prizes flies with `MotionMoney3d`.
class StatsUpdateWithObjects2 : public Object {
 public:
  /// Lets a prize fly to its counter. `sprites` are the banknotes or chips, which must be on the screen
  /// already. `repeat` is called once for each of them, with its share of the money.
  static void run(std::string id, const StatsMoney& money, Callback<> complete, Callback<int> repeat,
                  std::vector<Ref<Object>> sprites, int millis);

  /// For the log.
  std::string toString() const;

 private:
  void tick();
  void unlock(int share);
  int shareOf(int index) const;

  std::string id_;  ///< the caller's name
  StatsMoney money_;
  MoneyInventory kind_ = MoneyInventory::COINS;
  Callback<> complete_;
  Callback<int> repeat_;
  std::vector<Ref<Object>> sprites_;  ///< the last one flies first
  int count_ = 0;
  int repeats_ = 0;
  int completes_ = 0;
  UTimer timer_{"StatsUpdateWithObjects"};
};

}  // namespace varlo
