#pragma once

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "varlo/zavi/rules/patterns.h"

namespace varlo::zavi {

/// How many balls there are. How many of them come without a price depends on the power-up, so a round says
/// that itself: `Round::defaultBalls`.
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
      ADDITIONAL_DEFAULT_BALLS + TOTAL_EXTRA_BALLS;  ///< the longest round

  /// From 0 to 5: fifteen numbers share a colour.
  static constexpr int getColorIndex(int ball) { return (ball - 1) / 15; }
};

/// A card as it is dealt: its numbers, and what the power-up has put on it. It serves round after round;
/// what the balls do to it stands in a `CardMatches`.
struct Card {
  static constexpr Square BOMB_CENTER{1, 2};
  static constexpr Squares BOMB_BLAST = Squares::drawn("_X_X_______X_X_");

  int index = 0;                           ///< among the four
  std::array<int, SQUARES> numbersList{};  ///< ascending: down the first column, then down the next

  std::optional<Square> punchPosition;   ///< marked before the first ball
  bool hasXBomb = false;                 ///< the ball of the centre marks the blast too
  std::optional<Square> hammerPosition;  ///< its ball marks the column, here and on the sibling
  Squares cashFishPositions;             ///< each pays 1 cash when its ball comes

  int getNumber(int row, int column) const { return numbersList[ROWS * column + row]; }
  int getNumber(Square square) const { return getNumber(square.row, square.column); }
  /// The card below, which a hammer on this one strikes too.
  int siblingCard() const { return index + 1; }
};

using Cards = std::array<Card, ZaviStatics::CARDS>;

/// The dealer.
struct Config {
  /// Four cards without a power-up from 60 different numbers: the first has the first fifteen.
  static Cards createCards(std::span<const int> numbers);
};

/// What marking a square would complete.
struct MissingPatternsHolder {
  PatternList list;     ///< none lies inside another
  int expectation = 0;  ///< the coins that it would add

  int maxPriority() const { return list.maxPriority(); }

  /// It takes the place of those inside it.
  void addPattern(const Pattern& pattern);
  /// Whether that was the last one.
  bool removePattern(const Pattern& pattern);
  /// After a change of the list: what it pays beyond the patterns that are won and would be replaced.
  void calculateExpectation(PatternList won, const Paytable& paytable);
};

/// A card in the middle of a round. Each ball makes the next of these from the one before; the screen shows
/// them one after the other and applies no rule itself.
class CardMatches {
 public:
  enum MatchType { NO_MATCH, OLD_MATCH, OLD_MATCH_IN_PATTERN, NEW_MATCH, NEW_MATCH_IN_PATTERN, MISSING_BALL };
  enum SpecialType { NOTHING = 0, CASH_FISH = 10, PUNCH, BOMB, HAMMER };

  /// Before the first ball.
  explicit CardMatches(const Card& card = {});

  // How it stands.
  Card card;
  Squares matches;                 ///< marked
  Squares patternMatches;          ///< in a pattern that is won
  PatternList patterns;            ///< won and not replaced, in the order of winning
  PatternList missingOnePatterns;  ///< one square short

  MatchType matchType(Square square) const;
  /// What the power-up has on a square that is not marked.
  SpecialType specialType(Square square) const;
  /// The squares that would complete something, and what; null for any other square.
  Squares missingSquares() const { return missing_; }
  const MissingPatternsHolder* xpectation(Square square) const;
  /// The numbers of those that would complete more than a line, row by row.
  std::vector<int> colorPeelNumbers() const;
  /// The sum of their expectations.
  int calculateXp() const;
  bool hasExtraEnablingPattern() const;
  bool hasSuperExtraEnablingPattern() const;

  // What the last ball did to it.
  std::optional<Square> lastMatch;  ///< the square of `NEW_MATCH` or `NEW_MATCH_IN_PATTERN`
  PatternList newPatterns;
  PatternList newMissingPatterns;
  int additionalPayout = 0;        ///< coins, less those of the patterns that were replaced
  bool cashFishCollected = false;  ///< the fish on `lastMatch`
  bool bombBlown = false;
  std::optional<Square> hammerHit;
  /// With `hammerHit`: the sibling with its column marked, and no other news.
  std::shared_ptr<const CardMatches> hammerSiblingCardMatches;

  int maxPriority() const { return newPatterns.maxPriority(); }
  int maxMissingPriority() const { return newMissingPatterns.maxPriority(); }

  // The steps of a round.
  /// The ball of that square has come.
  void setMatch(Square square);
  /// The hammer of the card above has fallen.
  void strike(int column);
  /// Finds the patterns that are won or one short since the last check.
  void checkForPattern(const Paytable& paytable);
  /// The same for a card that the ball did not hit, to find what a hammer left. Whether there was anything.
  bool settle(const Paytable& paytable);

 private:
  void forgetNews();
  void mark(Squares squares);
  void setPattern(const Pattern& pattern, const Paytable& paytable);
  /// Answers the square whose holder has changed, if one has.
  Squares setMissingOnePattern(const Pattern& pattern);
  int highestPriority() const;

  Squares missing_;
  Squares struck_;                          ///< by the hammer above, and not checked since
  MissingPatternsHolder holders_[SQUARES];  ///< those of `missing_` count
};

/// The most promising number of some cards, as they are shown to it one after the other.
struct BestMissingOnePattern {
  int xp = 0;
  int ball = -1;  ///< while no square is worth anything, the first that is not marked

  void consider(const CardMatches& card);
};

/// One ball of a round, and what it did.
struct Draw {
  int ix = 0;  ///< its place in the round, from 0
  int ball = 0;
  int affectedCard = 0;     ///< the index of the card that holds it
  CardMatches cardMatches;  ///< that card right after the ball
  /// Other cards that win or come one short with this ball, by a column that the hammer marked on them. It
  /// happens from the last default ball on, where no later ball of their own may come. They are shown like
  /// `cardMatches`, after it; `lastMatch` is the hammered square in the first new pattern.
  std::vector<CardMatches> settled;

  // Over all these cards.
  int additionalPayout() const;
  int maxPriority() const;
  int maxMissingPriority() const;
  std::vector<int> colorPeelNumbers() const;
};

}  // namespace varlo::zavi
