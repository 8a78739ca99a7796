// The part of `RoomsHudServices` for the counters of cash and coins, and for players who cannot pay their
// stake.

#include "varlo/hud/bar/money.h"

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "qorbin/log/utils.h"
#include "varlo/features/collection/auto_collector.h"
#include "varlo/features/rewards/time_bonus.h"
#include "varlo/games/game_engine.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/facade/hud_services.h"

namespace varlo {

// --- who cannot pay

void RoomsHudServices::hintCash() {
  BarServices::hintCash();
  if (RoomsHud::ME) RoomsHud::ME->money->startBlink(Money::BLINK_CASH);
}

void RoomsHudServices::leadToMoney(MoneyInventory kind) {
  if (kind == MoneyInventory::CASH) {
    openStoreForLackOf(kind);
    if (RoomsHud::ME) RoomsHud::ME->money->stopBlink();
  } else {
    Screens::ME->TIME_BONUS.trigger(make<Invocation>(Invocation::HIGH_PRIORITY), {"COINS"});
  }
}

void RoomsHudServices::openStoreForLackOf(MoneyInventory kind) {
  Analytics::ME->push("store_origin", "OUT_OF_MONEY");
  Screens::ME->SHOP.trigger(nullptr, {kind == MoneyInventory::CASH ? "CASH" : "COINS"});
}

bool RoomsHudServices::checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) {
  const auto* room = VarloContext::ME->gameEngine();
  bool hasFreeRound = room && room->freeSpins() > 0;
  // the next press on PLAY offers one that is due
  bool getsFreeRound = !checkMoneyEnough(minStake) && TimeBonusManager::ME->canTrigger();
  if (checkMoneyEnough(totalStake) || hasFreeRound || getsFreeRound) return true;

  navigator()->onWaitScreenOpen(Dictio::upper("openingStore"));
  juggler->delayCall({this, [this, kind = kindOf(totalStake)] { triggerOutOfMoneyStore(kind); }},
                     SHORTAGE_PAUSE);
  return false;
}

/// Replaces the message "Opening the store" with the store itself. Called when the player cannot pay the next
/// round.
void RoomsHudServices::triggerOutOfMoneyStore(MoneyInventory kind) {
  navigator()->onWaitScreenClose();
  if (!AutoCollector::ME) return;  // do not open the store for a player who has already left the room
  AutoCollector::ME->notifyInsufficientPopupTriggered();
  if (!productsLoaded_) return Utils::log("productsLoaded:false");
  openStoreForLackOf(kind);
}

// --- the counters

void RoomsHudServices::update(bool cash, bool coins, bool xp) { HudContainer::ME->update(cash, coins, xp); }

void RoomsHudServices::updateXp() {
  if (Hud::ME) Hud::ME->updateXP();
}

void RoomsHudServices::startCashBumping(double speed, const std::vector<int>& values) {
  if (RoomsHud::ME) RoomsHud::ME->money->startCashBumping(speed, values);
}
void RoomsHudServices::startCoinBumping(double speed, const std::vector<int>& values) {
  if (RoomsHud::ME) RoomsHud::ME->money->startCoinBumping(speed, values);
}
void RoomsHudServices::stopCash() {
  if (RoomsHud::ME) RoomsHud::ME->money->stopCash();
}
void RoomsHudServices::stopCoin() {
  if (RoomsHud::ME) RoomsHud::ME->money->stopCoin();
}

}  // namespace varlo
