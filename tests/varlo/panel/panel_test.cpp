/*
 * Plays rounds in a simulated room by taps, keys and elapsed time, and checks what the ball rack,
 * curtain, stake box, buttons, autoplay menu and help page then show. A test enters a room under
 * some bonus, may queue or pass a script for the round, runs it to a phase, and reads the visible
 * texts and pictures from a snapshot of the display tree. Engine, room, navigator and sounds are
 * reached through shared accessors, so scripts and flags must be set before the step that uses
 * them, and leftover popups, flags and sounds cleared before the next check. Many checks fall just
 * before and just after a time limit, so the lengths of the pauses are part of what is tested.
 */
#include "domain/flags/flags.h"
#include "domain/money/xp_listener.h"
#include "domain/navigation/navigation_services.h"
#include "platform/device/dialogs.h"
#include "varlo/navigation/screens.h"
#include "varlo/room.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/common/tooltip.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "varlo/zavi/screen/balls/big_ball.h"
#include "varlo/zavi/screen/balls/curtain.h"
#include "varlo/zavi/screen/balls/sun_panel.h"
#include "varlo/zavi/screen/help/help_popup.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"
#include "varlo/zavi/screen/panel/price_tag.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {
namespace {

using Words = std::vector<std::string>;
// Codes for key(). The tests below use space in place of the play button, left in place of the
// stake box and up in place of END.
constexpr int KEY_SPACE = 32, KEY_LEFT = 37, KEY_UP = 38;

/// The texts on an object and the names of its pictures, from back to front.
struct Seen {
  // The whole tree is walked here, once. The lists do not follow later changes, so a test builds a
  // new Seen after each step it wants to check.
  explicit Seen(const DisplayObject& object) { look(object); }
  Words words;
  Words pictures;

 private:
  void look(const DisplayObject& object) {
    // Leaving here also skips the children, so whatever lies inside a hidden container is missing
    // from both lists. An empty list therefore means that nothing of that kind can be seen.
    if (!object.hasVisibleArea()) return;
    if (auto* field = dynamic_cast<const TextField*>(&object); field && !field->text().empty())
      words.push_back(field->text());
    if (auto* image = dynamic_cast<const Image*>(&object)) pictures.push_back(image->texture()->name());
    // This is a separate test and not an else, so an object that is both picture and container
    // lists its own picture first and then those of its children.
    if (auto* container = dynamic_cast<const Container*>(&object)) {
      for (const auto& child : container->children()) look(*child);
    }
  }
};

// Shared helpers for the tests of the panel. They dereference the room's parts directly, so a room
// must have been entered before they are used.
class PanelTest : public RoomTest {
 protected:
  static BallPanel& rack() { return *room().ballPanel; }
  // There must be a round: engine().round is empty before the first one is played, and tests that
  // expect none look at that pointer instead.
  static const Round& round() { return *engine().round; }
  // The index counts draws from 0 and is not the number on the ball. at() throws if that ball has
  // not been drawn yet.
  static Ball& ballAt(int index) { return *rack().ball(round().draws().at(index).ball); }
  /// The object's position relative to the middle of the large ball, in whole units.
  static Point placeOf(const DisplayObject& object) {
    // The way through global coordinates allows objects with different parents to be compared.
    // Rounding then lets places be tested with ==.
    Point at = rack().bigBall->globalToLocal(object.localToGlobal({}));
    return {std::round(at.x), std::round(at.y)};
  }
  static int ballsOnShow() {
    return std::ranges::count_if(rack().availableBalls,
                                 [](const auto& ball) { return ball->stage() && ball->hasVisibleArea(); });
  }
  /// Whether the given sound is playing. Stops it, so that the next call only finds a new one.
  static bool heard(const char* sound) {
    bool playing = Sounds::ME->fxIsPlaying(sound);
    Sounds::ME->stopFx(sound);
    return playing;
  }

