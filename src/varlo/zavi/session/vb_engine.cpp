/*
 * Handles free spins and the collection on leaving for a video bingo room. A free spin is paid by
 * giving the player the price first, so the round can then be booked like a paid one. The flags
 * `freeSpin` and `vipSpin` on the next round carry this state from one call to the next.
 */
#include "varlo/zavi/session/vb_engine.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "varlo/features/collection/auto_collector.h"

namespace varlo {

int VBEngine::unitaryStake() const { return newRoundd() ? newRoundd()->unitaryStake() : 1; }

void VBEngine::collectBeforeExit() {
  AutoCollector* collector = AutoCollector::ME.get();
  if (!collector || collector->collecting() || !roundd()) return;
  collector->collect(collector->NULL_CALLBACK, roundd()->payoutMoney(), *newRoundd(), false,
                     shouldUnlockMoney());
}

int VBEngine::freeSpins() const {
  return IFlagsController::ME->retrieve(freeSpinIFlag()) + IFlagsController::ME->retrieve(vipSpinIFlag());
}

bool VBEngine::checkFreeSpin() {
  VBNewRound& request = *newRoundd();
  request.vipSpin = false;
  if (std::exchange(request.freeSpin, false)) {
    vieww().setAutoPlay(false);
    return false;
  }
  if (!MainStats::ME->testFreeForDispatch()) return false;
  // A round that costs no coins starts without using up a free spin.
  if (!request.getMoney().hasCoin()) return true;

  auto& flags = *IFlagsController::ME;
  // Ordinary free spins go first; a VIP spin is used only when none could be taken.
  if (!flags.decrement(freeSpinIFlag())) {
    if (!flags.decrement(vipSpinIFlag())) return true;
    request.vipSpin = true;
  }
  // The stake must be reset before the refund, or the player would get the price of a higher
  // stake.
  request.resetStake();
  refund(request.getMoney());
  request.freeSpin = true;
  vieww().setNewRound(request);
  vieww().setAutoPlay(true, true);
  return true;
}

void VBEngine::setFreeExtraStake(const StatsMoney& cost) {
  VBNewRound& request = *newRoundd();
  if (!request.freeSpin || !MainStats::ME->testFreeForDispatch()) return;
  if (!cost.hasCash()) return refund(cost);
  request.freeSpin = false;
  vieww().setAutoPlay(false);
}

void VBEngine::refund(const StatsMoney& cost) {
  hud()->addMoney(newRoundd()->vipSpin ? vipSpinAction() : freeSpinAction(), cost, -1);
}

}  // namespace varlo
