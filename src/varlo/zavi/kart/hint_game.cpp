/*
 * Fades an arrow in and out for a new player until `hideHandHint` is called; for others
 * `showHandHint` only hides it.
 */
#include "varlo/zavi/kart/hint_game.h"

#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"

namespace varlo::zavi {

void HintGame::draww() {
  arrow_ = addImage("setanew_sk");
  hide();
}

void HintGame::showHandHint() {
  // All three limits must hold and are inclusive: a player with 500 coins can still see the arrow,
  // one with 501 cannot.
  bool newPlayer =
      MainStats::ME->level() <= 3 && PlayerInfo::ME->loginCount <= 10 && MainStats::ME->coins() <= 500;
  if (!newPlayer) return hideHandHint();
  arrow_->alpha(0);
  show();
  playSteps({{0.8, 0.9, arrow_, {{ALPHA, 1}, {REPEAT_COUNT, 0}, {REPEAT_DELAY, 0.8}, {REVERSE, true}}}});
}

void HintGame::hideHandHint() {
  stopSteps();
  hide();
}

}  // namespace varlo::zavi
