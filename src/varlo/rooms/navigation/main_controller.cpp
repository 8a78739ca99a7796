/*
 * Starts the app's first controller, whose flag is set before any work so that repeated calls do
 * nothing, and gives its view the component of `Main`.
 */
#include "varlo/rooms/navigation/main_controller.h"

#include "varlo/games/inventories.h"
#include "varlo/navigation/layers/main.h"

namespace varlo {

void MainView::initiate() { VarloFlagInventory::wakeup(); }
Ref<Object> MainView::createComponent() { return Main::ME->component(); }

void MainController::start(Callback<> mainCallback) {
  if (std::exchange(started_, true)) return;
  VarloController::start(std::move(mainCallback));
  initiateProfile();
  initiate();
}

}  // namespace varlo
