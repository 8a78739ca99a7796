#pragma once

#include <tuple>

#include "qorbin/events/event.h"

namespace qorbin {

/// Remembers whether an event has been dispatched, and its latest arguments, for code that asks only after
/// the dispatch.
template <class... Args>
class Holder : public Object {
 public:
  explicit Holder(Event<Args...>& event) {
    event.listen({this, [this](Args... args) {
                    everDispatched = true;
                    values = std::tuple<std::decay_t<Args>...>(args...);
                  }});
  }

  bool everDispatched = false;
  std::tuple<std::decay_t<Args>...> values;  ///< of the latest dispatch

  const auto& arg0() const { return std::get<0>(values); }
  const auto& arg1() const { return std::get<1>(values); }
  const auto& arg2() const { return std::get<2>(values); }
  const auto& arg3() const { return std::get<3>(values); }
  const auto& arg4() const { return std::get<4>(values); }
  const auto& arg5() const { return std::get<5>(values); }
};

}  // namespace qorbin
