/*
 * Plays tweens, timed scenes, frame clips, stepped movies and packed movies in simulated time, and
 * checks positions, pixels and the order of callbacks. The fixture offers a screen, a ball and
 * three coin pictures, and its callbacks write letters into one string, so a single comparison
 * shows what ran, how often and in which order. The packed movies are built byte by byte in
 * memory, then read, played, printed or damaged. Many expected values follow from the frame rate
 * and the exact time stepped.
 */
#include "platform/files/file.h"
#include "support/fuzz.h"
#include "support/recorded_log.h"
#include "support/screens.h"
#include "view/animation/frame_clip.h"
#include "view/animation/movie_component.h"
#include "view/animation/packed_movie.h"
#include "view/animation/storyboard.h"
#include "view/animation/tween.h"

namespace view {
namespace {

struct AnimationTest : OnScreen {
  AnimationTest() {
    // The shift gives each picture its own colour: coin0 is red, coin1 green and coin2 blue.
    for (int i = 0; i < 3; ++i) paint("coin" + std::to_string(i), 10, 10, 0xFF0000u >> (8 * i));
    screen = show<Component>();
    ball = screen->addQuad(10, 10, 0xFFFFFF);
  }
  /// A callback that adds the given text to `order`.
  template <class C = Callback<>>
  C note(const char* what) {
    // The lambda keeps the pointer, not a copy of the text, so pass string literals or something
    // else that outlives the callback.
    return C(&owner, [this, what] { order += what; });
  }

