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

/// Values with which the server can change how often players win, and what extra balls cost.
struct Tuning {
  /// With 0.1, a tenth of the rounds without a prize are drawn again, so players win more often. With -0.1,
  /// this happens to a tenth of the rounds with a prize.
  double zaviFloat = 0;
  /// Above 0, players win more often. Below 0, they win less often, also with extra balls. The limits are -1
  /// and 1.
  double elasticity = 0;
  double zaviExtraMultiple = 1;
  /// The factor for the price of extra balls that cost cash instead of coins, at the highest stake. At lower
  /// stakes the factor is closer to 1.
  double zaviSuperExtraMultiple = 1;
};

/// Everything that a round depends on, apart from chance.
struct Terms {
  Cards cards;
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
  /// With `HandpickBonus`, this number keeps a place in the list of balls for the one that the player will
  /// pick.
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

  // The balls drawn so far. References to them stay valid while the round exists.
  const std::vector<Draw>& draws() const { return draws_; }
  int ballsDrawn() const { return static_cast<int>(draws_.size()); }
  const Draw& lastDraw() const { return draws_.back(); }
  /// The draw before `draw`, or null for the first of the round.
  const Draw* previousDraw(const Draw& draw) const { return draw.ix > 0 ? &draws_[draw.ix - 1] : nullptr; }
  /// Looks for the last ball before `draw` with a number on the same card. Returns the card as it was after
  /// that ball, or null if there is none.
  const CardMatches* previousCardMatches(const Draw& draw) const;
  /// Returns a card with the squares that are marked so far, and the patterns that have won.
  const CardMatches& cardMatches(int card) const { return played_[card]; }
  /// The drawn balls, followed by those to come.
  const std::vector<int>& balls() const { return balls_; }
  /// The numbers that would complete a pattern, card by card and row by row.
  std::vector<int> retrieveMissingBalls() const;

  // The prize until now.
  int payout() const;
  StatsMoney payoutMoney() const override { return StatsMoney::makeCoins(payout()); }
  /// Whether a card is full.
  bool jackpot() const;

  // With the power-up `HandpickBonus`, the round waits until the player has picked a ball, and then
  // continues.
  bool awaitsPick() const { return ballsDrawn() < defaultBalls(); }
  /// Continues the round with the ball that the player has picked. Throws when this number can no longer be
  /// drawn.
  void resumeAfterPickingBalls(int ball);

  // The balls on offer after the default balls: extra balls for coins, then super extra balls for cash.
  bool extraEnabled() const { return extraEnabled_; }
  bool superExtraEnabled() const { return superExtraEnabled_; }
  bool onOffer() const { return extraEnabled_ || superExtraEnabled_; }
  /// Whether the next ball on offer is the first super extra ball. Super extra balls cost cash, the other
  /// extra balls cost coins.
  bool superExtraJustEnabled() const { return superExtraEnabled_ && superExtraDrawn() == 0; }
  /// How many extra balls have been drawn, and how many super extra balls, which cost cash. Either number is
  /// negative while other balls must come first.
  int extrasDrawn() const { return ballsDrawn() - defaultBalls(); }
  int superExtraDrawn() const { return extrasDrawn() - ZaviStatics::EXTRA_BALLS; }

  /// The prices of all extra balls; 0 for a free ball. A price is empty until it is known.
  using Prices = std::array<std::optional<StatsMoney>, ZaviStatics::TOTAL_EXTRA_BALLS + 1>;
  const Prices& extraStakes() const { return extraStakes_; }
  bool extraStakesAvailable() const { return extrasDrawn() >= 0; }
  /// The price of the next extra ball, if it is known. Whether the ball can be bought is `onOffer`.
  std::optional<StatsMoney> extraStake() const;

  /// Returns the colours of the next extra balls, which the power-up `ExtraSilhouetteBonus` shows to the
  /// player. Throws when this power-up is not active.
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
  /// the card and the square of each number; no number is on two cards
  std::array<Place, ZaviStatics::NUMBERS + 1> places_;
  std::vector<int> balls_;
  std::array<CardMatches, ZaviStatics::CARDS> played_;
  std::vector<Draw> draws_;
  Prices extraStakes_;
  bool extraEnabled_ = false;
  bool superExtraEnabled_ = false;
  bool roundEnded_ = false;
};

/// An extra ball that the player has just bought. `round->lastDraw()` tells what it has won.
struct Extra {
  Round* round;
  int ball;
};

}  // namespace varlo::zavi
