#pragma once

#include <algorithm>
#include <deque>
#include <map>

#include "qorbin/log/errors.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/session/bonus_session.h"
#include "varlo/zavi/session/zavi_engine.h"

namespace varlo::zavi {

/// Describes what happens in a round, independent of the numbers on the cards. Balls count from 1, so the
/// first extra ball is the 35th and the first super extra ball the 41st. All other balls win nothing and
/// bring no extra balls, as far as the cards allow it.
///
///   Script()                                                  nothing
///   Script().win(Pattern::LINE_1, 10)                         the tenth ball wins a line on the first card
///   Script().oneShort(Pattern::DOUBLE_LINE_12, 30, 2)         extra balls, for the sake of the third card
///   Script().oneShort(Pattern::FULL, 30).win(Pattern::FULL, 41)
///
/// Describe earlier events first. The other squares of a pattern take the free balls right before the named
/// one. If a later event came first, it could take the ball that an earlier event needs.
class Script {
 public:
  /// The given ball marks the given square.
  Script& hit(Square square, int ball, int card = 0) { return add({card, Squares::of(square), {}, ball}); }
  Script& win(const Pattern& pattern, int ball, int card = 0) {
    return add({card, pattern.squares, {}, ball});
  }
  /// Lets the pattern miss its win by one square: after the given ball, only `gap(pattern)` is still
  /// unmarked.
  Script& oneShort(const Pattern& pattern, int ball, int card = 0) {
    return add({card, pattern.squares, Squares::of(gap(pattern)), ball});
  }
  /// The square that `oneShort` leaves unmarked. It is the pattern's uppermost square in the middle column.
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
  /// The rank of a square that the script does not name. The balls for the lowest ranks are drawn first, so
  /// that the cards stay far from any pattern for as long as possible. Every pattern needs the middle column,
  /// so its rank is high. The fourth column has the next lower rank, because each line lacks only one square
  /// as soon as all columns but the middle one are marked.
  static int danger(const Card& card, Square square, bool named) {
    if (square == card.punchPosition) return 7;
    if (square == card.hammerPosition) return 6;
    if (square.column == 2) return named ? 5 : 4;
    if (square.column == 3 || card.cashFishPositions.contains(square)) return named ? 3 : 2;
    return named ? 1 : 0;
  }

  std::vector<Wish> wishes_;
};

/// Chance that the test controls. Queued values are used once, in their order. Without them the results are
/// fair, and as repeatable as `Random`.
///
///   HeldChance::get().rounds.push_back(Script().win(Pattern::LINE_1, 10));
class HeldChance : public Chance {
 public:
  static HeldChance& get() { return *OneOf<HeldChance, Chance>(); }

  /// scripts for the next rounds; these are never drawn again because of their prizes
  std::deque<Script> rounds;
  /// the squares for the next hammers (two at a time) or punches (four at a time)
  std::deque<Square> points;
  /// The squares for the next fish. The first fish is on the first card, and each later one on the next card.
  /// After the fourth card, it is the first card's turn again.
  std::deque<Square> fish;
  std::deque<int> pickAfter;  ///< how many balls are drawn before the player picks one by hand
  std::deque<std::array<int, 2>> freeExtras;
  /// The sums of the next throws of the dice. The game sometimes throws again because of the square that a
  /// throw leads to. It never does so after one of these throws.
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

/// Puts the pawn on a square of the board, as if the server had reported it there. The room must be open. The
/// square's power-up lasts for `rounds` rounds. With 0, the player is offered a visit to the board. If the
/// power-up's marks must be on certain squares of the cards, queue these in `HeldChance` before.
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
