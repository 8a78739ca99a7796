/*
 * Holds callbacks back until something has happened, then runs them. Before it opens, a gate
 * collects its waiters; opening sets `released_` first, then empties the list into `callEach`, so
 * a waiter that calls `acquire` again finds the gate open and runs at once. `MultiSemaphore` opens
 * by crossing off targets, while `MultiCallback` counts calls.
 */
#include "qorbin/events/gates.h"

#include <algorithm>
#include <memory>

#include "qorbin/events/event.h"
#include "qorbin/log/utils.h"

namespace qorbin {

namespace {

/// Adds a function that waits for a gate, unless it is in the list already.
template <class Waiter>
void keep(std::vector<Waiter>& waiters, Waiter waiter) {
  if (std::ranges::find(waiters, waiter) == waiters.end()) waiters.push_back(std::move(waiter));
}

/// Calls the functions that waited for a gate. They and their arguments are passed as copies, because one of
/// them may dispose of the gate.
template <class Waiter, class... Args>
void callEach(std::vector<Waiter> waiters, std::string id, const Args... args) {
  for (const auto& waiter : waiters) {
    // The `try` is inside the loop, so an error ends only that waiter's call. In `Event::dispatch`
    // it encloses the loop, and the first error ends the dispatch.
    try {
      waiter(args...);
    } catch (const std::exception& error) {
      detail::reportDispatch(error, id, detail::argumentTexts(args...), detail::classTexts<Args...>());
    }
  }
}

}  // namespace

void Semaphore::acquire(Waiter waiter) {
  if (released_) {
    // The waiter gets a copy, which stays valid if it disposes of the gate. Its errors reach the
    // caller of `acquire` here.
    waiter(Value(params_));
    return;
  }
  Utils::log("SEMAPHORE HOLD " + id_);
  keep(waiters_, std::move(waiter));
}

void Semaphore::release(Value params) {
  if (released_) throw MorveskError("released");
  released_ = true;
  params_ = std::move(params);
  if (!waiters_.empty()) Utils::log("SEMAPHORE RELEASE " + id_ + " " + std::to_string(waiters_.size()));
  callEach(std::exchange(waiters_, {}), id_, params_);
}

void Semaphore::tryRelease(Value params) {
  if (!released_) release(std::move(params));
}

MultiSemaphore& MultiSemaphore::pushTarget(Value target) {
  targets_.push_back(std::move(target));
  return *this;
}

void MultiSemaphore::acquire(Callback<> waiter) {
  if (released_) {
    waiter();
  } else {
    keep(waiters_, std::move(waiter));
  }
}

void MultiSemaphore::release(const Value& target) {
  if (released_) return;
  auto found = std::ranges::find(targets_, target);
  if (found == targets_.end()) return;
  // Removes one entry only: with the targets A, A, B, the gate needs A twice. An unknown target
  // changes nothing, so a gate without targets opens only through `releaseAll`.
  targets_.erase(found);
  if (targets_.empty()) releaseAll();
}

void MultiSemaphore::releaseAll() {
  if (std::exchange(released_, true)) return;
  callEach(std::exchange(waiters_, {}), id_);
}

MultiCallback::MultiCallback(int count, Callback<> final) {
  if (!final) throw MorveskError("nobody to call in the end");
  // The count is held through a pointer, so the lambda can change it. With `count` 2, the calls
  // leave 1, then 0, which calls `final`; a third gives -1 and throws.
  auto hit = [left = make<int>(count), final] {
    if (--*left < 0) throw MorveskError("unexpected callback");
    Utils::log("MULTICALLBACK HIT " + std::to_string(*left) + (*left == 0 ? " FINAL" : ""));
    if (*left == 0) final();
  };
  callback_ = Callback<>(final.owner(), std::move(hit));
}

}  // namespace qorbin
