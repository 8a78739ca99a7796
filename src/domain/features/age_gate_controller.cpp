/*
 * Locks a player out for a time after repeated answers that were too young. Each denial raises a
 * counter and stores its time, both as integer flags. locked() compares the two with the limits,
 * and verify() removes them together with the flag that asks for the age popup.
 */
#include "domain/features/age_gate_controller.h"

#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "platform/core/clock.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"

namespace domain {

namespace {

constexpr int DENIALS = 40;  // integer flags
constexpr int DENIED_AT = 41;

/// Times are stored modulo this number so that they fit into a flag. They repeat every 24.8 days.
constexpr std::int64_t WRAP = 2147483647;
constexpr std::int64_t LOCK = 4 * Statics::HOUR;

std::int64_t wrappedNow() { return DeviceClock::ME->now() % WRAP; }

}  // namespace

bool AgeGateController::locked() const {
  int denials = IFlagsController::ME->retrieve(DENIALS);
  std::int64_t deniedAt = IFlagsController::ME->retrieve(DENIED_AT);
  std::int64_t elapsed = wrappedNow() - deniedAt;
  // A negative difference means that the wrapped clock has started again from 0 since the denial.
  // With deniedAt = 2147483000 and a present value of 353, -2147482647 becomes 1000.
  if (elapsed < 0) elapsed += WRAP;
  Utils::log("AGE_VERIFICATION_LOCK_TENTATIVES=" + std::to_string(denials),
             "AGE_VERIFICATION_LOCK_TIMEOUT=" + std::to_string(deniedAt),
             "elapsedTime=" + std::to_string(elapsed) + " 4HOURS=" + std::to_string(LOCK) +
                 " remainingTime=" + std::to_string(LOCK - elapsed));
  // One denial does not lock yet. From the second on, each further denial restarts the four hours,
  // because deny() overwrites the time.
  return denials >= 2 && elapsed < LOCK;
}

bool AgeGateController::shouldVerify() const {
  return MainStats::ME->containsFlagOrFalse(FlagInventory::SHOW_AGE_POPUP);
}

void AgeGateController::verify() {
  MainStats::ME->consumeFlagOrIgnore(FlagInventory::SHOW_AGE_POPUP);
  IFlagsController::ME->remove(DENIALS);
  IFlagsController::ME->remove(DENIED_AT);
}

void AgeGateController::deny() {
  IFlagsController::ME->increment(DENIALS);
  IFlagsController::ME->persist(DENIED_AT, static_cast<int>(wrappedNow()));
}

}  // namespace domain
