/*
 * Refuses a press with a surprising price until the hand has rested, and looks disabled for a
 * while.
 */
#include "varlo/zavi/common/button.h"

#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/input/presses.h"

namespace varlo::zavi {

void ZaviButton::surprises(bool on) {
  // Setting the same state again keeps the old time, so the wait does not start over.
  if (on != surprises())
    surprisesSince_ = on ? std::optional(DeviceClock::ME->steadySeconds()) : std::nullopt;
}

bool ZaviButton::refuses() {
  if (!surprises()) return false;
  auto& presses = App::ME->presses();
  if (presses.hasRestedSince(*surprisesSince_)) return false;
  presses.refused(std::string(classOf(*this)) + " does not cost the usual price, and the hand taps on");
  if (pressed()) lift();  // ends the press of the other hand, because its release will not count either
  showWaiting(true);
  delayCall("waiting", juggler->delayCall({this, [this] { showWaiting(false); }}, Presses::REST));
  return true;
}

void ZaviButton::showWaiting(bool on) {
  // A pressed button keeps its look, and a disabled one stays disabled when the wait ends.
  if (!pressed()) showLook(on || !enabled() ? disabledContainer : defaultContainer);
}

}  // namespace varlo::zavi
