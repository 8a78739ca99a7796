/*
 * Checks widgets by what they put on a small stage: colours of single pixels, positions, and short
 * strings that record which calls were made and in which order. Time passes only when a test steps
 * it or advances the juggler, so a state in the middle of a slide or a flight can be examined.
 * Objects that replace the navigator, the counters and the messages are set into the shared
 * contexts and write down what they are told. Two tests at the end also draw whole pictures for
 * people to look at.
 */
#include <numeric>

#include "domain/texts/dictio.h"
#include "platform/core/random.h"
#include "platform/scene3d/scene3d.h"
#include "platform/text/fonts.h"
#include "qorbin/statics.h"
#include "support/art.h"
#include "support/idle_controller.h"
#include "support/model.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/embeds.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/buttons.h"
#include "varlo/components/common_particle.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/mission_helper.h"
#include "varlo/components/money_motion.h"
#include "varlo/components/scroll/navigator_menu.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/components/tags.h"
#include "varlo/components/tutorial_video.h"
#include "varlo/navigation/screens.h"
#include "view/animation/packed_movie.h"

namespace varlo {
namespace {

// --- the page slider

struct Page : SliderContent {
  // A page of one plain colour, so that a single pixel tells which page is in view at that place.
  // The default height fills the stage.
  explicit Page(std::uint32_t color, double height = 1024) : color(color), high(height) {}
  void draww() override {
    SliderContent::draww();
    componentHolder->addQuad(768, high, color);
  }
  void idle(bool on) override { idles = on; }
  std::uint32_t color;
  double high;
  bool idles = false;
};

// A slider with a red, a green and a blue page, each 768 wide. Many tests below use it merely as a
// stage with a known background.
struct SliderTest : OnScreen {
  SliderTest() {
    slider = show<PageSlider>();
    for (std::uint32_t color : {0xFF0000, 0x00FF00, 0x0000FF}) slider->addPage(make<Page>(color));
    slider->initSlider();
    // Adds the number of the page on each notice, so the string shows how often pages were
    // announced and in which order.
    PageSlider::CHANGE_PAGE.listen({&owner, [this](int page) { told += std::to_string(page); }});
  }
  /// Presses, moves the finger in small steps, pauses, and releases it.
  void swipe(double x, double y = 0, int steps = 8) {
    // The way is cut into equal parts: swipe(-180) moves 22.5 units in each of 8 steps. The pause
    // before the release separates the end of the movement from the letting go.
    press(400, 500);
    for (int i = 1; i <= steps; ++i) {
      drag(400 + x * i / steps, 500 + y * i / steps);
      step();
    }
    step(0.4);
    release(400 + x, 500 + y);
  }

