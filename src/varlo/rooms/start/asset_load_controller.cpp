/*
 * Loads the shared pictures, sounds and fonts in numbered phases and calls back after the last
 * one. Normally the phases run in a loop with one break after the fonts. In the mode with pauses,
 * a timer runs one phase at a time and is then set again. Both ways use the same counter, so
 * loading continues with the phase after the last completed one.
 */
#include "varlo/rooms/start/asset_load_controller.h"

#include <cmath>

#include "engine/log/asset_dumper.h"
#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/scene/layer.h"
#include "qorbin/log/utils.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/assets/fonts.h"
#include "varlo/rooms/facade/hud_view.h"

namespace varlo {

namespace {

constexpr int FONTS = 3;  ///< the phase that reads them

}  // namespace

void AssetLoadController::load(Callback<> callback) {
  callback_ = std::move(callback);
  // Once all phases are done, a further call skips the pauses and calls back at once.
  if (!BREAK_STARTUP_TO_AVOID_1502 || phase_ == PHASES) {
    while (phase_ < PHASES) {
      makePhase(phase_ + 1);
      ++phase_;
      // The fonts take a frame by themselves, so what follows is done in the next turn.
      if (phase_ == FONTS) return Loop::ME->post({this, [this] { load(callback_); }});
    }
    return callback_();
  }
  if (Surface::ME->driverInfo().find("Software") != std::string::npos) {
    BREAK_STARTUP_TO_AVOID_1502_TIMEOUT = 600;
    AssetDumper::ME->dispose();
  }
  afterPause(300);
}

void AssetLoadController::afterPause(int millis) {
  pause_ = UTimer::timeout("AssetLoadController", {this, &AssetLoadController::timedPhase}, millis);
}

void AssetLoadController::timedPhase() {
  if (phase_ == PHASES) return callback_();
  double begun = DeviceClock::ME->steadySeconds();
  makePhase(phase_ + 1);
  // Counted only after the phase has returned, so a phase that throws is not taken as completed.
  ++phase_;
  double taken = (DeviceClock::ME->steadySeconds() - begun) * 1000;
  int& pause = BREAK_STARTUP_TO_AVOID_1502_TIMEOUT;
  // The pause follows the slowest phase so far and never shrinks. A phase of 1000 ms gives
  // 1000^0.67, so the pause rises from 30 to 102 ms.
  pause = std::max(pause, static_cast<int>(std::pow(taken, 0.67)));
  Utils::log("BREAKSTARTUP makePhase:" + std::to_string(phase_) + " in " + logText(int(taken)) + "/" +
             std::to_string(pause));
  afterPause(pause);
}

/// Loads one part of the fonts, pictures and sounds that all screens share.
void AssetLoadController::makePhase(int phase) {
  const auto& imported = *CommonImportEvents::ME;
  auto& commons = *CommonAssetsManager::ME;
  if (phase == 1 && imported.asyncSprites) commons.loadAsyncSprites();
  if (phase == 1 && imported.syncSounds) commons.loadSyncSounds();
  if (phase <= 3 && imported.syncSprites && imported.particles) commons.loadSyncSpritesPhase(phase);
  if (phase == FONTS) {
    Fonts::start();
    VarloCommonAssets::ME->particle3d.loadAtlases();
  }
  if (phase == 4 || phase == 5) HudView::startAssetsPhase(phase - 3);
}

}  // namespace varlo
