/*
 * Sends links into a running program and checks where the player ends up. Each test first brings
 * the program to a state that a link could disturb, such as a round in play, an unanswered prize,
 * another link or an open chat, and then follows a link and waits for screens to open or close.
 * The tests that use the lobby close their screens before they check or repeat anything.
 */
#include "host/features/late_prizes.h"
#include "varlo/app.h"
#include "varlo/hud/chat/window/zuv.h"

using namespace varlo;

namespace {

/// A player who starts the program again with a link while the game is open.
class LinksTest : public AppTest {
 protected:
  static void follow(const std::string& goal) { App::ME->invoke({"varlo://open?goto=" + goal}); }
};

}  // namespace

TEST_F(LinksTest, ALinkToTheRoomInWhichHeIsLeavesItAsItIs) {
  enterRoom(zavi::HammerBonus);
  pressStake();
  int stake = engine().unitaryStake();
  auto* before = &room();
  // Covers the room with the shop and returns by link. Comparing the address shows that the same
  // room object is still there, and the three seconds leave time for a late rebuild to show.
  auto comesBack = [&] {
    Screens::ME->SHOP.trigger();
    ASSERT_TRUE(opens(Screens::ME->SHOP));
    follow("zavi");
    ASSERT_TRUE(closes(Screens::ME->SHOP));
    pass(3);
    EXPECT_EQ(&room(), before);
    EXPECT_TRUE(inRoom());
  };
  play(zavi::Script().oneShort(zavi::Pattern::DOUBLE_LINE_12, 30));
  ASSERT_TRUE(playUntil(zavi::PlayButton::EXTRA));
  auto round = engine().round;
  comesBack();
  EXPECT_EQ(engine().round, round);
  EXPECT_TRUE(offers(zavi::PlayButton::EXTRA));
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(engine().unitaryStake(), stake);

  // Square 12 and a dice sum of 2 lead to the kart race. The 0 rounds let the player roll at once.
  zavi::standOn(12, 0);
  chance().diceSums = {2};
  ASSERT_TRUE(waitFor(zavi::PlayButton::BONUS));
  pressPlay();
  ASSERT_TRUE(waitFor(zavi::PlayButton::DICE));
  comesBack();
  EXPECT_EQ(room().phase(), zavi::Zavi::Phase::DICE_READY);
  pressPlay();
  ASSERT_TRUE(waitFor(zavi::Zavi::Phase::KART_RACE));
  comesBack();
  EXPECT_TRUE(room().kartGameActive());
}

TEST_F(LinksTest, ALinkWaitsForTheAnswerToALatePrizeAndTheLastOneIsFollowed) {
  reachLobby();
  onHost([](host::Backend& backend) {
    backend.the<host::LatePrizes>().owe(player(), {.reason = "a race", .message = "Well done", .coins = 70});
  });
  restart();
  comeIn();
  ASSERT_TRUE(opens(Screens::ME->REVERSE_STATS));
  follow("shop");
  // The second link arrives while the prize still waits, so the profile must open later, not the
  // shop.
  follow("profl");
  pass(2);
  ASSERT_TRUE(Screens::ME->REVERSE_STATS.showing());
  EXPECT_FALSE(navigator()->secondary());
  int before = coins();
  tapText(Dictio::get("collect"));
  EXPECT_TRUE(opens(Screens::ME->PROFL)) << navigator()->dump();
  EXPECT_EQ(coins(), before + 70);
  closeScreens();
  EXPECT_TRUE(inLobby());
}

TEST_F(LinksTest, ANewLinkReplacesTheOneThatIsJustBeingFollowed) {
  reachLobby();
  // Even with 0.0, pass runs the program for up to 0.001 seconds between the links.
  for (double later : {0.0, 0.05, 0.5}) {
    follow("zavi");
    pass(later);
    follow("shop");
    EXPECT_TRUE(opens(Screens::ME->SHOP)) << later << navigator()->dump();
    pass(3);
    EXPECT_TRUE(Screens::ME->SHOP.showing()) << later;
    closeScreens();
    // Depending on the delay, the first link may have got as far as the room.
    if (inRoom()) leaveRoom();
  }
}

TEST_F(LinksTest, ChatAndMenuMakeWay) {
  takeProfile();
  awaitChat();
  Zuv::ME->turnZuv(true);
  pass(1);
  ASSERT_FALSE(Main::ME->showsGame());
  follow("shop");
  EXPECT_TRUE(opens(Screens::ME->SHOP));
  EXPECT_TRUE(Main::ME->showsGame());
  closeScreens();
  pass(1);
  tapNamed("menu");
  pass(1);
  follow("profl");
  EXPECT_TRUE(opens(Screens::ME->PROFL));
  EXPECT_FALSE(navigator()->popup());
}
