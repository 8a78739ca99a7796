/*
 * Hands a rollback to the HUD once `HUD_SEMAPHORE` lets it through; the captured `Ref` keeps the
 * message alive until then.
 */
#include "varlo/shell/rollback_command.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"

namespace varlo {

void RollbackCommand::execute(const Ref<Rollback>& rollback) {
  VarloContext::ME->HUD_SEMAPHORE.acquire({this, [rollback] { hud()->rollback(*rollback); }});
}

}  // namespace varlo
