#include "varlo/zavi/session/zavi_engine.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "qorbin/log/utils.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/games/games.h"
#include "varlo/games/inventories.h"
#include "varlo/games/levels.h"
#include "varlo/games/stats_actions.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/session/board.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/win_reporter.h"

namespace varlo::zavi {

EngineView::~EngineView() {
  ZaviEngine* engine = ZaviEngine::ME.peek();
  if (engine && &engine->view() == this) engine->view(nullptr);
}

ZaviEngine::~ZaviEngine() {
  VarloContext* context = VarloContext::ME.peek();
  if (context && context->gameEngine() == this) context->gameEngine(nullptr);
}

int ZaviEngine::freeSpinIFlag() const { return VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI; }
int ZaviEngine::vipSpinIFlag() const { return VarloIFlagsInventory::FREE_SPIN_VIP_ZAVI; }
const StatsAction* ZaviEngine::freeSpinAction() const { return &VarloStatsAction::FREE_SPINS_ZAVI; }
const StatsAction* ZaviEngine::vipSpinAction() const { return &VarloStatsAction::VIP_SPINS_ZAVI; }

void ZaviEngine::initiate() {
  BonusSession::ME->RESTORED.listen({this, &ZaviEngine::bonusRestored});
  BonusSession::ME->reset();
  Board::ME->reset();
  // The new cards get the marks of the active power-up. So `BonusSession::reset`, which restores the
  // power-up, must come first.
  newRound = make<NewRound>();
  VarloContext::ME->gameEngine(this);
  view().openTotalPrice();
}

void ZaviEngine::bonusRestored() {
  if (newRound) view().bonusRestored();
}

void ZaviEngine::dispose() {
  WinReporter::ME->end();
  // Nobody will see the rest of the round any more, so the counters include its prizes now.
  if (hud()) hud()->flushStats("ZaviEngine.dispose");
  newRound = nullptr;
  round = nullptr;
  view().halt();
  VarloContext::ME->gameEngine(nullptr);
}

// Between rounds.

void ZaviEngine::shuffle() {
  newRound->shuffle();
  clearCards();
}

void ZaviEngine::clearCards() {
  if (newRound) view().setNewRound(*newRound);
}

void ZaviEngine::showStake() {
  clearCards();
  view().stakeWalked(unitaryStake());
}

void ZaviEngine::verifyFreeTag() { view().showFreeSpinCount(freeSpins()); }

bool ZaviEngine::callBoard() {
  navigator()->autoInitiatedLock(true);
  view().openBoard();
  return true;
}

// A round.

bool ZaviEngine::callNewRound() {
  if (round) throw MorveskError("round not null");
  view().showFreeSpinTag(freeSpins() > 0);
  if (!prepareRound()) {
    view().playRefused();
    return false;
  }
  round = make<Round>(newRound->terms(), *Chance::ME);
  WinReporter::ME->begin();
  StatsMoney price = newRound->getMoney();
  navigator()->autoInitiatedLock(true);
  hud()->addMoney(&VarloStatsAction::ZAVI_NEWROUND, price);
  BonusSession::ME->processRound(unitaryStake());
  if (linkage) linkage->reset();
  bookPrizes(0, VarloStatsAction::ZAVI_PAYOUT);

  view().showPrizeBox();
  view().processRound(round);
  SPENT.dispatch(-price.coins);
  GameLevelsController::ME->notifyGameLevelUp(*ZaviVBB::ME);
  return true;
}

bool ZaviEngine::prepareRound() {
  // No round can start before the server's flags have arrived, because the power-up and the free spins are
  // unknown.
  if (!BonusSession::ME->active()) return false;
  int stake = unitaryStake();
  if (!checkFreeSpin()) return false;
  if (!newRound->freeSpin) return hud()->checkMoneyAndMoonwalk(*newRound, {this, &ZaviEngine::showStake});
  // This is a free spin. `checkFreeSpin` has already given the player the coins for it, so the balance need
  // not be checked. A free spin has the lowest stake, so the shown stake may have to change.
  if (unitaryStake() != stake) view().stakeWalked(unitaryStake());
  return true;
}

void ZaviEngine::notifyPickedBall(int ball) {
  if (!round || !round->awaitsPick()) return;
  int picked = round->ballsDrawn();
  round->resumeAfterPickingBalls(ball);
  bookPrizes(picked, VarloStatsAction::ZAVI_PAYOUT);
  view().notifyPickedBall(ball);
}

bool ZaviEngine::callExtra() {
  if (!round) {
    Utils::logError(MorveskError("null round"), false);
    return false;
  }
  if (!round->onOffer()) return false;
  StatsMoney cost = round->extraStake()->multiply(-1);
  bool endsFreeSpin = newRound->freeSpin && cost.hasCash() && AutoPlayController::ME->autoPlay();
  setFreeExtraStake(cost);
  if (!hud()->checkMoney(cost) || endsFreeSpin) return false;

  bool super = round->superExtraEnabled();
  if (cost.nil()) VarloGameEvents::ZAVI_FREE_EXTRA.dispatch();
  VarloGameEvents::ZAVI_EXTRA.dispatch();
  hud()->addMoney(super ? &VarloStatsAction::ZAVI_SUPEREXTRAS : &VarloStatsAction::ZAVI_EXTRAS, cost);
  const Draw& draw = round->drawExtra(*Chance::ME);
  bookPrizes(draw.ix, super ? VarloStatsAction::ZAVI_PAYOUTSUPEREXTRA : VarloStatsAction::ZAVI_PAYOUTEXTRA);

  view().processExtra({round.get(), draw.ball});
  SPENT.dispatch(static_cast<int>(-cost.coinsEquivalent()));
  return true;
}

bool ZaviEngine::tryExtraCash() const {
  auto price = round ? round->extraStake() : std::nullopt;
  return !price || MainStats::ME->tryCash(-price->cash) >= 0;
}

void ZaviEngine::bookPrizes(int firstDraw, const StatsAction& action) {
  int coins = 0;
  for (const Draw& draw : std::span(round->draws()).subspan(firstDraw)) {
    coins += draw.additionalPayout();
    if (draw.cardMatches.cashFishCollected) hud()->addLockedMoney(cashFishPrize().action, cashFishPrize());
    if (linkage && draw.maxPriority() == PatternGroup::FULL.priority) linkage->activate(draw.ix);
  }
  hud()->addLockedMoney(&action, StatsMoney::makeCoins(coins));
}

void ZaviEngine::endRound() {
  if (round) round->end();
  view().endRound();
}

void ZaviEngine::collect() {
  if (round) round->end();
  round = nullptr;
  // Usually the next press of autoplay ends a free spin. But the player may have turned autoplay off.
  if (newRound && !AutoPlayController::ME->autoPlay()) newRound->freeSpin = false;
}

}  // namespace varlo::zavi
