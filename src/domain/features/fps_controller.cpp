#include "domain/features/fps_controller.h"

#include <algorithm>

#include "platform/app/app.h"

namespace domain {

int FpsController::notifyFPS(int fps) {
  constexpr double renewal = 0.16;
  int before = static_cast<int>(rate_);
  rate_ = rate_ * (1 - renewal) + fps * renewal;
  int now = static_cast<int>(rate_);
  // choose a rate a little below the measured one, so that the device can keep it
  return now == before ? -1 : static_cast<int>(std::clamp(now * 0.92, App::SLOWEST, App::FASTEST));
}

}  // namespace domain
