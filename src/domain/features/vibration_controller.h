#pragma once

#include "domain/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace domain {

/// Vibrates the device, if the player has not switched that off.
class VibrationController : public Object {
 public:
  static inline Singleton<VibrationController> ME;

  bool vibration() const;
  void vibration(bool on);
  void vibrate(double seconds = 0.5);

  /// dispatched with the length of the vibration in seconds
  Event<double> VIBRATION_EVENT{"VIBRATION_EVENT"};
};

}  // namespace domain
