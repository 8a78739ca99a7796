/*
 * Runs the app's main loop by hand, one `step` per frame, and checks what its listeners, stages
 * and layers see. Listeners write words or counts into the fixture, and the tests compare these
 * after a known number of steps or an amount of clock time. The later tests use a display with a
 * stage to check scaling, the time given to animations, and clips made of frames. Much of it
 * depends on the order of events and on exact moments, so an added `step` can change a result.
 */
#include "platform/app/app.h"

#include "host/server.h"
#include "platform/net/http.h"
#include "platform/scene/leaves.h"
#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"
#include "support/display.h"

namespace platform {
namespace {

TEST(ScreenTest, ReadsItsCommandLineForm) {
  Screen phone = Screen::parse("1080x1920@480");
  EXPECT_EQ(phone.width, 1080);
  EXPECT_EQ(phone.height, 1920);
  EXPECT_EQ(phone.dpi, 480);
  // Without "@" the density falls back to 132.
  EXPECT_EQ(Screen::parse("320x480").dpi, 132);
  // Among the refused forms are missing, zero and negative sizes, an "@" without a number, text
  // before or after the numbers, an infinite density and a width that is too large.
  for (auto* wrong : {"", "x", "320", "320x", "0x480", "-5x480", "320x480@", "320x480@160x", "320x480@inf",
                      "99999x480", "a320x480"}) {
    EXPECT_THROW(Screen::parse(wrong), Error) << wrong;
  }
}

struct AppTest : Phone {
  struct Diary : Object {
    std::string text;
    // The callback keeps its own copy of the word but refers to this diary, which must therefore
    // outlive it.
    Callback<> note(const std::string& what) {
      return {this, [this, what] { text += what + " "; }};
    }
  } diary;
};

TEST_F(AppTest, TellsOfItsLifeInOrder) {
  App& app = *App::ME;
  app.activate.listen(diary.note("activate"));
  app.invoke.listen({&diary, diary.note("invoke")});
  app.enterFrame.listen(diary.note("frame"));
  app.deactivate.listen(diary.note("deactivate"));
  // Posted last but written first: waiting answers are handled before the app reports that it is
  // active. Activation and invocation belong to the first step only, so the second adds just
  // "frame".
  Loop::ME->post(diary.note("answer"));
  step();
  step();
  EXPECT_EQ(diary.text, "answer activate invoke frame frame ");
  diary.text.clear();
  // Ending takes two stages: `exit` puts the app out of its waking state at once, while
  // "deactivate" follows in the next turn.
  app.exit();
  EXPECT_FALSE(app.awake());
  step();
  EXPECT_EQ(diary.text, "deactivate ") << "no frames while it ends";
  EXPECT_EQ(app.run(), 0);
}

TEST_F(AppTest, BeginsNothingWhenItEndsBefore) {
  App::ME->activate.listen(diary.note("activate"));
  App::ME->invoke.listen({&diary, diary.note("invoke")});
  App::ME->exit();
  App::ME->turn();
  EXPECT_EQ(diary.text, "");
}

TEST_F(AppTest, WaitsForOpenRequestsWhenItEnds) {
  int asked = 0;
  App::ME->busy.listen({&diary, [&](bool& open) {
                          // The listener answers through its reference parameter. It reports open
                          // requests at the first and second question and none at the third, which
                          // lets `run` return.
                          open = ++asked < 3;
                          clock().pass(0.1);
                        }});
  App::ME->exit();
  App::ME->run();
  EXPECT_EQ(asked, 3);
}

TEST_F(AppTest, QuestionsInARowDoNotWaitForFrames) {
  host::Server server;
  server.page("/", [](const auto&) { return host::Server::Page{"answer"}; });
  int answers = 0, frames = 0;
  Callback<const HttpAnswer&> ask;
  // The callback passes itself to the next request, so it is declared first and captured by
  // reference. One request from outside and nine from here give ten answers; the tenth ends the
  // app.
  ask = {&diary, [&] {
           if (++answers == 10) return App::ME->exit();
           Http::ME->get(server.address(), ask);
         }};
  Http::ME->get(server.address(), ask);
  App::ME->enterFrame.listen({&diary, [&] { ++frames; }});
  App::ME->run();  // the clock stands still, so all requests end before the next frame is due
  EXPECT_EQ(answers, 10);
  EXPECT_EQ(frames, 1);
  Http::ME.reset();
}

TEST_F(AppTest, TheBackKeyEndsUnlessSomebodyCancels) {
  step();
  int heard = 0;
  bool cancel = true;
  App::ME->keyDown.listen({&diary, [&](KeyEvent& event) {
                             heard = event.keyCode;
                             event.prevented = cancel;
                           }});
  key(App::BACK);
  EXPECT_EQ(heard, 16777238);
  EXPECT_TRUE(App::ME->awake());
  cancel = false;
  // The presses follow each other at 0.3 seconds, and the last comes 0.9 seconds after the
  // cancelled one. It is still ignored, so the pause counts from the previous press and not from
  // the first. A gap of 0.4 is enough.
  for (int quick = 0; quick < 3; ++quick) {
    step(0.3);
    key(App::BACK);
    EXPECT_TRUE(App::ME->awake()) << "quick presses are one";
  }
  step(0.4);
  key(App::BACK);
  EXPECT_FALSE(App::ME->awake());
}

TEST_F(AppTest, QuickPressesOfAKeyAreForAMomentOnlyForWhatHasUsedTheFirst) {
  Object menu, button;
  bool closed = false, played = false;
  // The first press is offered to the menu and closes it. Later ones are offered to the button,
  // and `played` records whether it got one.
  App::ME->keyDown.listen(
      {&diary, [&](KeyEvent& event) { (closed ? played : closed) = event.take(closed ? button : menu); }});
  key(32);
  EXPECT_TRUE(closed);
  for (int taps = 5; taps > 0; --taps) step(0.1), key(32);
  EXPECT_FALSE(played);
  // The gaps are still 0.1 seconds, but now a press must get through. Here the time runs from the
  // press that was used: refused up to 0.5 seconds, allowed by 1.0 at the latest.
  for (int taps = 5; taps > 0 && !played; --taps) step(0.1), key(32);
  EXPECT_TRUE(played) << "though he has not paused";
}

TEST_F(AppTest, KeysReachStagesUnlessSomebodyWrites) {
  App::ME->overlay().keys.listen(
      {&diary, [&](KeyEvent& event) { diary.text += std::to_string(event.keyCode); }});
  key(13);
  App::ME->textInput(true);
  key(13);
  App::ME->textInput(false);
  EXPECT_EQ(diary.text, "1313");
}

TEST_F(AppTest, AKeyWithAltControlOrSuperIsNotForTheGame) {
  App::ME->overlay().keys.listen({&diary, [&](KeyEvent& event) {
                                    if (event.keyCode == 13) diary.text += event.down ? "+" : "-";
                                  }});
  for (int modifier : {17, 18, 91}) {
    App::ME->key(modifier, true);
    App::ME->key(13, true);
    App::ME->key(modifier, false);
    EXPECT_EQ(diary.text, "") << modifier;
    // The press was withheld because of the modifier, so its release must be withheld too, even
    // though the modifier is up by now. Otherwise the text below would begin with a "-".
    App::ME->key(13, false);
    App::ME->key(13, true);
    App::ME->key(modifier, true);
    App::ME->key(13, false);
    App::ME->key(modifier, false);
    // `exchange` also empties the text, so that the next modifier starts afresh.
    EXPECT_EQ(std::exchange(diary.text, ""), "+-") << "what went down without it also goes up";
  }
}

TEST_F(AppTest, ShowsTheOverlayWithoutALayer) {
  App::ME->overlay(OverlayLevel::SPLASH).addChild(std::make_shared<Quad>(100, 100, 0xFF8000));
  step();
  EXPECT_COLOR(0xFF8000, pixel(50, 50));
}

/// A phone of 320 by 480 pixels, on which a stage of 768 by 1152 units must fit.
struct SmallPhoneTest : Display {
  SmallPhoneTest() : Display({320, 480, 160}) {}
};

TEST_F(SmallPhoneTest, StretchesTheStage) {
  stage().stageWidth(768);
  stage().stageHeight(1152);
  // Both directions give the same scale, since 320 / 768 and 480 / 1152 are each about 0.417.
  EXPECT_NEAR(layer().contentScaleFactor(), 320 / 768.0, 1e-9);
  auto quad = add(std::make_shared<Quad>(384, 576, 0xFF0000));
  step();
  // Points are given in stage units. The quad ends at 384, which is pixel 160 on the phone: 380
  // falls on about 158 and 390 on about 162, so they lie on either side of its edge.
  EXPECT_COLOR(0xFF0000, pixel(380, 570));
  EXPECT_COLOR(0x000000, pixel(390, 570));
  EXPECT_EQ(stage().hitTest({380, 570}), quad.get());
  Point touched;
  quad->touched().listen({quad.get(), [&](TouchEvent& event) { touched = event.touch.global; }});
  tap(380, 570);
  EXPECT_NEAR(touched.x, 380, 1e-9);
  EXPECT_NEAR(touched.y, 570, 1e-9);
}

struct LayerTest : Display {};

TEST_F(LayerTest, MovesByRealTimeWhileStarted) {
  struct Counter : Object, Animatable {
    void advanceTime(double seconds) override { passed += seconds; }
    Object* asObject() override { return this; }
    double passed = 0;
  } counter;
  juggler().add(counter);
  step(0.5);
  EXPECT_NEAR(counter.passed, 0.5, 1e-6);
  // The second spent in this state is not handed on after `start`. The next step adds just its own
  // sixtieth of a second.
  layer().stop(true);
  step(1);
  layer().start();
  step();
  EXPECT_NEAR(counter.passed, 0.5 + 1 / 60.0, 1e-6) << "time asleep does not count";
  // A jump of an hour is dropped whole: the step after it adds nothing to the counter.
  clock().pass(3600);
  step();
  EXPECT_NEAR(counter.passed, 0.5 + 1 / 60.0, 1e-6) << "nor does the sleep of the computer";
  unsigned frame = layer().frameID();
  step();
  EXPECT_EQ(layer().frameID(), frame + 1);
  EXPECT_GT(layer().lastFrameDuration(), 0);
}

struct FrameClipTest : LayerTest {
  // The size doubles as a label, so the clip's width tells which frame is showing.
  static Ref<Texture> frame(int size) {
    return Texture::fromBitmap(std::to_string(size), std::make_shared<Bitmap>(size, size));
  }
  Ref<FrameClip> clip = std::make_shared<FrameClip>(std::vector{frame(1), frame(2), frame(3)}, 10);
  int passes = 0;
  void SetUp() override {
    clip->completed().listen({clip.get(), [this] { ++passes; }});
  }
};

TEST_F(FrameClipTest, LoopsAndKeepsTheRest) {
  clip->advanceTime(0.1);
  EXPECT_EQ(clip->currentFrame(), 1);
  EXPECT_EQ(clip->width(), 2);
  clip->advanceTime(0.25);
  EXPECT_EQ(clip->currentFrame(), 0);
  EXPECT_EQ(passes, 1);
  // The clip has now run 1.0 second at 0.3 per pass. That is three passes and a rest of 0.1, which
  // lands on frame 1.
  clip->advanceTime(0.65);
  EXPECT_EQ(clip->currentFrame(), 1);
  EXPECT_EQ(passes, 3);
  clip->fps(20);
  EXPECT_NEAR(clip->totalTime(), 0.15, 1e-9);
  // `stop` also goes back to the first frame, and time has no effect until `play`.
  clip->stop();
  EXPECT_EQ(clip->currentFrame(), 0);
  clip->advanceTime(1);
  EXPECT_EQ(clip->currentFrame(), 0);

  passes = 0;
  clip->fps(2000);
  clip->play();
  // At 2000 frames per second a pass takes 0.0015 seconds, so 75 seconds are 50,000 passes. The
  // extra 0.0005 is one frame, which keeps rounding errors away from the edge of a pass.
  clip->advanceTime(75.0005);  // a very long frame
  EXPECT_EQ(passes, 50'000);
}

TEST_F(FrameClipTest, EndsOnItsLastFrameWithoutLoop) {
  clip->loop(false);
  // The last frame now lasts a second, so the whole takes 1.2. At 1.1 it is not yet over, and time
  // beyond the end reports completion just once.
  clip->setFrameDuration(2, 1);
  clip->advanceTime(1.1);
  EXPECT_EQ(passes, 0);
  clip->advanceTime(5);
  clip->advanceTime(5);
  EXPECT_EQ(passes, 1);
  EXPECT_EQ(clip->currentFrame(), 2);
  EXPECT_TRUE(clip->isComplete());
}

TEST_F(FrameClipTest, TakesFramesAnywhere) {
  // The clip stands at frame 0, so the new frame shows at once with width 9. Its 0.5 seconds and
  // the old 0.3 make the total of 0.8.
  clip->addFrameAt(0, frame(9), 0.5);
  EXPECT_EQ(clip->numFrames(), 4);
  EXPECT_EQ(clip->width(), 9);
  clip->currentFrame(3);
  EXPECT_THROW(clip->currentFrame(4), Error);
  EXPECT_NEAR(clip->totalTime(), 0.8, 1e-9);
}

}  // namespace
}  // namespace platform
