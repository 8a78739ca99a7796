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

/// A bingo card: its numbers, and the special squares of the active power-up. `CardMatches` knows which
/// squares are marked during a round.
struct Card {
  static constexpr Square BOMB_CENTER{1, 2};
  static constexpr Squares BOMB_BLAST = Squares::drawn("_X_X_______X_X_");

  int index = 0;  ///< 0 to 3
  /// the card's numbers, ascending, column by column from top to bottom
  std::array<int, SQUARES> numbersList{};

  /// the square that the power-up `PunchBonus` marks before the first ball
  std::optional<Square> punchPosition;
  bool hasXBomb = false;  ///< `BombBonus`: marking the centre also marks an X around it
  /// marking this square also marks its column, on this card and on the one below
  std::optional<Square> hammerPosition;
  Squares cashFishPositions;  ///< squares with a fish; the player wins cash when such a square is marked

  int getNumber(int row, int column) const { return numbersList[ROWS * column + row]; }
  int getNumber(Square square) const { return getNumber(square.row, square.column); }
  /// The index of the card below this one. The power-up `HammerBonus` marks the same column on both cards.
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
  PatternList list;     ///< the patterns that marking the square would complete, for example a line
  int expectation = 0;  ///< coins that the player would win by marking the square

  int maxPriority() const { return list.maxPriority(); }

  /// Adds a pattern, which replaces those that are a part of it.
  void addPattern(const Pattern& pattern);
  /// Removes a pattern from the list. True when the list is empty now.
  bool removePattern(const Pattern& pattern);
  /// Computes how many coins the player would win by completing the patterns in `list`. Call this after each
  /// change of `list`.
  void calculateExpectation(PatternList won, const Paytable& paytable);
};

/// The state of a card during a round. Each ball makes a new state from the previous one. The screen shows
/// these states one after the other and needs no rules itself.
class CardMatches {
 public:
  enum MatchType { NO_MATCH, OLD_MATCH, OLD_MATCH_IN_PATTERN, NEW_MATCH, NEW_MATCH_IN_PATTERN, MISSING_BALL };
  enum SpecialType { NOTHING = 0, CASH_FISH = 10, PUNCH, BOMB, HAMMER };

  /// Makes the state of a card before the first ball of a round.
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
  /// `missingSquares` returns the squares that would complete a pattern when marked. `xpectation` returns
  /// these patterns for one such square, and null for other squares.
  Squares missingSquares() const { return missing_; }
  const MissingPatternsHolder* xpectation(Square square) const;
  /// Returns the numbers that would each complete a pattern larger than a line.
  std::vector<int> colorPeelNumbers() const;
  /// Adds up the coins for all numbers that would complete a pattern on this card. The price of an extra ball
  /// depends on this sum.
  int calculateXp() const;
  bool hasExtraEnablingPattern() const;
  bool hasSuperExtraEnablingPattern() const;

  // What the latest ball has changed on this card.
  std::optional<Square> lastMatch;  ///< the square that the last ball has marked
  PatternList newPatterns;
  PatternList newMissingPatterns;
  int additionalPayout = 0;        ///< coins that the latest ball has won on this card
  bool cashFishCollected = false;  ///< the ball has marked a square with a fish, which pays cash
  bool bombBlown = false;
  std::optional<Square> hammerHit;
  /// A ball that marks a square with a hammer also marks the same column on the card below. This is the card
  /// below with these marks. Null when there was no hammer.
  std::shared_ptr<const CardMatches> hammerSiblingCardMatches;

  int maxPriority() const { return newPatterns.maxPriority(); }
  int maxMissingPriority() const { return newMissingPatterns.maxPriority(); }

  // The functions that change the card's state during a round.

  /// Marks the square whose number has been drawn.
  void setMatch(Square square);
  /// Marks a whole column of this card. Called when a ball has hit a hammer on the card above this one.
  void strike(int column);
  /// Finds the patterns that are newly won, and those that now lack only one marked square.
  void checkForPattern(const Paytable& paytable);
  /// Updates the card's patterns after the power-up `HammerBonus` has marked a column. False when nothing has
  /// changed.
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
  /// squares that the power-up `HammerBonus` has marked since the last search for patterns
  Squares struck_;
  /// for each unmarked square, the patterns that marking it would complete
  MissingPatternsHolder holders_[SQUARES];
};

/// Finds the number that would win the most coins. Call `consider` for each card first.
struct BestMissingOnePattern {
  int xp = 0;
  int ball = -1;  ///< the number that would win most; if none would win anything, the first unmarked one

  void consider(const CardMatches& card);
};

/// A drawn ball, and what it has changed on the bingo cards.
struct Draw {
  int ix = 0;  ///< the ball's place in the round, from 0
  int ball = 0;
  int affectedCard = 0;     ///< index of the card with the ball's number; no other card has this number
  CardMatches cardMatches;  ///< the card with the ball's number, as the screen shows it after this ball
  /// Cards whose patterns have changed because the power-up `HammerBonus` has marked a column on them.
  std::vector<CardMatches> settled;

  // The coins and patterns that the ball has brought, on all cards together.
  int additionalPayout() const;
  int maxPriority() const;
  int maxMissingPriority() const;
  std::vector<int> colorPeelNumbers() const;
};

}  // namespace varlo::zavi
