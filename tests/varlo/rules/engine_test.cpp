// Tests the room's engine with the player's money, and with a screen that only records the calls.
#include <gmock/gmock.h>

#include "domain/context/game_services.h"
#include "domain/flags/flags.h"
#include "platform/core/random.h"
#include "support/model.h"
#include "varlo/chance.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/games/control_info.h"
#include "varlo/games/game_events.h"
#include "varlo/games/stats_actions.h"
#include "varlo/navigation/screens.h"
#include "varlo/zavi/session/board.h"
#include "varlo/zavi/session/forced_balls.h"
#include "varlo/zavi/session/kart_bonus.h"

namespace varlo::zavi {
namespace {

// Ids of stored flags. The board flag packs square and remaining rounds into one number, 2000 +
// 1000 * square + rounds, so 13025 is square 11, the bomb, with 25 rounds left. The other two
// count free spins.
constexpr int BOARD_FLAG = 68, FREE_SPINS = 24, VIP_SPINS = 72;

struct Notes {
  void note(const std::string& word) { text += (text.empty() ? "" : " ") + word; }
  // Hands out the notes and empties them, so each check sees only what has happened since the one
  // before.
  std::string take() { return std::exchange(text, ""); }
  std::string text;
};

/// Records every booking as the id of its action and the amount, such as "253:-4 256:1$". Amounts of cash end
/// with "$".
struct Books : GameServices, Notes {
  void moneyBooked(const StatsMoney& money) override {
    // Follows the balance even when the notes are off. It starts at 0, so it stays 0 only if
    // neither cash nor coins ever fall below zero.
    lowest = std::min({lowest, MainStats::ME->cash(), MainStats::ME->coins()});
    if (!detailed) return;
    note(std::to_string(money.action->id) + ":" + std::to_string(money.objects()) +
         (money.hasCash() ? "$" : ""));
  }
  bool detailed = true;
  int lowest = 0;
};

struct Events : GameEventsController, Notes {
  void delegate(GameEvent& event, const Value::List&) override { note(event.id()); }
};

/// Decides by the same rules as the bar whether the player can pay. A round must leave the player at least
/// one coin. An extra ball may cost the last coin.
struct StrictHud : TestHud {
  bool checkMoney(const Money& money, int) override {
    auto& stats = *MainStats::ME;
    return stats.testFreeForDispatch() && stats.tryCash(money.cash) >= 0 && stats.tryCoins(money.coins) >= 0;
  }
  bool checkMoneyAndMoonwalk(VBNewRound& request, Callback<VBNewRound&> update) override {
    // Prices are negative, so tryCoins gives what would be left. With 20 coins at stake 10 the
    // price of 40 leaves -20, stake 5 leaves 0, and stake 3 leaves 8, which is accepted.
    while (MainStats::ME->tryCoins(request.getMoney().coins) <= 0) {
      // Has to come before the step down, because a step down from stake 1 goes round to 10 and
      // the loop would begin again.
      if (request.minimalStake()) return false;
      request.moonwalkStake();
      update(request);
    }
    return true;
  }
  bool canBotherWithAutomaticPopups() const override { return popups; }
  bool popups = true;
};

struct NotingNavigator : TestNavigator {
  void autoInitiatedLock(bool on) override { locked = on; }
  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation, Value::List carry) override {
    // An invocation of high priority does not wait its turn, and such a share is not recorded.
    bool waits = !invocation || !invocation->is(Invocation::HIGH_PRIORITY);
    if (&screen == &Screens::ME->SHARE && waits) shares.push_back(carry.at(2).toText());
  }
  bool locked = false;
  std::vector<std::string> shares;  ///< prizes that the player was asked to share, such as "ZAVI_BONUS"
};

struct NotingView : EngineView, Notes {
  bool isInitiated() const override { return true; }
  void setAutoPlay(bool on, bool extras) override {
    // Autoplay without extras is noted as "manual" too, though it is switched on below.
    note(on && extras ? "auto" : "manual");
    // Switches the real controller as well, so that its state agrees with what the view was told.
    if (on) {
      AutoPlayController::ME->enableAutoPlay(extras, {});
    } else {
      AutoPlayController::ME->disableAutoPlay();
    }
  }
  void setNewRound(VBNewRound&) override { note("cards"); }
  void stakeWalked(int stake) override { note("stake" + std::to_string(stake)); }
  void bonusRestored() override { note("restored"); }
  void playRefused() override { note("refused"); }
  void processRound(const Ref<Round>&) override { note("round"); }
  void processExtra(const Extra&) override { note("extra"); }
  void notifyPickedBall(int) override { note("picked"); }
  void endRound() override { note("end"); }
};

class EngineTest : public Model {
 protected:
  EngineTest() {
    // A fixed seed makes each run draw the same numbers, so a failure can be repeated.
    Random::ME->seed(15);
    VarloContext::ME->hudServices(&bar);
    VarloContext::ME->navigator(&screens);
    stats().reset(make<Stats>(StatsMoney(100, 1000)), {&bar, [] {}});
    engine.view(&view);
  }

