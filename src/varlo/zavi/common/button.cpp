#include "varlo/zavi/common/button.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"

namespace varlo::zavi {

void ZaviButton::advanceTime(double seconds) {
  // In the room, prizes lie over the buttons while these are off. The player still knows the prices. After a page
  // he sees them anew.
  if (!enabled() && !navigator()->primaryInFront()) forgetSeen();
  ButtonComponent::advanceTime(seconds);
}

}  // namespace varlo::zavi
