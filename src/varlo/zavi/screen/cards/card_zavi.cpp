/*
 * Draws one card and keeps it in step with the results of the balls. Before a round, numbers and
 * power-up icons are put on the squares. After a ball, setCardMatches handles fish, bomb and
 * hammer first, then the marks, then a won pattern, and last the missing squares. Squares move
 * between layers, so that an animated one rises above its neighbours. State such as hammerColumn,
 * holding_, shadowed_ and caught_ lasts from ball to ball until resetSlots ends it.
 */
#include "varlo/zavi/screen/cards/card_zavi.h"

#include <algorithm>
#include <numbers>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/cards/card_movies.h"
#include "varlo/zavi/screen/cards/card_prize_anima.h"
#include "varlo/zavi/screen/cards/card_slot.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

namespace {

constexpr Point PITCH{CardSlotZavi::AREA.x + CardSlotZavi::MARGIN.x,
                      CardSlotZavi::AREA.y + CardSlotZavi::MARGIN.y};

/// How far the middle of `square` is from the middle of the card's first square.
Point placeOf(Square square) { return {PITCH.x * square.column, PITCH.y * square.row}; }

}  // namespace

// The order of these calls decides what covers what. The five layers in the loop share one origin,
// so a square can go from one to another and stay at the same point of the card.
void CardZavi::draww() {
  addImage("cartelacorpo", {{Y, AREA.y}});
  shadowAnimation_ = addComp();
  header_ = addImage("cartela1");
  for (auto* layer : {&slotContainer_, &slotBlinkingContainer_, &slotMissingContainer_, &slotFullContainer_,
                      &powerUpContainer_}) {
    *layer = addComp({{X, ORIGIN.x}, {Y, ORIGIN.y}});
  }
  powerUpAnimation_ = addComp();
  // The icons of power-ups hang over the card below, and must not take its taps.
  powerUpContainer_->touchable(false);
  for (Square square : Squares::all()) {
    slotList[square.index()] = slotContainer_->addComp(make<CardSlotZavi>(square.index()));
    slot(square).xy(placeOf(square));
  }
  assignKeys({39});
  RELEASE.listen({this, &CardZavi::onRelease});
}

void CardZavi::dispose() {
  banknotes_.clear();
  UberTouchableComponent::dispose();
}

// --- before a round

void CardZavi::setNumbers(std::span<const int> numbers) {
  // The numbers come column by column, so k % ROWS is the row and k / ROWS the column. With three
  // rows, k = 4 goes to row 1, column 1.
  for (int k = 0; k < SQUARES; ++k) slot({k % ROWS, k / ROWS}).number(numbers[k]);
}

void CardZavi::setHeaderColor(int unitaryStake) {
  bool known = std::ranges::find(STAKES, unitaryStake) != STAKES.end();
  header_->texture(Picture("cartela" + std::to_string(known ? unitaryStake : 1)).texture());
}

void CardZavi::setIntervalPattern(const Pattern& pattern) {
  clear();
  for (Square square : pattern.squares) slot(square).showAsExample();
}

// Balls move squares into the layers for blinking, missing and full ones. They return to
// slotContainer_ here, because resetSlots leaves the layers as they are.
void CardZavi::clear() {
  for (auto& view : slotList) slotContainer_->addChild(view);
  resetSlots(true);
}

void CardZavi::resetSlots(bool clean) {
  killDelays();
  hammerColumn = -1;
  holding_.clear();
  shadowed_ = {};
  removeShadows();
  removePowerUpIcon();
  powerUpAnimation_->removeChildren(0, -1, true);
  for (auto& view : slotList) view->reset(clean);
}

// --- power-ups

void CardZavi::updateBonus(const Card& card) {
  removePowerUpIcon();
  for (auto& view : slotList) {
    if (view->state() &
        (CardSlotZavi::STATE_SPECIAL | CardSlotZavi::STATE_BOMB | CardSlotZavi::STATE_PUNCH)) {
      // With false, a punched square would keep its mark even if `card` has its punch elsewhere.
      view->reset(true);
    }
  }
  if (card.punchPosition) slot(*card.punchPosition).state(CardSlotZavi::STATE_PUNCH);
  setCashPositions(card.cashFishPositions);
  if (card.hammerPosition) setHammerPosition(*card.hammerPosition);
  if (card.hasXBomb) setBombBonus();
  if (!BonusSession::ME->is(BoxPatternBonus)) return;
  for (Square square : Pattern::BOX.squares) slot(square).state(CardSlotZavi::STATE_SPECIAL);
}

void CardZavi::setCashPositions(Squares squares) {
  for (Square square : squares) {
    slot(square).state(CardSlotZavi::STATE_SPECIAL);
    // The icon hangs near the square's upper right corner. For row 1, column 2 this gives (130,
    // 45) + (26, -19) = (156, 26).
    Point at = placeOf(square) + Point{26, -19};
    fishes_[square.index()] = powerUpContainer_->addImage(
        "cashin77_sk", {{CENTER_PIVOTS, true}, {SCALE, 0.46}, {ROTATION, 16 * std::numbers::pi / 180}},
        {{X, at.x}, {Y, at.y}});
  }
}

