/*
 * The tests play short and long tones through a silent speaker that records its samples, then
 * check how many sounds are running and how loud the recording is. Time moves only when a test
 * lets frames pass, and each of those frames also calls onEnterFrame on the shared Sounds object.
 * Effects, music, the player's volume and muting are tried alone and together, since a sound
 * started while something is switched off has to behave correctly once it is on again.
 */
#include "view/sounds/sounds.h"

#include <cmath>

#include "platform/files/file.h"
#include "platform/sound/speaker.h"
#include "support/recorded_log.h"
#include "support/screens.h"
#include "view/sounds/sound_bean.h"

namespace view {
namespace {

/// "short" sounds for half a second, "long" for ten.
struct SoundsTest : OnScreen {
  SoundsTest() {
    SilentSpeaker::ME->recording = true;
    for (const char* id : {"short", "other", "long", "song"}) {
      // "other" gets the short tone. The comparison with a std::string compares the text; two char
      // pointers would compare addresses.
      bool isLong = id[0] == 'l' || id == std::string("song");
      SoundEmbeds::ME->registerFromSound("Room", id,
                                         make<Sound>(File(std::string(SOURCE_DIR "/tests/platform/sounds/") +
                                                          (isLong ? "long_tone.mp3" : "tone.mp3"))));
    }
  }

  /// Lets time pass in frames.
  void pass(double seconds) {
    // The limit is 0.01 and not 0, so that a rounding rest does not add a frame: pass(0.7) makes
    // 14 frames.
    for (; seconds > 0.01; seconds -= 0.05) {
      step(0.05);
      sounds.onEnterFrame();
    }
  }
  /// The current loudness. 1 is one sound at its full volume.
  double loudness() {
    auto& heard = SilentSpeaker::ME->heard;
    // The first frame lets a change of volume reach the speaker, and only the second is measured.
    // A call therefore uses up 0.1 seconds of the sound, which counts in the fade tests.
    pass(0.05);
    heard.clear();
    pass(0.05);
    double most = 0;
    for (float sample : heard) most = std::max(most, std::abs(double(sample)));
    // A peak of 0.475 counts as full volume, and the result is rounded to steps of 0.05. A peak of
    // 0.24 gives 0.505 and is reported as 0.5.
    return std::round(most / 0.475 * 20) / 20;
  }
  int sounding() const { return Speaker::ME->sounding(); }

