// Tests the balls, prizes and prices of rounds, without a player, a window or a clock.
#include "varlo/zavi/rules/round.h"

#include <numeric>
#include <set>

#include <gmock/gmock.h>

#include "platform/core/random.h"
#include "support/isolated_test.h"
#include "varlo/chance.h"

namespace varlo::zavi {
namespace {

using testing::ElementsAre;
using P = Pattern;

std::string ids(const PatternList& patterns) {
  std::string text;
  for (const Pattern& pattern : patterns) text += (text.empty() ? "" : " ") + std::string(pattern.id);
  return text;
}

/// How each square of a card is marked, row by row. Each digit is a `MatchType`.
std::string types(const CardMatches& card) {
  // In these tests 0 is unmarked, 1 marked, 2 part of a won pattern, 3 just hit, 4 just hit within
  // a won pattern, and 5 the one square that a pattern lacks. "31511" is a row whose column 0 was
  // just hit and whose column 2 is missing.
  std::string text;
  for (Square square : Squares::all()) {
    if (square.column == 0 && square.row > 0) text += ' ';
    text += static_cast<char>('0' + card.matchType(square));
  }
  return text;
}

std::string price(const std::optional<StatsMoney>& money) {
  if (!money) return "?";
  return money->hasCash() ? std::to_string(money->cash) + "$" : std::to_string(money->coins);
}

/// Lets a test set the random numbers that decide whether the game secretly changes the result of a round.
struct RolledChance : HeldChance {
  // Both steering rolls share one number. It changes nothing until a test sets the tuning, because
  // the fixture starts with both steering values at 0.
  double steeringRoll() override { return roll; }
  double extraSteeringRoll() override { return roll; }
  double extraSwapRoll() override { return swap; }

  double roll = 0.5;
  double swap = 0;
};

/// The first card has the numbers from 1 to 15, the second those up to 30, and so on.
class RoundTest : public IsolatedTest {
 protected:
  // Numbers run down the columns, so a square holds 15 * card + 3 * column + row + 1, with all
  // three counted from 0. Square {1, 1} of the second card is 15 + 3 + 1 + 1 = 20.
  RoundTest() {
    Random::ME->seed(15);
    std::vector<int> numbers(ZaviStatics::DEALT_NUMBERS);
    std::iota(numbers.begin(), numbers.end(), 1);
    terms.cards = Config::createCards(numbers);
    terms.tuning = {0, 0, 1.245, 1.27};
  }

  // Set the stake and any held points first: the cards are prepared here with both, and `play()`
  // uses them as they are then.
  void under(const Bonus& bonus) {
    terms.bonus = &bonus;
    bonus.processCards(terms.cards, terms.unitaryStake, chance);
  }
  // The script goes in front of the rounds already queued, so it is drawn first and the others
  // remain for a second draw. Each call replaces the previous round, which ends the references
  // that `ball()` gave out.
  Round& play(const Script& script) {
    chance.rounds.push_front(script);
    return played.emplace(terms, chance);
  }
  void buy(int balls) {
    for (; balls > 0; --balls) played->drawExtra(chance);
  }
  const Draw& ball(int count) { return played->draws().at(count - 1); }
  /// The balls that have won something, as "10:4 20:46". Here, the tenth ball has won 4 coins.
  std::string gains() {
    std::string text;
    for (const Draw& draw : played->draws()) {
      if (draw.additionalPayout() == 0) continue;
      text += (text.empty() ? "" : " ") + std::to_string(draw.ix + 1) + ":" +
              std::to_string(draw.additionalPayout());
    }
    return text;
  }

