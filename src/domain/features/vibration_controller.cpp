/*
 * Keeps the player's vibration setting and announces vibrations as an event. The stored flag means
 * "off", so a player without it has vibration on. Off a mobile device the setting reads as off,
 * whatever the flag says, and vibrate() does nothing.
 */
#include "domain/features/vibration_controller.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"

namespace domain {

bool VibrationController::vibration() const {
  return MorveskContext::ME->mobile() && !MainStats::ME->containsFlagOrFalse(FlagInventory::VIBRATION_OFF);
}

void VibrationController::vibration(bool on) {
  if (on == vibration()) return;
  if (on) {
    MainStats::ME->consumeFlagOrIgnore(FlagInventory::VIBRATION_OFF);
  } else {
    MainStats::ME->produceFlagOrIgnore(FlagInventory::VIBRATION_OFF);
  }
}

void VibrationController::vibrate(double seconds) {
  if (!vibration()) return;
  MainStats::ME->produceFlagOrIgnore(FlagInventory::VIBRATION_PROMPTED);
  VIBRATION_EVENT.dispatch(seconds);
}

}  // namespace domain
