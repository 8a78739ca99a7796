/*
 * Drives a scrolling list, a countdown, input fields and plates with simulated fingers, keys,
 * wheel turns and time, and checks texts, offsets and calls. The list tests share a fixture that
 * builds the rows and notes which button spoke. Time passes only where a test steps or moves the
 * clock, so the pauses between touch events decide the result. The last test needs no screen and
 * checks how a Carry answers for values of the wrong kind.
 */
#include "domain/navigation/carry.h"
#include "platform/device/phone_services.h"
#include "support/art.h"
#include "varlo/components/countdown_text.h"
#include "varlo/components/input_context.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/scroll/scroll_view.h"

namespace varlo {
namespace {

constexpr int TAB = 9, ENTER = 13, CONTROL = 17;

// --- the scroll view

/// A thousand rows, each 100 high and with a button, in a window that is 500 high and begins at y 100.
struct ListTest : Painted {
  ListTest() {
    list = show(make<ScrollView>(ScrollSetup{.width = 600, .height = 500}), {{Y, 100}});
    fill(1000);
  }
  void fill(std::size_t count) {
    list->addRows(count, 100, {&owner, [this](int index, Component& row) {
                                 // Both RELEASE and CLICK report here, so one tap on row 3 leaves
                                 // {3, 3} in heard.
                                 Handler tell(&owner, [this, index] { heard.push_back(index); });
                                 row.addComp(
                                     make<PlateButton>(std::to_string(index), PlateStyle{.sound = nullptr}),
                                     {{RELEASE, tell}, {CLICK, tell}});
                               }});
  }
  // Moves the finger in equal parts, one frame before each, and leaves it down. The caller decides
  // whether to rest before release, which separates a plain drag from a fling.
  void pull(double from, double to, int frames) {
    press(100, from);
    for (int i = 1; i <= frames; ++i) {
      step();
      drag(100, from + (to - from) * i / frames);
    }
  }

