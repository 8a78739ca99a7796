/*
 * Keeps the rules for one visit to the dice board: which choices are still open and what they
 * cost. Both throws go through `move`, which writes the new square and its rounds to
 * `BonusSession`. A paid choice hands its payment callback to that write, so the price is tied to
 * the stored choice. The flags last until `reset`, which `accept` calls when the visit ends.
 */
#include "varlo/zavi/session/board.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "qorbin/log/errors.h"
#include "varlo/games/stats_actions.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

namespace {

/// Pays for a choice on the board, such as another throw of the dice, if the player has enough money. Call
/// the returned callback when the server has stored the choice: then the server takes the money. So nobody
/// pays for a choice that was lost.
std::optional<Callback<>> payForChoice(const StatsMoney& price) {
  if (!hud()->checkMoney(price)) return std::nullopt;
  auto stored = MainStats::ME->reserve(price);
  hud()->update();
  return stored;
}

}  // namespace

const StatsMoney Board::ROLL_AGAIN_MONEY = StatsMoney::makeCash(-8, &VarloStatsAction::ZAVI_BONUS_OPTIONS);

std::optional<DiceRoll> Board::rollDice() {
  BonusSession& session = *BonusSession::ME;
  const Bonus* bonus = session.bonus();
  if (!bonus) return std::nullopt;
  // The exchange marks the free throw as used and returns the old value, so only the first call
  // after `reset` skips the payment.
  if (!std::exchange(diceRolled_, true)) return move();
  if (!canReroll_) {
    throw MorveskError(std::string("bonus=") + bonus->bonusName + ":" + std::to_string(session.bonusIndex()));
  }
  auto stored = payForChoice(ROLL_AGAIN_MONEY);
  if (!stored) return std::nullopt;
  canReroll_ = false;
  return move(*stored);
}

DiceRoll Board::move(Callback<> stored) {
  BonusSession& session = *BonusSession::ME;
  DiceRoll roll = DiceRoll::from(session.bonusIndex(), *Chance::ME);
  session.bonusIndex(roll.target);
  // For a kart at target 9 the session already stores square 10, or 0 after the last square. The
  // returned roll keeps 9, where the pawn stops for the race.
  if (session.is(KartSquare)) {
    session.bonusIndex((roll.target + 1) % ELEMENT_COUNT);
    canReroll_ = canDouble_ = false;
    kartBonusWalk = true;
  }
  // Comes after the square is written, because the rounds depend on it.
  session.enable(std::move(stored));
  return roll;
}

bool Board::canRerollDice() const { return canReroll_ && !BonusSession::ME->is(KartSquare); }

bool Board::canDoubleDuration() const {
  return canDouble_ && !BonusSession::ME->is(KartSquare) && !BonusSession::ME->is(EmptyBonus);
}

std::optional<StatsMoney> Board::doubleDurationMoney() const {
  const Bonus* bonus = BonusSession::ME->bonus();
  if (!bonus) return std::nullopt;
  return bonus->doubleMoney(ZaviEngine::ME->unitaryStake());
}

bool Board::doubleDuration() {
  if (!canDouble_) throw MorveskError();
  auto price = doubleDurationMoney();
  auto stored = price ? payForChoice(*price) : std::nullopt;
  if (!stored) return false;
  canDouble_ = false;
  BonusSession::ME->remainingRounds(BonusSession::ME->remainingRounds() * 2, *stored);
  return true;
}

void Board::accept() {
  // After a kart race, the first call only clears the flag, because the pawn still moves on one
  // square. The next call ends the visit.
  if (std::exchange(kartBonusWalk, false)) return;
  reset();
  if (ZaviEngine::ME->view().isInitiated()) ZaviEngine::ME->clearCards();
}

void Board::reset() {
  canReroll_ = canDouble_ = true;
  diceRolled_ = kartBonusWalk = false;
}

}  // namespace varlo::zavi
