#pragma once

#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// A banknote or chip that flies when money is won.
class StatObject : public Component {
 public:
  explicit StatObject(MoneyInventory inv) : inv_(inv) {}

  // A caller may store the piece's position here. The flights neither read nor change these values.
  int posX = 0;
  int posY = 0;

 protected:
  void draww() override;

 private:
  MoneyInventory inv_;
};

/// Makes the flying pieces for an amount. Used pieces are kept for the next time.
class StatObjectsController : public Object {
 public:
  static inline One<StatObjectsController> ME;

  /// Makes the banknotes or chips that fly for a prize. `diff` is the prize, and `total` the sum of all
  /// prizes including it. There is at least one piece. The larger the earlier prizes were, the fewer pieces
  /// fly for the same amount.
  std::vector<Ref<Object>> produceStatObjects(MoneyInventory inv, int diff, int total, int maxPrizes);
  /// Takes back a banknote or chip after its flight. It is hidden and kept for the next prize.
  void recycleStatObject(MoneyInventory inv, const Ref<StatObject>& sprite);

 private:
  std::vector<Ref<StatObject>>& pool(MoneyInventory inv) {
    return inv == MoneyInventory::CASH ? cash_ : coins_;
  }
  Ref<StatObject> take(MoneyInventory inv);

  std::vector<Ref<StatObject>> cash_;  ///< the last one is used next
  std::vector<Ref<StatObject>> coins_;
};

}  // namespace varlo