  Object owner;
  Ref<Component> screen;
  Ref<Quad> ball;
  std::string order;
};

TEST_F(AnimationTest, NextFrameCallsRunAfterEverythingHasMoved) {
  auto& all = *MorveskJuggler::ME;
  all.dispatchNextFrame(note("1"));
  all.dispatchNextFrame({&owner, [&] {
                           order += "2";
                           all.dispatchNextFrame(note("3"));
                         }});
  all.delayCall({&owner,
                 [&] {
                   order += "0";
                   all.dispatchNextFrame(note("4"));
                 }},
                0.001);
  step();
  // The delayed call runs while time advances, so "0" comes first and "4" joins the queue behind 1
  // and 2. "3" is queued while the queue is being worked off, yet it still runs within the same
  // step.
  EXPECT_EQ(order, "01243");
}

TEST_F(AnimationTest, ChainsPlayOneAfterAnother) {
  auto chain = MTween->timeline({MTween->to(ball, 0.1, {{X, 10}}), MTween->callback(note("a"), 0.1),
                                 MTween->setVisibility(ball, false), MTween->callback(note("b"))});
  step(0.5);
  EXPECT_EQ(ball->x(), 0) << "nothing starts by itself";
  chain->play();
  // The move is over after 0.1 s, but the callback waits another 0.1 s of its own, so at 0.15 s
  // nothing is noted yet.
  step(0.15);
  EXPECT_EQ(ball->x(), 10);
  EXPECT_EQ(order, "");
  step(0.3);
  EXPECT_EQ(order, "ab");
  EXPECT_FALSE(ball->visible());

  auto second = MTween->to(ball, 0.1, {{X, 20}, {ON_COMPLETE, note<Handler>("c")}});
  auto loop = MTween->timeline({MTween->to(ball, 0.1, {{X, 0}}), second});
  // Makes a ring: the chain contains second, and second leads back to the chain. Stopping it must
  // end both the movement and the note "c".
  second->nextTween = loop->play();
  step(0.02);
  loop->stop();
  step(1);
  EXPECT_EQ(order, "ab");
  // Opens the ring again, so that second no longer refers to the chain that contains it.
  second->nextTween = nullptr;
}

TEST_F(AnimationTest, GoesThereAndBack) {
  ball->y(5);
  MTween->reverse(ball, 0.2, {{Y, 45}, {ON_COMPLETE, note<Handler>("x")}});
  step(0.2);
  EXPECT_NEAR(ball->y(), 45, 4);
  // The way there takes 0.2 s and the way back as long again. ON_COMPLETE belongs to the end of
  // the return, not to the turning point.
  EXPECT_EQ(order, "");
  step(0.3);
  EXPECT_EQ(ball->y(), 5);
  EXPECT_EQ(order, "x");
}

TEST_F(AnimationTest, ComesFromWhereItIsPut) {
  ball->x(100);
  MTween->from(ball, 0.2, {{X, 0}}, "linear", true);
  // The start value applies at once, before any frame, so the ball is not seen at 100 first.
  EXPECT_EQ(ball->x(), 0);
  step(0.3);
  EXPECT_EQ(ball->x(), 100);
}

/// Plays the same scene with short and with long frames. Its steps must always happen in the same order.
class SceneSpeedTest : public AnimationTest, public testing::WithParamInterface<double> {};

TEST_P(SceneSpeedTest, StepsHappenInTheirOrderAtAnySpeed) {
  std::string seen;
  auto look = [&](const char* what) {
    // what is captured by value because it is a parameter of look and is gone when the callback
    // runs. Rounding keeps small errors of the tweens out of the text.
    return Callback<>(&owner, [&, what] { seen += what + std::to_string(std::lround(ball->x())) + " "; });
  };
  // The list is not sorted by time: "late" stands first but runs last, at 0.5 s. "half" runs
  // twice, at 0.1 s and 0.3 s, where the ball is halfway to 20 and halfway back to 0. At 0.45 s
  // the ball is put at 7, which "late" then sees.
  screen->playSteps({{0.5, look("late")},
                     {0.0, 0.2, ball, {{X, 20}}},
                     {0.2, 0.4, ball, {{X, 0}}},
                     {0.2, look("turn")},
                     {0.1, look("half"), 2, 0.2},
                     {0.45, ball, {{X, 7}}}});
  // The bound is a little above zero because repeated subtraction of 0.01 or 0.05 does not end
  // exactly at 0. With 0.6, one single frame must cover the whole scene.
  for (double left = 0.6; left > 1e-6; left -= GetParam()) MorveskJuggler::ME->advanceTime(GetParam());
  EXPECT_EQ(seen, "half10 turn20 half10 late7 ");
  EXPECT_FALSE(screen->playingSteps());
}
INSTANTIATE_TEST_SUITE_P(, SceneSpeedTest, testing::Values(0.01, 0.05, 0.6));

TEST_F(AnimationTest, AStoppedSceneDoesNothingMore) {
  screen->playSteps({{0.1, {screen.get(), [&] { screen->stopSteps(); }}},
                     {0.1, note("a")},
                     {0.0, 1, ball, {{X, 100}, {REPEAT_COUNT, 0}}}});
  step(0.5);
  // The stop comes at 0.1 s of a move of 100 in 1 s, so the ball rests at 10, wherever the frame
  // ended. The note for the same moment stands later in the list and must not run.
  EXPECT_NEAR(ball->x(), 10, 0.01);
  EXPECT_EQ(order, "");
}

struct ClipTest : AnimationTest {
  ClipTest() { clip = screen->addMovie("coin", {{FPS, 30}}); }
  Ref<MorveskFrameClip> clip;
};

TEST_F(ClipTest, PlaysItsPassesAndHides) {
  EXPECT_FALSE(clip->visible());
  screen->playAnima(clip, 2, note<Callback<Object*>>("E"), 0, note<Callback<Object*>>("p"));
  EXPECT_COLOR(0xFF0000, pixel(5, 5));
  step(0.19);
  // Three pictures at 30 a second make a pass of 0.1 s. Both passes are reported before 0.2 s have
  // gone by, while "E" waits until the second is really over.
  EXPECT_EQ(order, "pp");
  EXPECT_TRUE(clip->visible());
  step(0.05);
  EXPECT_EQ(order, "ppE");
  EXPECT_FALSE(clip->visible());
  // An index of -1 means that the juggler no longer holds the clip.
  EXPECT_EQ(clip->jugglerIndex(), -1);
}

TEST_F(ClipTest, ADelayedStartCanBeCancelled) {
  auto start = [this] { screen->playAnima(clip, -1, {}, 100); };
  start();
  screen->stop(clip);
  step(0.2);
  EXPECT_FALSE(clip->visible()) << "stopped before it began";
  start();
  step(0.2);
  EXPECT_TRUE(clip->visible());
  screen->stop(clip);
  start();
  // Moved to the root, the clip itself outlives the screen. Only the pending start is lost when
  // the screen is disposed.
  root().addChild(clip);
  screen->dispose();
  step(0.2);
  EXPECT_FALSE(clip->visible()) << "the screen for which it was to play is gone";
}

TEST_F(ClipTest, ShowsItselfFrameByFrame) {
  clip->addEmptyFrames(2);
  clip->moveToLastFrame();
  // Three coins and two empty frames make five, counted from 0. The next frame after the last is
  // the first again.
  EXPECT_EQ(clip->currentFrame(), 4);
  clip->nextFrame();
  EXPECT_EQ(clip->currentFrame(), 0);
  EXPECT_TRUE(clip->visible());
  auto blinker = MorveskFrameClip::createBlinker("coin1", 3);
  EXPECT_EQ(blinker->numFrames(), 6);
}

TEST_F(ClipTest, BringsItsSound) {
  auto& sounds = *Sounds::ME;
  sounds.registerFromSound("ring", make<Sound>(File(SOURCE_DIR "/tests/platform/sounds/long_tone.mp3")));
  clip->set(SOUND_BEAN, "ring");
  // Plays and stops the clip, and returns whether its sound is still heard afterwards. The first
  // call expects that it is, the second, after the bean was changed, that it is not.
  auto soundsBehindIt = [&] {
    screen->play(clip);
    step();
    EXPECT_TRUE(sounds.fxIsPlaying("ring"));
    screen->stop(clip);
    sounds.onEnterFrame();
    return sounds.fxIsPlaying("ring");
  };
  EXPECT_TRUE(soundsBehindIt());
  clip->getSoundBean(false, true);
  EXPECT_FALSE(soundsBehindIt()) << "it ends with the clip";
}

/// An animation of ten frames, made for tests. It can be played again.
struct Celebration : TouchableMovieComponent {
  Celebration() : TouchableMovieComponent(20) {}
  void draww() override { addQuad(100, 100, 0xFFFFFF); }
  // Returns true on every tenth step, which ends a pass. The count is not set back, so a later
  // pass goes on from where the steps stood.
  bool walk() override { return ++steps % 10 == 0; }
  int steps = 0;
};

TEST_F(AnimationTest, AReplayedCelebrationTellsEachEndOnce) {
  auto party = screen->addComp<Celebration>();
  party->enable();
  party->PRESS.listen(note<Handler>("!"));
  screen->playAnima(party, 1, note<Callback<Object*>>("1"));
  step(0.2);
  screen->playAnima(party, 1, note<Callback<Object*>>("2"));
  // Starting again ends the running play at once, so its callback comes before any further frame.
  EXPECT_EQ(order, "1") << "the first one ended here";
  tap(50, 50);
  EXPECT_EQ(order, "1!");
  step(1);
  EXPECT_EQ(order, "1!2");
  EXPECT_FALSE(party->visible());
}

TEST_F(AnimationTest, StepsNeedMoreThanTheirLength) {
  auto party = screen->addComp<Celebration>();
  screen->play(party);
  // One step lasts 1/20 = 0.05 s, and exactly that much is not enough. With 0.01 more the first
  // step happens, and of the 0.21 s then at hand four more are taken, which makes 5.
  party->advanceTime(0.05);
  EXPECT_EQ(party->steps, 0);
  party->advanceTime(0.01);
  EXPECT_EQ(party->steps, 1);
  party->advanceTime(0.2);
  EXPECT_EQ(party->steps, 5);
}

TEST_F(AnimationTest, ACelebrationThatClosesItselfStepsNoFurther) {
  struct Fuse : Celebration {
    bool walk() override {
      dispose();
      return Celebration::walk();
    }
  };
  auto fuse = screen->addComp<Fuse>();
  screen->play(fuse);
  fuse->advanceTime(0.3);  // a slow frame
  // The frame has time for several steps, but after the first one has disposed the movie the
  // catching up must stop.
  EXPECT_EQ(fuse->steps, 1);
}

// --- packed movies

struct MovieFile {
  std::string bytes;
  MovieFile& u32(std::uint32_t n) {
    // Highest byte first: 1 becomes 0, 0, 0, 1.
    for (int shift : {24, 16, 8, 0}) bytes += static_cast<char>(n >> shift);
    return *this;
  }
  MovieFile& number(double n) {
    auto bits = std::bit_cast<std::uint64_t>(n);
    return u32(static_cast<std::uint32_t>(bits >> 32)).u32(static_cast<std::uint32_t>(bits));
  }
  MovieFile& name(std::string_view text) {
    // The length takes two bytes, and the upper one is fixed at 0, so a name may have at most 255
    // bytes.
    bytes += std::string(1, 0) + static_cast<char>(text.size());
    bytes += text;
    return *this;
  }
};

/// A movie of two coins that move to the right with each frame. In the last frame, one of them is missing.
std::string movie(int frames) {
  MovieFile data, table, head;
  for (int i = 0; i < frames; ++i) {
    auto start = static_cast<std::uint32_t>(data.bytes.size());
    for (int coin = 0; coin < 2; ++coin) {
      // A record is 67 bytes: 7 for the name, 7 numbers of 8 bytes (alpha, a, b, c, d, tx, ty) and
      // 4 for the index. An alpha of 0 is how the coin goes missing in the last frame.
      data.name("coin0").number(coin == 0 && i == frames - 1 ? 0 : 1);
      data.number(1).number(0).number(0).number(1).number(20 * i).number(40 * coin).u32(
          static_cast<std::uint32_t>(coin));
    }
    // An entry holds the start and end of the frame's records, counted from the beginning of the
    // data, and the number of objects.
    table.u32(start).u32(static_cast<std::uint32_t>(data.bytes.size())).u32(2);
  }
  head.u32(1).name("coin0").u32(2);
  // The size is taken before this field and the frame count are added, so it leaves out those 8
  // bytes. For two frames it is 15 + 24 = 39, and printHeader shows 47.
  head.u32(static_cast<std::uint32_t>(head.bytes.size() + table.bytes.size()))
      .u32(static_cast<std::uint32_t>(frames));
  return head.bytes + table.bytes + data.bytes;
}

TEST_F(AnimationTest, PlaysAPackedMovie) {
  auto file = PackedMovie::read(bytesOf(movie(31)));
  auto player = screen->addComp(make<MorveskMovieBytes>(
      file, MovieSetup{.scale = 0.5, .offset = {100, 100}, .fps = 30, .id = "bonus", .onEnd = note("E")}));
  EXPECT_COLOR(0xFF0000, pixel(105, 105));
  EXPECT_COLOR(0xFF0000, pixel(105, 125));
  player->repeatCount(1);
  player->play();
  step(0.5);
  // Frames count from 1 here: 15 frames pass in 0.5 s, which leads to 16. There tx is 300, so the
  // coin stands at 100 + 300 * 0.5 = 250.
  EXPECT_EQ(player->currentFrame(), 16);
  EXPECT_COLOR(0xFF0000, pixel(255, 125));
  EXPECT_EQ(order, "");
  step(0.52);
  EXPECT_EQ(player->currentFrame(), 31);
  // After 1.02 s the last frame has been reached but not shown for its full time, so the end is
  // told on arrival.
  EXPECT_EQ(order, "E");
  EXPECT_COLOR(0x000000, pixel(405, 105));
  EXPECT_COLOR(0xFF0000, pixel(405, 125));
  EXPECT_THROW(player->gotoFrame(32), Error);
  EXPECT_THROW(player->gotoFrame(0), Error);
}

TEST_F(AnimationTest, APackedMovieAndTheTweensOfItsPlayerLeaveEachOtherAlone) {
  auto player =
      screen->addComp(make<MorveskMovieBytes>(PackedMovie::read(bytesOf(movie(31))), MovieSetup{.fps = 30}));
  player->play();
  screen->killTweens();
  step(0.5);
  EXPECT_EQ(player->currentFrame(), 16);
  view::juggler->tween(player, 0.2, {{X, 100}});
  player->stop();
  step(0.3);
  EXPECT_EQ(player->x(), 100);
  // Stopping the movie holds its frame but lets the tween of the player run on to 100.
  EXPECT_EQ(player->currentFrame(), 16);
}

TEST_F(AnimationTest, APackedMovieTellsWhatItHolds) {
  auto player = screen->addComp(make<MorveskMovieBytes>(PackedMovie::read(bytesOf(movie(2)))));
  Utils::activateRemoteLog();
  std::string told;
  Utils::REMOTE_LOG().listen({&owner, [&](const std::string& line) { told += line + "|"; }});
  player->printHeader();
  // exchange also empties told, so that the next comparison sees only the lines of printObjects.
  EXPECT_EQ(std::exchange(told, ""),
            "numTextures 1|txtName:coin0 #:2|headerSize:47|totalFrames:2|"
            "frame:1, props range:0-134, numObjects:2|frame:2, props range:134-268, numObjects:2|");
  player->printObjects(2);
  EXPECT_EQ(told,
            "\nframe 2|name coin0 alpha 0 a 1 b 0 c 0 d 1 tx 20 ty 0 index 0|"
            "name coin0 alpha 1 a 1 b 0 c 0 d 1 tx 20 ty 40 index 1|");
}

TEST_F(AnimationTest, APackedMovieChangesItsPaceAndTheOrderOfItsPictures) {
  auto file = PackedMovie::read(bytesOf(movie(31)));
  for (bool checkIndex : {false, true}) {
    auto player =
        screen->addComp(make<MorveskMovieBytes>(file, MovieSetup{.fps = 30, .checkIndex = checkIndex}));
    auto height = [&](int child) { return player->getChildAt(child)->transformationMatrix().ty; };
    EXPECT_EQ(height(0) < height(1), checkIndex) << "as the file says, or as they were made";
    player->play();
    step(0.5);
    player->fps(15);
    step(0.6);
    // A whole pass takes about 2 s at 15 frames a second, and the 15 frames that are left are
    // spread over it. In 0.6 s that gives 4 or 5 frames after 16, not the 9 of a plain change of
    // pace.
    EXPECT_NEAR(player->currentFrame(), 20, 1) << "the rest takes the time of a whole pass";
  }
}

TEST_F(AnimationTest, FramesOfAMovieMayShareWhatTheyShow) {
  std::string file = movie(3);
  // The table begins after the 15 bytes about the pictures and the 8 bytes for size and frame
  // count.
  constexpr std::size_t table = 23, entry = 12, frame = 2 * 67;
  for (std::size_t i : {1, 2}) file.replace(table + i * entry, entry, file, table, entry);
  // All three frames now use the data of the first one. The file must also be valid without the data of the
  // other two, so remove it.
  file.resize(table + 3 * entry + frame);
  auto shared = PackedMovie::read(bytesOf(file));
  ASSERT_EQ(shared->frames.size(), 3u);
  EXPECT_EQ(shared->frames[2].records.size(), 2u);
}

TEST_F(AnimationTest, ADamagedMovieHasNoFrames) {
  RecordedLog log;
  std::string good = movie(3);
  std::string noImages = good;
  noImages[14] = 0;  // the file now says that its first picture is used 0 times, which is invalid
  // The files are cut within the last record, cut within the head, wrong in a count, and empty.
  // Each must log one error and still give a movie that can be played.
  for (const auto& bad : {good.substr(0, good.size() - 9), good.substr(0, 20), noImages, std::string()}) {
    auto file = PackedMovie::read(bytesOf(bad), "lamps");
    EXPECT_TRUE(file->frames.empty());
    screen->addComp(make<MorveskMovieBytes>(file))->play();
  }
  EXPECT_EQ(log.errors.size(), 4u);
  EXPECT_NE(log.errors[0].find("lamps"), std::string::npos);
  // This comes after the checks of the log, because the altered inputs may add errors of their
  // own.
  Fuzz({std::string_view(good)}).run([](Fuzz::Input input) { PackedMovie::read(input); });
}

}  // namespace
}  // namespace view
