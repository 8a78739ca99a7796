// Tests for faults that appear only after playing for a while.
#include <array>
#include <cmath>

#include "platform/device/dialogs.h"
#include "support/memory.h"
#include "varlo/board/visit.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/zavi/common/sounds.h"

namespace varlo::zavi {
namespace {

class Evening : public VisitTest {
 protected:
  /// Plays the parts in which autoplay waits for the player, such as the choice of a car for the race.
  void help() {
    if (Dialogs::ME->current()) {
      Dialogs::ME->back();  // the request for a rating
    } else if (room().cardPanel->enabledRadovBall()) {
      pressSquare(Random::ME->below(4), Square::at(Random::ME->below(SQUARES)));
    } else if (room().phase() == Phase::BOARD_CARD) {
      tapOn(*card().acceptButton);
    } else if (room().phase() == Phase::KART_RACE && ChooseKart::ME) {
      const auto& car = buttonOf(Random::ME->below(2) ? RED : GREEN);
      if (car->enabled()) {
        tapOn(*car);
      } else {
        key(SPACE);
      }
    }
  }
  /// Plays for some minutes of the test's clock. Returns the lowest memory use in the last of them, so that
  /// short peaks do not count.
  std::int64_t autoplayFor(int minutes) {
    std::size_t least = SIZE_MAX;
    for (int second = 0; second < 60 * minutes; ++second) {
      help();
      pass(1);
      // Draw a few frames of each part of the game when it is first reached. Otherwise the memory that
      // drawing needs would look like a leak later.
      bool first = seen_[room().phase()]++ < (room().phase() == Phase::KART_RACE ? 45 : 2);
      if (first || second % 150 == 0) step(), pixel(0, 0);
      if (second >= 60 * (minutes - 1)) least = std::min(least, memoryInUse());
    }
    return static_cast<std::int64_t>(least);
  }

  static int voicesHeard() {
    auto& sounds = *VarloSounds::ME;
    int count = 0;
    for (const char* line :
         {SoundID::LOC_PRIZES_DOUBLE_LINE, SoundID::LOC_PRIZES_BOX, SoundID::LOC_PRIZES_FULL}) {
      count += sounds.fxIsPlaying(sounds.voice() + sounds.locale() + line);
    }
    return count;
  }
  /// The highest peak of the sound that was played since this function was last called.
  static float peakHeard() {
    float peak = 0;
    for (float sample : std::exchange(SilentSpeaker::ME->heard, {})) peak = std::max(peak, std::abs(sample));
    return peak;
  }

 private:
  std::map<Phase, int> seen_;  ///< seconds in each phase
};

TEST_F(Evening, AnHourOfAutoplayTakesNoMoreMemoryThanTenMinutes) {
  enterRoom();
  own(100'000, 1'000'000);
  standOn(7, 10);
  int rounds = 0;
  engine().SPENT.listen({game.get(), [&] { rounds += engine().round->extrasDrawn() <= 0; }});
  turnOnAutoPlay(true);
  // Some objects are made when they are first used, and then kept. Make most of them in the first ten minutes.
  chance().diceSums = {7};  // leads to the race
  // opens a dialog, so that the device's fonts are loaded before the memory is measured
  Dialogs::ME->nativeOKPopup("", "Shall we play?", "Yes");
  auto memory = autoplayFor(10);
  ASSERT_TRUE(ChooseKart::ME) << "there was no race";
  int early = rounds;
  // The rest of the hour has five equal parts. A leak grows in each of them. What is made late and then kept,
  // such as a new page of letters, grows once, so the middle value does not show it.
  std::array<std::int64_t, 5> grown;
  for (auto& part : grown) {
    auto before = std::exchange(memory, autoplayFor(10));
    part = memory - before;
  }
  std::ranges::sort(grown);
  EXPECT_GT(rounds, 4 * early) << "autoplay has stood still";
  EXPECT_LT(grown[2], 1'000'000);
  RecordProperty("rounds", rounds);
  RecordProperty("grown", testing::PrintToString(grown));
}

TEST_F(Evening, NothingClipsTheMusicComesBackAndTheAnnouncerSaysOneThingAtATime) {
  SilentSpeaker::ME->recording = true;
  enterRoom(BoxPatternBonus);
  // In the third round, one ball completes a box and a double line. The announcer must not name both at once.
  chance().rounds = {
      Script().win(Pattern::LINE_1, 10), Script().win(Pattern::DOUBLE_LINE_12, 20),
      Script().oneShort(Pattern::DOUBLE_LINE_12, 15).oneShort(Pattern::BOX, 20).win(Pattern::BOX, 25),
      Script().win(Pattern::FULL, 30)};
  int mostVoices = 0;
  float loudest = 0;
  for (int round = 0; round < 20; ++round) {
    pressPlay();
    ASSERT_TRUE(playUntil([&] {
      mostVoices = std::max(mostVoices, voicesHeard());
      if (offers(Button::EXTRA) || offers(Button::SUPER)) pass(0.25);  // a player's reaction time
      if (offers(Button::EXTRA)) pressPlay();
      if (offers(Button::SUPER)) pressEnd();
      return playback() == RoundMotion::State::IDLE;
    }));
    pass(1);
    loudest = std::max(loudest, peakHeard());
    auto music = Sounds::ME->getSoundChannel();
    ASSERT_TRUE(music && music->sounding() && music->transform().volume > 0.3) << "after round " << round;
    pass(1);
    EXPECT_GT(peakHeard(), 0.01) << "after round " << round;
  }
  EXPECT_LT(loudest, 0.99) << "the limiter has had to step in";
  EXPECT_EQ(mostVoices, 1);
  RecordProperty("loudest", std::to_string(loudest));
}

/// Makes a picture of a round. docs/round.png is a copy of it.
TEST_F(Evening, HasAPictureOfARoundInPlay) {
  enterRoom(AdditionalDefaultBallsBonus, 500);
  ASSERT_TRUE(playUntil(
      [&] {
        if (offers(Button::EXTRA) && engine().round->payout() == 8) return true;
        if (offers(Button::EXTRA)) pressEnd();
        if (offers(Button::PLAY)) pressPlay();
        return false;
      },
      2000));
  pass(1);
  picture("round");
}

}  // namespace
}  // namespace varlo::zavi
