// Plays the whole game, including restarts.
#include <random>
#include <set>

#include "domain/player/player_settings.h"
#include "qorbin/text/text_utils.h"
#include "varlo/hud/bar.h"
#include "varlo/zavi/board/powerup_board_card.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/kart_roulet.h"
#include "varlo/zavi/session/kart_bonus.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {
namespace {

class PlayerTest : public BarTest {
 protected:
  void comeBack() {
    restart();
    ASSERT_TRUE(opens());
    ASSERT_TRUE(runUntil([] { return BonusSession::ME->active(); }));
    ASSERT_TRUE(storeIsReady());
  }

  /// Presses the button that continues the game, if there is one.
  void pressOn(const Script& script, bool buysBalls) {
    auto touch = [this](DisplayObject& button) { tap(middleOf(button).x, middleOf(button).y); };
    if (navigator()->popup() || navigator()->secondary()) return;
    if (room().phase() == Zavi::Phase::BOARD_CARD) return touch(*room().powerupBoardCard->acceptButton);
    if (room().phase() == Zavi::Phase::KART_RACE) {
      if (KartBonus::ME->car() == 0) return touch(*ChooseKart::ME->offers[0].button);
      return touch(*KartRoulet::ME->btGo);
    }
    bool extra = offers(Button::EXTRA) || offers(Button::SUPER);
    if (extra && !buysBalls) return touch(*panel().endButton);
    if (offers(Button::PLAY)) chance().rounds = {script};
    if (!panel().playButton->enabled()) return;
    awaitReady(*panel().playButton);
    touch(*panel().playButton);
  }
};

// --- a newcomer

class NewcomerTest : public PlayerTest {
 protected:
  /// Plays rounds at a high stake, with visits to the board. The dice lead only to power-ups that need no
  /// choice from the player.
  template <std::predicate Condition>
  void playOn(const Script& script, Condition enough) {
    for (int left = 9000; !(playback() == RoundMotion::State::IDLE && enough()); --left) {
      ASSERT_GT(left, 0) << "it leads nowhere";
      if (chance().diceSums.empty())
        chance().diceSums = {BonusSession::ME->bonusIndex() == 1 ? 5 : toSquare(1)};
      bool bold = engine().unitaryStake() < 10 && BonusSession::ME->remainingRounds() >= 10 && coins() > 40;
      bold&& offers(Button::PLAY) ? pressStake() : pressOn(script, false);
      pass(0.3);
    }
  }
  static int toSquare(int square) {
    return (square + BOARD_SQUARES - BonusSession::ME->bonusIndex()) % BOARD_SQUARES;
  }

  /// Everything that must be the same after a restart.
  static std::string belongings() {
    return cashCounter() + " cash, " + coinCounter() + " coins, level " + levelShown() + " with " +
           std::to_string(SinglesLevelController::ME->xp()) + ", " + BonusSession::ME->toString() +
           ", music " + logText(Sounds::ME->music()) + ", effects " + logText(Sounds::ME->fx());
  }
};

TEST_F(NewcomerTest, PlaysWinsLosesBuysAndComesBack) {
  enterRoom();
  EXPECT_EQ(cashCounter() + " " + coinCounter() + " " + levelShown(), "40 3,000 0");

  // The counter subtracts the price at once, and adds the prize at the end of the round.
  play(Script().win(Pattern::DOUBLE_LINE_12, 20));
  EXPECT_EQ(coinCounter(), "2,996");
  int afterWin = coins();
  EXPECT_GT(afterWin, 3000);
  ASSERT_TRUE(finishRound());
  EXPECT_EQ(coinCounter(), TextUtils::formatNumber(afterWin));

  playOn(Script(), canCollect);
  int before = coins();
  pressCollect();
  EXPECT_EQ(levelShown(), "1");
  EXPECT_EQ(coinCounter(), TextUtils::formatNumber(before + 150));

  // Lose until there are not enough coins for a round, and PLAY opens the store. If the player has reached a
  // new level, collect its prize and go on losing.
  for (int prizes = 0; !find<FooterBonus>(); ++prizes) {
    ASSERT_LT(prizes, 4);
    playOn(Script(), [] { return Screens::ME->SHOP.showing(); });
    EXPECT_LE(coins(), 4);
    EXPECT_EQ(engine().unitaryStake(), 1);
    runUntil([] { return !Http::ME->busy(); });
    picture("newcomer_broke");
    tapOn(the("back", page()));
    if (find<FooterLevel>()) pressCollect();
  }
  EXPECT_FALSE(canCollect());
  ASSERT_TRUE(runUntil(canCollect, 61));
  bonusIsDueIn(-1);
  before = coins();
  pressCollect();
  ASSERT_TRUE(runUntil([&] { return coins() != before; }));
  EXPECT_EQ(coinCounter(), TextUtils::formatNumber(before + 500));
  playOn(Script(), [&] { return coins() < before + 500; });

  tapOn(the("settings"));
  tapOn(the("MUSIC", page()));
  tapOn(the("store"));
  ASSERT_TRUE(storeOpens());
  before = coins();
  pressProduct(0);
  picture("newcomer_buys");
  Dialogs::ME->choose(0);
  ASSERT_TRUE(runUntil([&] { return coins() != before; }));
  EXPECT_EQ(coinCounter(), TextUtils::formatNumber(before + 5000));
  std::string left = belongings();
  EXPECT_NE(left.find("music false, effects true"), left.npos);
  EXPECT_EQ(RemoteContext::ME->errorCount(), 0) << endOfLog();

  key(App::BACK);
  ASSERT_TRUE(Dialogs::ME->current()) << "he is asked whether he wants to leave";
  App::ME->busy.listen({game.get(), [this](bool&) {
                          Http::ME->wait(200);
                          clock().pass(0.06);
                        }});
  Dialogs::ME->choose(0);
  ASSERT_TRUE(runUntil([] { return !App::ME->awake(); }, 1));
  App::ME->run();
  comeBack();
  pass(1);
  EXPECT_EQ(belongings(), left);
  EXPECT_TRUE(StoreStandIn::ME->owned().empty());
}

// --- a program that is killed

enum class Moment { ROUND, EXTRAS, RACE, PURCHASE };
void PrintTo(Moment moment, std::ostream* out) {
  const char* names[] = {"ARound", "Extras", "ARace", "APurchase"};
  *out << names[static_cast<int>(moment)];
}

class KilledTest : public PlayerTest, public testing::WithParamInterface<Moment> {
 protected:
  static constexpr int PACK = 5000;  ///< the coins that the player gets for a purchase
  using Balance = std::pair<int, int>;

