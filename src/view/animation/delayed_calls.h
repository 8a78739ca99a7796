#pragma once

#include <map>

#include "view/animation/juggler.h"

namespace view {

/// The calls that a component waits for, by key. They end with it.
class DelayedCallBean : public Object {
 public:
  DelayedCallBean();
  ~DelayedCallBean() override;

  /// Takes the place of the call under that key and stops it, unless told not to. None may come too: whoever was
  /// to be called is gone.
  void put(const std::string& key, Ref<DelayedCall> call, bool removePrevious = true);
  /// Answers whether there was one, fired or not.
  bool destroy(const std::string& key);
  /// A call that has fired stays until the next sweep.
  bool isRunning(const std::string& key) const { return calls_.contains(key); }
  bool empty() const { return calls_.empty(); }
  std::size_t size() const { return calls_.size(); }

  /// Forgets what has fired.
  void sweep();

 private:
  std::map<std::string, Ref<DelayedCall>> calls_;
};

/// Sweeps every component's calls at the pace of the pings.
class DelayedCallBeanController : public Object {
 public:
  static inline One<DelayedCallBeanController> ME;

  void sweep();
  std::size_t size() const { return beans_.size(); }

 private:
  friend One<DelayedCallBeanController>;
  friend DelayedCallBean;
  DelayedCallBeanController();

  std::vector<DelayedCallBean*> beans_;
  bool everLoggedWarning_ = false;
};

}  // namespace view