void CardZavi::setHammerPosition(Square square) {
  slot(square).state(CardSlotZavi::STATE_SPECIAL);
  hammer_ = powerUpContainer_->addComp(make<HammerMovie>(placeOf(square) + Point{30, -20}));
}

void CardZavi::setBombBonus() {
  slot(Card::BOMB_CENTER).state(CardSlotZavi::STATE_BOMB);
  Point at = placeOf(Card::BOMB_CENTER) + Point{33, -21};
  powerUpContainer_->addImage("icardbomb", {{CENTER_PIVOTS, true}, {X, at.x}, {Y, at.y}});
}

/// Removes the power-up's icons, such as fish, from the card. First pays the player for the fish that he has
/// just won, or this cash would stay locked.
void CardZavi::removePowerUpIcon() {
  while (!caught_.empty()) payFish(Ref<MorveskImage>(caught_.back()));
  hammer_ = nullptr;
  fishes_.clear();
  banknotes_.clear();
  powerUpContainer_->removeChildren(0, -1, true);
}

// Taking the fish out of fishes_ means that a second hit on the square finds nothing. The fish
// stays in caught_ while it rises 9 units, until payFish unlocks its cash.
void CardZavi::collectFish(Square square) {
  auto found = fishes_.extract(square.index());
  if (!found) return;
  auto& fish = caught_.emplace_back(found.mapped());
  double top = fish->y() - 9;
  banknotes_.push_back(make<ZaviParticle>("Cashim", powerUpContainer_.get(), static_cast<int>(fish->x()),
                                          static_cast<int>(top)));
  banknotes_.back()->start(0.1, 0.3);
  VarloSounds::ME->playFx(SoundID::CASHIM_COLLECT);
  MTween->to(fish, 0.4, {{Y, top}, {ON_COMPLETE, {this, [this, fish] { payFish(fish); }}}}, "easeOutExpo",
             true);
}

// The end of the tween and removePowerUpIcon can both get here for the same fish. The cash is
// unlocked only if the fish is still in caught_. Callers pass their own copy, because the erase
// changes the entry in the list.
void CardZavi::payFish(const Ref<MorveskImage>& fish) {
  if (std::erase(caught_, fish) == 0) return;
  fish->dispose();
  hud()->unlockRest("CardZavi:completeCashinMovie", cashFishPrize());
}

// --- a ball

void CardZavi::setCardMatches(const CardMatches& matches, bool extra, bool showMissingBalls) {
  // The fish is taken first, because a bomb clears fishes_, and a fish still in there would not be
  // paid. `lastMatch` must be set here.
  if (matches.cashFishCollected) collectFish(*matches.lastMatch);
  if (matches.bombBlown) {
    removePowerUpIcon();
    BombMovie::createBombAnimation(*powerUpAnimation_);
  }
  if (matches.hammerHit) {
    // Set before showMatch runs, so that it leaves plain marks in this column to markHammerColumn.
    hammerColumn = matches.hammerHit->column;
    if (hammer_) hammer_->startMovie();
  }

  // A held square that is marked by now must not pulse as missing later.
  std::erase_if(holding_, [&](const Missing& held) { return matches.matches.contains(held.square); });
  for (Square square : matches.matches) showMatch(matches, square, extra);
  if (hammerColumn != -1) markHammerColumn();
  if (!matches.newPatterns.empty()) showPrize(matches.newPatterns.front(), matches.lastMatch);
  for (Square square : matches.missingSquares()) {
    if (!slot(square).pickable()) continue;
    Missing missing{square, matches.xpectation(square)->list};
    if (showMissingBalls) {
      setMissing(missing);
    } else {
      hold(missing);
    }
  }
}

// The first case that fits wins. A square that is already STATE_FULL stays so even if `matches`
// does not list it, as can happen when an older result arrives late.
void CardZavi::showMatch(const CardMatches& matches, Square square, bool extra) {
  auto& view = slot(square);
  if (matches.patternMatches.contains(square) || view.state() == CardSlotZavi::STATE_FULL) {
    view.state(CardSlotZavi::STATE_FULL);
    move(square, *slotFullContainer_);
  } else if (matches.bombBlown && (square == Card::BOMB_CENTER || Card::BOMB_BLAST.contains(square))) {
    view.markedBonusTime = 2;
    view.state(CardSlotZavi::STATE_BONUS);
    move(square, *slotBlinkingContainer_);
  } else if (extra && matches.matchType(square) == CardMatches::NEW_MATCH) {
    view.state(CardSlotZavi::STATE_MARKED_EXTRA);
    move(square, *slotBlinkingContainer_);
  } else if (square.column != hammerColumn) {
    view.state(CardSlotZavi::STATE_MARKED);
  }
}

