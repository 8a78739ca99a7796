#include "varlo/rooms/facade/hud_view.h"

#include "domain/context/context.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/tried.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/features/accounts/facebook_login_controller.h"
#include "varlo/features/themes/tematic_controller.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/hud/bar/top/rooms_hud_container.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/rooms/facade/hud_controller.h"
#include "varlo/rooms/facade/hud_services.h"

namespace varlo {

namespace {

/// Remembers that the HUD's fonts and pictures have been loaded, because a reload makes a new view but must
/// not load them again.
struct HudAssetPhases : Object {
  static inline Singleton<HudAssetPhases> ME;
  bool started = false;
};

}  // namespace

HudView::HudView() {
  if (HudAssetPhases::ME->started) return;
  startAssetsPhase(1);
  startAssetsPhase(2);
}

void HudView::startAssetsPhase(int phase) {
  if (phase != 1 && phase != 2) throw MorveskError("no phase " + std::to_string(phase) + " of the HUD");
  AssetsManagerHud::ME->wakeup();
  CommonAssetsManager::ME->wakeup();
  HudAssetPhases::ME->started = true;
  if (phase == 1) return;
  VarloCommonAssets::ME->loadBitmapFonts(VarloCommonAssets::HUD);
  VarloCommonAssets::ME->createDynamicAssets();
}

Ref<Object> HudView::createComponent() {
  RoomsHudContainer::ME.get();
  buttons_ = make<HudButtonsController>();
  LoginScreenController::ME->initiate();
  auto bar = make<RoomsHud>();
  hud_ = bar.get();
  return bar;
}

void HudView::initiate() {
  buttons_->initiate();
  auto& startup = HudController::ME->services()->startup();
  startup.prepare();
  VarloContext::ME->WELCOME_SEMAPHORE.acquire({this, &HudView::welcomeListener});
  startup.finish();
}

/// Called when the server has welcomed the player. Errors are caught, so that a faulty feature cannot keep
/// the lobby from opening.
void HudView::welcomeListener() {
  if (disposed_) return;
  auto& services = *HudController::ME->services();
  tried([&] {
    if (Settings::ME) Settings::ME->initiate();
    FacebookLoginController::ME->initiate();
    services.update();
  });
  services.startup().welcomed();
  tried([&] { services.startup().storeButtonFirstActivation(); });
  HudController::ME->doMainCallback();
  TematicController::ME->initiate();
}

void HudView::dispose() {
  if (std::exchange(disposed_, true)) return;
  FacebookLoginController::ME->dispose();
  LoginScreenController::ME->dispose();
  if (buttons_) buttons_->dispose();
  buttons_ = nullptr;
  // The counters show some new money only when an animation has ended. The animations are destroyed here, so
  // let the counters include this money now. Otherwise the next bar would not show it.
  if (hud() && Hud::ME) hud()->flushStats("HudView:dispose");
  if (hud_) hud_->dispose();
  TematicController::ME->dispose();
}

}  // namespace varlo