  void answerAll() {
    // Takes the list away first. A request that is sent while another is answered goes into a
    // fresh list and does not disturb the loop.
    for (const auto& request : std::exchange(login().all, {})) request->answered();
  }
  void flagsArrive(int board) {
    auto stored = make<IFlags>();
    // 0 leaves the flag out altogether, as for a player who has no stored power-up.
    if (board != 0) stored->hash.put(BOARD_FLAG, board);
    flags.execute(stored);
  }
  /// Opens the room anew.
  void open(int board = 2100, int stake = 1) {
    engine.dispose();
    answerAll();
    // The flags are there before the engine starts, so the power-up is known at once.
    // ThePowerUpWaitsForTheServersFlags covers the opposite order.
    flagsArrive(board);
    engine.initiate();
    request().unitaryStake(stake);
    // Drops the notes of the opening itself, so that a test begins with an empty record.
    view.take();
  }
  bool play(const Script& script = {}) {
    // Clears away the round before, so a test can call play again and again. A test that wants to
    // see the refusal during a running round calls callNewRound directly.
    engine.collect();
    chance.rounds = {script};
    return engine.callNewRound();
  }
  std::optional<DiceRoll> roll(int sum) {
    chance.diceSums = {sum};
    return board.rollDice();
  }
  void balance(int cash, int coins) { stats().resetMoney({cash, coins}); }
  NewRound& request() { return *engine.newRound; }
  int stored() { return flags.retrieve(BOARD_FLAG); }
  int fish() {
    int count = 0;
    for (const Card& card : request().cards) count += card.cashFishPositions.size();
    return count;
  }

