#pragma once

#include <map>

#include "view/animation/juggler.h"

namespace view {

/// The delayed calls of a component, by key. They are stopped when the component goes.
class DelayedCallBean : public Object {
 public:
  DelayedCallBean();
  ~DelayedCallBean() override;

  /// Keeps a delayed call under a key. An older call with this key is stopped. If `removePrevious` is false,
  /// the older call is still made.
  void put(const std::string& key, Ref<DelayedCall> call, bool removePrevious = true);
  /// Stops the call under that key. Returns false if there was none.
  bool destroy(const std::string& key);
  /// Whether a call waits under that key. Also true for a call that has been made, until the next `sweep`.
  bool isRunning(const std::string& key) const { return calls_.contains(key); }
  bool empty() const { return calls_.empty(); }
  std::size_t size() const { return calls_.size(); }

  /// Forgets the calls that have been made. Without this the list would only grow.
  void sweep();

 private:
  std::map<std::string, Ref<DelayedCall>> calls_;
};

/// At each ping, goes through the lists of delayed calls of all components, and removes the calls that have
/// been made. Otherwise these lists would only grow.
class DelayedCallBeanController : public Object {
 public:
  static inline Singleton<DelayedCallBeanController> ME;

  void sweep();
  std::size_t size() const { return beans_.size(); }

 private:
  friend Singleton<DelayedCallBeanController>;
  friend DelayedCallBean;
  DelayedCallBeanController();

  std::vector<DelayedCallBean*> beans_;
  bool everLoggedWarning_ = false;
};

}  // namespace view
