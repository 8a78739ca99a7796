/*
 * Plays two sine tones and examines what would reach the loudspeakers. Most tests use a silent
 * speaker that follows the test's clock and writes its mix into `heard`, so a minute of sound
 * takes no minute to test. The usual path is to load a sound, play it on a channel, let time pass
 * with pass(), and then measure the recording or count the completions. Some tests replace the
 * speaker with a real one and choose its driver through SDL. They have to wait in real time and
 * never read the recording.
 */
#include "platform/sound/sound.h"

#include <cmath>
#include <future>
#include <numbers>

#include <SDL_hints.h>
#include <SDL_timer.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "platform/files/file.h"
#include "platform/sound/speaker.h"
#include "support/fuzz.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

// The recording has 44,100 samples a second for each side, so one tone lasts just under half a
// second.
constexpr std::size_t tone = 22'000;       // samples of tone.mp3: 220 waves of 100 samples
constexpr std::size_t longTone = 450'000;  // number of samples in long_tone.mp3, which lasts ten seconds
constexpr double loud = 0.475;             // the height of their waves

struct SoundTest : IsolatedTest {
  SoundTest() { SilentSpeaker::ME->recording = true; }

  static Ref<Sound> load(const std::string& name) {
    return std::make_shared<Sound>(File(SOURCE_DIR "/tests/platform/sounds/" + name));
  }

  // Moves the clock on first and then turns the loop once, so that what has become due is handled
  // before the test looks.
  void pass(double seconds) {
    clock().pass(seconds);
    Loop::ME->turn();
  }
  /// Chooses the system's sound driver, by the name that SDL knows.
  static void offer(const char* driver) {
    // This priority also wins over a driver that is named in the environment.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, driver, SDL_HINT_OVERRIDE);
  }

  struct Loudness {
    double left, right;
  };
  /// The loudness of each side in a part of the recording. 1 is a wave of full height.
  Loudness loudness(std::size_t from, std::size_t count) {
    // The mean square of a sine wave is half the square of its height, hence the factor 2 in the
    // result. A height of 0.475 has a mean square of 0.1128, and the root of twice that is 0.475
    // again. `count` must not be 0.
    double left = 0, right = 0;
    for (std::size_t i = from; i < from + count; ++i) {
      // Left and right samples alternate. The checked access makes a test fail when the recording
      // is too short.
      left += heard.at(2 * i) * heard[2 * i];
      right += heard[2 * i + 1] * heard[2 * i + 1];
    }
    return {std::sqrt(2 * left / count), std::sqrt(2 * right / count)};
  }
  double left(std::size_t from, std::size_t count) { return loudness(from, count).left; }

  /// Compares a part of the recording with an unbroken sine wave. Returns the largest difference.
  double error(std::size_t from, std::size_t count) {
    double worst = 0;
    for (std::size_t i = from; i < from + count; ++i) {
      // The phase comes from the place in the recording, so the sound must have begun at its very
      // start. A tone has whole waves only, and a loop that joins well therefore never shifts the
      // phase.
      double wave = loud * std::sin(2 * std::numbers::pi * static_cast<double>(i % 100) / 100);
      worst = std::max(worst, std::abs(heard.at(2 * i) - wave));
    }
    return worst;
  }

  std::vector<float>& heard = SilentSpeaker::ME->heard;
  Object listener;
  int completed = 0;
  Callback<> complete{&listener, [this] { ++completed; }};
};

TEST_F(SoundTest, LoopsJoinWithoutAGap) {
  auto channel = load("tone.mp3")->play(3);
  channel->complete.listen(complete);
  // Three tones last 66,000 / 44,100 = 1.497 seconds, so the channel still sounds at 1.4 and has
  // ended at 1.6.
  pass(1.4);
  EXPECT_TRUE(channel->sounding());
  pass(0.2);
  EXPECT_FALSE(channel->sounding());
  EXPECT_EQ(completed, 1);
  // Leaves out 1,000 samples at the beginning and at the end. The joints at 22,000 and 44,000 are
  // inside, and a gap there would show as a large error.
  EXPECT_LT(error(1000, 3 * tone - 2000), 0.03);
  EXPECT_EQ(left(3 * tone, 1000), 0);
}

