#include "varlo/singles/context.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "qorbin/log/errors.h"
#include "varlo/singles/bonus.h"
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

SinglesServices* SinglesContext::singlesServices() const {
  return dynamic_cast<SinglesServices*>(VarloContext::ME->hudServices());
}

}  // namespace varlo