  Object owner;
  Ref<PageSlider> slider;
  std::string told;
};

TEST_F(SliderTest, TurnsWhenDraggedFarEnough) {
  // Each swipe starts where the last one ended. To the left 180 units are too few and 181 are
  // enough, while to the right 100 are too few and 180 are enough. The fifth swipe, at the last
  // page, changes nothing.
  struct {
    double way;
    int page;
  } swipes[] = {{-180, 0}, {-181, 1}, {100, 1}, {-300, 2}, {-300, 2}, {180, 1}};
  for (auto [way, page] : swipes) {
    swipe(way);
    // Gives the slide time to end before the next finger comes, since a finger would stop it.
    step(0.6);
    EXPECT_EQ(slider->getPage(), page) << way;
  }
  EXPECT_EQ(told, "011221") << "every release is told";
  EXPECT_COLOR(0x00FF00, pixel(5, 5));
}

TEST_F(SliderTest, FollowsTheFingerBeyondItsDeadZone) {
  press(400, 500);
  drag(370, 500);
  step(0.5);
  EXPECT_COLOR(0xFF0000, pixel(760, 500));
  // With 30 units the page stays put, with 31 it follows by the whole way and not just by the one
  // unit beyond the zone. The border then lies near 737, between the two pixels.
  drag(369, 500);
  step(0.5);
  EXPECT_COLOR(0x00FF00, pixel(760, 500));
  EXPECT_COLOR(0xFF0000, pixel(730, 500));
}

TEST_F(SliderTest, ASlideIsNoClickOnWhatIsBelow) {
  int clicks = 0;
  // The button covers the whole first page, so each press of this test begins on it.
  auto button = slider->pages()[0]->addComp<TouchableComponent>({{ENABLED, true}});
  button->addQuad(768, 1024, 0xFFFFFF);
  button->CLICK.listen({&owner, [&] { ++clicks; }});
  step();
  tap(300, 300);
  EXPECT_EQ(clicks, 1);
  // The finger ends 5 units from where it began, but it has been 100 away in between, and that is
  // enough for the press to be no click.
  press(300, 300);
  drag(200, 300);
  drag(295, 300);
  release(295, 300);
  EXPECT_EQ(clicks, 1);
  press(300, 300);
  drag(301, 300);
  release(301, 300);
  EXPECT_EQ(clicks, 2) << "a hand trembles";
}

TEST_F(SliderTest, OnlyTheShownPageIsDrawn) {
  slider->setPage(2);
  step(1);
  EXPECT_FALSE(slider->pages()[0]->active());
  EXPECT_TRUE(slider->pages()[2]->active());
  // A number below the first page leads to the first. The second argument switches without a
  // slide, so the result holds at once, with no step between.
  slider->setPage(-3, false);
  EXPECT_EQ(slider->getPage(), 0);
  EXPECT_TRUE(slider->pages()[0]->active());

  // The hidden neighbour has to be drawn again while the finger pulls it in: 200 units to the
  // right uncover the red page at the left edge.
  slider->setPage(1, false);
  press(300, 500);
  drag(500, 500);
  step(0.5);
  EXPECT_COLOR(0xFF0000, pixel(5, 500)) << "the page beside it comes into view";
  release(500, 500);
}

TEST_F(SliderTest, TheLastOfSeveralQuickChoicesStays) {
  slider->setPage(1);
  step(0.3);
  // Chosen 0.3 seconds after the first choice. The second slide must replace the first, and later
  // the jump to page 0 must not be undone by a slide that is still running.
  slider->setPage(2);
  step(0.3);
  EXPECT_COLOR(0x0000FF, pixel(760, 500));
  slider->setPage(0, false);
  step(1);
  EXPECT_COLOR(0xFF0000, pixel(5, 500));
}

TEST_F(SliderTest, AFingerStopsItUnlessItIsLocked) {
  // The left edge of the first page on the stage. It is 0 when that page is shown and would be
  // -1536, twice 768, at the third.
  auto place = [this] { return slider->pages()[0]->localToGlobal({0, 0}).x; };
  slider->setPage(2);
  step(0.1);
  press(400, 500);
  double caught = place();
  EXPECT_GT(caught, -1536);
  step(0.5);
  // Under a resting finger the slider must not creep on, so the two places are compared exactly.
  EXPECT_EQ(place(), caught);
  release(400, 500);
  step(0.6);

  slider->setPage(0, false);
  slider->locked = true;
  swipe(-300);
  EXPECT_EQ(place(), 0);
  // The lock is read when the finger comes down. Lifting it during the press does not set this
  // finger free, even though it then moves 300 units.
  press(400, 500);
  slider->locked = false;
  drag(100, 500);
  step(0.5);
  EXPECT_EQ(place(), 0) << "it was locked at the press";
  release(100, 500);
}

TEST_F(SliderTest, AHighPageScrollsAndSpringsBack) {
  auto page = make<Page>(0xFFFFFF, 2000);
  // Turned to vertical, the slider scrolls a page that is higher than the stage. With 2000 against
  // 1024 units, the page can go up to y = 1024 - 2000 = -976.
  auto list = show(make<PageSlider>(PageSliderSetup{.horizontal = false}));
  list->addPage(page, true);
  list->initSlider();
  // 300 units in 400 steps make 0.75 a step. If the parts of a unit were cut off at each step, the
  // page would not move.
  swipe(0, -300, 400);  // so slowly that no step is as long as a unit
  step(1);
  EXPECT_NEAR(page->y(), -300, 1);
  list->addPage(make<Page>(0xFF0000), true);
  swipe(-300, 0);
  step(1);
  EXPECT_EQ(list->getPage(), 0) << "it does not go sideways";
  EXPECT_EQ(page->localToGlobal({}).x, 0);
  // Together with the 300 from before, these two swipes ask for 1200, which is more than the 976
  // there are. The page has to come to rest at its end.
  swipe(0, -450);
  swipe(0, -450);
  step(1);
  EXPECT_NEAR(page->y(), -976, 1) << "not beyond its end";
  // Three times 450 is more than the way back, so the page is pulled past its top and must return
  // to 0.
  for (int i = 0; i < 3; ++i) swipe(0, 450);
  step(1);
  EXPECT_NEAR(page->y(), 0, 1);
  // One step after each notch is too short for its movement to finish, so each notch has to count
  // from the goal of the previous one, not from where the page is.
  for (int i = 0; i < 5; ++i) App::ME->wheel({400, 500}, 1), step();
  step(1);
  EXPECT_NEAR(page->y(), -5 * ScrollView::WHEEL_STEP, 1) << "quick notches add up";
}

// Notes for each second whether the page hints. The flag is read before time moves on, so the
// first mark in the string belongs to second 0.
TEST_F(SliderTest, AShownPageIdlesUntilThePlayerKnowsHowToTurnIt) {
  TestServices phone;
  MorveskContext::ME->platformServices(&phone);
  auto idles = [this](int page) {
    return static_cast<Page&>(*slider->pages()[static_cast<std::size_t>(page)]).idles;
  };
  slider->setPage(1, false);
  std::string seconds;
  for (int second = 0; second < 52; ++second) {
    seconds += idles(1) ? "x" : ".";
    // Moves the juggler by a whole second at once. The hint thus starts after 15 seconds, lasts
    // three, and returns after a rest of 30.
    MorveskJuggler::ME->advanceTime(1);
  }
  EXPECT_EQ(seconds, "...............xxx..............................xxx.");
  swipe(-300);
  step(0.6);
  swipe(300);
  // A page that has been in view for 15 seconds hints for three seconds at how to turn it. Here the player
  // has just turned pages, so the page must not hint.
  step(17);
  EXPECT_EQ(slider->getPage(), 1);
  EXPECT_FALSE(idles(1));
  // The services are a local object, so the context must let go of them before the test ends.
  MorveskContext::ME->platformServices(nullptr);
}

// --- small rules

TEST(IconNamesTest, FindPicturesByTheirKeys) {
  // A detail that has no picture of its own falls back to the picture of the game. A missing small
  // icon is an empty optional instead, so the caller has to deal with it.
  EXPECT_EQ(VarloIconNames::getGameIconName("CORTUNA"), "card_corval");
  EXPECT_EQ(VarloIconNames::getGameIconName("zavi", "TolvaniAuto"), "card_tolvani_pboi");
  EXPECT_EQ(VarloIconNames::getGameIconName("zavi", "elsewhere"), "card_zavi");
  EXPECT_EQ(VarloIconNames::getSmallGameIconName("veltopro"), std::nullopt);
  EXPECT_EQ(VarloIconNames::getPromoIconName("COMBO", 7), "iconecompracombo01");
  EXPECT_EQ(VarloIconNames::getPromoIconName("COINS", 5), "iconecomprafichas05");
  EXPECT_EQ(VarloIconNames::getPromoIconName("FEATURE", 2), "iconecompraficha02");
  // 17 is the last number of the plain list, and 18 and -1 fall back to one and the same picture.
  // 137 is 120 + 17 and gives the picture of 17, while 138 falls back like 18.
  for (auto [index, name] :
       std::initializer_list<std::pair<int, std::string_view>>{{0, "gavatar-01heart"},
                                                               {17, "teamturtle03"},
                                                               {18, "gavatar-13birdred"},
                                                               {116, "gavatar-16corval"},
                                                               {117, "gavatar-03azulejoy"},
                                                               {137, "teamturtle03"},
                                                               {138, "gavatar-13birdred"},
                                                               {-1, "gavatar-13birdred"}}) {
    EXPECT_EQ(GroupIcon::pictureOf(index), name) << index;
  }
}

// --- flying money

/// Records the amounts that the counters have to show.
struct Counters : TestHud, CounterServices {
  void updateXp() override {}
  void stopCash() override {}
  void stopCoin() override {}
  void startCashBumping(double, const std::vector<int>& values) override { add("cash", values); }
  void startCoinBumping(double, const std::vector<int>& values) override { add("coins", values); }
  // Writes the kind, the sum and the number of parts: 100 in cash brought by 33 notes becomes
  // "cash100/33 ". The sum shows that nothing was lost in splitting.
  void add(const char* kind, const std::vector<int>& values) {
    told += kind + std::to_string(std::accumulate(values.begin(), values.end(), 0)) + "/" +
            std::to_string(values.size()) + " ";
  }
  std::string told;
};

// Plays flying money before counters that only write down their orders. The stage size, the models
// and the counters have to be in place before the motion is shown.
struct MoneyTest : OnScreen {
  MoneyTest() {
    Statics::STAGE_WIDTH = 768;
    Statics::STAGE_HEIGHT = 1024;
    VarloCommonAssets::ME->particle3d.setTextureClass(&Particle3DAssetEmbeds, false);
    MorveskContext::ME->hudServices(&hud);
    motion = show<MotionMoney3d>();
  }
  // The context holds a plain pointer to a member of this fixture, so it is cleared while that
  // member still exists.
  ~MoneyTest() override { MorveskContext::ME->hudServices(nullptr); }
  // Writes into the same string as the counters, so the string also shows whether the money was
  // counted before the player was called back.
  Callback<> landed() {
    return {&owner, [this] { hud.told += "landed "; }};
  }

