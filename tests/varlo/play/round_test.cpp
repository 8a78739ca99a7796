/*
 * Plays whole rounds in a running room the way a player does, by presses, taps, clicks and keys,
 * and checks the screen, the engine and the money at chosen moments. A test usually enters the
 * room, fixes the draw with a `Script`, starts the round, moves simulated time on until a button
 * or playback state appears, and then compares. The engine decides and books a round at the press,
 * while the balls, counters and buttons follow later, so many checks are about the gap between the
 * two. `coins()` already contains a new prize, and `locked()` is the part that the counter does
 * not show yet. The engine lets go of a round when it is over, so tests that look at it afterwards
 * keep their own `round`.
 */
#include "domain/flags/flags.h"
#include "domain/games/game_event.h"
#include "domain/navigation/navigation_services.h"
#include "varlo/games/game_events.h"
#include "varlo/games/games.h"
#include "varlo/games/inventories.h"
#include "varlo/games/levels.h"
#include "varlo/navigation/screens.h"
#include "varlo/room.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/balls/ball_controller.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/balls/curtain.h"
#include "varlo/zavi/screen/balls/sun_panel.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/price_tag.h"
#include "varlo/zavi/screen/prizes/prize_panel.h"
#include "varlo/zavi/session/board.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {
namespace {

using State = RoundMotion::State;
// Key codes for `key`. In the room, ENTER works the play button, LEFT raises the stake, UP presses
// END and RIGHT changes the numbers on the cards.
constexpr int ENTER = 13, LEFT = 37, UP = 38, RIGHT = 39;

// Adds to the room's fixture what these tests share: the count of balls shot, a measured wait, a
// comparison of the screen with the round, and a reload that waits for the new room.
class Rounds : public RoomTest {
 protected:
  // Counts the balls that the screen has shot, not those that the engine has drawn. It lags behind
  // `ballsDrawn()` after a purchase and goes back to 0 when the rack is cleared.
  static int shot() { return BallController::ME->triggers(); }
  static AutoPlayController& autoPlay() { return *AutoPlayController::ME; }
  // From ball 30 on, a double line lacks one square. So the player must ask for each of the balls
  // 31 to 34, and is offered extra balls after that.
  static Script withExtras() { return Script().oneShort(Pattern::DOUBLE_LINE_12, 30); }

  /// Runs the program until a condition is true. Returns how many seconds that took.
  template <class Condition>
  double timeUntil(Condition happened) {
    // The time is that of the simulated clock, so the speed of the machine does not matter. A wait
    // that fails is reported by EXPECT, because ASSERT cannot be used in a function that returns a
    // value.
    double began = clock().seconds;
    EXPECT_TRUE(runUntil(happened));
    return clock().seconds - began;
  }

  /// Checks that the screen shows the round's balls in their order, and that exactly their squares are marked
  /// on the cards.
  void expectShown(const Round& round) {
    std::vector<int> drawn, racked;
    for (const Draw& draw : round.draws()) drawn.push_back(draw.ball);
    for (const auto& ball : room().ballPanel->balls) {
      // The panel may hold two neighbouring balls with the same number, which count as one here:
      // 7, 7, 12 on the rack is compared as 7, 12.
      if (racked.empty() || racked.back() != ball->number()) racked.push_back(ball->number());
    }
    EXPECT_EQ(racked, drawn);
    for (const Card& card : round.cards()) {
      for (Square square : Squares::all()) {
        const auto& slot = room().cardPanel->getCard(card.index).slot(square);
        EXPECT_EQ(slot.number(), card.getNumber(square));
        // A square that can no longer be picked is a marked one. The comparison works both ways:
        // it finds a missing mark as well as one too many.
        EXPECT_EQ(!slot.pickable(), round.cardMatches(card.index).matches.contains(square)) << slot.number();
      }
    }
  }

