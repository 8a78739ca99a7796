#pragma once

#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// One banknote or chip that flies when money is won.
class StatObject : public Component {
 public:
  explicit StatObject(MoneyInventory inv) : inv_(inv) {}

  // For whoever places it.
  int posX = 0;
  int posY = 0;

 protected:
  void draww() override;

 private:
  MoneyInventory inv_;
};

/// Says how many pieces an amount is worth, and keeps those that have flown for the next time.
class StatObjectsController : public Object {
 public:
  static inline One<StatObjectsController> ME;

  /// The pieces for `diff`, which has brought a running sum to `total`: one at least, and the fewer the larger
  /// the sum was before.
  std::vector<Ref<Object>> produceStatObjects(MoneyInventory inv, int diff, int total, int maxPrizes);
  /// Hides it, and takes it out of the bar's layer for coins.
  void recycleStatObject(MoneyInventory inv, const Ref<StatObject>& sprite);

 private:
  std::vector<Ref<StatObject>>& pool(MoneyInventory inv) {
    return inv == MoneyInventory::CASH ? cash_ : coins_;
  }
  Ref<StatObject> take(MoneyInventory inv);

  std::vector<Ref<StatObject>> cash_;  ///< the last is the next
  std::vector<Ref<StatObject>> coins_;
};

}  // namespace varlo
