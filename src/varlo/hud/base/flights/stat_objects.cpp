/*
 * Decides how many pieces of money fly for a prize and supplies them from one pool per currency.
 * `take` prefers a kept piece; `recycleStatObject` puts it back hidden, and the flight paths show
 * it again.
 */
#include "varlo/hud/base/flights/stat_objects.h"

#include <cmath>

#include "varlo/components/money_motion.h"

namespace varlo {

void StatObject::draww() {
  addImage(inv_ == MoneyInventory::CASH ? "cashin106_sk" : "fichad92_sk",
           {{CENTER_PIVOTS, true}, {SCALE, 0.75}});
}

std::vector<Ref<Object>> StatObjectsController::produceStatObjects(MoneyInventory inv, int diff, int total,
                                                                   int maxPrizes) {
  // Grows with the squared logarithm, so big sums need few pieces: 100 gives 29 and 10 gives 7.
  auto piecesOf = [](double sum) {
    if (sum <= 0) return 0;
    return std::max(sum <= 8 ? static_cast<int>(sum) : 2,
                    static_cast<int>(1.4 * std::log(sum) * std::log(sum)));
  };
  // A prize of 90 that raises the total to 100 gives 29 - 7 = 22 pieces, or fewer if `maxPrizes`
  // is lower. The minimum of 1 matters at 9, which gives 6 pieces while 8 gives 8.
  int count = std::min(maxPrizes, std::max(1, piecesOf(total) - piecesOf(static_cast<double>(total) - diff)));
  std::vector<Ref<Object>> sprites;
  for (int i = 0; i < count; ++i) sprites.push_back(take(inv));
  return sprites;
}

Ref<StatObject> StatObjectsController::take(MoneyInventory inv) {
  for (auto& kept = pool(inv); !kept.empty();) {
    auto sprite = std::move(kept.back());
    kept.pop_back();
    // closing a room may have disposed of this banknote or chip; it cannot be used again then
    if (!sprite->isDisposed()) return sprite;
  }
  auto sprite = make<StatObject>(inv);
  sprite->draw();
  return sprite;
}

void StatObjectsController::recycleStatObject(MoneyInventory inv, const Ref<StatObject>& sprite) {
  sprite->hide();
  if (sprite->parent() == ContainerCoins::ME.get()) sprite->removeFromParent();
  pool(inv).push_back(sprite);
}

}  // namespace varlo
