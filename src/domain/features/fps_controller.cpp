#include "domain/features/fps_controller.h"

#include <algorithm>

#include "platform/app/app.h"

namespace domain {

int FpsController::notifyFPS(int fps) {
  constexpr double renewal = 0.16;
  int before = static_cast<int>(rate_);
  rate_ = rate_ * (1 - renewal) + fps * renewal;
  int now = static_cast<int>(rate_);
  // a little less than the device can do, so that it can keep this rate
  return now == before ? -1 : static_cast<int>(std::clamp(now * 0.92, App::SLOWEST, App::FASTEST));
}

}  // namespace domain