  Sounds& sounds = *Sounds::ME;
  RecordedLog log;
};

TEST_F(SoundsTest, EachCategoryStartsOnceAFrame) {
  missingContent.allow(Missing::SOUND, {"absent"});
  struct Play {
    const char* id;
    const char* category;
    int sounding;
  };
  // Without a category each sound is limited on its own: the second "short" adds nothing, but
  // "other" does. Within "BALL" the two sounds share one start, so the later one is dropped and
  // the number stays at 3.
  for (const auto& [id, category, expected] : std::initializer_list<Play>{{"short", "", 1},
                                                                          {"short", "", 1},
                                                                          {"other", "", 2},
                                                                          {"short", "BALL", 3},
                                                                          {"other", "BALL", 3},
                                                                          {"absent", "", 3}}) {
    sounds.playFx(id, {}, 0, {}, category);
    EXPECT_EQ(sounding(), expected) << id << category;
  }
  EXPECT_EQ(log.lines, std::vector<std::string>{"/******** missing sound absent ********/"});
  // Ends the frame as far as the limit is concerned, so "short" may start again.
  sounds.onEnterFrame();
  sounds.playFx("short");
  EXPECT_EQ(sounding(), 4);
  EXPECT_THROW(sounds.playFx(""), MorveskError);
}

TEST_F(SoundsTest, AnEffectPlaysUntilItEnds) {
  EXPECT_FALSE(sounds.fxIsPlaying("short"));
  sounds.playFx("short");
  EXPECT_TRUE(sounds.fxIsPlaying("short"));
  pass(0.7);
  EXPECT_FALSE(sounds.fxIsPlaying("short")) << "it has ended";
  sounds.playFx("short", {}, Sounds::LOOP);
  pass(3);
  EXPECT_TRUE(sounds.fxIsPlaying("short"));
  Speaker::ME->stopAll();
  EXPECT_FALSE(sounds.fxIsPlaying("short")) << "the app went to the background";
  // The number limits how long the sound plays: the ten-second tone is still there after 0.9
  // seconds and gone after 1.1.
  sounds.playFxDelay("long", 1);
  pass(0.9);
  EXPECT_TRUE(sounds.fxIsPlaying("long"));
  pass(0.2);
  EXPECT_FALSE(sounds.fxIsPlaying("long"));
}

TEST_F(SoundsTest, ALoopIsSilentWhileEffectsAreOffAndGoesOnAfterwards) {
  sounds.registerProps({"other"}, Sounds::LOOP, Sounds::SOUND_TRANSFORM_VOLUME_20);
  sounds.playFx("long", {}, Sounds::LOOP, Sounds::SOUND_TRANSFORM_VOLUME_50);
  EXPECT_DOUBLE_EQ(loudness(), 0.5);
  sounds.fx(false);
  EXPECT_EQ(loudness(), 0);
  sounds.fx(true);
  EXPECT_DOUBLE_EQ(loudness(), 0.5);
  sounds.fx(false);
  // A loop stopped while effects are off must not come back. If it did, the loudness below would
  // be higher than the 0.2 of "other" alone.
  sounds.stopFx("long");
  sounds.playFx("other");
  EXPECT_EQ(loudness(), 0);
  sounds.fx(true);
  EXPECT_DOUBLE_EQ(loudness(), 0.2) << "it began while effects were off";
  sounds.stopFx("other");
  EXPECT_EQ(loudness(), 0);
}

TEST_F(SoundsTest, VolumesComeFromTheCallThePresetAndThePlayer) {
  sounds.registerProps({"long", "later"}, 0, Sounds::SOUND_TRANSFORM_VOLUME_20);
  sounds.playFx("long");
  EXPECT_DOUBLE_EQ(loudness(), 0.2);
  sounds.stopFx("long");
  // The volume given in the call replaces the preset of 0.2; the two are not multiplied.
  sounds.playFx("long", {}, 0, Sounds::SOUND_TRANSFORM_VOLUME_50);
  EXPECT_DOUBLE_EQ(loudness(), 0.5);
  sounds.stopFx("long");
  sounds.playerVolume(0.5);
  // The player's volume is multiplied in: 0.5 times 0.8 gives 0.4.
  sounds.playFx("long", {}, 0, Sounds::SOUND_TRANSFORM_VOLUME_80);
  EXPECT_DOUBLE_EQ(loudness(), 0.4);
  sounds.fx(false);
  // A single effect is dropped while effects are off, so the one sound counted is "long".
  sounds.playFx("short");
  EXPECT_EQ(sounding(), 1);
  // "later" has a preset but no sound registered under it. Two calls leave one line in the log.
  sounds.playFx("later");
  sounds.fx(true);
  sounds.playFx("later");
  EXPECT_EQ(log.lines, std::vector<std::string>{"/********** sound not set:later ********/"});
}

TEST_F(SoundsTest, MusicFadesAndTheNextTrackIsHeard) {
  missingContent.allow(Missing::SOUND, {"absent"});
  sounds.setMusicVolume(0.8);
  EXPECT_TRUE(sounds.playMusic("song", {}, Sounds::LOOP));
  EXPECT_DOUBLE_EQ(loudness(), 0.8);
  sounds.stopMusic(true);
  EXPECT_EQ(sounds.getCurrentMusicId(), "");
  // With the 0.1 seconds that loudness() takes, this is the middle of a fade of one second, so
  // about half of 0.8 is left.
  pass(0.4);
  EXPECT_NEAR(loudness(), 0.4, 0.11);
  sounds.playMusic("long", {}, Sounds::LOOP);
  EXPECT_DOUBLE_EQ(loudness(), 0.8);
  pass(2);
  EXPECT_DOUBLE_EQ(loudness(), 0.8) << "the end of the fade must not reach it";
  EXPECT_EQ(sounding(), 1);

  sounds.stopMusic(true);
  pass(1.2);
  EXPECT_EQ(sounding(), 0);
  sounds.playMusic("song");
  EXPECT_DOUBLE_EQ(sounds.getMusicVolume(), 0.8);
  // A track that cannot be found still ends the one before it.
  EXPECT_FALSE(sounds.playMusic("absent"));
  EXPECT_EQ(sounding(), 0);

  sounds.returnToMusic("song");
  EXPECT_EQ(sounds.getCurrentMusicId(), "song");
  sounds.returnToMusic("a track that has gone with its room");
  EXPECT_EQ(sounding(), 0);
}

TEST_F(SoundsTest, MusicFollowsItsVolume) {
  struct Listener : Object {
    int done = 0;
  } listener;
  sounds.playMusic("song", {}, Sounds::LOOP);
  sounds.setMusicVolume(0.2, 1, {&listener, [&] { ++listener.done; }});
  pass(0.5);
  // Halfway from 1 to 0.2 lies 0.6. The tolerance covers the frames that pass during the
  // measurement.
  EXPECT_NEAR(loudness(), 0.6, 0.11);
  pass(0.6);
  EXPECT_DOUBLE_EQ(loudness(), 0.2);
  EXPECT_EQ(listener.done, 1);
  sounds.playerVolume(0.5);
  EXPECT_DOUBLE_EQ(sounds.getMusicVolume(), 0.1);
  sounds.muteSounds();
  sounds.unmuteSounds();
  EXPECT_DOUBLE_EQ(loudness(), 0.1) << "it comes back as the player has set it";
}

TEST_F(SoundsTest, MusicIsSwitchedMutedAndResumed) {
  sounds.music(false);
  // While music is off the call still succeeds: the track is remembered and starts when music is
  // switched on.
  EXPECT_TRUE(sounds.playMusic("long"));
  EXPECT_EQ(sounding(), 0);
  sounds.music(true);
  pass(12);
  EXPECT_EQ(sounding(), 1) << "from now on it loops";
  sounds.music(false);
  sounds.stopMusic();
  sounds.music(true);
  EXPECT_EQ(sounding(), 0) << "the room has been left";
  sounds.playMusic("long", {}, Sounds::LOOP);
  sounds.muteSounds();
  sounds.music(true);
  sounds.playFx("short");
  // Muting outranks the music switch and new requests. The refused "song" does not replace "long",
  // which returns after unmuting.
  EXPECT_FALSE(sounds.playMusic("song"));
  EXPECT_EQ(sounding(), 0);
  sounds.unmuteSounds();
  EXPECT_EQ(sounds.getCurrentMusicId(), "long");
  EXPECT_EQ(sounding(), 1);

  // An introduction is followed by its loop, even if the app was in the background meanwhile.
  auto loop = sounds.getSound();
  sounds.playMusic("song");
  EXPECT_NE(sounds.getSound(), loop);
  // The id changes to "long" at once, although the introduction was the last track started. After
  // the speaker has been stopped, unmuting therefore starts the loop and not "song" again.
  sounds.addMusicExceptions("song", "long");
  EXPECT_EQ(sounds.getCurrentMusicId(), "long");
  Speaker::ME->stopAll();
  sounds.unmuteSounds();
  EXPECT_EQ(sounds.getSound(), loop);
  pass(12);
  EXPECT_EQ(sounding(), 1) << "it loops";

  // With true as the last argument, switching music off no longer silences the track.
  sounds.playMusic("long", {}, 0, {}, true);
  sounds.music(false);
  EXPECT_EQ(sounding(), 1) << "the game looks after its music itself";
}

TEST_F(SoundsTest, APackTakesItsSoundsAlong) {
  missingContent.allow(Missing::SOUND, {"short"});
  sounds.playMusic("song");
  SoundEmbeds::ME->dispose("Room");
  sounds.playFx("short");
  EXPECT_TRUE(log.contains("missing sound short"));
  // The track began before its pack went. It must still be possible to stop it although its name
  // is no longer registered.
  sounds.stopMusic();
  EXPECT_EQ(sounding(), 0);
}

TEST_F(SoundsTest, ASharedBeanNeverOverlapsItself) {
  UniqueSoundBean first, second;
  EXPECT_THROW(first.play(), MorveskError);
  first.linkSound("short", 0.2);
  second.linkSound("short");
  first.play();
  pass(0.1);
  second.play();
  pass(0.2);
  // Two beans linked to the same id share one sound. Three requests within 0.3 seconds lead to a
  // single sound, which is over 0.6 seconds later.
  second.play();
  EXPECT_EQ(sounding(), 1);
  pass(0.6);
  EXPECT_EQ(sounding(), 0);
  second.play();
  pass(0.3);
  EXPECT_EQ(sounding(), 1) << "after its end it may sound again";

  first.stop();
  first.play();
  // The bean was linked with a delay of 0.2 seconds, so nothing has begun yet. Without the stop,
  // the tone would run from 0.2 to 0.7 seconds and still be heard at the check after 0.5.
  first.stop();
  pass(0.5);
  EXPECT_EQ(sounding(), 0) << "stopped before it began";
}

}  // namespace
}  // namespace view
