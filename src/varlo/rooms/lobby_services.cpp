/*
 * Once the HUD semaphore is acquired, opens the age screen on Android if the gate is locked or
 * wants a check, and tells the screen which of the two it is.
 */
#include "varlo/rooms/lobby_services.h"

#include "domain/context/context.h"
#include "domain/features/age_gate_controller.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void VarloLobbyServices::initiate() {
  VarloContext::ME->HUD_SEMAPHORE.acquire(
      {this, [] {
         if (&VarloContext::ME->platformServices()->platform() != &Platform::Android) return;
         auto& gate = *AgeGateController::ME;
         bool locked = gate.locked();
         if (!locked && !gate.shouldVerify()) return;
         Screens::ME->AGE_REQUIREMENT.trigger(make<Invocation>()->setBgAlpha(-1), {locked});
       }});
}

}  // namespace varlo
