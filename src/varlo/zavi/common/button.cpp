#include "varlo/zavi/common/button.h"

#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/input/presses.h"

namespace varlo::zavi {

void ZaviButton::surprises(bool on) {
  if (on != surprises())
    surprisesSince_ = on ? std::optional(DeviceClock::ME->steadySeconds()) : std::nullopt;
}

bool ZaviButton::refuses() {
  if (!surprises()) return false;
  auto& presses = App::ME->presses();
  if (presses.hasRestedSince(*surprisesSince_)) return false;
  presses.refused(std::string(classOf(*this)) + " does not cost the usual price, and the hand taps on");
  if (auto& price = shownPrice(); !juggler->containsTweens(&price))
    MTween->to(&price, 0.1, {{Y, price.y() - 12}, {REPEAT_COUNT, 4}, {REVERSE, true}}, "linear", true);
  return true;
}

}  // namespace varlo::zavi