  /// Collects the balances that the next start of the program may show: the last one that the host has
  /// confirmed, and all later ones. Bought coins are left out, because they may arrive only after that start.
  void note() {
    if (MainStats::ME->underway().size() == 1) had.clear();
    had.insert({cash(), coins() - PACK * (PlayerInfo::ME->purchaseCount - purchasesBefore)});
  }
  /// Plays until the balance has changed `bookings` times, and for `frames` more frames. So a test can kill
  /// the program at any moment after a booking.
  void playFor(int bookings, int frames, const Script& script, bool buysBalls) {
    Balance last{cash(), coins()};
    int frame = 0;
    ASSERT_TRUE(runUntil(
        [&] {
          note();
          if (bookings <= 0 && frames-- <= 0) return true;
          if (++frame % 10 == 0) pressOn(script, buysBalls);
          note();
          if (Balance now{cash(), coins()}; now != std::exchange(last, now)) --bookings;
          return false;
        },
        400))
        << endOfLog();
  }
  void badLine() {
    const host::Fault faults[] = {host::Fault::REJECTED, host::Fault::CUT, host::Fault::LATE,
                                  host::Fault::TWICE};
    local.server.faults.delay(40);
    local.server.faults.some(faults[kills % 4], 0.4, kills + 1);
  }
  int upTo(int most) { return static_cast<int>(dice() % static_cast<unsigned>(most + 1)); }

  std::set<Balance> had;
  int purchasesBefore = 0;
  unsigned kills = 0;
  std::mt19937 dice{17};
};

TEST_P(KilledTest, TheNextStartShowsABalanceThatThePlayerHad) {
  // Each of these rounds wins more than it costs. So if the balance falls, the program has stored the price
  // of a round without its prize.
  const Script wins = Script().win(Pattern::DOUBLE_LINE_12, 20);
  const Script buys = Script().oneShort(Pattern::DOUBLE_LINE_12, 30).win(Pattern::DOUBLE_LINE_12, 37);
  enterRoom();
  ASSERT_TRUE(storeIsReady());
  for (; kills < 6; ++kills) {
    // The test kills the program some frames after a booking. Mostly it waits for only a few frames, so that
    // the booking is still on its way to the server.
    int frames = kills % 3 == 2 ? upTo(240) : upTo(14);
    SCOPED_TRACE("kill " + std::to_string(kills) + ", " + std::to_string(frames) + " frames after a booking");
    if (GetParam() == Moment::RACE) {
      standOn(12, 0);
    } else {
      standOn(EmptyBonus, 100);
    }
    pass(0.1);
    const Balance first{cash(), coins()};
    purchasesBefore = PlayerInfo::ME->purchaseCount;
    int sold = 0;

    switch (GetParam()) {
      case Moment::ROUND:
        badLine();
        playFor(1 + upTo(1), frames, wins, false);
        break;
      case Moment::EXTRAS:
        badLine();
        playFor(2 + upTo(2), frames, buys, true);
        break;
      case Moment::RACE:
        chance().diceSums = {2};
        chance().tyres.resize(500, true);
        badLine();
        if (kills % 3 == 1) {
          playFor(0, 900 + upTo(600), wins, false);
        } else {
          playFor(1, frames, wins, false);
        }
        break;
      case Moment::PURCHASE:
        play(wins);
        tapOn(the("store"));
        ASSERT_TRUE(storeOpens());
        badLine();
        StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
        pressProduct(0);
        sold = PACK;
        had = {first};
        playFor(0, frames, wins, false);
        break;
    }
    ASSERT_FALSE(HasFailure());

    local.server.faults.none();
    comeBack();
    ASSERT_TRUE(runUntil([] { return StoreStandIn::ME->owned().empty(); }));
    auto books = settledBooks();
    Balance found{cash(), coins() - sold};
    EXPECT_TRUE(had.contains(found)) << testing::PrintToString(found) << " of "
                                     << testing::PrintToString(had);
    if (GetParam() != Moment::EXTRAS) {
      EXPECT_GE(found.second, first.second);
    }
    EXPECT_EQ(coinCounter(), TextUtils::formatNumber(books.coins));
    EXPECT_EQ(cashCounter(), TextUtils::formatNumber(books.cash));
    EXPECT_TRUE(offers(Button::PLAY) || offers(Button::BONUS)) << "and the game goes on";
  }
}

INSTANTIATE_TEST_SUITE_P(In, KilledTest,
                         testing::Values(Moment::ROUND, Moment::EXTRAS, Moment::RACE, Moment::PURCHASE),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace varlo::zavi
