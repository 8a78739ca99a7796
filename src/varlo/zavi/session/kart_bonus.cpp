/*
 * Keeps the state of one kart race and pays its prize. A race goes through `initiate`,
 * `setCheckpoint` for each checkpoint in turn, `book` and `end`; `abandon` clears the state at any
 * point. `car_` is 0 between races, and `requireCar` refuses that value, so calls that need a race
 * throw without one.
 */
#include "varlo/zavi/session/kart_bonus.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/invocation.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/timestamp.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/games/share_context.h"
#include "varlo/games/stats_actions.h"
#include "varlo/navigation/screens.h"
#include "varlo/zavi/rules/chance.h"

namespace varlo::zavi {

namespace {

void requireCar(int car) {
  if (car < KartBonus::ALL_COIN_CAR || car > KartBonus::MIXED_CAR) {
    throw MorveskError("car:" + std::to_string(car));
  }
}

// One share for each checkpoint, in order. The whole prize is 600 coins for the red car, 30 cash
// for the green one, and 300 coins with 15 cash for the yellow one.
KartBonus::Partials sharesOf(int car) {
  requireCar(car);
  auto coins = [](int amount) { return StatsMoney::makeCoins(amount, &VarloStatsAction::ZAVI_BONUS_KART); };
  auto cash = [](int amount) { return StatsMoney::makeCash(amount, &VarloStatsAction::ZAVI_BONUS_KART); };
  if (car == KartBonus::ALL_COIN_CAR) return {coins(60), coins(90), coins(150), coins(300)};
  if (car == KartBonus::ALL_CASH_CAR) return {cash(3), cash(6), cash(9), cash(12)};
  return {coins(60), coins(90), coins(150), cash(15)};
}

}  // namespace

StatsMoney KartBonus::getMoney(int car) {
  StatsMoney prize(0, 0, &VarloStatsAction::ZAVI_BONUS_KART);
  for (const StatsMoney& share : sharesOf(car)) prize.add(share);
  return prize;
}

void KartBonus::initiate(int car) {
  if (car_ != 0) {
    Utils::log("this.car:" + std::to_string(car_) + " || lastCorrectTime: " + debugtime_);
    throw MorveskError("KartBonus ERROR");
  }
  requireCar(car);
  debugtime_ = Timestamp().toString();
  car_ = car;
  checkpoint_ = 0;
  TourneyController::ME->buyIn();
}

KartBonus::Partials KartBonus::getMoneyPartials() const { return sharesOf(car_); }

int KartBonus::retrieveSymbol() const {
  requireCar(car_);
  return Chance::ME->tyre() ? TYRE : EX;
}

void KartBonus::setCheckpoint(int checkpoint) {
  requireCar(car_);
  // After checkpoint 2 only 3 is accepted; a repeated 2 or a skipped 3 throws.
  if (checkpoint != checkpoint_ + 1 || checkpoint > CHECKPOINTS) {
    throw MorveskError("this.checkpoint:" + std::to_string(checkpoint_) +
                       " checkpoint:" + std::to_string(checkpoint));
  }
  checkpoint_ = checkpoint;
}

void KartBonus::book() {
  // This must come before the flag is set, because it throws when there is no race. A flag left
  // set would make the next race book nothing, as `initiate` does not clear it.
  Partials shares = getMoneyPartials();
  if (std::exchange(isBooked_, true)) return;
  // Only reached checkpoints count: the yellow car at checkpoint 2 gets 60 + 90 = 150 coins.
  for (int i = 0; i < checkpoint_; ++i) {
    hud()->addLockedMoney(shares[i].action, shares[i]);
    TourneyController::ME->addMoney(shares[i]);
    booked_.add(shares[i]);
  }
  TourneyController::ME->notifyCollection();
}

void KartBonus::abandon() {
  car_ = checkpoint_ = 0;
  isBooked_ = false;
  booked_.clear();
}

void KartBonus::end(Value shareIcon) {
  book();
  // A copy, because `abandon` clears `booked_`.
  StatsMoney prize = booked_;
  abandon();  // end the race first: if an error came before that, no new race could start

  hud()->unlockRest("KartBonus", prize);
  if (!hud()->canQueueAutomaticPopups()) return;
  // The popup for sharing the prize waits until the dice board is closed, so it does not cover the result of
  // the race.
  Screens& screens = *Screens::ME;
  screens.SHARE.trigger(nullptr, {std::move(shareIcon), &screens.ZAVI, ShareContext::ZAVI_BONUS});
}

}  // namespace varlo::zavi
