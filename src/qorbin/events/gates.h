#pragma once

#include <string>
#include <vector>

#include "qorbin/base.h"

namespace qorbin {

/// A gate that opens once: what waits for it runs at the release, whatever comes later runs at once. Each
/// waiter is guarded on its own, since nobody opens the gate again for those behind a failing one.
class Semaphore {
 public:
  using Waiter = Callback<const Value&>;

  explicit Semaphore(std::string id) : id_(std::move(id)) {}

  /// The waiter gets what `release` was given.
  void acquire(Waiter waiter);
  /// Opens the gate; throws when it is open.
  void release(Value params = {});
  void tryRelease(Value params = {});
  bool released() const { return released_; }

 private:
  std::string id_;
  std::vector<Waiter> waiters_;
  Value params_;
  bool released_ = false;
};

/// A gate that opens when each of its parts has reported in. A part is a text or an object.
class MultiSemaphore {
 public:
  explicit MultiSemaphore(std::string id, std::vector<Value> targets = {})
      : id_(std::move(id)), targets_(std::move(targets)) {}

  bool hasTargets() const { return !targets_.empty(); }
  MultiSemaphore& pushTarget(Value target);
  void acquire(Callback<> waiter);
  /// One part has reported in. A part that is not awaited changes nothing.
  void release(const Value& target);
  /// Opens the gate whatever is still awaited. A gate without parts opens only so.
  void releaseAll();
  bool released() const { return released_; }

 private:
  std::string id_;
  std::vector<Value> targets_;
  std::vector<Callback<>> waiters_;
  bool released_ = false;
};

/// Counts calls: `callback()` is handed out to several tasks, and when the last has called it, so is `final`.
class MultiCallback {
 public:
  MultiCallback(int count, Callback<> final);
  /// Throws when it is called more often than expected. It lives as long as the owner of the final callback.
  const Callback<>& callback() const { return callback_; }

 private:
  Callback<> callback_;
};

}  // namespace qorbin
