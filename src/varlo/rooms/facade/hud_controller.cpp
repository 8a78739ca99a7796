/*
 * Starts the bar's controller and ties it to the replies of the server. The first `start` creates
 * the services and sets them in `VarloContext` before `startInner` registers the reply tables, and
 * connects the endpoints last. The login reply calls `initiate`, which releases the login data if
 * it is still being held.
 */
#include "varlo/rooms/facade/hud_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "engine/net/remote_connector.h"
#include "qorbin/log/utils.h"
#include "varlo/features/bingo/hud_engine.h"
#include "varlo/rooms/facade/hud_services.h"
#include "varlo/rooms/facade/replies/reply_tables.h"

namespace varlo {

HudController::HudController() : VarloController(make<HudEngine>()) {}
HudController::~HudController() = default;

void HudController::start(Callback<> mainCallback) {
  // The services double as the mark of an earlier start. On a repeated call, only a view that is
  // not yet initiated needs work.
  if (services_) {
    Utils::wraplog("HUDCONTROLLER START ALREADY STARTED");
    if (getView() && !isInitiated()) initiate();
    return;
  }
  VarloController::start(std::move(mainCallback));
  initiateProfile();
  services_ = make<RoomsHudServices>();
  VarloContext::ME->hudServices(services_.get());
  startInner();
  auto& connector = *MorveskRemoteConnector::ME;
  connector.connect(Endpoint::LOGIN, {this, &HudController::initiate});
  connector.connect(Endpoint::ENGINE,
                    {this, [] { VarloContext::ME->ENGINE_INITIATED_SEMAPHORE.tryRelease(); }});
}

void HudController::startInner() {
  if (std::exchange(innerStart, true)) return;
  ReplyTables::ME->registerAll();
  VarloContext::ME->platformServices()->loadCommands();
}

void HudController::initiate() {
  VarloController::initiate();
  if (auto& handler = VarloContext::ME->loginDataHandler; handler.holding()) handler.release();
}

void HudController::dispose() {
  VarloController::dispose();
  VarloContext::ME->platformServices()->unloadCommands();
}

}  // namespace varlo
