/*
 * Checks the parts that other platform code rests on: callbacks bound to an owner, signals,
 * properties, values that convert between text and number, replaceable singletons and the loop.
 * Callbacks carry much of this, since signals, handler properties and posted work all take them
 * together with an owner. Most tests write down the order of calls as letters in a string and
 * compare it at the end.
 */
#include "platform/core/value.h"
#include "support/isolated_test.h"

using namespace platform;

namespace {

struct Base : Object {};
struct Button : Base {
  int presses = 0;
};

struct Screen : Object {
  void nothing() { calls += "n"; }
  void withBase(Base*) { calls += "b"; }
  void withButton(Button* button) { calls += "B" + std::to_string(++button->presses); }
  void withBoth(Object*, const Touch* touch) { calls += touch ? "t" : "-"; }
  std::string calls;
};

TEST(CallbackTest, TakesWhatItsFunctionTakes) {
  Screen screen;
  Button button;
  for (Handler handler : {Handler(&screen, &Screen::nothing), Handler(&screen, &Screen::withBase),
                          Handler(&screen, &Screen::withButton), Handler(&screen, &Screen::withBoth),
                          Handler(&screen, [&screen](Button*) { screen.calls += "L"; }),
                          Handler(&screen, [&screen] { screen.calls += "l"; })}) {
    // Each function takes as many of the two arguments as it declares. The missing touch makes
    // withBoth write "-", and withButton counts its first press, which gives B1.
    handler(&button, nullptr);
  }
  EXPECT_EQ(screen.calls, "nbB1-Ll");
  // A Screen is no Button, so the call throws instead of passing on a pointer of the wrong type.
  EXPECT_THROW(Handler(&screen, &Screen::withButton)(&screen, nullptr), Error);
}

TEST(CallbackTest, FallsSilentWithItsOwner) {
  auto screen = std::make_unique<Screen>();
  Callback<> callback(screen.get(), &Screen::nothing);
  Weak<Screen> weak(screen.get());
  EXPECT_TRUE(callback);
  screen.reset();
  EXPECT_FALSE(callback);
  EXPECT_FALSE(weak);
  // The screen is destroyed, so this call must do nothing; reaching nothing() would write into
  // freed memory.
  callback();
}

TEST(CallbackTest, ComparesByOwnerAndFunction) {
  Screen one, two;
  using C = Callback<>;
  EXPECT_EQ(C(&one, &Screen::nothing), C(&one, &Screen::nothing));
  EXPECT_NE(C(&one, &Screen::nothing), C(&two, &Screen::nothing));
  C lambda(&one, [] {});
  C copy = lambda;
  EXPECT_EQ(lambda, copy);
  // Two lambdas have different types even when they read the same. To remove a lambda from a
  // signal later, keep the callback and pass it or a copy, as the next test does with last.
  EXPECT_NE(lambda, C(&one, [] {}));
}

TEST(SignalTest, ForgetsListenersWhoseOwnersHaveGone) {
  Signal<> pressed;
  Object stays;
  Callback<> last{&stays, [] {}};
  for (int i = 0; i < 3; ++i) {
    // This owner is destroyed at the end of each round, so its listener must not count in empty()
    // afterwards.
    Object screen;
    pressed.listen({&screen, [] {}});
  }
  pressed.listen(last);
  pressed.unlisten(last);
  EXPECT_TRUE(pressed.empty());
}

TEST(PropertyTest, AKeyThatAnObjectLacksNamesBoth) {
  Screen screen;
  try {
    // Screen does not take X, and the message must name both the class and the key.
    apply(screen, {{Key::X, 150}, {Key::RELEASE, {&screen, &Screen::nothing}}});
    FAIL();
  } catch (const Error& error) {
    EXPECT_EQ(error.message, "Screen has no property x");
  }
}

TEST(ValueTest, ReadsTextsAsNumbersAndBack) {
  // Whole numbers drop the fraction toward zero and wrap at 32 bits: 4294967297 is 2 to the power
  // of 32 plus 1, so it becomes 1. What is not finite becomes 0.
  struct {
    const char* text;
    double number;
    int whole;
  } cases[] = {{"42", 42, 42},
               {"0x10", 16, 16},
               {" 7 ", 7, 7},
               {"", 0, 0},
               {"12.9", 12.9, 12},
               {"-3.5", -3.5, -3},
               {"7px", NAN, 0},
               {"1,5", NAN, 0},
               {"1e3", 1000, 1000},
               {"-Infinity", -INFINITY, 0},
               {"4294967297", 4294967297.0, 1}};
  for (auto& c : cases) {
    double number = Value(c.text).toNumber();
    // NaN is not equal to itself, so it needs its own comparison.
    EXPECT_TRUE(number == c.number || (std::isnan(number) && std::isnan(c.number))) << c.text;
    EXPECT_EQ(Value(c.text).toInt(), c.whole) << c.text;
  }
  EXPECT_EQ(Value(5.0).toText(), "5");
  EXPECT_EQ(Value(1.5).toText(), "1.5");
  EXPECT_EQ(Value(0.1).toText(), "0.1");
  EXPECT_EQ(Value(1e21).toText(), "1e+21");
  EXPECT_EQ(Value(1e-7).toText(), "1e-7");
  // Numbers below 1e21 are written out in full, with zeros after the digits that a double can tell
  // apart.
  EXPECT_EQ(Value(123456789012345680000.0).toText(), "123456789012345680000");
  EXPECT_EQ(Value(Value::List{1, "a", nullptr}).toText(), "1,a,null");
}

struct Context : Object {
  static inline Singleton<Context> ME;
  virtual int kind() { return 1; }
};
struct GameContext : Context {
  // A second way to the same place as Context::ME, typed as the derived class.
  static inline SingletonAs<GameContext, Context> ME;
  int kind() override { return 2; }
};

class SingletonTest : public IsolatedTest {};

TEST_F(SingletonTest, AnotherClassCanTakeThePlace) {
  EXPECT_EQ(Context::ME->kind(), 1);
  Context::ME.use<GameContext>();
  EXPECT_EQ(Context::ME->kind(), 2);
  EXPECT_EQ(GameContext::ME.get(), Context::ME.get());
  // The place is static and outlasts the test, so the plain Context goes back in.
  Context::ME.use<Context>();
}

class LoopTest : public IsolatedTest {};

TEST_F(LoopTest, WorkPostedInATurnWaitsForTheNext) {
  Screen screen;
  std::string order;
  Loop::ME->post({&screen, [&] {
                    order += "1";
                    Loop::ME->post({&screen, [&] { order += "3"; }});
                  }});
  // An exception in one piece of work must not keep the next one from running in the same turn.
  Loop::ME->post({&screen, [&] { throw Error("reported, not thrown"); }});
  Loop::ME->post({&screen, [&] { order += "2"; }});
  Loop::ME->turn();
  EXPECT_EQ(order, "12");
  Loop::ME->turn();
  EXPECT_EQ(order, "123");
}

}  // namespace
