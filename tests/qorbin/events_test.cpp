/*
 * Dispatches events and opens gates, and checks who is called, how often and in which order. Each
 * Ear adds its letter to the shared text heard, so that one string shows all of it. Much of this
 * is about changes in the middle of a call: listeners that leave, fail, dispatch again, or destroy
 * their owner or the event itself. Failures that are caught go to the recorded log, and others are
 * expected as exceptions.
 */
#include "qorbin/events/activator.h"
#include "qorbin/events/event.h"
#include "qorbin/events/gates.h"
#include "qorbin/events/holder.h"
#include "support/isolated_test.h"
#include "support/recorded_log.h"

using namespace qorbin;

namespace {

/// Records which listeners were called.
struct Ear : Object {
  Ear(std::string& heard, char name) : heard(heard), name(name) {}
  void hear() { heard += name; }
  // Adds its letter before it throws, so a test can see that the listener was reached.
  void fail() {
    hear();
    throw Error("ear " + std::string(1, name), 7);
  }
  std::string& heard;
  char name;
};

class Events : public IsolatedTest {
 protected:
  RecordedLog log;
  // Stands before the ears because they hold a reference to it, and members are destroyed in
  // reverse order.
  std::string heard;
  Ear a{heard, 'a'}, b{heard, 'b'}, c{heard, 'c'};
  Event<int> event{"LEVEL_UP"};
};

TEST_F(Events, OneFunctionListensOnce) {
  event.listen({&a, &Ear::hear});
  // The same object with the same method is the same listener, so this adds nothing. The first
  // dispatch gives "ab" and the second "a", as b listened once.
  event.listen({&a, &Ear::hear});
  event.listenOnce({&b, &Ear::hear});
  EXPECT_THROW(event.listenOnce({&a, &Ear::hear}), MorveskError);
  event.dispatch(1);
  event.dispatch(2);
  EXPECT_EQ(heard, "aba");
  event.unlisten({&a, &Ear::hear});
  event.dispatch(3);
  EXPECT_EQ(heard, "aba");
}

TEST_F(Events, ADisposedOneCallsNobodyAndTakesNobody) {
  struct Command : Object {
    void execute(int level) { reached = level; }
    int reached = 0;
  } command;
  event.setCommand(&command);
  event.dispatch(5);
  event.dispose();
  event.dispatch(6);
  EXPECT_EQ(command.reached, 5);
  // A disposed event ignores a dispatch in silence but refuses a new listener with an error.
  EXPECT_THROW(event.listen({&a, &Ear::hear}), MorveskError);
}

TEST_F(Events, AFailingListenerEndsThatDispatchOnly) {
  event.listen({&a, &Ear::hear});
  event.listen({&b, &Ear::fail});
  event.listen({&c, &Ear::hear});
  event.dispatch(5);
  // The error of b keeps c from being called, and dispatch() logs it instead of throwing it.
  EXPECT_EQ(heard, "ab");
  EXPECT_EQ(log.errors, std::vector<std::string>{"ear b"});
  EXPECT_TRUE(log.contains("errorID:7, dispatch=(name:LEVEL_UP, args:5, classes:int)"));
  event.unlisten({&b, &Ear::fail});
  event.dispatch(5);
  EXPECT_EQ(heard, "abac");
}

TEST_F(Events, ListenersComeAndGoDuringADispatch) {
  Event<int>::Listener self;
  // The listener takes itself off while it runs and goes on using its captures, so the event has
  // to keep it alive until it returns.
  self = {&a, [&] {
            a.hear();
            event.unlisten(self);
            event.unlisten({&b, &Ear::hear});  // removes a listener that has not been called yet
            event.listen({&c, &Ear::hear});
          }};
  event.listen(self);
  event.listen({&b, &Ear::hear});
  event.dispatch(1);
  // The removed b is not called any more, and the new c has to wait for the next dispatch.
  EXPECT_EQ(heard, "a");
  event.dispatch(2);
  EXPECT_EQ(heard, "ac");
}

TEST_F(Events, AListenerMayDisposeOfItsOwner) {
  auto owner = std::make_unique<Ear>(heard, 'o'), neighbour = std::make_unique<Ear>(heard, 'n');
  event.listen({owner.get(), [&] {
                  owner->hear();
                  // The callback belongs to the ear that is destroyed here, but its next line
                  // still needs the captures. Both dead listeners then drop out, and only a is
                  // left.
                  owner.reset();
                  neighbour.reset();
                }});
  event.listen({neighbour.get(), &Ear::hear});
  event.listen({&a, &Ear::hear});
  event.dispatch(1);
  event.dispatch(2);
  EXPECT_EQ(heard, "oaa");
  EXPECT_EQ(event.numListeners(), 1);
}

TEST_F(Events, AnOnceListenerHearsOnceEvenInANestedDispatch) {
  event.listen({&a, [&](int depth) {
                  a.hear();
                  if (depth < 2) event.dispatch(depth + 1);
                }});
  event.listenOnce({&b, &Ear::hear});
  event.dispatch(0);
  // The dispatches nest with the depths 0, 1 and 2, and a is called in each before b has a turn.
  // The innermost one calls b, and the two outer ones must then pass over it.
  EXPECT_EQ(heard, "aaab");
}

TEST_F(Events, AListenerMayDisposeOfTheEventsOwner) {
  auto owner = std::make_unique<Event<std::string>>("CLOSED");
  owner->listen({&a, [&] {
                   owner.reset();
                   a.fail();
                 }});
  owner->listen({&b, &Ear::hear});
  // The listener empties owner while the dispatch runs, so the call goes through a plain pointer
  // taken before.
  auto* dispatched = owner.get();
  dispatched->dispatch("x");
  EXPECT_EQ(heard, "a");
  // The log needs the name and the arguments after the event itself is gone.
  EXPECT_TRUE(log.contains("name:CLOSED, args:x"));
}

TEST_F(Events, AListenerMayGoJustBeforeTheEvent) {
  auto dying = std::make_unique<Event<int>>("CLOSED");
  auto neighbour = std::make_unique<Ear>(heard, 'n');
  dying->listen({&a, [&] {
                   a.hear();
                   neighbour.reset();
                   // Adding a listener clears out the dead neighbour in the middle of the
                   // dispatch. The event then dies as well, and the running dispatch must touch
                   // neither.
                   dying->listen({&b, &Ear::hear});  // tidies up the list
                   dying.reset();
                 }});
  dying->listenOnce({neighbour.get(), &Ear::hear});
  auto* dispatched = dying.get();
  dispatched->dispatch(1);
  EXPECT_EQ(heard, "a");
}

TEST_F(Events, SingleEventsForget) {
  SingleEvent<> single("SHOWN");
  single.add({&a, [&] {
                a.hear();
                single.dispatch();
              }});
  single.add({&b, &Ear::hear});
  // The dispatch inside a's callback must not call a again, and afterwards the list is empty. The
  // total is one call each.
  single.dispatch();
  single.dispatch();
  EXPECT_EQ(heard, "ab");
  single.add({&a, &Ear::hear});
  single.add({&c, &Ear::fail});
  EXPECT_THROW(single.dispatch(), Error);
  EXPECT_THROW(single.dispatch(), Error) << "after a failure all stay";
  // Without the failing one the dispatch succeeds, calls a once and forgets it.
  single.remove({&c, &Ear::fail});
  heard.clear();
  single.dispatch();
  single.dispatch();
  EXPECT_EQ(heard, "a");
}

TEST_F(Events, AHolderRemembersForThoseWhoComeLate) {
  Event<std::string, int> login("LOGIN");
  Holder<std::string, int> holder(login);
  EXPECT_FALSE(holder.everDispatched);
  login.dispatch("connected", 1);
  login.dispatch("lost", 2);
  EXPECT_TRUE(holder.everDispatched);
  EXPECT_EQ(holder.arg0(), "lost");
  EXPECT_EQ(holder.arg1(), 2);
}

TEST_F(Events, AGateOpensForAllThoughOneFails) {
  Semaphore gate("WELCOME");
  std::string params;
  gate.acquire({&a, &Ear::fail});
  gate.acquire({&b, &Ear::hear});
  // The same waiter twice counts once, so the log speaks of 3 waiters and b is heard one time.
  gate.acquire({&b, &Ear::hear});
  gate.acquire({&c, [&](const Value& given) { params = given.toText(); }});
  gate.release(Value::List{1, "x"});
  EXPECT_EQ(heard, "ab");
  EXPECT_EQ(params, "1,x");
  EXPECT_EQ(log.errors, std::vector<std::string>{"ear a"});
  EXPECT_TRUE(log.contains("SEMAPHORE RELEASE WELCOME 3"));

  // The gate is open by now, so a new waiter is called at once.
  gate.acquire({&a, &Ear::hear});
  EXPECT_EQ(heard, "aba");
  EXPECT_THROW(gate.release(), MorveskError);
  // A second release() is an error, but tryRelease() lets it pass.
  gate.tryRelease();
}

TEST_F(Events, AGateMayOpenInsideAWaiter) {
  Semaphore outer("OUTER");
  // A part can be a text or the address of an object. The inner gate opens when both have come,
  // here inside the waiter of the outer one, so b is heard before c.
  MultiSemaphore inner("INNER", {"HUD", &a});
  inner.acquire({&b, &Ear::hear});
  outer.acquire({&a, [&] {
                   inner.release(&a);
                   inner.release("HUD");
                   outer.acquire({&c, &Ear::hear});
                 }});
  outer.release();
  EXPECT_EQ(heard, "bc");
}

TEST_F(Events, AGateOfPartsWaitsForEach) {
  MultiSemaphore gate("PRODUCTS_LOAD", {"MOBWELCOME", "ENGINE_STARTED"});
  gate.acquire({&a, &Ear::fail});
  gate.acquire({&b, &Ear::hear});
  gate.release("MOBWELCOME");
  // The same part twice does not stand in for the missing one.
  gate.release("MOBWELCOME");
  EXPECT_EQ(heard, "");
  gate.release("ENGINE_STARTED");
  gate.releaseAll();
  EXPECT_EQ(heard, "ab");

  MultiSemaphore none("SCREEN:0");
  none.acquire({&c, &Ear::hear});
  // A gate without parts is not opened by any single release, only by releaseAll().
  none.release("anything");
  EXPECT_FALSE(none.released());
  none.releaseAll();
  EXPECT_EQ(heard, "abc");
}

TEST_F(Events, AMultiCallbackCountsCalls) {
  // The MultiCallback is a temporary, so the callback itself has to keep the count. The call after
  // the second is an error.
  Callback<> callback = MultiCallback(2, {&a, &Ear::hear}).callback();
  callback();
  EXPECT_EQ(heard, "");
  callback();
  EXPECT_EQ(heard, "a");
  EXPECT_THROW(callback(), MorveskError);
}

TEST_F(Events, AnActivatorKeepsWhatStandsBehindAFailure) {
  Activator activator;
  activator.offer({&a, [&] {
                     a.hear();
                     activator.offer({&c, &Ear::hear});
                   }});
  activator.offer({&b, &Ear::fail});
  // The error of b leaves wakeup(), but c, offered during it, stays for the next one. Neither a
  // nor b is called again then.
  EXPECT_THROW(activator.wakeup(), Error);
  EXPECT_EQ(heard, "ab");
  activator.wakeup();
  EXPECT_EQ(heard, "abc");
  EXPECT_THROW(activator.offer({}), MorveskError);
}

}  // namespace
