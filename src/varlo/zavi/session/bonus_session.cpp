/*
 * Keeps the player's square and the remaining rounds of its power-up, packed together into one
 * stored number. Until `activate` has run, the getters return placeholders and `store` writes
 * nothing. After that, changes go through `store`, which writes the number and then checks it. A
 * number that fits no square is replaced by square 0 with 10 rounds.
 */
#include "varlo/zavi/session/bonus_session.h"

#include <algorithm>

#include "domain/flags/flags.h"
#include "qorbin/log/utils.h"
#include "varlo/games/inventories.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

namespace {

int storedBonus() { return IFlagsController::ME->retrieve(VarloIFlagsInventory::ZAVI_BONUS); }

void markPendingCards() {
  if (const auto& request = ZaviEngine::ME->newRound) request->processCards();
}

}  // namespace

void BonusSession::reset() {
  // Wait for the server's flags. Before they arrive, the stored power-up looks invalid, and repairing it
  // would overwrite the one on the server.
  Semaphore& flags = IFlagsController::ME->ARRIVED;
  if (flags.released()) return activate();
  flags.acquire({this, &BonusSession::flagsArrived});
}

void BonusSession::flagsArrived() {
  // `reset` can run more than once before the flags arrive; later arrivals then change nothing.
  if (active_) return;
  activate();
  RESTORED.dispatch();
}

void BonusSession::activate() {
  // Must come first, because the calls below read and write the stored square only while this is
  // set.
  active_ = true;
  if (is(KartSquare)) {
    Utils::log("BonusSession.ME.bonus[1]:", bonus()->bonusName);
    bonusIndex(bonusIndex() + 1);
    Utils::log("BonusSession.ME.bonus[2]:", bonus()->bonusName);
    Utils::logError(MorveskError("reseting zavi bonus kart"), false);
  }
  markPendingCards();
}

const Bonus* BonusSession::bonus() {
  if (!active_) return nullptr;
  validateZaviBonus();
  return BOARD[bonusIndex()];
}

int BonusSession::bonusIndex() const {
  // Square 3 with 12 rounds is stored as OFFSET + 3 * MAX_DURATION + 12. The division gives back
  // 3, and the remainder in `remainingRounds` gives 12.
  return active_ ? static_cast<int>((std::int64_t{storedBonus()} - OFFSET) / MAX_DURATION) : -1;
}

int BonusSession::remainingRounds() const {
  return active_ ? static_cast<int>((std::int64_t{storedBonus()} - OFFSET) % MAX_DURATION) : -1;
}

int BonusSession::remainingRoundsForStake() const {
  return remainingRounds() / ZaviEngine::ME->unitaryStake();
}

int BonusSession::rollingRounds() {
  return active_ ? bonus()->rollingRounds(ZaviEngine::ME->unitaryStake()) : 0;
}

void BonusSession::bonusIndex(int index) { store(index, remainingRounds()); }

void BonusSession::remainingRounds(int rounds, Callback<> stored) {
  // Rounds that don't cover one stake count as none: at a stake of 5, 4 rounds become 0.
  if (int stake = ZaviEngine::ME->unitaryStake(); rounds < stake) {
    Utils::log("rr=" + std::to_string(rounds) + " unitaryStake=" + std::to_string(stake));
    rounds = 0;
  }
  // Without this cap, the surplus rounds would spill into the number of the next square.
  store(bonusIndex(), std::min(rounds, MAX_DURATION - 1), std::move(stored));
}

void BonusSession::enable(Callback<> stored) {
  markPendingCards();
  // Replaces the old rounds instead of adding to them.
  remainingRounds(rollingRounds(), std::move(stored));
}

void BonusSession::store(int index, int rounds, Callback<> stored) {
  if (!active_) return;
  IFlagsController::ME->persist(VarloIFlagsInventory::ZAVI_BONUS, OFFSET + MAX_DURATION * index + rounds,
                                std::move(stored));
  validateZaviBonus();
}

void BonusSession::validateZaviBonus() {
  constexpr int ROUNDS_AFTER_REPAIR = 10;
  // Checks the raw number too, because division rounds toward zero, so a number just below OFFSET
  // would pass as square 0.
  if (storedBonus() >= OFFSET && bonusIndex() < BOARD_SQUARES) return;
  Utils::log("ZAVI_BONUS:" + std::to_string(storedBonus()));
  Utils::log("bonusx:" + std::to_string(bonusIndex()) +
             " remainingRounds:" + std::to_string(remainingRounds()));
  store(0, ROUNDS_AFTER_REPAIR);
  Utils::logError(MorveskError("wrong Zavi bonus state"), false);
}

std::string BonusSession::toString() {
  std::string name = active_ ? bonus()->bonusName : "null";
  return "BonusSession[" + name + " " + std::to_string(remainingRounds()) + ":" +
         std::to_string(storedBonus()) + "]";
}

}  // namespace varlo::zavi
