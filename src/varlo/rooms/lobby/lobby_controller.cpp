/*
 * Creates the lobby's component and disposes of it together with its assets, and starts a
 * controller that reports itself ready without waiting.
 */
#include "varlo/rooms/lobby/lobby_controller.h"

#include "domain/context/context.h"
#include "mob/loaders/loader_manager.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/facade/hud_controller.h"
#include "varlo/rooms/facade/hud_services.h"
#include "varlo/rooms/lobby/lobby.h"
#include "varlo/rooms/lobby_services.h"
#include "varlo/rooms/navigation/main_controller.h"

namespace varlo {

Ref<Object> LobbyView::createComponent() { return lobby_ = make<Lobby>(); }

void LobbyView::dispose() {
  if (std::exchange(disposed_, true)) return;
  // `lobby_` is null if no component was ever created. The assets are released after the component
  // that draws them.
  if (auto lobby = std::exchange(lobby_, nullptr)) lobby->dispose();
  LoaderManager::ME->releaseAssets(Screens::ME->LOBBY.id);
}

LobbyController::LobbyController() : VarloController(make<MainEngine>()) {}

void LobbyController::start(Callback<> mainCallback) {
  VarloController::start(std::move(mainCallback));
  initiate();
  doMainCallback();
  HudController::ME->services()->notifyLobbyInitiated();
  // Later visits notify the HUD again but skip this step.
  if (!std::exchange(visited_, true)) VarloLobbyServices::ME->initiate();
}

}  // namespace varlo
