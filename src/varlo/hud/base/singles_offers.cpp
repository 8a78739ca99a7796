/*
 * Casts the current bar's services to `SinglesOffers`, and throws when they do not implement that
 * class.
 */
#include "varlo/hud/base/singles_offers.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "varlo/base.h"

namespace varlo {

SinglesOffers& SinglesOffers::get() {
  auto* offers = dynamic_cast<SinglesOffers*>(hud());
  if (!offers) throw MorveskError("this bar has no offers");
  return *offers;
}

}  // namespace varlo