  Object owner;
  Counters hud;
  Ref<MotionMoney3d> motion;
};

TEST_F(MoneyTest, IsCountedInOnceAllOfItArrives) {
  // The money is in the air for over 1.3 seconds. Then both counters start together, and the
  // callback follows much later, when the whole show is over.
  motion->playMotion({100, 6000}, landed());
  step(1.3);
  EXPECT_EQ(hud.told, "");
  step(0.3);
  EXPECT_EQ(hud.told, "cash100/33 coins6000/75 ");
  step(3.5);
  EXPECT_EQ(hud.told, "cash100/33 coins6000/75 landed ");
  // A play without any money is refused, because there is nothing whose arrival could be counted
  // or reported.
  EXPECT_THROW(motion->playMotion({}), Error);
}

TEST_F(MoneyTest, IsNeverLostWhenAPlayIsCutShort) {
  motion->playMotion({5, 0}, landed());
  step(0.2);
  // The first play has not landed yet. Its cash is counted and its callback made within this call,
  // before the new money starts, so whoever waits for it is not left hanging.
  motion->playMotion({0, 990}, landed());
  EXPECT_EQ(std::exchange(hud.told, ""), "cash5/12 landed ");
  step(1.5);
  // Disposing also counts what is still in the air, but makes no callback. The scene, which is
  // shared, must be empty afterwards.
  motion->dispose();
  EXPECT_EQ(hud.told, "coins990/12 ") << "who has disposed of it waits for nothing";
  EXPECT_EQ(Scene3D::ME->numChildren(), 0);
}

TEST_F(MoneyTest, FliesForEveryAmount) {
  for (const StatsMoney& money : {StatsMoney(20, 990), StatsMoney(21, 991), StatsMoney(300, 5901)}) {
    motion->playMotion(money);
    // From the second round on, starting a play finishes the previous one and writes its amounts.
    // The record is therefore cleared after the call and not before it.
    hud.told = "";
    step(0.1);
    EXPECT_EQ(Scene3D::ME->numChildren(), 2) << money.text();
    EXPECT_EQ(hud.told, "") << money.text();
  }
}

TEST_F(MoneyTest, IsCountedAtOnceWhenItCannotFly) {
  // Says in advance that this piece may be missing, so that its absence is not held against the
  // test.
  missingContent.allow(Missing::PARTICLE, {"chipMtlBytes"});
  // Has every name, but some lead to the wrong kind of file: a picture stands where the shape of
  // the chip is expected.
  const EmbedClass damaged{
      "Damaged",
      "embeds/scene3d",
      {{{"chipMtl", "chipObj", "chip01"}, {"Bytes"}, {"chip6.mtl", "glow.png", "chip01.xml"}},
       {{"chipTex", "particleGlow"}, {"Bitmap"}, {"chip.png", "glow.png"}}}};
  const EmbedClass lacking{"Lacking", "embeds/scene3d", {{{"chip01"}, {"Bytes"}, {"chip01.xml"}}}};
  // Three ways of having no usable model: broken files, a table that lacks most of them, and no
  // table at all. In each case the money must still be counted.
  for (const EmbedClass* table : {&damaged, &lacking, static_cast<const EmbedClass*>(nullptr)}) {
    VarloCommonAssets::ME->particle3d.setTextureClass(table, false);
    motion->playMotion({0, 100}, landed());
    EXPECT_EQ(hud.told.find("landed"), std::string::npos)
        << "whoever plays is not called back within the call";
    // One short step later the amount and the callback are there, in this order. After three more
    // seconds nothing has been counted a second time.
    step(0.1);
    EXPECT_EQ(std::exchange(hud.told, ""), "coins100/12 landed ");
    step(3);
    EXPECT_EQ(hud.told, "");
  }
}

TEST(MoneySplitTest, AddsUp) {
  // 100 in 33 parts gives 3 each and leaves 1 over, which goes to the front: one part of 4 and 32
  // parts of 3 make 100 again.
  auto parts = MotionMoney3d::split(100, 33);
  EXPECT_EQ(parts.front(), 4);
  EXPECT_EQ(parts.back(), 3);
}

// --- the way to a mission's game

struct Journeys : TestNavigator {
  // Each way to a place leaves its own word in the record, so a test can tell a game from a room
  // and from a web address.
  void triggerGame(const Gamee& game) override { told += "game " + game.id; }
  void goToRoom(const Gamee& room, const Ref<RoomFeed>& feed) override { told += "room " + feed->roomType; }
  void navigateTo(const std::string& url, const std::string&) override { told += url; }
  bool triggeringGame() const override { return opens; }
  bool opens = false;
  std::string told;
};

// Sends the player to games with a navigator and messages that only record. The lobby is the
// starting point, and the tests move the player by setting another screen.
struct MissionTest : Model {
  struct Messages : TestHud, NoticeServices {
    void removeHudMessages() override {}
    void showLoading(const std::string&) override {}
    void hideLoading(const std::string&) override {}
    // Keeps the latest question and its action, so that a test can first check that nothing has
    // happened and then agree.
    void addHudMessage(const std::string& message, const std::string&, Callback<> action, bool) override {
      told = message;
      accept = action;
    }
    std::string told;
    Callback<> accept;
  };
  MissionTest() {
    VarloContext::ME->navigator(&way);
    VarloContext::ME->hudServices(&messages);
    way.screen = &Screens::ME->LOBBY;
  }
  // Looks up the game and travels with or without a room; an empty type means no room at all. The
  // record is handed out and cleared, so each result belongs to this one call.
  std::string go(std::string_view id, const char* roomType = "") {
    auto game = MissionHelper::ME->getGame(id);
    auto feed = *roomType ? make<RoomFeed>() : nullptr;
    if (feed) feed->roomType = roomType;
    MissionHelper::ME->goToGamee(game, feed);
    return std::exchange(way.told, "");
  }
  Journeys way;
  Messages messages;
};

TEST_F(MissionTest, LeadsToTheGame) {
  wakeupGames();
  Dictio::put("leavinggame", "leave?");
  // The order of these cases matters. Here the screens have no controller yet, and that alone
  // keeps the player where he is.
  EXPECT_EQ(go("zavi"), "") << "nobody runs its screen";
  for (auto* screen : {&Screens::ME->ZAVI, &Screens::ME->VELTO})
    screen->setController(make<IdleController>(), {});
  EXPECT_EQ(go("zavi"), "game Zavi");
  EXPECT_EQ(go("velto", "VeltoPro"), "room VeltoPro");
  EXPECT_EQ(go("velto"), "") << "no room of it is open";
  EXPECT_EQ(go("velto", "VeltoSpecial"), "");
  EXPECT_EQ(messages.told, "titleVipOnly");
  way.opens = true;
  EXPECT_EQ(go("zavi"), "") << "another one is on its way";
  way.opens = false;
  PlayerInfo::ME->blocked = true;
  EXPECT_EQ(go("velto", "VeltoPro"), "");
  EXPECT_EQ(go("zavi"), "game Zavi") << "only bingo rooms are closed to a blocked player";
  PlayerInfo::ME->blocked = false;

  // Now the player is inside a game. Going elsewhere must ask first, so go() returns nothing, and
  // the trip begins only when the question is accepted.
  way.screen = &Screens::ME->ZAVI;
  EXPECT_EQ(go("zavi"), "") << "that is where the player is";
  EXPECT_EQ(go("velto", "VeltoPro"), "");
  EXPECT_EQ(messages.told, "LEAVE?");
  messages.accept();
  // Read directly, because the trip was started by the answer and not by a call of go().
  EXPECT_EQ(way.told, "room VeltoPro");
  EXPECT_EQ(MissionHelper::ME->getTaskName("ZUV"), "ZUV");
}

TEST_F(MissionTest, HelpVideosOpenOnlyWhereThereAreSome) {
  way.screen = &Screens::ME->ZAVI;
  EXPECT_FALSE(YoutubeTutorial::available());
  YoutubeTutorial::openVideoTutorial();
  EXPECT_EQ(way.told, "");
  PlayerInfo::ME->translationLocale = &Locale::pt_BR;
  // The entry for the player's own screen is empty, so the video of the lobby is opened instead.
  YoutubeTutorial::videos = {{"Zavi", ""}, {"Lobby", "abc"}};
  YoutubeTutorial::openVideoTutorial();
  EXPECT_TRUE(way.told.ends_with("/abc?&hl=pt&cc_lang_pref=pt&cc_load_policy=1")) << way.told;
  // The table is static and would otherwise stay filled for the tests that follow.
  YoutubeTutorial::videos.clear();
}

// --- buttons, tags and hints

TEST_F(SliderTest, TheArrowBackClosesWhatLiesOnTop) {
  // Pretends that a popup lies over the settings until hasPopup is cleared, and records which of
  // the two was closed.
  struct Way : TestNavigator {
    PopupScreen* popup() const override { return hasPopup ? &Screens::ME->BLOCKED : nullptr; }
    SecondaryScreen* secondary() const override { return &Screens::ME->SETTINGS; }
    void releasePopup(PopupScreen*) override { told += "popup "; }
    void releaseSecondary(SecondaryScreen*) override { told += "secondary "; }
    bool hasPopup = true;
    std::string told;
  } way;
  VarloContext::ME->navigator(&way);
  paint("btn_back_sk", 50, 50, 0xFFFFFF);
  paint("btn_back2_sk", 50, 50, 0xFFFFFF);
  show<SecondaryScreenBackButton>();
  // This button was made with false, and a tap on it closes nothing: the record holds just the two
  // taps on the first button.
  show(make<SecondaryScreenBackButton>(false), {{X, 100}});
  step();
  tap(10, 10);
  way.hasPopup = false;
  tap(10, 10);
  tap(110, 10);
  EXPECT_EQ(way.told, "popup secondary ");
  VarloContext::ME->navigator(nullptr);
}

TEST_F(SliderTest, AHintComesOnceAndGoes) {
  Dictio::put("free", "Free");
  for (const char* frame : {"etiqueta_gratis1", "etiqueta_gratis2"}) paint(frame, 200, 80, 0xFFFFFF);
  auto tag = show<FreeSpinTag>();
  auto label = [&] { return static_cast<TextField&>(*tag->getChildAt(1)).text(); };
  EXPECT_FALSE(tag->visible());
  // The number stands in the label only from two upwards. For a single spin the word alone is
  // enough.
  tag->startBGAnim(3);
  EXPECT_EQ(label(), "+3 FREE");
  tag->startBGAnim(1);
  EXPECT_EQ(label(), "FREE");
  tag->stopBGAnim();
  EXPECT_FALSE(tag->visible());

  auto seal = show<MissionVip>();
  seal->unlock();
  // The seal holds its looks as children and shows one at a time, so exactly one may be visible
  // after a change.
  EXPECT_EQ(std::ranges::count_if(seal->children(), [](const auto& look) { return look->visible(); }), 1);
  seal->dispose();

  Statics::STAGE_WIDTH = 768;
  auto hint = show<GameTypeHint>();
  hint->animateAutoMode(true);
  // Looks at three moments: at 1.4 seconds the red page is still uncovered, at 2.4 the hint lies
  // over it, and at 4.6 the hint has removed itself.
  step(1.4);
  EXPECT_COLOR(0xFF0000, pixel(5, 380)) << "not yet";
  step(1);
  EXPECT_COLOR(0x3456CD, pixel(5, 350 + 37));
  step(2.2);
  EXPECT_TRUE(hint->isDisposed());
}

// --- effects of the common pool

TEST_F(SliderTest, EffectsGoBackToTheirPool) {
  missingContent.allow(Missing::PICTURE, {"any"});
  CommonParticles::ME->load("shine", R"(<particles maxNumParticles="20" lifespan="0.2" startSize="8"/>)",
                            Picture("any").texture());
  auto shine = make<CommonParticle>("shine", slider.get(), 50, 60);
  for (int round = 0; round < 2; ++round) {
    shine->start(0.1);
    // Starting again while the effect runs must not fetch a second one from the pool. Otherwise
    // the numbers checked below would be higher.
    shine->start(0.1);
    ASSERT_TRUE(shine->particle());
    EXPECT_EQ(shine->particle()->x(), 50);
    step(1);
    EXPECT_FALSE(shine->particle());
  }
  // Four starts have asked the pool just twice: the first round had to create the effect, and the
  // second got the same one back.
  EXPECT_NE(CommonParticles::ME->toString().find("hits=1,misses=1"), std::string::npos);
  // The second argument delays the start by half a second. Stopping within that time has to cancel
  // the start itself, since there is no effect yet to end.
  shine->start(1, 0.5);
  shine->stop();
  step(1);
  EXPECT_FALSE(shine->particle()) << "stopped before it began";
}

// --- tabs, where there is a mouse

struct Tab : NavigatorMenuButton {
  using NavigatorMenuButton::NavigatorMenuButton;
};

// The smallest menu that works: four tabs that fill the width of 768, a page number, and content
// that may be absent. Without content there is no scroll bar.
struct Tabs : NavigatorMenu {
  void createButtons() override {
    for (const char* name : {"DEALS", "CASH", "COINS", "COMBOS"}) {
      // The length of the list before the tab is added gives both its place and its index: the
      // third tab stands at 384 and has the index 2.
      auto tab = addComp(make<Tab>(name), {{X, 192.0 * static_cast<double>(buttons.size())}});
      tab->index = static_cast<int>(buttons.size());
      tab->RELEASE.listen({this, &Tabs::changeTab});
      tab->enable();
      buttons.push_back(tab);
    }
    NavigatorMenu::createButtons();
  }
  void changeTab(NavigatorMenuButton* button, const Touch* touch) override {
    // The page has to be set before the base class acts, because that class can learn the current
    // page only through getCurrentPage().
    page = button->index;
    NavigatorMenu::changeTab(button, touch);
  }
  int getCurrentPage() const override { return page; }
  int getTotalPages() const override { return 4; }
  void navigatorGotoPage(int to) override { setTab(page = to); }
  Point getArrowPosition() const override { return {0, 70}; }
  bool hasScroll() const override { return content != nullptr; }
  DisplayObject* getContentToScroll() const override { return content.get(); }
  // The height in which the content is seen. Content of 2000 units can therefore be moved up to
  // 500 - 2000 = -1500.
  double getHLimit() const override { return 500; }
  Point getScrollPosition() const override { return {700, 100}; }

