/*
 * Checks how components build themselves, take properties, pass on touches and end, with the
 * stress on disposal while one of their callbacks is still running. A test shows a component,
 * moves time on with step and then reads pixels, properties or a counter that the callbacks raise.
 * Weak pointers are used where a test must prove that memory is let go. Delayed calls that have
 * fired are swept on PING_EVENT, so the tests that look for their absence dispatch it by hand.
 */
#include "view/component.h"

#include "engine/net/pinger.h"
#include "support/screens.h"
#include "view/animation/frame_clip.h"
#include "view/animation/storyboard.h"
#include "view/animation/tween.h"
#include "view/touchable_component.h"

namespace view {
namespace {

struct ComponentTest : OnScreen {};

TEST_F(ComponentTest, IsBuiltOnce) {
  struct Screen : Component {
    // The place depends on the number of builds: the first puts the quad at 10 to 20, the second
    // at 20 to 30, so the pixel at 25 is red only if redraw has built anew.
    void draww() override { addQuad(10, 10, 0xFF0000, {{X, 10.0 * ++built}}); }
    int built = 0;
  };
  auto screen = show<Screen>();
  screen->draw();
  EXPECT_EQ(screen->built, 1);
  screen->redraw();
  EXPECT_EQ(screen->built, 2);
  EXPECT_COLOR(0xFF0000, pixel(25, 5));
}

TEST_F(ComponentTest, PropertiesActInTheirOrder) {
  paint("chest", 40, 20, 0x00FF00);
  auto screen = show<Component>();
  // The pivot is set first, at 20, 10 of the 40 by 20 picture. With scale 2 the left edge is then
  // 100 - 2 * 20 = 60 and the top 50 - 2 * 10 = 30.
  auto chest = screen->addImage("chest", {{CENTER_PIVOTS, true}}, {{X, 100}, {Y, 50}, {SCALE, 2}});
  auto beside = screen->addQuad(10, 10, 0x0000FF, {{CENTER_RELATIVE_TO, chest}, {XD, 60}});
  EXPECT_EQ(chest->bounds(), (Rectangle{60, 30, 80, 40}));
  EXPECT_COLOR(0x00FF00, pixel(62, 32));
  EXPECT_COLOR(0x0000FF, pixel(beside->x() + 5, beside->y() + 5));
}

TEST_F(ComponentTest, TouchesPassOnceATouchableOneIsInside) {
  auto inner = make<Component>(), outer = make<Component>(), late = make<Component>();
  late->addChild(make<Component>());
  EXPECT_FALSE(late->touchable());
  inner->addChild(make<TouchableComponent>());
  outer->addChild(inner);
  EXPECT_TRUE(inner->touchable() && outer->touchable());

  auto parent = make<Component>();
  parent->addChild(late);
  // late changes after it has joined parent. The change reaches the direct parent of the new child
  // and climbs no further.
  late->addChild(make<TouchableComponent>());
  EXPECT_TRUE(late->touchable());
  EXPECT_FALSE(parent->touchable());

  outer->touchable(false);
  outer->addChild(make<TouchableComponent>());
  EXPECT_FALSE(outer->touchable()) << "what was switched off stays off";
}

TEST_F(ComponentTest, MissingPicturesAreMagentaAndLoggedOnce) {
  missingContent.allow(Missing::PICTURE, {"nowhere"});
  auto screen = show<Component>();
  screen->addImage("nowhere");
  screen->addImage("nowhere", {{X, 50}});
  EXPECT_COLOR(0xFF00FF, pixel(8, 8));
}

TEST_F(ComponentTest, BackgroundsAreDrawnWithoutBlending) {
  paint("beach", 1536, 2048, 0x112233);
  auto screen = make<Component>();
  EXPECT_EQ(screen->addImage("beach")->blendMode(), BlendMode::NONE);
  EXPECT_EQ(screen->addImage("beach", {{BLEND_MODE, "add"}})->blendMode(), BlendMode::ADD);
}

struct PrizePanel : Component {
  static inline Weak<PrizePanel> ME;
  PrizePanel() { singleton(ME, this); }
};

TEST_F(ComponentTest, OneOfAKindGivesWayWhenItIsDisposedOf) {
  auto first = show<PrizePanel>();
  EXPECT_THROW(make<PrizePanel>(), Error);
  first->dispose();
  auto second = show<PrizePanel>();
  // The first panel gave up its claim at dispose, though this reference kept its memory. Its end
  // must not clear ME, which names the second panel by now.
  first = nullptr;
  step();
  EXPECT_EQ(PrizePanel::ME.get(), second.get());
}

TEST_F(ComponentTest, ShowsAndHidesWhatIsThere) {
  auto screen = show<Component>();
  Ref<Quad> absent, quad = screen->addQuad(10, 10, 0);
  screen->hide(absent, quad);
  EXPECT_FALSE(quad->visible());
  screen->show(absent, quad);
  EXPECT_TRUE(quad->visible());
}

TEST_F(ComponentTest, AChildThatCallsBackAsItGoesFindsItDisposedOf) {
  struct Child : Component {
    void dispose() override {
      going();
      Component::dispose();
    }
    Callback<> going;
  };
  auto screen = show<Component>();
  std::string told;
  // Runs inside the parent's own dispose. By then the parent counts as disposed of and has left
  // the stage, a new delayed call on it must not fire, and a second dispose must do nothing, or
  // told would hold more than one "gone".
  screen->addComp<Child>()->going = {screen.get(), [&] {
                                       told += screen->isDisposed() && !screen->parent() ? "gone" : "there";
                                       screen->delayCall2({screen.get(), [&] { told += " late"; }}, 0.1);
                                       screen->dispose();
                                     }};
  screen->dispose();
  step(0.2);
  EXPECT_EQ(told, "gone");
}

TEST_F(ComponentTest, KeyedCallsReplaceEachOther) {
  auto screen = show<Component>();
  std::string calls;
  auto call = [&](const char* name, double seconds) {
    return view::juggler->delayCall({screen.get(), [&calls, name] { calls += name; }}, seconds);
  };
  // b takes the place of a under the same key. The false on the third call leaves b running beside
  // c, hence "bc".
  screen->delayCall("hint", call("a", 0.1));
  screen->delayCall("hint", call("b", 0.1));
  screen->delayCall("hint", call("c", 0.1), false);
  step(0.2);
  EXPECT_EQ(calls, "bc");
  // Both have fired, but the entry stays until the sweep, so the key still counts as running and
  // can be destroyed once.
  EXPECT_TRUE(screen->delayRunning("hint"));
  EXPECT_TRUE(screen->destroyCall("hint"));
  EXPECT_FALSE(screen->destroyCall("hint"));
  screen->delayCall("late", call("", 0.1));
  step(0.2);
  Pinger::ME->PING_EVENT.dispatch(1);
  EXPECT_FALSE(screen->delayRunning("late")) << "what has fired is forgotten in time";
  screen->delayCall2({screen.get(), [&] { calls += "d"; }}, 0.1);
  screen->dispose();
  step(0.2);
  EXPECT_EQ(calls, "bc");
}

TEST_F(ComponentTest, WhatFiredMayTakeOtherComponentsAlong) {
  auto screen = show<Component>();
  screen->delayCall2({screen.get(), [] {}}, 60);
  std::vector<std::weak_ptr<Component>> cards;
  for (int i = 0; i < 3; ++i) {
    auto card = make<Component>();
    card->delayCall2({card.get(), [] {}}, 60);
    // This callback holds the last reference to the card. The test checks that the card is freed after the
    // callback has run.
    screen->delayCall2({screen.get(), [card] {}}, 0.1);
    cards.push_back(card);
  }
  screen->delayCall("nothing", view::juggler->delayCall({}, 0.1));
  EXPECT_FALSE(screen->delayRunning("nothing"));
  step(0.2);
  // The sweep drops the fired calls, and with each its card, whose own pending call must go too
  // while the sweep is under way.
  Pinger::ME->PING_EVENT.dispatch(1);
  step();
  for (const auto& card : cards) EXPECT_TRUE(card.expired());
}

/// The component that the test disposes of in the middle of an event.
enum class Victim { BUTTON, SCREEN, PARENT_OF_SCREEN };

struct DisposalTest : ComponentTest, testing::WithParamInterface<Victim> {
  DisposalTest() {
    house = show<Component>();
    screen = house->addComp<TouchableComponent>();
    button = screen->addComp<TouchableComponent>({{ENABLED, true}});
    button->addQuad(50, 50, 0xFFFFFF);
    house->touchable(true);
  }
  /// Disposes of the component that the test has chosen, while an event is being handled. First drops the
  /// test's own references, so that only the stage still holds the components.
  void fall() {
    // The pointer is read before the references are cleared. A second run would find them null, so
    // a handler that runs twice cannot pass unnoticed.
    DisplayObject* victim = GetParam() == Victim::BUTTON   ? button.get()
                            : GetParam() == Victim::SCREEN ? static_cast<DisplayObject*>(screen.get())
                                                           : house.get();
    house = nullptr, screen = button = nullptr;
    ++falls;
    victim->dispose();
  }
  Callback<> handler() {
    return {&owner, [this] { fall(); }};
  }

