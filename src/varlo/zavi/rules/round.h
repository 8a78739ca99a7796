#pragma once

#include <array>
#include <optional>
#include <vector>

#include "domain/money/stats_money.h"
#include "varlo/games/vb_round.h"
#include "varlo/zavi/rules/bonus.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

class Chance;

/// The possible stakes for a card.
inline constexpr std::array<int, 5> STAKES{1, 2, 3, 5, 10};

/// Values that the server can set. With these defaults, only a power-up can cause a round to be drawn again
/// because of its prize (`Bonus::steering`), and an extra ball costs about as much as it wins on average.
struct Tuning {
  /// above 0, some rounds without a prize are drawn again; below 0, some rounds with a prize
  double zaviFloat = 0;
  /// Added to `zaviFloat`, so it also influences which rounds are drawn again. If it is below 0, some extra
  /// balls that would win are moved to a later place.
  double elasticity = 0;
  double zaviExtraMultiple = 1;
  /// At the highest stake, the price of super extra balls is multiplied by this. At lower stakes the price
  /// changes less.
  double zaviSuperExtraMultiple = 1;
};

/// Everything that a round depends on, apart from chance.
struct Terms {
  Cards cards;  ///< the cards, with the power-up's marks
  int unitaryStake = 1;
  bool freeSpin = false;
  const Bonus* bonus = &EmptyBonus;
  Tuning tuning;
};

/// What the player sees of a ball before buying it.
struct ExtraSilhouette {
  int firstAlgarism;  ///< first digit
  int color;
};

/// A round. It is computed completely before anything is shown. `ZaviEngine` books its prices and prizes, and
/// `RoundMotion` shows its draws.
class Round : public VBRound {
 public:
  /// In the list of balls, this number stands for the ball that the player has not picked yet.
  static constexpr int PLACEHOLDER = -1;

  /// Draws the default balls and decides whether there are extra balls. With `HandpickBonus` it stops before
  /// the ball that the player picks.
  Round(const Terms& terms, Chance& chance);
  Round(const Round&) = delete;

  const Terms& terms() const { return terms_; }
  const Cards& cards() const { return terms_.cards; }
  const Bonus& bonus() const { return *terms_.bonus; }
  /// How many balls a round has: 34 default balls, or 36 with `AdditionalDefaultBallsBonus`. Together with
  /// all extra balls there are 45 or 47.
  int defaultBalls() const { return bonus().defaultBalls; }
  int totalBalls() const { return defaultBalls() + ZaviStatics::TOTAL_EXTRA_BALLS; }

  // All draws until now. References to them are valid as long as the round exists.
  const std::vector<Draw>& draws() const { return draws_; }
  int ballsDrawn() const { return static_cast<int>(draws_.size()); }
  const Draw& lastDraw() const { return draws_.back(); }
  /// The draw before `draw`, or null for the first of the round.
  const Draw* previousDraw(const Draw& draw) const { return draw.ix > 0 ? &draws_[draw.ix - 1] : nullptr; }
  /// The state that the card hit by `draw` had before this ball. Null if no earlier ball has hit that card.
  const CardMatches* previousCardMatches(const Draw& draw) const;
  /// The current state of a card.
  const CardMatches& cardMatches(int card) const { return played_[card]; }
  /// The drawn balls, followed by those to come.
  const std::vector<int>& balls() const { return balls_; }
  /// The numbers that would complete a pattern, card by card and row by row.
  std::vector<int> retrieveMissingBalls() const;

  // The prize until now.
  int payout() const;
  StatsMoney payoutMoney() const override { return StatsMoney::makeCoins(payout()); }
  /// The number of marked squares with a fish. Each of them pays 1 cash.
  int cashFish() const;
  /// Whether a card is full.
  bool jackpot() const;
  /// The VIP jackpot, if this round has won it. The jackpot session sets it.
  std::optional<StatsMoney> jackpotMoney;

  // With `HandpickBonus` the player picks one of the default balls.
  bool awaitsPick() const { return ballsDrawn() < defaultBalls(); }
  /// Draws the picked ball and the rest of the default balls. Throws when the number has been drawn or is on
  /// no card.
  void resumeAfterPickingBalls(int ball);

  // The balls on offer after the default balls: extra balls for coins, then super extra balls for cash.
  bool extraEnabled() const { return extraEnabled_; }
  bool superExtraEnabled() const { return superExtraEnabled_; }
  bool onOffer() const { return extraEnabled_ || superExtraEnabled_; }
  /// Whether the next ball is the first super extra ball.
  bool superExtraJustEnabled() const { return superExtraEnabled_ && superExtraDrawn() == 0; }
  /// `extrasDrawn` counts the extra balls that have been drawn, including super extra balls. It is negative
  /// until all default balls have been drawn. `superExtraDrawn` counts only the super extra balls. It is
  /// negative until all extra balls for coins have been drawn.
  int extrasDrawn() const { return ballsDrawn() - defaultBalls(); }
  int superExtraDrawn() const { return extrasDrawn() - ZaviStatics::EXTRA_BALLS; }

  /// Prices of all extra balls, as positive amounts. A price is known when the ball before it has been drawn.
  /// Free balls have the price 0, which is known from the start.
  using Prices = std::array<std::optional<StatsMoney>, ZaviStatics::TOTAL_EXTRA_BALLS + 1>;
  const Prices& extraStakes() const { return extraStakes_; }
  bool extraStakesAvailable() const { return extrasDrawn() >= 0; }
  /// The price of the next ball. No value when none can be bought.
  std::optional<StatsMoney> extraStake() const;

  /// What the player may see of the next extra balls. Throws unless `ExtraSilhouetteBonus` is active.
  std::vector<ExtraSilhouette> getExtraSilhouettes() const { return silhouettes(ZaviStatics::EXTRA_BALLS); }
  std::vector<ExtraSilhouette> getSuperExtraSilhouettes() const {
    return silhouettes(ZaviStatics::SUPER_EXTRA_BALLS);
  }

  /// Draws the next extra ball and computes the price of the one after it. Throws when no extra ball is left
  /// to draw.
  const Draw& drawExtra(Chance& chance);
  /// Ends the offer of extra balls.
  void end();
  bool roundEnded() const { return roundEnded_; }

 private:
  void compute(Chance& chance);
  bool steersAway(Chance& chance) const;
  void drawUpTo(int count);
  void drawNext();
  void putOffWinningBall(Chance& chance);
  void endDefault();
  bool evaluateExtra();
  void evaluateSuperExtra();
  void calculateExtraStakes();
  std::vector<ExtraSilhouette> silhouettes(int count) const;

  struct Place {
    int card = -1;
    Square square;
  };

  Terms terms_;
  Paytable paytable_;
  std::array<Place, ZaviStatics::NUMBERS + 1> places_;  ///< card and square of each number
  std::vector<int> balls_;
  std::array<CardMatches, ZaviStatics::CARDS> played_;
  std::vector<Draw> draws_;
  Prices extraStakes_;
  bool extraEnabled_ = false;
  bool superExtraEnabled_ = false;
  bool roundEnded_ = false;
};

/// A ball that the player has just bought. Its draw is `round->lastDraw()`.
struct Extra {
  Round* round;
  int ball;
};

}  // namespace varlo::zavi