  // Brings a round to its first offer of an extra ball. A failed ASSERT leaves this helper alone
  // and not the calling test, so the checks after the call still run.
  void playToTheOffer(const Script& script = Script().oneShort(Pattern::FULL, 30)) {
    own(10'000, 1'000'000);
    play(script);
    ASSERT_TRUE(playUntil(Button::EXTRA));
    pass(0.5);
  }
  static bool offersABall() { return offers(Button::EXTRA) || offers(Button::SUPER); }
  // The second condition is for the last ball on offer: no further offer follows it, and waiting
  // for one alone would run until it fails.
  void buyBall() {
    pressPlay();
    ASSERT_TRUE(playUntil([] { return offersABall() || !round().onOffer(); }));
    pass(0.5);
  }
};

// --- the rack

class RackTest : public PanelTest, public testing::WithParamInterface<const Bonus*> {};
// The number of default balls becomes the name of the test case. Names within a suite must be
// unique, so a bonus added here needs a number of its own.
INSTANTIATE_TEST_SUITE_P(DefaultBalls, RackTest, testing::Values(&EmptyBonus, &AdditionalDefaultBallsBonus),
                         [](const auto& info) { return std::to_string(info.param->defaultBalls); });

TEST_P(RackTest, ShowsEveryBallThatTheRulesDrewAndNoOther) {
  enterRoom(*GetParam());
  pass(0.5);
  int defaults = GetParam()->defaultBalls;
  // One plus picture for each default ball beyond 34, so none at all under the plain bonus.
  EXPECT_EQ(std::ranges::count(Seen(rack()).pictures, "plusball"), defaults - 34);
  playToTheOffer();
  EXPECT_EQ(ballsOnShow(), defaults);
  EXPECT_FALSE(rack().bigBall->visible());
  EXPECT_TRUE(rack().sun->visible());
  for (int i = 0; i < 10; ++i) buyBall();
  pressPlay();
  // A ball can be drawn while the curtain still hides it, so the number of draws alone does not
  // show that the rack is complete.
  ASSERT_TRUE(
      playUntil([] { return round().ballsDrawn() == round().totalBalls() && !rack().curtain->visible(); }));

  // Draw index and place. Default balls fill rows of twelve, 48 apart, from both ends inwards:
  // even slots from the left, odd ones from the right. Index 33 is slot 9 of the third row, so x
  // is 346 - 4 * 48 = 154, and y is 50 - 2 * 48 = -46. Six bought balls stand in a column above
  // the large ball, and the next four lie around its middle.
  const std::pair<int, Point> places[] = {
      {0, {-346, 50}},          {1, {346, 50}},           {2, {-298, 50}},
      {11, {106, 50}},          {12, {-346, 2}},          {24, {-346, -46}},
      {33, {154, -46}},         {defaults, {-2, -362}},   {defaults + 5, {-2, -117}},
      {defaults + 6, {0, -39}}, {defaults + 7, {-39, 0}}, {defaults + 8, {0, 39}},
      {defaults + 9, {39, 0}}};
  for (auto [index, place] : places) EXPECT_EQ(placeOf(ballAt(index)), place) << "ball " << index;
  for (int i = 0; i < defaults + 10; ++i) {
    EXPECT_EQ(Seen(ballAt(i)).words, Words{std::to_string(round().draws()[i].ball)});
    // The balls must come to rest upright, or their numbers could not be read.
    EXPECT_NEAR(ballAt(i).rotation(), 0, 1e-6) << "ball " << i;
  }
  EXPECT_EQ(ballsOnShow(), defaults + 10) << "the last one stays large";
  EXPECT_EQ(Seen(*rack().bigBall).words, Words{std::to_string(round().lastDraw().ball)});

  ASSERT_TRUE(finishRound());
  pass(6);
  EXPECT_EQ(ballsOnShow(), 0);
  EXPECT_EQ(Seen(*rack().sun).pictures.size(), 3u) << "it is whole again after its burst";
  EXPECT_EQ(std::ranges::count(Seen(rack()).pictures, "contextraball"), 0);
}

TEST_F(PanelTest, ARoundBegunWhileTheLastOneFadesLosesNoBallAndSoundsEveryThirdShot) {
  enterRoom(EmptyBonus);
  play();
  ASSERT_TRUE(finishRound());
  // Called for its side effect: it stops a hit left over from the first round, which would
  // otherwise be counted in the second.
  heard(SoundID::BALL_HIT);
  play();
  int sounds = 0;
  ASSERT_TRUE(
      runUntil([&] { return sounds += heard(SoundID::BALL_HIT), playback() == RoundMotion::State::IDLE; }));
  EXPECT_EQ(ballsOnShow(), 34);
  // A third of 34 shots is about 11, and 8 to 12 are accepted. Two sounds that start between two
  // polls count as one.
  EXPECT_NEAR(sounds, 10, 2);
}

TEST_F(PanelTest, ABallHasTheColourOfItsFifteen) {
  enterRoom(EmptyBonus);
  // The colour changes after each fifteen numbers, so 15 and 16 differ, as do 45 and 46. By
  // (number - 1) / 15, ball 61 gives 4, the fifth colour, and 90 gives 5, the sixth.
  const std::pair<int, std::string> faces[] = {{15, "greenball"},  {16, "orangeball"}, {45, "blueball"},
                                               {46, "yellowball"}, {61, "purpleball"}, {90, "blackball"}};
  for (const auto& [number, face] : faces) {
    rack().setLargeBall(number, false, false);
    rack().ball(number)->show();
    // The small and the large ball share the name of the face and differ in its prefix, "s" or
    // "ex".
    EXPECT_EQ(Seen(*rack().ball(number)).pictures, Words{"s" + face});
    EXPECT_EQ(Seen(*rack().bigBall).pictures, Words{"ex" + face});
  }
}

TEST_F(PanelTest, EachPlaceShowsTheColourOfTheBallThatLandsOnIt) {
  enterRoom(ExtraSilhouetteBonus);
  playToTheOffer();
  for (int i = 0; i < 10; ++i) buyBall();
  // Counts the pairs that were really compared. Without it the test would pass even if no ball lay
  // on any silhouette.
  int compared = 0;
  auto compare = [&](const Ref<BallSilhouette>& place) {
    // The ten bought balls, which follow the 34 default ones at indexes 34 to 43. Ball and
    // silhouette are matched by position, so the order of the two silhouette lists does not
    // matter.
    for (int i = 34; i < 44; ++i) {
      if (!(placeOf(ballAt(i)) == placeOf(*place))) continue;
      EXPECT_EQ(place->state(), ZaviStatics::getColorIndex(ballAt(i).number()) + 1) << "ball " << i;
      ++compared;
    }
  };
  std::ranges::for_each(rack().extraBallSilhouettes, compare);
  std::ranges::for_each(rack().superBallSilhouettes, compare);
  EXPECT_EQ(compared, 10);
}

TEST_F(PanelTest, AStarMarksThePlaceOfEachFreeBallAndOnlyTheFirstOfferOfAKindChimes) {
  enterRoom(FreeExtrasBonus);
  // Must be queued before the round begins. Two of the extra balls in that round will cost
  // nothing.
  chance().freeExtras.push_back({1, 4});
  playToTheOffer();
  for (int ball = 0; ball < 6; ++ball) {
    // The silhouettes are stored against the order of buying: the first ball goes to place 5, the
    // sixth to place 0.
    const auto& place = *rack().extraBallSilhouettes[5 - ball];
    // Read before buyBall(), which moves the offer on to the next ball and its price.
    bool free = round().extraStake()->nil();
    EXPECT_EQ(Seen(place).pictures, free ? (Words{"contextraball", "contfreeball"}) : Words{"contextraball"});
    EXPECT_EQ(panel().playButton->price().text() == "FREE", free);
    EXPECT_EQ(heard(SoundID::EXTRA_BALL_ACTIVATED), ball == 0);
    buyBall();
  }
  // The stars stay after their balls have been bought, so both can still be counted here.
  EXPECT_EQ(std::ranges::count(Seen(rack()).pictures, "contfreeball"), 2);
  // The sixth purchase has used up the extra balls, so the offer now open is the first super ball.
  EXPECT_TRUE(heard(SoundID::SUPER_EXTRA_BALL_ACTIVATED));
}

TEST_F(PanelTest, ThePickedBallIsSpecialForOneRound) {
  enterRoom(HandpickBonus);
  chance().pickAfter.push_back(20);
  play();
  ASSERT_TRUE(waitFor(RoundMotion::State::PICKING));
  // The large ball first shows its special face without text. The prompt is there after a second
  // pause of the same length.
  pass(1.5);
  EXPECT_EQ(Seen(*rack().bigBall).pictures, (Words{"exspecialball", "exspecialsimbol"}));
  EXPECT_EQ(Seen(*rack().bigBall).words, Words{});
  pass(1.5);
  EXPECT_EQ(Seen(*rack().bigBall).words, Words{"CHOOSE "});

  Square square{1, 2};
  int number = round().cards()[0].getNumber(square);
  pressSquare(0, square);
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(Seen(*rack().ball(number)).pictures, Words{"sspecialball"});
  // The pick came after 20 balls, so it has draw index 20: slot 8 of the second row, with x = -346
  // + 4 * 48 = -154 and y = 50 - 48 = 2.
  EXPECT_EQ(placeOf(*rack().ball(number)), (Point{-154, 2}));
  EXPECT_EQ(ballsOnShow(), 34);
  EXPECT_EQ(Seen(*rack().bigBall).words.size(), 1u) << "the last number, and no prompt";

  standOn(EmptyBonus);
  play(Script().hit(square, 5));
  ASSERT_TRUE(finishRound());
  EXPECT_NE(Seen(*rack().ball(number)).pictures, Words{"sspecialball"});
}

// --- the curtain

TEST_F(PanelTest, TheCurtainGivesNothingAwayAndOpensAtTheFourthTap) {
  enterRoom(EmptyBonus);
  // With 34 default balls, ball 35 is the first one bought. This purchase completes the full
  // pattern, which is what brings the curtain that has to be tapped open.
  playToTheOffer(Script().oneShort(Pattern::FULL, 30).win(Pattern::FULL, 35));
  pressPlay();
  EXPECT_EQ(Seen(*rack().bigBall).words, Words{}) << "while it drops";
  tapOn(*rack().bigBall);  // this tap is ignored, because the ball is still dropping
  pass(5);
  EXPECT_EQ(Seen(*rack().bigBall).words, Words{std::to_string(round().lastDraw().ball)});

  for (int taps = 0; taps < 4; ++taps) {
    EXPECT_TRUE(rack().curtain->visible()) << taps;
    EXPECT_EQ(ballsOnShow(), 34);
    tapOn(*rack().bigBall);
    // No pause follows the fourth tap, so the press below still falls into the opening of the
    // curtain.
    if (taps < 3) pass(0.6);
  }
  Point at = middleOf(*rack().bigBall);
  // The finger goes down before the next offer and is lifted after it has come. Neither the press
  // nor the late release may count as a purchase.
  press(at.x, at.y);
  pass(0.6);
  EXPECT_FALSE(rack().curtain->visible());
  EXPECT_EQ(ballsOnShow(), 35);
  ASSERT_TRUE(runUntil(offersABall));
  pass(1);
  release(at.x, at.y);
  EXPECT_EQ(round().extrasDrawn(), 1) << "one tap too many buys no ball";
}

TEST_F(PanelTest, AFingerThatHammersOnTheButtonDoesNotKeepTheCurtainShut) {
  enterRoom(EmptyBonus);
  playToTheOffer(Script().oneShort(Pattern::FULL, 30).win(Pattern::FULL, 35));
  pressPlay();
  // Fifteen strokes in 1.5 seconds, far more than the four that are needed. Some fall while the
  // ball still drops, and the rest must be enough to open the curtain.
  for (int taps = 0; taps < 15; ++taps) key(KEY_SPACE), pass(0.1);
  EXPECT_FALSE(rack().curtain->visible());
  EXPECT_EQ(ballsOnShow(), 35);
}

TEST_F(PanelTest, BeforeALesserPrizeTheCurtainRollsUpByItself) {
  enterRoom(EmptyBonus);
  playToTheOffer(Script().oneShort(Pattern::DOUBLE_LINE_12, 30).win(Pattern::DOUBLE_LINE_12, 35));
  pressPlay();
  // The curtain must still be down after 2.1 seconds and gone after 2.4, without a tap.
  pass(2.1);
  EXPECT_TRUE(rack().curtain->visible());
  pass(0.3);
  EXPECT_FALSE(rack().curtain->visible());
  EXPECT_FALSE(heard(SoundID::PEEL_AUTOMATIC));
}

// --- the stake box

TEST_F(PanelTest, TapsAndTheLeftKeyWalkTheStake) {
  enterRoom(EmptyBonus);
  // The stake starts at 1, so the list begins with the next step and ends with the return from 10
  // to 1. The odd stakes are reached by a tap and the even ones by the key, which covers both
  // ways.
  for (int stake : {2, 3, 5, 10, 1}) {
    if (stake % 2) {
      pressStake();
    } else {
      key(KEY_LEFT);
      pass(0.1);
    }
    EXPECT_EQ(engine().unitaryStake(), stake);
    // The box shows the whole stake, four times the unit, as well as the unit itself: 20 and 5 at
    // a stake of 5.
    EXPECT_EQ(Seen(*panel().payout).words,
              (Words{std::to_string(4 * stake), "CHANGE BET", std::to_string(stake)}));
    EXPECT_TRUE(heard(("bet" + std::to_string(stake)).c_str()));
  }
}

TEST_F(PanelTest, TheStakeStaysWhileItsBoxCannotBeSeenOrASpinIsFree) {
  enterRoom(EmptyBonus);
  tapOn(*panel().helpButton);
  key(KEY_LEFT);
  EXPECT_EQ(engine().unitaryStake(), 1) << "under the help page";
  // The page must be closed first, or it would also be the reason why the next tap has no effect.
  navigator()->releasePopup();

  IFlagsController::ME->persist(engine().freeSpinIFlag(), 1);
  pressStake();
  EXPECT_EQ(engine().unitaryStake(), 1) << "with a free spin";
  IFlagsController::ME->persist(engine().freeSpinIFlag(), 0);

  standOn(EmptyBonus, 0);
  pressPlay();
  ASSERT_TRUE(waitFor(Button::DICE));
  // Stops a stake sound that may still be playing, so that the check below can only find a new
  // one.
  heard(SoundID::BET1);
  pressStake();
  key(KEY_LEFT);
  EXPECT_FALSE(heard(SoundID::BET1)) << "on the board";
  tapOn(*panel().helpButton);
  EXPECT_FALSE(navigator()->popup());
}

TEST_F(PanelTest, APayoutStaysOnShowTheLongerTheLargerItIs) {
  enterRoom(EmptyBonus);
  struct Case {
    Script script;
    int payout;
    double seconds;
  };
  for (const auto& [script, payout, seconds] :
       {Case{{}, 0, 0.55}, Case{Script().win(Pattern::DOUBLE_LINE_12, 30), 50, 2.712}}) {
    play(script);
    // A tap during the round must leave the stake alone. The box still shows 1 at the end of each
    // case.
    pressStake();
    ASSERT_TRUE(finishRound());
    EXPECT_EQ(panel().payout->amount(), payout);
    // Looks 0.1 seconds before the limit and again 0.1 seconds after it: for the payout of 50, at
    // 2.612 and at 2.812 seconds. The key pressed in between must not change the stake, because
    // the box still shows the prize.
    pass(seconds - 0.1);
    EXPECT_TRUE(panel().payout->showsPrize());
    key(KEY_LEFT);
    pass(0.2);
    EXPECT_EQ(Seen(*panel().payout).words, (Words{"4", "CHANGE BET", "1"}));
  }
  pressStake();
  EXPECT_EQ(engine().unitaryStake(), 2);

  // Some time after a round, the payout box shows the stake again. If the next round begins before that, the
  // box keeps showing payouts.
  play();
  ASSERT_TRUE(finishRound());
  play();
  pass(1);
  EXPECT_TRUE(panel().payout->showsPrize());
  EXPECT_FALSE(panel().payout->enabled());

  // The first part of an amount takes precedence: {3, 1500} shows 3 with the cash picture. The
  // second part appears, with a chip, when the first is 0.
  panel().payout->update({3, 1500});
  EXPECT_EQ(Seen(*panel().payout).words.back(), "3");
  EXPECT_EQ(Seen(*panel().payout).pictures.back(), "cashin84_sk");
  panel().payout->update({0, 1500});
  EXPECT_EQ(Seen(*panel().payout).words.back(), "1,500");
  EXPECT_EQ(Seen(*panel().payout).pictures.back(), "ficha78_sk");
}

// --- the buttons

TEST_F(PanelTest, ThePlayButtonSaysItsPhaseAndItsPrice) {
  enterRoom(EmptyBonus);
  auto& button = *panel().playButton;
  awaitReady(button);
  EXPECT_EQ(Seen(button).words, (Words{"PLAY", "HOLD FOR AUTO"}));

  struct Case {
    Button phase;
    StatsMoney price;
    Words pictures;
    Words words;
    /// the words on the play button after three and after six seconds; some phases show two texts in turn
    Words later;
  };
  const Case cases[] = {
      {Button::EXTRA, {0, 1500}, {"btidleextra", "ficha57_sk"}, {"EXTRA", "1,500"}, {"CALL", "EXTRA"}},
      {Button::SUPER, {3, 500}, {"btidleextra", "cashin77_sk"}, {"SUPER", "3"}, {"CALL", "EXTRA"}},
      {Button::EXTRA, {}, {"btidleextra", "contfreeball"}, {"EXTRA", "FREE"}, {"EXTRA", "EXTRA"}},
      {Button::HALT, {0, 5}, {"btidleplay"}, {"NEXT"}, {"NEXT", "NEXT"}},
      {Button::DICE, {}, {"btidleplay", "btdado"}, {"ROLL THE DICE"}, {"ROLL THE DICE", "ROLL THE DICE"}}};
  for (const auto& [phase, price, pictures, words, later] : cases) {
    // Removes the second text of the case before, which would otherwise go on taking turns with
    // the words of this one.
    button.clearAlternate();
    button.update(price);
    button.phase(phase);
    awaitReady(button);
    EXPECT_EQ(Seen(button).pictures, pictures);
    EXPECT_EQ(Seen(button).words, words);
    for (const auto& word : later) {
      // The text changes about every three seconds, so each pause passes one change. Only the
      // front word is compared, since the price is not part of the turn.
      pass(3.1);
      EXPECT_EQ(Seen(button).words.front(), word);
    }
  }
  EXPECT_THROW(button.phase(0), MorveskError);
  EXPECT_THROW(button.phase(8), MorveskError);
}

TEST_F(PanelTest, TheLargeBallBuysAndThePayoutBoxEndsOnlyWhileABallIsOnOffer) {
  enterRoom(EmptyBonus);
  // Before a round there is nothing to buy, and a tap on the sun must not start one either.
  tapOn(*rack().sun);
  EXPECT_FALSE(engine().round);

  play(Script().oneShort(Pattern::DOUBLE_LINE_12, 30));
  ASSERT_TRUE(waitFor(Button::HALT));
  EXPECT_FALSE(panel().endButton->visible());
  // While the play button says NEXT, the large ball, the payout box and the END key must all leave
  // the phase as it is.
  tapOn(*rack().bigBall);
  pressStake();
  key(KEY_UP);
  EXPECT_TRUE(offers(Button::HALT));

  ASSERT_TRUE(playUntil(Button::EXTRA));
  EXPECT_EQ(panel().playButton->price().text(), std::to_string(round().extraStake()->coins));
  pass(0.4);
  // Imitates the window regaining focus. The clicks that come right after it belong to the return
  // to the window and must not spend money. After the pause of 0.6 seconds a tap buys again.
  SDL_Event returns{SDL_WINDOWEVENT};
  returns.window.event = SDL_WINDOWEVENT_FOCUS_GAINED;
  SDL_PushEvent(&returns);
  for (int clicks = 2; clicks > 0; --clicks) hands.click(middleOf(*rack().sun));
  EXPECT_EQ(round().extrasDrawn(), 0) << "a double click has only brought the window back";
  pass(0.6);
  tapOn(*rack().sun);
  EXPECT_EQ(round().extrasDrawn(), 1);
  ASSERT_TRUE(playUntil(Button::EXTRA));
  // During an offer a tap on this box ends the round. The stake is compared as well, since the
  // same box changes it at other times.
  pressStake();
  EXPECT_TRUE(waitFor(RoundMotion::State::IDLE, 5));
  EXPECT_EQ(engine().unitaryStake(), 1);
}

TEST_F(PanelTest, InAFreeRoundATagStandsForTheButtonsAndOnlyCashIsAsked) {
  enterRoom(EmptyBonus);
  IFlagsController::ME->persist(engine().freeSpinIFlag(), 1);
  play();
  pass(0.3);
  EXPECT_EQ(Seen(*panel().containerButtons).pictures, Words{});
  EXPECT_EQ(Seen(*panel().freeSpinBigTag).words, (Words{"FREE", "BET 1"}));
  // In a free round a price in chips alone is shown as FREE, while a price in cash keeps its
  // number.
  rack().setExtraPrice(false, false, {0, 120}, {});
  EXPECT_EQ(panel().playButton->price().text(), "FREE");
  rack().setExtraPrice(true, true, {2, 0}, {});
  EXPECT_EQ(panel().playButton->price().text(), "2");
}

TEST_F(PanelTest, TheRoomCannotBeLeftWhileTheButtonIsOffAndMusicAndHintReturnAfterAPause) {
  enterRoom(EmptyBonus);
  MainStats::ME->xpListener = std::make_unique<XpListener>();
  play();
  EXPECT_TRUE(navigator()->gameExitLock());
  ASSERT_TRUE(finishRound());
  EXPECT_FALSE(navigator()->gameExitLock());

  pass(3.5);
  // the music returns some seconds after the last round; this round begins before that, so the seconds must
  // be counted anew
  play();
  ASSERT_TRUE(finishRound());
  // More than seven seconds have passed since the first round ended, but only 3.5 since the
  // second. Silence here shows that the count began again. It runs out somewhere between 3.5 and
  // 5.5 seconds.
  pass(3.5);
  EXPECT_EQ(Sounds::ME->getMusicVolume(), 0);
  EXPECT_EQ(Seen(*panel().playButton).words, Words{"PLAY"});
  pass(2);
  EXPECT_DOUBLE_EQ(Sounds::ME->getMusicVolume(), 0.6);
  EXPECT_EQ(Seen(*panel().playButton).words, (Words{"PLAY", "HOLD FOR AUTO"}));
}

// --- autoplay

class AutoPlayMenuTest : public PanelTest {
 protected:
  // The order is that of Seen, from back to front, and not the order in which a player would read
  // the menu.
  static inline const Words MENU{"CANCEL", "AUTOPLAY", "WITH EXTRAS", "AUTOPLAY"};
  static AutoPlayPanel& autoPanel() { return *room().autoPlayPanel; }
  void openMenu() { holdOn(*panel().playButton, 1.2); }
  // Child 0 is the choice with extra balls and child 1 the plain one. The menu must be open before
  // this is called.
  void choose(bool withExtras) { tapOn(*autoPanel().getContainerButtons()->getChildAt(withExtras ? 0 : 1)); }
};

TEST_F(AutoPlayMenuTest, HoweverItEndsItLeavesNothingOverThePlayButton) {
  enterRoom(EmptyBonus);
  openMenu();
  EXPECT_EQ(Seen(autoPanel()).words, MENU);
  tapOn(*panel().helpButton);
  navigator()->releasePopup();
  pass(0.5);
  EXPECT_EQ(Seen(autoPanel()).words, Words{}) << "after another screen";

  chance().rounds.push_back({});
  openMenu();
  choose(false);
  pass(0.5);
  AutoPlayController::ME->disableAutoPlay();  // ends autoplay as the game does when the money runs short
  ASSERT_TRUE(finishRound());
  pass(0.5);

  struct Way {
    const char* name;
    std::function<void()> cancel;
  } const ways[] = {{"a click on CANCEL, which lies over the play button",
                     [&, at = middleOf(*panel().playButton)] { tap(at.x, at.y); }},
                    {"the key of the play button", [&] { key(KEY_SPACE); }},
                    {"the back key", [&] { key(App::BACK); }}};
  for (const auto& [name, cancel] : ways) {
    SCOPED_TRACE(name);
    App::ME->key(KEY_SPACE, true);
    pass(1.2);
    App::ME->key(KEY_SPACE, false);
    EXPECT_EQ(Seen(autoPanel()).words, MENU);
    cancel();
    EXPECT_EQ(Seen(autoPanel()).words, Words{});
    // Three more attempts, 0.1 seconds apart. The button under the menu must not take them as a
    // wish to play, nor may the back key open a dialog.
    for (int more = 3; more > 0; --more) pass(0.1), cancel();
    EXPECT_FALSE(Dialogs::ME->current());
    EXPECT_FALSE(engine().round) << "who presses again and again pays for no round";
    // After this pause the play key counts again, as the last lines of the test show.
    pass(0.7);
  }
  key(KEY_SPACE);
  EXPECT_TRUE(engine().round);
}

TEST_F(AutoPlayMenuTest, NobodyIsToldToHoldTheButtonWhileFreeSpinsAreLeft) {
  enterRoom(EmptyBonus);
  // The flag is set, cleared and set again, so the hint must come back when no free spin is left
  // and disappear once more.
  for (int spins : {1, 0, 2}) {
    IFlagsController::ME->persist(engine().freeSpinIFlag(), spins);
    pass(0.1);
    awaitReady(*panel().playButton);
    EXPECT_EQ(Seen(*panel().playButton).words, spins ? Words{"PLAY"} : (Words{"PLAY", "HOLD FOR AUTO"}));
  }
}

TEST_F(AutoPlayMenuTest, PlainAutoplayLeavesTheExtraBallsToThePlayer) {
  enterRoom(EmptyBonus);
  // The first round leads to an offer. The plain ones after it give autoplay something to go on
  // with once that offer has ended.
  chance().rounds = {Script().oneShort(Pattern::DOUBLE_LINE_12, 30), {}, {}, {}};
  openMenu();
  choose(false);
  EXPECT_EQ(Seen(autoPanel()).words, (Words{"AUTO", "TURN OFF"}));
  ASSERT_TRUE(waitFor(Button::EXTRA));
  key(KEY_SPACE);
  EXPECT_EQ(round().extrasDrawn(), 0) << "he has meant to stop autoplay";
  // The autoplay panel makes way for the offer, but autoplay itself stays on: the panel is back
  // after END.
  pass(1);
  EXPECT_EQ(Seen(autoPanel()).words, Words{});
  key(KEY_UP);
  // Strokes half a second apart count as one run of tapping and do not turn autoplay off. After a
  // pause of 0.8 seconds a single stroke does.
  for (int taps = 4; taps > 0; --taps) pass(0.5), key(KEY_SPACE);
  EXPECT_EQ(Seen(autoPanel()).words, (Words{"AUTO", "TURN OFF"})) << "he only taps on";
  pass(0.8);
  key(KEY_SPACE);
  EXPECT_FALSE(AutoPlayController::ME->autoPlay());
}

TEST_F(AutoPlayMenuTest, WithExtrasItShowsWhatItBuysAndHandsTheOfferBackWhenItIsTurnedOff) {
  enterRoom(EmptyBonus);
  chance().rounds.push_back(Script().oneShort(Pattern::DOUBLE_LINE_12, 30));
  openMenu();
  choose(true);
  EXPECT_EQ(Seen(autoPanel()).words, (Words{"AUTO + EXTRAS", "TURN OFF"}));
  ASSERT_TRUE(waitFor(Button::EXTRA));
  std::string price = std::to_string(round().extraStake()->coins);
  EXPECT_EQ(Seen(autoPanel()).words, (Words{"AUTO + EXTRAS", price}));
  key(KEY_UP);
  EXPECT_TRUE(offers(Button::EXTRA)) << "END is not the player's now";

  App::ME->key(KEY_SPACE, true);  // during autoplay, the key of the play button turns autoplay off
  pass(1);
  App::ME->key(KEY_SPACE, false);
  pass(1);
  EXPECT_EQ(round().extrasDrawn(), 0);
  EXPECT_EQ(Seen(autoPanel()).words, Words{});
  // The offer is still open at the same price, but the player now has END and EXTRA to decide
  // with.
  EXPECT_EQ(Seen(*panel().containerButtons).words, (Words{"END", "EXTRA", price}));

  pressEnd();
  ASSERT_TRUE(waitFor(Button::PLAY));
  // Autoplay takes a queued round out of the list when it plays it. The size returning to this
  // value therefore shows that the new round was used, even if others were waiting.
  auto rounds = chance().rounds.size();
  chance().rounds.push_back({});
  openMenu();
  choose(true);
  EXPECT_TRUE(runUntil([&] { return chance().rounds.size() == rounds; }, 5)) << "it plays again";
}

// --- help

TEST_F(PanelTest, TheHelpPageExplainsEachThingOfTheBoardForFiveSeconds) {
  enterRoom(EmptyBonus);
  tapOn(*panel().helpButton);
  ASSERT_TRUE(navigator()->checkPopup(Screens::ME->HELP_ZAVI));
  auto page = Screens::ME->HELP_ZAVI.controller()->comp<HelpPopup>();
  auto chosen = [&] { return std::ranges::count(Seen(*page).pictures, "btnoverhelp"); };
  // Fatal on a mismatch, because the ninth button is used by its index further down.
  ASSERT_EQ(page->buttons.size(), 12u);

  // Presses the buttons from top to bottom, because the tooltip of each covers the row above it.
  for (const auto& button : page->buttons) {
    tapOn(*button);
    // Shorter than the five seconds a tooltip stays, so it is still there to be compared with its
    // button.
    pass(4);
    EXPECT_EQ(Seen(*page->tooltip).words.at(0), Seen(*button).words.at(0));
    EXPECT_EQ(chosen(), 1);
    for (const auto& word : Seen(*page).words) EXPECT_NE(word, "A0?") << button->title;
    Rectangle box = page->tooltip->bounds(*page);
    EXPECT_TRUE(box.x >= 0 && box.right() <= 768) << button->title;
  }
  EXPECT_EQ(page->tooltip->title(), "X BOMB");
  tapOn(*page->buttons[8]);  // this tap hits the tooltip over a button, and must not choose that button
  EXPECT_EQ(page->tooltip->title(), "X BOMB");

  // This is the button chosen last. A second tap on it takes the mark away but leaves the tooltip
  // up for its time, which is counted anew: still there after 4.8 seconds, gone after 5.2.
  tapOn(*page->buttons.back());
  EXPECT_EQ(chosen(), 0);
  pass(4.8);
  EXPECT_TRUE(page->tooltip->visible());
  pass(0.4);
  EXPECT_FALSE(page->tooltip->visible());

  tap(45, 120);  // the arrow back
  pass(0.5);
  EXPECT_FALSE(navigator()->popup());
  play();
  pass(0.4);
  EXPECT_FALSE(panel().helpButton->visible());
  ASSERT_TRUE(finishRound());
  // The help button is hidden during a round and can be used again only some time after it, so the
  // test waits before tapping it.
  pass(5.4);
  tapOn(*panel().helpButton);
  EXPECT_TRUE(navigator()->checkPopup(Screens::ME->HELP_ZAVI));
}

}  // namespace
}  // namespace varlo::zavi
