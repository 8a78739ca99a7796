/*
 * Checks the order, number and time of timer ticks, and the arithmetic of timestamps. Listeners
 * made by ear append one letter to a shared string, so a text such as "rrrc" tells which ones ran
 * and in what order. Time moves by hand: pass advances the clock in small steps and turns the loop
 * after each one. One test exchanges the timer factory for a plugin that ticks on demand.
 */
#include <cmath>

#include "platform/amf/amf.h"
#include "qorbin/statics.h"
#include "qorbin/time/timestamp.h"
#include "qorbin/time/utimer.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace qorbin;

namespace {

/// A timer that ticks only when the test says so. It stands in for the view's timers, which tick with the
/// drawn frames.
struct FramePlugin : TimerPlugin {
  // Plugins enter in the order of their creation, so a test can reach one that a UTimer made.
  static inline std::vector<FramePlugin*> all;
  FramePlugin() { all.push_back(this); }
  ~FramePlugin() override { std::erase(all, this); }
  void id(const std::string&) override {}
  int currentCount() const override { return 0; }
  double delay() const override { return 0; }
  void delay(double) override {}
  void repeatCount(int) override {}
  void reset() override {}
  bool running() const override { return on; }
  void start() override { on = true; }
  void stop() override { on = false; }
  void onRepeat(Callback<> listener) override { repeat = std::move(listener); }
  void onComplete(Callback<>) override {}
  void dispatchNextFrame(Callback<> call) override { next = std::move(call); }
  bool on = false;
  Callback<> repeat;
  static inline Callback<> next;
};

class Timers : public IsolatedTest {
 protected:
  Timers() : before_(UTimer::timerFactory) {}
  // The factory is static and would otherwise still make this test's plugins for later tests.
  ~Timers() override { UTimer::timerFactory = before_; }

  // Takes multiples of 10; 15 would run two steps and pass 20 milliseconds.
  void pass(int milliseconds) {
    // adds a microsecond, because steps of 0.01 seconds can add up to slightly less than the whole time
    clock().seconds += 1e-6;
    for (; milliseconds > 0; milliseconds -= 10) {
      clock().pass(0.01);
      Loop::ME->turn();
      Loop::ME->endFrame();
    }
  }
  void hear(char name) { heard += name; }
  UTimer::Listener ear(char name) {
    return {&owner, [this, name] { hear(name); }};
  }

  RecordedLog log;
  Object owner;
  std::string heard;

