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

  // `posX` and `posY` are not used. To move the banknote or chip, set `x` and `y`.
  int posX = 0;
  int posY = 0;

 protected:
  void draww() override;

 private:
  MoneyInventory inv_;
};

/// Makes the banknotes and chips that fly across the screen when the player wins money. Reuses them for later
/// prizes.
class StatObjectsController : public Object {
 public:
  static inline Singleton<StatObjectsController> ME;

  /// Makes up to `maxPrizes` banknotes or chips, which fly for a prize. Their number depends on this prize
  /// (`diff`) and on the sum of all prizes so far (`total`).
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
