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
  // The price stays large for as long as he has to wait.
  auto& price = shownPrice();
  apply(price, {{SCALE, 1.3}});
  MTween->to(&price, 0.15, {{SCALE, 1.6}}, "easeOutBack", true);
  delayCall("price", juggler->delayCall({this, [&price] { apply(price, {{SCALE, 1}}); }}, Presses::REST));
  return true;
}

}  // namespace varlo::zavi
