#pragma once

#include <vector>

#include "platform/core/one.h"

namespace platform {

/// What waits for the next turn of the program's one loop. Whatever takes time answers through it, never
/// inside the call that started it.
class Loop : public Object {
 public:
  static inline One<Loop> ME;

  /// Runs the work on the next turn, in the order in which it came.
  void post(Callback<> work);

  /// Something to be asked on every turn: open requests, runtime timers. Silent once its owner is gone.
  void everyTurn(Callback<> poll);

  /// Keeps an object that was taken out of use until the end of the frame, so that it can dispose of itself,
  /// of its parent or of whoever sent the event that it handles.
  void bury(Ref<Object> object);

  /// One turn without a frame: polls, then what was posted before the turn began.
  void turn();
  /// The end of a frame: lets go of what was buried.
  void endFrame();

 private:
  std::vector<Callback<>> posted_;
  std::vector<Callback<>> polls_;
  std::vector<Ref<Object>> buried_;
};

/// Work under way that answers exactly once, on a later turn. Dropped, it answers no more.
class Job : public Object {
 public:
  virtual void drop() = 0;
};

}  // namespace platform
