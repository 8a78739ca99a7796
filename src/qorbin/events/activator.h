#pragma once

#include <deque>

#include "qorbin/base.h"

namespace qorbin {

/// Keeps calls until it is woken. Callers test `waken` and call directly once it is set.
class Activator : public Object {
 public:
  bool waken() const { return waken_; }
  void offer(Callback<> call);
  /// Runs the kept calls in their order, also those offered meanwhile. An error of a call reaches the caller;
  /// the calls behind it stay for the next time.
  virtual void wakeup();

 protected:
  std::deque<Callback<>> queue_;
  bool waken_ = false;
};

}  // namespace qorbin