  Terms terms;
  RolledChance chance;
  std::optional<Round> played;
};

// Sixty different numbers on four cards of fifteen mean that no two cards of a deal share one.
// Over twenty deals, 90 different numbers turn up, all above 0 and none above 90, so each from 1
// to 90 can be dealt.
TEST_F(RoundTest, ADealHasSixtyNumbersThatRiseDownTheColumns) {
  std::set<int> ever;
  for (int deal = 0; deal < 20; ++deal) {
    std::set<int> dealt;
    for (const Card& card : Config::createCards(chance.deal())) {
      int before = 0;
      for (int i = 0; i < SQUARES; ++i) {
        int number = card.getNumber(i % ROWS, i / ROWS);
        EXPECT_GT(number, std::exchange(before, number));
        dealt.insert(number);
      }
    }
    EXPECT_EQ(dealt.size(), 60u);
    // `merge()` moves numbers out of `dealt`, so its size has to be checked before.
    ever.merge(dealt);
  }
  EXPECT_EQ(ever.size(), 90u);
  EXPECT_EQ(*ever.rbegin(), 90);
}

TEST_F(RoundTest, ACardPaysItsGreatestPatterns) {
  auto lineThenDouble = Script().win(P::LINE_1, 10).win(P::DOUBLE_LINE_12, 20);
  auto boxThenDouble = Script().win(P::BOX, 10).win(P::LINE_1, 15).win(P::DOUBLE_LINE_12, 20);
  const struct {
    const Bonus& bonus;
    int stake;
    Script script;
    const char* gains;
    const char* won;
    int payout;
  } cases[] = {
      {EmptyBonus, 1, Script(), "", "", 0},
      {EmptyBonus, 3, Script().win(P::LINE_3, 34), "34:12", "LINE_3", 12},
      {EmptyBonus, 1, Script().win(P::LINE_3, 35), "", "", 0},
      {EmptyBonus, 2, Script().win(P::LINE_2, 5).win(P::LINE_2, 12, 3), "5:8 12:8", "LINE_2", 16},
      {EmptyBonus, 1, lineThenDouble, "10:4 20:46", "DOUBLE_LINE_12", 50},
      {EmptyBonus, 10, Script(lineThenDouble).win(P::FULL, 30), "10:40 20:460 30:9500", "FULL", 10000},
      {DoublePayoutBonus, 2, lineThenDouble, "10:8 20:192", "DOUBLE_LINE_12", 200},
      {DoublePayoutBonus, 1, Script(lineThenDouble).win(P::FULL, 30), "10:4 20:96 30:900", "FULL", 1000},
      {EmptyBonus, 1, boxThenDouble, "15:4 20:46", "DOUBLE_LINE_12", 50},
      {BoxPatternBonus, 1, boxThenDouble, "10:80 15:4 20:46", "BOX DOUBLE_LINE_12", 130},
      {BoxPatternBonus, 1, Script(boxThenDouble).win(P::FULL, 30), "10:80 15:4 20:46 30:870", "FULL", 1000},
      {AdditionalDefaultBallsBonus, 1, Script().win(P::LINE_3, 36), "36:4", "LINE_3", 4},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    terms.unitaryStake = c.stake;
    under(c.bonus);
    Round& round = play(c.script);
    EXPECT_EQ(gains(), c.gains);
    EXPECT_EQ(ids(round.cardMatches(0).patterns), c.won);
    EXPECT_EQ(round.payout(), c.payout);
    EXPECT_EQ(round.jackpot(), c.won == std::string("FULL"));
  }
}

// Later balls must not alter what an earlier draw shows. At the ninth ball the double line is
// worth 50 - 4 = 46, since its first line is paid, and the number to peel is 7, from column 2 of
// the top row. At the 14th, the third line would fill the card: 1000 - 50 = 950. The single line
// missing at the fourth ball gives no number to peel.
TEST_F(RoundTest, EachDrawKeepsItsCardAsItStood) {
  play(Script()
           .win(P::LINE_2, 5)
           .oneShort(P::DOUBLE_LINE_12, 9)
           .win(P::DOUBLE_LINE_12, 10)
           .oneShort(P::LINE_3, 14));
  const struct {
    int ball;
    const char* types;
    const char* won;
    const char* oneShort;
    int expectation;
    std::vector<int> peeled;
  } cases[] = {
      {4, "00000 31511 00000", "", "LINE_2", 4, {}},
      {5, "00000 22422 00000", "LINE_2", "", 0, {}},
      {9, "31511 22222 00000", "", "DOUBLE_LINE_12", 46, {7}},
      {10, "22422 22222 00000", "DOUBLE_LINE_12", "", 0, {}},
      {14, "22222 22222 31511", "", "FULL", 950, {9}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.ball);
    const CardMatches& card = ball(c.ball).cardMatches;
    EXPECT_EQ(types(card), c.types);
    EXPECT_EQ(ids(card.newPatterns), c.won);
    EXPECT_EQ(ids(card.newMissingPatterns), c.oneShort);
    EXPECT_EQ(card.calculateXp(), c.expectation);
    EXPECT_EQ(card.colorPeelNumbers(), c.peeled);
  }
  // Addresses are compared: the result is the object kept in the card's earlier draw, not a copy,
  // and null if there is none.
  EXPECT_EQ(played->previousCardMatches(ball(10)), &ball(9).cardMatches);
  EXPECT_EQ(played->previousCardMatches(ball(1)), nullptr);
}

TEST_F(RoundTest, ASquareIsWorthWhatItAddsToThePatternsOfTheSameBall) {
  play(Script().oneShort(P::LINE_1, 4).win(P::LINE_2, 9));
  const CardMatches& card = ball(9).cardMatches;
  EXPECT_EQ(ids(card.missingOnePatterns), "DOUBLE_LINE_12");
  EXPECT_EQ(ids(card.xpectation({0, 2})->list), "DOUBLE_LINE_12");
  EXPECT_EQ(card.xpectation({0, 2})->expectation, 46);
  MissingPatternsHolder holder = *card.xpectation({0, 2});
  EXPECT_FALSE(holder.removePattern(P::FULL));
  EXPECT_TRUE(holder.removePattern(P::DOUBLE_LINE_12));
  EXPECT_FALSE(holder.removePattern(P::DOUBLE_LINE_12)) << "it was empty before";

  BestMissingOnePattern best;
  // The second card has no prize in reach, so the expectation stays 0 and the ball stays outside
  // the first card's 1 to 15. The missing square {0, 2} is 3 * 2 + 0 + 1 = 7.
  best.consider(played->cardMatches(1));
  EXPECT_EQ(best.xp, 0);
  EXPECT_GT(best.ball, 15);
  best.consider(card);
  EXPECT_EQ(best.ball, 7);

  // One ball would now complete both the box and the double line, so the two gains add up.
  under(BoxPatternBonus);
  play(Script().oneShort(P::BOX, 8).win(P::LINE_2, 10).oneShort(P::DOUBLE_LINE_12, 12));
  EXPECT_EQ(ball(12).cardMatches.calculateXp(), 80 + 46);
}

// With no more than a single line in reach no ball is offered, except on a free spin. Near a full
// card, six balls for coins are followed by five for cash. The coin prices agree with the open
// gain divided by the balls left, times the tuning's 1.245, rounded up: 950 / 26 * 1.245 is about
// 45.5, so 46. `AdditionalDefaultBallsBonus` starts two balls later, hence at 50, the third price
// without it.
TEST_F(RoundTest, ABallCostsWhatTheCardsCanStillWin) {
  auto nearDouble = Script().oneShort(P::DOUBLE_LINE_12, 20);
  auto nearFull = Script().oneShort(P::FULL, 20);
  const struct {
    const Bonus& bonus;
    int stake;
    bool freeSpin;
    Script script;
    const char* prices;  ///< the prices of all balls that are offered
  } cases[] = {
      {EmptyBonus, 1, false, Script(), ""},
      {EmptyBonus, 1, false, Script().win(P::LINE_1, 10).oneShort(P::LINE_1, 20, 1), ""},
      {EmptyBonus, 1, true, Script(), "1 1 1 1 1 1"},
      {EmptyBonus, 1, false, nearDouble, "3 3 3 3 3 3"},
      {EmptyBonus, 5, false, nearDouble, "12 12 12 13 14 14"},
      {EmptyBonus, 1, false, Script(nearDouble).win(P::DOUBLE_LINE_12, 36), "3 3 1 1 1 1"},
      {EmptyBonus, 1, false, nearFull, "46 48 50 52 54 57 3$ 3$ 3$ 3$ 4$"},
      {EmptyBonus, 10, false, nearFull, "455 474 493 515 538 564 31$ 32$ 34$ 36$ 39$"},
      {EmptyBonus, 1, false, Script().win(P::FULL, 20), "1 1 1 1 1 1 1$ 1$ 1$ 1$ 1$"},
      {AdditionalDefaultBallsBonus, 1, false, nearFull, "50 52 54 57 60 63 3$ 3$ 4$ 4$ 4$"},
      {FreeExtrasBonus, 1, false, nearDouble, "0 3 3 3 0 3"},
      {FreeExtrasBonus, 1, false, Script(), ""},
      // A ball costs more when the cards can win more with it. From the third ball on, another card has lines
      // that lack only one square, so the prices rise.
      {PunchBonus, 5, false, nearDouble, "12 12 13 15 17 19"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    terms.unitaryStake = c.stake;
    terms.freeSpin = c.freeSpin;
    chance.freeExtras = {{4, 0}};
    chance.points = {{1, 0}, {1, 0}, {1, 0}, {1, 0}};
    under(c.bonus);
    Round& round = play(c.script);
    std::string prices;
    for (; round.onOffer(); buy(1)) {
      prices += (prices.empty() ? "" : " ") + price(round.extraStake());
      // The flag is up at exactly six extra balls and down again at the seventh.
      EXPECT_EQ(round.superExtraJustEnabled(), round.extrasDrawn() == 6);
    }
    EXPECT_EQ(prices, c.prices);
    EXPECT_THROW(buy(1), MorveskError);
  }

  play(nearFull).end();
  EXPECT_FALSE(played->onOffer());
}

// The two tuning values are added. A positive sum rejects a blank round and a negative one a
// winning round, if the roll is below the size of the sum. -0.36 + 0.5 = 0.14, so 0.13 draws again
// and 0.15 does not. A full card stands even at -1.
TEST_F(RoundTest, SteeringDrawsOnceMoreAndNeverTakesAFullCard) {
  auto blank = Script(), line = Script().win(P::LINE_1, 10), full = Script().win(P::FULL, 30);
  const struct {
    const Bonus& bonus;
    double zaviFloat, elasticity, roll;
    Script first;
    bool again;
  } cases[] = {
      {EmptyBonus, 0, 0, 0, blank, false},         {EmptyBonus, 0, 0, 0, line, false},
      {EmptyBonus, 0.5, 0, 0.49, blank, true},     {EmptyBonus, 0.5, 0, 0.5, blank, false},
      {EmptyBonus, 0.5, 0, 0, line, false},        {EmptyBonus, -0.5, 0, 0.49, line, true},
      {EmptyBonus, -0.5, 0, 0, blank, false},      {EmptyBonus, -1, 0, 0, full, false},
      {EmptyBonus, -0.36, 0.5, 0.13, blank, true}, {EmptyBonus, -0.36, 0.5, 0.15, blank, false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    terms.tuning = {c.zaviFloat, c.elasticity};
    chance.roll = c.roll;
    // A rejected round uses up the first of these scripts and leaves one, otherwise both are left.
    // The full card must remain in the queue: the second round stands, even where its win would be
    // rejected again.
    chance.rounds = {Script().win(P::LINE_3, 7, 2), full};
    play(c.first);
    EXPECT_EQ(chance.rounds.size(), c.again ? 1u : 2u);
    EXPECT_EQ(gains() == "7:4", c.again);
    EXPECT_EQ(played->ballsDrawn(), 34);
  }

  terms.tuning = {-0.36};
  // These power-ups raise the limit below which a win is rejected: for `PunchBonus` it is 0.36 +
  // 0.25 = 0.61. Each limit is tried 0.001 below and above.
  const std::map<const Bonus*, double> LOWERED{{&PunchBonus, 0.25},   {&HammerBonus, 0.1},
                                               {&BombBonus, 0.35},    {&AdditionalDefaultBallsBonus, 0.2},
                                               {&HandpickBonus, 0.2}, {&CashFishBonus, 0.15}};
  for (const Bonus* bonus : BOARD) {
    if (*bonus == KartSquare) continue;
    under(*bonus);
    for (double beside : {-0.001, 0.001}) {
      chance.roll = 0.36 + (LOWERED.contains(bonus) ? LOWERED.at(bonus) : 0) + beside;
      chance.rounds = {blank};
      play(line);
      EXPECT_EQ(chance.rounds.empty(), beside < 0) << bonus->bonusName;
    }
  }
}

// A roll below 0.3 swaps the winning ball with a later one, and `swap` chooses which: 0 takes the
// 36th, 0.9999 the 59th. The order stays if the 35th ball does not win, and also under
// `ExtraSilhouetteBonus`, which shows the coming balls in advance.
TEST_F(RoundTest, ANegativeElasticityPutsOffABoughtBallThatWouldWin) {
  const struct {
    const Bonus& bonus;
    double elasticity, roll, swap;
    int winsWith, endsAs;
  } cases[] = {
      {EmptyBonus, -0.3, 0.29, 0, 35, 36}, {EmptyBonus, -0.3, 0.29, 0.9999, 35, 59},
      {EmptyBonus, -0.3, 0.3, 0, 35, 35},  {EmptyBonus, 0.3, 0, 0, 35, 35},
      {EmptyBonus, -0.3, 0, 0, 36, 36},    {ExtraSilhouetteBonus, -0.3, 0, 0, 35, 35},
  };
  for (const auto& c : cases) {
    // The two values cancel out, so the round itself is not drawn again and the script stands.
    terms.tuning = {-c.elasticity, c.elasticity};
    chance.roll = c.roll;
    chance.swap = c.swap;
    under(c.bonus);
    Round& round = play(Script().oneShort(P::DOUBLE_LINE_12, 20).win(P::DOUBLE_LINE_12, c.winsWith));
    auto expected = round.balls();
    std::swap(expected[c.winsWith - 1], expected[c.endsAs - 1]);
    EXPECT_EQ(round.drawExtra(chance).ball, expected[34]) << &c - cases;
    EXPECT_EQ(round.balls(), expected) << &c - cases;
  }
}

// A silhouette holds the tens digit of the ball and the index of its card. Ball 35 hits {0, 0} of
// the second card, which is 16, hence (1, 1). The first list covers the six balls for coins, the
// second the five for cash.
TEST_F(RoundTest, OnlyItsPowerUpShowsTheComingBalls) {
  auto script = Script().oneShort(P::FULL, 20).hit({0, 0}, 35, 1).hit({2, 4}, 40, 3).hit({2, 4}, 41, 1);
  EXPECT_THROW(play(script).getExtraSilhouettes(), MorveskError);
  under(ExtraSilhouetteBonus);
  auto extras = play(script).getExtraSilhouettes();
  ASSERT_EQ(extras.size(), 6u);
  EXPECT_THAT(extras[0], testing::FieldsAre(1, 1));  // 16
  EXPECT_THAT(extras[5], testing::FieldsAre(6, 3));  // 60
  buy(6);
  ASSERT_EQ(played->getSuperExtraSilhouettes().size(), 5u);
  EXPECT_THAT(played->getSuperExtraSilhouettes()[0], testing::FieldsAre(3, 1));  // 30
}

// After 20 balls the round stops with a placeholder in the 21st place. The pick takes this place
// and the drawn balls move back by one, so 46, scripted as the 21st, comes 22nd. Picking 7
// completes the double line.
TEST_F(RoundTest, ThePickedBallComesNextAndTheRoundGoesOn) {
  under(HandpickBonus);
  chance.pickAfter = {20};
  Round& round = play(Script().oneShort(P::DOUBLE_LINE_12, 15).hit({0, 0}, 21, 3));
  EXPECT_EQ(round.ballsDrawn(), 20);
  EXPECT_EQ(round.balls()[20], Round::PLACEHOLDER);
  EXPECT_FALSE(round.onOffer());
  EXPECT_FALSE(round.extraStake());
  for (int wrong : {ball(1).ball, 61, Round::PLACEHOLDER}) {
    EXPECT_THROW(round.resumeAfterPickingBalls(wrong), MorveskError);
  }

  // Resuming adds draws, and the earlier ones must keep their address.
  const Draw* first = &ball(1);
  round.resumeAfterPickingBalls(7);
  EXPECT_EQ(gains(), "15:4 21:46");
  EXPECT_EQ(ball(22).ball, 46);
  EXPECT_EQ(round.ballsDrawn(), 34);
  EXPECT_EQ(std::set(round.balls().begin(), round.balls().end()).size(), round.balls().size());
  EXPECT_EQ(round.balls().size(), 60u);
  EXPECT_TRUE(round.extraEnabled());
  EXPECT_EQ(first, &ball(1));
  EXPECT_THROW(round.resumeAfterPickingBalls(round.balls().back()), MorveskError);

  std::set<int> positions;
  for (int i = 0; i < 500; ++i) positions.insert(chance.handPickPosition());
  EXPECT_EQ(positions.size(), 18u);
  EXPECT_EQ(*positions.begin(), 12);
}

// Four balls complete a line of five because {0, 0} is punched beforehand. One number per card is
// punched, here 1, 20, 39 and 58, which leaves 60 - 4 = 56 balls.
TEST_F(RoundTest, APunchedSquareCountsAndItsBallNeverComes) {
  chance.points = {{0, 0}, {1, 1}, {2, 2}, {0, 4}};
  under(PunchBonus);
  Round& round = play(Script().win(P::LINE_1, 4));
  EXPECT_EQ(gains(), "4:4");
  EXPECT_EQ(round.balls().size(), 56u);
  EXPECT_THAT(round.balls(), testing::Each(testing::Not(testing::AnyOf(1, 20, 39, 58))));
}

// Six balls mark the ends and middles of the outer rows. The seventh hits the bomb in the centre,
// which marks the other four squares, so two lines appear at once and pay 50 instead of 4 twice.
// The eighth hits a square that is already marked and pays nothing.
TEST_F(RoundTest, TheBombMarksItsXAndTwoLinesAtOnceAreOneDoubleLine) {
  under(BombBonus);
  Script script;
  int count = 0;
  for (Square square : Squares::drawn("X_X_X_____X_X_X")) script.hit(square, ++count);
  play(script.hit({1, 2}, 7).hit({0, 1}, 8));
  EXPECT_FALSE(ball(6).cardMatches.bombBlown);
  EXPECT_EQ(ball(6).cardMatches.specialType({1, 2}), CardMatches::BOMB);
  const CardMatches& blown = ball(7).cardMatches;
  EXPECT_TRUE(blown.bombBlown);
  EXPECT_EQ(blown.specialType({1, 2}), CardMatches::NOTHING);
  EXPECT_EQ(types(blown), "22222 00300 22222");
  EXPECT_EQ(ids(blown.newPatterns), "DOUBLE_LINE_13");
  EXPECT_EQ(types(ball(8).cardMatches), "24222 00100 22222");
  EXPECT_EQ(gains(), "7:50");
}

TEST_F(RoundTest, WhatTheHammerCompletesBelowIsAlwaysPaid) {
  chance.points = {{1, 2}, {1, 2}};
  under(HammerBonus);
  // A ball that hits the hammer on a card also marks a column of the card below. Here this completes a line
  // on the lower card, because earlier balls have marked the rest of it.
  auto before = Script().oneShort(P::LINE_1, 4, 1);
  // After ten balls the lower card lacks only {0, 2} in its top row, and columns 2 and 3 in the
  // rows below.
  int count = 4;
  for (Square square : Squares::drawn("_____XX__XXX__X")) before.hit(square, ++count, 1);

  play(Script(before).hit({1, 2}, 20).hit({0, 2}, 25, 1));
  EXPECT_EQ(gains(), "25:4");
  const CardMatches& hit = ball(20).cardMatches;
  EXPECT_EQ(hit.hammerHit, (Square{1, 2}));
  EXPECT_TRUE(hit.matches.contains(Squares::column(2)));
  // The power-up `HammerBonus` has completed a line on the lower card. By the rules, this line is only paid
  // with the next ball that marks the lower card, or with the round's last ball.
  EXPECT_EQ(types(*hit.hammerSiblingCardMatches), "11111 11101 11101");
  EXPECT_EQ(ids(hit.hammerSiblingCardMatches->newMissingPatterns), "");
  EXPECT_TRUE(ball(34).settled.empty());

  // No later ball marks the lower card, so its line is settled with the last ball, even if that
  // ball is the one that hits the hammer. Both lower rows then lack only column 3, the numbers 26
  // and 27.
  for (int falls : {20, 34}) {
    play(Script(before).hit({1, 2}, falls));
    EXPECT_EQ(gains(), "34:4");
    ASSERT_EQ(ball(34).settled.size(), 1u);
    EXPECT_EQ(types(ball(34).settled[0]), "22422 11151 11151");
    EXPECT_EQ(ball(34).maxPriority(), 1);
    EXPECT_EQ(ball(34).maxMissingPriority(), 2);
    EXPECT_THAT(ball(34).colorPeelNumbers(), ElementsAre(26, 27));
    EXPECT_EQ(price(played->extraStake()), "5");  // for two double lines
  }

  // Among bought balls, the line is paid with the ball that hits the hammer, since it is the last
  // one so far.
  terms.freeSpin = true;
  play(Script(before).hit({1, 2}, 36));
  buy(2);
  EXPECT_EQ(gains(), "36:4");

  // At -1 a winning round is drawn again, here as a blank one. If the steering overlooked the late
  // line, the round would stand and pay 4.
  terms.tuning.zaviFloat = -1;
  chance.rounds = {Script()};
  EXPECT_EQ(play(Script(before).hit({1, 2}, 20)).payout(), 0) << "steering sees the prize";
}

// Five fish on four cards make 1, 1, 1 and 2. The union has as many squares as there are fish, so
// no two cards have one in the same place.
TEST_F(RoundTest, ThereAreAsManyFishAsTheStakeOnAsManyCardsAsCanBe) {
  const std::map<int, std::multiset<int>> SHOALS{
      {1, {0, 0, 0, 1}}, {2, {0, 0, 1, 1}}, {3, {0, 1, 1, 1}}, {5, {1, 1, 1, 2}}, {10, {2, 2, 3, 3}}};
  for (const auto& [stake, shoals] : SHOALS) {
    terms.unitaryStake = stake;
    under(CashFishBonus);
    Squares all;
    std::multiset<int> sizes;
    for (const Card& card : terms.cards) {
      all = all | card.cashFishPositions;
      sizes.insert(card.cashFishPositions.size());
    }
    EXPECT_EQ(sizes, shoals);
    EXPECT_EQ(all.size(), stake);
  }
}

TEST_F(RoundTest, UnderEveryPowerUpWhatIsPaidIsWhatStandsOnTheCards) {
  terms.tuning.elasticity = -0.2;
  terms.freeSpin = true;
  Chance fair;
  // Power-up, stake and number of extras repeat after 17, 5 and 12 rounds. These share no factor,
  // so each combination comes at least three times in 3400 rounds.
  for (int i = 0; i < 3400; ++i) {
    const Bonus& bonus = *BOARD[i % BOARD_SQUARES];
    if (bonus == KartSquare) continue;
    terms.unitaryStake = STAKES[i % 5];
    under(bonus);
    Round round(terms, fair);
    if (round.awaitsPick()) round.resumeAfterPickingBalls(round.balls().back());
    for (int extras = i % 12; extras > 0 && round.onOffer(); --extras) round.drawExtra(fair);

    int gained = 0, seen = 0;
    for (const Draw& draw : round.draws()) gained += draw.additionalPayout();
    for (int card = 0; card < ZaviStatics::CARDS; ++card) {
      auto has = [&](const Pattern& pattern) {
        return round.cardMatches(card).matches.contains(pattern.squares);
      };
      // Three lines are the whole card, so the number of lines selects the prize. This total,
      // worked out from the marks alone, must match both the payout and the sum of the draws.
      int lines = has(P::LINE_1) + has(P::LINE_2) + has(P::LINE_3);
      seen += std::array{0, 4, bonus == DoublePayoutBonus ? 100 : 50, 1000}[lines];
      if (bonus == BoxPatternBonus && has(P::BOX) && lines < 3) seen += 80;
    }
    ASSERT_EQ(round.payout(), seen * terms.unitaryStake) << bonus.bonusName;
    ASSERT_EQ(gained, round.payout()) << bonus.bonusName;
  }
}

// The first throw makes 12, the later ones 3. Square 16 leads to (16 + 12) % 17 = 11, which
// refuses at a roll below 0.1, and the second throw then leads to 2.
TEST_F(RoundTest, TwoSquaresOfTheBoardRefuseOneLandingInTen) {
  struct Dice : Chance {
    std::array<int, 2> dice() override { return thrown++ < sixes ? std::array{6, 6} : std::array{1, 2}; }
    double cancelRoll() override { return roll; }
    int thrown = 0, sixes = 1;
    double roll = 0;
  };
  for (int square = 0; square < BOARD_SQUARES; ++square) {
    for (double roll : {0.099, 0.1}) {
      Dice dice;
      dice.roll = roll;
      int target = (square + 12) % 17;
      bool refused = roll < 0.1 && (target == 1 || target == 11);
      EXPECT_EQ(DiceRoll::from(square, dice).target, refused ? (square + 3) % 17 : target);
    }
  }
  // Each throw from square 16 is refused here, so the search has to end by itself, after 51
  // throws.
  Dice stubborn;
  stubborn.sixes = 100;
  EXPECT_THROW(DiceRoll::from(16, stubborn), MorveskError);
  EXPECT_EQ(stubborn.thrown, 51);
}

}  // namespace
}  // namespace varlo::zavi
