/*
 * Rotates the store's button through the current offers and slows down with each change. `run`
 * shows an offer and sets the timer for its own next call, while `update` begins again with the
 * best offer. Both share one timer, so whichever is scheduled last replaces the other.
 */
#include "varlo/features/live/store_label_controller.h"

#include "domain/context/context.h"
#include "domain/store/product_schedule.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/statics.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void StoreLabelController::initiate() {
  if (!timer_) run();
}

void StoreLabelController::update() {
  constexpr double PAUSE = 10;  // seconds
  // Without an earlier update the pause counts as over. If the last one was 4 seconds ago, the
  // call is put off by 6, and further calls meanwhile do not move that end.
  double since = lastUpdateClock_ ? lastUpdateClock_->seconds() : PAUSE;
  if (since < PAUSE) return next({this, &StoreLabelController::update}, (PAUSE - since) * Statics::SECOND);
  lastUpdateClock_.emplace();
  runCount_ = 0;
  // Null matches no item, so `run` begins at the first place.
  displayingItem_ = nullptr;
  run();
}

/// Shows the next offer on the store's button. If the list of offers has changed, begins again with the first
/// one.
void StoreLabelController::run() {
  auto items = FeatureItemsController::ME->createStoreLabelList();
  auto& place = lastDisplayingItemIx_;
  bool kept = place < items.size() && items[place] == displayingItem_;
  place = kept ? (place + 1) % items.size() : 0;
  displayingItem_ = items.empty() ? nullptr : items[place];

  double squared = runCount_ * runCount_;
  // Starts at 3 minutes, reaches 7.5 when `runCount_` is 10 (9 * 100 / 200 = 4.5) and approaches
  // 12 without reaching it.
  double minutes = 3 + 9 * squared / (100 + squared);
  ++runCount_;
  next({this, &StoreLabelController::run}, minutes * Statics::MINUTE);
  hud<LiveServices>()->updateStoreLabel(displayingItem_ ? displayingItem_->name() : "");
  // other players buy from a limited stock, too
  if (const auto& promo = PaymentLimitedPromo::ME; promo && promo->running() && promo->stockPromo())
    DataSourceDispatcher::ME->sendLogin(make<PaymentLimitedPromoRequest2>());
}

void StoreLabelController::next(Callback<> call, double millis) {
  if (timer_) timer_->dispose();
  timer_ = UTimer::timeout("StoreLabelController", std::move(call), millis);
}

void SecondaryAutoTriggerController::initiate() {
  Screens::ME->DAILY_BONUS.pushReleaseCallback({this, &SecondaryAutoTriggerController::callback});
}

}  // namespace varlo
