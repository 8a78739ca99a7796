/*
 * Holds the request to open a screen, from its flags and carry to the component that results.
 * `screen` must come before `startController`, which opens the screen's controller with the carry
 * and remembers controller and component until `releaseController` gives them up.
 */
#include "domain/navigation/invocation.h"

#include "domain/navigation/screen_controller.h"
#include "domain/navigation/screens.h"

namespace domain {

namespace {
int count = 0;
}

Invocation::Invocation(unsigned flags) : uniqueId(++count), flags_(flags) {}

Ref<Invocation> Invocation::setCarry(Value::List values) {
  carry = std::move(values);
  return shared_from_this();
}

Ref<Invocation> Invocation::setBgAlpha(double alpha) {
  bgAlpha = alpha;
  return shared_from_this();
}

Ref<Invocation> Invocation::anew() const {
  // The copy gets a new `uniqueId`, but neither the screen nor the component.
  auto copy = make<Invocation>(flags_);
  copy->bgAlpha = bgAlpha;
  copy->carry = carry;
  return copy;
}

void Invocation::screen(NonPrimaryScreen& screen) {
  screen_ = &screen;
  merge(screen.invocationArgs);
}

const Ref<DisplayObject>& Invocation::startController() {
  // A second start returns the existing component instead of opening another.
  if (component_) return component_;
  screen_->assertLinked();
  auto controller = screen_->controller();
  starting_ = true;
  try {
    component_ = controller->open(carry);
  } catch (...) {
    // Neither component nor controller has been stored yet, so a failed start leaves nothing to
    // release.
    starting_ = false;
    throw;
  }
  starting_ = false;
  controller_ = controller;
  return component_;
}

void Invocation::releaseController() {
  // Both fields are emptied before `release` runs, so a nested call finds nothing to release
  // twice.
  auto component = std::exchange(component_, nullptr);
  if (auto controller = std::exchange(controller_, nullptr)) controller->release(component);
}

std::string Invocation::argsToString() const {
  std::string text = std::to_string(uniqueId);
  if (screen_) text += " " + screen_->id;
  if (is(AUTO_INITIATED)) text += " autoInitiated";
  if (closeable()) text += " closeable";
  if (is(NON_QUEUEABLE)) text += " nonQueueable";
  if (is(TOP_IN_QUEUE)) text += " topInQueue";
  if (is(HIGH_PRIORITY)) text += " highPriority";
  if (is(PERSISTENT)) text += " persistent";
  if (is(DO_NOT_KILL_AUTO)) text += " doNotKillAuto";
  if (is(CANCEL_IF_QUEUED)) text += " cancelIfQueued";
  return text;
}

// A short form of `argsToString`, with one letter for each mark that holds, in the order of the
// table: an invocation that is only automatic and closeable gives "AC".
std::string Invocation::argsTicker() const {
  const std::pair<bool, char> marks[] = {{is(AUTO_INITIATED), 'A'},      {closeable(), 'C'},
                                         {is(TOP_IN_QUEUE), 'T'},        {is(HIGH_PRIORITY), 'H'},
                                         {is(PERSISTENT), 'P'},          {is(CANCEL_IF_QUEUED), 'L'},
                                         {is(MULTIPLE_CARDINALITY), 'Y'}};
  std::string letters;
  for (auto [holds, letter] : marks) {
    if (holds) letters += letter;
  }
  return letters;
}

}  // namespace domain
