/*
 * Puts offers on the store button and carries a purchase from booking to thanks. `purchased` books
 * at once, schedules the requests for fresh data, and offers the celebration to
 * `ActivationController`. The result of `book` travels with the celebration and decides whether
 * the payment flow is told to process or to cancel. `thanksDue_` links the last two steps:
 * `celebrate` sets it for the running promo, and `thank`, which listens to `CELEBRATED`, clears it
 * and shows the dialog.
 */
#include "varlo/rooms/facade/hud_offers.h"

#include "domain/context/context.h"
#include "domain/features/server_features.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "qorbin/log/tried.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/navigation/screens.h"
#include "varlo/shell/bar_services.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

namespace {

// Either category counts. For such a product, `book` blocks the daily deal and `refreshAfter`
// requests the deal spin again.
bool isDailyDeal(const Product& product) {
  return product.category == VarloProduct::FEATURE || product.category == VarloProduct::FIRST;
}

bool dealPurchased() { return LastPurchasedDailyDealController::ME->purchased(); }

}  // namespace

HudOffers::HudOffers() { ProcessPaymentController::ME->CELEBRATED.listen({this, &HudOffers::thank}); }

// --- the store button

void HudOffers::storeButtonFirstActivation() {
  DealSpinController::ME->checkRequest();
  ZivovoController::ME->checkRequest();

  auto& buttons = *HudButtonsController::ME.get();
  // Cleared first and added again below if they still apply, so that a sale or deal that has ended
  // does not stay on the button.
  buttons.storeButtonRemoveState(StoreButton::STATE_SALE | StoreButton::STATE_DEAL);
  if (const auto& bonus = PaymentBonus::ME; bonus && bonus->hasBonus())
    buttons.storeButtonAddState(
        {StoreButton::STATE_SALE, nullptr, bonus->secondsToExpire(), bonus->bonusPercent});
  // The pointer is tested before its schedule is read. A deal that has expired or has been bought
  // is not shown.
  if (auto deal = ProductsController::ME->findDeal();
      deal && !deal->scheduleDetails->expired() && !dealPurchased())
    buttons.storeButtonAddState({StoreButton::STATE_DEAL, deal});
  if (const auto& promo = PaymentLimitedPromo::ME; promo && Products::ME)
    buttons.storeButtonAddState({StoreButton::STATE_NX1, promo->product()});
}

// --- purchases

StatsMoney HudOffers::purchaseMoney(const Product& product) {
  if (product.category == Product::GIFT) return {};
  // The coins come from the controller at the time of the call, not from `product.money`.
  if (product.category == VarloProduct::ZIVOVO) return StatsMoney::makeCoins(ZivovoController::ME->coins());
  return *product.money;
}

// Passes `product` on without reading it, since it may be null.
void HudOffers::notPurchased(const Ref<Product>& product) {
  FeatureItemsController::ME->update();
  ProcessPaymentController::ME->cancel(product);
}

void HudOffers::purchased(const Ref<Product>& product) {
  bool credited = book(product);
  juggler->delayCall({this, [product] { refreshAfter(*product); }}, BarServices::refreshDelay());
  Callback<> celebration{this, [this, product, credited] { celebrate(product, credited); }};
  // If the offer is not taken, celebrate right now, or this purchase would get no celebration.
  if (!ActivationController::ME->offerGpuView2(celebration)) celebration();
}

bool HudOffers::book(const Ref<Product>& product) {
  Value giftFriend;
  if (auto contact = ZuvController::ME->getHoldingPurchasedGiftFriend(*product)) {
    giftFriend = contact->friendMember()->zuser->id();
  }
  VarloGameEvents::PROCESS_PAYMENT.dispatch(product, giftFriend, true);

  if (product->category == VarloProduct::ZIVOVO) ZivovoController::ME->notifyPurchaseCompleted();
  if (isDailyDeal(*product)) {
    LastPurchasedDailyDealController::ME->block();
    VarloEvents::ME->BONUSSPIN_UPDATED.dispatch();
  }

  // When the chat takes the purchase as a gift, no money is added here, and the false result leads
  // `celebrate` to `cancel`. A product with nil money also adds nothing, but returns true.
  if (ZuvController::ME->tryGiftPurchased(product)) return false;
  if (!product->money->nil()) hud()->addLockedMoney(&StatsAction::PURCHASE, *product->money);
  return true;
}

void HudOffers::celebrate(const Ref<Product>& product, bool credited) {
  FeatureItemsController::ME->update();
  const auto& promo = PaymentLimitedPromo::ME;
  // `|=` keeps a thanks that is still due from an earlier purchase. This comes before the payment
  // flow, so that `thank` finds the flag even if `CELEBRATED` is sent during that call.
  thanksDue_ |= promo && promo->running() && promo->id == product->id();
  auto& flow = *ProcessPaymentController::ME;
  if (credited) {
    flow.processPayment(product, true);
  } else {
    flow.cancel(product);
  }
  // Must come before the count goes up, because the event reports the count plus one. After 2
  // earlier purchases it sends 3, and then the count becomes 3.
  trackPurchase(*product);
  ++PlayerInfo::ME->purchaseCount;
  hud()->updateStoreLabels();
}

void HudOffers::thank() {
  if (!std::exchange(thanksDue_, false)) return;
  MorveskScreens::ME->DIALOG.trigger(make<Invocation>(Invocation::TOP_IN_QUEUE),
                                     {Dictio::upper("promomessage")});
}

void HudOffers::trackPurchase(const Product& product) {
  const auto& bonus = PaymentBonus::ME;
  Analytics::ME->track(AnalEvent("PAYMENT_SUCCESS")
                           .withIntParam("store_item", product.item)
                           .withIntParam("coins", MainStats::ME->coins())
                           .withIntParam("cash", MainStats::ME->cash())
                           .withIntParam("payments", PlayerInfo::ME->purchaseCount + 1)
                           .withIntParam("paymentBonus", bonus && bonus->hasBonus() ? bonus->bonusPercent : 0)
                           .withIntParam("store_layout", 0)
                           .withStrProp("store_origin")
                           .withStrProp("primary")
                           .withStrParam("beautiful_price", product.myPrice ? product.myPrice->label() : ""));
}

void HudOffers::refreshAfter(const Product& product) {
  VipController::ME->request();

  // `tried` keeps an error here from stopping the requests that follow.
  if (product.category == Product::LUCKYSPIN) tried([] { LuckySpinController::ME->notifyPurchase(); });
  if (isDailyDeal(product)) DealSpinController::ME->request();

  ProductController::ME->updateStore();
}

}  // namespace varlo
