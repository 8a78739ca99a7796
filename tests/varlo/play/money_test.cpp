#include "domain/navigation/navigation_services.h"
#include "varlo/room.h"
#include "varlo/shell/varlo_game_services.h"
#include "varlo/zavi/play/zavi_controller.h"
#include "varlo/zavi/session/jackpot.h"

namespace varlo::zavi {
namespace {

// --- the count

TEST(Count, TakesLongerTheGreaterTheWinAndLosesNoPiece) {
  struct Case {
    StatsMoney money;
    int stake, loops;
    double interval;
    int first, last;  ///< the amounts that the counter's first and last step add
  };
  const Case cases[]{{{0, 40}, 1, 28, 0.033, 2, 1},
                     {{0, 4}, 1, 12, 0.050, 1, 0},
                     {{0, 4000}, 10, 134, 0.033, 30, 29},
                     {{30, 0}, 1, 30, 0.193, 1, 1}};
  for (const auto& [money, stake, loops, interval, first, last] : cases) {
    SCOPED_TRACE(money.text());
    Juggler time;
    StatsMoney sum;
    std::vector<int> steps;
    int ends = 0;
    Looper looper(money, stake,
                  {&time,
                   [&](const StatsMoney& pieces) {
                     sum.add(pieces);
                     steps.push_back(pieces.cash + pieces.coins);
                   }},
                  {&time, [&] { ++ends; }});
    EXPECT_DOUBLE_EQ(looper.interval(), interval);
    time.add(looper);
    for (int frame = 0; frame < 100; ++frame) time.advanceTime(0.1);
    ASSERT_EQ(std::ssize(steps), loops);
    EXPECT_EQ(steps.front(), first);
    EXPECT_EQ(steps.back(), last);
    EXPECT_TRUE(sum.equals(money));
    EXPECT_EQ(ends, 1);
  }
}

// --- the jackpot

struct TwoStars : VarloGameServices {
  int vipStars() const override { return 2; }
};

class Jackpot : public RoomTest {
 protected:
  static ZaviJackpotSession& session() { return *ZaviJackpotSession::ME; }

  /// Returns the last field of a jackpot request: the player's new contribution to the jackpot.
  static int lastNumberOf(Dto&& request) {
    AmfOutput output;
    request.writeExternal(output);
    return AmfInput(std::span(output.bytes()).last(4)).readInt();
  }
};

TEST_F(Jackpot, FollowsTheStakeAndChangesOnlyBetweenRounds) {
  enterRoom(EmptyBonus);
  EXPECT_FALSE(session().jackpot().validUpdate());
  for (int value : {3, 9, 30, 60, 90}) {
    EXPECT_EQ(session().jackpot().cashValue(), value);
    pressStake();
  }

  tellJackpot(12345.9f, 5);
  EXPECT_TRUE(session().jackpot().validUpdate());
  EXPECT_EQ(session().jackpot().cashValue(), 1235);
  ASSERT_EQ(session().jackpot().winners.size(), 3u);
  EXPECT_EQ(session().jackpot().winners[2]->hours(), 1);
  EXPECT_EQ(session().jackpot().winners[2]->minutes(), 30);

  for (float absurd : {7.0f, std::numeric_limits<float>::quiet_NaN()}) {
    int before = session().jackpot().cashValue();
    play();
    tellJackpot(absurd);
    EXPECT_EQ(session().jackpot().cashValue(), before);
    ASSERT_TRUE(finishRound());
    EXPECT_EQ(session().jackpot().cashValue(), 3);
  }
  tellJackpot(500);
  EXPECT_EQ(session().jackpot().cashValue(), 50) << "no round runs";
  clock().pass(3600);
  EXPECT_FALSE(session().jackpot().validUpdate());
}

TEST_F(Jackpot, IsFedAndWonByVipPlayersAlone) {
  enterRoom(EmptyBonus);
  tellJackpot(1000);
  pressStake();
  pressStake();
  int before = cash();
  Script full = Script().win(Pattern::FULL, 25);
  play(full);
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(cash(), before);
  EXPECT_EQ(lastNumberOf(ZaviJackpotRequest()), 0);

  GameServices::ME.use<TwoStars>();
  // The program with one room does not load the pictures for VIP players. The test must not fail because they
  // are missing.
  missingContent.allow(Missing::PICTURE, {"cashinhud_sk", "tarja_jack_vip2", "vipjack2_sk"});
  session().addJuice(-290);
  play(full);
  EXPECT_EQ(lastNumberOf(ZaviJackpotRequest()), 10);
  EXPECT_EQ(lastNumberOf(ZaviJackpotRequest()), 0);
  EXPECT_EQ(cash(), before) << "not before the ball shows";
  ASSERT_TRUE(playUntil(Button::EXTRA));
  EXPECT_EQ(cash(), before + 1200);
  EXPECT_EQ(locked().cash, 0) << "he sees what he can buy balls with";
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(cash(), before + 1200);

  // This round wins the jackpot with its 25th ball, but a reload ends it before. The next round must not pay that
  // jackpot again at its own 25th ball.
  play(full);
  EXPECT_EQ(cash(), before + 1200);
  navigator()->reload();
  EXPECT_EQ(cash(), before + 2400);
  ASSERT_TRUE(waitFor(Button::PLAY));
  pass(0.1);
  play();
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(cash(), before + 2400);
  GameServices::ME.use<VarloGameServices>();
}

}  // namespace
}  // namespace varlo::zavi
