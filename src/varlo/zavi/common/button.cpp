#include "varlo/zavi/common/button.h"

#include <algorithm>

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
  double shown = DeviceClock::ME->steadySeconds() - *surprisesSince_;
  if (std::min(shown, presses.rest()) >= Presses::REST) return false;
  presses.refused("the hand taps on, and the price is not the usual one");
  if (auto& price = surprise(); !juggler->containsTweens(&price))
    MTween->to(&price, 0.1, {{Y, price.y() - 12}, {REPEAT_COUNT, 4}, {REVERSE, true}});
  return true;
}

}  // namespace varlo::zavi