/// Highlights the column that the hammer power-up has marked, for 1.4 seconds. Squares of won patterns keep
/// their look.
void CardZavi::markHammerColumn() {
  // Cleared first, and set again only when a square gets the highlight. If the whole column is
  // punched or full, no callback would come to clear it, and showMatch would go on skipping the
  // column.
  int column = std::exchange(hammerColumn, -1);
  for (Square square : Squares::column(column)) {
    auto& view = slot(square);
    if (view.isPunch() || view.state() == CardSlotZavi::STATE_FULL) continue;
    hammerColumn = column;
    // The bomb may have left 2 seconds here.
    view.markedBonusTime = 1.4;
    view.setBonusState({this, [this] { hammerColumn = -1; }});
    move(square, *slotBlinkingContainer_);
  }
}

/// Animates a won pattern. The animation begins at the pattern's square that is nearest to the drawn number
/// (`hit`).
void CardZavi::showPrize(const Pattern& pattern, std::optional<Square> hit) {
  // Distances are in screen units, so a square one row away (45) is nearer than one a column away
  // (65). If the drawn number is in the pattern, its distance is 0 and it wins.
  auto distance = [to = placeOf(hit.value_or(Square{}))](Square square) {
    return (placeOf(square) - to).length();
  };
  Square from = pattern.squares.front();
  for (Square square : pattern.squares) {
    if (distance(square) < distance(from)) from = square;
  }
  slotFullContainer_->topChild(slotList[from.index()]);

  auto& anima = *CardPrizeAnima::ME;
  if (pattern.group == PatternGroup::LINE) return anima.propagateForLine(*this, from);
  if (pattern.group == PatternGroup::BOX) anima.propagateForBox(*this, from);
  if (pattern.group == PatternGroup::FULL) anima.propagateForFull(*this, from);
  if (pattern.group == PatternGroup::DOUBLE_LINE) {
    // The column of `from` holds two squares of a double line, and without `from` the one on the
    // other line is left. For rows 0 and 2 with `from` in row 0, the animation gets row 2.
    Squares other = (pattern.squares & Squares::column(from.column)) - Squares::of(from);
    anima.propagateForDouble(*this, from, other.front().row);
  }
  playRedShadow(pattern, from);
}

void CardZavi::move(Square square, Component& layer) {
  if (slot(square).parent() != &layer) layer.addChild(slotList[square.index()]);
}

// --- missing squares and shadows

void CardZavi::hold(const Missing& missing) {
  auto held = std::ranges::find(holding_, missing.square, &Missing::square);
  (held == holding_.end() ? holding_.emplace_back() : *held) = missing;
}

void CardZavi::showHoldingMissingBalls() {
  for (const auto& missing : std::exchange(holding_, {})) setMissing(missing);
}

void CardZavi::setMissing(const Missing& missing) {
  for (const Pattern& pattern : missing.patterns) {
    if (pattern.group == PatternGroup::LINE || shadowed_.contains(pattern)) continue;
    shadowed_.add(pattern);
    auto& shadow = shadows_.emplace_back(shadowAnimation_->addComp<ShadowPatternMovie>());
    shadow->setPattern(pattern, slot(missing.square), ShadowPatternMovie::GREEN);
    // Only the first shadow in an empty queue starts here. If a square would complete two new
    // patterns, the second shadow waits for playNextShadow.
    if (shadows_.size() == 1) shadow->playMovie({this, &CardZavi::playNextShadow});
  }
  slot(missing.square).state(CardSlotZavi::STATE_MISSING);
  move(missing.square, *slotMissingContainer_);
}

void CardZavi::playNextShadow() {
  // The front is the shadow that has just ended, so the queue must not be empty here.
  shadows_.pop_front();
  if (!shadows_.empty()) shadows_.front()->playMovie({this, &CardZavi::playNextShadow});
}

// This shadow is not queued, so it can play beside a green one. When it ends, removeShadows also
// takes away the green ones, even those still waiting.
void CardZavi::playRedShadow(const Pattern& pattern, Square square) {
  auto shadow = shadowAnimation_->addComp<ShadowPatternMovie>();
  shadow->setPattern(pattern, slot(square), ShadowPatternMovie::RED);
  shadow->playMovie({this, &CardZavi::removeShadows});
}

void CardZavi::removeShadows() {
  shadows_.clear();
  shadowAnimation_->removeChildren(0, -1, true);
}

// --- the ball that the player picks

void CardZavi::showRadovSlots() {
  for (auto& view : slotList) view->blinkRadovBall();
}

void CardZavi::stopRadovSlots() {
  for (auto& view : slotList) view->stopBlinkRadov();
}

/// Finds the square that was tapped. There is none if the finger has left the card before the release.
void CardZavi::onRelease(Object*, const Touch* touch) {
  if (!touch) return;
  Point at = globalToLocal(touch->global);
  // A cell is 65 by 45 and includes the gap to the next square. A tap at (200, 100) gives column
  // 197 / 65 = 3 and row 78 / 45 = 1. The check below keeps slot() inside slotList.
  Square square{static_cast<int>((at.y - 22) / PITCH.y), static_cast<int>((at.x - 3) / PITCH.x)};
  if (square.row < 0 || square.row >= ROWS || square.column < 0 || square.column >= COLUMNS) return;
  if (slot(square).pickable()) SQUARE_TAPPED.dispatch(slot(square).number());
}

}  // namespace varlo::zavi
