#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "varlo/zavi/rules/patterns.h"

namespace varlo::zavi {

/// How many balls and cards there are. The number of default balls depends on the power-up; see
/// `Round::defaultBalls`.
struct ZaviStatics {
  static constexpr int NUMBERS = 90;
  static constexpr int CARDS = 4;
  static constexpr int DEALT_NUMBERS = CARDS * SQUARES;
  static constexpr int USUAL_DEFAULT_BALLS = 34;
  static constexpr int ADDITIONAL_DEFAULT_BALLS = 36;
  static constexpr int EXTRA_BALLS = 6;
  static constexpr int SUPER_EXTRA_BALLS = 5;
  static constexpr int TOTAL_EXTRA_BALLS = EXTRA_BALLS + SUPER_EXTRA_BALLS;
  static constexpr int TOTAL_PATH_BALLS =
      ADDITIONAL_DEFAULT_BALLS + TOTAL_EXTRA_BALLS;  ///< the most balls that a round can have

  /// The colour of a ball, 0 to 5. Fifteen numbers share each colour.
  static constexpr int getColorIndex(int ball) { return (ball - 1) / 15; }
};

/// A card: its numbers, and the marks of the power-up. It can be used for several rounds. `CardMatches` has
/// the state of a card during a round.
struct Card {
  static constexpr Square BOMB_CENTER{1, 2};
  static constexpr Squares BOMB_BLAST = Squares::drawn("_X_X_______X_X_");

  int index = 0;  ///< 0 to 3
  /// the card's numbers, ascending, column by column from top to bottom
  std::array<int, SQUARES> numbersList{};

  std::optional<Square> punchPosition;  ///< the square that `PunchBonus` marks before the first ball
  bool hasXBomb = false;                ///< `BombBonus`: marking the centre also marks an X around it
  /// marking this square also marks its column, on this card and on the one below
  std::optional<Square> hammerPosition;
  Squares cashFishPositions;  ///< squares with a fish, which pays 1 cash when its square is marked

  int getNumber(int row, int column) const { return numbersList[ROWS * column + row]; }
  int getNumber(Square square) const { return getNumber(square.row, square.column); }
  /// The index of the card below this one. A hammer on this card marks the same column on both cards.
  int siblingCard() const { return index + 1; }
};

using Cards = std::array<Card, ZaviStatics::CARDS>;

/// Deals cards.
struct Config {
  /// Makes four cards without marks from 60 different numbers. The first card gets the first fifteen.
  static Cards createCards(std::span<const int> numbers);
};

/// The patterns that marking a square would complete.
struct MissingPatternsHolder {
  PatternList list;     ///< the patterns; none of them is a part of another one
  int expectation = 0;  ///< coins that the player would win by marking the square

  int maxPriority() const { return list.maxPriority(); }

  /// Adds a pattern, which replaces those that are a part of it.
  void addPattern(const Pattern& pattern);
  /// Removes a pattern from the list. True when the list is empty now.
  bool removePattern(const Pattern& pattern);
  /// Computes how many coins the player would win by marking the square. This is the payout of the patterns
  /// in the list. If they would replace patterns that are already won, the payout of those is subtracted.
  /// Call this after changing the list.
  void calculateExpectation(PatternList won, const Paytable& paytable);
};

/// The state of a card during a round. Each ball makes a new state from the previous one. The screen shows
/// these states one after the other and needs no rules itself.
class CardMatches {
 public:
  enum MatchType { NO_MATCH, OLD_MATCH, OLD_MATCH_IN_PATTERN, NEW_MATCH, NEW_MATCH_IN_PATTERN, MISSING_BALL };
  enum SpecialType { NOTHING = 0, CASH_FISH = 10, PUNCH, BOMB, HAMMER };

  /// The state before the first ball.
  explicit CardMatches(const Card& card = {});

  // The current state.
  Card card;
  Squares matches;         ///< marked squares
  Squares patternMatches;  ///< marked squares of won patterns
  /// won patterns, except those that a larger one has replaced, in the order of winning
  PatternList patterns;
  PatternList missingOnePatterns;  ///< patterns of which all squares but one are marked

