/*
 * Links the rest of the app to the store's screen. createComp() makes the screen and start() fills
 * it and opens the tab named in the carry; later news about products, offers and payments is
 * handed on to it. Those calls can also come while the store is closed, so each checks store() for
 * null first.
 */
#include "varlo/hud/store/screen/store_screen_controller.h"

#include "domain/context/context.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/products.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/hud/store/screen/purchase_screen.h"
#include "view/frame/activation_controller.h"

namespace varlo {

Ref<PurchaseScreen> StoreScreenController::store() const { return comp<PurchaseScreen>(); }

/// Makes the store's screen. In the mobile app, also closes the open popup if possible, so that the popup
/// does not return when the store closes.
Ref<DisplayObject> StoreScreenController::createComp(const Value::List&) {
  auto* popup = navigator()->popup();
  if (VarloContext::ME->mobile() && popup && popup->lastInvocation->closeable()) navigator()->releasePopup();
  return Component::createComp<PurchaseScreen>();
}

void StoreScreenController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  // The products may have arrived before the store was opened, so they are shown at once.
  notifyItems();
  navigator()->changeBackground("bg_compra");
  changePage(Carry(carry).text(0, "FEATURE"), false);
  ZivovoController::ME->checkRequest();
  navigator()->onWaitScreenClose();
}

void StoreScreenController::dispose() {
  navigator()->changeBackground();
  DynamicScreenController::dispose();
}

void StoreScreenController::notifyItems() {
  // When this returns true, nothing is filled now; notifyItems() was passed along as the callback.
  if (ActivationController::ME->offerGpuView2({this, &StoreScreenController::notifyItems})) return;
  if (store() && Products::ME) store()->setItems();
}

void StoreScreenController::loadItems() { notifyItems(); }

void StoreScreenController::updateStock(const PaymentLimitedPromo& promo) {
  if (store()) store()->updateStock(promo);
}

void StoreScreenController::changePage(const std::string& tab, bool tween) {
  if (store()) store()->changePage(tab, tween);
}

// MOVING is shared by all page sliders, so it counts for the store only while the store is open.
bool StoreScreenController::pageSliding() const { return store() && PageSlider::MOVING; }

void StoreScreenController::destroyFirstPurchaseTimeout() {
  if (store()) store()->destroyFirstPurchaseTimeout();
}

void StoreScreenController::processPayment() {
  if (!store()) return;
  store()->setFirstPurchaseTimout();
  // Each tile is checked again, so locked and disabled products stay disabled.
  store()->enableBuyButtons();
}

}  // namespace varlo
