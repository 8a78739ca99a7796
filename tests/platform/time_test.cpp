/*
 * Feeds time by hand to delayed calls, tweens and timers, and compares the diary they write with
 * the order and values expected. Juggler tests pass seconds through step, where each number is one
 * pass, while timer tests move the clock and then turn the loop. The holder is both the target of
 * the tweens and the owner of the callbacks, so letting it go also shows what happens to work that
 * is still waiting.
 */
#include "platform/time/juggler.h"
#include "platform/time/timer.h"
#include "support/isolated_test.h"

namespace platform {
namespace {

/// Holds numbers that can be tweened, and records calls in a diary.
class Holder : public Object {
 public:
  void set(Key key, const Value& value) override { at(key) = value.toNumber(); }
  // The cast lets reading and writing share one lookup; nothing is changed here.
  Value get(Key key) const override { return const_cast<Holder*>(this)->at(key); }
  // The owner goes along with the function, so a call can be dropped once its holder is gone. The
  // text is copied into the lambda because it outlives this method.
  Callback<> note(std::string text) {
    return {this, [this, text] { diary += text + " "; }};
  }
  // Reads the value when it is called, not when it is made, so the diary shows the number at that
  // moment.
  Handler noteValue(std::string text) {
    return {this, [this, text] { diary += text + numberToText(value) + " "; }};
  }

  double value = 0;
  double color = 0;
  std::string diary;

 private:
  // Other keys throw, so a target without the asked number is noticed rather than ignored.
  double& at(Key key) {
    if (key == Key::VALUE) return value;
    if (key == Key::COLOR) return color;
    throw Error("no such number");
  }
};

struct TimeTest : IsolatedTest {
  Juggler juggler;
  Ref<Holder> holder = std::make_shared<Holder>();

