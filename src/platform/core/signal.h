#pragma once

#include <algorithm>
#include <vector>

#include "platform/core/error.h"

namespace platform {

/// A list of callbacks that all hear the same thing. Listening twice with one callback is listening once. A
/// listener may take itself or others off, or dispose of the sender, while a call is under way.
template <class... Args>
class Signal {
 public:
  using Listener = Callback<Args...>;

  void listen(Listener listener) {
    std::erase_if(listeners_, [](const Listener& one) { return !one; });  // whose owners have gone
    if (listener && std::ranges::find(listeners_, listener) == listeners_.end()) {
      listeners_.push_back(std::move(listener));
    }
  }
  void unlisten(const Listener& listener) { std::erase(listeners_, listener); }
  void clear() { listeners_.clear(); }
  bool empty() const { return listeners_.empty(); }

  /// Each listener is guarded on its own: one that fails is reported and the others still hear.
  void operator()(Args... args) {
    if (listeners_.empty()) return;
    auto now = listeners_;  // the list and this very signal may change or go while they run
    for (const auto& listener : now) {
      guarded([&] { listener(args...); });
    }
  }

 private:
  std::vector<Listener> listeners_;
};

}  // namespace platform
