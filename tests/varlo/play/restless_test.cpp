#include "varlo/restless.h"

#include "domain/flags/flags.h"
#include "platform/device/dialogs.h"
#include "qorbin/text/text_utils.h"
#include "varlo/audience.h"
#include "varlo/games/inventories.h"
#include "varlo/hud/bar.h"
#include "varlo/zavi/screen/help/help_popup.h"
#include "varlo/zavi/screen/panel/auto_play_panel.h"

namespace varlo::zavi {
namespace {

/// A player who presses anything at any time and puts the phone away. From time to time the room is rebuilt.
/// After each series of random actions, the player presses only visible buttons. That must always lead to the
/// next round.
///
/// The suite plays a few dozen rounds. For a longer test, set `RESTLESS_ROUNDS=2000`.
class RestlessInTheRoom : public Restless<BarTest> {
 protected:
  void fidget() {
    int what = below(1000);
    if (Dialogs::ME->current()) return answerDialog();
    if (what < 150) return handle(anywhere());
    if (what < 300) return handleAnyButton();
    if (what < 450) return hands.strike(anyKey());
    if (what < 500) return below(2) ? hands.hold(anyKey()) : hands.letGo();
    if (what < 600) return handle({384 + below(200) - 100.0, 690});
    // the middle of the screen, where the large ball and the autoplay menu appear
    if (what < 640) return handle({384, 480.0 + below(150)});
    if (what < 660) return write();
    if (what < 665) return sleep(below(2) ? 0.5 : 400);
    if (what < 670) return reload();
    if (what < 672) return void(IFlagsController::ME->add(VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI, 1));
    if (what < 680 && playback() == RoundMotion::State::OFFERING) {
      hands.pass(0.1);  // or his eyes would take it for what the last press has paid
      return own(cash(), locked().coins + below(5));
    }
    goOn();
  }

  void reload() {
    ++reloads;
    navigator()->reload();
    ASSERT_TRUE(runUntil([] { return ButtonsController::ME.get() != nullptr; }));
  }

  /// Does one thing that leads to the next round: closes a dialog or the open screens, or else plays on in
  /// the room.
  void goOn() {
    if (Dialogs::ME->current()) return answerDialog();
    if (!navigator()->popup() && !navigator()->secondary()) return playOn();
    if (below(4) == 0) return handleAnyButton();
    hands.strike(Hands::keyNamed("Escape"));
  }

  /// Releases the finger and all keys. Then does only what leads to the next round, until the condition is
  /// true.
  template <class Condition>
  bool calmDownUntil(Condition happened) {
    letGo();
    for (int left = 2000; left > 0 && !happened(); --left) {
      if (coins() < 200) own(cash() + 30, 3000);
      goOn();
      runUntil(happened, 0.3);
    }
    return happened();
  }

  static std::string situation() {
    return "playback " + std::to_string(static_cast<int>(playback())) + ", button " +
           std::to_string(ButtonsController::ME->state()) + (panel().playButton->enabled() ? " on" : " off") +
           ", phase " + std::to_string(static_cast<int>(room().phase())) + ", " + navigator()->dump() + "\n" +
           endOfLog();
  }

  int reloads = 0;
};

TEST_F(RestlessInTheRoom, IsNeverLeftWithoutSomethingToPressAndLosesNoCoin) {
  enterRoom();
  ErrorWatch watch;
  int rounds = 0;
  Object counter;
  auto& audience = *Audience::ME;
  engine().SPENT.listen({&counter, [&] {
                           if (engine().round->extrasDrawn() > 0) return;
                           ++rounds;
                           audience.beginRound();
                         }});

  while (rounds < setting("RESTLESS_ROUNDS", 60)) {
    for (int fit = below(150); fit > 0; --fit) {
      fidget();
      hands.pass(below(4) == 0 ? below(60) / 60.0 : below(4) / 60.0);
      if (below(40) == 0) comparePictures();
      ASSERT_GE(std::min(cash(), coins()), 0);
      ASSERT_TRUE(moneyAddsUp()) << "round " << rounds << ": " << situation();
      ASSERT_TRUE(audience.knowsWhatHasLanded()) << "round " << rounds << ": " << situation();
      ASSERT_TRUE(App::ME->awake()) << "he has ended the game by accident\n" << endOfLog();
    }
    int before = rounds;
    if (!calmDownUntil([&] { return rounds > before; })) {
      keepPicture();
      FAIL() << "round " << rounds << ": " << situation();
    }
    // He may buy a pack again before the store has heard that the last one has arrived.
    std::erase_if(watch.reports, [](const auto& report) {
      return report.text.ends_with("iabPurchaseFailed") && report.log.ends_with("Item Already Owned");
    });
    ASSERT_TRUE(watch.reports.empty()) << "round " << rounds << "\n"
                                       << watch.reports.front().text << "\n"
                                       << watch.reports.front().log;
  }

  room().autoPlayPanel->cancelAutoPlay();
  ASSERT_TRUE(calmDownUntil([] { return offers(Button::PLAY) && playback() == RoundMotion::State::IDLE; }));
  pass(10);
  auto books = settledBooks();
  EXPECT_EQ(books.coins, coins());
  EXPECT_EQ(books.cash, cash());
  EXPECT_EQ(coinCounter(), TextUtils::formatNumber(coins()));
  EXPECT_EQ(cashCounter(), TextUtils::formatNumber(cash()));
  EXPECT_GT(sleeps, 0);
  EXPECT_GT(reloads, 0);
  expectedErrors = RemoteContext::ME->errorCount();  // receipts, which `watch` knows
  RecordProperty("sleeps", sleeps);
  RecordProperty("reloads", reloads);
}

/// He taps on PLAY steadily, two to five times a second, with a finger that slips. In these rounds, extra balls cost
/// little until a card lacks one square for bingo. His eyes tell when he pays the new price without having seen it.
TEST_F(RestlessInTheRoom, TapsOnAndPaysNoPriceThatHasJustJumped) {
  enterRoom(BombBonus);
  own(1000, 100'000);
  while (engine().unitaryStake() < 10) pressStake();
  for (int round = 0; round < 6; ++round) {
    int firstExtra = BombBonus.defaultBalls + 1;
    chance().rounds.push_back(
        Script().oneShort(Pattern::DOUBLE_LINE_12, 20).oneShort(Pattern::FULL, firstExtra + below(4)));
    int before = coins();
    for (int taps = 150; taps > 0 && !(coins() < before && playback() == RoundMotion::State::IDLE); --taps) {
      hands.click(middleOf(*panel().playButton) + Point{below(61) - 30.0, below(41) - 20.0});
      hands.pass(0.1 + moment(20));
    }
  }
}

}  // namespace
}  // namespace varlo::zavi