  // Owns the callbacks in place of the three components, so they stay valid when their source is
  // disposed of.
  Object owner;
  Ref<Component> house;
  Ref<TouchableComponent> screen, button;
  int falls = 0;
};

TEST_P(DisposalTest, InItsOwnPress) {
  step();
  button->PRESS.listen({&owner, [this] { fall(); }});
  // A press that has removed the button must not be followed by a click, which would raise falls
  // to 2.
  button->CLICK.listen({&owner, [this] { ++falls; }});
  tap(20, 20);
  step();
  EXPECT_EQ(falls, 1);
  EXPECT_COLOR(0x000000, pixel(20, 20));
}

TEST_P(DisposalTest, InItsOwnTween) {
  MTween->to(button, 0.1, {{X, 300}, {ON_UPDATE, {&owner, [this] { fall(); }}}}, "linear", true);
  step(0.5);
  EXPECT_EQ(falls, 1);
}

TEST_P(DisposalTest, InItsOwnDelayedCall) {
  button->delayCall2(handler(), 0.1);
  step(0.5);
  EXPECT_EQ(falls, 1);
}

TEST_P(DisposalTest, InItsOwnScene) {
  button->playSteps({{0.1, handler()}, {0.2, handler()}});
  step(0.5);
  EXPECT_EQ(falls, 1);
}

INSTANTIATE_TEST_SUITE_P(, DisposalTest,
                         testing::Values(Victim::BUTTON, Victim::SCREEN, Victim::PARENT_OF_SCREEN));

TEST_F(ComponentTest, AScreenThatClosesItselfFinishesWhatItDoes) {
  struct Popup : Component {
    explicit Popup(std::string& told) : told(told) {}
    void draww() override {
      auto button = addComp<TouchableComponent>({{ENABLED, true}, {CLICK, {this, &Popup::close}}});
      button->addQuad(50, 50, 0xFFFFFF);
      delayCall2({this, &Popup::close}, 0.5);
    }
    void close() {
      // The member word is read after dispose. The stage held the last reference, so the object
      // has to outlive the running call.
      dispose();
      told += word;
    }
    std::string& told;
    std::string word = "bye ";
  };
  std::string told;
  // The two lie on top of each other. The tap closes one, whose timer must then stay silent, and
  // the other closes by its timer after 0.5 s, which makes two words and not three.
  for (int i = 0; i < 2; ++i) show(make<Popup>(told));  // only the stage holds them
  step();
  tap(10, 10);
  EXPECT_EQ(told, "bye ");
  step(1);
  EXPECT_EQ(told, "bye bye ");
}

TEST_F(ComponentTest, AScreenClosedInFullSwingIsSilent) {
  paint("coin0", 5, 5, 0xFFFF00);
  struct Screen : Component {
    void draww() override {
      for (int i = 0; i < 40; ++i) {
        auto coin = addQuad(5, 5, 0xFFFFFF);
        auto card = addComp();
        // These tweens would end at 1 s and the steps below call at 0.6 s, both after the 0.3 s at
        // which the screen is closed.
        MTween->to(coin, 1, {{X, 300}, {ON_COMPLETE, {this, &Screen::late}}}, "easeOutBounce", true);
        MTween->timeline({MTween->to(card, 0.4, {{Y, 100}}), MTween->callback({this, &Screen::late}, 0.1)})
            ->play();
      }
      playAnima(addMovie("coin"), 50, {this, &Screen::late});
      playSteps({{0.6, {this, &Screen::late}}});
    }
    void late() { ++calls; }
    int calls = 0;
  };
  auto screen = show<Screen>();
  step(0.3);
  screen->dispose();
  step(2);
  EXPECT_EQ(screen->calls, 0);
  std::weak_ptr<Screen> memory = screen;
  screen = nullptr;
  step();
  EXPECT_TRUE(memory.expired());
}

TEST_F(ComponentTest, SleepHoldsDisposalAndTime) {
  auto screen = show<Component>();
  auto coin = screen->addQuad(10, 10, 0xFFFFFF);
  MTween->to(coin, 1, {{X, 100}}, "linear", true);
  step(0.5);

  ActivationController::ME->sleep();
  // Sleeping holds back the disposal, stopping the layer holds back time; the test needs both.
  layer().stop(true);
  step(5);
  screen->dispose();
  EXPECT_NEAR(coin->x(), 50, 2);
  EXPECT_EQ(screen->parent(), &root());

  layer().start();
  ActivationController::ME->wakeup();
  EXPECT_EQ(screen->parent(), nullptr);
  EXPECT_TRUE(screen->isDisposed());
}

TEST_F(ComponentTest, WakingRunsOnlyWhatWaited) {
  auto& gate = *ActivationController::ME;
  Object owner;
  int calls = 0;
  // When wakeup runs this, it offers another call, which must wait for the next wakeup instead of
  // joining the current one.
  Callback<> again(&owner, [&] {
    ++calls;
    gate.offer({&owner, [&] { ++calls; }});
  });
  gate.sleep();
  EXPECT_TRUE(gate.offerGpuView2(again));
  gate.wakeup();
  EXPECT_EQ(calls, 1);
  // Awake, the gate refuses the call and keeps nothing; had it kept this one, the second wakeup
  // would end at 3.
  EXPECT_FALSE(gate.offerGpuView2(again));
  gate.wakeup();
  EXPECT_EQ(calls, 2);
}

}  // namespace
}  // namespace view