TEST_F(SoundTest, LongSoundsLoopWithoutAGapToo) {
  auto channel = load("long_tone.mp3")->play(2);
  channel->complete.listen(complete);
  // Two rounds last about 20.4 seconds, and 20.5 seconds pass.
  for (int i = 0; i < 205; ++i) pass(0.1);
  EXPECT_EQ(completed, 1);
  EXPECT_LT(error(1000, 2 * longTone - 2000), 0.03);
  EXPECT_EQ(left(2 * longTone, 1000), 0);
}

TEST_F(SoundTest, AnEndlessLoopEndsWithStopAndSaysNothing) {
  auto channel = load("tone.mp3")->play(Sound::ENDLESS);
  channel->complete.listen(complete);
  pass(60);
  EXPECT_TRUE(channel->sounding());
  EXPECT_NEAR(left(59 * 44100, 44100), loud, 0.01);
  channel->stop();
  EXPECT_FALSE(channel->sounding());
  // A second stop must be harmless.
  channel->stop();
  pass(1);
  EXPECT_NEAR(left(61 * 44100 - 10'000, 10'000), 0, 1e-6);
  // Being stopped is not the same as coming to an end, so nothing is reported.
  EXPECT_EQ(completed, 0);
}

TEST_F(SoundTest, VolumeAndPanReachTheirSides) {
  struct Case {
    SoundTransform transform;
    Loudness expected;
  };
  // The pan lowers the side it turns away from and leaves the other as it is: 0.5 halves the left
  // and keeps the right in full.
  auto sound = load("tone.mp3");
  for (auto [transform, expected] : {Case{{1, 0}, {loud, loud}},
                                     {{0.5, -1}, {loud / 2, 0}},
                                     {{0.5, 1}, {0, loud / 2}},
                                     {{1, 0.5}, {loud / 2, loud}},
                                     {{0, 0}, {0, 0}}}) {
    // Each case begins with an empty recording, so the same range of samples fits them all.
    heard.clear();
    auto channel = sound->play(1, transform);
    pass(0.2);
    auto [left, right] = loudness(1000, 5000);
    EXPECT_NEAR(left, expected.left, 0.01);
    EXPECT_NEAR(right, expected.right, 0.01);
    channel->stop();
    // Lets the stopped sound fade from the mix before the next case begins.
    pass(0.1);
  }
}

