#include "domain/context/hud_services.h"

#include "qorbin/log/errors.h"

namespace domain {

bool HudServices::notifyReverseStats(const ReverseStatsList&) {
  throw MorveskError("this bar shows no credits of the server");
}
void HudServices::notifyVipStatus(const Ref<varlo::VipStatus2>&) {
  throw MorveskError("this bar has no VIP status");
}

}  // namespace domain
