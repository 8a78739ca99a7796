/*
 * Simulated fingers, pointers and keys act on a component, and its signals append letters to a
 * string, so one comparison checks both which signals came and in what order. The first group
 * covers the plain touchable component: what counts as a click, and how keys imitate a finger
 * without getting stuck. The second covers buttons, whose state is read from the colour on the
 * screen; a frame has to be drawn after an input before that colour is valid.
 */
#include "qorbin/statics.h"
#include "support/screens.h"
#include "view/buttons/simple_button.h"
#include "view/touchable_component.h"

namespace view {
namespace {

struct TouchableTest : OnScreen {
  TouchableTest() {
    // With its quad the card covers 100 to 300 in both directions. The points 150 and 250 are on
    // it, 500 is not.
    card = show<TouchableComponent>({{X, 100}, {Y, 100}});
    card->addQuad(200, 200, 0xFFFFFF);
    card->PRESS.listen(note("P"));
    card->RELEASE.listen(note("R"));
    card->CLICK.listen(note("C"));
  }
  Handler note(const char* what) {
    // The handler keeps the bare pointer to the text, which is fine for the literals passed here.
    return {&owner, [this, what] { heard += what; }};
  }
  std::string after(double x, double y) {
    press(150, 150);
    release(x, y);
    // Returns the letters and empties the string, so the next gesture starts from nothing.
    return std::exchange(heard, "");
  }

