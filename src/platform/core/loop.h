#pragma once

#include <vector>

#include "platform/core/singleton.h"

namespace platform {

/// Work for the next turn of the program's main loop. Everything that takes time answers through this class,
/// and never during the call that started it.
class Loop : public Object {
 public:
  static inline Singleton<Loop> ME;

  /// Runs the work in the next turn. Work runs in the order in which it was added.
  void post(Callback<> work);

  /// Calls the function in every turn, as long as its owner exists. For open requests and timers.
  void everyTurn(Callback<> poll);

  /// Keeps an object alive until the end of the frame. With this, a handler can remove its own object, the
  /// parent, or the sender of the event.
  void bury(Ref<Object> object);

  /// Runs one turn without drawing: first the functions of `everyTurn`, then the work that was posted before,
  /// also by these functions.
  void turn();
  /// Ends a frame: destroys the objects that `bury` has kept.
  void endFrame();

 private:
  std::vector<Callback<>> posted_;
  std::vector<Callback<>> polls_;
  std::vector<Ref<Object>> buried_;
};

/// Work in progress. It answers exactly once, in a later turn, or not at all after `drop`.
class Job : public Object {
 public:
  virtual void drop() = 0;
};

}  // namespace platform
