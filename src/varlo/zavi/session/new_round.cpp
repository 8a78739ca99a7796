/*
 * Prepares the cards and stake of the next round and gathers its terms. The active power-up
 * decides the paytable and the marks on the cards; without one, `EmptyBonus` takes its place, so
 * callers need no null check.
 */
#include "varlo/zavi/session/new_round.h"

#include "varlo/games/control_info.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

namespace {

const Bonus& bonusOrNone() {
  const Bonus* bonus = BonusSession::ME->bonus();
  return bonus ? *bonus : EmptyBonus;
}

}  // namespace

NewRound::NewRound() : VBNewRound({STAKES.begin(), STAKES.end()}) {
  NewRound::walkStake();
  // The stake must be chosen first, because the marks on the cards depend on it.
  NewRound::shuffle();
}

Paytable NewRound::paytable() const { return bonusOrNone().paytable(unitaryStake()); }

Terms NewRound::terms() const {
  const auto& info = VarloControlInfo::ME();
  Tuning tuning{info.zaviFloat, info.elasticity(), info.zaviExtraMultiple, info.zaviSuperExtraMultiple};
  return {cards, unitaryStake(), freeSpin, &bonusOrNone(), tuning};
}

void NewRound::walkStake() {
  do {
    VBNewRound::walkStake();
  } while (!minimalStake() && !BonusSession::ME->hasEnoughRemainingRoundsForStake(unitaryStake()));
  ZaviEngine::ME->view().stakeWalked(unitaryStake());
}

void NewRound::shuffle() {
  cards = Config::createCards(Chance::ME->deal());
  processCards();
}

void NewRound::processCards() { bonusOrNone().processCards(cards, unitaryStake(), *Chance::ME); }

void NewRound::stakeChanged() {
  // Only this power-up's marks are set again for a new stake; the cards are not dealt again.
  if (bonusOrNone() == CashFishBonus) processCards();
}

}  // namespace varlo::zavi
