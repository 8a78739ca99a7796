// The four cards, the bar above them and the celebrations, played in the whole program.
#include <set>

#include "domain/context/game_services.h"
#include "domain/features/vibration_controller.h"
#include "domain/games/game_event.h"
#include "domain/navigation/navigation_services.h"
#include "platform/particles/particle_system.h"
#include "varlo/room.h"
#include "varlo/zavi/screen/cards/card_movies.h"
#include "varlo/zavi/screen/cards/card_prize_anima.h"
#include "varlo/zavi/screen/cards/cards_controller.h"
#include "varlo/zavi/screen/prizes/jackpot_panel.h"
#include "varlo/zavi/screen/prizes/prize_panel.h"

namespace varlo::zavi {
namespace {

using Slot = CardSlotZavi;
using Texts = std::vector<std::string>;

/// All visible objects of a class within `object`, from back to front.
template <class T>
std::vector<T*> allOn(DisplayObject& object) {
  std::vector<T*> found;
  // An object that cannot be seen hides all that it contains, so its children are not searched
  // either.
  if (!object.hasVisibleArea()) return found;
  // The object itself comes before its children, which are drawn over it. It may be both a match
  // and a container, so the search goes on below it.
  if (auto* one = dynamic_cast<T*>(&object)) found.push_back(one);
  if (auto* container = dynamic_cast<Container*>(&object)) {
    for (const auto& child : container->children()) std::ranges::copy(allOn<T>(*child), back_inserter(found));
  }
  return found;
}

// The texts come in the order in which they are drawn, so the lists that the tests compare depend
// on the order of the children.
Texts textsOn(DisplayObject& object) {
  Texts texts;
  for (auto* field : allOn<TextField>(object)) texts.push_back(field->text());
  return texts;
}

/// Counts the visible pictures whose names begin with `name`.
int picturesOn(DisplayObject& object, std::string_view name) {
  // Longer names match too: "square" also counts "squarebonus" and "squareregular". A test that
  // wants one certain picture therefore has to give enough of the name.
  auto named = [name](Image* image) { return image->texture()->name().starts_with(name); };
  return static_cast<int>(std::ranges::count_if(allOn<Image>(object), named));
}

// Notes each won pattern as "LINE on 1", which is the first argument of the event and the index of
// the card in the third. A pattern that is reported twice appears twice.
struct PatternEvents : GameEventsController {
  void delegate(GameEvent& event, const Value::List& args) override {
    if (event.id() == "ZAVI_PATTERN") heard.push_back(args[0].toText() + " on " + args[2].toText());
  }
  Texts heard;
};

// Compares the squares on the screen with what the rules say, both written as 15 characters, five
// for each row. The accessors look up the current room on each call, so they stay valid after a
// reload.
struct CardsTest : RoomTest {
  using RoomTest::RoomTest;

  static CardZavi& card(int index) { return room().cardPanel->getCard(index); }
  static JackpotPanel& bar() { return *JackpotPanel::ME.get(); }
  static PrizePanel& prizes() { return *PrizePanel::ME.get(); }

  /// The states of a card's squares as they are shown, row by row, with one character for each.
  static std::string looks(int index) {
    std::string signs;
    // Each state is a single bit, and the position of that bit selects the character. A missing
    // square has state 4, which is bit 2 and gives '?'. A state of 0 has no such bit and would
    // read beyond the text.
    for (const auto& slot : card(index).slotList) signs += ".x?WesoB*"[std::countr_zero(+slot->state())];
    return signs;
  }
  /// Returns what a card's squares must look like by the rules, with one character for each square.
  static std::string rules(const CardMatches& matches, bool missingShows) {
    std::string signs;
    for (Square square : Squares::all()) {
      // The squares of the box pattern are not special on the card itself. They are marked only
      // while the power-up for that pattern is active.
      bool special = matches.specialType(square) != CardMatches::NOTHING ||
                     (BonusSession::ME->is(BoxPatternBonus) && Pattern::BOX.squares.contains(square));
      // The order of the cases matters, because a square can fit several. A hole in a won line is
      // also part of the pattern but must stay 'o', and a won square is also a match but must be
      // 'W'.
      signs += square == matches.card.punchPosition                        ? 'o'
               : matches.patternMatches.contains(square)                   ? 'W'
               : matches.matches.contains(square)                          ? 'x'
               : missingShows && matches.missingSquares().contains(square) ? '?'
               : matches.specialType(square) == CardMatches::BOMB          ? '*'
               : special                                                   ? 's'
                                                                           : '.';
    }
    return signs;
  }
  /// Simplifies a text that has one character for each square of a card: marked squares become 'x', whether a
  /// ball or a power-up has marked them.
  static std::string plain(std::string signs) {
    std::ranges::replace_if(
        signs, [](char sign) { return sign == 'e' || sign == 'B'; }, 'x');
    return signs;
  }

