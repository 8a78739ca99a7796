#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/time/utimer.h"
#include "varlo/base.h"

namespace varlo {

/// Counts locked money of one kind into its counter, piece by piece: with each tick one piece rises and its
/// share is unlocked. A run lives by itself until its last piece has flown; nothing stops it.
class StatsUpdateWithObjects2 : public Object {
 public:
  /// The pieces lie on the screen already. `repeat` gets each share. Throws for money of both kinds.
  static void run(std::string id, const StatsMoney& money, Callback<> complete, Callback<int> repeat,
                  std::vector<Ref<Object>> sprites, int millis);

  /// For the log.
  std::string toString() const;

 private:
  void tick();
  void unlock(int share);
  int shareOf(int index) const;

  std::string id_;  ///< who asked for it
  StatsMoney money_;
  MoneyInventory kind_ = MoneyInventory::COINS;
  Callback<> complete_;
  Callback<int> repeat_;
  std::vector<Ref<Object>> sprites_;  ///< the last flies first
  int count_ = 0;
  int repeats_ = 0;
  int completes_ = 0;
  UTimer timer_{"StatsUpdateWithObjects"};
};

}  // namespace varlo
