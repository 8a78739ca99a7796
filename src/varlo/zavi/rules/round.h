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

/// The stakes that a card may have.
inline constexpr std::array<int, 5> STAKES{1, 2, 3, 5, 10};

/// What the server may tune. As it stands here, nothing is steered and a ball costs what it is worth.
struct Tuning {
  double zaviFloat = 0;   ///< above 0 rounds without a prize are drawn anew, below 0 those with one
  double elasticity = 0;  ///< is added to it; below 0 it also puts off bought balls that would win
  double zaviExtraMultiple = 1;
  double zaviSuperExtraMultiple = 1;  ///< at the highest stake
};

/// All that a round depends on, apart from chance.
struct Terms {
  Cards cards;  ///< with the marks of the power-up
  int unitaryStake = 1;
  bool freeSpin = false;
  const Bonus* bonus = &EmptyBonus;
  Tuning tuning;
};

/// What shows of a ball before it is bought.
struct ExtraSilhouette {
  int firstAlgarism;  ///< its tens
  int color;
};

/// A round, computed before anything of it is shown. It knows no balance and no screen: `ZaviEngine` books
/// what it says, and playback replays its draws.
class Round : public VBRound {
 public:
  /// Holds the place of the ball that the player will pick.
  static constexpr int PLACEHOLDER = -1;

  /// Draws the default balls, steered, and decides on extra balls. Under `HandpickBonus` it stops before the
  /// ball that the player picks.
  Round(const Terms& terms, Chance& chance);
  Round(const Round&) = delete;

  const Terms& terms() const { return terms_; }
  const Cards& cards() const { return terms_.cards; }
  const Bonus& bonus() const { return *terms_.bonus; }
  /// 34 or 36, and with all that can be bought 45 or 47.
  int defaultBalls() const { return bonus().defaultBalls; }
  int totalBalls() const { return defaultBalls() + ZaviStatics::TOTAL_EXTRA_BALLS; }

  // What has been drawn. A draw stays where it is for as long as the round lives.
  const std::vector<Draw>& draws() const { return draws_; }
  int ballsDrawn() const { return static_cast<int>(draws_.size()); }
  const Draw& lastDraw() const { return draws_.back(); }
  /// Null for the first.
  const Draw* previousDraw(const Draw& draw) const { return draw.ix > 0 ? &draws_[draw.ix - 1] : nullptr; }
  /// The card of that draw as its ball before left it; null at its first.
  const CardMatches* previousCardMatches(const Draw& draw) const;
  /// A card as it stands now.
  const CardMatches& cardMatches(int card) const { return played_[card]; }
  /// Those drawn, then those to come.
  const std::vector<int>& balls() const { return balls_; }
  /// The numbers that would complete something, card by card and row by row.
  std::vector<int> retrieveMissingBalls() const;

  // What it has won so far.
  int payout() const;
  StatsMoney payoutMoney() const override { return StatsMoney::makeCoins(payout()); }
  /// How many fish were caught.
  int cashFish() const;
  /// A card is full.
  bool jackpot() const;
  /// What a VIP player gets on top for that; the jackpot session writes it down here.
  std::optional<StatsMoney> jackpotMoney;

  // The ball that the player picks.
  bool awaitsPick() const { return ballsDrawn() < defaultBalls(); }
  /// Draws it and the rest of the default balls. Throws for a number that is not still to come.
  void resumeAfterPickingBalls(int ball);

  // Extra balls for coins, then super extra balls for cash.
  bool extraEnabled() const { return extraEnabled_; }
  bool superExtraEnabled() const { return superExtraEnabled_; }
  bool onOffer() const { return extraEnabled_ || superExtraEnabled_; }
  /// The first super extra ball is the next.
  bool superExtraJustEnabled() const { return superExtraEnabled_ && superExtraDrawn() == 0; }
  /// Both are negative before their time.
  int extrasDrawn() const { return ballsDrawn() - defaultBalls(); }
  int superExtraDrawn() const { return extrasDrawn() - ZaviStatics::EXTRA_BALLS; }

  /// The prices, positive, from the first extra ball on. Each is known once the ball before it is drawn; a
  /// free one is nil and known from the start.
  using Prices = std::array<std::optional<StatsMoney>, ZaviStatics::TOTAL_EXTRA_BALLS + 1>;
  const Prices& extraStakes() const { return extraStakes_; }
  bool extraStakesAvailable() const { return extrasDrawn() >= 0; }
  /// That of the next ball; there is one whenever a ball is on offer.
  std::optional<StatsMoney> extraStake() const;

  /// The next six and the next five balls. They throw under any power-up but `ExtraSilhouetteBonus`.
  std::vector<ExtraSilhouette> getExtraSilhouettes() const { return silhouettes(ZaviStatics::EXTRA_BALLS); }
  std::vector<ExtraSilhouette> getSuperExtraSilhouettes() const {
    return silhouettes(ZaviStatics::SUPER_EXTRA_BALLS);
  }

  /// Draws the ball on offer and prices the next; throws when there is none.
  const Draw& drawExtra(Chance& chance);
  /// Nothing is on offer any more.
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
  std::array<Place, ZaviStatics::NUMBERS + 1> places_;  ///< of each number
  std::vector<int> balls_;
  std::array<CardMatches, ZaviStatics::CARDS> played_;
  std::vector<Draw> draws_;
  Prices extraStakes_;
  bool extraEnabled_ = false;
  bool superExtraEnabled_ = false;
  bool roundEnded_ = false;
};

/// A ball that was bought. Its draw is the round's last.
struct Extra {
  Round* round;
  int ball;
};

}  // namespace varlo::zavi