  bool playUntilState(int index, Square square, Slot::State state) {
    return playUntil([&] { return card(index).slot(square).state() == state; }, 60);
  }
  /// Plays until the ball that wins the pattern has landed.
  void playUpTo(const Pattern& pattern, int ball, int index = 0) {
    // The script leaves one square of the pattern for the given ball. That square is shown as won
    // only when the ball has landed, so its state tells the moment. The assertion inside leaves
    // only this helper, not the test that calls it.
    play(Script().win(pattern, ball, index));
    ASSERT_TRUE(playUntilState(index, Script::gap(pattern), Slot::STATE_FULL));
  }
  /// Lets a card show that the pattern has won, without playing a round. `last` is the square marked last.
  static void win(const Pattern& pattern, Square last, int index = 0) {
    CardMatches matches(engine().newRound->cards[index]);
    // The last square has to be set after all others, because the light that runs through the
    // pattern starts from it.
    for (Square square : pattern.squares - Squares::of(last)) matches.setMatch(square);
    matches.setMatch(last);
    matches.checkForPattern({.box = true});
    card(index).setCardMatches(matches, false, true);
  }
  void enterQuietRoom() {
    enterRoom();
    // A press on a card ends the show of patterns on idle cards, which would otherwise mix with
    // the squares under test.
    pressCard();
  }
};

// --- before a round

TEST_F(CardsTest, IdleCardsShowThePatternsUntilThePlayerActs) {
  enterRoom();
  // The show changes every 1.5 seconds. It has six patterns, and the seventh entry is the first
  // one again, which proves that the show repeats after 9 seconds.
  for (std::string pattern : {"xxxxx..........", ".....xxxxx.....", "..........xxxxx", "xxxxxxxxxx.....",
                              "xxxxx.....xxxxx", ".....xxxxxxxxxx", "xxxxx.........."}) {
    for (int i = 0; i < 4; ++i) EXPECT_EQ(looks(i), pattern);
    // A single line has five squares and a double line ten, and each kind lights its own picture
    // in the bar.
    bool single = std::ranges::count(pattern, 'x') == 5;
    EXPECT_EQ(picturesOn(bar(), "barrasuperior_"), 1);
    EXPECT_EQ(picturesOn(bar(), single ? "barrasuperior_1L" : "barrasuperior_2L"), 1);
    pass(1.5);
  }
  // This is a copy, so it keeps the old numbers when the press deals new ones. A press on one card
  // deals for all four.
  Cards before = engine().newRound->cards;
  pressCard(3);
  // Four seconds are more than two steps of the show, so it would be seen again if it had not
  // stopped.
  pass(4);
  EXPECT_EQ(picturesOn(bar(), "barrasuperior_"), 0);
  for (const Card& dealt : engine().newRound->cards) {
    EXPECT_NE(dealt.numbersList, before[dealt.index].numbersList);
    EXPECT_EQ(looks(dealt.index), "...............");
    Texts numbers;
    for (Square square : Squares::all()) numbers.push_back(std::to_string(dealt.getNumber(square)));
    EXPECT_EQ(textsOn(card(dealt.index)), numbers);
  }
}

TEST_F(CardsTest, TheMarksOfAPowerUpFollowEachDealAndStake) {
  enterRoom();
  for (const Bonus* bonus :
       {&CashFishBonus, &HammerBonus, &BombBonus, &PunchBonus, &BoxPatternBonus, &EmptyBonus}) {
    SCOPED_TRACE(bonus->bonusName);
    standOn(*bonus);
    // New numbers and new stakes take turns, because each of them could leave marks behind from
    // the deal before. The empty bonus comes last and shows that all marks go away.
    for (int press = 0; press < 6; ++press) {
      pass(0.1);
      if (press % 2) {
        pressStake();
      } else {
        key(39);
      }  // the right arrow key deals new numbers on all four cards
      for (const Card& dealt : engine().newRound->cards) {
        // These matches are fresh, with no ball drawn yet, so the rules give nothing but the marks
        // of the power-up.
        EXPECT_EQ(looks(dealt.index), rules(CardMatches(dealt), false));
        EXPECT_EQ(picturesOn(card(dealt.index), "cashin"), dealt.cashFishPositions.size());
        EXPECT_EQ(picturesOn(card(dealt.index), "cartelamarcador"), dealt.hammerPosition.has_value());
        EXPECT_EQ(picturesOn(card(dealt.index), "icardbomb"), dealt.hasXBomb);
      }
    }
  }
}

TEST_F(CardsTest, TheBarAndTheHeadersFollowTheStake) {
  enterRoom(EmptyBonus);
  pass(2);
  EXPECT_EQ(textsOn(bar()), (Texts{"4", "50", "1,000", "3"}));
  tellJackpot(200);
  // The jackpot pays only a part at the lowest stake, here 20 of 200. The triple stake below wins
  // all of it, and the bar shows "100%" for a moment before the amount.
  EXPECT_EQ(textsOn(bar()), (Texts{"4", "50", "1,000", "20"}));
  pressStake();
  pass(1);
  pressStake();
  pass(1.4);
  EXPECT_EQ(textsOn(bar()), (Texts{"12", "150", "3,000", "100%"}));
  EXPECT_EQ(picturesOn(*room().cardPanel, "cartela3"), 4);
  pass(0.5);
  EXPECT_EQ(textsOn(bar()), (Texts{"12", "150", "3,000", "200"}));

  standOn(DoublePayoutBonus);
  // Only the middle prize is doubled, from 150 to 300. The other numbers must stay as they are.
  EXPECT_EQ(textsOn(bar()), (Texts{"12", "300", "3,000", "200"}));
  EXPECT_EQ(picturesOn(bar(), "barradobro"), 1);
  standOn(BoxPatternBonus);
  EXPECT_EQ(textsOn(bar()), (Texts{"240", "12", "150", "3,000", "200"}));
  EXPECT_EQ(picturesOn(bar(), "barradobro"), 0);
  // The bar has five numbers now instead of four, and must still be centred on the screen, which
  // is 768 wide.
  EXPECT_NEAR(middleOf(bar()).x, 384, 1);
}

// --- rounds

TEST_F(CardsTest, CardsShowWhatTheRulesComputedUnderEveryPowerUp) {
  enterRoom();
  own(100'000, 1'000'000);
  GameEventsController::ME.reset();  // removes the listeners that would ask for a rating after a full card
  CardsController::ME->showMissing();
  // The kart square counts as played from the start, because it leads to a race and not to rounds.
  // Power-ups that are on several squares are played only once.
  std::set<const Bonus*> played{&KartSquare};
  for (const Bonus* bonus : BOARD) {
    if (!played.insert(bonus).second) continue;
    SCOPED_TRACE(bonus->bonusName);
    standOn(*bonus, 100);
    for (int rounds = 0; rounds < 3; ++rounds) {
      pass(0.1);
      // The seed depends on the power-up and the round, so a failure can be repeated. The set
      // already holds the kart square, so the first power-up gets the seeds 200, 201 and 202. The
      // cards must be dealt after this.
      Random::ME->seed(static_cast<unsigned>(100 * played.size() + rounds));
      pressCard();
      pressPlay();
      // The reference keeps the round alive, because its matches are still needed when the play is
      // over.
      Ref<Round> round = engine().round;
      ASSERT_TRUE(round);
      for (bool more = true; more;) {
        // Plays until the next halt, which is the offer of an extra or super ball, or the end of
        // the round. If the player may pick a ball on the way, the first unmarked square of card 0
        // is pressed, as the round would wait for it.
        ASSERT_TRUE(playUntil([&] {
          if (room().cardPanel->enabledRadovBall())
            pressSquare(0, Square::at(static_cast<int>(looks(0).find_first_of(".?"))));
          return offers(Button::EXTRA) || offers(Button::SUPER) || playback() == RoundMotion::State::IDLE;
        }));
        more = playback() != RoundMotion::State::IDLE;
        // Squares marked by a power-up turn into ordinary marks with a delay. After this wait no
        // 'B' may be left on the cards.
        if (!more) pass(2.5);
        for (int i = 0; i < 4; ++i) {
          ASSERT_EQ(plain(looks(i)), rules(round->cardMatches(i), true)) << "card " << i;
          ASSERT_TRUE(more || looks(i).find('B') == std::string::npos);
        }
        // At a halt this buys the ball on offer, and so the round goes on to the next comparison.
        if (more) pressPlay();
      }
      EXPECT_TRUE(locked().nil());
    }
  }
}

TEST_F(CardsTest, ABallThatLandsLateTakesNothingBack) {
  enterQuietRoom();
  // This is the state of the card before the fifth square of the line was marked. It is shown
  // again after the win, as by a ball that lands late, and the won line must stay.
  CardMatches early(engine().newRound->cards[0]);
  for (int column = 0; column < 4; ++column) early.setMatch({0, column});
  early.checkForPattern({});
  win(Pattern::LINE_1, {0, 4});
  pass(3);
  card(0).setCardMatches(early, false, true);
  EXPECT_EQ(looks(0), "WWWWW..........");
}

TEST_F(CardsTest, MissingSquaresWaitForTheFirstHalt) {
  enterRoom();
  // This round ends without showing what is missing, so the gap in the line of card 1 remains a
  // plain '.'.
  play(Script().oneShort(Pattern::LINE_1, 5, 1).oneShort(Pattern::LINE_3, 10, 2));
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(looks(1).substr(0, 5), "xx.xx");

  // Card 2 completes its line, so none of the line's squares may be shown as missing.
  play(Script()
           .oneShort(Pattern::LINE_1, 5, 1)
           .win(Pattern::LINE_3, 10, 2)
           .oneShort(Pattern::DOUBLE_LINE_13, 33));
  // Card 0 lacks one square of its double line, and this makes the round halt. The halt also
  // reveals the gap on card 1.
  ASSERT_TRUE(playUntilState(0, {0, 2}, Slot::STATE_MISSING));
  EXPECT_EQ(looks(1).substr(0, 5), "xx?xx");
  EXPECT_EQ(looks(2).substr(10), "WWWWW");
  pass(0.2);
  EXPECT_EQ(allOn<ShadowPatternMovie>(card(0)).size(), 1u);
  EXPECT_EQ(allOn<ShadowPatternMovie>(card(1)).size(), 0u) << "a line has no shadow";
  ASSERT_TRUE(finishRound());

  // Once there has been a halt, the gap is shown in the following rounds too.
  play(Script().oneShort(Pattern::LINE_2, 5, 3));
  EXPECT_TRUE(playUntilState(3, {1, 2}, Slot::STATE_MISSING));
}

TEST_F(CardsTest, MissingSquaresTakeTheColourOfTheirBallWhenColoursAreRevealed) {
  enterRoom(ExtraSilhouetteBonus);
  CardsController::ME->showMissing();
  play(Script().oneShort(Pattern::LINE_2, 5));
  ASSERT_TRUE(playUntilState(0, {1, 2}, Slot::STATE_MISSING));
  // Each colour stands for 15 numbers: 1 to 15 have the first, 16 to 30 the second, and 76 to 90
  // the sixth. Subtracting 1 before the division keeps 15 in the first group and 90 within the
  // list.
  const std::uint32_t colors[] = {0x54BA38, 0xEB7040, 0x3294BE, 0xC5A013, 0xB84CD2, 0x7D859E};
  Slot& slot = card(0).slot({1, 2});
  ASSERT_GT(slot.number(), 15) << "green is the usual colour too";
  EXPECT_EQ(allOn<Image>(slot).front()->color(), colors[(slot.number() - 1) / 15]);
}

TEST_F(CardsTest, ALightRunsThroughAWonPatternAndThenAllOfItBlinks) {
  enterQuietRoom();
  // `order` has the step at which each square first lights up, or '-' for never.
  const struct {
    // In the lines and the full card the light spreads sideways, one column for each step. In the
    // box it goes round the eight outer squares, and the middle lights up at step 0. In the other
    // rows of a larger pattern, the square in the column where the light starts is left out.
    const Pattern& pattern;
    Square from;
    double step;
    std::string order;
    double blinksAt;
    int blinks;
  } cases[] = {
      {Pattern::LINE_1, {0, 0}, 0.17, "01234----------", 1.4, 1},
      {Pattern::LINE_3, {2, 2}, 0.17, "----------21012", 1.4, 1},
      {Pattern::DOUBLE_LINE_13, {2, 3}, 0.17, "321-1-----32101", 1.4, 3},
      {Pattern::FULL, {1, 4}, 0.17, "4321-432104321-", 1.4, 5},
      {Pattern::BOX, {1, 2}, 0.1, "-781--602--543-", 1.7, 3},
      {Pattern::BOX, {2, 1}, 0.1, "-234--105--076-", 1.7, 3},
  };
  auto playing = [] {
    Squares squares;
    for (Square square : Squares::all()) {
      if (card(0).slot(square).playingSteps()) squares = squares | Squares::of(square);
    }
    return squares;
  };
  for (const auto& [pattern, from, step, order, blinksAt, blinks] : cases) {
    SCOPED_TRACE(pattern.id);
    // Removes the won squares of the case before, which would otherwise still count in the
    // pictures.
    card(0).clear();
    win(pattern, from);
    std::string seen(SQUARES, '-');
    int frame = 0;
    // Stops one frame before the blinking starts, since all squares play then. For 1.4 seconds
    // these are 83 frames.
    for (; frame < blinksAt * 60 - 1; ++frame, pass(1.0 / 60)) {
      for (Square square : playing()) {
        // Only the first time counts, because a square may stay lit for several frames. The time
        // is rounded to whole steps: frame 10 is 0.167 seconds, which is 0.98 steps of 0.17 and so
        // gives 1.
        if (seen[square.index()] == '-')
          seen[square.index()] = static_cast<char>('0' + std::lround(frame / 60.0 / step));
      }
    }
    EXPECT_EQ(seen, order);
    // One blink takes 0.35 seconds. Shortly before the last one ends, the whole pattern must still
    // be playing, including the squares that the light has left out, and 0.15 seconds later
    // nothing may play.
    pass(0.35 * blinks - 0.15);
    EXPECT_EQ(playing(), pattern.squares);
    pass(0.15);
    EXPECT_TRUE(playing().empty());
    EXPECT_EQ(picturesOn(card(0), "squarefull"), pattern.squares.size());
    EXPECT_EQ(picturesOn(card(0), "squareanimation"), 0);
  }
}

TEST_F(CardsTest, NoLightFallsOnFreshCards) {
  enterQuietRoom();
  win(Pattern::LINE_1, {0, 0}, 0);
  win(Pattern::BOX, {1, 2}, 1);
  win(Pattern::FULL, {2, 4}, 2);
  // The lights are still running when the new cards are dealt. The three seconds after that are
  // longer than any of them, so a late step would have marked a fresh square.
  pass(0.2);
  pressCard();
  pass(3);
  for (int i = 0; i < 4; ++i) EXPECT_EQ(looks(i), "...............");
  EXPECT_EQ(picturesOn(*room().cardPanel, "squarebase"), 60);

  win(Pattern::FULL, {0, 0});
  // The room is torn down while the light is running. Nothing is compared afterwards; the steps
  // that are left must only not reach for the old card.
  navigator()->reload();
  pass(3);
}

TEST_F(CardsTest, ASquareThatAPowerUpHasMarkedIsNotMarkedAgain) {
  enterQuietRoom();
  Slot& slot = card(0).slot({0, 0});
  int turned = 0;
  // A missing square pulses, so its size may differ from 1 when the power-up marks it. The mark
  // has to end the pulse and restore the size.
  slot.state(Slot::STATE_MISSING);
  pass(0.3);
  slot.markedBonusTime = 2;
  slot.setBonusState({&slot, [&] { ++turned; }});
  EXPECT_EQ(slot.container->scale(), 1) << "the pulse is over";

  // The next balls set the state of this square again. It must stay marked, and must still show the picture
  // of the power-up's mark for two seconds.
  slot.state(Slot::STATE_MARKED);
  slot.state(Slot::STATE_MARKED_EXTRA);
  EXPECT_EQ(slot.state(), Slot::STATE_MARKED);
  pass(0.4);
  EXPECT_EQ(picturesOn(slot, "squarebonus"), 1);
  pass(1.9);
  // The state is already that of an ordinary mark, but the picture changes later, between 2.3 and
  // 2.5 seconds after the mark. The callback comes at that change, and only once.
  EXPECT_EQ(turned, 0);
  pass(0.2);
  EXPECT_EQ(turned, 1);
  // Both counts are 1, so the ordinary picture is the only one left and nothing of the power-up's
  // mark lies under it.
  EXPECT_EQ(picturesOn(slot, "square"), 1);
  EXPECT_EQ(picturesOn(slot, "squareregular"), 1);
  // A state is a single bit, and 3 has two of them, so the square has to refuse it.
  EXPECT_THROW(slot.state(Slot::State{3}), MorveskError);
}

// --- power-ups

TEST_F(CardsTest, TwoBombsBlowSideBySide) {
  enterRoom(BombBonus);
  // The two bombs are hit by balls that follow each other, so the second goes off while the first
  // is still playing.
  play(Script().hit(Card::BOMB_CENTER, 33, 0).hit(Card::BOMB_CENTER, 34, 2));
  ASSERT_TRUE(playUntilState(2, Card::BOMB_CENTER, Slot::STATE_BONUS));
  for (int i : {0, 2}) {
    for (Square square : Squares::all()) {
      bool blasted = square == Card::BOMB_CENTER || Card::BOMB_BLAST.contains(square);
      EXPECT_EQ(card(i).slot(square).state() == Slot::STATE_BONUS, blasted) << looks(i);
    }
    EXPECT_EQ(allOn<BombMovie>(card(i)).size(), 1u);
  }
  // The bombs of cards 0 and 2 have gone off, so only the other two cards still show theirs.
  EXPECT_EQ(picturesOn(*room().cardPanel, "icardbomb"), 2);
  pass(0.35);
  EXPECT_EQ(picturesOn(card(2), "bombx"), 5) << "the end of the first does not cut the second short";
  pass(1.9);
  EXPECT_EQ(card(2).slot({0, 1}).state(), Slot::STATE_BONUS);
  EXPECT_TRUE(allOn<BombMovie>(*room().cardPanel).empty());
  pass(0.25);
  EXPECT_EQ(card(2).slot({0, 1}).state(), Slot::STATE_MARKED);
}

TEST_F(CardsTest, TheHammerMarksAColumnOfTwoCardsAndCelebratesNothingTwice) {
  enterRoom();
  // The points say where the hammers go and have to be set before the power-up is, as that places
  // them. The first is for the upper pair of cards and the second for the other pair.
  chance().points = {{1, 3}, {0, 0}};
  standOn(HammerBonus);
  auto& events = *SingletonAs<PatternEvents, GameEventsController>();
  play(Script().win(Pattern::LINE_1, 33, 1).hit({1, 3}, 34));
  ASSERT_TRUE(playUntilState(0, {1, 3}, Slot::STATE_BONUS));
  // Reads column 3 from top to bottom. With five squares in a row, its places in the text are 3, 8
  // and 13.
  auto column = [](int index) { return std::string{looks(index)[3], looks(index)[8], looks(index)[13]}; };
  // The top square of card 1 belongs to a line that has been won by the ball before. The hammer
  // must leave it as it is, and must not report the line again.
  EXPECT_EQ(column(0) + column(1), "BBBWBB");
  pass(1.9);
  EXPECT_EQ(column(0) + column(1), "xxxWxx");
  EXPECT_EQ(card(0).hammerColumn, -1);
  EXPECT_EQ(card(1).hammerColumn, -1);
  EXPECT_EQ(picturesOn(card(0), "cartelamarcador"), 0);
  EXPECT_EQ(picturesOn(card(2), "cartelamarcador"), 1);
  EXPECT_EQ(events.heard, Texts{"LINE on 1"});
}

TEST_F(CardsTest, ALineThatTheHammerCompletesBelowIsLitAndCounted) {
  enterRoom();
  chance().points = {{1, 2}, {0, 0}};
  standOn(HammerBonus);
  auto& events = *SingletonAs<PatternEvents, GameEventsController>();
  // The ball hits card 0, but the hammer marks the column on card 1 as well, and there it closes
  // the gap of the line. The square must be shown as won and not just as marked by a power-up.
  play(Script().oneShort(Pattern::LINE_3, 33, 1).hit({1, 2}, 34));
  ASSERT_TRUE(playUntilState(1, {2, 2}, Slot::STATE_FULL));
  EXPECT_TRUE(card(1).slot({2, 2}).playingSteps());
  pass(3);
  EXPECT_EQ(looks(1).substr(10), "WWWWW");
  EXPECT_EQ(events.heard, Texts{"LINE on 1"});
}

TEST_F(CardsTest, EachFishPaysItsCashAlsoWhenTheCardsAreClearedUnderIt) {
  enterRoom(CashFishBonus);
  chance().fish = {{0, 0}, {2, 4}};
  pressStake();
  play(Script().hit({0, 0}, 1, 0).hit({2, 4}, 34, 1));
  // The result of the round is known when it starts, so both fish are booked but locked. Each is
  // released when its own animation ends, between 0.3 and 0.45 seconds after the ball has landed.
  EXPECT_EQ(locked().cash, 2);
  ASSERT_TRUE(playUntilState(0, {0, 0}, Slot::STATE_MARKED));
  pass(0.3);
  EXPECT_EQ(locked().cash, 2);
  pass(0.15);
  EXPECT_EQ(locked().cash, 1);
  EXPECT_EQ(picturesOn(*room().cardPanel, "cashin"), 1);

  ASSERT_TRUE(playUntilState(1, {2, 4}, Slot::STATE_MARKED));
  // PLAY is offered before the second fish has finished. The press on a card then clears it away,
  // and its cash must be released at that moment and not be lost.
  ASSERT_TRUE(waitFor(Button::PLAY, 0.2));
  EXPECT_EQ(locked().cash, 1);
  chance().fish = {{0, 0}, {2, 4}};
  pressCard();
  EXPECT_EQ(locked().cash, 0);

  // A fish on a card brings cash, which is unlocked at the end of the fish's animation. Here all money is
  // unlocked before that, so the animation must not unlock it again.
  play(Script().hit(engine().newRound->cards[0].cashFishPositions.front(), 34, 0));
  ASSERT_TRUE(waitFor(Button::PLAY));
  hud()->flushStats("test");
  pass(1);
}

TEST_F(CardsTest, AHoleStaysAHoleInAWonLine) {
  enterRoom();
  chance().points = {{0, 1}, {1, 1}, {2, 1}, {1, 4}};
  standOn(PunchBonus);
  playUpTo(Pattern::LINE_1, 10);
  pass(2.5);
  // The hole counts for the line, so four balls are enough to win it, but it keeps its own look.
  // It has no number either, hence 14 texts for 15 squares.
  EXPECT_EQ(looks(0).substr(0, 5), "WoWWW");
  EXPECT_EQ(textsOn(card(0)).size(), 14u);
}

TEST_F(CardsTest, SixtySquaresWithTheirNumbersTakeAHandfulOfDrawCalls) {
  enterRoom(CashFishBonus);
  playUpTo(Pattern::LINE_2, 30);
  Painter painter;
  painter.paint(*room().cardPanel, {}, {0, 0, 768, 1024});
  // This bound holds only while squares and numbers are drawn together in batches. One picture or
  // text that breaks the batch on every square would exceed it at once.
  EXPECT_LE(painter.drawCalls(), 6);
}

TEST_F(CardsTest, OnlyASquareThatIsNotMarkedCanBePicked) {
  enterRoom(HandpickBonus);
  chance().pickAfter = {12};
  play(Script().hit({0, 0}, 1, 3));
  ASSERT_TRUE(playUntil([] { return room().cardPanel->enabledRadovBall(); }));
  // The number is the last text field of a square, as it is drawn on top. Its colour shows whether
  // the square can be picked.
  auto colorOf = [](Square square) { return allOn<TextField>(card(3).slot(square)).back()->color(); };
  EXPECT_EQ(colorOf({2, 2}), 0xEA9A31u);
  EXPECT_EQ(colorOf({0, 0}), 0x8194C9u);

  pressSquare(3, {0, 0});
  // The right arrow key deals new numbers at other times and must do nothing while a pick is
  // awaited.
  key(39);
  // Releasing a finger beside the card must not pick a square of the next row.
  Point from = middleOf(card(0).slot({0, 4}));
  press(from.x, from.y);
  release(from.x + 70, from.y);
  App::ME->presses().returnsToWindow();
  // Directly after the released press this one must not pick anything. The same press is accepted
  // a second later.
  pressSquare(3, {2, 2});
  ASSERT_TRUE(room().cardPanel->enabledRadovBall());

  pass(1);
  pressSquare(3, {2, 2});
  EXPECT_FALSE(room().cardPanel->enabledRadovBall());
  // Twelve balls have been drawn before the pick, so the picked one is at index 12, counting from
  // 0.
  EXPECT_EQ(engine().round->draws().at(12).ball, card(3).slot({2, 2}).number());
  EXPECT_EQ(colorOf({1, 2}), 0x412D1Eu);
  EXPECT_TRUE(playUntilState(3, {2, 2}, Slot::STATE_MARKED));
}

// --- celebrations

TEST_F(CardsTest, EachGreatPrizeHasItsCelebrationAndLeavesNothingBehind) {
  enterRoom();
  int shaken = 0;
  VibrationController::ME->VIBRATION_EVENT.listen({&room(), [&] { ++shaken; }});
  const struct {
    const Bonus& bonus;
    const Pattern& pattern;
    Celebration& celebration;
    double wait, length;
    Texts texts;
  } cases[] = {
      {EmptyBonus, Pattern::DOUBLE_LINE_12, *prizes().doubleLine, 1.2, 5.3, {"DOUBLE LINE"}},
      {DoublePayoutBonus,
       Pattern::DOUBLE_LINE_23,
       *prizes().doubleLine,
       1.2,
       5.3,
       {"x2", "x2", "DOUBLE LINE"}},
      {BoxPatternBonus, Pattern::BOX, *prizes().box, 2, 6.3, {"SQUARE"}},
      {EmptyBonus, Pattern::FULL, *prizes().bingo, 2.5, 10.6, {}},
      {EmptyBonus, Pattern::FULL, *prizes().bingo, 2.5, 10.6, {}},
  };
  // The full card is played twice in a row, so that a celebration is also seen to start again
  // after it has ended.
  for (const auto& [bonus, pattern, celebration, wait, length, texts] : cases) {
    SCOPED_TRACE(pattern.id);
    standOn(bonus);
    playUpTo(pattern, 34);
    // The time counts from the landing of the last ball. A double line starts after 1.2 seconds
    // and lasts 5.3, so it must still be running at 6.4 seconds and be over at 6.6.
    pass(wait - 0.1);
    EXPECT_FALSE(celebration.running());
    pass(3.1);
    EXPECT_EQ(textsOn(celebration), texts);
    picture(std::string("prize_") + pattern.id);
    EXPECT_EQ(picturesOn(celebration, "estrela"), pattern == Pattern::FULL ? 9 : 0);
    EXPECT_EQ(picturesOn(celebration, "cashin"), 0);
    pass(length - 3.1);
    EXPECT_TRUE(celebration.running());
    pass(0.2);
    EXPECT_FALSE(celebration.running());
    // Stars and sparks may outlive the celebration for a moment. After two more seconds no quad,
    // particle system or text may be left on the panel.
    pass(2);
    EXPECT_TRUE(allOn<Quad>(prizes()).empty());
    EXPECT_TRUE(allOn<ParticleSystem>(prizes()).empty());
    EXPECT_TRUE(textsOn(prizes()).empty());
    ASSERT_TRUE(finishRound());
  }
  EXPECT_EQ(shaken, 2);
}

TEST_F(CardsTest, OnlyTheDoubleLineTakesATapAndOnlyOne) {
  enterRoom();
  int skipped = 0;
  prizes().doubleLine->SKIPPED.listen({&room(), [&] { ++skipped; }});
  playUpTo(Pattern::DOUBLE_LINE_12, 34);
  pass(2);
  // Any place on the screen will do for the tap that skips. The second tap comes while the
  // celebration is already leaving and must not skip again.
  tap(700, 860);
  pass(0.05);
  tap(384, 320);
  EXPECT_EQ(skipped, 1);
  EXPECT_TRUE(waitFor(Button::EXTRA, 0.1));
  pass(0.5);
  EXPECT_TRUE(allOn<Quad>(prizes()).empty());
  EXPECT_TRUE(allOn<ParticleSystem>(prizes()).empty());
  ASSERT_TRUE(finishRound());

  // These two celebrations take no taps, so a press on a card goes through to it and deals new
  // numbers while both are running.
  prizes().bingo->animate(false);
  prizes().box->animate();
  pass(1);
  Cards before = engine().newRound->cards;
  pressCard(1);
  EXPECT_NE(engine().newRound->cards[0].numbersList, before[0].numbersList);
}

TEST_F(CardsTest, NothingIsCelebratedInTheNextRoom) {
  enterRoom();
  playUpTo(Pattern::FULL, 34);
  // The weak reference tells the old room from the new one without keeping the old one alive.
  Weak<Zavi> first = &room();
  navigator()->reload();
  ASSERT_TRUE(runUntil([&] { return Zavi::ME && Zavi::ME != first; }));
  // The celebration of a full card starts 2.5 seconds after the last ball, so one left over from
  // the old room would appear within these 3 seconds.
  EXPECT_FALSE(runUntil([] { return prizes().bingo->running(); }, 3));
}

}  // namespace
}  // namespace varlo::zavi
