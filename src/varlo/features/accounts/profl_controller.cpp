/*
 * Decides whether the player may change name and picture, and carries out the change. Both public
 * changes check their permission first and then go through `propagate`, which restarts the waiting
 * time, updates the local player and sends the result to the server. The server's day must have
 * arrived before a change, otherwise `remoteDay` throws.
 */
#include "varlo/features/accounts/profl_controller.h"

#include "domain/context/context.h"
#include "domain/context/profile.h"
#include "domain/flags/flags.h"
#include "domain/flags/inventories.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"
#include "varlo/features/accounts/messages.h"

namespace varlo {

void ProflController::initiate() {
  const auto& context = *VarloContext::ME;
  guest_ = PlayerInfo::ME->isGuest() || (context.platformServices() && context.profile().guest());
  Utils::log("PROFLCONTROLLER GUEST=" + logText(guest_));
}

int ProflController::remoteDay() {
  if (!RemoteProps::ME) throw MorveskError("the server has not told its day");
  return RemoteProps::ME->props.asInt("RemoteDay");
}

bool ProflController::canCreateProfl() const {
  return guest_ || PlayerInfo::ME->uinfo->name().empty() ||
         MainStats::ME->containsFlagOrFalse(FlagInventory::CAN_CHANGE_PROFL_NAME);
}

int ProflController::daysToEditProflPicture() const {
  // A stored day of 107 on remote day 100 leaves 7 days. Zero or less means that the wait is over.
  return IFlagsController::ME->retrieve(IFlagsInventory::PROFL_EDIT_TIMEOUT) - remoteDay();
}

void ProflController::createProfl(int pix, const std::string& firstName, const std::string& lastName) {
  if (!canCreateProfl()) throw MorveskError("the profile cannot be created");
  MainStats::ME->consumeFlagOrIgnore(FlagInventory::CAN_CHANGE_PROFL_NAME);
  propagate(pix, firstName, lastName);
  // The event fires only on the step from guest to profile. `guest_` is already false when its
  // listeners run, but it is still true during `UPDATE_EVENT`.
  if (std::exchange(guest_, false)) GUEST_TO_PROFL_EVENT.dispatch();
}

void ProflController::useProflPicture(int pix) {
  if (!canEditProflPicture()) throw MorveskError("the picture cannot be changed yet");
  propagate(pix, "", "");
}

void ProflController::propagate(int pix, const std::string& firstName, const std::string& lastName) {
  // On remote day 100, production stores 107. Elsewhere 99 is stored, so the picture can be
  // changed again at once.
  int daysToEdit = VarloContext::ME->production() ? 7 : -1;
  IFlagsController::ME->persist(IFlagsInventory::PROFL_EDIT_TIMEOUT, remoteDay() + daysToEdit);

  auto& user = *PlayerInfo::ME->uinfo;
  if (!firstName.empty()) user.firstName(firstName);
  if (!lastName.empty() && !user.isModerator()) user.lastName(lastName);
  auto& annex = *user.annex();
  annex.propagate(pix, firstName);
  // Until the annex is filled, the change stays local and the profile remains a guest.
  if (annex.filled()) {
    VarloContext::ME->profile().disableGuest();
    DataSourceDispatcher::ME->sendLogin(make<ProflPropagate>(pix, firstName, lastName));
  }
  UPDATE_EVENT.dispatch();
  Utils::log(annex.toString());
}

}  // namespace varlo
