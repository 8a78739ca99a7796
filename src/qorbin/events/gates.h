#pragma once

#include <string>
#include <vector>

#include "qorbin/base.h"

namespace qorbin {

/// A gate that opens once. Functions that wait run at the release; functions that come later run at once. An
/// error of one waiter is reported and the next one runs, because nobody would open the gate a second time.
class Semaphore {
 public:
  using Waiter = Callback<const Value&>;

  explicit Semaphore(std::string id) : id_(std::move(id)) {}

  /// Calls the waiter when the gate opens, or at once when it is open. The waiter gets the value that was
  /// passed to `release`.
  void acquire(Waiter waiter);
  /// Opens the gate. Throws when it is open already.
  void release(Value params = {});
  void tryRelease(Value params = {});
  bool released() const { return released_; }

 private:
  std::string id_;
  std::vector<Waiter> waiters_;
  Value params_;
  bool released_ = false;
};

/// A gate that waits for several things, its targets. It opens when `release` was called for each of them.
class MultiSemaphore {
 public:
  explicit MultiSemaphore(std::string id, std::vector<Value> targets = {})
      : id_(std::move(id)), targets_(std::move(targets)) {}

  bool hasTargets() const { return !targets_.empty(); }
  MultiSemaphore& pushTarget(Value target);
  void acquire(Callback<> waiter);
  /// Tells the gate that one of the things it waits for is done. The gate opens when all of them are done.
  void release(const Value& target);
  /// Opens the gate now, even if some of the things that it waits for are not done yet.
  void releaseAll();
  bool released() const { return released_; }

 private:
  std::string id_;
  std::vector<Value> targets_;
  std::vector<Callback<>> waiters_;
  bool released_ = false;
};

/// Waits for several tasks: each gets `callback()`, and when the last one has called it, `final` is called.
class MultiCallback {
 public:
  MultiCallback(int count, Callback<> final);
  /// The callback that each task must call once. It throws when there are more calls than tasks.
  const Callback<>& callback() const { return callback_; }

 private:
  Callback<> callback_;
};

}  // namespace qorbin
