#include "varlo/features/rewards/time_bonus.h"

#include "domain/context/context.h"
#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/games/game_engine.h"

namespace varlo {

void TimeBonus::fields(Fields& f) {
  std::int32_t seconds = 0;
  f.boolean("unlocked", unlocked);
  f.int32("seconds", seconds);
}

void TimeBonusRunning::fields(Fields& f) {
  Value prize;
  std::int32_t seconds = 0;
  f.value("prize", prize);
  f.int32("seconds", seconds);
}

TimeBonusManager::TimeBonusManager() {
  // The last free spin may belong to another account. Or it was not stored, because the session had ended.
  // The player must not wait up to an hour for the next one then.
  CredentialServices::ME->NEW_SESSION.listen({this, [this] { lastCollect_.reset(); }});
}

bool TimeBonusManager::isAvailable() const {
  const auto& stats = *MainStats::ME;
  const auto* room = VarloContext::ME->gameEngine();
  return unlocked_ && stats.ready() && room && room->tryThreshold(stats.cash(), stats.coins());
}

bool TimeBonusManager::canTrigger() const { return isAvailable() && VarloContext::ME->network(); }

void TimeBonusManager::trigger(Callback<> consumeCallback) {
  if (!canTrigger()) throw MorveskError("the time bonus is not available");
  if (consumeCallback) consume_ = std::move(consumeCallback);
  DataSourceDispatcher::ME->sendLogin(make<TimeBonusTrigger>());
}

void TimeBonusManager::running(const Ref<TimeBonusRunning>&) {
  unlocked_ = false;
  const auto* room = VarloContext::ME->gameEngine();
  if (!consume_ || !room || collectedLately()) return;
  lastCollect_.emplace();
  // First store the free spin, and then report it as collected. Otherwise the player would lose it if the
  // program ended in between.
  IFlagsController::ME->increment(room->freeSpinIFlag());
  DataSourceDispatcher::ME->sendLogin(make<TimeBonusCollect>());
  std::exchange(consume_, {})();
}

bool TimeBonusManager::collectedLately() const {
  if (!lastCollect_) return false;
  Utils::log("lastCollectDate=" + lastCollect_->toString() +
             " interval=" + std::to_string(lastCollect_->elapsed()));
  return lastCollect_->elapsed() < Statics::HOUR;
}

}  // namespace varlo
