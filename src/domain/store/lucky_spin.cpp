/*
 * Plays the lucky spin from the request to the last prize. The store's `pretask` starts
 * `requestSpin`; the server's list of slots then creates `session_`, and the `LuckySpin` that
 * follows is put into it. From that moment the spin counts as being played: further messages about
 * spins are refused with an exception, and news of a purchase is held back. `collectNext` pays one
 * prize after the other until the list is empty and the session is dropped.
 */
#include "domain/store/lucky_spin.h"

#include <array>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/varlo_statics.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "qorbin/time/utimer.h"

namespace domain {

void LuckySpin::fields(Fields& f) {
  f.int32("paymentItemIndex", paymentItemIndex);
  f.boolean("purchased", purchased_);
  left_.fields(f, "remainingSecs");
}
std::string LuckySpin::toString() {
  return "LuckySpin[" + std::to_string(paymentItemIndex) + "," + logText(purchased_) + "," +
         logText(canPurchase()) + "," + logText(canSpin()) + "]";
}

// Only a lost spin request is tried again from here. A lost `PURCHASE` message has no handling in
// this method.
void LuckySpinRequest::failed() {
  if (action == SPIN) LuckySpinController::ME->spinFailed();
}

void LuckySpinRequest::fields(Fields& f) {
  f.int32("action", action);
  // The count is passed as a local copy, so nothing done to it by `f` can change the player's own
  // `loginCount`.
  std::int32_t loginCount = PlayerInfo::ME->loginCount;
  f.int32("loginCount", loginCount);
}

// Slot 4 gives 10 coins, since 4 is divisible by 4, and slot 2 gives 1 cash. Slot 5 has a product:
// 5 / 2 is 2, `arrangement[2]` is 5, so it is `products[5]`. If the catalogue has fewer products
// than that, the product is null.
LuckySpinSession::Item LuckySpinSession::ITEMS_PER_INDEX(int slot) {
  // Only odd slots have a product. These are the indices in `products` for slot 1, slot 3, slot 5 and so on.
  static constexpr std::array<std::size_t, SLOTS / 2> arrangement{4, 1, 5, 7, 0, 2, 6, 3};
  // This must come first, because the slot number can come from the server and is used below to
  // index `arrangement`.
  if (slot < 0 || slot >= SLOTS) return {};
  if (slot % 2 == 0) return {slot % 4 == 0 ? StatsMoney::makeCoins(10) : StatsMoney::makeCash(1)};
  if (!Products::ME) return {};
  auto products = Products::ME->getPurchaseItems(Product::LUCKYSPIN);
  std::size_t place = arrangement[static_cast<std::size_t>(slot / 2)];
  return {{}, place < products.size() ? products[place] : nullptr};
}

StatsMoney LuckySpinSession::payout() const {
  const auto& slots = collectables->collectItemsIndexes;
  return slots.empty() ? StatsMoney() : ITEMS_PER_INDEX(slots.front()).money;
}

LuckySpinController::LuckySpinController()
    : pretask("LuckySpinController", {this, &LuckySpinController::requestSpin}) {}

void LuckySpinController::refuseWhilePlaying() const {
  if (collectPending()) throw MorveskError("a spin is being played");
}

void LuckySpinController::requestSpin() {
  // `canSpin` is also false while an earlier request is unanswered, so two quick calls cannot send
  // two requests.
  if (collectPending() || !canSpin()) {
    throw MorveskError("spinCollectPending=" + logText(collectPending()) + " canSpin=" + logText(canSpin()));
  }
  spinRequested_ = true;
  triesLeft_ = 4;
  askForSpin();
}

void LuckySpinController::askForSpin() {
  DataSourceDispatcher::ME->sendLogin(make<LuckySpinRequest>(LuckySpinRequest::SPIN));
}

void LuckySpinController::spinFailed() {
  constexpr double PAUSE = 2 * Statics::SECOND;
  // The first request is not counted: with `triesLeft_` at 4, the fourth failure still sends again
  // and the fifth gives up, after five requests in all. Giving up clears `spinRequested_`, so that
  // the player can ask for a new spin.
  spinRequested_ = triesLeft_-- > 0 && MorveskContext::ME->network();
  if (spinRequested_)
    UTimer::timeout("LuckySpinController.again", {this, &LuckySpinController::askForSpin}, PAUSE);
}

void LuckySpinController::collectableItems(const Ref<LuckySpinCollectableItems>& items) {
  refuseWhilePlaying();
  // Slots without money are dropped, so an empty `payout` later means that no prize is left.
  items->collectItemsIndexes.retain(
      [](int slot) { return !LuckySpinSession::ITEMS_PER_INDEX(slot).money.nil(); });
  session_ = make<LuckySpinSession>(items);
}

void LuckySpinController::luckySpin(const Ref<LuckySpin>& spin) {
  refuseWhilePlaying();
  spinRequested_ = false;
  spin_ = spin;
  // Without a session this is only news about the state of the free spin, so there is nothing to
  // play and no screen to open.
  if (!session_) return VarloEvents::ME->LUCKYSPIN_UPDATED.dispatch();
  session_->spin = spin;
  // If no screen has shown the spin after `LONGEST_OPENING`, the prize is paid without one.
  constexpr double LONGEST_OPENING = 20 * Statics::SECOND;
  // The timer remembers its own session. If that one has ended and another has begun, the
  // comparison fails and the new spin is left alone.
  UTimer::timeout("LuckySpinController.unseen",
                  {this,
                   [this, session = session_] {
                     if (session_ == session && !session->onBoard) finish();
                   }},
                  LONGEST_OPENING);
  pretask.invoke();
}

void LuckySpinController::collect() {
  if (!collectPending()) throw MorveskError("no spin is being played");
  StatsMoney money = session_->payout();
  if (!money.nil() && hud()) hud()->addMoneyAndUpdate(&StatsAction::LUCKY_SPIN, money);
  // The session ends only in a call that finds the list already empty. For slots 0 and 2,
  // `collectNext` pays 10 coins, then 1 cash, and the third call ends the spin.
  if (!session_->collectables->collectItemsIndexes.empty()) return;
  if (auto* offers = hud<OfferServices>()) offers->updateStoreLabels();
  session_ = nullptr;
  VarloEvents::ME->LUCKYSPIN_UPDATED.dispatch();
  // The session is already gone here, so `notifyPurchase` does not put the message off a second
  // time.
  if (std::exchange(purchaseUntold_, false)) notifyPurchase();
}

void LuckySpinController::collectNext() {
  // `collect` may set `session_` to null, so the list is reached through this copy. The prize is
  // removed after the payment, because `payout` reads the front of the list.
  auto session = session_;
  collect();
  if (auto& slots = session->collectables->collectItemsIndexes; !slots.empty()) slots.removeFirst();
}

void LuckySpinController::finish() {
  while (collectPending()) collectNext();
}

void LuckySpinController::notifyPurchase() {
  // Do not tell the server about the purchase while a spin is being played: its answer would contain a new
  // spin, which must not replace that one.
  if (collectPending()) {
    purchaseUntold_ = true;
    return;
  }
  if (!spin_ || !spin_->canPurchase()) {
    Utils::log(spin_);
    Utils::logError(MorveskError("LuckySpinController not loaded"), false);
  }
  DataSourceDispatcher::ME->sendLogin(make<LuckySpinRequest>(LuckySpinRequest::PURCHASE));
}

std::string LuckySpinController::toString() const {
  return "LuckySpinController[" + logText(spin_) + "," + logText(collectPending()) + "," +
         (session_ ? logText(session_->collectables) : "null") + "]";
}

}  // namespace domain
