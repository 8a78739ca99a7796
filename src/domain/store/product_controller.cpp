/*
 * Keeps the store's offers current and finds special packs in the catalogue. `ProductController`
 * receives the server's messages, replaces the shared objects such as `ProductSchedule::ME`, and
 * then tells the HUD and the listeners. It also plans the next questions to the server, by one
 * timer for the deal and one for the limited promotion. `ProductsController` sends nothing: it
 * searches the catalogue, which must have arrived first, and works out crossed-out prices.
 */
#include "domain/store/product_controller.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/varlo_statics.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"

namespace domain {

namespace {

const Products& catalogue() {
  if (!Products::ME) throw MorveskError("the products have not come yet");
  return *Products::ME;
}

// A pack with both coins and cash matches `COMBO` only. An unknown category matches nothing.
bool isOfKind(const StatsMoney& money, std::string_view category) {
  if (category == VarloProduct::CASH) return money.cashOnly();
  if (category == VarloProduct::COINS) return money.coinsOnly();
  return category == VarloProduct::COMBO && money.cashAndCoins();
}

}  // namespace

void StoreUpdate::failed() { ProductController::ME->storeUpdateFailed(); }

ProductController::ProductController()
    : pretask("ProductController", {this, &ProductController::updateStore}) {}

void ProductController::storeUpdated(const Ref<StoreUpdated>&) {
  // The HUD learns of the products before `pretask` lets the waiting store open.
  if (hud()) hud()->notifyProducts();
  pretask.invoke();
}

void ProductController::productSchedule(const Ref<ProductSchedule>& schedule) {
  // `findDeal` reads `ProductSchedule::ME`, so the former deal must be looked up before the
  // schedule is replaced.
  auto former = ProductsController::ME->findDeal();
  ProductSchedule::ME = schedule;
  auto deal = ProductsController::ME->findDeal();
  auto* offers = hud<OfferServices>();
  if (former && deal != former && offers) {
    VarloEvents::ME->BONUSSPIN_UPDATED.dispatch();
    offers->updateStoreLabels();
  }
  // A deal that is already over starts no timer. `awaitNextDeal` could then ask at once, and an
  // answer with the same old deal would lead straight to the next request.
  if (deal && !deal->scheduleDetails->expired()) awaitNextDeal();
}

/// Asks for the next deal when this one has ended, because an open store and the bar still show the old one.
/// The timer stands still while the game is minimised, so look at the clock at least once a minute.
void ProductController::awaitNextDeal() {
  constexpr std::int64_t SURELY_OVER = 2, LONGEST = 60;
  // Each schedule comes through here, so the earlier timer must go, or several would run side by
  // side.
  if (dealEnds_) dealEnds_->dispose();
  auto deal = ProductsController::ME->findDeal();
  if (!deal) return;
  // With 300 seconds left the timer runs for 60 and then looks again; with 30 left it runs for 32.
  // The two extra seconds make sure that the deal has ended when the server is asked.
  auto left = deal->scheduleDetails->secondsToExpire() + SURELY_OVER;
  if (left <= 0) return updateStore();
  dealEnds_ = UTimer::timeout("ProductController.awaitNextDeal", {this, &ProductController::awaitNextDeal},
                              std::min(left, LONGEST) * Statics::SECOND);
}

void ProductController::paymentBonus(const Ref<PaymentBonus>& bonus) {
  // Read this before the bonus is replaced. The labels must also change when a promised bonus has
  // gone: if the former one had 20 percent and the new one is expired, the store button is updated
  // once more.
  bool promised = PaymentBonus::ME && PaymentBonus::ME->bonusPercent > 0;
  PaymentBonus::ME = bonus;
  VarloEvents::ME->PAYMENTBONUS_UPDATED.dispatch();
  if (auto* offers = hud<OfferServices>(); offers && (promised || !bonus->expired()))
    offers->updateStoreLabels();
}

void ProductController::paymentLimitedPromo(const Ref<PaymentLimitedPromo>& promo) {
  const auto former = PaymentLimitedPromo::ME.ref();
  // Answers come every few seconds while a promotion is on screen. The popup gets each of them,
  // but the event and the store button follow only when the promotion, `hot` or the stock has
  // changed.
  bool news = !former || former->promo != promo->promo || former->hot != promo->hot ||
              former->availableStock != promo->availableStock;
  PaymentLimitedPromo::ME = promo;
  // This keeps the questions going: an answer plans the next request, as long as the promotion
  // runs and a page shows it.
  refreshPromo();
  auto* offers = hud<OfferServices>();
  if (!offers) return;
  offers->updatePaymentLimitedPromo(*promo);
  if (!news) return;
  VarloEvents::ME->LIMITEDPROMO_UPDATED.dispatch();
  offers->updateStoreLabels();
}

void ProductController::paymentLimitedPromoPayers(const Ref<PaymentLimitedPromoPayers>& payers) {
  // The new list is filtered against the previous one, so this must happen before `ME` is
  // replaced. For the first list the argument is null.
  payers->filter(PaymentLimitedPromoPayers::ME.ref().get());
  PaymentLimitedPromoPayers::ME = payers;
  if (auto* offers = hud<OfferServices>()) offers->notifyPaymentLimitedPromoPayers(*payers);
}

void ProductController::updateStore() {
  // Before the server's welcome nothing is sent, and `pretask` is not invoked either.
  // Single-player mode has no welcome to wait for.
  if (!MorveskContext::ME->singles() && !GameServices::ME->welcomed()) {
    Utils::wraplog("CredentialServices not welcomed");
    return;
  }
  bool left = DataSourceDispatcher::ME->sendLogin(make<StoreUpdate>());
  // without a network the request is sent later, but the store opens now, with the old products
  if (!left) storeUpdateFailed();
}

void ProductController::notifyPaymentLimitedPromoScreen(Screen* page) {
  // Without a page the one noted earlier stays. The reference is weak, so it does not keep a
  // closed screen alive.
  if (page) promoPage_ = page;
  refreshPromo();
}

void ProductController::refreshPromo() {
  // The order matters: `PaymentLimitedPromo::ME` is tested before it is used, and `hud()` before
  // the store screen is taken from it below.
  if (waitingCallback_ || !PaymentLimitedPromo::ME || !PaymentLimitedPromo::ME->running() || !hud()) return;
  auto* store = hud()->getStoreScreen();
  if (!(store && store->showing()) && !(promoPage_ && promoPage_->showing())) return;
  waitingCallback_ = true;
  UTimer::timeout("ProductController.execute",
                  {this,
                   [this] {
                     // Cleared before sending, so that the answer can plan the next request.
                     waitingCallback_ = false;
                     DataSourceDispatcher::ME->sendLogin(make<PaymentLimitedPromoRequest2>());
                   }},
                  5 * Statics::SECOND);
}

void ProductsController::execute(const Ref<Products>& products) {
  // The first catalogue stays for good, and a later one is ignored.
  if (Products::ME) {
    Utils::log("ProductsController products already set");
    return;
  }
  Products::ME = products;
  products->loadMyPrices();
}

Ref<VarloProduct> ProductsController::resolveDeal() const {
  const auto& schedule = ProductSchedule::ME;
  // A missing schedule throws, but a chosen product that is not a `VarloProduct` gives null.
  // Callers of `resolveDeal` must expect both; `findDeal` turns the exception into null too.
  if (!schedule) throw MorveskError("no schedule of products");
  return std::dynamic_pointer_cast<VarloProduct>(
      schedule->filter(catalogue().getPurchaseItems(VarloProduct::FEATURE)));
}

Ref<VarloProduct> ProductsController::findDeal() const {
  try {
    return resolveDeal();
  } catch (const MorveskError&) {
    return nullptr;
  }
}

Ref<VarloProduct> ProductsController::resolveVipStars(std::string_view category, int stars) const {
  // With 0 stars the level becomes 1, and the pack is locked since 1 > 0. With 3 stars the level
  // is 3 and the pack is open.
  int level = std::max(stars, 1);
  for (const auto& product : catalogue().getPurchaseItems(VarloProduct::VIP)) {
    auto pack = std::dynamic_pointer_cast<VarloProduct>(product);
    if (!pack || pack->stars != level || !isOfKind(*pack->money, category)) continue;
    // This changes the object in the shared catalogue, so it is set on each call, also back to
    // false.
    pack->locked = level > stars;
    return pack;
  }
  throw MorveskError("no VIP pack of " + std::string(category));
}
Ref<VarloProduct> ProductsController::resolveVip(std::string_view category) const {
  return resolveVipStars(category, GameServices::ME->vipStars());
}

std::string ProductsController::resolveOriginalPrice(const Product& product) const {
  const auto& category = product.category;
  if (category != VarloProduct::CASH && category != VarloProduct::COINS && category != VarloProduct::COMBO) {
    throw MorveskError("UNKNOWN CATEGORY: " + category);
  }
  auto base = catalogue().getBaseProduct(category);
  if (!base) throw MorveskError("no products of " + category);
  double rate = product.coinsEquivalentPerPrice();
  double baseRate = base->coinsEquivalentPerPrice();
  // Testing `baseRate` first keeps the division from zero. Rates of 100 and 100.5 differ by half a
  // percent, so no crossed-out price is shown.
  if (baseRate <= 0 || std::abs(rate - baseRate) / baseRate < 0.01) return "";
  // If the smallest pack gives 100 coins per unit of price and this one 150, a price of 10000000
  // micros becomes 15000000. Adding 0.5 before `floor` rounds to the nearest whole number.
  auto former = static_cast<std::int64_t>(
      std::floor(rate / baseRate * static_cast<double>(product.myPrice->microPrice) + 0.5));
  Utils::log(base->myPrice->toString() + " " + numberToText(rate) + " " + numberToText(baseRate) + " " +
             std::to_string(former));
  return ProductPrice::adjustOriginalLabel(base->myPrice->label(), base->myPrice->microPrice, former);
}

}  // namespace domain
