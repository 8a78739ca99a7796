#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace varlo {

/// Counts locked money to its counter, piece by piece. At regular intervals a piece flies, and its share of
/// the money is unlocked. The object keeps itself alive until the last piece has flown, and cannot be
/// stopped.
///
/// No room of this program uses this class for its prizes. Their money flies with `MotionMoney3d`.
class StatsUpdateWithObjects2 : public Object {
 public:
  /// Starts counting a prize to its counter. The pieces that will fly must be on the screen already. `repeat`
  /// is called for each piece with its share of the money. Throws when the prize has both cash and coins.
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