  void step(std::initializer_list<double> steps) {
    for (double seconds : steps) juggler.advanceTime(seconds);
  }
};

TEST_F(TimeTest, DelayedCallsRunAsOftenAsDue) {
  auto once = juggler.delayCall(holder->note("once"), 1);
  juggler.repeatCall(holder->note("thrice"), 0.5, 3);
  auto endless = juggler.repeatCall(holder->note("tick"), 1);
  auto removed = juggler.delayCall(holder->note("never"), 0.1);
  juggler.remove(removed);
  juggler.remove(removed);
  EXPECT_EQ(juggler.delayCall({}, 1), nullptr);
  // ten steps of 0.1 add up to slightly less than 1, but the calls are due all the same
  for (int i = 0; i < 10; ++i) step({0.1});
  // At 0.5 only "thrice" is due; at 1 all three are, and they run in the order they were added.
  EXPECT_EQ(holder->diary, "thrice once thrice tick ");
  EXPECT_EQ(once->jugglerIndex(), -1);
  // A long pass makes up for each due run: the third "thrice" was due at 1.5, the ticks at 2 and
  // 3. One call catches up completely before the next has its turn.
  step({2});
  EXPECT_EQ(holder->diary, "thrice once thrice tick thrice tick tick ");
  holder = nullptr;
  step({1});
  EXPECT_EQ(endless->jugglerIndex(), -1) << "a call whose owner is gone leaves";
}

TEST_F(TimeTest, WhatIsAddedInAPassWaitsForTheNext) {
  juggler.delayCall({holder.get(),
                     [&] {
                       juggler.delayCall(holder->note("second"), 0);
                       holder->diary += "first ";
                     }},
                    0.1);
  // The second call has no delay and 0.9 seconds of this pass are left, but it still waits for the
  // next pass.
  step({1});
  EXPECT_EQ(holder->diary, "first ");
  step({0.1});
  EXPECT_EQ(holder->diary, "first second ");
}

TEST_F(TimeTest, RemovalInAPassSilencesTheRest) {
  Ref<DelayedCall> second;
  // Captures the variable by reference, because it is only filled on the next line. When this
  // runs, the second call is due in the same pass and must stay silent, while the third is still
  // reached.
  juggler.delayCall({holder.get(), [&] { juggler.remove(second); }}, 0.1);
  second = juggler.delayCall(holder->note("second"), 0.1);
  juggler.delayCall(holder->note("third"), 0.1);
  step({1, 1});
  EXPECT_EQ(holder->diary, "third ");
}

TEST_F(TimeTest, TweenReadsItsStartWhenTheDelayIsOver) {
  auto tween = juggler.tween(holder.get(), 1,
                             {{Key::DELAY, 1},
                              {Key::VALUE, 20},
                              {Key::ON_START, holder->noteValue("start")},
                              {Key::ON_UPDATE, holder->noteValue("")},
                              {Key::ON_COMPLETE, holder->noteValue("end")}});
  step({0.5});
  holder->value = 10;
  // The first 0.5 and this 0.75 use up the delay and leave 0.25, so the tween starts from the 10
  // set meanwhile and reaches 10 + 0.25 * 10 = 12.5. The last pass finds it finished and adds
  // nothing.
  step({0.75, 0.5, 0.5, 1});
  EXPECT_EQ(holder->diary, "start10 12.5 17.5 20 end20 ");
  EXPECT_FALSE(juggler.containsTweens(holder.get()));
}

TEST_F(TimeTest, RunsCarryTheirRestOver) {
  juggler.tween(holder.get(), 1,
                {{Key::VALUE, 8},
                 {Key::REPEAT_COUNT, 3},
                 {Key::REVERSE, true},
                 {Key::ON_REPEAT, holder->noteValue("repeat")},
                 {Key::ON_COMPLETE, holder->noteValue("end")}});
  // The first run ends at 8 and the remaining 0.25 goes into the run back, giving 8 - 2 = 6.
  // ON_REPEAT is heard between runs, but not after the last one.
  step({1.25});
  EXPECT_EQ(holder->value, 6);
  step({1});
  EXPECT_EQ(holder->value, 2);
  step({0.75, 1});
  EXPECT_EQ(holder->diary, "repeat8 repeat0 end8 ");
}

TEST_F(TimeTest, ChainsFollowAndRemovalBreaksThem) {
  auto first =
      juggler.create(holder.get(), 0, {{Key::VALUE, 1}, {Key::ON_COMPLETE, holder->noteValue("first")}});
  // A created tween stands still until it is added; this one is added by the end of the first.
  first->nextTween =
      juggler.create(holder.get(), 1, {{Key::VALUE, 3}, {Key::ON_COMPLETE, holder->noteValue("second")}});
  juggler.add(first);
  step({0.1});
  EXPECT_EQ(holder->diary, "first1 ");
  step({1});
  EXPECT_EQ(holder->diary, "first1 second3 ");
  juggler.add(first);  // plays again
  // The first tween goes before it has completed, so its follower never starts either.
  juggler.removeTweens(holder.get());
  step({1, 1});
  EXPECT_EQ(holder->diary, "first1 second3 ");
}

TEST_F(TimeTest, ATweenThatStartsItselfAnewWaitsForTheNextPass) {
  int ends = 0;
  auto tween = juggler.create(holder.get(), 0, {{Key::VALUE, 1}, {Key::DELAY, 1}});
  tween->onComplete = {holder.get(), [&] {
                         // The limit of 10 keeps a juggler that restarted it within the same pass
                         // from going round forever.
                         if (++ends < 10) juggler.add(tween);
                       }};
  juggler.add(tween);
  // The tween ends at 1, and the 0.5 left over does not count toward its new delay. That takes
  // 0.75 and 0.25 more.
  step({1.5});
  EXPECT_EQ(ends, 1);
  step({0.75});
  EXPECT_EQ(ends, 1) << "with its delay";
  step({0.25});
  EXPECT_EQ(ends, 2);
}

TEST_F(TimeTest, ColoursMoveChannelByChannel) {
  holder->color = 0xFF0000;
  juggler.tween(holder.get(), 1, {{Key::COLOR, 0x0000FF}});
  step({0.5});
  // Red falls and blue rises to 127.5, rounded to 0x80. Halfway between the plain numbers would
  // lie 0x7F807F, a green.
  EXPECT_EQ(static_cast<int>(holder->color), 0x800080);
}

TEST_F(TimeTest, TweensFailEarlyAndLeaveWithTheirTarget) {
  // Both errors come from the call that makes the tween, not from a later pass.
  EXPECT_THROW(juggler.tween(holder.get(), 1, {{Key::X, 1}}), Error);
  EXPECT_THROW(juggler.tween(holder.get(), 1, {{Key::TRANSITION, "easeSideways"}}), Error);
  auto tween = juggler.tween(holder.get(), 1, {{Key::VALUE, 1}});
  holder = nullptr;
  step({0.1});
  EXPECT_EQ(tween->jugglerIndex(), -1);
}

TEST(Transitions, BeginAndEndWhereTheyShould) {
  struct Case {
    const char* name;
    // The middle tells the curves apart: easeInQuad gives 0.5 * 0.5 = 0.25 and easeOutQuad its
    // mirror, 0.75. The back and elastic curves may leave the range from 0 to 1.
    double middle;
  } cases[] = {{"linear", 0.5},           {"easeInQuad", 0.25},     {"easeOutQuad", 0.75},
               {"easeInCubic", 0.125},    {"easeOutCubic", 0.875},  {"easeInOutCubic", 0.5},
               {"easeOutQuart", 0.9375},  {"easeInSine", 0.2929},   {"easeOutSine", 0.7071},
               {"easeOutExpo", 0.9688},   {"easeInOutExpo", 0.5},   {"easeOutCirc", 0.8660},
               {"easeInBack", -0.0877},   {"easeOutBack", 1.0877},  {"easeInOutBack", 0.5},
               {"easeOutBounce", 0.7656}, {"easeInOutBounce", 0.5}, {"easeOutElastic", 1.0156}};
  for (auto& [name, middle] : cases) {
    auto ease = transitionNamed(name);
    EXPECT_NEAR(ease(0), 0, 0.001) << name;
    EXPECT_NEAR(ease(0.5), middle, 0.001) << name;
    EXPECT_NEAR(ease(1), 1, 0.001) << name;
  }
}

TEST_F(TimeTest, TimersGoByTheClock) {
  RuntimeTimer once(holder->note("once"), 0.03), ticks(holder->note("tick"), 0.02, true);
  once.start();
  ticks.start();
  // Six turns of 0.01 reach 0.06: ticks at 0.02, 0.04 and 0.06, and the single call at 0.03.
  for (int i = 0; i < 6; ++i) {
    clock().pass(0.01);
    Loop::ME->turn();
  }
  EXPECT_EQ(holder->diary, "tick once tick tick ");
  // Some fifty ticks fall into this second, but the two turns bring just one.
  clock().pass(1);
  Loop::ME->turn();
  Loop::ME->turn();
  EXPECT_EQ(holder->diary, "tick once tick tick tick ") << "what was missed is not made up";
  ticks.stop();
  clock().pass(1);
  Loop::ME->turn();
  EXPECT_EQ(holder->diary, "tick once tick tick tick ");
}

}  // namespace
}  // namespace platform
