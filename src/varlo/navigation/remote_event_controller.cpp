#include "varlo/navigation/remote_event_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "engine/data/protocol.h"
#include "mob/accounts.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void RemoteEventController::initialize() {
  ErrorDto::NOT_VALIDATED.listenOnce({this, &RemoteEventController::duplicateLogin});
  watchMaintenance();
}

void RemoteEventController::watchMaintenance() {
  ErrorDto::MAINTENANCE.listenOnce({this, &RemoteEventController::maintenance});
}

void RemoteEventController::duplicateLogin() {
  // If the account is blocked, the login screen tells the player. If he waits for a new session, he knows. So
  // show no popup, and only listen again, for the next time that the server ends the session.
  if (!mob::AccountServices::ME->admitted() || VarloContext::ME->answersFormerSession) return initialize();
  if (auto* navigator = VarloContext::ME->navigator()) navigator->purgeNonPrimary();
  Screens::ME->DUPLICATE_LOGIN.trigger(make<Invocation>()->setBgAlpha(0.6));
}

void RemoteEventController::maintenance() {
  auto* services = VarloContext::ME->platformServices();
  if (nativePopupControl_) return;
  nativePopupControl_ = VarloContext::ME->mobile() &&
                        services->nativeOKPopup("", Dictio::get("MaintenanceMsg"), Dictio::upper("Reload"),
                                                {this, [this, services] {
                                                   nativePopupControl_ = false;
                                                   watchMaintenance();
                                                   services->killApp(true);
                                                 }});
  if (!nativePopupControl_) Screens::ME->MAINTENANCE.trigger();
}

}  // namespace varlo
