/*
 * Plays the dice board and the kart race in the whole program with simulated taps, keys and time,
 * and checks what the player sees against what he owns. A board test enters the room, sets the
 * money and lets the dice lead the pawn to a square, whose card offers a second roll and a
 * doubling; accepting the card leads back to the bingo cards. A race test goes on to the choice of
 * a kart, the spins and the prize, after which such a card follows too. Dice sums and tyres must
 * be queued before the press that uses them, and each wait adds to those before it, so steps
 * cannot be reordered.
 */
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "platform/device/dialogs.h"
#include "varlo/board/visit.h"
#include "varlo/navigation/screens.h"
#include "varlo/shell/varlo_game_services.h"
#include "varlo/zavi/kart/hint_game.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {
namespace {

/// Receives the game's events in place of the missions, and counts them by id.
struct CountedEvents : MissionEventProcessor {
  static inline SingletonAs<CountedEvents, MissionEventProcessor> ME;
  void process(GameEvent& event, const Value::List& args) override {
    // An event without arguments adds 1, and any other adds its first argument. One dice result of
    // 4 therefore gives 4, while two reports of it would give 8. Reading an id that was never
    // reported gives 0.
    counts[event.id()] += args.empty() ? 1 : args[0].toInt();
  }
  std::map<std::string, int> counts;
};

// --- the board

using BoardTest = VisitTest;

// The next test finds nothing counted two seconds after the same roll, so the 4 that is found here
// after one second can only come from closing the window.
TEST_F(BoardTest, DiceThatStillRollWhenTheWindowClosesCountForTheMissions) {
  enterRoom();
  auto& counted = CountedEvents::ME->counts;
  rollFrom(15, 4);
  pass(1);
  close();
  EXPECT_EQ(counted["ZAVI_DICE_RESULT"], 4);
}

TEST_F(BoardTest, ThePawnWalksWhatTheDiceShowAndTheBarTakesWhatItLandsOn) {
  enterRoom();
  auto& counted = CountedEvents::ME->counts;
  rollFrom(15, 4);
  auto& sum = *room().dicePanel->sumText;
  pass(2);
  EXPECT_EQ(counted["ZAVI_DICE_RESULT"], 0) << "no mission tells it before the dice";
  pass(0.25);
  EXPECT_EQ(sum.text(), "4");
  // The board has squares 0 to 16 and the pawn goes round it, so 4 steps from square 15 lead over
  // 16, 0 and 1 to 2. The label counts down the steps that are left.
  for (auto [square, toGo] : {std::pair{16, "3"}, {0, "2"}, {1, "1"}, {2, "0"}}) {
    ASSERT_TRUE(runUntil([&] { return sum.text() == toGo; }, 1.3));
    // The label may change shortly before the pawn has come to rest, hence the tolerance of 4. The
    // exact place is checked once the walk is over.
    EXPECT_NEAR(board().pawn->x(), PowerUpGame::placeOf(square).x, 4);
  }
  EXPECT_TRUE(pawnIsOn(2));
  EXPECT_EQ(counted["ZAVI_DICE_RESULT"], 4);

  await(Phase::BOARD_CARD);
  EXPECT_EQ(card().title->text(), "COLOR REVEAL");
  EXPECT_EQ(card().rounds->text(), "40 ROUNDS");
  EXPECT_EQ(card().rollButton->text(), "8");
  EXPECT_EQ(card().doubleButton->text(), "3");
  EXPECT_EQ(bar().label->text(), "NO BONUS");
  int before = cash();
  // Space accepts the card and must buy nothing, which is why the cash is compared afterwards. The
  // second press waits until the accept button is ready.
  key(SPACE);
  awaitReady(*card().acceptButton);
  key(SPACE);
  ASSERT_TRUE(waitFor(Button::PLAY));
  EXPECT_EQ(cash(), before);
  EXPECT_EQ(bar().label->text(), "COLOR REVEAL");
  EXPECT_TRUE(bar().label->visible() && bar().iconContainer->visible());
  EXPECT_EQ(bar().mainFill->scaleX(), 1);
  EXPECT_FALSE(bar().extraFill->visible());
  pass(4.1);
  EXPECT_EQ(board().pawn->alpha(), 0);
}

TEST_F(BoardTest, OneRerollAndOneDoublingAreForSale) {
  enterRoom();
  own(20, 500);
  walk(0, 5);
  EXPECT_FALSE(card().doubleButton->visible()) << "nothing to double on an empty square";

  // The second roll starts from square 5, where the pawn stands now, so a sum of 8 leads to square
  // 13.
  chance().diceSums.push_back(8);
  tapOn(*card().rollButton);
  EXPECT_EQ(cash(), 12);
  own(0, 500);  // the dice roll is paid already, so it must still happen when the player loses his other cash
  await(Phase::BOARD_CARD);
  EXPECT_TRUE(pawnIsOn(13));
  EXPECT_EQ(card().title->text(), "GREEN FEATHER");

  own(12, 500);
  // The second roll has been bought already, so this tap must leave the card as it is.
  tapOn(*card().rollButton);
  EXPECT_EQ(room().phase(), Phase::BOARD_CARD);
  tapOn(*card().doubleButton);
  // The second tap must not double again. The power-up of square 13 lasts for 10 rounds, so one
  // doubling gives the 20 expected below, and two would give 40.
  tapOn(*card().doubleButton);
  ASSERT_TRUE(waitFor(Button::PLAY));
  EXPECT_FALSE(navigator()->autoInitiatedLock()) << "what has waited may open";
  EXPECT_EQ(cash(), 8);
  EXPECT_EQ(BonusSession::ME->remainingRounds(), 20);
  EXPECT_TRUE(bar().extraFill->visible());
  EXPECT_EQ(bar().extraFill->scaleX(), 1);
}

TEST_F(BoardTest, AHandThatTapsOnPaysNoGreensAndSeesWhy) {
  enterRoom();
  own(20, 500);
  walk(0, 5);
  pass(0.1);
  Point at = middleOf(*card().rollButton);
  // Samples the button 80 to the left of its middle, so that its colour tells whether it can be
  // pressed.
  auto colour = [&] { return pixel(at.x - 80, at.y); };
  auto green = colour();
  // Each tap follows 0.45 seconds after the one before, and the button has not turned green again
  // by then. It takes another 0.3 seconds without a tap until it is green, and only then does a
  // tap pay the price of 8.
  for (double slip : {20, -20, 20, -20, 20}) {
    tap(at.x + slip, at.y);
    pass(0.45);
    EXPECT_EQ(cash(), 20);
    EXPECT_NE(colour(), green);
  }
  pass(0.3);
  EXPECT_EQ(colour(), green);
  tap(at.x, at.y);
  EXPECT_EQ(cash(), 12);
}

TEST_F(BoardTest, WhatCannotBePaidLeavesTheCardWithWhatWasOnOffer) {
  enterRoom();
  own(2, 500);
  walk(0, 4);
  // Taps a button that the player cannot afford, and closes whatever page or popup this has
  // opened. Afterwards the card must still be there with the same cash, and both this button and
  // the accept button must work.
  auto refuse = [&](PowerupBoardCardButton& button) {
    int had = cash();
    tapOn(button);
    pass(2);
    if (navigator()->popup()) navigator()->releasePopup();
    if (navigator()->secondary()) navigator()->releaseSecondary();
    pass(1);
    EXPECT_EQ(room().phase(), Phase::BOARD_CARD);
    EXPECT_EQ(cash(), had);
    EXPECT_TRUE(button.enabled() && card().acceptButton->enabled());
  };
  refuse(*card().rollButton);
  refuse(*card().doubleButton);

  own(8, 500);
  // The roll costs all of the 8, so nothing is left for the doubling. The sum of 2 leads from
  // square 4 to square 6, whose power-up is then accepted with its plain 20 rounds.
  chance().diceSums.push_back(2);
  tapOn(*card().rollButton);
  await(Phase::BOARD_CARD);
  refuse(*card().doubleButton);
  EXPECT_FALSE(card().rollButton->enabled());
  accept();
  EXPECT_TRUE(BonusSession::ME->is(DoublePayoutBonus));
  EXPECT_EQ(BonusSession::ME->remainingRounds(), 20);
}

TEST_F(BoardTest, KeysDoNotReachTheCardUnderAPage) {
  enterRoom();
  walk(0, 4);
  Screens::ME->SHOP.trigger();
  ASSERT_TRUE(runUntil([] { return Screens::ME->SHOP.showing(); }));
  // These are the codes of Enter, Space and the down arrow. Space would accept the card if the
  // page did not keep it away, as the last lines show.
  for (int code : {13, 32, 40}) key(code);
  EXPECT_EQ(room().phase(), Phase::BOARD_CARD);
  navigator()->releaseAll();
  pass(1);
  key(SPACE);
  EXPECT_TRUE(waitFor(Phase::BINGO));
}

TEST_F(BoardTest, ATapOnTheSandShowsTheBoardForThreeSeconds) {
  enterRoom();
  // Lets the time pass first and then looks, so the waits of successive calls add up. The pawn
  // stands for the board, which counts as shown only when it is fully opaque.
  auto shownAfter = [&](double seconds) {
    pass(seconds);
    return board().pawn->alpha() == 1;
  };
  auto tapSand = [&] { tap(384, 860); };
  tapSand();
  EXPECT_FALSE(shownAfter(0.5));
  tapSand();  // this tap is ignored, because the board is still appearing
  EXPECT_TRUE(shownAfter(0.6));
  // This is 3.7 seconds after the first tap, and the next check comes at 4.1. The three seconds
  // begin when the board has fully appeared, not at the tap.
  EXPECT_TRUE(shownAfter(2.6));
  EXPECT_FALSE(shownAfter(0.4));

  tapSand();
  EXPECT_TRUE(shownAfter(1.2));
  // A tap on the board while it is fully shown hides it early, and it must not come back by
  // itself.
  tapSand();
  EXPECT_FALSE(shownAfter(1.1));
  EXPECT_FALSE(shownAfter(2.5));

  tapSand();
  EXPECT_TRUE(shownAfter(1.2));
  tapOn(*panel().helpButton);  // the help button is hidden, so this press must not open the help
  EXPECT_FALSE(navigator()->popup());
  EXPECT_FALSE(shownAfter(3.2));
  tapOn(*panel().helpButton);
  EXPECT_TRUE(navigator()->checkPopup(Screens::ME->HELP_ZAVI));
  navigator()->releasePopup();
  pass(1);

  // A tap shows the board for three seconds. If the player rolls the dice meanwhile, the board must stay
  // visible.
  tapSand();
  rollFrom(0, 2);
  tap(384, 300);
  EXPECT_TRUE(shownAfter(5));
}

TEST_F(BoardTest, TheBarShowsWhatIsLeftAtEachStakeAndExplainsItself) {
  enterRoom(HammerBonus, 15);
  // The power-up lasts for 10 rounds when it is new. Of the 15 rounds, 10 fill the main bar and
  // the other 5 fill half of the extra one.
  EXPECT_EQ(bar().extraFill->scaleX(), 0.5);
  struct {
    const char* rounds;
    double fill;
    std::uint32_t color;
  } const STAKES[] = {
      {"7", 0.75, 0xE3732B}, {"5", 0.5, 0xE32B3F}, {"3", 0.5, 0xE32B3F}, {"1", 0.5, 0xE32B3F}};
  // After a change of stake the label shows for a while how many rounds are left at that stake.
  // The second press triples the stake, so 15 rounds become 5, which is half of 10. With 3 rounds
  // or 1 the fill stays at that half and does not shrink further.
  for (const auto& stake : STAKES) {
    pressStake();
    pass(1.2);
    EXPECT_EQ(bar().label->text(), stake.rounds);
    EXPECT_EQ(bar().label->color(), stake.color);
    EXPECT_EQ(bar().mainFill->color(), stake.color);
    EXPECT_EQ(bar().mainFill->scaleX(), stake.fill);
    EXPECT_FALSE(bar().extraFill->visible());
  }
  pass(1);
  EXPECT_EQ(bar().label->text(), "GREEN FEATHER");
  EXPECT_EQ(bar().label->alpha(), 1);

  auto& tooltip = *bar().tooltip;
  // The tooltip can be closed by a tap on the label or on itself. The null stands for no tap at
  // all: the tooltip is still there after 4.5 seconds and has gone by 5.1.
  for (DisplayObject* closer : std::initializer_list<DisplayObject*>{bar().label.get(), &tooltip, nullptr}) {
    tapOn(*bar().iconContainer);
    pass(4.5);
    ASSERT_TRUE(tooltip.visible());
    EXPECT_EQ(tooltip.title(), "GREEN FEATHER");
    if (closer) {
      tapOn(*closer);
    } else {
      pass(0.6);
    }
    EXPECT_FALSE(tooltip.visible());
  }
}

// --- the race

using RaceTest = VisitTest;
// Three spins of five reels, all with tyres.
constexpr auto FULL_SPEED = "OOOOO OOOOO OOOOO";

TEST_F(RaceTest, TheRedKartWinsCoinsAndThePawnWalksOn) {
  enterRoom();
  auto& counted = CountedEvents::ME->counts;
  own(10, 1000);
  reachTheCars();
  EXPECT_FALSE(buttonOf(YELLOW));
  EXPECT_EQ(Sounds::ME->getCurrentMusicId(), "bgm_kart_looping");
  tapOn(*buttonOf(RED));
  choose(GREEN);  // this choice is ignored, because the red kart has been chosen already
  // The race lasts 30 seconds, but its time does not run before the first press on GO, however
  // long the player waits.
  pass(40);
  EXPECT_EQ(minimap().time->text(), ":30");
  EXPECT_FALSE(slot().hint->visible());

  loadReels(FULL_SPEED);
  raceUntil([] { return minimap().coinTotal->text() == "600"; });
  EXPECT_EQ(minimap().time->text(), ":11");
  // A prize is booked at once but stays locked until the end is shown. Locked coins are part of
  // coins(), so 1600 minus the locked 600 is the 1000 on the counter.
  EXPECT_EQ(coins() - locked().coins, 1000) << "the counter does not show the prize before the end";
  EXPECT_EQ(settledBooks().coins, 1600) << "but the player has it, even if he closes the program now";
  EXPECT_FALSE(raceEnd().visible());
  raceUntil([] { return raceEnd().visible(); });
  EXPECT_TRUE(locked().nil());
  EXPECT_EQ(raceEnd().title->text(), "CONGRATULATIONS!");
  EXPECT_EQ(coins(), 1600);
  EXPECT_EQ(cash(), 10);
  EXPECT_EQ(counted["ZAVI_KART_WIN"], 1);
  EXPECT_FALSE(Sounds::ME->fxIsPlaying("kart_slot"));

  if (navigator()->popup()) navigator()->releasePopup();
  await(Phase::BOARD_CARD);
  // The pawn goes on to square 15 after the race. The card there offers neither a second roll nor
  // a doubling.
  EXPECT_TRUE(pawnIsOn(15));
  EXPECT_FALSE(card().rollButton->enabled() || card().doubleButton->visible());
  accept();
  EXPECT_TRUE(waitFor(Button::PLAY));
  EXPECT_EQ(Sounds::ME->getCurrentMusicId(), "bgm_zavi_looping");
  EXPECT_EQ(settledBooks().coins, 1600);
}

/// The third race is the hardest test, because the kart only just passes the last checkpoint. If its speed
/// depended on the frame rate, the kart could miss the prize.
TEST_F(RaceTest, TheGreenKartWinsTheSameAtAnyFrameRate) {
  struct {
    const char* spins;
    double helmet;
    int cash;
  } const RACES[] = {
      {"OOXOO XOXOO", 144.5, 3},
      {"OOOOO OOOOO OOOXO", 331.5, 18},
      {"OOOOO OOOOO OOOXO XXOOO", 358, 30},
  };
  enterRoom();
  // Every race is run at each frame rate from the same 0 cash and 1000 coins, so the cash at the
  // end is the prize itself. The helmet's place is compared without tolerance, so even a small
  // dependence on the rate shows.
  for (int rate : {30, 60, 144}) {
    for (const auto& one : RACES) {
      SCOPED_TRACE(one.spins + (" at " + std::to_string(rate)));
      own(0, 1000);
      reachTheCars();
      choose(GREEN);
      race(one.spins, rate);
      EXPECT_EQ(minimap().helmet->x(), one.helmet);
      EXPECT_EQ(minimap().time->text(), one.cash == 30 ? ":01" : ":00");
      EXPECT_EQ(minimap().cashTotal->text(), std::to_string(one.cash));
      EXPECT_EQ(raceEnd().winner->visible(), one.cash == 30);
      EXPECT_EQ(cash(), one.cash);
      EXPECT_EQ(coins(), 1000);
      leaveTheRace();
    }
  }
}

TEST_F(RaceTest, TheLongestRunOfTyresLightsUpAndBoosts) {
  struct {
    const char* reels;
    const char* lights;
    double seconds;
  } const SPINS[] = {{"", ".bbb.", 1},        {"XOOOO", ".bbbb", 2.2}, {"OOXOO", ".....", 0},
                     {"OOOOX", "bbbb.", 2.2}, {"OXOOO", "..bbb", 1},   {"OOOOO", "yyyyy", 4}};
  enterRoom();
  reachTheCars();
  choose(RED);
  // Only the longest run counts, and it needs three tyres. Three give a second of boost, four give
  // 2.2 and five give 4 with yellow lights, while the two pairs of OOXOO give nothing. The first
  // spin is loaded without tyres and still lights the middle three.
  for (const auto& spin : SPINS) {
    SCOPED_TRACE(spin.reels);
    loadReels(spin.reels);
    tapOn(*slot().btGo);
    pass(1);
    tapOn(*slot().btGo);  // a second press on GO must not stop the reels with the tyres sooner
    pass(0.95);
    std::string lights;
    for (int i = 0; i < KartRoulet::REELS; ++i)
      lights += slot().blueLights[i]->visible() ? 'b' : slot().yellowLights[i]->visible() ? 'y' : '.';
    EXPECT_EQ(lights, spin.lights);
    // GO is still disabled 0.15 seconds after the boost and enabled again 0.1 seconds later. After
    // the fourth checkpoint the loop ends, so GO is not expected to come back.
    pass(spin.seconds + 0.15);
    EXPECT_FALSE(slot().btGo->enabled());
    EXPECT_EQ(slot().btGo->scaleX(), 1) << "it rests";
    if (KartBonus::ME->checkpoint() == 4) break;
    pass(0.1);
    EXPECT_TRUE(slot().btGo->enabled());
    pass(0.3);
    EXPECT_GT(slot().btGo->scaleX(), 1.02) << "it asks for the next press";
  }
}

TEST_F(RaceTest, AVipOfTheAppWithManyRoomsHasTheYellowKart) {
  struct ManyRooms : SinglesProfile {
    using SinglesProfile::SinglesProfile;
    // The program is launched as the one with a single room. The answer changes only when the room
    // is open, and before the karts are offered, because the offer depends on it.
    bool singles() const override { return !many; }
    bool many = false;
  };
  struct Vip : VarloGameServices {
    int vipStars() const override { return 1; }
  };
  auto profile = make<ManyRooms>(make<ZaviSinglesProvider>(), SinglesHosts::at(local.address()), true);
  game = std::make_unique<SinglesMobStartup>(profile);
  game->launch();
  ASSERT_TRUE(opens() && runUntil([] { return BonusSession::ME->active(); }));
  profile->many = true;
  own(0, 1000);
  GameServices::ME.use<Vip>();
  reachTheCars();
  choose(YELLOW);
  race(FULL_SPEED);
  // The yellow kart pays half of both full prizes: 300 of the red kart's 600 coins and 15 of the
  // green kart's 30 cash.
  EXPECT_EQ(minimap().coinTotal->text(), "300");
  EXPECT_EQ(minimap().cashTotal->text(), "15");
  EXPECT_EQ(coins(), 1300);
  EXPECT_EQ(cash(), 15);
  pass(1);
  picture("race_won_in_yellow");
}

TEST_F(RaceTest, ItStandsStillWhileSomethingCoversIt) {
  enterRoom();
  auto& counted = CountedEvents::ME->counts;
  reachTheCars();
  choose(RED);
  loadReels(FULL_SPEED);
  raceUntil([] { return minimap().time->text() == ":25"; });
  double helmet = minimap().helmet->x();
  // Ten seconds would change the time on the minimap if the race went on. The helmet may still
  // glide a little to its place, hence the tolerance.
  auto expectRest = [&](const char* under) {
    pass(10);
    EXPECT_EQ(minimap().time->text(), ":25") << under;
    EXPECT_NEAR(minimap().helmet->x(), helmet, 4) << under;
  };
  Screens::ME->SHOP.trigger();
  expectRest("a page");
  navigator()->releaseAll();
  Dialogs::ME->nativeYesNoPopup("", "Quit?", "Yes", "No");
  expectRest("a dialog");
  Dialogs::ME->back();
  navigator()->networkPopup(true);
  expectRest("the notice that the network is missing");
  navigator()->networkPopup(false);
  // The reels are hidden before the end is shown. A page opened in between must not hold up the
  // prize, because the race itself is over.
  raceUntil([] { return !slot().visible(); });
  Screens::ME->SHOP.trigger();
  ASSERT_TRUE(runUntil([] { return raceEnd().visible(); }));
  EXPECT_EQ(counted["ZAVI_KART_WIN"], 1) << "though nobody has seen the finish";
  // This holds only if no coins are locked any more.
  EXPECT_EQ(coins() - locked().coins, coins());
  EXPECT_EQ(minimap().coinTotal->text(), "600");
}

TEST_F(RaceTest, ARaceThatIsCutOffPaysNothingAndBarsNoOther) {
  enterRoom();
  own(0, 1000);
  reachTheCars();
  choose(RED);
  loadReels(FULL_SPEED);
  raceUntil([] { return KartBonus::ME->checkpoint() == 2 && slot().btGo->enabled(); });
  // A weak reference does not keep the old room alive, so it becomes null when that room is gone.
  // Without this check the old room's PLAY button could be taken for the new one's.
  Weak<Zavi> before = Zavi::ME;
  MorveskContext::ME->platformServices()->killApp(true);
  ASSERT_TRUE(runUntil([&] { return !before && offers(Button::PLAY); }));
  EXPECT_FALSE(Sounds::ME->fxIsPlaying("kart_slot"));
  // This is longer than a whole race, so a race that went on unseen would have paid by now.
  pass(40);
  EXPECT_EQ(coins(), 1000);

  reachTheCars();
  // the device's clock is set back by an hour, which must not prevent the next race
  clock().wall -= 3'600'000;
  choose(RED);
  race("");
  EXPECT_EQ(raceEnd().title->text(), "ALMOST THERE");
  EXPECT_EQ(coins(), 1060);
}

TEST_F(RaceTest, AChoiceThatIsRefusedIsOfferedAgain) {
  enterRoom();
  reachTheCars();
  tapOn(*buttonOf(RED));
  pass(0.3);
  // The game is closed and opened again 0.3 seconds after the tap, while the choice of the red
  // kart is still under way. The next choice is then refused and leaves no kart chosen, and the
  // one after it is accepted.
  room().kartGame->deactivate();
  room().kartGame->activate({});
  pass(3.2);
  choose(GREEN);
  expectedErrors = 1;
  EXPECT_EQ(KartBonus::ME->car(), 0);
  choose(GREEN);
  EXPECT_EQ(KartBonus::ME->car(), KartBonus::ALL_CASH_CAR);
}

TEST_F(RaceTest, ItClosesAlsoWhenItsBookingFails) {
  enterRoom();
  reachTheCars();
  choose(RED);
  loadReels("");
  raceUntil([] { return !slot().visible(); });
  // The race is dropped after its last spin but before its end is shown, so there is nothing left
  // to book. The player must still get to the card and back to the bingo cards.
  KartBonus::ME->abandon();
  expectedErrors = 1;
  leaveTheRace();
}

TEST_F(RaceTest, ANewPlayerIsShownWhereToPress) {
  enterRoom();
  // The number of logins makes this a new player, and it must be set before the karts appear. The
  // hint goes away with the first press on GO.
  PlayerInfo::ME->loginCount = 10;
  own(0, 500);
  reachTheCars();
  choose(RED);
  EXPECT_TRUE(slot().hint->visible());
  tapOn(*slot().btGo);
  EXPECT_FALSE(slot().hint->visible());
}

}  // namespace
}  // namespace varlo::zavi
