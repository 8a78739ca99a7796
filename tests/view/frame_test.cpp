/*
 * Checks what surrounds the single component: starting, sleeping and waking the game, the frame
 * rate, buttons that bump, lists that coast, texts and the tools for developers. The startup tests
 * turn the loop until gpuView exists and then move time on with step; the other groups begin with
 * a component that is already shown. Singletons such as PlayerInfo and MorveskContext are shared
 * state that tests change directly. Tests that hand local services to MorveskContext take them
 * back at their end.
 */
#include "domain/player/player_info.h"
#include "host/server.h"
#include "platform/app/app.h"
#include "platform/data/json.h"
#include "platform/net/http.h"
#include "platform/text/fonts.h"
#include "qorbin/time/throttling_state.h"
#include "qorbin/time/utimer.h"
#include "support/files.h"
#include "support/model.h"
#include "support/screens.h"
#include "support/turning.h"
#include "view/animation/attention.h"
#include "view/flattened_component.h"
#include "view/frame/fps_counter.h"
#include "view/frame/startup.h"
#include "view/gesture_handler.h"
#include "view/gpu_view_utils.h"
#include "view/text/dynamic_text.h"
#include "view/text/input_text.h"

namespace view {
namespace {

// --- from nothing to the first picture

struct Game : Startup {
  // Each hook adds its letter, so the string "icd" proves both the order and that no hook ran
  // twice.
  void initiate() override { order += "i"; }
  Rectangle getViewPortRectangle() const override { return {0, 0, 768, 1024}; }
  void callbackGpuContextCreate() override {
    order += "c";
    sprite->draw(make<Component>());
    Startup::callbackGpuContextCreate();
  }
  void gpuViewCallbackComplete() override { order += "d"; }
  using Startup::gpuView;
  using Startup::sleep;
  using Startup::sprite;
  using Startup::wakeup;
  std::string order;
};

struct StartupTest : Phone {
  ~StartupTest() override { UTimer::timerFactory = factory; }
  // Taken before the game member exists and put back by the destructor, because timerFactory is
  // static and would carry a change into the next test.
  Ref<TimerPlugin> (*factory)() = UTimer::timerFactory;
  RecordedLog log;
  Game game;
  Object owner;
};

TEST_F(StartupTest, BuildsTheGameOnceThereIsAPicture) {
  bool woken = false;
  ActivationController::ME->offer({&owner, [&] { woken = true; }});
  UTimer early("early"), late("late");
  game.start();
  game.start();
  EXPECT_EQ(log.errors.size(), 1u);
  while (!game.gpuView) Loop::ME->turn();
  // Waking comes too early here: there is a view, but the game is not built yet, so whoever waits
  // in the ActivationController stays waiting until the build is done.
  game.wakeup();
  EXPECT_FALSE(woken) << "the app is on screen before the game is built";
  step(0.2);
  EXPECT_EQ(game.order, "icd");
  EXPECT_TRUE(woken);
  EXPECT_GT(game.gpuView->frameID(), 5u);

  // A timer must stand still while the app sleeps.
  UTimer timer("blink");
  std::string ticks;
  // Ticks every 100 ms, three times, then calls the second callback. At 150 ms one tick has come;
  // the second spent asleep adds none, and the 500 ms after it hold the other two and the end.
  timer.setMultiple(100, 3, {&owner, [&] { ticks += "t"; }}, {&owner, [&] { ticks += "!"; }});
  step(0.15);
  EXPECT_EQ(ticks, "t");
  auto input = make<TextInput>();
  input->assignFocus();
  game.sleep();
  step(1);
  EXPECT_EQ(ticks, "t");
  EXPECT_FALSE(input->hasFocus());
  game.wakeup();
  step(0.5);
  EXPECT_EQ(ticks, "ttt!");
  EXPECT_EQ(timer.currentCount(), 3);
}

TEST_F(StartupTest, BuildsNothingWhileTheAppSleeps) {
  game.start();
  while (!game.gpuView) Loop::ME->turn();
  game.sleep();
  step(0.2);
  EXPECT_EQ(game.order, "i");
  game.wakeup();
  step(0.2);
  EXPECT_EQ(game.order, "icd");
}

TEST_F(StartupTest, WhatNeedsTheGraphicsCardWaitsUntilItIsBack) {
  game.start();
  step(0.2);
  int uploads = 0;
  Callback<> upload;
  // Offers itself while the context is lost and does the work once the offer is refused. It
  // captures upload by reference, because the variable gets its value from this very lambda.
  upload = {&owner, [&] {
              if (!ActivationController::ME->offerGpuContext2(upload)) ++uploads;
            }};
  Surface::ME->loseContext();
  auto frames = game.gpuView->frameID();
  upload();
  // One call already waits, so the limit of 1 drops this one. The answer is still true, so a
  // caller does not go on to upload without a context; uploads ends at 1.
  EXPECT_TRUE(ActivationController::ME->offerGpuContext2(upload, 1)) << "the queue is full: dropped";
  game.sleep();
  game.wakeup();
  step(0.1);
  EXPECT_EQ(uploads, 0);
  EXPECT_EQ(game.gpuView->frameID(), frames);
  Surface::ME->restoreContext();
  step(0.1);
  EXPECT_EQ(uploads, 1);
  EXPECT_GT(game.gpuView->frameID(), frames);
}

/// Makes every frame take `seconds` longer, as on a slow device.
struct Work : Object, Animatable {
  explicit Work(HeldClock& clock) : clock(clock) {}
  void advanceTime(double) override { clock.pass(seconds); }
  Object* asObject() override { return this; }
  HeldClock& clock;
  double seconds = 0;
};

TEST_F(StartupTest, TheFrameRateFollowsTheWork) {
  game.start();
  step(0.2);
  Work work(clock());
  MorveskJuggler::ME->add(work);
  auto rateAfter = [&](double milliseconds) {
    work.seconds = milliseconds / 1000;
    step(30);
    return App::ME->frameRate();
  };
  // A frame at 60 per second has 1000 / 60 = 16.7 ms, so 16 ms of work fit. With 25 ms at most 40
  // frames fit into a second, which lies in the 35 to 41 expected below.
  EXPECT_EQ(rateAfter(16), 60) << "it still fits";
  ThrottlingState::ME->update("throttle");
  EXPECT_EQ(rateAfter(25), 60) << "a program that is held back tells nothing of the device";
  ThrottlingState::ME->update("resume");
  EXPECT_NEAR(rateAfter(25), 38, 3);
  EXPECT_EQ(Image::defaultSmoothing, Smoothing::BILINEAR) << "and so does the beauty";
  EXPECT_EQ(rateAfter(5), 60);
  EXPECT_EQ(Image::defaultSmoothing, Smoothing::TRILINEAR);
}

// --- asking for attention

struct AttentionTest : OnScreen {
  struct PlayButton : Component, ActionEffectable {
    void draww() override { addQuad(100, 50, 0xFFFFFF); }
    bool shouldEffect() const override { return wants; }
    bool wants = true;
  };
  /// The largest width of the button during the given time.
  double swell(double seconds) {
    double most = 0;
    for (; seconds > 0; seconds -= 0.1) {
      step(0.1);
      most = std::max(most, button->width());
    }
    return most;
  }
  Ref<PlayButton> button = show<PlayButton>({{X, 200}, {Y, 300}});
};

TEST_F(AttentionTest, BumpsNewPlayersEveryFewSeconds) {
  EXPECT_THROW(BumpingEffect::ME->enroll(button, 1), Error);
  // With an interval of 3 nothing moves up to 2.8 s, and the bump shows in the 0.8 s after that.
  // The interval of 1 above is refused.
  BumpingEffect::ME->enroll(button, 3);
  EXPECT_EQ(swell(2.8), 100);
  EXPECT_GT(swell(0.8), 103);
  step(1);
  EXPECT_EQ(button->bounds(), (Rectangle{200, 300, 100, 50}));
  button->wants = false;
  EXPECT_EQ(swell(3), 100);
  button->wants = true;
  PlayerInfo::ME->loginCount = 25;
  EXPECT_EQ(swell(4), 100);
  button->dispose();
  step(2);
  EXPECT_EQ(BumpingEffect::ME->jugglerIndex(), -1) << "nobody is left";
}

TEST_F(AttentionTest, LeavesWhatIsDrawnAroundItsOriginInItsPlace) {
  const auto& face = button->getChildAt(0);
  // Puts the origin into the middle of the quad, so the button covers 150 to 250. The bump has to
  // grow to both sides of 200 for the middle to stay.
  face->x(-50), face->y(-25);
  BumpingEffect::ME->doEffect(*button);
  EXPECT_GT(swell(0.2), 103);
  auto middle = [&] { return button->bounds().x + button->bounds().width / 2; };
  EXPECT_NEAR(middle(), 200, 0.01);
  step(1);
  EXPECT_EQ(button->bounds(), (Rectangle{150, 275, 100, 50}));

  face->width(140);  // a price that has grown, and is itself again before the button is
  BumpingEffect::ME->doEffect(*button);
  step(0.3);
  // The content shrinks back while the bump is under way. Restoring the width of 140 that the bump
  // met at its start would leave the button wrong; the final bounds show that it ends at its old
  // scale.
  face->width(100);
  step(1);
  EXPECT_EQ(button->bounds(), (Rectangle{150, 275, 100, 50}));
}

TEST_F(AttentionTest, EachEnrolmentCountsForItself) {
  // Two enrolments of one button must not share a count: if both added to it, it would reach 4
  // after 2 s.
  for (int times = 0; times < 2; ++times) BumpingEffect::ME->enroll(button, 4);
  EXPECT_EQ(swell(3.8), 100);
  EXPECT_GT(swell(0.8), 103);
}

TEST_F(AttentionTest, CountsAnewAndLetsGo) {
  auto& effect = *BumpingEffect::ME;
  effect.enroll(button, 3);
  step(2.5);
  // Without this the bump would come 0.5 s into the quiet 2 s. With it the bump comes between 2
  // and 2.7 s after the reset, so a little before a full 3 s.
  effect.resetTimer(*button);
  EXPECT_EQ(swell(2), 100);
  EXPECT_GT(swell(0.7), 103);
  double width = button->width();
  effect.unregister(*button);
  EXPECT_EQ(swell(1), width) << "it stays as it was caught";
}

// --- lists that coast

struct GestureTest : OnScreen {
  GestureTest() {
    list = show<Component>({{TOUCHABLE, true}});
    list->addQuad(300, 1000, 0xFFFFFF);
    gestures = make<GestureHandler>(
        list, GestureHandler::Steps(&owner, [this](Point way) { ways.push_back(way.y); }));
    step();
  }
  Object owner;
  Ref<Component> list;
  Ref<GestureHandler> gestures;
  std::vector<double> ways;
};

TEST_F(GestureTest, CoastsToAStop) {
  press(100, 500);
  drag(100, 470);
  release(100, 470);
  step(1);
  // The drag itself gives the first -30. The coast starts at 30 and keeps 0.7 of its speed at each
  // step, with the fraction cut off in what is reported, such as 14.7 to 14 and 10.29 to 10. It
  // ends when less than 1 is left.
  EXPECT_EQ(ways, (std::vector<double>{-30, -30, -21, -14, -10, -7, -5, -3, -2, -1, -1}));
  ways.clear();
  tap(100, 300);
  step(1);
  EXPECT_TRUE(ways.empty()) << "a tap moves nothing";
}

TEST_F(GestureTest, ATouchStopsIt) {
  for (int i = 0; i < 2; ++i) {
    press(100, 500);
    drag(100, 470);
    release(100, 470);
    step(0.02);
  }
  ways.clear();
  // The second flick replaces the coast of the first. Two coasts side by side would give two
  // movements in this time.
  step(0.07);
  EXPECT_EQ(ways.size(), 1u) << "one movement at a time";
  press(100, 300);
  ways.clear();
  step(0.5);
  EXPECT_TRUE(ways.empty());
}

// --- texts

struct TextTest : OnScreen {
  Ref<Component> screen = show<Component>();
};

TEST_F(TextTest, SizesComeBack) {
  auto text =
      screen->addText(100, 40, 0, "PTSans-Bold", {{FONT_SIZE, 40}, {FONT_SIZE, 30}, {RESIZE_OFFSET, true}});
  EXPECT_EQ(text->text(), "");
  EXPECT_THROW(text->autoSize("vertical"), Error);
  text->resizeOffset(false);
  EXPECT_EQ(text->fontSize(), 40);
  EXPECT_THROW(text->autoSize("left"), Error);
  RecordedLog log;
  EXPECT_EQ(screen->addText(0, 40, "x", "PTSans-Bold")->width(), 1);
  EXPECT_EQ(log.errors.size(), 1u);
}

TEST_F(TextTest, ShowsTheDictionary) {
  Dictio::put("Stake", "Stake");
  auto text = screen->addDynamicText(200, 40, "Stake", true, "PTSans-Bold");
  EXPECT_EQ(text->text(), "STAKE");
  EXPECT_THROW(text->text("other"), Error);
  text->addSuffix(" 1")->addSuffix("0");
  Dictio::put("Stake", "Einsatz");
  // A new entry does not reach the shown text until update runs. The suffixes are kept apart from
  // the word and survive its change.
  EXPECT_EQ(text->text(), "STAKE 10");
  DynamicText::ME->update();
  EXPECT_EQ(text->text(), "EINSATZ 10");

  EXPECT_EQ(FontResolver::resolveFontName("BoogalooRegular"), "BoogalooRegular");
  PlayerInfo::ME->translationLocale = &Locale::ru_RU;
  EXPECT_EQ(FontResolver::resolveFontName("BoogalooRegular"), "PTSans-Bold");
  EXPECT_EQ(FontResolver::resolveFontName("OpenSansBold"), "OpenSansBold");
}

TEST_F(TextTest, AnInputHasItsOwnColoursAndListeners) {
  struct Brown : InputTextField {
    Brown() : InputTextField({60, 400, 500, 48}) {}
    std::uint32_t regularColor() const override { return 0x493223; }
  };
  auto field = screen->addComp<Brown>();
  field->text("me");
  EXPECT_EQ(field->input().color(), 0x493223u);

  std::string told;
  field->placeholderChangeCallback = {field.get(), [&] { told += "placeholder "; }};
  field->setChangeListener({field.get(), [&] { told += "listener "; }});
  field->input().change();
  field->editable(false);
  field->input().change();
  EXPECT_EQ(told, "listener placeholder listener ");

  field->editable(true);
  field->defaultText("Hello");
  // The first round must leave "Hello" in place for the second, in which focus empties the field.
  // dropFocus between them makes the next setFocus a new one.
  for (bool clears : {false, true}) {
    field->clearMessageDefault(clears);
    field->setFocus();
    EXPECT_EQ(field->text(), clears ? "" : "Hello");
    TextInput::dropFocus();
  }
}

TEST_F(TextTest, AnInputCanBeDrawnElsewhere) {
  auto field = screen->addComp(make<MorveskInputText>(Rectangle{60, 400, 200, 48}));
  field->text("HHHH");
  field->color(0xFF0000);
  field->disableText();
  Bitmap paper(300, 60, false, 0xFFFFFFFF);
  field->drawViewPortToBitmapData(paper);
  int red = 0, right = 0;
  for (int i = 0; i < 300 * 60; ++i) {
    // Counts pure red, so blended edges of the letters are left out. All of it must lie left of
    // 200, the field's width: the drawing starts from the paper's corner and not from the field's
    // place on the screen.
    if (paper.getPixel32(i % 300, i / 300) != 0xFFFF0000) continue;
    ++red;
    right = std::max(right, i % 300);
  }
  EXPECT_GT(red, 200);
  EXPECT_LT(right, 200);
  EXPECT_EQ(paper.getPixel32(299, 59), 0xFFFFFFFF);
}

TEST_F(TextTest, TypedTextsHaveAPlaceholder) {
  auto email = screen->addComp(make<MorveskInputText>(Rectangle{60, 400, 500, 48}));
  email->updatePlaceholder("your address");
  EXPECT_FALSE(email->checkText());
  email->setFocus();
  EXPECT_EQ(email->text(), "");
  TextInput::dropFocus();
  EXPECT_EQ(email->text(), "your address");
  email->text("me");
  EXPECT_TRUE(email->checkText());

  // The part after the last dot takes letters of either case, at least two of them. A digit there,
  // an empty name or a blank makes the address fail.
  for (auto [text, good] :
       std::initializer_list<std::pair<const char*, bool>>{{"ann.b-c@host.example.COM", true},
                                                           {"a@bc.de", true},
                                                           {"a@bcde", false},
                                                           {"a@bc.d", false},
                                                           {"a@bc.de1", false},
                                                           {"@bc.de", false},
                                                           {"a b@bc.de", false}}) {
    EXPECT_EQ(GetInfoValidator::isValidEmail(text), good) << text;
  }
  EXPECT_TRUE(GetInfoValidator::isValidField("    "));
  EXPECT_FALSE(GetInfoValidator::isValidField(" ", 0));
  EXPECT_FALSE(GetInfoValidator::isValidField("São"));
}

TEST_F(TextTest, BitmapFontsKeepTheRoomBetweenTheirLetters) {
  std::string folder = SOURCE_DIR "/build/content/work/m1x1/zavi/SourceSansProBlack_40_M1";
  auto page = Texture::fromBitmap("digits", Bitmap::decode(readFile(folder + "_0.png")));
  FontRegistry::ME->registerBitmapFont(
      "digits", make<BitmapFont>(page, std::string(textOf(readFile(folder + ".fnt")))));
  auto first = screen->addText(200, 60, "", "digits"), second = screen->addText(200, 60, "", "digits");
  auto width = [](const auto& field) { return field->textBounds().width; };
  GpuViewUtils::setText(*first, 12, 0);
  double plain = width(first);
  // The spacing belongs to the font and not to the field. The 12 in the first field has one gap
  // between its two digits, so it grows by 8 and not by 16.
  GpuViewUtils::setText(*second, 112, 8);
  EXPECT_NEAR(width(first), plain + 8, 0.5) << "for every field";
  GpuViewUtils::setText(*first, 12, 0);
  EXPECT_NEAR(width(first), plain, 0.5);
  auto face = screen->addText(200, 60, "", "PTSans-Bold");
  EXPECT_THROW(GpuViewUtils::setText(*face, 12), Error);
}

// --- layout and what developers read

TEST_F(TextTest, DescribesTheTree) {
  paint("a", 10, 10, 0);
  paint("b", 10, 10, 0);
  for (const char* name : {"a", "a", "b", "a"}) screen->addImage(name);
  auto text = GpuViewUtils::dumpChildren(*screen);
  // Before the slash stands how often the atlas has changed, behind it how many different ones
  // there are. The fourth picture goes back to a: a third change, still two atlases, so no NEW.
  for (const char* part : {"A=1/1 NEW <1>", "A=1/1 <2>", "A=2/2 NEW <3>", "A=3/2 <4>", "::ATLASES\na,\nb"}) {
    EXPECT_NE(text.find(part), std::string::npos) << part << "\n" << text;
  }
  auto quad = GpuViewUtils::createRoundedQuad("bubble", {0, 0, 101, 60}, 20, 0xFF0000);
  EXPECT_THROW(GpuViewUtils::createRoundedQuad("bubble", {0, 0, 10, 10}, 4, 0), Error);
  screen->addObject(quad);
  EXPECT_COLOR(0xFF0000, pixel(50, 30));
  GpuViewUtils::centerPivots(*quad);
  EXPECT_EQ(quad->pivotX(), 50);
  GpuViewUtils::disposeRoundedQuad("bubble");
  GpuViewUtils::createRoundedQuad("bubble", {0, 0, 10, 10}, 4, 0);
}

TEST_F(TextTest, KeepsWhatDoesNotChange) {
  struct Card : FlattenedComponent {
    void drawIntern() override { immutableFlats->addQuad(50, 50, 0x00FF00); }
  };
  auto card = show<Card>();
  EXPECT_EQ(card->numChildren(), 1);
  EXPECT_COLOR(0x00FF00, pixel(25, 25));
}

TEST_F(TextTest, PropertySetsStartFromTheScreenAsBuilt) {
  auto box = screen->addQuad(100, 50, 0xFFFFFF, {{NAME, "box"}, {X, 5}});
  auto set = [&](const char* json) { screen->setProps(screen, *readJson(json)); };
  set(R"({"box": {"x": 66, "name": "other", "nonsense": 1, "y": "text", "mask": 1}, "?": {"x": 1}})");
  EXPECT_EQ(box->x(), 66);
  // The name is left alone, which lets the next set find the box again. A value of the wrong type
  // or an unknown object is passed over, and x is still applied.
  EXPECT_EQ(box->name(), "box");
  set(R"({"box": {"width": 200}})");
  // Each set starts from the values as built: x returns from 66 to 5 because this set does not
  // name it.
  EXPECT_EQ(box->x(), 5);
  EXPECT_EQ(box->width(), 200);
  set("{}");
  EXPECT_EQ(box->width(), 100);
}

TEST_F(TextTest, OnlyDevelopersGetThePanel) {
  missingContent.allow(Missing::FONT, {"Courier new"});
  screen->console({screen});
  screen->mobConsole("http://localhost:1/set.json", {screen});
  EXPECT_EQ(App::ME->overlay(OverlayLevel::CONSOLE).numChildren(), 0);

  TestServices services;  // from here on, the test runs as a developer's build, which has the panel
  MorveskContext::ME->platformServices(&services);
  auto box = screen->addQuad(100, 50, 0x336699, {{NAME, "box"}, {X, 400}, {Y, 600}});
  auto set = Value::Record{{"box", Value::Record{{"x", 450}, {"alpha", 0.5}}}};
  screen->console({screen});
  step();
  // The developers' panel lists changed objects only after a press on its APPLY button.
  tap(150 + 220, 100 + 190);
  screen->setProps(screen, set);
  EXPECT_EQ(box->x(), 450);
  step();
  picture("console");
  double x = 150 - 52 + 25, y = 100 + 15 + 7;  // the number beside "x:"
  for (double moved : {480, 510}) {
    press(x, y);
    // Dragging the number by 30 raises x by 30, from 450 to 480 and then to 510, and leaves alpha
    // as the set put it.
    drag(x + 30, y);
    release(x + 30, y);
    EXPECT_EQ(box->x(), moved);
  }
  EXPECT_EQ(box->alpha(), 0.5);
  // services lives on this test's stack, so the context has to let go of its pointer before the
  // test ends.
  MorveskContext::ME->platformServices(nullptr);
}

TEST_F(TextTest, FollowsThePropertySetsOfAnAddress) {
  TestServices services;
  MorveskContext::ME->platformServices(&services);
  std::atomic<int> asked = 0;
  host::Server server;
  server.page("/set.json", [&](const auto&) {
    const char* sets[] = {R"({"box": {"x": 66}})", "{ damaged", R"({"box": {"y": 7}})"};
    return host::Server::Page{sets[std::min(asked++, 2)]};
  });
  auto box = screen->addQuad(100, 50, 0xFFFFFF, {{NAME, "box"}, {X, 5}});
  screen->mobConsole(server.address() + "/set.json", {screen});
  // The damaged answer puts the box back to 5, 0 as built instead of keeping the 66. The third set
  // names y alone, so x stays at 5.
  for (Point place : {Point{66, 0}, Point{5, 0}, Point{5, 7}}) {
    int before = asked;
    EXPECT_TRUE(turnUntil([&] { return !Http::ME->busy(); }));
    EXPECT_EQ(Point(box->x(), box->y()), place);
    // At most one question may fall into these 2.5 s; the further second below gives the next one
    // time to go out.
    step(2.5);
    EXPECT_LE(asked, before + 1) << "it takes its time between two questions";
    step(1);
  }
  screen->dispose();
  MorveskContext::ME->platformServices(nullptr);
  // closes the client's connections, because the test's server does not end while one is open
  Http::ME.reset();
}

}  // namespace
}  // namespace view
