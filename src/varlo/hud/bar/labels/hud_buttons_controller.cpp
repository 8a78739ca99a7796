/*
 * Handles presses on the bar's store and lobby buttons, and keeps the list of states for the store
 * button. A store press leads to a special offer or goes on to the shop, and a lobby press closes
 * what lies over the room before it navigates. The states are separate from the presses: adding,
 * removing and the timer behind `rotate` change the list or its order, and
 * `storeButtonUpdateState` then presents its first entry.
 */
#include "varlo/hud/bar/labels/hud_buttons_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/lucky_spin.h"
#include "engine/analytics/analytics.h"
#include "platform/core/random.h"
#include "qorbin/log/utils.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/store/screen/store_screen_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"
#include "view/frame/activation_controller.h"

namespace varlo {

namespace {

/// A press on the bar closes these popups, because they do not need an answer.
void closeCasualPopups() {
  auto& screens = *Screens::ME;
  screens.SETTINGS.release();
  if (navigator()->checkPopup(MorveskScreens::ME->NETWORK_CONNECT, screens.FACEBOOK_CONNECTION,
                              screens.JACKPOT_INFO)) {
    navigator()->releasePopup();
  }
}

}  // namespace

HudButtonsController::HudButtonsController() {
  if (ME) throw MorveskError("HudButtonsController exists already");
  ME = this;
}

void HudButtonsController::initiate() {
  // Only one timer may run, so an earlier one is removed before a new one starts. `rotate` calls
  // this function again to keep going.
  if (rotation_) juggler->remove(rotation_);
  rotation_ = juggler->delayCall({this, &HudButtonsController::rotate}, STORE_BUTTON_ROTATE_ITEMS_TIME);
}

void HudButtonsController::dispose() {
  if (rotation_) juggler->remove(std::exchange(rotation_, nullptr));
  if (ME.get() == this) ME = nullptr;
}

// --- to the store

void HudButtonsController::storeButtonRelease(const std::string& tab, Offer popup) {
  if (!navigator()->checkWelcomeReceived()) return;
  auto& screens = *Screens::ME;
  switch (popup) {
    case Offer::LUCKY_SPIN:
      return offerLuckySpin();
    case Offer::VIP_STORE:
      return triggerNextStep(screens.VIP_STORE);
    case Offer::DEAL_SPIN:
      return triggerNextStep(screens.DEAL_SPIN);
    case Offer::LIMITED_PROMO:
      return triggerNextStep(screens.LIMITED_PROMO);
    case Offer::NONE:
      break;
  }
  // An open shop only changes its page; a closed one takes the longer way with the checks in
  // `callMoneyRelease`.
  if (!screens.SHOP.showing()) return callMoneyRelease(tab);
  StoreScreenController::ME->changePage(tab, false);
}

void HudButtonsController::offerLuckySpin() {
  const auto& lucky = *LuckySpinController::ME;
  if (Screens::ME->LUCKY_SPIN.showing()) return;
  if (lucky.canSpin()) return triggerNextStep(Screens::ME->LUCKY_SPIN);
  // When no spin is ready, the press goes straight to buying one. Nothing happens if that is not
  // possible.
  if (!lucky.spinn() || !lucky.spinn()->canPurchase()) return;
  if (auto product = lucky.productAt(lucky.spinn()->paymentItemIndex))
    ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product, "", {});
}

void HudButtonsController::triggerNextStep(NonPrimaryScreen& screen) {
  // The screen is captured by reference and opened only later, so it must outlive this call.
  juggler->delayCall({this, [&screen] { screen.trigger(); }}, 0);
}

void HudButtonsController::callMoneyRelease(const std::string& tabName) {
  if (navigator()->triggeringGame() || !Screens::ME->HUD.checkAsyncComplete()) return;
  // Must come before the test for an open popup below, or a casual popup would block the shop.
  closeCasualPopups();
  const auto& platform = *VarloContext::ME->platformServices();
  if (!platform.storeAvailable()) {
    return MorveskScreens::ME->STORE_UNAVAILABLE.trigger(nullptr, {platform.storeEngineAvailable()});
  }
  if (navigator()->popup()) return;
  Analytics::ME->push("store_origin", "HUD_BUTTON");
  Screens::ME->SHOP.trigger(nullptr, {tabName});
}

// --- to the lobby

void HudButtonsController::closeReleaseHandler() {
  if (!navigator()->triggeringGame()) callMapRelease();
}

void HudButtonsController::callMapRelease() {
  // Ignored presses return before the clock restarts, so the guard counts from the last accepted
  // press.
  if (lastMapRelease_ && lastMapRelease_->seconds() < MAP_RELEASE_GUARD) {
    return Utils::log("IGNORING A SECOND CLICK diff:" +
                      std::to_string(static_cast<int>(lastMapRelease_->millis())));
  }
  lastMapRelease_.emplace();

  closeCasualPopups();
  // Close all pages over the lobby or room. The limit of 32 prevents an endless loop when a page cannot be
  // closed.
  for (int tries = 0; navigator()->secondary() && tries < 32; ++tries) navigator()->releaseSecondary();

  Callback<> click{this, [] { TouchSounds::click(); }};
  auto& lobby = Screens::ME->LOBBY;
  if (navigator()->primary() == &lobby) {
    click();
  } else {
    navigator()->triggerPrimary(lobby, {.callback = click});
  }
}

// --- the states

void HudButtonsController::storeButtonAddState(State infos) {
  // One shared bit is enough to refuse: with 4 in the list, 6 is not added.
  if (std::ranges::any_of(states_, [&](const State& kept) { return kept.state & infos.state; })) return;
  states_.push_back(std::move(infos));
  // The lowest value comes first and is presented, until `rotate` shuffles the list.
  std::ranges::sort(states_, {}, &State::state);
  storeButtonUpdateState();
}

void HudButtonsController::storeButtonRemoveState(unsigned state) {
  std::erase_if(states_, [state](const State& kept) { return kept.state & state; });
  storeButtonUpdateState();
}

void HudButtonsController::storeButtonUpdateState() {
  // When this returns true, `presented_` keeps its old value until the function runs again.
  if (ActivationController::ME->offerGpuView2({this, &HudButtonsController::storeButtonUpdateState})) return;
  presented_ = states_.empty() ? 0 : states_.front().state;
}

void HudButtonsController::rotate() {
  constexpr int MOST_TO_SHUFFLE = 3;
  if (int count = static_cast<int>(states_.size()); count <= MOST_TO_SHUFFLE) {
    // Shuffles from the back: with three states, place 2 swaps with one of 0 to 2, then place 1
    // with 0 or 1. Longer lists keep their order.
    for (; count > 1; --count) std::swap(states_[count - 1], states_[Random::ME->below(count)]);
  }
  storeButtonUpdateState();
  initiate();
}

}  // namespace varlo
