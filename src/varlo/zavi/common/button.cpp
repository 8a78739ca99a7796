#include "varlo/zavi/common/button.h"

#include "platform/app/app.h"
#include "view/animation/juggler.h"

namespace varlo::zavi {

void ZaviButton::draww() {
  ButtonComponent::draww();
  juggler->add(*this);
}

void ZaviButton::advanceTime(double seconds) {
  // A button that is only off for a while, as PLAY is during a round, comes back with a price that the player
  // knows.
  if (!enabled()) return;
  int ware = sells();
  if (ware != 0 && !App::ME->reaches(*this)) ware = 0;
  onSale_ = std::exchange(ware_, ware) == ware ? onSale_ + seconds : 0;
}

bool ZaviButton::priceIsNew() {
  advanceTime(0);  // the price may have changed since the last frame
  return ware_ != 0 && onSale_ < TIME_TO_SEE_A_PRICE;
}

void ZaviButton::dispatchPress(const Touch* touch) {
  tooEarly_ = priceIsNew();
  ButtonComponent::dispatchPress(touch);
}

void ZaviButton::dispatchRelease(const Touch* touch) {
  if (std::exchange(tooEarly_, false)) return lift();
  ButtonComponent::dispatchRelease(touch);
}

}  // namespace varlo::zavi
