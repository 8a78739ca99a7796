#include "varlo/features/autoplay/auto_play_controller.h"

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "qorbin/log/utils.h"
#include "varlo/features/collection/auto_collector.h"
#include "view/animation/juggler.h"

namespace varlo {

void AutoPlayController::enableAutoPlay(bool extraMode, Controls controls) {
  if (!std::exchange(autoPlay_, true)) Utils::log("+++ AUTOPLAY ENABLED");
  extraMode_ = extraMode;
  controls_ = std::move(controls);
  takeOver(true);
  chance_.reset();  // he has only just chosen it
  juggler->remove(watch_);
  watch_ = juggler->repeatCall({this, &AutoPlayController::watch}, EXTRA_DELAY);
  if (navigator()) navigator()->SYNC_ENDED.listen({this, &AutoPlayController::notifySyncEnded});
}

void AutoPlayController::disableAutoPlay() {
  if (std::exchange(autoPlay_, false)) Utils::log("+++ AUTOPLAY DISABLED");
  if (pendingPress_) juggler->remove(std::exchange(pendingPress_, nullptr));
  juggler->remove(std::exchange(watch_, nullptr));
  pendingHits_ = 0;
  deferred_ = {};
  takeOver(false);
}

void AutoPlayController::dispose() {
  disableAutoPlay();
  controls_ = {};
}

void AutoPlayController::onButtonEnabled(bool play, bool extra, bool peel, bool cashStake) {
  if (!autoPlay_) return;
  cashStake_ = extra && cashStake;
  bool mine = play || (extraMode_ && (extra || peel));
  takeOver(mine);
  if (!mine || AutoCollector::busy()) return;
  if (MainStats::ME->mask()) {
    deferred_ = {this, [=, this] { onButtonEnabled(play, extra, peel, cashStake); }};
    return;
  }
  deferred_ = {};
  schedule(extra ? EXTRA_DELAY : 0);
}

void AutoPlayController::beforePlay() {
  if (autoPlay_) takeOver(true);
}

void AutoPlayController::notifySyncEnded() { std::exchange(deferred_, {})(); }

void AutoPlayController::takeOver(bool on) {
  running_ = on;
  controls_.showButtons();
}

void AutoPlayController::schedule(double seconds) {
  if (pendingHits_ < 2) ++pendingHits_;
  if (pendingHits_ == 1) pendingPress_ = juggler->delayCall({this, &AutoPlayController::press}, seconds);
}

/// Notes when the player cannot reach the stop button.
void AutoPlayController::watch() {
  if (!running_ || (navigator() && !navigator()->primaryInFront())) hesitate();
}

void AutoPlayController::press() {
  // Autoplay stays on while the store, the menu, the chat or a new level is shown. But it buys nothing while
  // the player does not see the room, or while he is about to stop it. When the stop button has come back, he
  // has a moment to press it, and whatever has waited behind a page opens first.
  watch();
  if ((chance_ && chance_->seconds() < CHANCE) || controls_.stopHeld()) {
    pendingPress_ = juggler->delayCall({this, &AutoPlayController::press}, EXTRA_DELAY);
    return;
  }
  // Set `pendingHits_`, the number of waiting presses, to 0 first. Otherwise autoplay would never press a
  // button that becomes enabled during this press.
  int hits = std::exchange(pendingHits_, 0);
  for (; hits > 0 && autoPlay_ && running() && !AutoCollector::busy(); --hits) {
    // If the player has too little cash for the next extra ball, press the end button instead of buying it.
    bool payable = !cashStake_ || controls_.tryPurchaseExtraCash();
    auto* button = payable ? controls_.playButton : controls_.endButton;
    button->dispatchAutoPress();
    button->dispatchAutoRelease();
  }
}

}  // namespace varlo
