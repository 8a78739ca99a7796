/*
 * Creates a room's component and closes the room in a fixed order: timers first, then the
 * collection and the controllers, and last what is shown and loaded. Subclasses supply the single
 * steps.
 */
#include "varlo/zavi/play/varlo_view.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "qorbin/log/tried.h"
#include "varlo/components/money_motion.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/features/collection/auto_collector.h"
#include "view/sounds/sounds.h"

namespace varlo {

Ref<Object> VarloView::createComponent() {
  if (component_ || disposed_) throw MorveskError();
  return component_ = makeComponent();
}

void VarloView::initiate() { collector_ = makeCollector(); }

void VarloView::dispose() {
  // The flag is set before any step, so a repeated or nested call does nothing.
  if (std::exchange(disposed_, true)) return;
  // An error in one of the steps that close this room must not keep the next room from opening.
  tried([this] { stopCalls(); });
  tried([this] { endCollection(); });
  tried([this] { disposeControllers(); });
  Sounds::ME->stopAllSounds();
  PlayerInfo::ME->gameSessionId = "0";
  if (ContainerCoins::ME) ContainerCoins::ME->clear();
  // The component goes before the assets, so it does not outlive the pictures it shows.
  if (component_) component_->dispose();
  unloadAssets();
  dynamicTextures.dispose();
  if (navigator()) navigator()->autoInitiatedLock(false);
}

void VarloView::endCollection() {
  AutoPlayController::ME->dispose();
  if (collector_) collector_->dispose();
}

}  // namespace varlo
