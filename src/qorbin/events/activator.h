#pragma once

#include <deque>

#include "qorbin/base.h"

namespace qorbin {

/// Keeps functions that cannot run yet, and calls them at `wakeup`. Whoever has such a function tests `waken`
/// first, and calls the function directly when `waken` is true.
class Activator : public Object {
 public:
  bool waken() const { return waken_; }
  void offer(Callback<> call);
  /// Runs the kept calls in order, also those that are added meanwhile. When a call throws, the error reaches
  /// the caller of `wakeup`, and the calls after it are kept for the next `wakeup`.
  virtual void wakeup();

 protected:
  std::deque<Callback<>> queue_;
  bool waken_ = false;
};

}  // namespace qorbin
