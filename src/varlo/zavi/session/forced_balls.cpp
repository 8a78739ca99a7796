/*
 * Builds a drawing order in which a chosen pattern wins, and hands it to the next round once. The
 * list belongs to the cards it was made for; for cards with other numbers, or without a list, the
 * usual random order is drawn.
 */
#include "varlo/zavi/session/forced_balls.h"

#include <algorithm>

#include "domain/context/context.h"
#include "qorbin/log/errors.h"
#include "varlo/zavi/session/new_round.h"

namespace varlo::zavi {

namespace {

void refuseProduction() {
  if (VarloContext::ME->production()) throw MorveskError("production");
}

}  // namespace

void ForcedBalls::forcePattern(const NewRound& newRound, const Pattern& pattern, int after) {
  refuseProduction();
  cards_ = newRound.cards;
  balls_.clear();
  for (Square square : pattern.squares) balls_.push_back(cards_[0].getNumber(square));
  int position = 0;
  for (int ball : Chance::ballOrder(cards_)) {
    // Counts skipped pattern balls too: with `after` 3 and one of them among the first three, only
    // two balls come before the pattern.
    bool early = position++ < after;
    if (std::ranges::count(balls_, ball) == 0) balls_.insert(early ? balls_.begin() : balls_.end(), ball);
  }
}

void ForcedBalls::forceBall(int row, int column, int position, int card) {
  refuseProduction();
  if (position < 0 || position >= std::ssize(balls_))
    throw MorveskError("index: " + std::to_string(position));
  int ball = cards_.at(card).getNumber(row, column);
  std::erase(balls_, ball);
  balls_.insert(balls_.begin() + position, ball);
}

std::vector<int> ForcedBalls::ballOrder(const Cards& cards) {
  // Empties the list even if the cards differ, so a forced order never reaches a later round.
  auto forced = std::exchange(balls_, {});
  bool sameCards = std::ranges::equal(cards, cards_, {}, &Card::numbersList, &Card::numbersList);
  return sameCards && !forced.empty() ? forced : Chance::ballOrder(cards);
}

}  // namespace varlo::zavi
