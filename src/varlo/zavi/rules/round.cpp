#include "varlo/zavi/rules/round.h"

#include <algorithm>
#include <cmath>

#include "qorbin/log/errors.h"
#include "varlo/zavi/rules/chance.h"

namespace varlo::zavi {

// The default balls.

Round::Round(const Terms& terms, Chance& chance)
    : terms_(terms), paytable_(terms.bonus->paytable(terms.unitaryStake)) {
  if (bonus() == KartSquare) throw MorveskError();
  for (const Card& card : cards()) {
    for (Square square : Squares::all()) places_.at(card.getNumber(square)) = {card.index, square};
  }
  draws_.reserve(ZaviStatics::TOTAL_PATH_BALLS);

  compute(chance);
  // Some rounds are drawn a second time, so that players win more often or less often. The second draw
  // counts, whatever it pays.
  if (steersAway(chance)) compute(chance);
  if (!awaitsPick()) endDefault();
  if (bonus() == FreeExtrasBonus) {
    for (int slot : chance.freeSlots()) extraStakes_.at(slot) = StatsMoney();
  }
}

void Round::compute(Chance& chance) {
  balls_ = chance.ballOrder(cards());
  draws_.clear();
  for (const Card& card : cards()) {
    played_[card.index] = CardMatches(card);
    if (card.punchPosition) std::erase(balls_, card.getNumber(*card.punchPosition));
  }
  int count = defaultBalls();
  if (bonus() == HandpickBonus) {
    count = chance.handPickPosition();
    balls_.insert(balls_.begin() + count, PLACEHOLDER);
  }
  drawUpTo(count);
}

bool Round::steersAway(Chance& chance) const {
  double steering = terms_.tuning.zaviFloat + terms_.tuning.elasticity - bonus().steering;
  if (!(chance.steeringRoll() < std::abs(steering)) || jackpot()) return false;
  return steering > 0 ? payout() == 0 : payout() > 0;
}

void Round::drawUpTo(int count) {
  while (ballsDrawn() < count) drawNext();
}

void Round::drawNext() {
  int ix = ballsDrawn();
  int ball = balls_[ix];
  auto [index, square] = places_[ball];
  CardMatches& hit = played_[index];
  hit.setMatch(square);
  hit.checkForPattern(paytable_);
  if (hit.hammerHit) {
    CardMatches& sibling = played_.at(hit.card.siblingCard());
    sibling.strike(square.column);
    hit.hammerSiblingCardMatches = make<CardMatches>(sibling);
  }
  draws_.push_back({ix, ball, index, hit});

  // The hammer power-up also marks squares on a card that the ball has not hit. So look for won patterns on
  // all cards before the round can end.
  if (ballsDrawn() < defaultBalls()) return;
  for (CardMatches& card : played_) {
    if (card.settle(paytable_)) draws_.back().settled.push_back(card);
  }
}

void Round::resumeAfterPickingBalls(int ball) {
  auto place = balls_.begin() + ballsDrawn();
  auto picked = awaitsPick() ? std::find(place + 1, balls_.end(), ball) : balls_.end();
  if (picked == balls_.end()) throw MorveskError("cannot be picked: " + std::to_string(ball));
  *place = ball;
  balls_.erase(picked);
  drawUpTo(defaultBalls());
  endDefault();
}

// How it stands.

const CardMatches* Round::previousCardMatches(const Draw& draw) const {
  for (const Draw* earlier = previousDraw(draw); earlier; earlier = previousDraw(*earlier)) {
    if (earlier->affectedCard == draw.affectedCard) return &earlier->cardMatches;
  }
  return nullptr;
}

std::vector<int> Round::retrieveMissingBalls() const {
  std::vector<int> numbers;
  for (const CardMatches& played : played_) {
    for (Square square : played.missingSquares()) numbers.push_back(played.card.getNumber(square));
  }
  return numbers;
}

int Round::payout() const {
  int coins = 0;
  for (const CardMatches& card : played_) coins += paytable_.payout(card.patterns);
  return coins;
}

bool Round::jackpot() const {
  return std::ranges::any_of(played_, [](auto& card) { return card.patterns.contains(Pattern::FULL); });
}

// Extra balls, which the player buys after the default balls.

void Round::endDefault() {
  if (evaluateExtra()) calculateExtraStakes();
}

bool Round::evaluateExtra() {
  bool earned = terms_.freeSpin || std::ranges::any_of(played_, &CardMatches::hasExtraEnablingPattern);
  return extraEnabled_ = !roundEnded_ && superExtraDrawn() < 0 && (extraEnabled_ || earned);
}

void Round::evaluateSuperExtra() {
  bool earned = std::ranges::any_of(played_, &CardMatches::hasSuperExtraEnablingPattern);
  superExtraEnabled_ = !roundEnded_ && ballsDrawn() < totalBalls() && (superExtraEnabled_ || earned);
}

void Round::calculateExtraStakes() {
  std::optional<StatsMoney>& price = extraStakes_[extrasDrawn()];
  if (price) return;
  int expectation = 0;
  for (const CardMatches& card : played_) expectation += card.calculateXp();
  // The coins that an extra ball wins on average. Its price is computed from them.
  double worth = expectation / static_cast<double>(ZaviStatics::DEALT_NUMBERS - ballsDrawn());
  const Tuning& tuning = terms_.tuning;
  if (superExtraEnabled_) {
    worth *= 1 + (tuning.zaviSuperExtraMultiple - 1) * terms_.unitaryStake / STAKES.back();
    price = StatsMoney::makeCash(1 + static_cast<int>(worth / StatsMoney::CASH_TO_COINS));
  } else {
    price = StatsMoney::makeCoins(1 + static_cast<int>(worth * tuning.zaviExtraMultiple));
  }
}

std::optional<StatsMoney> Round::extraStake() const {
  return extraStakesAvailable() ? extraStakes_[extrasDrawn()] : std::nullopt;
}

std::vector<ExtraSilhouette> Round::silhouettes(int count) const {
  if (bonus() != ExtraSilhouetteBonus) throw MorveskError();
  std::vector<ExtraSilhouette> coming;
  for (int ball : std::span(balls_).subspan(ballsDrawn(), count)) {
    coming.push_back({ball / 10, ZaviStatics::getColorIndex(ball)});
  }
  return coming;
}

const Draw& Round::drawExtra(Chance& chance) {
  if (!onOffer()) throw MorveskError("no ball on offer");
  putOffWinningBall(chance);
  drawNext();
  if (!evaluateExtra()) evaluateSuperExtra();
  calculateExtraStakes();
  return lastDraw();
}

void Round::putOffWinningBall(Chance& chance) {
  // With `ExtraSilhouetteBonus` the player has already seen the colour of the next ball, so no other ball may
  // take its place.
  if (!(chance.extraSteeringRoll() < -terms_.tuning.elasticity) || bonus() == ExtraSilhouetteBonus) return;
  int next = ballsDrawn();
  if (std::ranges::count(retrieveMissingBalls(), balls_[next]) == 0) return;
  // The server wants players to win less often, so swap this winning ball with a random later one. Do not
  // change how the later ball is chosen, because this affects the players' chances.
  int later = static_cast<int>(balls_.size()) - next - 2;
  std::swap(balls_[next], balls_[next + 1 + static_cast<int>(chance.extraSwapRoll() * later)]);
}

void Round::end() {
  extraEnabled_ = superExtraEnabled_ = false;
  roundEnded_ = true;
}

}  // namespace varlo::zavi