  int page = 0;
  Ref<Quad> content;
};

TEST_F(SliderTest, TheThumbReachesTheEndOfAPage) {
  auto tabs = make<Tabs>();
  tabs->content = make<Quad>(300, 2000);
  show(tabs);
  slider->setPage(0, false);
  step();
  press(712, 130);
  // The finger goes far beyond the end of the bar and later above its beginning. The content must
  // stop exactly at -1500 and at 0.
  for (double y : {300, 500, 700, 900}) drag(712, y);
  EXPECT_EQ(tabs->content->y(), -1500);
  for (double y : {700, 100, 0}) drag(712, y);
  EXPECT_EQ(tabs->content->y(), 0);
  release(712, 0);

  tap(698, 78);  // the arrow to the right
  EXPECT_EQ(tabs->page, 1);
}

// --- for people to look at

class SheetTest : public Painted {};

// Lays the shared widgets side by side on one sheet, mostly for the eye. Few things are checked by
// code: that both movies have more than one frame, and one pixel.
TEST_F(SheetTest, SharedWidgetsInTheirStates) {
  Statics::STAGE_WIDTH = 768;
  Dictio::put("free", "Free");
  Dictio::put("Stake", "Stake");
  Dictio::put("autoMark", "Automatic mode");
  // Plain areas of colour in place of the pictures that only the app with many rooms has.
  for (const char* name : {"lobby-arrow1", "lobby-arrow2"}) paint(name, 40, 60, 0xFFFFFF);
  for (const char* name : {"viplock_sk", "vipseal_sk", "vipseal2_sk"}) paint(name, 60, 60, 0xE0B050);
  for (auto name : GroupIcon::listIcons) paint(std::string(name), 70, 70, 0x80C0E0);
  auto sheet = show<Component>();
  sheet->addQuad(768, 1024, 0x2E6DA4);

  auto menu = sheet->addComp<Tabs>();
  menu->setTab(2);

  double y = 170;
  std::vector<Ref<ConfirmationButton>> buttons;
  // Three equal buttons, of which the second is then pressed and the third disabled, so the
  // picture shows the states next to each other.
  for (double x : {20, 210, 400}) {
    buttons.push_back(sheet->addComp(make<ConfirmationButton>(30, "COLLECT", true), {{X, x}, {Y, y}}));
  }
  buttons[1]->doPress();
  buttons[2]->disable();
  sheet->addComp<SecondaryScreenBackButton>({{X, 620}, {Y, y}});

  auto tag = sheet->addComp<FreeSpinTag>({{X, 20}, {Y, 260}});
  tag->startBGAnim(3);
  sheet->addComp<FreeSpinBigTag>({{X, 240}, {Y, 260}});
  auto round = RoundQuad::drawRoundQuad(160, 80, 20, 0xFFFFFF);
  sheet->addObject(round, {{X, 480}, {Y, 260}});
  sheet->addObject(RoundQuad::drawGradientQuad(90, 80, 0xFFC425, 0xD5791A), {{X, 660}, {Y, 260}});

  sheet->addComp(make<ToolTipBg>(ToolTipBg::SHARE), {{X, 20}, {Y, 380}});
  sheet->addComp<ToolTipBg>({{X, 340}, {Y, 380}, {SCALE, 0.4}});
  for (int i = 0; i < 3; ++i) {
    auto seal = sheet->addComp<MissionVip>({{X, 590 + 60 * i}, {Y, 380}});
    if (i == 0) {
      seal->lock();
    } else if (i == 1) {
      seal->unlock();
    } else {
      seal->expired();
    }
  }
  // Takes every third icon, from 0 to 15, which stays within the plain list.
  for (int i = 0; i < 6; ++i) sheet->addComp(make<GroupIcon>(i * 3), {{X, 20 + 90 * i}, {Y, 540}});

  auto movie = [&](const char* name, const Props& place) {
    // Read from the built content, so the build must have produced it before this test can run.
    auto file = readFile(SOURCE_DIR "/build/content/install/commons/_base/" + std::string(name));
    auto player = sheet->addComp(
        make<MorveskMovieBytes>(PackedMovie::read(file, name), MovieSetup{.scale = 0.5, .fps = 30}), place);
    player->smoothing(Smoothing::BILINEAR);
    player->play();
    EXPECT_GT(player->totalFrames(), 1) << name;
  };
  movie("singles/footerBonusTreasure", {{X, 590}, {Y, 440}});
  movie("commons/JackpotFeedLights", {{X, 560}, {Y, 735}});

  sheet->addComp<GameTypeHint>({{Y, 300}})->animateAutoMode();
  step(0.9);
  picture("widgets");
  // The middle of the rounded white area, which begins at 480, 260 and measures 160 by 80.
  EXPECT_COLOR(0xFFFFFF, pixel(480 + 80, 300));
}

TEST_F(SheetTest, MoneyFliesOverTheRoom) {
  Statics::STAGE_WIDTH = 768;
  Statics::STAGE_HEIGHT = 1024;
  VarloCommonAssets::ME->particle3d.setTextureClass(&Particle3DAssetEmbeds, false);
  // A fixed seed makes the pieces take the same paths in each run, so the picture can be compared
  // with an earlier one.
  Random::ME->seed(5);
  auto room = Texture::fromBitmap("room", Bitmap::decode(readFile(SOURCE_DIR "/docs/round.png")));
  add(make<Image>(room), {{WIDTH, 768}, {HEIGHT, 1024}});
  auto money = show<MotionMoney3d>();
  money->setItem(make<Image>(Pack::ME->texture("ficha161_sk")));
  money->playMotion({100, 1000});
  // Just after take-off nothing would be near the counters, and the pieces would be gone a little
  // later. At this moment they are on their way.
  step(1.35);
  picture("flying_money");
  bool lit = false;  // where the notes arrive at the counter
  // The flash may fall on a frame that is not known beforehand, so one white pixel in any of the
  // 20 frames is enough.
  for (int frame = 0; frame < 20; ++frame) {
    step();
    lit = lit || pixel(132, 40) == 0xFFFFFF;
  }
  EXPECT_TRUE(lit);
  step(2.5);
  // Once the flight is over, the shared scene must hold no pieces any more.
  EXPECT_EQ(Scene3D::ME->numChildren(), 0);
}

}  // namespace
}  // namespace varlo
