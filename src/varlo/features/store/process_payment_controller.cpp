#include "varlo/features/store/process_payment_controller.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/navigation/screen_controller.h"
#include "domain/player/player_info.h"
#include "engine/analytics/analytics.h"
#include "platform/app/display_state.h"
#include "platform/core/clock.h"
#include "qorbin/log/tried.h"
#include "qorbin/log/utils.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {
constexpr const char* PAYMENT_LOADING = "payment";
}

ProcessPaymentController::ProcessPaymentController() {
  BUY_CREDITS_CLICK_EVENT.listen({this, &ProcessPaymentController::onBuyClick});
}

void ProcessPaymentController::onBuyClick(const Ref<Product>& product, const std::string& picture,
                                          const Callback<>& callback) {
  if (!product) throw MorveskError("item is null");
  double now = DeviceClock::ME->steadySeconds();
  if (pending_ && now - pending_->since < PATIENCE) return Utils::log("A PURCHASE IS UNDER WAY");
  try {
    begin({product, picture, callback, now});
  } catch (const std::exception& error) {
    Utils::log("navigator:" + navigator()->dump());
    Utils::logError(error, false);
    cancel(product);
  }
}

void ProcessPaymentController::begin(Purchase purchase) {
  const auto& player = *PlayerInfo::ME;
  if (player.paymentDisabled) return Screens::ME->PURCHASE_DISABLED.trigger();
  // End full screen, because it would cover the window that the platform's store opens.
  if (!VarloContext::ME->mobile()) DisplayState::fullScreen(false);
  if (!player.overage) return Screens::ME->UNDERAGE.trigger(make<Invocation>(Invocation::NON_CLOSEABLE));

  auto product = purchase.product;
  pending_ = std::move(purchase);
  if (player.pid() == 0) {
    MorveskScreens::ME->NETWORK_CONNECT.trigger();
    return processPayment(product, false);
  }
  if (product->category == VarloProduct::ZIVOVO)
    // reports how many coins the piggy bank has, because the server sells only coins that it knows of
    ZivovoController::ME->flush();
  if (auto* notices = hud<NoticeServices>()) notices->showLoading(PAYMENT_LOADING);
  Utils::log("initiatePayment " + product->toString());
  VarloContext::ME->platformServices()->initiatePayment(product);
  if (MorveskScreens::ME->STORE_UNAVAILABLE.showing())
    cancel(product);  // the device's store is not available and will never answer, so end the purchase now
}

void ProcessPaymentController::cancel(const Ref<Product>& product) {
  if (!pending_ || (product && pending_->product->id() != product->id())) return;
  pending_.reset();
  if (auto* notices = hud<NoticeServices>()) notices->hideLoading(PAYMENT_LOADING);
}

/// Celebrates a purchase. Several old purchases may be completed at the start. While one is being celebrated,
/// the money of the others is shown on the counters at once.
void ProcessPaymentController::celebrate(const Ref<Product>& product, const Purchase& purchase) {
  auto& popup = Screens::ME->PURCHASE_SETTLED;
  auto end = [this, callback = purchase.callback] {
    CELEBRATED.dispatch();
    callback();
  };
  if (popup.controller()->displaying() || !navigator()->primary() || navigator()->blocked()) {
    hud()->unlock("ProcessPaymentController", product->money->cash, product->money->coins);
    return end();
  }
  popup.trigger(nullptr, {product, purchase.picture, Value(this, end)});
}

void ProcessPaymentController::processPayment(const Ref<Product>& product, bool success) {
  Purchase purchase;
  if (pending_ && pending_->product->id() == product->id()) {
    purchase = *pending_;
    cancel(product);
  }
  if (success && product->category != VarloProduct::ZIVOVO) return celebrate(product, purchase);
  if (success) Analytics::ME->push("store_origin", "ZIVOVO_PROCESS_PAYMENT");
  item = product;
  sucess = success;
  tried([&] { purchase.callback(); });
  item = nullptr;
  sucess = false;
}

}  // namespace varlo
