/*
 * Passes on the winnings of each ball once, when it lands, to the missions, the tournament and the
 * jackpot. `begin` clears the marks of the last round, `land` marks and reports one ball, and
 * `end` lands those that are left. `end` reads the engine's round, so it must run before the
 * engine drops it.
 */
#include "varlo/zavi/session/win_reporter.h"

#include "domain/player/player_info.h"
#include "mob/accounts.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/games/games.h"
#include "varlo/games/stats_actions.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

WinReporter::WinReporter() {
  mob::AccountServices::ME->LEAVING.listen({this, [this](bool forGood) {
                                              if (forGood) end();
                                            }});
}

void WinReporter::begin() {
  // Without this, balls at the same places in the new round would count as already told.
  landed_.reset();
  player_ = PlayerInfo::ME->pid();
  TourneyController::ME->buyIn();
}

void WinReporter::land(const Draw& draw) {
  // `end` goes through all draws again, so balls that have already landed must be skipped here.
  if (landed_.test(draw.ix)) return;
  landed_.set(draw.ix);
  auto& tourney = *TourneyController::ME;
  tellPatterns(draw.cardMatches);
  for (const CardMatches& other : draw.settled) tellPatterns(other);
  if (int coins = draw.additionalPayout(); coins > 0) {
    VarloGameEvents::ZAVI_PAYOUT.dispatch(coins);
    tourney.addMoney(StatsMoney::makeCoins(coins, &VarloStatsAction::ZAVI_PAYOUT));
  }
  if (draw.cardMatches.cashFishCollected) tourney.addMoney(cashFishPrize());
  // Called for each ball, but it returns money only for the draw that `activate` has locked.
  if (const auto& jackpot = ZaviEngine::ME->linkage) tourney.addMoney(jackpot->unlock(draw.ix));
}

void WinReporter::tellPatterns(const CardMatches& card) {
  for (const Pattern& pattern : card.newPatterns) {
    VarloGameEvents::ZAVI_PATTERN.dispatch(pattern.group.id, ZaviEngine::ME->round, card.card.index);
    if (pattern.group == PatternGroup::DOUBLE_LINE) TourneyController::ME->addPattern(*ZaviVBB::ME, "DOUBLE");
  }
}

void WinReporter::end() {
  // When a session was lost, another player may have signed in before the room closes.
  if (player_ != PlayerInfo::ME->pid()) return;
  if (auto round = ZaviEngine::ME->round) {
    // He has left before he has picked a ball. Without one, the balls after it would never be drawn.
    if (round->awaitsPick()) ZaviEngine::ME->notifyPickedBall(round->balls()[round->ballsDrawn() + 1]);
    // The draws are read after the pick above, so they include the balls that the pick has added.
    for (const Draw& draw : round->draws()) land(draw);
  }
  TourneyController::ME->notifyCollection();
}

}  // namespace varlo::zavi