  Object owner;
  Ref<ScrollView> list;
  std::vector<int> heard;
};

TEST_F(ListTest, ADragMovesTheRowsAndPressesNone) {
  pull(450, 435, 3);  // outside of a list, such a short drag would count as a click
  step(0.2);
  release(100, 435);
  pull(450, 265, 10);
  step(0.2);
  release(100, 265);
  step(1);
  // The two drags add up exactly: 15 + 185 = 200. The rests before each release keep the list from
  // coasting on.
  EXPECT_EQ(200, list->offset());
  EXPECT_TRUE(heard.empty());
  // Window y 250 is 150 below the top of the list, so with the offset 200 it hits content y 350,
  // which is row 3.
  tap(100, 250);
  EXPECT_EQ((std::vector{3, 3}), heard);
  tap(100, 50);  // nothing is pressed, because this row has scrolled out at the top
  EXPECT_EQ(2u, heard.size());
}

TEST_F(ListTest, AFlingCoastsUntilAFingerStopsIt) {
  pull(550, 150, 8);
  release(100, 150);
  step(0.2);
  double coasted = list->offset();
  EXPECT_GT(coasted, 700);
  tap(100, 300);
  step(1);
  EXPECT_EQ(coasted, list->offset());
  // The tap that stopped the list must not reach the button below it.
  EXPECT_TRUE(heard.empty());

  double ways[2];
  for (double& way : ways) {
    list->scrollTo(0);
    pull(550, 150, 8);
    step();
    double end = &way == ways ? 145 : 100;  // the finger is lifted at the beginning or at the end of a frame
    drag(100, end);
    release(100, end);
    step(1.5);
    // What is left is the coasting alone, because the distance of the finger (405 or 450) is taken
    // off.
    way = list->offset() - (550 - end);
  }
  EXPECT_NEAR(ways[0], ways[1], 50);
}

TEST_F(ListTest, TheWheelTurnsWhatIsUnderThePointerAndOnlyNearRowsExist) {
  // x 700 is beyond the list's width of 600, so this turn must not count. The others give 1 + 2 =
  // 3 steps.
  App::ME->wheel({700, 300}, 1);
  App::ME->wheel({400, 300}, 1);
  App::ME->wheel({400, 300}, 2);
  step(0.5);
  EXPECT_EQ(3 * ScrollView::WHEEL_STEP, list->offset());
  list->scrollToEnd(1);
  step(1.1);
  EXPECT_TRUE(list->atEnd());
  EXPECT_LE(list->content().numChildren(), 11);
  // The end offset is 100000 - 500 = 99500, and the tap is 440 into the window: 99940 lies in row
  // 999.
  tap(100, 540);
  EXPECT_EQ((std::vector{999, 999}), heard);
}

TEST_F(ListTest, FilledAnewItKeepsItsPlace) {
  list->scrollTo(730);
  for (int i = 0; i < 2; ++i) list->clear();
  fill(20);
  EXPECT_EQ(730, list->offset());
  list->clear();
  fill(6);
  // Six rows are 600 high in a window of 500, so 100 is the furthest offset and 730 is cut down to
  // it.
  EXPECT_EQ(100, list->offset());
}

// --- the others

using WidgetsTest = Painted;

TEST_F(WidgetsTest, ACountdownFollowsTheDevicesClockAndEndsOnce) {
  Object owner;
  int ends = 0;
  auto time = add(make<CountdownText>(200, 40, Fonts::BOOGALOO));
  // 90061 is 86400 + 3600 + 60 + 1, one of each unit.
  time->startSeconds(90061, {&owner, [&] { ++ends; }});
  EXPECT_EQ("1d 01:01'01", time->text());
  clock().pass(90000);  // the app is asleep
  step(1.1);
  // 59.9 seconds are left, and a begun second is shown as a whole one.
  EXPECT_EQ("01'00", time->text());
  step(59);
  EXPECT_EQ(0, ends);
  step(5);
  EXPECT_EQ("00'00", time->text());
  EXPECT_EQ(1, ends);
}

TEST_F(WidgetsTest, InputsLiveWithTheirScreenAndTabLeadsThroughThem) {
  auto screen = show<Component>({{SCALE, 0.5}});
  auto field = [&](double y) {
    return screen->addComp(
        make<InputField>(InputContext::inputProflNameTextFactory, Rectangle{100, y, 500, 80}));
  };
  // Made out of order on purpose of the check: TAB must go by position, from 100 to 500, and pass
  // over the field at 300, which the quad hides.
  auto last = field(500), first = field(100), covered = field(300);
  screen->addQuad(700, 100, 0, {{Y, 290}});
  EXPECT_EQ(50, first->input().fontSize());
  last->updatePlaceholder("Name");

  tap(100, 70);
  PhoneServices::ME->clipboard("a\tb\r\nc\n");
  App::ME->key(CONTROL, true);
  key('V');
  App::ME->key(CONTROL, false);
  // The tab and the line break "\r\n" each become one space, and the break at the end is dropped.
  EXPECT_EQ("a b c", first->typed());
  EXPECT_EQ("", last->typed());

  key(TAB);
  EXPECT_TRUE(last->input().hasFocus());
  Object owner;
  int sent = 0;
  last->input().submit = {&owner, [&] { ++sent; }};
  key(ENTER);
  EXPECT_EQ(1, sent);
  EXPECT_TRUE(last->input().hasFocus());
  screen->hide();
  step();
  EXPECT_EQ(nullptr, TextInput::focused());
}

TEST_F(WidgetsTest, PlatesStayEnabledAfterAClick) {
  add(make<Quad>(768, 1024, 0xFFEEAC));
  double y = 20;
  for (auto color : {PlateStyle::GREEN, PlateStyle::RED, PlateStyle::BLUE, PlateStyle::ORANGE}) {
    PlateStyle style{.color = color, .width = 230, .sound = nullptr};
    auto up = show(make<PlateButton>("PLAY", style), {{X, 20}, {Y, y}});
    // This plate stays pressed for the picture, between one that was tapped and one that is
    // disabled.
    show(make<PlateButton>("CONFIRMAÇÃO", style), {{X, 270}, {Y, y}})->doPress();
    show(make<PlateButton>("Buy", style), {{X, 520}, {Y, y}})->disable();
    tap(60, y + 30);
    EXPECT_TRUE(up->isEnabled() && !up->pressed());
    y += 110;
  }
  step();
  picture("plates");
}

TEST(Carry, WhatIsNeededMustBeOfItsKind) {
  Carry carry({"COINS", 3});
  EXPECT_EQ("COINS", carry.text(0));
  // Item 1 is the number 3, not a text, so the fallback is returned. Without a fallback, a wrong
  // kind or an index past the end throws.
  EXPECT_EQ("FEATURE", carry.text(1, "FEATURE"));
  EXPECT_THROW(carry.object<Component>(0), WrongCarry);
  EXPECT_THROW(carry.handler(1), WrongCarry);
  EXPECT_THROW(carry.number(2), WrongCarry);
}

}  // namespace
}  // namespace varlo