 private:
  Ref<TimerPlugin> (*before_)();
};

TEST_F(Timers, TickCompleteAndStop) {
  UTimer timer("x");
  timer.setMultiple(100, 3, ear('r'), ear('c'));
  pass(250);
  EXPECT_EQ(heard, "rr");
  timer.stop();
  pass(500);
  EXPECT_EQ(timer.currentCount(), 2);
  timer.start();
  pass(1000);
  // The two ticks before the stop still count, so one more completes the three.
  EXPECT_EQ(heard, "rrrc");
  EXPECT_TRUE(timer.isStopped());
}

TEST_F(Timers, ListenersAddUp) {
  UTimer timer("daily bonus");
  timer.setOnce(100, ear('a'));
  pass(50);
  timer.setOnce(100, ear('b'));
  pass(90);
  // Arming again at 50 restarted the wait: both are due at 150, and 140 have passed.
  EXPECT_EQ(heard, "");
  pass(20);
  EXPECT_EQ(heard, "ab");
}

TEST_F(Timers, AFailingListenerEndsThatTickOnly) {
  UTimer timer("x");
  timer.setMultipleNonStop(100, ear('a'));
  timer.setTimerListener({&owner, [this](UTimer* self) {
                            if (self->carry.at(0).toInt() == 1) throw Error("bad tick");
                          }});
  timer.setTimerListener(ear('b'));
  timer.setCarry(1, "more");
  pass(100);
  timer.setCarry(2);
  pass(100);
  // The first tick ends at the error, so b misses it; the second runs through to b.
  EXPECT_EQ(heard, "aab");
  EXPECT_EQ(log.errors, std::vector<std::string>{"bad tick"});
}

TEST_F(Timers, ListenersMayArmOrDisposeTheirTimer) {
  auto timer = std::make_unique<UTimer>("x");
  timer->setOnce(100, {&owner, [&](UTimer* self) {
                         hear('a');
                         // Arms the timer without a new listener; the existing one hears the next
                         // tick as well.
                         if (heard.size() < 3) self->setOnce(100);
                       }});
  pass(1000);
  EXPECT_EQ(heard, "aaa");
  UTimer disposed("y");
  disposed.setOnce(100, {&owner, [](UTimer* self) { self->dispose(); }});
  disposed.setCompleteListener(ear('y'));
  // Destroys the timer inside its own tick; z, added after it, must not run any more.
  timer->setMultipleNonStop(100, {&owner, [&] { timer.reset(); }});
  timer->setTimerListener(ear('z'));
  pass(1000);
  EXPECT_EQ(heard, "aaa");
}

TEST_F(Timers, ATimerArmedAnewInItsLastTickIsNotComplete) {
  UTimer timer("x");
  timer.setMultiple(100, 1,
                    {&owner,
                     [this](UTimer* self) {
                       hear('r');
                       if (heard == "r") self->setOnce(300);
                     }},
                    ear('c'));
  pass(200);
  EXPECT_EQ(heard, "r");
  // The tick at 100 armed a wait of 300, so completion comes at 400, not at 100.
  pass(300);
  EXPECT_EQ(heard, "rrc");
}

TEST_F(Timers, ANewDelayKeepsTheCount) {
  UTimer timer("x");
  timer.setMultiple(100, 3,
                    {&owner,
                     [this](UTimer* self) {
                       hear('r');
                       self->delay(50);
                     }},
                    ear('c'));
  pass(150);
  // Ticks fall at 100 and 150; the third, at 200, completes the run because the count went on.
  EXPECT_EQ(heard, "rr");
  pass(1000);
  EXPECT_EQ(heard, "rrrc");
}

TEST_F(Timers, TimeoutsRunByThemselves) {
  // Nobody keeps the returned timer, yet it fires, even with a negative delay.
  UTimer::timeout("kept by nobody", {&owner, [this] { hear('a'); }}, -5);
  auto dropped = UTimer::timeout("dropped", {&owner, [this] { hear('b'); }}, 50);
  dropped->dispose();
  UTimer::dispatchNextFrame({&owner, [this] { hear('c'); }});
  pass(100);
  EXPECT_EQ(heard, "ac");
}

TEST_F(Timers, OldOnesKeepTheirBackEnd) {
  UTimer native("before");
  native.setMultipleNonStop(100, ear('n'));
  UTimer::timerFactory = []() -> Ref<TimerPlugin> { return std::make_shared<FramePlugin>(); };
  UTimer framed("after");
  framed.setMultipleNonStop(100, ear('f'));
  UTimer::dispatchNextFrame({&owner, [this] { hear('x'); }});
  pass(200);
  EXPECT_EQ(heard, "nn") << "no frame was drawn";
  // The first plugin belongs to framed; native was made before the exchange and ticked twice with
  // the loop.
  FramePlugin::all.at(0)->repeat();
  FramePlugin::next();
  EXPECT_EQ(heard, "nnfx");
  // The callback refers to this test and must not outlive it in a static field.
  FramePlugin::next = {};
}

TEST_F(Timers, TimestampsReachFurtherThanAMonth) {
  auto now = static_cast<double>(clock().wall);
  // 30 days are 2,592,000,000 milliseconds, more than a signed 32-bit integer holds.
  Timestamp end(now + 30.0 * Statics::DAY);
  EXPECT_FALSE(end.expired());
  EXPECT_EQ(end.getRemaining(Statics::DAY), 30);
  EXPECT_TRUE(Timestamp(now - 30.0 * Statics::DAY).hasExpired(29 * Statics::DAY));

  Timestamp soon(now + 10000);
  clock().pass(0.001);
  EXPECT_EQ(soon.getRemaining(1000), 9);
  clock().pass(9.999);
  EXPECT_FALSE(soon.expired()) << "a time point is past only after it";
  clock().pass(0.001);
  EXPECT_TRUE(soon.expired());
  // Zero and values that are not finite equal an empty timestamp.
  for (double nothing : {0.0, double(NAN), double(INFINITY)}) EXPECT_EQ(Timestamp(nothing), Timestamp());

  AmfOutput output;
  output.writeInt(30);
  AmfInput input(output.bytes());
  // The 30 from the input is multiplied by the 1000 passed along.
  EXPECT_EQ(Timestamp::fromInputToGo(input, 1000).remaining(), 30000);
}

}  // namespace