  // Rebuilds the room and returns when the new one can be played. Pointers into the old room must
  // not be used after this.
  void reload() {
    Weak<Zavi> old = Zavi::ME;
    navigator()->reload();
    // The old room may still stand for a while, so it is not enough that `Zavi::ME` is set: it
    // must be another room, and its buttons must exist too.
    ASSERT_TRUE(runUntil([&] { return Zavi::ME && Zavi::ME != old && ButtonsController::ME; }));
    pass(0.1);
  }
};

// --- a round

TEST_F(Rounds, APlainRoundIsPaidShownAndCounted) {
  enterRoom(EmptyBonus);
  GameLevelsController::ME->execute(make<GameLevels>());
  int before = coins();

  // The line on card 3 is complete with the 10th ball. Cards count from 0, so this is the last of
  // the four.
  play(Script().win(Pattern::LINE_2, 10, 3));
  auto round = engine().round;
  ASSERT_TRUE(round);
  EXPECT_FALSE(panel().playButton->enabled());
  EXPECT_TRUE(navigator()->autoInitiatedLock());
  // Four cards at stake 1 cost 4 coins, and the line pays 4. `coins()` is therefore back at
  // `before`, while the counter, which leaves out the 4 locked coins, shows `before - 4`.
  EXPECT_EQ(coins() - locked().coins, before - 4) << "the counter knows nothing of the line yet";
  EXPECT_EQ(GameLevelsController::ME->getLevel(*ZaviVBB::ME), 1);

  // Ten balls at 0.032 seconds each take 0.32 seconds. The 11th must take far longer than one such
  // step, because the line is shown first.
  EXPECT_NEAR(timeUntil([] { return shot() == 10; }), 10 * 0.032, 0.04);
  EXPECT_GT(timeUntil([] { return shot() == 11; }), 0.182) << "a line is held";
  // The remaining 23 balls need about 0.74 seconds, so the limit of 2 seconds leaves no room for a
  // stop that waits for a press.
  ASSERT_TRUE(waitFor(State::COLLECTING, 2)) << "nobody is asked for NEXT";
  EXPECT_EQ(panel().payout->amount(), 4);
  EXPECT_EQ(locked().coins, 4);
  ASSERT_TRUE(waitFor(State::IDLE, 2));
  expectShown(*round);
  EXPECT_TRUE(offers(Button::PLAY));
  EXPECT_TRUE(locked().nil());
  EXPECT_FALSE(navigator()->autoInitiatedLock());
  EXPECT_EQ(settledBooks().coins, before);

  pass(5.5);
  EXPECT_EQ(shot(), 0) << "the sun has cleared the rack";
  EXPECT_TRUE(panel().helpButton->visible());
  EXPECT_FALSE(panel().payout->showsPrize());
}

TEST_F(Rounds, APressShowsInTheNextFrame) {
  enterRoom(EmptyBonus);
  awaitReady(*panel().playButton);
  Point at = middleOf(*panel().playButton);
  auto look = [&] { return std::pair{pixel(at.x - 90, at.y), pixel(at.x, at.y - 42)}; };
  // One step before the first look and one after the press put exactly one frame between the two
  // pictures.
  step();
  auto before = look();
  press(at.x, at.y);
  step();
  EXPECT_NE(look(), before);
}

// Turns the program by hand at four frame rates. At 20 frames a second a frame lasts 0.05 seconds,
// longer than the 0.032 between two balls, so some frames must shoot more than one ball. All 34
// must take 1.088 seconds, give or take one frame.
TEST_F(Rounds, BallsKeepTheirPaceAtAnyFrameRate) {
  enterRoom(EmptyBonus);
  pass(1);
  for (double rate : {20, 30, 60, 144}) {
    chance().rounds.emplace_back();
    key(ENTER);
    int frames = 0;
    // The limit on frames ends the loop if the balls stop coming. The check below then fails
    // instead of the test hanging.
    for (; shot() < 34 && frames < 1000; ++frames) {
      clock().pass(1 / rate);
      App::ME->turn();
    }
    EXPECT_NEAR(frames / rate, 34 * 0.032, 1.01 / rate) << rate;
    ASSERT_TRUE(waitFor(Button::PLAY));
  }
}

TEST_F(Rounds, OneBallShortEachBallWaitsForThePlayerButTheLast) {
  enterRoom(EmptyBonus);
  play(withExtras());
  for (int ball = 30; ball < 34; ++ball) {
    ASSERT_TRUE(waitFor(Button::HALT));
    // A whole second passes without a ball, which shows that the round really waits. Of the two
    // presses that follow, only the first may count.
    pass(1);
    EXPECT_EQ(shot(), ball);
    key(ENTER);
    key(ENTER);
    EXPECT_EQ(shot(), ball + 1) << "the button is off while a ball flies";
  }
  ASSERT_TRUE(waitFor(Button::EXTRA, 1));
  key(UP);
  EXPECT_EQ(playback(), State::COLLECTING);
  EXPECT_FALSE(AutoCollector::ME->breathing()) << "END counts at once";
}

TEST_F(Rounds, AFullCardIsCelebratedBeforeTheNextBallComesByItself) {
  enterRoom(EmptyBonus);
  play(Script().win(Pattern::FULL, 25));
  ASSERT_TRUE(playUntil([] { return shot() == 25; }));
  // During the celebration the button has already changed to PLAY but is switched off, so both its
  // state and whether it is enabled have to be checked.
  EXPECT_EQ(ButtonsController::ME->state(), Button::PLAY);
  EXPECT_FALSE(panel().playButton->enabled());
  EXPECT_NEAR(timeUntil([] { return shot() == 26; }), 14.12 + 0.3, 0.15);
  EXPECT_TRUE(waitFor(Button::HALT, 1));
}

// Buys every ball that can be bought: 35 to 40 are extra balls, 41 to 45 super extra balls. The
// full card comes with the very last one, and in the end the books must show each price and the
// prize exactly once.
TEST_F(Rounds, ExtrasAndSuperExtrasAreBoughtToTheLastBall) {
  enterRoom(EmptyBonus);
  own(100, 5000);
  play(Script().oneShort(Pattern::FULL, 30).win(Pattern::FULL, 45));
  auto round = engine().round;
  StatsMoney paid = StatsMoney::makeCoins(4);
  for (int ball = 35; ball <= 45; ++ball) {
    ASSERT_TRUE(playUntil(ball <= 40 ? Button::EXTRA : Button::SUPER)) << ball;
    EXPECT_EQ(shot(), ball - 1);
    EXPECT_TRUE(panel().endButton->enabled());
    // The price must be read before the press. Afterwards `extraStake()` no longer stands for the
    // ball that was just bought.
    paid.add(*round->extraStake());
    pressPlay();
    EXPECT_FALSE(panel().endButton->enabled());
    // The engine has drawn the ball at once, although the screen has yet to shoot it.
    EXPECT_EQ(round->ballsDrawn(), ball);
  }
  ASSERT_TRUE(playUntil([] { return shot() == 45; }));
  EXPECT_NEAR(timeUntil([] { return playback() == State::COLLECTING; }), 13.8, 0.1);
  EXPECT_EQ(panel().payout->amount(), 1000);
  expectShown(*round);
  ASSERT_TRUE(waitFor(State::IDLE));

  auto books = settledBooks();
  EXPECT_GT(paid.cash, 0);
  EXPECT_EQ(books.cash, 100 - paid.cash);
  EXPECT_EQ(books.coins, 5000 - paid.coins + 1000);
  EXPECT_TRUE(locked().nil());
}

TEST_F(Rounds, ABallThatCannotBePaidStaysOnOffer) {
  enterRoom(EmptyBonus);
  own(0, 5000);
  play(Script().oneShort(Pattern::FULL, 30));
  // Coins pay for the balls up to the 40th. The loop ends at the first super extra ball, which
  // costs cash, and the player has none.
  while (playUntil([] { return offers(Button::EXTRA) || offers(Button::SUPER); }) && offers(Button::EXTRA))
    pressPlay();
  pressPlay();
  EXPECT_EQ(engine().round->ballsDrawn(), 40);
  EXPECT_TRUE(offers(Button::SUPER));
  // Clears away whatever screen lies over the room after the refused press, so that the round
  // below can be finished.
  navigator()->purgeNonPrimary();
  EXPECT_TRUE(finishRound());
}

TEST_F(Rounds, TheMiddleOfTheRackIsNeverEmpty) {
  enterRoom(EmptyBonus);
  const auto& sun = *room().ballPanel->sun;
  play(withExtras());
  ASSERT_TRUE(playUntil(Button::EXTRA));
  // The money is taken away while the ball is on offer, so the press is refused. The sun must stay
  // in the middle, since no ball comes to take its place.
  own(0, 0);
  pressPlay();
  EXPECT_EQ(engine().round->extrasDrawn(), 0);
  EXPECT_TRUE(sun.visible()) << "he cannot pay for the ball";
  own(0, 100);
  navigator()->purgeNonPrimary();
  ASSERT_TRUE(finishRound());

  play(Script().win(Pattern::LINE_1, 10));
  ASSERT_TRUE(waitFor(State::COLLECTING) && waitFor(Button::PLAY));
  // New cards are asked for while the prize is still being counted, which clears the rack earlier
  // than usual.
  pressCard();
  ASSERT_TRUE(waitFor(State::IDLE));
  EXPECT_TRUE(sun.visible()) << "new cards have cleared the rack";
}

TEST_F(Rounds, ABallOfTheMissingColourComesFromBehindTheCurtain) {
  enterRoom(EmptyBonus);
  auto buy = [&](const Pattern& pattern) {
    // The pattern lacks one square from ball 30 on, and ball 35, the first that is bought,
    // completes it. An ASSERT that fails in here leaves only this lambda, not the test.
    play(Script().oneShort(pattern, 30).win(pattern, 35));
    ASSERT_TRUE(playUntil(Button::EXTRA));
    pressPlay();
    ASSERT_EQ(playback(), State::PEELING);
    EXPECT_TRUE(room().ballPanel->curtain->visible());
  };

  buy(Pattern::DOUBLE_LINE_12);
  EXPECT_FALSE(panel().playButton->enabled()) << "for a double line it rolls up by itself";
  ASSERT_TRUE(waitFor(State::EXTRA_BALL, 4));
  EXPECT_FALSE(room().ballPanel->curtain->visible());
  EXPECT_FALSE(Sounds::ME->fxIsPlaying(SoundID::HEART_BEAT));
  ASSERT_TRUE(finishRound());

  buy(Pattern::FULL);
  // For a full card the curtain waits for the player. Two seconds without a press do not finish
  // it, three presses are not enough, and the fourth brings out the ball.
  for (int presses = 0; presses < 4; ++presses) {
    pass(2);
    ASSERT_TRUE(offers(Button::PEEL));
    ASSERT_EQ(playback(), State::PEELING) << presses;
    pressPlay();
  }
  ASSERT_TRUE(waitFor(State::EXTRA_BALL, 0.6));
  ASSERT_TRUE(finishRound());

  buy(Pattern::FULL);
  // A curtain drops in front of the bought ball. Until the curtain is down, the play button must do nothing.
  for (int early = 0; early < 3; ++early) pressPlay();
  pass(2);
  // The key goes down and stays down. Holding it peels in four steps of 0.35 seconds, and with the
  // last 0.5 the ball comes after 1.9 seconds. Had the early presses counted, it would come
  // sooner.
  App::ME->key(ENTER, true);
  EXPECT_NEAR(timeUntil([] { return playback() == State::EXTRA_BALL; }), 4 * 0.35 + 0.5, 0.1);
  ASSERT_TRUE(waitFor(Button::EXTRA));
  // The key is let go only when the next ball is already on offer. Neither the long hold nor this
  // release may buy that ball.
  App::ME->key(ENTER, false);
  EXPECT_EQ(engine().round->ballsDrawn(), 35) << "the finger that peeled buys no ball";
}

TEST_F(Rounds, SkippingADoubleLineOffersABallOnlyAfterTheLastDefaultOne) {
  enterRoom(EmptyBonus);
  auto skip = [&] {
    pass(3);
    tap(384, 400);
    pass(0.05);
  };
  // The double line comes with ball 34, the last default one, so skipping it leads straight to an
  // offer. In the second round it comes with ball 20, and the player is asked for NEXT instead.
  play(Script().win(Pattern::DOUBLE_LINE_12, 34));
  ASSERT_TRUE(playUntil([] { return playback() == State::BEFORE_OFFER; }));
  skip();
  EXPECT_TRUE(offers(Button::EXTRA));
  // The first press comes 0.1 seconds after the skip, and the check at the top of the second turn
  // shows that it bought nothing. The second press, after a rest of 0.8 seconds, buys the ball.
  for (double pause : {0.1, 0.8}) {
    EXPECT_EQ(engine().round->extrasDrawn(), 0) << "a double click buys no ball";
    pass(pause);
    key(ENTER);
  }
  EXPECT_EQ(engine().round->extrasDrawn(), 1);
  ASSERT_TRUE(finishRound());

  play(Script().win(Pattern::DOUBLE_LINE_12, 20));
  ASSERT_TRUE(playUntil([] { return shot() == 20; }));
  skip();
  EXPECT_TRUE(offers(Button::HALT));
  ASSERT_TRUE(finishRound());

  // The player must press NEXT for each ball when a double line lacks only one square. Here the power-up
  // `BombBonus` marks the last squares together, so no press is needed.
  standOn(BombBonus);
  Script blast;
  int ball = 0;
  // The squares outside the blast are hit one by one, by balls 1, 2 and so on. The centre of the
  // bomb comes last and marks the rest, so `ball` ends as the number of the ball that wins.
  for (Square square : Pattern::DOUBLE_LINE_13.squares - Card::BOMB_BLAST) blast.hit(square, ++ball);
  play(blast.hit(Card::BOMB_CENTER, ++ball));
  auto round = engine().round;
  ASSERT_TRUE(runUntil([&] { return shot() == ball; }));
  skip();
  EXPECT_FALSE(panel().playButton->enabled());
  ASSERT_TRUE(playUntil(Button::EXTRA));
  EXPECT_EQ(shot(), 34);
  // The payout that the playback has added up must equal the engine's, although several squares
  // were marked by one ball and the celebration was cut short.
  EXPECT_EQ(RoundMotion::ME->payout(), round->payout());
}

TEST_F(Rounds, ThePickedBallWaitsForATapEvenInAutoplay) {
  enterRoom(HandpickBonus);
  chance().pickAfter = {12};
  chance().rounds.emplace_back();
  turnOnAutoPlay(true);
  ASSERT_TRUE(waitFor(State::PICKING));
  auto round = engine().round;
  // Autoplay is on and would go on by itself anywhere else. Twenty seconds without a ball show
  // that the pick is left to the player.
  pass(20);
  EXPECT_EQ(shot(), 12);
  pressSquare(1, {1, 2});
  ASSERT_TRUE(waitFor(State::LAST_IN_FLIGHT, 3));
  // Twelve balls are drawn before the pick, so the picked one is the 13th and has index 12.
  EXPECT_EQ(round->draws()[12].ball, round->cards()[1].getNumber(1, 2));
  EXPECT_EQ(shot(), 34);
}

TEST_F(Rounds, TheBallsGoOnAtOnceAfterThePickThoughTheOneBeforeHasWon) {
  enterRoom(HandpickBonus);
  chance().pickAfter = {20};
  play(Script().win(Pattern::DOUBLE_LINE_12, 20));
  ASSERT_TRUE(playUntil([] { return playback() == State::PICKING; }));
  pass(1.5);
  // The double line still covers the cards, so both clicks land on it and not on the square below.
  for (int clicks = 2; clicks > 0; --clicks) hands.click(middleOf(room().cardPanel->getCard(3).slot({1, 2})));
  EXPECT_EQ(playback(), State::PICKING) << "a double click on the double line picks nothing";
  pass(10);
  pressSquare(3, {1, 2});
  // Ball 20 has won, but that was celebrated before the pick. A second celebration now would take
  // longer than this limit.
  EXPECT_LT(timeUntil([] { return shot() > 20; }), 0.5);
}

// --- what a press costs

TEST_F(Rounds, AFreeBallIsTakenAtOnceAndADearOneOnlyByAHandThatHasRested) {
  enterRoom(FreeExtrasBonus);
  own(100, 5000);
  chance().freeExtras.push_back({1, 4});
  play(Script().oneShort(Pattern::FULL, 30));
  auto round = engine().round;
  std::string answers;
  // The end of the round is part of the condition. Without it, the wait after the 45th ball would
  // run until it fails.
  while (playUntil([&] { return offers(Button::EXTRA) || offers(Button::SUPER) || !engine().round; })) {
    if (!engine().round) break;
    int drawn = round->ballsDrawn();
    pass(0.1);
    key(ENTER);
    // Writes one character for each ball from 35 to 45: a plus if a press 0.1 seconds after the
    // offer buys it, a minus if the hand must rest first.
    answers += round->ballsDrawn() > drawn ? '+' : '-';
    if (answers.back() == '+') continue;
    // The five taps cover more than two seconds, yet none buys the ball. What counts is the pause
    // since the last press, not the time since the offer: 0.45 seconds are too short, 0.75 are
    // enough.
    for (int taps = 5; taps > 0; --taps) {
      pass(0.45);
      key(ENTER);
      EXPECT_EQ(round->ballsDrawn(), drawn) << "he taps on";
    }
    pass(0.75);
    key(ENTER);
    EXPECT_EQ(round->ballsDrawn(), drawn + 1);
  }
  EXPECT_EQ(answers, "-+++++-----") << "the first one costs much more than the round, the next ones as much "
                                       "or nothing, and the last five cash";
}

// Each price is pressed 0.1 seconds after it appears. After 3 coins, 5 is less than double and is
// paid at once. After 1 coin, 3 is more than double, so the quick press buys nothing and one extra
// ball remains.
TEST_F(Rounds, OnlyABallForTwiceTheLastPriceIsDear) {
  enterRoom(EmptyBonus);
  auto& lines = Pattern::DOUBLE_LINE_12;
  struct {
    Script script;
    int first, second;
    bool taken;
  } cases[] = {{Script().oneShort(lines, 30).oneShort(lines, 35, 1), 3, 5, true},
               {Script().win(lines, 30).oneShort(lines, 35, 1), 1, 3, false}};
  for (const auto& [script, first, second, taken] : cases) {
    play(script);
    for (int price : {first, second}) {
      ASSERT_TRUE(playUntil(Button::EXTRA));
      EXPECT_EQ(engine().round->extraStake()->coins, price);
      pass(0.1);
      key(ENTER);
    }
    EXPECT_EQ(engine().round->extrasDrawn(), taken ? 2 : 1) << second << " after " << first;
    ASSERT_TRUE(finishRound());
    pass(3);
  }
}

TEST_F(Rounds, APriceThatHasJumpedIsNotForAHandThatTapsOn) {
  enterRoom(EmptyBonus);
  own(100, 5000);
  const auto& price = panel().playButton->price();
  for (int rounds = 2; rounds > 0; --rounds) {
    // Ball 35 is cheap, since only a double line is in sight. It leaves a full card one square
    // short, which makes ball 36 much dearer.
    play(Script().oneShort(Pattern::DOUBLE_LINE_12, 30).oneShort(Pattern::FULL, 35));
    ASSERT_TRUE(playUntil(Button::EXTRA));
    auto round = engine().round;
    int first = round->extraStake()->coins;
    double largest = 0;
    // Taps every 0.45 seconds (27 frames) for 18 seconds. Ball 35 is bought, ball 36 is not. The
    // size of the price is read in every frame, because it grows only for a moment.
    for (int taps = 40; taps > 0; --taps) {
      key(ENTER);
      for (int frames = 27; frames > 0; --frames) {
        pass(1.0 / 60);
        largest = std::max(largest, price.scaleX());
      }
    }
    EXPECT_EQ(round->ballsDrawn(), 35);
    EXPECT_GT(round->extraStake()->coins, 2 * first);
    EXPECT_GT(largest, 1.3) << "so that he sees why";
    pass(0.8);
    EXPECT_EQ(price.scaleX(), 1);
    key(ENTER);
    EXPECT_EQ(round->ballsDrawn(), 36);
    ASSERT_TRUE(finishRound());
    pass(3);
  }
}

TEST_F(Rounds, ALongFrameIsNoTimeToSeeAPrice) {
  enterRoom(EmptyBonus);
  play(Script().oneShort(Pattern::FULL, 30));
  ASSERT_TRUE(playUntil(Button::EXTRA));
  pass(0.05);
  // The clock moves on by a second without a frame being drawn. The player has seen nothing in
  // that time, so it must not count as rest; the 0.8 seconds below, which pass in frames, do.
  clock().pass(1);
  key(ENTER);
  EXPECT_EQ(engine().round->extrasDrawn(), 0);
  pass(0.8);
  key(ENTER);
  EXPECT_EQ(engine().round->extrasDrawn(), 1);
}

TEST_F(Rounds, WhoTapsADoubleLineAwayPlaysOnAtOnce) {
  enterRoom(EmptyBonus);
  Object ear;
  bool skipped = false, heard = false;
  room().prizes->doubleLine->SKIPPED.listen({&ear, [&] { skipped = true; }});
  panel().playButton->RELEASE.listen({&ear, [&] { heard = true; }});
  Point at = middleOf(*panel().playButton);
  // The same must hold for the mouse and for the keyboard, so the round is played once with each.
  const std::function<void()> ways[] = {[&] { hands.click(at); },
                                        [&] { hands.strike(Hands::keyNamed("Space")); }};
  for (const auto& press : ways) {
    skipped = false;
    play(Script().win(Pattern::DOUBLE_LINE_12, 30).oneShort(Pattern::FULL, 33));
    for (int taps = 50; taps > 0 && !skipped; --taps) {
      press();
      hands.pass(0.15);
    }
    EXPECT_FALSE(Sounds::ME->fxIsPlaying(SoundID::PRIZES_DOUBLE_LINE));
    ASSERT_TRUE(skipped && waitFor(Button::HALT, 1));
    // Forgets the presses that skipped the double line. The next one must be heard within a single
    // frame, so the button may not stay blocked after the skip.
    heard = false;
    press();
    hands.pass(Hands::FRAME);
    EXPECT_TRUE(heard);
    ASSERT_TRUE(finishRound());
  }
}

TEST_F(Rounds, ADoubleClickOnEndDoesNotPayForTheNextRound) {
  enterRoom(EmptyBonus);
  play(withExtras());
  ASSERT_TRUE(playUntil(Button::EXTRA));
  pass(0.5);
  // A point on END that PLAY also covers once it has come back. All taps hit this same spot.
  Point at = middleOf(*panel().endButton) + Point{30, 0};
  chance().rounds = {Script(), Script()};
  int before = coins();
  // The first tap ends the round. The other three follow within 0.3 seconds and fall where PLAY
  // appears, but must not pay for a round.
  for (double pause : {0.0, 0.1, 0.1, 0.1}) {
    pass(pause);
    tap(at.x, at.y);
    EXPECT_EQ(coins(), before);
  }
  pass(0.5);
  EXPECT_TRUE(panel().playButton->bounds(Layer::current()->stage()).contains(at))
      << "PLAY has made its place";
  tap(at.x, at.y);
  EXPECT_EQ(coins(), before - 4);
  ASSERT_TRUE(waitFor(Button::PLAY));
  tap(at.x, at.y);
  EXPECT_EQ(coins(), before - 8) << "a price that has not changed is paid at once";
}

TEST_F(Rounds, AFingerThatLeavesAButtonTakesThePressBack) {
  enterRoom(EmptyBonus);
  // Presses an object, holds it for half a second and lets go 200 pixels below it, so the release
  // falls outside.
  auto pressAndLeave = [&](DisplayObject& object) {
    Point at = middleOf(object);
    press(at.x, at.y);
    pass(0.5);
    release(at.x, at.y + 200);
    pass(1);
  };
  pass(0.5);
  pressAndLeave(*panel().playButton);
  EXPECT_FALSE(engine().round);
  EXPECT_FALSE(panel().playButton->pressed());
  EXPECT_EQ(room().autoPlayPanel->state(), AutoPlayPanel::MENU_CLOSED) << "nobody holds the button any more";
  // Key and mouse hold the button at the same time. It may stay down only until both have let go.
  hands.hold(Hands::keyNamed("Space"));
  hands.click(middleOf(*panel().playButton));
  hands.letGo();
  EXPECT_FALSE(panel().playButton->pressed()) << "nor after both hands have pressed it";

  play(withExtras());
  ASSERT_TRUE(playUntil(Button::EXTRA));
  pass(0.5);
  pressAndLeave(*panel().playButton);
  pressAndLeave(*room().ballPanel->sun);  // a tap on it buys the ball as well
  EXPECT_EQ(engine().round->extrasDrawn(), 0);
}

// --- between rounds

TEST_F(Rounds, StakeAndCardsChangeOnlyBetweenRounds) {
  enterRoom(EmptyBonus);
  // Reads the numbers of card 0. They change even when card 2 is pressed, but not when the stake
  // does.
  auto numbers = [] { return engine().newRound->cards[0].numbersList; };
  auto first = numbers();
  pressStake();
  key(LEFT);
  EXPECT_EQ(engine().unitaryStake(), 3);
  EXPECT_EQ(numbers(), first);
  pressCard(2);
  auto second = numbers();
  EXPECT_NE(second, first);
  key(RIGHT);
  auto third = numbers();
  EXPECT_NE(third, second);

  int before = coins();
  play();
  auto round = engine().round;
  EXPECT_EQ(coins(), before - 12);
  // All four ways to change the stake or the cards are tried during the round. Afterwards the
  // stake is still 3 and the numbers are still the third set.
  pressStake();
  pressCard();
  key(LEFT);
  key(RIGHT);
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(engine().unitaryStake(), 3);
  EXPECT_EQ(numbers(), third);
  expectShown(*round);

  // Stake 3 would cost 12 coins on four cards. With 9 coins the stake falls to 2, which costs 8
  // and leaves 1.
  own(0, 9);
  play();
  EXPECT_EQ(engine().unitaryStake(), 2) << "the stake comes down to what can be paid";
  EXPECT_EQ(coins(), 1);
}

TEST_F(Rounds, APrizeIsCountedAfterAPageHasLetGoOfItAndWhileTheRoomIsLeft) {
  enterRoom(EmptyBonus);
  play(Script().win(Pattern::LINE_1, 5));
  // The prize is in `coins()` from the press on. Whatever unlocks it, the sum must stay the same:
  // a prize added again, or lost, would show here.
  int booked = coins();
  hud()->flushStats("a page");
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(coins(), booked);

  play(Script().win(Pattern::LINE_1, 5));
  booked = coins();
  // The prize is now being counted because the room is being left. A press on PLAY may neither
  // stop that count nor pay for another round.
  engine().collectBeforeExit();
  ASSERT_TRUE(AutoCollector::ME->collecting());
  pressPlay();
  EXPECT_TRUE(AutoCollector::ME->collecting()) << "the room takes no press any more";
  EXPECT_EQ(coins(), booked);
}

TEST_F(Rounds, WinningsThatHavePaidForBallsNoLongerStandInTheBox) {
  // Adds up the payouts that the game reports to the rest of the program. It shows whether a prize
  // is reported in full and once, even if part of it has already been spent on balls.
  struct Missions : GameEventsController {
    void delegate(GameEvent& event, const Value::List& args) override {
      if (&event == &VarloGameEvents::ZAVI_PAYOUT) counted += args.at(0).toInt();
    }
    int counted = 0;
  };
  enterRoom(EmptyBonus);
  GameEventsController::ME.use<Missions>();
  auto& missions = static_cast<Missions&>(*GameEventsController::ME);
  // The line on card 2 comes with ball 36, the second extra ball. One purchase therefore ends the
  // round without it, three and six include it.
  for (int balls : {1, 3, 6}) {
    SCOPED_TRACE(balls);
    missions.counted = 0;
    own(0, 100);
    play(Script().win(Pattern::FULL, 16, 1).oneShort(Pattern::FULL, 32).win(Pattern::LINE_1, 36, 2));
    ASSERT_TRUE(playUntil(Button::EXTRA));
    auto round = engine().round;
    // Apart from the locked winnings the player has 2 coins, so a ball that costs more must be
    // paid from the winnings.
    own(0, locked().coins + 2);
    for (int left = balls; left > 0 && offers(Button::EXTRA); --left) {
      EXPECT_TRUE(moneyAddsUp());
      // Both must be read before the press. If the box shows 1000 and the player has 1002 coins, a
      // ball for 10 leaves 992, and the box must come down to that, since it cannot show more than
      // he owns.
      int rest = coins() - round->extraStake()->coins, box = panel().payout->amount();
      pressPlay();
      EXPECT_EQ(panel().payout->amount(), std::min(box, rest)) << "and not a word of what the ball has won";
      ASSERT_TRUE(playUntil([] { return offers(Button::EXTRA) || offers(Button::SUPER); }));
    }
    EXPECT_TRUE(moneyAddsUp());
    // In one of the three cases the program also goes to the background and returns, which must
    // change neither the money nor the box.
    if (balls == 3) App::ME->deactivate(), App::ME->activate();
    int left = coins(), won = round->payout(), box = panel().payout->amount();
    pressEnd();
    ASSERT_TRUE(waitFor(State::IDLE));
    EXPECT_EQ(coins(), left);
    EXPECT_EQ(panel().payout->amount(), box) << "it shows once more what has moved to the counter";
    EXPECT_TRUE(locked().nil());
    EXPECT_EQ(missions.counted, won) << "he has won all of it, and once";
  }
}

TEST_F(Rounds, APressSkipsTheCountButNotTheBreathBeforeIt) {
  enterRoom(EmptyBonus);
  Script lines;
  // One line on each card, with balls 5, 10, 15 and 20. Each pays 4 coins, 16 together.
  for (int card = 0; card < 4; ++card) lines.win(Pattern::LINE_1, 5 * (card + 1), card);
  play(lines);
  ASSERT_TRUE(waitFor(State::COLLECTING));
  pressPlay();
  EXPECT_TRUE(AutoCollector::ME->breathing());
  // The pause before the count grows with the logarithm of the prize: 0.15 times ln 16 is about
  // 0.42 seconds. The press above must not shorten it.
  EXPECT_NEAR(timeUntil([] { return offers(Button::PLAY); }), 0.15 * std::log(16), 0.05);
  pass(0.2);
  EXPECT_GT(locked().coins, 0);
  EXPECT_LT(locked().coins, 16);
  EXPECT_EQ(panel().payout->amount(), locked().coins);

  play(lines);
  EXPECT_EQ(playback(), State::DRAWING);
  // The count of the first round was still running. If its rest stayed locked, there would be more
  // than 16 here.
  EXPECT_EQ(locked().coins, 16) << "the prizes of the new round alone";
  EXPECT_FALSE(Sounds::ME->fxIsPlaying(SoundID::COINS_COLLECT));
}

TEST_F(Rounds, AfterTheLastRoundThatCanBePaidControlComesBackLaterAndOnce) {
  enterRoom(EmptyBonus);
  auto countToTheEnd = [&] {
    own(0, 5);
    play(Script().win(Pattern::LINE_1, 10));
    own(0, 4);
    ASSERT_TRUE(waitFor(State::COLLECTING));
    ASSERT_TRUE(runUntil([] { return locked().nil(); }));
  };
  countToTheEnd();
  EXPECT_GT(timeUntil([] { return playback() == State::IDLE; }), 1.2);

  // The new round starts 0.6 seconds after the count, before control has come back from the old
  // one. The next 1.2 seconds go past that moment, and the new round must still run with its own
  // line locked.
  countToTheEnd();
  pass(0.6);
  own(0, 100);
  play(Script().win(Pattern::LINE_1, 34));
  pass(1.2);
  EXPECT_TRUE(engine().round) << "the late word of the bar was for the round before";
  EXPECT_EQ(locked().coins, 4);
}

TEST_F(Rounds, TheMusicGivesWayToARoundAndComesBack) {
  enterRoom(EmptyBonus);
  play();
  pass(1);
  EXPECT_EQ(Sounds::ME->getMusicVolume(), 0);
  ASSERT_TRUE(finishRound());
  pass(1);
  EXPECT_DOUBLE_EQ(Sounds::ME->getMusicVolume(), 0.6);

  // With the music stopped, there is nothing whose volume could simply be raised again. After the
  // round the loop must have been started anew.
  Sounds::ME->stopMusic();  // as a race does
  play(withExtras());
  ASSERT_TRUE(waitFor(Button::HALT));
  pass(1);
  EXPECT_EQ(Sounds::ME->getMusicVolume(), 0) << "not between two balls";
  ASSERT_TRUE(finishRound());
  pass(1);
  EXPECT_EQ(Sounds::ME->getCurrentMusicId(), SoundID::LOOP);
  EXPECT_DOUBLE_EQ(Sounds::ME->getMusicVolume(), 0.6);
}

TEST_F(Rounds, ADoubleClickOnADoubleLineDoesNotEndTheRound) {
  enterRoom(EmptyBonus);
  play(withExtras());
  ASSERT_TRUE(playUntil(Button::EXTRA));
  // END has its place only during an offer, so a first round is played to find it. In the second,
  // the clicks go to this spot while the double line covers it.
  Point end = middleOf(*panel().endButton);
  pressEnd();
  ASSERT_TRUE(waitFor(Button::PLAY));

  Object ear;
  bool skipped = false;
  room().prizes->doubleLine->SKIPPED.listen({&ear, [&] { skipped = true; }});
  play(withExtras().win(Pattern::DOUBLE_LINE_12, 34, 1));
  ASSERT_TRUE(playUntil([] { return DoubleLinePrize::ME->running(); }));
  for (int clicks = 50; clicks > 0 && !skipped; --clicks) {
    hands.click(end);
    hands.pass(0.15);
  }
  ASSERT_TRUE(skipped);
  // This click follows the one that skipped the double line and now hits END itself. The round
  // must still be on offer half a second later.
  hands.click(end);
  hands.pass(0.5);
  EXPECT_TRUE(offers(Button::EXTRA));
}

// --- autoplay

TEST_F(Rounds, PlainAutoplayLeavesExtrasAndTheBoardToThePlayer) {
  enterRoom(EmptyBonus, 3);
  // Three rounds lead to the board. Autoplay stops at the offer in the second, and must play the
  // third by itself after END.
  chance().rounds = {Script(), withExtras(), Script()};
  turnOnAutoPlay(false);
  ASSERT_TRUE(waitFor(Button::EXTRA));
  pass(3);
  EXPECT_EQ(shot(), 34);
  EXPECT_FALSE(autoPlay().running());
  pressEnd();

  ASSERT_TRUE(waitFor(Button::BONUS));
  EXPECT_TRUE(chance().rounds.empty());
  chance().diceSums = {5};
  pressPlay();
  ASSERT_TRUE(waitFor(Button::DICE));
  pass(3);
  pressPlay();
  ASSERT_TRUE(waitFor(Zavi::Phase::BOARD_CARD));
  awaitReady(*PowerupBoardCard::ME->acceptButton);
  key(ENTER);
  ASSERT_TRUE(waitFor(Zavi::Phase::BOARD_CLOSING));
  EXPECT_TRUE(autoPlay().running()) << "AUTO comes back with the cards, not PLAY";
  Point stop = middleOf(*panel().playButton);
  hands.click(stop);
  ASSERT_TRUE(waitFor(Zavi::Phase::BINGO));
  // This click comes 0.4 seconds after the cards are back and is ignored. A further 0.9 seconds
  // later no round has begun yet, so there is time to stop autoplay on purpose.
  hands.pass(0.4);
  hands.click(stop);
  EXPECT_TRUE(autoPlay().autoPlay()) << "it has only just appeared under his hand";
  hands.pass(0.9);
  EXPECT_FALSE(engine().round) << "he can still stop it";
  ASSERT_TRUE(waitFor(State::DRAWING)) << "it goes on by itself";

  tapOn(*panel().playButton);  // the button that ends autoplay covers the play button, and gets this tap
  EXPECT_FALSE(autoPlay().autoPlay());
  ASSERT_TRUE(finishRound());
  pass(3);
  EXPECT_TRUE(offers(Button::PLAY));
}

TEST_F(Rounds, WhoStopsAutoplayDuringADoubleLineBuysNoBall) {
  enterRoom(EmptyBonus);
  chance().rounds = {Script().win(Pattern::DOUBLE_LINE_12, 30).oneShort(Pattern::FULL, 33)};
  turnOnAutoPlay(true);
  ASSERT_TRUE(runUntil([&] { return room().prizes->doubleLine->running(); }));
  pass(1);
  // The tap falls on the double line's celebration and ends autoplay. In the eight seconds that
  // follow, no ball beyond the 34 default ones may come.
  tapOn(*panel().playButton);
  EXPECT_FALSE(autoPlay().autoPlay());
  pass(8);
  EXPECT_LE(shot(), 34);
}

TEST_F(Rounds, WhoStopsAutoplayWhileTheBoardOpensRollsTheDiceHimself) {
  enterRoom(EmptyBonus, 1);
  chance().rounds.emplace_back();
  turnOnAutoPlay(true);
  ASSERT_TRUE(waitFor(Zavi::Phase::BOARD_OPENING));
  hands.click(middleOf(*panel().playButton));
  EXPECT_FALSE(autoPlay().autoPlay());
  pass(3);
  EXPECT_TRUE(offers(Button::DICE));
}

TEST_F(Rounds, AutoplayWithExtrasBuysWhatItCanPayUntilTheMoneyIsGone) {
  enterRoom(EmptyBonus);
  own(0, 2000);
  chance().rounds = {Script().oneShort(Pattern::FULL, 30), Script(), Script(), Script()};
  turnOnAutoPlay(true);
  ASSERT_TRUE(waitFor(State::COLLECTING));
  EXPECT_EQ(shot(), 40) << "all extra balls, and END in the place of the first that costs cash";
  ASSERT_TRUE(waitFor(State::DRAWING));

  // The second round is already paid. With 9 coins two more rounds at 4 can follow, which leaves
  // 1, and then autoplay must stop and the shop open.
  own(0, 9);
  ASSERT_TRUE(runUntil([] { return !autoPlay().autoPlay(); }));
  EXPECT_EQ(coins(), 1);
  EXPECT_TRUE(offers(Button::PLAY));
  EXPECT_TRUE(panel().autoPlayContainer->visible());
  EXPECT_TRUE(runUntil([] { return navigator()->checkSecondary(Screens::ME->SHOP); }, 2));
}

TEST_F(Rounds, AutoplayBuysTheBallForWhichCashWasBoughtMeanwhile) {
  enterRoom(EmptyBonus);
  own(0, 2000);
  chance().rounds = {Script().oneShort(Pattern::FULL, 30)};
  turnOnAutoPlay(true);
  ASSERT_TRUE(waitFor(Button::SUPER));
  Screens::ME->SHOP.trigger();
  pass(1);
  // The cash arrives while the shop is open over the offer. Autoplay must look at the money again
  // when the shop closes, and buy ball 41.
  own(50, 2000);
  navigator()->releaseAll();
  EXPECT_TRUE(runUntil([] { return shot() == 41; }, 5));
}

TEST_F(Rounds, AutoplayWaitsUnderTheStoreAndEndsForAnyOtherScreen) {
  enterRoom(EmptyBonus);
  chance().rounds = {Script(), withExtras()};
  turnOnAutoPlay(true);
  Screens::ME->SHOP.trigger();
  pass(10);
  EXPECT_TRUE(offers(Button::PLAY));
  navigator()->releaseAll();
  // The ten seconds under the shop do not count as waiting time. After it closes, autoplay still
  // leaves the player at least 0.8 seconds; the same is checked for an offer and for the program
  // in the background.
  pass(0.8);
  EXPECT_FALSE(engine().round) << "he can still stop it";
  ASSERT_TRUE(waitFor(State::LAST_IN_FLIGHT));
  Screens::ME->SHOP.trigger();
  ASSERT_TRUE(waitFor(Button::EXTRA));
  navigator()->releaseAll();
  pass(0.8);
  EXPECT_TRUE(offers(Button::EXTRA)) << "nor has a ball waited for him";
  App::ME->deactivate();
  pass(1);
  App::ME->activate();
  pass(0.8);
  EXPECT_TRUE(offers(Button::EXTRA)) << "nor behind the window";

  Screens::ME->HELP_ZAVI.trigger();
  pass(1);
  EXPECT_FALSE(autoPlay().autoPlay());
  key(ENTER);
  key(UP);
  EXPECT_TRUE(offers(Button::EXTRA)) << "keys do not reach the room under a popup";
  navigator()->releaseAll();
  pass(1);
  pressEnd();
  EXPECT_EQ(playback(), State::COLLECTING);
}

TEST_F(Rounds, FreeSpinsPlayThemselvesAndCostNothing) {
  enterRoom(EmptyBonus);
  pressStake();
  own(0, 0);
  IFlagsController::ME->persist(VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI, 2);
  chance().rounds.emplace_back();
  // With free spins waiting, a press on the stake has no effect: it stays at 2, and the free round
  // itself is played at stake 1.
  pressStake();
  EXPECT_EQ(engine().unitaryStake(), 2);
  EXPECT_FALSE(panel().payout->offersStakes());
  holdOn(*panel().playButton, 1.5);
  auto round = engine().round;
  ASSERT_TRUE(round) << "holding opens no menu";
  EXPECT_EQ(engine().unitaryStake(), 1);
  EXPECT_TRUE(panel().freeSpinBigTag->visible());
  ASSERT_TRUE(runUntil([] { return !autoPlay().autoPlay(); }));
  pass(1);
  EXPECT_EQ(round->extrasDrawn(), 6);
  // The player began with no coins and six extra balls were drawn. That he now has exactly the
  // payout shows that neither the round nor the balls cost anything.
  EXPECT_EQ(coins(), round->payout());
  EXPECT_EQ(engine().freeSpins(), 1) << "the next one waits for the player";
  EXPECT_FALSE(panel().freeSpinBigTag->visible());
  EXPECT_TRUE(panel().freeTag->visible());

  // A popup ends autoplay. When it has closed, the player must be able to end the round by the button.
  play();
  ASSERT_TRUE(waitFor(Button::EXTRA));
  Screens::ME->HELP_ZAVI.trigger();
  pass(0.5);
  navigator()->releaseAll();
  pass(0.5);
  pressEnd();
  ASSERT_TRUE(waitFor(State::IDLE));
  own(0, 100);
  play();
  EXPECT_TRUE(engine().round) << "the free round is over, so this press pays for the next one";
}

// --- the end of the room

TEST_F(Rounds, AReloadAtAnyMomentLeavesNothingLockedAndARoomThatPlays) {
  enterRoom(EmptyBonus);
  // The line with ball 5 makes sure that something is locked at each of the moments below. The
  // double line with ball 35 makes the first bought ball go through PEELING and EXTRA_BALL.
  Script rich = Script().win(Pattern::LINE_1, 5, 1).oneShort(Pattern::DOUBLE_LINE_12, 30);
  rich.win(Pattern::DOUBLE_LINE_12, 35);
  for (State moment : {State::DRAWING, State::HALTED, State::OFFERING, State::PEELING, State::EXTRA_BALL}) {
    SCOPED_TRACE(static_cast<int>(moment));
    play(rich);
    ASSERT_TRUE(playUntil([&] {
      // The condition also acts: it buys the offered ball when the moment comes after the
      // purchase. For OFFERING itself it presses nothing, as the moment has been reached.
      if (playback() != moment && offers(Button::EXTRA)) pressPlay();
      return playback() == moment;
    }));
    int booked = coins();
    ASSERT_GT(locked().coins, 0);
    reload();
    EXPECT_TRUE(locked().nil());
    EXPECT_FALSE(navigator()->autoInitiatedLock());
    pass(10);
    EXPECT_EQ(coins(), booked);
    ASSERT_TRUE(offers(Button::PLAY));
  }

  play(Script().win(Pattern::LINE_1, 5));
  ASSERT_TRUE(waitFor(State::COLLECTING));
  ASSERT_TRUE(AutoCollector::ME->breathing());
  reload();
  EXPECT_TRUE(locked().nil());
  EXPECT_FALSE(navigator()->autoInitiatedLock());
  EXPECT_EQ(settledBooks().coins, coins());

  standOn(HandpickBonus);
  chance().pickAfter = {12};
  play(Script().win(Pattern::LINE_1, 20));
  ASSERT_TRUE(waitFor(State::PICKING));
  // The reload ends this round, so it is kept here to read its payout afterwards. The line needs
  // ball 20 and only 12 are drawn, which is why `coins()` rises this time.
  auto round = engine().round;
  int before = coins();
  reload();
  EXPECT_GT(round->payout(), 0) << "a ball is picked for him, and the rest is drawn";
  EXPECT_EQ(coins(), before + round->payout());
  EXPECT_TRUE(locked().nil());
  EXPECT_EQ(settledBooks().coins, coins());
}

TEST_F(Rounds, AfterAReloadOnTheBoardTheNextVisitBeginsWithAFreeRoll) {
  enterRoom(EmptyBonus, 0);
  int before = cash();
  // The second visit follows a reload on the board. The cash is compared after both, so a roll
  // charged in either would show.
  for (int visit = 0; visit < 2; ++visit) {
    standOn(EmptyBonus, 0);
    chance().diceSums = {2};
    pressPlay();
    ASSERT_TRUE(waitFor(Button::DICE));
    pressPlay();
    ASSERT_TRUE(waitFor(Zavi::Phase::BOARD_CARD));
    EXPECT_TRUE(Board::ME->canRerollDice());
    reload();
    EXPECT_TRUE(offers(Button::PLAY));
    EXPECT_FALSE(navigator()->autoInitiatedLock());
  }
  EXPECT_EQ(cash(), before);
}

}  // namespace
}  // namespace varlo::zavi
