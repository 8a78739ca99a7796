/*
 * Deals the numbers to the cards and keeps track of which squares are marked, which patterns are
 * won and which lack one square. For a ball, setMatch() marks squares and checkForPattern() then
 * compares the marks with the patterns; a card whose column is struck goes through strike() and
 * settle() instead. The news fields describe only the latest step, while marks and won patterns
 * add up. Draw and BestMissingOnePattern gather results over several cards.
 */
#include "varlo/zavi/rules/card.h"

#include <algorithm>

#include "qorbin/log/errors.h"
#include "varlo/base.h"

namespace varlo::zavi {

Cards Config::createCards(std::span<const int> numbers) {
  if (numbers.size() < ZaviStatics::DEALT_NUMBERS) throw MorveskError("to>list.size");
  Cards cards;
  // Card i takes the numbers from i * SQUARES on, so no entry is dealt to two cards, and surplus
  // numbers are ignored. Sorting comes after the split and changes only the places within a card.
  for (int i = 0; i < ZaviStatics::CARDS; ++i) {
    cards[i].index = i;
    std::copy_n(numbers.begin() + i * SQUARES, SQUARES, cards[i].numbersList.begin());
    std::ranges::sort(cards[i].numbersList);
  }
  return cards;
}

// The patterns that marking a square would complete.

void MissingPatternsHolder::addPattern(const Pattern& pattern) {
  list.removeChildren(pattern);
  list.add(pattern);
}

bool MissingPatternsHolder::removePattern(const Pattern& pattern) {
  // True means that this removal emptied the list. False covers both a pattern that was not in it
  // and a list with others left.
  if (!list.contains(pattern)) return false;
  list.remove(pattern);
  return list.empty();
}

void MissingPatternsHolder::calculateExpectation(PatternList won, const Paytable& paytable) {
  expectation = paytable.payout(list);
  // won is a copy, and removeChildren() takes the replaced patterns out of it. A won line
  // contained in two missing patterns is therefore deducted once, not twice.
  for (const Pattern& pattern : list) expectation -= paytable.payout(won.removeChildren(pattern));
}

// How a card stands.

CardMatches::CardMatches(const Card& card) : card(card) {
  if (card.punchPosition) matches = Squares::of(*card.punchPosition);
}

CardMatches::MatchType CardMatches::matchType(Square square) const {
  bool won = patternMatches.contains(square);
  // The order of the tests decides: the latest square counts as new even when it is part of a won
  // pattern. An empty lastMatch equals no square.
  if (square == lastMatch) return won ? NEW_MATCH_IN_PATTERN : NEW_MATCH;
  if (won) return OLD_MATCH_IN_PATTERN;
  if (matches.contains(square)) return OLD_MATCH;
  return missing_.contains(square) ? MISSING_BALL : NO_MATCH;
}

CardMatches::SpecialType CardMatches::specialType(Square square) const {
  if (matches.contains(square)) return NOTHING;
  if (square == card.hammerPosition) return HAMMER;
  if (card.hasXBomb && square == Card::BOMB_CENTER) return BOMB;
  if (square == card.punchPosition) return PUNCH;
  return card.cashFishPositions.contains(square) ? CASH_FISH : NOTHING;
}

const MissingPatternsHolder* CardMatches::xpectation(Square square) const {
  // mark() takes a square out of missing_ but leaves its holder as it was, so this test keeps
  // outdated holders from being read.
  return missing_.contains(square) ? &holders_[square.index()] : nullptr;
}

std::vector<int> CardMatches::colorPeelNumbers() const {
  std::vector<int> numbers;
  for (Square square : missing_) {
    if (xpectation(square)->maxPriority() < PatternGroup::MIN_PEELING_COLOR_PRIORITY) continue;
    numbers.push_back(card.getNumber(square));
  }
  return numbers;
}

int CardMatches::calculateXp() const {
  int coins = 0;
  for (Square square : missing_) coins += xpectation(square)->expectation;
  return coins;
}

int CardMatches::highestPriority() const {
  // Patterns that lack one square count like won ones, so a card can enable extras before it has
  // won anything.
  return std::max(patterns.maxPriority(), missingOnePatterns.maxPriority());
}

bool CardMatches::hasExtraEnablingPattern() const {
  return highestPriority() >= PatternGroup::EXTRA_MIN_PRIORITY;
}

bool CardMatches::hasSuperExtraEnablingPattern() const {
  return highestPriority() >= PatternGroup::SUPER_EXTRA_MIN_PRIORITY;
}

// The functions that mark squares on a card and find the patterns that win.

void CardMatches::forgetNews() {
  lastMatch = hammerHit = std::nullopt;
  newPatterns = newMissingPatterns = {};
  additionalPayout = 0;
  cashFishCollected = bombBlown = false;
  hammerSiblingCardMatches = nullptr;
}

void CardMatches::mark(Squares squares) {
  matches = matches | squares;
  missing_ = missing_ - squares;
}

void CardMatches::setMatch(Square square) {
  forgetNews();
  lastMatch = square;
  mark(Squares::of(square));
  cashFishCollected = card.cashFishPositions.contains(square);
  if (card.hasXBomb && square == Card::BOMB_CENTER) {
    // The squares of the blast are marked but do not become lastMatch, so matchType() treats them
    // as old matches. No pattern is looked for until checkForPattern() runs.
    mark(Card::BOMB_BLAST);
    bombBlown = true;
  }
  if (square == card.hammerPosition) {
    mark(Squares::column(square.column));
    hammerHit = square;
  }
}

void CardMatches::strike(int column) {
  forgetNews();
  // Taken before mark(), since afterwards the difference would be empty. Only newly marked squares
  // are remembered; if the column was full already, settle() has nothing to do.
  struck_ = Squares::column(column) - matches;
  mark(struck_);
}

void CardMatches::checkForPattern(const Paytable& paytable) {
  PatternList complete, oneShort;
  auto inside = [](const PatternList& list, const Pattern& pattern) {
    for (const Pattern& greater : list) {
      if (greater.squares.contains(pattern.squares)) return true;
    }
    return false;
  };
  Squares changed;
  // A pattern is skipped if it lies inside one found earlier in the loop, so ALL has to name
  // greater patterns before the ones they contain, or the smaller would be reported too. Five
  // squares with four marked give distance 1, one short; with three marked the pattern is ignored.
  for (const Pattern* pattern : Pattern::ALL) {
    int distance = (pattern->squares - matches).size();
    if (distance > 1 || (*pattern == Pattern::BOX && !paytable.box) || inside(complete, *pattern)) continue;
    if (distance == 0) {
      setPattern(*pattern, paytable);
      complete.add(*pattern);
    } else if (!inside(oneShort, *pattern)) {
      changed = changed | setMissingOnePattern(*pattern);
      oneShort.add(*pattern);
    }
  }
  // When a line is won already, a double line brings only the difference. So compute what a missing square
  // would bring after finding all won patterns, or extra balls would cost too much.
  for (Square square : changed) holders_[square.index()].calculateExpectation(patterns, paytable);
  struck_ = {};
}

bool CardMatches::settle(const Paytable& paytable) {
  // Copied because checkForPattern() empties struck_. For the same reason a second call returns
  // false.
  Squares struck = struck_;
  if (struck.empty()) return false;
  forgetNews();
  checkForPattern(paytable);
  if (!newPatterns.empty()) lastMatch = (struck & newPatterns.front().squares).front();
  return !newPatterns.empty() || !newMissingPatterns.empty();
}

void CardMatches::setPattern(const Pattern& pattern, const Paytable& paytable) {
  if (patterns.contains(pattern)) return;
  patternMatches = patternMatches | pattern.squares;
  // Only the gain over the patterns that this one replaces is added. If a won line pays 3 and the
  // double line containing it pays 10, this adds 7.
  additionalPayout += paytable.payout(pattern.group) - paytable.payout(patterns.removeChildren(pattern));
  patterns.add(pattern);
  newPatterns.add(pattern);
  missingOnePatterns.remove(pattern);
}

Squares CardMatches::setMissingOnePattern(const Pattern& pattern) {
  if (missingOnePatterns.contains(pattern)) return {};
  // checkForPattern() calls this only at distance 1, so the gap is exactly one square. The empty
  // result above tells it that no holder changed.
  Squares gap = pattern.squares - matches;
  holders_[gap.front().index()].addPattern(pattern);
  missing_ = missing_ | gap;
  missingOnePatterns.removeChildren(pattern);
  missingOnePatterns.add(pattern);
  newMissingPatterns.add(pattern);
  return gap;
}

void BestMissingOnePattern::consider(const CardMatches& card) {
  for (Square square : Squares::all() - card.matches) {
    const MissingPatternsHolder* holder = card.xpectation(square);
    // The strict comparison keeps the earlier of two equal squares, and xp and ball carry over
    // from card to card. Until a ball is chosen, the first unmarked square serves, so there is a
    // number even if no square would complete a pattern.
    if (holder && holder->expectation > xp) {
      xp = holder->expectation;
      ball = card.card.getNumber(square);
    } else if (ball <= 0) {
      ball = card.card.getNumber(square);
    }
  }
}

// A draw.

int Draw::additionalPayout() const {
  // One ball can change more than the card in cardMatches, so the gains of the cards in settled
  // are added.
  int coins = cardMatches.additionalPayout;
  for (const CardMatches& other : settled) coins += other.additionalPayout;
  return coins;
}

int Draw::maxPriority() const {
  int highest = cardMatches.maxPriority();
  for (const CardMatches& other : settled) highest = std::max(highest, other.maxPriority());
  return highest;
}

int Draw::maxMissingPriority() const {
  int highest = cardMatches.maxMissingPriority();
  for (const CardMatches& other : settled) highest = std::max(highest, other.maxMissingPriority());
  return highest;
}

std::vector<int> Draw::colorPeelNumbers() const {
  std::vector<int> numbers = cardMatches.colorPeelNumbers();
  for (const CardMatches& other : settled) {
    for (int number : other.colorPeelNumbers()) numbers.push_back(number);
  }
  return numbers;
}

}  // namespace varlo::zavi