  Object owner;
  Ref<TouchableComponent> card;
  std::string heard;
};

TEST_F(TouchableTest, AClickIsAReleaseNearThePress) {
  EXPECT_EQ(after(150, 150), "") << "not enabled yet";
  card->enable();
  // The finger moves about 11 units here, which is still a click. The next line moves it 25, and
  // the click is lost although the finger is still on the card.
  EXPECT_EQ(after(160, 145), "PRC");
  EXPECT_EQ(after(175, 150), "PR");
  EXPECT_EQ(after(500, 500), "PR") << "the finger has left, and still lets go of the card";
  card->block();
  EXPECT_EQ(after(150, 150), "");
  card->unblock();
  card->disable();
  EXPECT_EQ(after(150, 150), "");
}

TEST_F(TouchableTest, ASlideIsNoClick) {
  card->enable();
  press(150, 150);
  // The flag is shared by all touchable components and concerns the press now going on. It
  // suppresses the click but not the release.
  TouchableComponent::ignoreClick(true);
  release(150, 150);
  EXPECT_EQ(std::exchange(heard, ""), "PR");
  EXPECT_EQ(after(150, 150), "PRC") << "the next press clears it";

  press(250, 250);
  TouchableComponent::ignoreClick(true);
  release(250, 250);
  EXPECT_EQ(heard, "PR") << "wherever the release before was";
}

TEST_F(TouchableTest, AnErrorOfItsOwnDoesNotDeafenIt) {
  struct Faulty : TouchableComponent {
    void dispatchPress(const Touch* touch) override {
      // The error comes before the base class has sent PRESS, so only the second round can add a
      // "P". That it does shows that the failed press has not left the component stuck.
      if (++presses == 1) throw MorveskError("the first press fails");
      TouchableComponent::dispatchPress(touch);
    }
    int presses = 0;
  };
  auto faulty = show<Faulty>({{X, 400}, {Y, 100}, {ENABLED, true}, {PRESS, note("P")}});
  faulty->addQuad(200, 200, 0xFFFFFF);
  for (int i = 0; i < 2; ++i) {
    press(450, 150);
    release(450, 150);
  }
  EXPECT_EQ(heard, "P");
}

TEST_F(TouchableTest, ItsDelaysEndWithIt) {
  auto other = show<UberTouchableComponent>();
  other->delay({&owner, [this] { heard += "D"; }}, 0.1);
  other->dispose();
  step(0.2);
  EXPECT_EQ(heard, "");
}

TEST_F(TouchableTest, HearsThePointerComeAndLeave) {
  card->enable();
  card->HOVER_ONCE.listen(note("+"));
  card->UNHOVER.listen(note("-"));
  // Three positions on the card and two beside it give one signal for coming and one for leaving,
  // not one for each movement.
  for (double x : {150, 160, 170, 500, 510}) drag(x, 150);
  EXPECT_EQ(heard, "+-");
}

TEST_F(TouchableTest, KeysPressIt) {
  constexpr int enter = 13, space = 32, other = 37;
  // These two hide the fixture's press and release: from here on the argument is a key code and
  // not a position.
  auto press = [](int code) { App::ME->key(code, true); };
  auto letGo = [](int code) { App::ME->key(code, false); };
  card->assignKeys({enter, space});
  card->enable();
  press(enter);
  // A second key while the first is held is no new press. The two keys together give one P and,
  // once both are up, one R and one C.
  press(space);
  press(other);
  EXPECT_EQ(heard, "P");
  letGo(space);
  letGo(enter);
  EXPECT_EQ(std::exchange(heard, ""), "PRC");

  // If a button is disabled while its key is down, it does not notice the release. It must still react to the
  // next press.
  press(enter);
  card->disable();
  letGo(enter);
  card->enable();
  press(enter);
  EXPECT_EQ(std::exchange(heard, ""), "PP");
  BlockKeyboard::ME->block(*card, true);
  letGo(enter);
  BlockKeyboard::ME->block(*card, false);
  press(enter);
  EXPECT_EQ(std::exchange(heard, ""), "RP") << "the blocked release ended the press, and was no click";
  // A cancelled key ends the press like a finger that was taken away: a release without a click.
  KeyEvent lost{.keyCode = enter, .cancelled = true};
  stage().keys(lost);
  EXPECT_EQ(std::exchange(heard, ""), "R");
  press(enter);
  // Hiding the card while the key is down also ends in a release without a click, and a hidden
  // card ignores the next key.
  card->hide();
  letGo(enter);
  EXPECT_EQ(std::exchange(heard, ""), "PR");
  heard.clear();
  press(enter);
  EXPECT_EQ(heard, "");
}

TEST_F(TouchableTest, AKeyPressesOnlyWhatAFingerCould) {
  constexpr int enter = 13;
  card->assignKeys({enter});
  card->enable();
  auto pressed = [&] {
    key(enter);
    return std::exchange(heard, "");
  };
  EXPECT_EQ(pressed(), "PRC");
  // The page covers 0 to 400 and so the whole card. A key must not press what a finger could not
  // reach; once the page lets touches through, the key works again.
  auto page = add(make<Quad>(400, 400));
  EXPECT_EQ(pressed(), "") << "a page lies over it";
  page->touchable(false);
  EXPECT_EQ(pressed(), "PRC");
  auto splash = make<Quad>(400, 400);
  App::ME->overlay(OverlayLevel::SPLASH).addChild(splash);
  EXPECT_EQ(pressed(), "") << "something lies above the game";
  splash->removeFromParent(true);
  // Switching off pointer input silences the keys as well, though no pointer is involved.
  App::ME->pointerInput(false);
  EXPECT_EQ(pressed(), "");
  App::ME->pointerInput(true);

  App::ME->key(enter, true);
  // Whether the card can be reached is decided when the key goes down. The page that now covers it
  // does not take the click away.
  page->touchable(true);
  App::ME->key(enter, false);
  EXPECT_EQ(std::exchange(heard, ""), "PRC")
      << "what comes while the key is down does not keep the card down";
}

TEST_F(TouchableTest, AKeyThatWasDownBeforePressesNothing) {
  constexpr int enter = 13;
  card->assignKeys({enter});
  App::ME->key(enter, true);
  card->enable();
  // The key went down while the card was disabled. Neither the further key-down nor the release
  // may count as a press after that.
  App::ME->key(enter, true, true);
  App::ME->key(enter, false);
  EXPECT_EQ(heard, "");
}

TEST_F(TouchableTest, NamesItselfAndItsSignalsInPropertyLists) {
  struct StoreButton : TouchableComponent {
    void draww() override {
      inner = addComp<TouchableComponent>({{ENABLED, true}, {PRESS, {this, &StoreButton::onInner}}});
      inner->addQuad(50, 50, 0xFFFFFF);
    }
    // Becomes true only if the handler is given the inner component itself as the sender, along
    // with a touch.
    void onInner(TouchableComponent* sender, const Touch* touch) { told = sender == inner.get() && touch; }
    Ref<TouchableComponent> inner;
    bool told = false;
  };
  auto button = show<StoreButton>();
  EXPECT_EQ(button->RELEASE.id(), "StoreButton_RELEASE");
  step();
  tap(10, 10);
  EXPECT_TRUE(button->told);
}

/// A button with a different colour for each state.
struct Lamp : ButtonComponent {
  using ButtonComponent::ButtonComponent;
  Ref<Component> defaultComp() override { return look(0x00FF00); }
  Ref<Component> pressedComp() override { return look(0xFFFF00); }
  Ref<Component> disabledComp() override { return look(0x808080); }
  // All states are 60 by 60, so the pixel at (30, 30) lies in the middle and its colour names the
  // state.
  static Ref<Component> look(std::uint32_t color) { return createState(nullptr, make<Quad>(60, 60, color)); }
};

struct ButtonTest : OnScreen {
  Ref<Lamp> lamp(ButtonSwitches switches) { return show(make<Lamp>(switches)); }
  std::uint32_t whilePressed() {
    press(30, 30);
    // The pressed look has to be drawn before it can be read. The second step does the same for
    // the look after the release.
    step();
    auto color = pixel(30, 30);
    release(30, 30);
    step();
    return color;
  }
};

TEST_F(ButtonTest, GoesBackAfterEachRelease) {
  auto button = lamp({.hasPressedState = true});
  EXPECT_COLOR(0x00FF00, pixel(30, 30));
  EXPECT_COLOR(0xFFFF00, whilePressed());
  EXPECT_COLOR(0x00FF00, pixel(30, 30));
}

TEST_F(ButtonTest, WithADisabledLookItWorksOnce) {
  auto button = lamp({.hasPressedState = true, .hasDisabledState = true});
  int clicks = 0;
  button->CLICK.listen({button.get(), [&] { ++clicks; }});
  whilePressed();
  EXPECT_COLOR(0x808080, pixel(30, 30));
  // The button switched itself off after the first click, so this press changes neither the colour
  // nor the number of clicks.
  EXPECT_COLOR(0x808080, whilePressed());
  EXPECT_EQ(clicks, 1);
  button->enable();
  EXPECT_COLOR(0xFFFF00, whilePressed());
  EXPECT_EQ(clicks, 2);
}

TEST_F(ButtonTest, AToggleFlips) {
  auto button = lamp({.hasDisabledState = true, .toggleable = true});
  // A toggle still answers while it shows its disabled look, unlike the button above; otherwise
  // the second press could not bring the green back.
  for (std::uint32_t color : {0x808080, 0x00FF00, 0x808080}) {
    whilePressed();
    EXPECT_COLOR(color, pixel(30, 30));
  }
}

TEST_F(ButtonTest, AFingerThatLetsGoElsewherePressesNothing) {
  for (bool toggleable : {false, true}) {
    auto button = lamp({.hasPressedState = true, .hasDisabledState = true, .toggleable = toggleable});
    int releases = 0;
    button->RELEASE.listen({button.get(), [&] { ++releases; }});
    step(0.7);  // the second button stands where the first one was
    press(30, 30);
    // The finger ends far below the button, which returns to its default look and sends no
    // RELEASE. The plain touchable component does send one in that case.
    drag(30, 200);
    release(30, 200);
    step();
    EXPECT_EQ(releases, 0);
    EXPECT_COLOR(0x00FF00, pixel(30, 30));
    // A move of 50 units is too far for a click, so it is RELEASE that is counted here.
    press(5, 30);
    release(55, 30);
    EXPECT_EQ(releases, 1) << "it may move on the button";
    button->dispose();
  }
}

TEST_F(ButtonTest, APlainOneIsAPictureWithAText) {
  missingContent.allow(Missing::FONT, {"Verdana"});
  paint("up", 60, 60, 0x00FF00);
  paint("down", 60, 60, 0xFFFF00);
  auto screen = show<Component>();
  auto button = screen->addButton("up", "OK", "down", "", {{NAME, "ok"}});
  int clicks = 0;
  button->CLICK.listen({button.get(), [&] { ++clicks; }});
  // Near the corner, so that the pixel shows the picture and not the text.
  press(5, 5);
  step();
  EXPECT_COLOR(0xFFFF00, pixel(5, 5));
  release(5, 5);
  step();
  EXPECT_COLOR(0x00FF00, pixel(5, 5));
  EXPECT_EQ(clicks, 1);
  button->label("GO");
  // The first two children are the normal and the pressed look, each with its text as the second
  // child. A new label has to reach both, or the old text would appear on pressing. The casts rely
  // on this order of children.
  for (int look : {0, 1}) {
    auto& state = static_cast<Container&>(*button->getChildAt(look));
    EXPECT_EQ(static_cast<TextField&>(*state.getChildAt(1)).text(), "GO");
  }
}

TEST_F(ButtonTest, ItsOwnerMayDecide) {
  // Without the automatic change the button keeps its pressed look after the release, until its
  // owner calls enable().
  auto button = lamp({.hasPressedState = true, .autoEnableDisable = false});
  whilePressed();
  EXPECT_COLOR(0xFFFF00, pixel(30, 30));
  button->enable();
  step();
  EXPECT_COLOR(0x00FF00, pixel(30, 30));
}

}  // namespace
}  // namespace view
