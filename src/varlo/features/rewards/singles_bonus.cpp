#include "varlo/features/rewards/singles_bonus.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "domain/money/stats_action.h"
#include "engine/data/remote_props.h"
#include "engine/net/data_source.h"
#include "qorbin/log/errors.h"
#include "qorbin/statics.h"
#include "view/animation/juggler.h"

namespace varlo {

namespace {

/// The number that the server has set under `key`. No value while it is missing or invalid.
std::optional<int> tuned(const char* key) {
  const auto& remote = RemoteProps::ME;
  if (!remote || !remote->props.containsKey(key)) return std::nullopt;
  return remote->props.asInt(key);
}

SinglesServices* bar() { return dynamic_cast<SinglesServices*>(hud()); }

}  // namespace

// --- the bonus

void SinglesBonus::fields(Fields& f) {
  std::int32_t seconds = 0;
  f.int32("seconds", seconds);
  if (f.reading()) timeToGo = Timestamp().subtract(-Statics::SECOND * seconds);
}

std::optional<StatsMoney> SinglesBonus::money() {
  auto coins = tuned("BonusCoins");
  if (!coins) return std::nullopt;
  return StatsMoney(0, *coins, &StatsAction::SINGLES_BONUS);
}

SinglesBonusController::SinglesBonusController() {
  Ack::ACK_EVENT.listen({this, &SinglesBonusController::onAck});
}

void SinglesBonusController::onAck(const Ref<Ack>& ack) {
  if (ack->acked == "BonusRequest" || ack->acked == "BonusCollect") execute(nullptr);
}

bool SinglesBonusController::canRequestBonus() const { return MainStats::ME->coins() < threshold; }

void SinglesBonusController::tryRequest() {
  bool stale = asked_.elapsed() / Statics::MINUTE > 5;
  bool due = hasBonus() ? stale : canRequestBonus();
  if (!due || collecting_) return notice();
  VarloContext::ME->loginDataSource->send(make<SinglesBonusRequest>());
}

void SinglesBonusController::collect() {
  if (std::exchange(collecting_, true)) throw MorveskError("the bonus is being collected");
  bonus_ = nullptr;
  VarloContext::ME->loginDataSource->send(make<SinglesBonusCollect>());
}

void SinglesBonusController::execute(const Ref<SinglesBonus>& reply) {
  bonus_ = reply;
  asked_ = Timestamp();
  watch();
  VarloContext::ME->HUD_SEMAPHORE.acquire({this, &SinglesBonusController::notice});
}

void SinglesBonusController::notice() {
  auto* services = bar();
  if (!services) return;
  services->updateBonus(bonus_);
  // The server refuses a bonus that it does not find due, for example because its clock was set back. It then offers
  // one to a player who still has too few coins.
  bool refused = bonus_ && canRequestBonus();
  if (std::exchange(collecting_, false) && !refused) services->notifyBonusCollect(bonus_);
}

void SinglesBonusController::watch() {
  juggler->remove(std::exchange(due_, nullptr));
  if (!bonus_ || bonus_->available()) return;
  // The timer stands still while the computer sleeps, so look at the clock at least once a minute.
  constexpr double LONGEST = 60;
  double seconds = std::min(LONGEST, static_cast<double>(bonus_->timeToGo.remaining() + 1) / Statics::SECOND);
  due_ = juggler->delayCall({this,
                             [this] {
                               if (available()) {
                                 notice();
                               } else {
                                 watch();
                               }
                             }},
                            seconds);
}

// --- the level

int SinglesLevelController::level() const {
  return IFlagsController::ME->retrieve(SinglesIFlagsInventory::LEVEL);
}
int SinglesLevelController::xp() const { return IFlagsController::ME->retrieve(SinglesIFlagsInventory::XP); }

int SinglesLevelController::nextLevelXp() const {
  int multiplier = tuned("LevelMultiplier").value_or(0);
  if (multiplier <= 0) return 0;
  double needed = multiplier * (1 + std::log(1 + std::pow(std::max(level(), 0), 3)));
  return static_cast<int>(std::min(needed, double{std::numeric_limits<int>::max()}));
}

double SinglesLevelController::xpFraction() const {
  int needed = nextLevelXp();
  return needed ? std::min(1., double(xp()) / needed) : 0;
}

bool SinglesLevelController::canLevelUp() const {
  int needed = nextLevelXp();
  return needed && xp() >= needed;
}

std::optional<StatsMoney> SinglesLevelController::money() const {
  auto cash = tuned("LevelUpCash"), coins = tuned("LevelUpCoins");
  if (!cash || !coins) return std::nullopt;
  return StatsMoney(*cash, *coins, &StatsAction::SINGLES_LEVELUP);
}

void SinglesLevelController::walkXp(int increment) {
  IFlagsController::ME->increment(SinglesIFlagsInventory::XP, increment);
  if (auto* services = bar()) services->updateLevel();
}

void SinglesLevelController::levelUp() {
  auto prize = money();
  if (!canLevelUp() || !prize) throw MorveskError("not enough experience");
  hud()->addMoneyAndUpdate(&StatsAction::SINGLES_LEVELUP, *prize);
  // The flags below are sent when the prize has arrived. In the other order, it would be lost if the program
  // ended in between.
  MainStats::ME->dispatchUpdate(true);
  IFlagsController::ME->increment(SinglesIFlagsInventory::LEVEL);
  IFlagsController::ME->remove(SinglesIFlagsInventory::XP);
  if (auto* services = bar()) services->updateLevel();
}

}  // namespace varlo
