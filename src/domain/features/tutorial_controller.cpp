/*
 * Decides from logins, balance and flags whether the tutorials of two rooms are still due, and
 * uses up a room's flag when its tutorial starts. For Halvuk it also counts the rounds, in memory
 * only.
 */
#include "domain/features/tutorial_controller.h"

#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "qorbin/log/utils.h"

namespace domain {

bool TutorialController::active() const {
  return PlayerInfo::ME->loginCount <= 3 && MainStats::ME->coins() >= 50 && MainStats::ME->cash() >= 10;
}

bool TutorialController::pendingHalvuk() const {
  return active() && MainStats::ME->containsFlagOrFalse(FlagInventory::HALVUK_TUTORIAL_PENDING);
}
bool TutorialController::pendingTrunda() const {
  return active() && MainStats::ME->containsFlagOrFalse(FlagInventory::TRUNDA_TUTORIAL_PENDING);
}

int TutorialController::tryConsumeHalvuk() {
  if (pendingHalvuk() && MainStats::ME->consumeFlag(FlagInventory::HALVUK_TUTORIAL_PENDING)) {
    halvukRounds_ = 2;
  } else if (halvukRounds_ > 0) {
    // Successive calls return 2, 1, 0. The balance and logins matter only at the start, so a
    // tutorial that has begun runs on when the coins drop below 50.
    --halvukRounds_;
  }
  if (halvukRounds_ > 0) Utils::log("halvukTutorialRounds=" + std::to_string(halvukRounds_));
  return halvukRounds_;
}

bool TutorialController::tryConsumeTrunda() {
  return pendingTrunda() && MainStats::ME->consumeFlag(FlagInventory::TRUNDA_TUTORIAL_PENDING);
}

// Drops both flags whether or not active() holds. Halvuk rounds that have already begun still
// count down.
void TutorialController::forceEndTutorial() {
  MainStats::ME->consumeFlagOrIgnore(FlagInventory::HALVUK_TUTORIAL_PENDING);
  MainStats::ME->consumeFlagOrIgnore(FlagInventory::TRUNDA_TUTORIAL_PENDING);
}

}  // namespace domain
