#pragma once

#include "domain/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"

namespace domain {

/// Whether the device may shake, as the player's flags say.
class VibrationController : public Object {
 public:
  static inline One<VibrationController> ME;

  bool vibration() const;
  void vibration(bool on);
  void vibrate(double seconds = 0.5);

  Event<double> VIBRATION_EVENT{"VIBRATION_EVENT"};  ///< for so many seconds
};

}  // namespace domain
