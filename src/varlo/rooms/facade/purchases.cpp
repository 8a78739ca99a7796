#include "varlo/rooms/facade/purchases.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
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
#include "varlo/shell/bar_services.h"
#include "view/animation/juggler.h"
#include "view/frame/activation_controller.h"

namespace varlo {

namespace {

bool isDailyDeal(const Product& product) {
  return product.category == VarloProduct::FEATURE || product.category == VarloProduct::FIRST;
}

}  // namespace

Purchases::Purchases() { ProcessPaymentController::ME->CELEBRATED.listen({this, &Purchases::thank}); }

void Purchases::failed(const Ref<Product>& product) {
  FeatureItemsController::ME->update();
  ProcessPaymentController::ME->cancel(product);
}

void Purchases::paid(const Ref<Product>& product) {
  // Book the money at once, even while the app sleeps, because `PaymentsController` checks the balance right
  // after this call.
  bool credited = book(product);
  juggler->delayCall({this, [product] { askServer(*product); }}, BarServices::refreshDelay());
  // While the app is hidden, wait until the player is back, so that the celebration is not missed.
  Callback<> rest{this, [this, product, credited] { show(product, credited); }};
  if (!ActivationController::ME->offerGpuView2(rest)) rest();
}

// --- the money

StatsMoney Purchases::moneyOf(const Product& product) {
  if (product.category == Product::GIFT) return {};
  if (product.category == VarloProduct::ZIVOVO) return StatsMoney::makeCoins(ZivovoController::ME->coins());
  return *product.money;
}

bool Purchases::book(const Ref<Product>& product) {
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

  if (ZuvController::ME->tryGiftPurchased(product)) return false;
  if (!product->money->nil()) hud()->addLockedMoney(&StatsAction::PURCHASE, *product->money);
  return true;
}

// --- what the player sees

void Purchases::show(const Ref<Product>& product, bool credited) {
  // Update the live cards, because the purchase may have changed the offers on them.
  FeatureItemsController::ME->update();

  const auto& promo = PaymentLimitedPromo::ME;
  thanksDue_ |= promo && promo->running() && promo->id == product->id();
  auto& celebration = *ProcessPaymentController::ME;
  if (credited) {
    celebration.processPayment(product, true);
  } else {
    celebration.cancel(product);
  }

  track(*product);
  ++PlayerInfo::ME->purchaseCount;
  hud<OfferServices>()->updateStoreLabels();
}

/// Thanks the player for a two-for-one purchase. Called after the celebration, because the message would
/// cover it.
void Purchases::thank() {
  if (!std::exchange(thanksDue_, false)) return;
  MorveskScreens::ME->DIALOG.trigger(make<Invocation>(Invocation::TOP_IN_QUEUE),
                                     {Dictio::upper("promomessage")});
}

void Purchases::track(const Product& product) {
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

// --- what the server has changed

/// Requests the stars, spins and offers that the purchase has brought.
void Purchases::askServer(const Product& product) {
  VipController::ME->request();
  if (product.category == Product::LUCKYSPIN) tried([] { LuckySpinController::ME->notifyPurchase(); });
  if (isDailyDeal(product)) DealSpinController::ME->request();
  ProductController::ME->updateStore();
}

}  // namespace varlo
