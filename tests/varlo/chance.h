#pragma once

#include <algorithm>
#include <deque>
#include <map>

#include "qorbin/log/errors.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

/// Chooses the order of the balls, so that a test knows what a round will win. Balls that the test does not
/// choose win nothing, if possible. A usual round has 34 balls. After them, the player can buy up to 6 balls
/// for coins, and then up to 5 for cash.
///
/// - `Script()`: The player wins nothing.
/// - `Script().win(Pattern::LINE_1, 10)`: The tenth ball wins a line on the first card.
/// - `Script().oneShort(Pattern::FULL, 30).win(Pattern::FULL, 41)`: After the 30th ball, the first card lacks
///   only one square. The 41st ball fills it.
///
/// Add the events in the order in which they happen.
class Script {
 public:
  /// Arranges the order of the balls: `hit(square, 10)` lets the tenth ball mark this square.
  Script& hit(Square square, int ball, int card = 0) { return add({card, Squares::of(square), {}, ball}); }
  Script& win(const Pattern& pattern, int ball, int card = 0) {
    return add({card, pattern.squares, {}, ball});
  }
  /// Lets the pattern miss its win by one square: after the given ball, only `gap(pattern)` is still
  /// unmarked.
  Script& oneShort(const Pattern& pattern, int ball, int card = 0) {
    return add({card, pattern.squares, Squares::of(gap(pattern)), ball});
  }
  /// The square that stays unmarked when a test lets a pattern miss its win by one square. It is the
  /// pattern's uppermost square in the middle column.
  static Square gap(const Pattern& pattern) { return (pattern.squares & Squares::column(2)).front(); }

  std::vector<int> balls(const Cards& cards) const {
    std::vector<int> balls(ZaviStatics::DEALT_NUMBERS);
    std::array<Squares, ZaviStatics::CARDS> placed;
    for (const Wish& wish : wishes_) {
      const Card& card = cards[wish.card];
      Squares squares = wish.squares - wish.spared - placed[wish.card] - punched(card);
      placed[wish.card] = placed[wish.card] | squares;
      int place = wish.ball - 1;
      if (balls.at(place)) throw MorveskError("the script names a ball twice");
      for (Squares part : {squares & Squares::column(2), squares - Squares::column(2)}) {
        for (Square square : part) {
          while (balls.at(place)) --place;
          balls[place] = card.getNumber(square);
        }
      }
    }
    std::multimap<int, int> rest;
    for (const Card& card : cards) {
      for (Square square : Squares::all() - placed[card.index]) {
        rest.emplace(danger(card, square, !placed[card.index].empty()), card.getNumber(square));
      }
    }
    for (auto [rank, number] : rest) *std::ranges::find(balls, 0) = number;
    return balls;
  }

 private:
  struct Wish {
    int card;
    Squares squares;
    Squares spared;
    int ball;
  };

  Script& add(Wish wish) {
    wishes_.push_back(wish);
    return *this;
  }
  static Squares punched(const Card& card) {
    return card.punchPosition ? Squares::of(*card.punchPosition) : Squares();
  }
  /// Returns how late a square should be marked if the test has not chosen a ball for it. Squares that many
  /// patterns need come last, so that the player wins nothing for as long as possible.
  static int danger(const Card& card, Square square, bool named) {
    if (square == card.punchPosition) return 7;
    if (square == card.hammerPosition) return 6;
    if (square.column == 2) return named ? 5 : 4;
    if (square.column == 3 || card.cashFishPositions.contains(square)) return named ? 3 : 2;
    return named ? 1 : 0;
  }

  std::vector<Wish> wishes_;
};

/// Random decisions that the test controls. Queued values are used once, in their order. While a queue is
/// empty, its decisions are random as usual.
///
///   HeldChance::get().rounds.push_back(Script().win(Pattern::LINE_1, 10));
class HeldChance : public Chance {
 public:
  static HeldChance& get() { return *SingletonAs<HeldChance, Chance>(); }

  /// the order of the balls in the next rounds, with one script for each round
  std::deque<Script> rounds;
  /// The squares of the bingo cards that the power-ups `HammerBonus` and `PunchBonus` will choose next. Add
  /// them before the power-up begins.
  std::deque<Square> points;
  /// The squares of the bingo cards on which the power-up `CashFishBonus` puts its next fish. The first fish
  /// is on the first card, the second fish on the second card.
  std::deque<Square> fish;
  std::deque<int> pickAfter;  ///< after how many balls the power-up `HandpickBonus` lets the player pick one
  std::deque<std::array<int, 2>> freeExtras;
  /// the sums of the next throws of the dice
  std::deque<int> diceSums;
  std::deque<bool> tyres;  ///< the result of each reel

  std::vector<int> ballOrder(const Cards& cards) override {
    scripted_ = !rounds.empty();
    return scripted_ ? take(rounds).balls(cards) : Chance::ballOrder(cards);
  }
  double steeringRoll() override { return scripted_ ? NEVER : Chance::steeringRoll(); }
  double extraSteeringRoll() override { return scripted_ ? NEVER : Chance::extraSteeringRoll(); }
  Square randomPoint() override { return points.empty() ? Chance::randomPoint() : take(points); }
  std::array<int, ZaviStatics::CARDS> fishCardOrder() override {
    return fish.empty() ? Chance::fishCardOrder() : std::array{0, 1, 2, 3};
  }
  Square fishSquare(Squares free) override { return fish.empty() ? Chance::fishSquare(free) : take(fish); }
  int handPickPosition() override { return pickAfter.empty() ? Chance::handPickPosition() : take(pickAfter); }
  std::array<int, 2> freeSlots() override {
    return freeExtras.empty() ? Chance::freeSlots() : take(freeExtras);
  }
  std::array<int, 2> dice() override {
    loaded_ = !diceSums.empty();
    if (!loaded_) return Chance::dice();
    int sum = take(diceSums);
    return {sum / 2, sum - sum / 2};
  }
  double cancelRoll() override { return loaded_ ? NEVER : Chance::cancelRoll(); }
  bool tyre() override { return tyres.empty() ? Chance::tyre() : take(tyres); }

 private:
  static constexpr double NEVER = 1e9;

  template <class T>
  static T take(std::deque<T>& queue) {
    T first = queue.front();
    queue.pop_front();
    return first;
  }

  bool scripted_ = false;
  bool loaded_ = false;
};

/// Puts the pawn on a square of the board, in an open room. The square's power-up lasts for `rounds` rounds.
/// With 0, the player can throw the dice at once.
inline void standOn(int square, int rounds = 30) {
  BonusSession::ME->bonusIndex(square);
  BonusSession::ME->enable();
  BonusSession::ME->remainingRounds(rounds);
  ZaviEngine::ME->view().bonusRestored();
}
inline void standOn(const Bonus& bonus, int rounds = 30) {
  standOn(static_cast<int>(std::ranges::find(BOARD, &bonus) - BOARD.begin()), rounds);
}

}  // namespace varlo::zavi
