#pragma once

#include <bit>
#include <cstdint>
#include <string_view>

namespace varlo::zavi {

inline constexpr int ROWS = 3;
inline constexpr int COLUMNS = 5;
inline constexpr int SQUARES = ROWS * COLUMNS;

/// A square of a bingo card, given by its row and column. Row 0, column 0 is at the upper left.
struct Square {
  int row = 0;
  int column = 0;

  /// 0 to 14, row by row.
  constexpr int index() const { return row * COLUMNS + column; }
  static constexpr Square at(int index) { return {index / COLUMNS, index % COLUMNS}; }
  bool operator==(const Square&) const = default;
};

/// A set of squares, with a bit for each. `for (Square square : squares)` visits them row by row.
struct Squares {
  unsigned bits = 0;

  /// Makes a set from a picture of the card, row by row: "XXXXX__________" is the upper line.
  static constexpr Squares drawn(std::string_view picture) {
    Squares squares;
    for (int i = 0; i < SQUARES; ++i) squares.bits |= (picture[i] == 'X' ? 1u : 0u) << i;
    return squares;
  }
  static constexpr Squares all() { return {(1u << SQUARES) - 1}; }
  static constexpr Squares of(Square square) { return {1u << square.index()}; }
  static constexpr Squares column(int column) { return {0b00001'00001'00001u << column}; }

  constexpr bool contains(Square square) const { return bits >> square.index() & 1; }
  constexpr bool contains(Squares other) const { return (other.bits & ~bits) == 0; }
  constexpr bool empty() const { return bits == 0; }
  constexpr int size() const { return std::popcount(bits); }
  constexpr Square front() const { return Square::at(std::countr_zero(bits)); }

  constexpr Squares operator|(Squares other) const { return {bits | other.bits}; }
  constexpr Squares operator&(Squares other) const { return {bits & other.bits}; }
  constexpr Squares operator-(Squares other) const { return {bits & ~other.bits}; }
  bool operator==(const Squares&) const = default;

  struct Iterator {
    unsigned left;
    Square operator*() const { return Squares{left}.front(); }
    void operator++() { left &= left - 1; }
    bool operator==(const Iterator&) const = default;
  };
  Iterator begin() const { return {bits}; }
  Iterator end() const { return {0}; }
};

/// Patterns that pay the same. `Paytable` has their payout, which depends on the stake and the power-up.
struct PatternGroup {
  static const PatternGroup LINE, DOUBLE_LINE, BOX, FULL;

  /// The player can buy extra balls if a pattern of at least this priority (a double line) is won or lacks
  /// only one square.
  static constexpr int EXTRA_MIN_PRIORITY = 2;
  /// The player can buy super extra balls, which cost cash, if a full card (priority 4) is won or lacks only
  /// one square.
  static constexpr int SUPER_EXTRA_MIN_PRIORITY = 4;
  /// When a pattern with this priority or a higher one lacks only one square, the balls stop. The player must
  /// then press NEXT for each further ball.
  static constexpr int HALT_FOR_USER_MIN_PRIORITY = 2;
  /// An extra ball is hidden behind a curtain at first, for suspense, if it may win a double line (priority
  /// 2) or more.
  static constexpr int MIN_PEELING_COLOR_PRIORITY = 2;
  /// When a pattern with this priority or a higher one lacks only one marked square, the player opens the
  /// curtain over an extra ball. Otherwise the curtain opens by itself.
  static constexpr int MANUAL_MIN_PEELING_PRIORITY = 4;

  const char* id;
  int coins;     ///< payout at stake 1
  int priority;  ///< 1 to 4

  bool extra() const { return priority >= EXTRA_MIN_PRIORITY; }
  bool superExtra() const { return priority >= SUPER_EXTRA_MIN_PRIORITY; }
  bool operator==(const PatternGroup& other) const { return priority == other.priority; }
};

/// A set of squares that pays when all of them are marked. A won pattern replaces those that are a part of
/// it.
struct Pattern {
  static const Pattern FULL, BOX, DOUBLE_LINE_12, DOUBLE_LINE_13, DOUBLE_LINE_23, LINE_1, LINE_2, LINE_3;
  static constexpr int COUNT = 8;
  /// All patterns, larger ones first. A card is checked in this order, because smaller patterns inside a won
  /// one do not pay.
  static const Pattern* const ALL[COUNT];

  const char* id;
  const PatternGroup& group;
  Squares squares;
  int order;  ///< index in `ALL`

  bool match(int row, int column) const { return squares.contains(Square{row, column}); }
  bool operator==(const Pattern& other) const { return order == other.order; }
};

/// A list of patterns: `for (const Pattern& pattern : list)`.
class PatternList {
 public:
  bool empty() const { return size_ == 0; }
  int size() const { return size_; }
  const Pattern& front() const { return *begin(); }
  bool contains(const Pattern& pattern) const;
  /// The priority of the best pattern in the list, from 1 for a line to 4 for a full card. An empty list has
  /// 0.
  int maxPriority() const;

  void add(const Pattern& pattern) { orders_[size_++] = static_cast<std::uint8_t>(pattern.order); }
  void remove(const Pattern& pattern);
  /// Removes and returns the patterns that are a part of `parent`.
  PatternList removeChildren(const Pattern& parent);

  struct Iterator {
    const std::uint8_t* order;
    const Pattern& operator*() const { return *Pattern::ALL[*order]; }
    void operator++() { ++order; }
    bool operator==(const Iterator&) const = default;
  };
  Iterator begin() const { return {orders_}; }
  Iterator end() const { return {orders_ + size_}; }

 private:
  std::uint8_t orders_[Pattern::COUNT]{};
  std::uint8_t size_ = 0;
};

/// Tells which patterns count in a round, and their payouts.
struct Paytable {
  int unitaryStake = 1;
  bool box = false;      ///< whether the pattern `Pattern::BOX` pays, which only a power-up allows
  bool doubled = false;  ///< whether a double line pays twice its usual prize

  int payout(const PatternGroup& group) const;
  int payout(const PatternList& patterns) const;
};

}  // namespace varlo::zavi
