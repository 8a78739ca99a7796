#pragma once

#include "mob/device/network_controller.h"
#include "platform/device/phone_services.h"

namespace varlo {

/// The phone's connection: `PhoneServices::ME.use<Line>()`, and back to `PhoneServices` at the end.
struct Line : PhoneServices {
  bool reachable() const override { return plugged; }
  static void plug(bool in) {
    static_cast<Line&>(*PhoneServices::ME).plugged = in;
    NetworkController::ME->check();
  }
  bool plugged = true;
};

}  // namespace varlo
