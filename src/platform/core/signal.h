#pragma once

#include <algorithm>
#include <vector>

#include "platform/core/error.h"

namespace platform {

/// A list of callbacks that are all called together. A callback that is added twice is called once. During a
/// call, a listener may remove itself or others, or dispose of the sender.
template <class... Args>
class Signal {
 public:
  using Listener = Callback<Args...>;

  void listen(Listener listener) {
    // removes listeners whose owners no longer exist
    std::erase_if(listeners_, [](const Listener& one) { return !one; });
    if (listener && std::ranges::find(listeners_, listener) == listeners_.end()) {
      listeners_.push_back(std::move(listener));
    }
  }
  void unlisten(const Listener& listener) { std::erase(listeners_, listener); }
  void clear() { listeners_.clear(); }
  bool empty() const { return listeners_.empty(); }

  /// Calls all listeners. When one throws, the error is reported and the others are still called.
  void operator()(Args... args) {
    if (listeners_.empty()) return;
    auto now = listeners_;  // a copy, because a listener may change the list or destroy this signal
    for (const auto& listener : now) {
      guarded([&] { listener(args...); });
    }
  }

 private:
  std::vector<Listener> listeners_;
};

}  // namespace platform
