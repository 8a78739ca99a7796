/*
 * Fetches the state of the daily bonus, shows it, works out the money of the day and books what is
 * collected. Each state from the server replaces DailyBonus3::ME, and that same object is sent
 * back as the request to collect. A collection waits in a queue until a confirmation books it, or
 * until a new state arrives and its request turns out to be settled without one. Pings and
 * confirmations ask for a fresh state, but only a request by the user opens the screen.
 */
#include "varlo/features/rewards/daily_bonus.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/pinger.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/navigation/screens.h"

namespace varlo {

// --- the ladders

void DailyBonusMoneys::fields(Fields& f) {
  f.objects("vip", vip_);
  f.objects("verified", verified_);
  f.objects("unverified", unverified_);
  if (!f.reading()) return;
  // resolveMoneys cuts up to VIP3 - VIP1 days off the end of this ladder, so a shorter one would
  // put the end before the beginning.
  if (vip_.size() < VIP3 - VIP1) throw MorveskError("a VIP ladder that is too short");
  for (const auto* ladder : {&vip_, &verified_, &unverified_}) {
    if (std::ranges::count(*ladder, nullptr) > 0) throw MorveskError("a day without money");
  }
}

DailyBonusMoneys::Ladder DailyBonusMoneys::resolveMoneys(int moneysIndex) const {
  if (moneysIndex == UNVERIFIED) return unverified_;
  if (moneysIndex == VERIFIED) return verified_;
  if (moneysIndex < VIP1 || moneysIndex > VIP3)
    throw MorveskError("no ladder " + std::to_string(moneysIndex));
  // VIP3 gets the whole ladder, and each index below it loses one more day at the end. Of 7 days,
  // index VIP3 - 1 gets the first 6.
  return {vip_.begin(), vip_.end() - (VIP3 - moneysIndex)};
}

// --- the state

void DailyBonus3::fields(Fields& f) {
  // Only reading covers the switch, the ladders and the ladder's index. When the state is sent
  // back to collect, just the day, the minutes and the percentages are written.
  if (f.reading()) {
    timestamp_.reset();
    f.boolean("enabled", enabled);
    if (!enabled) return;
    f.object("dmoneys", dmoneys);
    f.int32("moneysIndex", moneysIndex_);
  }
  f.int32("day", day);
  f.int32("elapsedMinutes", elapsedMinutes);
  f.int32("percentCollected", percentCollected);
  f.int32("percentToCollect", percentToCollect);
}

std::string DailyBonus3::toString() {
  std::string text = enabled ? "DailyBonus3[true" : "DailyBonus3[false";
  for (int value : {moneysIndex_, day, elapsedMinutes, percentCollected, percentToCollect}) {
    text += "," + std::to_string(value);
  }
  return text + "]";
}

int DailyBonus3::secondsToGo() const {
  // The server's minutes are as old as the message, so the time since it was read is subtracted
  // too. With 1430 minutes elapsed and the message read 30 seconds ago, 570 seconds remain. The
  // result is negative once the day is over.
  std::int64_t millis = Statics::DAY - std::int64_t{elapsedMinutes} * Statics::MINUTE - timestamp_.elapsed();
  return static_cast<int>(millis / Statics::SECOND);
}

DailyBonusMoneys::Ladder DailyBonus3::myMoneys() const {
  if (!dmoneys) throw MorveskError("a daily bonus without ladders");
  return dmoneys->resolveMoneys(moneysIndex_);
}

StatsMoney DailyBonus3::getTodayMoney() const {
  auto ladder = myMoneys();
  // Days count from 1, so day 1 is at index 0. Day 0 and days past the end of the player's ladder
  // throw.
  if (day < 1 || day > std::ssize(ladder)) throw MorveskError("no day " + std::to_string(day));
  return *ladder[day - 1];
}

StatsMoney DailyBonus3::moneyBetween(int fromPercent, int toPercent) const {
  // Both percentages are shares of the whole day's money, and the result is their difference. For
  // 1000 coins, from 20 to 50 percent gives 500 - 200 = 300.
  auto share = [this](int percent) { return StatsMoney(getTodayMoney().multiplyNumber(percent / 100.0)); };
  return share(toPercent).add(share(fromPercent).multiply(-1));
}

std::optional<StatsMoney> DailyBonus3::moneyToCollect() const {
  // Returns before the ladders are touched, because a state without ladders would throw.
  if (percentToCollect <= 0) return std::nullopt;
  return moneyBetween(percentCollected, percentToCollect);
}

// --- asking

void DailyBonusManager::request(bool userCall) {
  if (DataSourceDispatcher::ME->sendLogin(make<DailyBonusRequest>()) && userCall) userOriginated_ = true;
}

void DailyBonusManager::execute(const Ref<DailyBonus3>& message) {
  DailyBonus3::ME = message;
  // Refused collections go before the event is dispatched, so that they no longer block a listener
  // that starts a new collection.
  if (auto* collections = DailyBonusController::ME.peek()) collections->dropRefused();
  VarloEvents::ME->UPDATE_DAILYBONUS.dispatch();
  // The mark is cleared by the first state that arrives, so later states from pings do not open
  // the screen again.
  if (!std::exchange(userOriginated_, false)) return;
  Analytics::ME->push("daily_origin", "DAILY_BONUS_MANAGER");
  trigger();
}

void DailyBonusManager::trigger() {
  auto& screens = *Screens::ME;
  if (navigator()->checkSecondary(screens.DAILY_BONUS)) return hud<DailyBonusServices>()->updateDailyBonus();
  if (navigator()->checkPopup(screens.REVERSE_STATS)) return;
  screens.DAILY_BONUS.trigger(make<Invocation>(Invocation::NON_CLOSEABLE));
}

bool DailyBonusManager::collect() { return DataSourceDispatcher::ME->sendLogin(DailyBonus3::ME.ref()); }

// --- collecting

DailyBonusController::DailyBonusController() {
  Pinger::ME->listen({this, &DailyBonusController::pingHandler});
}

void DailyBonusController::pingHandler(int pings) {
  // Asks at pings 14, 29, 44 and so on.
  if (pings % 15 == 14) DailyBonusManager::ME->request(false);
}

bool DailyBonusController::notifyCollection(const StatsMoney& stats, Flight collectStats) {
  const auto& state = DailyBonus3::ME.ref();
  // The server may have sent this state before it handled an earlier collection. Then the state still offers
  // money that is being collected already, and it must not be collected twice.
  bool underway = std::ranges::any_of(waiting_, [&](const Collection& earlier) {
    return earlier.request->day == state->day && earlier.request->percentCollected == state->percentCollected;
  });
  if (underway) return false;
  waiting_.push_back({state, stats, std::move(collectStats)});
  return DailyBonusManager::ME->collect();
}

void DailyBonusController::collect(const Ref<DailyBonusCompleteConfirmation>&) {
  if (waiting_.empty()) return Utils::log("a daily bonus is confirmed that nobody waits for");
  // The confirmation is not matched by its content: the oldest collection in the queue is taken as
  // the confirmed one. It is moved out before pop_front destroys the entry.
  Collection confirmed = std::move(waiting_.front());
  waiting_.pop_front();
  if (confirmed.flight) {
    hud()->addLockedMoney(&StatsAction::LOGIN_BONUS, confirmed.money, true);
    confirmed.flight(confirmed.money);
  } else {
    hud()->addMoney(&StatsAction::LOGIN_BONUS, confirmed.money);
  }
  DailyBonusManager::ME->request(false);
}

void DailyBonusController::dropRefused() {
  // A confirmed collection has already left the queue, so one that is settled and still waits
  // counts as refused.
  auto refused = [](const Collection& collection) { return collection.request->settled(); };
  if (std::erase_if(waiting_, refused) > 0) REFUSED.dispatch();
}

}  // namespace varlo
