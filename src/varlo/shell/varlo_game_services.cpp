#include "varlo/shell/varlo_game_services.h"

#include <algorithm>
#include <limits>

#include "engine/net/pinger.h"
#include "varlo/games/control_info.h"
#include "varlo/games/game_events.h"
#include "varlo/shell/remote_class_registry.h"

namespace varlo {

double VarloGameServices::elasticity() const { return VarloControlInfo::ME().elasticity(); }

int VarloGameServices::minBlockingDispatchTime() const {
  constexpr std::uint32_t LONGEST = std::numeric_limits<int>::max();
  return static_cast<int>(std::min(VarloControlInfo::ME().minBlockingDispatchTime, LONGEST));
}

void VarloGameServices::unitaryStake(int stake) { VarloControlInfo::unitaryStake(stake); }
void VarloGameServices::registerClasses() { RemoteClassRegistry::registerAllClasses(); }

void VarloGameServices::initiate() {
  Pinger::ME.get();
  VarloGameEventsController::ME.get();
}

}  // namespace varlo
