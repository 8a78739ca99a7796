/*
 * Keeps the chosen stake as an index into the ascending list; every change goes through `moveTo`,
 * which refuses it once frozen.
 */
#include "varlo/games/vb_round.h"

#include <algorithm>

#include "qorbin/log/errors.h"
#include "varlo/games/control_info.h"

namespace varlo {

VBNewRound::VBNewRound(std::vector<int> unitaryStakes) : unitaryStakes_(std::move(unitaryStakes)) {}

StatsMoney VBNewRound::getMinimalMoney() const {
  return getMoney().multiply(unitaryStakes_.front()).divide(unitaryStake());
}

int VBNewRound::unitaryStake() const {
  if (index_ < 0) throw MorveskError("no stake chosen");
  return unitaryStakes_[index_];
}

void VBNewRound::unitaryStake(int stake) {
  auto found = std::ranges::find(unitaryStakes_, stake);
  if (found == unitaryStakes_.end()) throw MorveskError("no such stake: " + std::to_string(stake));
  moveTo(static_cast<int>(found - unitaryStakes_.begin()));
}

void VBNewRound::resetStake() { moveTo(0); }
void VBNewRound::walkStake() { moveTo((index_ + 1) % steps()); }
// With no stake chosen yet, index -1 also leads to the highest stake.
void VBNewRound::moonwalkStake() { moveTo(index_ <= 0 ? steps() - 1 : index_ - 1); }

void VBNewRound::moveTo(int index) {
  if (frozen_) throw MorveskError();
  VarloControlInfo::unitaryStake(index + 1);
  // The index is stored before the hook runs, so an override of `stakeChanged` already reads the
  // new stake. Choosing the same stake again skips the hook.
  if (std::exchange(index_, index) != index) stakeChanged();
}

}  // namespace varlo