TEST_F(SoundTest, AVolumeChangesWhileItSoundsWithoutAClick) {
  auto channel = load("tone.mp3")->play(Sound::ENDLESS);
  pass(0.5);
  channel->transform({0.2, 0});
  EXPECT_EQ(channel->transform().volume, 0.2);
  pass(0.5);
  EXPECT_NEAR(left(30'000, 10'000), 0.2 * loud, 0.01);
  // The full wave changes by at most 0.475 * 2 * pi / 100, about 0.03, from one sample to the
  // next. A sudden change of volume near a crest would be a step of up to 0.38.
  double steepest = 0;
  for (std::size_t i = 1000; i < 40'000; ++i)
    steepest = std::max<double>(steepest, std::abs(heard[2 * i] - heard[2 * i - 2]));
  EXPECT_LT(steepest, 0.04);
}

TEST_F(SoundTest, ManyLoudSoundsStayWithinTheLimit) {
  auto sound = load("tone.mp3");
  // Five tones at double volume add up to 4.75, far beyond the limit of 1.
  for (int i = 0; i < 5; ++i) sound->play(1, {2, 0});
  pass(0.4);
  float loudest = 0;
  for (float sample : heard) loudest = std::max(loudest, std::abs(sample));
  EXPECT_LE(loudest, 1.00001f);
  EXPECT_NEAR(left(5000, 10'000), 1, 0.1);
}

TEST_F(SoundTest, ThirtyTwoChannelsThenNone) {
  auto sound = load("tone.mp3");
  std::vector<Ref<SoundChannel>> channels;
  for (int i = 0; i < Speaker::CHANNELS; ++i) channels.push_back(sound->play());
  EXPECT_TRUE(channels.back());
  // When no channel is free, play() gives null and does not cut off another sound.
  EXPECT_FALSE(sound->play());
  // A stopped channel is free at once, without any time passing.
  channels.back()->stop();
  EXPECT_TRUE(sound->play());
  for (auto& channel : channels) channel->complete.listen(complete);
  Speaker::ME->stopAll();
  EXPECT_EQ(Speaker::ME->sounding(), 0);
  pass(1);
  EXPECT_EQ(completed, 0);
  EXPECT_TRUE(sound->play());
}

TEST_F(SoundTest, WithoutADeviceTimePassesAllTheSame) {
  SilentSpeaker::ME->recording = false;
  load("long_tone.mp3")->play(3)->complete.listen(complete);
  load("tone.mp3")->play()->complete.listen(complete);
  // Three rounds of the long tone last about 30.6 seconds. After 30 seconds just the short one has
  // ended, and after 31 both have.
  pass(30);
  EXPECT_EQ(completed, 1);
  pass(1);
  EXPECT_EQ(completed, 2);
  // A channel that was never played must put up with the same calls.
  SoundChannel idle;
  idle.stop();
  idle.transform({0.5, 0});
  EXPECT_FALSE(idle.sounding());
}

TEST_F(SoundTest, ARealDeviceMixesByItself) {
  Speaker::ME.use<Speaker>();  // replaces the silent device that all other tests use
  load("tone.mp3")->play(1)->complete.listen(complete);
  // Waits at least two seconds for half a second of sound, and then gives up instead of hanging.
  for (int i = 0; i < 400 && !completed; ++i) {
    SDL_Delay(5);
    pass(completed ? 0 : 0.005);
  }
  EXPECT_EQ(completed, 1);
}

TEST_F(SoundTest, ADeviceThatComesLaterMixesThen) {
  offer("none");
  Speaker::ME.use<Speaker>();
  load("tone.mp3")->play(1)->complete.listen(complete);
  // The tone would have ended by now if a device had been found.
  SDL_Delay(500);
  Loop::ME->turn();
  EXPECT_EQ(completed, 0);
  offer("dummy");
  // the clock stands still, so only a device can end the sound
  for (int i = 0; i < 1000 && !completed; ++i) {
    SDL_Delay(5);
    Loop::ME->turn();
  }
  EXPECT_EQ(completed, 1);
}

TEST_F(SoundTest, ADeviceThatHangsDoesNotHoldTheGame) {
  // who writes to a pipe that nobody reads hangs while he opens it
  auto pipe = Folders::ME->storage / "device";
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  // SDL's disk driver writes the sound to the file named here.
  setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
  offer("disk");
  Speaker::ME.use<Speaker>();
  // Must return although the device is still being opened.
  Speaker::ME->stopAll();
  SDL_Delay(500);
  // Runs in another thread, so that the wait can be measured. It must last longer than half a
  // second, which proves that the device really hangs, and must end within ten.
  auto ended = std::async(std::launch::async, [] { Speaker::ME.use<SilentSpeaker>(); });
  EXPECT_EQ(ended.wait_for(std::chrono::milliseconds(500)), std::future_status::timeout) << "nothing hangs";
  EXPECT_EQ(ended.wait_for(std::chrono::seconds(10)), std::future_status::ready);
  // A reader at last lets the hanging thread go on. It reads until the writer has closed the pipe,
  // and only then are the settings put back for later tests.
  int reader = open(pipe.c_str(), O_RDONLY | O_CLOEXEC);
  for (char sound[4096]; read(reader, sound, sizeof sound) > 0;) {
  }
  close(reader);
  unsetenv("SDL_DISKAUDIOFILE");
  offer("dummy");
}

TEST_F(SoundTest, RefusesWhatIsNoSound) {
  EXPECT_THROW(Sound(Bytes{}), Error);
  EXPECT_THROW(Sound(Bytes(5000, 'x')), Error);
  EXPECT_THROW(load("missing.mp3"), Error);
}

TEST_F(SoundTest, TakesDamagedFiles) {
  SilentSpeaker::ME->recording = false;
  Fuzz({File(SOURCE_DIR "/tests/platform/sounds/tone.mp3").read()}).inputs(3000).run([](Fuzz::Input input) {
    Sound sound(Bytes(input.begin(), input.end()));
    // Damaged data may still be playable. Stopping at once frees the channel, of which there is a
    // limited number.
    if (auto channel = sound.play()) channel->stop();
    Loop::ME->turn();
  });
}

}  // namespace
