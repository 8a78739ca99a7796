/*
 * Leads from the platform services to the profile, from there to the provider and on to the game.
 * Without platform services each of these steps throws, and so does `active`. A profile of another
 * kind makes `profile` return null, but `provider` and `game` throw.
 */
#include "varlo/singles/context.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "qorbin/log/errors.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"

namespace varlo {

SinglesProfile* SinglesContext::profile() const {
  auto* services = VarloContext::ME->platformServices();
  if (!services) throw MorveskError("null platformServicess");
  return dynamic_cast<SinglesProfile*>(&services->profile());
}

SinglesProvider& SinglesContext::provider() const {
  auto* own = profile();
  if (!own) throw MorveskError("null profile");
  return own->provider();
}

Ref<Gamee> SinglesContext::game() const { return provider().game(); }

}  // namespace varlo