  StrictHud bar;
  NotingNavigator screens;
  NotingView view;
  Books& books = *SingletonAs<Books, GameServices>();
  Events& events = *SingletonAs<Events, GameEventsController>();
  HeldChance& chance = HeldChance::get();
  IFlagsController& flags = *IFlagsController::ME;
  BonusSession& session = *BonusSession::ME;
  ZaviEngine& engine = *ZaviEngine::ME;
  Board& board = *Board::ME;
  KartBonus& kart = *KartBonus::ME;
};

// Stakes.

TEST_F(EngineTest, TheStakeWalksAsFarAsThePowerUpLasts) {
  // The stakes go 1, 2, 3, 5, 10 and back to 1, but no higher than the rounds left. With 4 rounds
  // stake 5 is too much, so the walk turns back after 3, and with none it stays at 1.
  for (auto [rounds, walk] : {std::pair{100, "stake2 stake3 stake5 stake10 stake1"},
                              {4, "stake2 stake3 stake1 stake2 stake3"},
                              {0, "stake1 stake1 stake1 stake1 stake1"}}) {
    open(2000 + rounds);
    for (int i = 0; i < 5; ++i) request().walkStake();
    EXPECT_EQ(view.take(), walk);
  }

  auto tuning = make<VarloControlInfo>();
  tuning->elasticity(0.5);
  ControlInfoCommand::ME->execute(tuning);
  // Steps down, and from 1 round to 10, even though no rounds are left here. The price is then 4
  // cards at 10 coins each.
  request().moonwalkStake();
  EXPECT_EQ(request().getMoney().coins, -40);
  EXPECT_EQ(request().getMinimalMoney().coins, -4);
  // The stake's place in the row counts, not its size: log(5), not log(10), which gives about
  // 0.19.
  EXPECT_DOUBLE_EQ(request().terms().tuning.elasticity, 0.5 / (1 + std::log(5))) << "by its place, the fifth";

  // 4 is not one of the stakes. After freeze the stake can be read but no longer walked.
  EXPECT_THROW(request().unitaryStake(4), MorveskError);
  request().freeze();
  EXPECT_THROW(request().walkStake(), MorveskError);
  EXPECT_EQ(request().unitaryStake(), 10);
}

TEST_F(EngineTest, TheFishFollowEveryChangeOfTheStake) {
  open(3100);
  EXPECT_EQ(fish(), 1);
  request().walkStake();
  EXPECT_EQ(fish(), 2);
  request().unitaryStake(10);
  engine.shuffle();
  EXPECT_EQ(fish(), 10);

  // 20 coins cannot carry stake 10 or stake 5, as a coin must remain, so the stake goes down to 3
  // at a price of 12. The cards are dealt anew at each step, and three fish are left.
  balance(0, 20);
  view.take();
  ASSERT_TRUE(play());
  EXPECT_EQ(view.take(), "cards stake5 cards stake3 round");
  EXPECT_EQ(fish(), 3);

  // A free spin is played at stake 1, which brings the fish down to one.
  flags.persist(FREE_SPINS, 1);
  ASSERT_TRUE(play());
  EXPECT_EQ(fish(), 1);

  open(3100);  // when the room opens again, the cards must still have the power-up's cash prize, a fish
  EXPECT_EQ(fish(), 1);
}

// A round's money.

TEST_F(EngineTest, APriceIsBookedAtOnceAndAPrizeIsLocked) {
  open(2100, 2);
  EXPECT_EQ(VarloContext::ME->gameEngine(), &engine);
  ASSERT_TRUE(play());
  EXPECT_EQ(books.take(), "253:-8");
  EXPECT_TRUE(screens.locked);
  // A second round is refused while the first is still running.
  EXPECT_THROW(engine.callNewRound(), MorveskError);
  EXPECT_FALSE(engine.callExtra()) << "nothing is on offer";

  ASSERT_TRUE(play(Script()
                       .oneShort(Pattern::DOUBLE_LINE_12, 20)
                       .win(Pattern::DOUBLE_LINE_12, 35)
                       .oneShort(Pattern::LINE_3, 40)
                       .win(Pattern::FULL, 41)));
  for (int i = 0; i < 7; ++i) ASSERT_TRUE(engine.callExtra());
  // The seven extras are one at 5 coins, five at 1 coin and the last at 6 in cash. The prizes 8,
  // 92 and 1900 add up to the 2000 that are locked. Each prize follows the price of the ball that
  // won it.
  EXPECT_EQ(books.take(), "253:-8 250:8 254:-5 251:92 254:-1 254:-1 254:-1 254:-1 254:-1 255:-6$ 252:1900");
  EXPECT_EQ(bar.getLockedMoney().coins, 2000);
  // Two rounds at stake 2 have used 4 of the 100 rounds.
  EXPECT_EQ(stored(), 2096);

  view.take();
  engine.endRound();
  EXPECT_FALSE(engine.callSuperExtra());
  EXPECT_EQ(view.take(), "end");
  // After collecting there is no round at all, so asking for a ball is logged as an error, while
  // before it was merely refused.
  engine.collect();
  EXPECT_FALSE(engine.callExtra());
  EXPECT_THAT(log.errors, testing::ElementsAre("@ZaviEngine null round"));
  EXPECT_EQ(books.take(), "");

  engine.dispose();
  EXPECT_EQ(VarloContext::ME->gameEngine(), nullptr);
}

TEST_F(EngineTest, WhatCannotBePaidChangesNothing) {
  open();
  // The price of 4 would leave no coin, so the round is refused.
  balance(0, 4);
  EXPECT_FALSE(play());
  EXPECT_EQ(view.take(), "refused");
  EXPECT_FALSE(engine.tryThreshold(100, 4));
  EXPECT_TRUE(engine.tryThreshold(0, 3));

  balance(2, 49);
  ASSERT_TRUE(play(Script().oneShort(Pattern::FULL, 20).hit({0, 0}, 35, 1)));
  // Sets the balance by hand, so that prizes won meanwhile cannot pay for the ball. One short of
  // the full card, the extra is too dear for 45 coins.
  balance(2, 45);
  books.take();
  EXPECT_FALSE(engine.callExtra());
  EXPECT_EQ(books.take(), "");
  balance(2, 1000);
  for (int i = 0; i < 6; ++i) ASSERT_TRUE(engine.tryExtraCash() && engine.callExtra());
  EXPECT_FALSE(engine.tryExtraCash());
  EXPECT_FALSE(engine.callSuperExtra());
  // 34 balls come with the round, and the six extras make 40. The seventh would cost more than the
  // 2 in cash.
  EXPECT_EQ(engine.round->ballsDrawn(), 40);

  // When the server has not answered for too long, no round may start and no free spin may be used up.
  pass(3000);
  flags.persist(FREE_SPINS, 1);
  EXPECT_FALSE(play());
  EXPECT_EQ(engine.freeSpins(), 1);
}

TEST_F(EngineTest, AFreeSpinCostsNothingAndNeedsNoCoin) {
  open(2100, 5);
  balance(10, 0);
  flags.persist(FREE_SPINS, 1);
  flags.persist(VIP_SPINS, 1);
  EXPECT_EQ(engine.freeSpins(), 2);

  ASSERT_TRUE(play());
  ASSERT_TRUE(engine.callExtra());
  // Each price is preceded by a gift of the same amount, so the books balance at nothing. The
  // stake of 5 gives way to 1, and autoplay goes on.
  EXPECT_EQ(books.take(), "806:4 253:-4 806:1 254:-1");
  EXPECT_EQ(view.take(), "cards auto stake1 round extra");
  // The press is used up by switching autoplay off, and the second free spin is still there
  // afterwards.
  EXPECT_FALSE(play()) << "this press only ends it";
  EXPECT_EQ(view.take(), "manual refused");
  EXPECT_EQ(engine.freeSpins(), 1);

  ASSERT_TRUE(play(Script().oneShort(Pattern::FULL, 20)));
  EXPECT_THAT(books.take(), testing::StartsWith("998:4 253:-4"));
  for (int i = 0; i < 6; ++i) ASSERT_TRUE(engine.callExtra());
  // He began with no coins and the gifts cancel the prices, so the 50 are winnings alone.
  EXPECT_EQ(stats().coins(), 50);
  books.take();
  view.take();
  EXPECT_FALSE(engine.callSuperExtra()) << "autoplay spends no cash on a gift";
  EXPECT_EQ(view.take(), "manual");
  // The refusal has ended autoplay, so the same call now counts as the player's own wish and costs
  // 3 in cash.
  EXPECT_TRUE(engine.callSuperExtra());
  EXPECT_EQ(books.take(), "255:-3$");
  EXPECT_TRUE(play());
  EXPECT_EQ(books.take(), "253:-4");
}

TEST_F(EngineTest, AFreeExtraIsCountedAndNotBooked) {
  open(12100);
  chance.freeExtras = {{0, 3}};
  play(Script().oneShort(Pattern::DOUBLE_LINE_12, 20));
  books.take();
  engine.callExtra();
  EXPECT_EQ(events.take(), "ZAVI_FREE_EXTRA ZAVI_EXTRA");
  engine.callExtra();
  EXPECT_EQ(events.take(), "ZAVI_EXTRA");
  // Two balls were bought but only the second is booked. The free one shows up in the events
  // alone.
  EXPECT_EQ(books.take(), "254:-3");
}

TEST_F(EngineTest, FishAndPickedBallsAreBookedWhenTheyAreComputed) {
  open(3100, 2);
  chance.fish = {{2, 2}, {0, 2}};
  // Deals the marks anew, so that the positions set in the line above are on the cards before the
  // round starts.
  request().processCards();
  play(Script().hit({2, 2}, 3).oneShort(Pattern::DOUBLE_LINE_23, 20, 2).hit({0, 2}, 35, 1));
  engine.callExtra();
  // The bookings follow the order of the draws: the first fish at ball 3, the line's prize, then
  // the price of the extra and the fish which that ball, the 35th, collects.
  EXPECT_EQ(books.take(), "253:-8 256:1$ 250:8 254:-5 256:1$");
  EXPECT_EQ(bar.getLockedMoney().cash, 2);

  open(5100);
  chance.pickAfter = {12};
  play(Script().oneShort(Pattern::DOUBLE_LINE_12, 10));
  // No extra can be bought while the round waits for the player's pick.
  EXPECT_FALSE(engine.callExtra());
  // The second tap must do nothing, so the prizes and the note "picked" each come once.
  for (int taps = 0; taps < 2; ++taps) engine.notifyPickedBall(request().cards[0].getNumber(0, 2));
  EXPECT_EQ(books.take(), "253:-4 250:4 250:46");
  EXPECT_EQ(view.take(), "round picked");
}

TEST_F(EngineTest, BallsCanBeForcedButNotInProduction) {
  open();
  ForcedBalls forced;
  forced.forcePattern(request(), Pattern::DOUBLE_LINE_13, 0);
  forced.forceBall(1, 1, 0, 3);
  Terms terms{request().cards};
  Round round(terms, forced);
  EXPECT_EQ(round.draws()[0].ball, terms.cards[3].getNumber(1, 1));
  // The forced ball is drawn first, so the pattern is complete at the eleventh draw, which has
  // index 10.
  EXPECT_EQ(round.draws()[10].additionalPayout(), 46);
  services.build.isProduction = true;
  EXPECT_THROW(forced.forcePattern(request(), Pattern::FULL, 0), MorveskError);
}

// The power-up.

TEST_F(EngineTest, AStoredPowerUpThatCannotBeIsRepaired) {
  // Valid values go from 2000 to 18999, which are the squares 0 to 16. Anything else becomes 2010,
  // square 0 with 10 rounds. A pawn stored on the kart, square 14, is moved to square 15 and keeps
  // its 30 rounds.
  const char* WRONG = "@BonusSession wrong Zavi bonus state";
  const struct {
    int found, left;
    const char* error;
  } cases[] = {{2000, 2000, ""},       {18999, 18999, ""},
               {0, 2010, WRONG},       {500, 2010, WRONG},
               {1001, 2010, WRONG},    {1999, 2010, WRONG},
               {19000, 2010, WRONG},   {99999, 2010, WRONG},
               {INT_MIN, 2010, WRONG}, {16030, 17030, "@BonusSession reseting zavi bonus kart"}};
  for (const auto& c : cases) {
    log.errors.clear();
    open(c.found);
    EXPECT_EQ(stored(), c.left) << c.found;
    // An empty text in the row means that no error may be logged.
    EXPECT_EQ(log.errors, *c.error ? std::vector<std::string>{c.error} : std::vector<std::string>{})
        << c.found;
  }
}

TEST_F(EngineTest, ThePowerUpWaitsForTheServersFlags) {
  // Starts the engine before the flags are there. Until they come there is no power-up, the
  // remaining rounds read -1, and neither a round nor a roll is possible.
  engine.initiate();
  EXPECT_EQ(session.bonus(), nullptr);
  EXPECT_EQ(session.remainingRounds(), -1);
  EXPECT_FALSE(session.hasEnoughRemainingRoundsForStake(1));
  EXPECT_FALSE(play());
  EXPECT_FALSE(roll(4));
  view.take();

  flagsArrive(13025);
  EXPECT_EQ(session.toString(), "BonusSession[BombBonus 25:13025]");
  EXPECT_TRUE(request().cards[3].hasXBomb);
  EXPECT_EQ(view.take(), "restored");
  // Restoring the power-up must not send anything to the server.
  EXPECT_EQ(login().take(), "");
  EXPECT_THAT(log.errors, testing::IsEmpty());
  EXPECT_TRUE(play());
}

TEST_F(EngineTest, ARoundTakesItsStakeFromThePowerUpWhichWorksOn) {
  open(6012, 5);
  // 12 rounds allow two at stake 5. The first leaves 7. The second leaves 2, too few for another,
  // and the stored number drops to 6000.
  EXPECT_EQ(session.remainingRoundsForStake(), 2);
  play();
  EXPECT_EQ(stored(), 6007);
  play();
  EXPECT_EQ(stored(), 6000);
  EXPECT_TRUE(log.contains("rr=2 unitaryStake=5"));
  // The power-up adds two balls to the usual 34, even in the round that uses it up.
  EXPECT_EQ(engine.round->ballsDrawn(), 36);
}

TEST_F(EngineTest, EachSquareGivesItsRoundsAndSellsAsManyAgain) {
  // Rounds and price in cash at stake 1, in the order of the board. A price of 0 means that
  // nothing is for sale there.
  const struct {
    const char* name;
    int rounds, cash;
  } squares[] = {{"EmptyBonus", 60, 0},
                 {"CashFishBonus", 10, 7},
                 {"ExtraSilhouetteBonus", 40, 3},
                 {"HandpickBonus", 20, 5},
                 {"AdditionalDefBallsBonus", 20, 3},
                 {"EmptyBonus", 60, 0},
                 {"DoublePayoutBonus", 20, 3},
                 {"EmptyBonus", 60, 0},
                 {"EmptyBonus", 60, 0},
                 {"BoxPatternBonus", 40, 3},
                 {"FreeExtrasBonus", 40, 8},
                 {"BombBonus", 10, 6},
                 {"EmptyBonus", 60, 0},
                 {"HammerBonus", 10, 4},
                 {"EmptyBonus", 60, 0},  // the square after the kart
                 {"EmptyBonus", 60, 0},
                 {"PunchBonus", 10, 6}};
  // Rounds and price grow with the stake, but threefold at most. The bomb at stake 5 gives 30
  // rounds for 18 in cash, not 50 for 30.
  for (auto [stake, times] : {std::pair{1, 1}, {2, 2}, {3, 3}, {5, 3}, {10, 3}}) {
    for (int square = 0; square < Board::ELEMENT_COUNT; ++square) {
      SCOPED_TRACE(square);
      const auto& expected = squares[square];
      // Begins ten squares further on, which makes the roll a 7. For square 4 that would be the
      // kart, from which the pawn goes differently, so it starts on 13 and rolls 8: 13 + 8 = 21,
      // and 21 - 17 = 4.
      open(2000 + 1000 * ((square + 10) % 17 == 14 ? 13 : (square + 10) % 17), stake);
      balance(100, 0);
      roll((square + 17 - session.bonusIndex()) % 17);
      EXPECT_STREQ(session.bonus()->bonusName, expected.name);
      EXPECT_EQ(session.remainingRounds(), expected.rounds * times);
      ASSERT_EQ(board.canDoubleDuration(), expected.cash > 0);
      if (board.canDoubleDuration() && board.doubleDuration()) {
        EXPECT_EQ(books.take(), "257:" + std::to_string(-expected.cash * times) + "$");
        // Buying adds as many rounds as the square has given, so the bomb at stake 5 then stands
        // at 13060. It can be done once.
        EXPECT_EQ(stored(), 2000 + 1000 * square + 2 * expected.rounds * times);
        EXPECT_THROW(board.doubleDuration(), MorveskError);
      }
    }
  }
}

TEST_F(EngineTest, AVisitHasOneFreeRollAndOnePaid) {
  open(9000, 10);
  balance(7, 0);
  ASSERT_TRUE(roll(4));
  EXPECT_TRUE(request().cards[0].hasXBomb);
  // The second roll costs 8 in cash and he has 7. A roll that cannot be paid gives no result and
  // leaves the bomb in place.
  EXPECT_FALSE(roll(2));
  EXPECT_FALSE(board.doubleDuration());
  EXPECT_EQ(stored(), 13030);

  balance(8, 0);
  ASSERT_TRUE(board.canRerollDice() && roll(2));
  EXPECT_EQ(books.take(), "257:-8$");
  // The new power-up must clear the marks of the old one: no bomb is left, and every other card
  // has a hammer.
  for (const Card& card : request().cards) {
    EXPECT_FALSE(card.hasXBomb);
    EXPECT_EQ(card.hammerPosition.has_value(), card.index % 2 == 0);
  }
  EXPECT_FALSE(board.canRerollDice());
  // A third roll is out of turn and throws, unlike one that is merely too dear.
  EXPECT_THROW(roll(2), MorveskError);

  board.accept();
  EXPECT_EQ(view.take(), "cards");
  // Accepting ends the visit to the board, so this roll is free again, and it has to be, as the 8
  // in cash are spent.
  EXPECT_TRUE(board.canRerollDice() && roll(3));
  open(9000);  // on the next visit to the room, the first roll must be free again
  EXPECT_TRUE(roll(3));
  EXPECT_EQ(books.take(), "");
}

// The race.

TEST_F(EngineTest, FromTheKartThePawnGoesOneFurtherAndNothingIsForSale) {
  open(14000, 2);
  EXPECT_EQ(roll(2)->target, 14);
  // The roll from square 12 ends on the kart, 14, but square 15 is what is stored, with 60 rounds
  // for each unit of stake.
  EXPECT_EQ(stored(), 17120);
  EXPECT_TRUE(board.kartBonusWalk);
  // The first accept only ends the walk to the kart, and the second one opens the dice for the
  // next visit.
  board.accept();
  EXPECT_FALSE(board.kartBonusWalk || board.canRerollDice());
  board.accept();
  EXPECT_TRUE(board.canRerollDice());
}

TEST_F(EngineTest, ARacePaysItsCheckpointsAtItsEnd) {
  const struct {
    int car, checkpoints;
    const char* booked;
  } cases[] = {{KartBonus::ALL_COIN_CAR, 2, "258:60 258:90"},
               {KartBonus::ALL_COIN_CAR, 4, "258:60 258:90 258:150 258:300"},
               {KartBonus::ALL_CASH_CAR, 4, "258:3$ 258:6$ 258:9$ 258:12$"},
               {KartBonus::MIXED_CAR, 4, "258:60 258:90 258:150 258:15$"}};
  for (const auto& c : cases) {
    // Popups are let through in the first row alone, which accounts for the single share expected
    // below.
    bar.popups = c.checkpoints < 4;
    kart.initiate(c.car);
    for (int i = 1; i <= c.checkpoints; ++i) kart.setCheckpoint(i);
    // Passing a checkpoint books nothing. The prizes are all booked by end, in the order of the
    // checkpoints.
    EXPECT_EQ(books.take(), "");
    kart.end();
    EXPECT_EQ(books.take(), c.booked);
  }
  EXPECT_TRUE(bar.getLockedMoney().nil());
  EXPECT_THAT(screens.shares, testing::ElementsAre("ZAVI_BONUS"));
  // The whole prize of the mixed car: 60 + 90 + 150 = 300 coins and 15 in cash.
  EXPECT_TRUE(KartBonus::getMoney(3).equals({15, 300, &VarloStatsAction::ZAVI_BONUS_KART}));
}

TEST_F(EngineTest, ARaceRefusesWhatComesOutOfTurnAndNeverBarsTheNext) {
  EXPECT_THROW(kart.end(), MorveskError);
  EXPECT_THROW(kart.retrieveSymbol(), MorveskError);
  EXPECT_THROW(kart.initiate(4), MorveskError);
  EXPECT_THROW(KartBonus::getMoney(0), MorveskError);
  kart.initiate(1);
  EXPECT_THROW(kart.setCheckpoint(2), MorveskError);
  kart.setCheckpoint(1);
  EXPECT_THROW(kart.setCheckpoint(1), MorveskError);
  EXPECT_THROW(kart.initiate(2), MorveskError);
  // None of the refused calls has moved the race on.
  EXPECT_EQ(kart.checkpoint(), 1);

  // Gives the race up without paying its checkpoint, as the books further down show, and clears
  // the way for the next.
  kart.abandon();
  kart.initiate(2);
  kart.setCheckpoint(1);
  // A bar that fails in the middle of end. The prize must be booked all the same, and the race
  // must count as over.
  struct : StrictHud {
    void update(bool, bool, bool) override { throw MorveskError("no counters"); }
  } broken;
  VarloContext::ME->hudServices(&broken);
  EXPECT_THROW(kart.end(), MorveskError);
  EXPECT_EQ(books.take(), "258:3$");
  EXPECT_NO_THROW(kart.initiate(3));
}

// All of it.

TEST_F(EngineTest, AHundredThousandRoundsBookWhatTheRulesSay) {
  open();
  engine.view(nullptr);
  // The notes would grow with every booking of all these rounds. The lowest balance is still
  // followed.
  books.detailed = false;
  Random& whim = *Random::ME;
  // A second set of books, kept by the rules alone and compared with the player's balance after
  // each round.
  StatsMoney expected(100, 1000);
  int races = 0, bought = 0, unpaid = 0;

  auto race = [&] {
    // Ends the walk to the kart. visitBoard accepts once more after the race, which completes the
    // visit.
    board.accept();
    kart.initiate(1 + whim.below(3));
    for (int i = 0, passed = 1 + whim.below(4); i < passed; ++i) {
      kart.setCheckpoint(i + 1);
      // Checkpoints count from 1, their prizes from 0.
      expected.add(kart.getMoneyPartials()[i]);
    }
    kart.end();
    ++races;
  };
  auto visitBoard = [&] {
    board.rollDice();
    // The first roll is free. A second one is tried one time in three, and its price of 8 is added
    // only if it really took place.
    if (board.canRerollDice() && whim.below(3) == 0 && board.rollDice()) expected.add({-8, 0});
    if (board.kartBonusWalk) race();
    // Read before the purchase, as the offer is gone afterwards.
    auto price = board.doubleDurationMoney();
    if (board.canDoubleDuration() && whim.below(3) == 0 && board.doubleDuration()) expected.add(*price);
    board.accept();
  };
  auto buyBalls = [&](Round& round) {
    while (whim.below(8) > 0) {
      // Offer, gift and price belong to the next ball, so they are read before the call that draws
      // it.
      bool offered = round.onOffer(), gift = request().freeSpin;
      auto price = round.extraStake();
      if (!engine.callExtra()) {
        // Counts only balls that were on offer but could not be bought, not the natural end of a
        // round.
        unpaid += offered;
        return;
      }
      ASSERT_TRUE(offered);
      // In a free spin the balls for coins are gifts, while those for cash are paid.
      if (!gift || price->hasCash()) expected.add(price->multiply(-1));
      ++bought;
    }
  };

  StatsMoney spent;  // winnings that have paid for balls
  bar.LOCKED_MONEY_SPENT.listen({&whim, [&](const StatsMoney& money) { spent.add(money); }});
  // Only completed rounds count. A refused start goes back to the top without raising the number.
  for (int rounds = 0; rounds < 100'000;) {
    if (!session.hasEnoughRemainingRoundsForStake(engine.unitaryStake())) visitBoard();
    if (whim.below(8) == 0) request().walkStake();
    if (whim.below(50) == 0) engine.shuffle();
    if (whim.below(100) == 0) flags.increment(whim.below(2) ? FREE_SPINS : VIP_SPINS);
    if (!engine.callNewRound()) {
      // With 5 coins or more, stake 1 can be paid and one coin remains, so he just tries again.
      // With fewer, 500 are given to him and entered in both books.
      if (stats().coins() > 4) continue;
      bar.addMoney(&StatsAction::SINGLES_BONUS, {0, 500});
      expected.add({0, 500});
      continue;
    }
    Round& round = *engine.round;
    // Any ball will do as the pick, and without one the round would sell no extras.
    if (round.awaitsPick()) engine.notifyPickedBall(round.balls().back());
    buyBalls(round);
    auto fish =
        std::ranges::count_if(round.draws(), [](auto& draw) { return draw.cardMatches.cashFishCollected; });
    StatsMoney won(static_cast<int>(fish), round.payout());
    if (!round.terms().freeSpin) expected.add({0, -4 * round.terms().unitaryStake});
    expected.add(won);
    ASSERT_TRUE(expected.equals({stats().cash(), stats().coins()})) << "round " << rounds;
    // What was won less what has already gone into extra balls is the amount still locked.
    // Unlocking exactly that must leave nothing, and spent begins at zero for the next round.
    won.add(std::exchange(spent, {}).multiply(-1));
    ASSERT_TRUE(bar.unlock("test", won.cash, won.coins) && bar.getLockedMoney().nil()) << "round " << rounds;
    engine.collect();

    // After each hundred rounds the stats are sent and the waiting requests answered, so that
    // these do not pile up.
    if (++rounds % 100 > 0) continue;
    stats().dispatchUpdate(true);
    stats().dispatched();
    answerAll();
  }
  EXPECT_EQ(books.lowest, 0);
  EXPECT_THAT(log.errors, testing::IsEmpty());
  // These counts make sure that races, purchases and shortages really occurred, since without them
  // the comparison above would say nothing about those cases.
  EXPECT_GT(races, 100);
  EXPECT_GT(bought, 10'000);
  EXPECT_GT(unpaid, 100) << "money was short now and then";
}

}  // namespace
}  // namespace varlo::zavi
