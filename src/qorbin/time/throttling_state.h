#pragma once

#include <string>

#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace qorbin {

/// Whether the device lets the program run at its full speed.
class ThrottlingState : public Object {
 public:
  static inline Singleton<ThrottlingState> ME;

  Event<bool> THROTTLE_RESUME{"THROTTLE_RESUME"};

  /// Takes the state as the device names it. Every name but "resume" means that the program is slowed down.
  void update(std::string state) {
    state_ = std::move(state);
    THROTTLE_RESUME.dispatch(resuming());
  }
  bool resuming() const { return state_ == "resume"; }

 private:
  std::string state_ = "resume";
};

}  // namespace qorbin