  MatchType matchType(Square square) const;
  /// The power-up's mark on a square, such as a fish. `NOTHING` once the square itself is marked.
  SpecialType specialType(Square square) const;
  /// `missingSquares` are the squares that would complete a pattern. `xpectation` tells which patterns a
  /// square would complete. It is null for a square that would complete none.
  Squares missingSquares() const { return missing_; }
  const MissingPatternsHolder* xpectation(Square square) const;
  /// The unmarked numbers that would complete a pattern larger than a line, row by row.
  std::vector<int> colorPeelNumbers() const;
  /// Coins that the card could still win with one more ball: the sum for all squares that would complete a
  /// pattern.
  int calculateXp() const;
  bool hasExtraEnablingPattern() const;
  bool hasSuperExtraEnablingPattern() const;

  // What the latest ball has changed on this card.
  std::optional<Square> lastMatch;  ///< the square that the last ball has marked
  PatternList newPatterns;
  PatternList newMissingPatterns;
  int additionalPayout = 0;        ///< coins for new patterns, minus those for replaced ones
  bool cashFishCollected = false;  ///< the ball has marked a square with a fish, which pays cash
  bool bombBlown = false;
  std::optional<Square> hammerHit;
  /// A ball that hits a hammer also marks the column on the card below. This is the state of the card below
  /// after that, not yet checked for patterns. Null when no hammer was hit.
  std::shared_ptr<const CardMatches> hammerSiblingCardMatches;

  int maxPriority() const { return newPatterns.maxPriority(); }
  int maxMissingPriority() const { return newMissingPatterns.maxPriority(); }

  // The functions that change the card's state during a round.

  /// Marks the square whose number has been drawn.
  void setMatch(Square square);
  /// Marks a column, because the hammer on the card above was hit.
  void strike(int column);
  /// Finds the patterns that are newly won, and those that now lack only one marked square.
  void checkForPattern(const Paytable& paytable);
  /// Finds new patterns on a card that the ball has not hit, but where a hammer has marked a column. False
  /// when there are none.
  bool settle(const Paytable& paytable);

 private:
  void forgetNews();
  void mark(Squares squares);
  void setPattern(const Pattern& pattern, const Paytable& paytable);
  /// Adds a pattern that lacks only one marked square. Returns that square, or an empty set if the pattern
  /// was in the list already.
  Squares setMissingOnePattern(const Pattern& pattern);
  int highestPriority() const;

  Squares missing_;
  /// squares that a hammer on the card above has marked; the card has not been checked for patterns since
  Squares struck_;
  /// for each square, the patterns that marking it would complete; valid only for squares in `missing_`
  MissingPatternsHolder holders_[SQUARES];
};

/// Finds the number that would win the most coins. Call `consider` for each card first.
struct BestMissingOnePattern {
  int xp = 0;
  int ball = -1;  ///< the number that would win most; the first unmarked one while none would win anything

  void consider(const CardMatches& card);
};

/// A ball of a round and its effect.
struct Draw {
  int ix = 0;  ///< the ball's place in the round, from 0
  int ball = 0;
  int affectedCard = 0;     ///< index of the card that has the ball's number
  CardMatches cardMatches;  ///< the card's state after the ball
  /// Other cards whose patterns have changed, because a hammer has marked a column on them. Before the last
  /// default ball, this list is empty: such a card is checked for patterns when the next ball hits it. From
  /// the last default ball on, there may be no further ball, so such cards are checked at once. The screen
  /// shows these cards after `cardMatches`. If a card has a new pattern, its `lastMatch` is a square of the
  /// marked column that belongs to this pattern.
  std::vector<CardMatches> settled;

  // These functions cover all cards that this draw has checked for patterns: the ball's own card and those in
  // `settled`.
  int additionalPayout() const;
  int maxPriority() const;
  int maxMissingPriority() const;
  std::vector<int> colorPeelNumbers() const;
};

}  // namespace varlo::zavi
